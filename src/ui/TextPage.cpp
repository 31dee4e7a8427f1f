/*
 * Turns the html of a web page into a flat list of headings, texts and links, and shows them as
 * copies of three template objects in a panel. Load asks for an address, and its answer goes
 * through Read, which cuts the page into parts, to Fill, which replaces what the panel showed
 * before. A click on a link part ends in Follow, which hands a name and decoded arguments to
 * OnLink. The request's callback holds this object, so the request is stopped before a new one
 * starts and when the page is destroyed.
 */
#include "ui/TextPage.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/WebRequests.h"
#include "foundation/Utf8.h"
#include "layouts/Dialogs/GameAnnoucement.h"
#include "tables/Localization.h"
#include "ui/UIFunction.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Dialogs::GameAnnoucement;

namespace {

// Setting bit 32 makes a capital letter small, so 'A' and 'a' both give 10. Anything that is no
// hex digit gives -1.
int HexDigit(char c) { return c >= '0' && c <= '9' ? c - '0' : (c | 32) >= 'a' && (c | 32) <= 'f' ? (c | 32) - 'a' + 10 : -1; }

std::string DecodeUrl(std::string_view text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        // A percent sign without two hex digits behind it stands for itself. "%2B" gives 2 * 16 +
        // 11 = 43, a plus, which stays a plus because only a plus in the source text becomes a
        // blank.
        const bool isCode = text[i] == '%' && i + 2 < text.size() && HexDigit(text[i + 1]) >= 0 && HexDigit(text[i + 2]) >= 0;
        plain += isCode ? static_cast<char>(HexDigit(text[i + 1]) * 16 + HexDigit(text[i + 2])) : text[i] == '+' ? ' ' : text[i];
        if (isCode) i += 2;
    }
    return plain;
}

// Blanks and line ends count as one blank; the usual names of signs are read.
std::string PlainText(std::string_view html) {
    static constexpr std::pair<std::string_view, char> signs[] = {{"&amp;", '&'},  {"&lt;", '<'},   {"&gt;", '>'},
                                                                  {"&quot;", '"'}, {"&#39;", '\''}, {"&nbsp;", ' '}};
    std::string text;
    for (size_t i = 0; i < html.size(); ++i) {
        char letter = html[i];
        for (const auto& [name, sign] : signs)
            if (html.substr(i).starts_with(name)) {
                letter = sign;
                // The loop adds the last step itself. The sign isn't read again, so "&amp;lt;"
                // ends as "&lt;" and not as "<".
                i += name.size() - 1;
                break;
            }
        // Without the cast, bytes of UTF-8 letters could be negative where char is signed, and
        // would count as blanks.
        if (static_cast<unsigned char>(letter) <= ' ') letter = ' ';
        if (letter != ' ' || (!text.empty() && text.back() != ' ')) text += letter;
    }
    return std::string(Trim(text));
}

std::string AttributeOf(std::string_view tag, std::string_view name) {
    const size_t at = tag.find(std::string(name) + "=\"");
    if (at == tag.npos) return {};
    const size_t from = at + name.size() + 2;
    // Without a closing quote the count is huge, and substr takes all that is left of the tag.
    return std::string(tag.substr(from, tag.find('"', from) - from));
}

}  // namespace

std::vector<TextPage::Part> TextPage::Read(std::string_view html) {
    std::vector<Part> parts;
    Part part;
    std::string text;
    // Ends the current part and begins a new one of kind Text. Parts without visible text are
    // dropped, so tags in a row leave no empty entries.
    const auto finish = [&] {
        part.Text = PlainText(text);
        if (!part.Text.empty()) parts.push_back(part);
        part = {};
        text.clear();
    };
    const size_t body = html.find("<body");
    for (size_t at = body == html.npos ? 0 : body; at < html.size();) {
        const size_t open = std::min(html.find('<', at), html.size());
        text += html.substr(at, open - at);
        const size_t close = std::min(html.find('>', open), html.size());
        // With no '<' left, open is the size of the html, and substr would throw for a start
        // beyond it.
        const std::string tag = LowerCase(html.substr(std::min(open + 1, html.size()), close > open ? close - open - 1 : 0));
        const std::string name = tag.substr(0, tag.find(' '));
        static constexpr std::string_view inside[] = {"b", "/b", "i", "/i", "em", "/em", "strong", "/strong", "span", "/span"};
        // Tags that only style letters leave the part open, so a bold word stays in its sentence.
        // Every other tag, opening or closing, ends it.
        if (std::ranges::find(inside, name) == std::end(inside)) finish();
        if (name == "h1" || name == "h2" || name == "h3") part.What = Part::Kind::Heading;
        // The address is read from the html and not from the lowered tag, as case can matter in
        // it.
        if (name == "a") part = {Part::Kind::Link, {}, AttributeOf(html.substr(open, close - open), "href")};
        at = close + 1;
    }
    // Text is still open here when the html ends with a styling tag.
    finish();
    return parts;
}

TextPage::TextPage(UIElement& panel) : panel_(panel) { Fill({}); }

TextPage::~TextPage() { TheEngine().Web.Stop(request_); }

void TextPage::Load(const std::string& address) {
    TheEngine().Web.Stop(request_);
    request_ = TheEngine().Web.Get(address, [this](const WebAnswer& answer) {
        Fill(answer.Error.empty() ? Read(ReadUtf8(answer.Body)) : std::vector<Part>{{Part::Kind::Text, Localization::Get("TimeOut"), {}}});
    });
}

void TextPage::Fill(const std::vector<Part>& parts) {
    if (!panel_) return;
    SceneObject& page = panel_[GameAnnoucement::Contents];
    // Indexed by Part::Kind, so the order must be that of the enum.
    constexpr Slot<SceneObject> places[] = {GameAnnoucement::Heading, GameAnnoucement::Text, GameAnnoucement::Link};
    UIFunction::ClearList(page, 3);
    for (const Slot place : places) panel_[place].SetShown(false);
    for (const Part& part : parts) {
        SceneObject& copy = panel_[places[static_cast<size_t>(part.What)]].Copy(page);
        copy.Find<Label>()->SetText(part.Text);
        // The address is copied into the handler, since the parts are gone by the time of a click.
        if (Button* link = copy.Find<Button>()) link->SetOnClick([this, address = part.Address] { Follow(address); });
        copy.SetShown(true);
    }
}

// "message://openurl?key=..." is for the game; any other address stands for itself.
void TextPage::Follow(const std::string& address) const {
    constexpr std::string_view message = "message://";
    const auto onLink = OnLink;
    if (!onLink) return;
    if (!address.starts_with(message)) return onLink("openurl", {{"key", address}});
    const size_t end = std::min(address.find('?'), address.size());
    std::vector<std::pair<std::string, std::string>> arguments;
    for (size_t at = end; at < address.size();) {
        const size_t next = std::min(address.find('&', at + 1), address.size());
        const std::string argument = address.substr(at + 1, next - at - 1);
        const size_t equals = std::min(argument.find('='), argument.size());
        arguments.emplace_back(DecodeUrl(argument.substr(0, equals)),
                               equals < argument.size() ? DecodeUrl(argument.substr(equals + 1)) : "");
        at = next;
    }
    onLink(address.substr(message.size(), end - message.size()), arguments);
}

}  // namespace sorvane
