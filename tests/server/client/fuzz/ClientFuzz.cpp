#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <cstring>

#define SORVANE_ROOT "."
#include "../Operations.h"
#include "../TestClient.h"

// Gives arbitrary answers to every request. The first byte chooses the request; with its highest bit set the rest is
// what comes over the wire, else it is the text of the reply. Run it from the root folder of the project.

using namespace sorvane;

extern "C" size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t maxSize);

namespace {

constexpr uint8_t kOnTheWire = 0x80;

void Check(bool holds) {
    if (!holds) std::abort();
}

// What the next request receives.
std::string nextAnswer;

struct Answering : NetClient {
    NetClientStatus Send(const std::string&, int, std::string_view, int, std::string& received) override {
        received = nextAnswer;
        return NetClientStatus::Complete;
    }
    void Reset() override {}
};

TestClient& Client() {
    // A new one from time to time, for the cache grows.
    static std::unique_ptr<TestClient> client;
    static int uses = 0;
    if (uses++ % 1000 == 0) {
        client = std::make_unique<TestClient>([] { return std::make_unique<Answering>(); });
        client->manager.serverData.SetconfigDataVersion({});
    }
    return *client;
}

// Touches all that a listener may look at.
std::string Look(const ServerData& data) {
    return ToJson(data.playerInfo) + ToJson(data.PlayerCharacters) + ToJson(data.PlayerItems) + ToJson(data.playermails) +
           ToJson(data.ShopDatas) + ToJson(data.UnlockedCharacters) + ToJson(data.SectDepartment) + ToJson(data.UnlockedEvents) +
           ToText(static_cast<int>(data.Friendships.size()));
}

}  // namespace

// Now and then starts over from a reply that is right.
extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t maxSize, unsigned seed) {
    if (size < 2 || seed % 8 == 0) {
        static const WireFrame frame(ReadDeployment("content/deployment/development.json").KeyStrings);
        const size_t index = seed / 8 % AllOperations().size();
        const Operation& operation = AllOperations()[index];
        std::string text = "1$" + ToText(operation.Code) + "$7$" + operation.Payload;
        const bool isOnTheWire = seed / 8 % 5 == 0;
        if (isOnTheWire) text = frame.Encrypt(text);
        size = std::min(text.size(), maxSize - 1) + 1;
        data[0] = static_cast<uint8_t>(index | (isOnTheWire ? kOnTheWire : 0));
        std::memcpy(data + 1, text.data(), size - 1);
    }
    return LLVMFuzzerMutate(data, size, maxSize);
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    static LogCapture silence([](LogLevel, std::string_view) {});
    const size_t index = size > 0 ? data[0] & ~kOnTheWire : AllOperations().size();
    if (index >= AllOperations().size()) return -1;
    TestClient& client = Client();
    nextAnswer.assign(reinterpret_cast<const char*>(data) + 1, size - 1);
    if (!(data[0] & kOnTheWire)) {
        nextAnswer = client.frame.Encrypt(nextAnswer);
        nextAnswer.pop_back();
    }
    ReadRequest(client.frame, nextAnswer);  // the server must bear it too

    const std::string before = Look(client.manager.serverData);
    int heard = 0;
    ResultEnum result{};
    APIError error{};
    AllOperations()[index].Call(client.manager, [&](const BaseReplyObj& reply) { ++heard, result = reply.Result, error = reply.Error; });
    while (heard == 0) {
        client.manager.Step();
        std::this_thread::yield();
    }
    client.manager.Step();
    Check(heard == 1);
    const std::string after = Look(client.manager.serverData);
    // A reply that says nothing, or that the server failed, changes nothing.
    if (result != ResultEnum::Success && error != APIError::ServerReplyCantRead) Check(after == before);
    return 0;
}
