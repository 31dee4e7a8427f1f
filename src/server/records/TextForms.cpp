/*
 * Converts names and item lists between their members and the text that travels. Each form is a
 * pair of captureless functions on untyped pointers, so it may be named only for a member of the
 * type it casts to.
 */
#include "server/records/TextForms.h"

#include "foundation/StringExtension.h"
#include "model/NetworkItem.h"

namespace sorvane {

const TextForm& NameForm() {
    static const TextForm form{
        [](const void* name) { return StringExtension::UTF8Encode(*static_cast<const std::string*>(name)); },
        [](std::optional<std::string_view> text, void* name) {
            // Serves as both input and fallback, so undecodable text is kept unchanged; absent
            // text gives an empty name.
            std::string_view sent = text.value_or("");
            *static_cast<std::string*>(name) = StringExtension::TryUTF8Decode(sent, sent);
            return true;
        },
    };
    return form;
}

const TextForm& ItemListForm() {
    using Items = std::vector<NetworkItem>;
    static const TextForm form{
        [](const void* items) { return NetworkItemFactory::ParseItemsToString(*static_cast<const Items*>(items)); },
        [](std::optional<std::string_view> text, void* items) {
            *static_cast<Items*>(items) = NetworkItemFactory::ParseNetworkStringToArray(text.value_or(""));
            // No text is refused; an absent one is parsed as empty.
            return true;
        },
    };
    return form;
}

}  // namespace sorvane
