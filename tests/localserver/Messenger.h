#pragma once

#include <functional>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "foundation/Json.h"
#include "foundation/StringExtension.h"
#include "server/client/WireFrame.h"
#include "server/records/PlayerRecords.h"

namespace sorvane {

// Speaks the protocol word by word, so that a test decides what is said, and how often.
struct Messenger {
    // Takes a frame there and its answer back, both without the end mark; none when there is no answer.
    using Transport = std::function<std::optional<std::string>(const std::string& frame)>;

    Messenger(std::vector<std::string> keyStrings, Transport transport) : frame(std::move(keyStrings)), transport(std::move(transport)) {}

    // A message never said before.
    std::string Say(int func, const std::string& arguments = "") {
        const std::string header = version + "#1#" + (id ? ToText(id) : "") + "#" + password + "#" + session + "#500#google#model#device#" +
                                   ToText(++time) + "#system#" + ToText(language);
        return header + "$" + ToText(func) + "$" + arguments;
    }

    struct Answer {
        int Result = 0;
        std::vector<std::string> Fields;

        int Error() const { return Result == 1 ? 800 : std::stoi(Fields.at(0)); }
    };
    std::optional<Answer> Send(const std::string& message) {
        std::string sent = frame.Encrypt(message);
        sent.pop_back();
        const std::optional<std::string> received = transport(sent);
        if (!received) return std::nullopt;
        const std::string text = frame.Decrypt(*received);
        const auto parts = StringExtension::SplitAt(text, '$');
        Answer answer{std::stoi(std::string(parts.at(0))), {}};
        for (std::string_view field : StringExtension::SplitAt(parts.at(3), '#')) answer.Fields.emplace_back(field);
        return answer;
    }
    Answer Ask(int func, const std::string& arguments = "") {
        if (std::optional<Answer> answer = Send(Say(func, arguments))) return *std::move(answer);
        throw std::runtime_error("no answer to request " + ToText(func));
    }

    // A new account that is logged in.
    void Join() {
        Take(Ask(700, "54-6F-6D#system#model#device#2"));
        Take(Ask(701, "system#model#device"));
    }
    void Take(const Answer& answer) {
        const dbLoginInfo login = FromJson<dbLoginInfo>(answer.Fields.at(0)).value();
        id = login.PLY_ID;
        password = login.PLY_Password;
        session = login.PLY_Session;
    }

    WireFrame frame;
    Transport transport;
    std::string version = "1.0";
    int id = 0;
    std::string password = "0", session = "nologin";
    int language = 2;
    int64_t time = 638'000'000'000'000'000;
};

}  // namespace sorvane
