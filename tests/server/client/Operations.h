#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "foundation/AES256.h"
#include "foundation/Base64.h"
#include "server/client/AccountReplies.h"
#include "server/client/CharacterReplies.h"
#include "server/client/CollectionReplies.h"
#include "server/client/ConfigReplies.h"
#include "server/client/FriendReplies.h"
#include "server/client/GuildReplies.h"
#include "server/client/MailReplies.h"
#include "server/client/NetworkManager.h"
#include "server/client/PurchaseProductReceipt.h"
#include "server/client/StoreReplies.h"
#include "server/client/TableReplies.h"
#include "tables/CSVEntry.h"

namespace sorvane {

using NewReply = std::unique_ptr<BaseReplyObj> (*)();

// Passed in a listener's place, it finds out which reply the operation reads, and stops the operation from being sent.
struct ReplyProbe {
    template <class Reply>
    operator Listener<Reply>() const {
        found = [] { return std::unique_ptr<BaseReplyObj>(new Reply); };
        return {};
    }

    NewReply& found;
};

// One operation of the client: how to call it, the code and arguments that must go out, and a payload it understands.
struct Operation {
    template <class F>
    Operation(F call, int code, std::string arguments, std::string payload)
        : Call(call), Probe(call), Code(code), Arguments(std::move(arguments)), Payload(std::move(payload)) {}

    void (*Call)(NetworkManager&, Listener<BaseReplyObj>);
    void (*Probe)(NetworkManager&, ReplyProbe);
    int Code;
    std::string Arguments;
    std::string Payload;
};

// A table part as it travels: fresh keys and the cipher text.
struct EncipheredPart {
    explicit EncipheredPart(const std::string& text) : cipher(AES256::Encrypt(AES256::GenerateKey(key, iv), ToBase64(text))) {}

    std::string key, iv, cipher;
};

const std::vector<Operation>& AllOperations();

}  // namespace sorvane
