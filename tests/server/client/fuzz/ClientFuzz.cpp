#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <cstring>

#include "../Operations.cpp"
#include "../TestClient.h"

// Reads arbitrary answers to every request. The first byte chooses the request; with its highest bit set the rest is
// what comes over the wire, else it is the text of the reply.

using namespace sorvane;

extern "C" size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t maxSize);

namespace {

constexpr uint8_t kOnTheWire = 0x80;

void Check(bool holds) {
    if (!holds) std::abort();
}

TestClient& Client() {
    // A new one from time to time, for the cache grows.
    static std::unique_ptr<TestClient> client;
    static int uses = 0;
    if (uses++ % 1000 == 0) {
        client.reset();
        client = std::make_unique<TestClient>();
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
    NetworkManager& manager = client.manager;
    std::string text(reinterpret_cast<const char*>(data) + 1, size - 1);
    if (data[0] & kOnTheWire) {
        ReadRequest(client.frame, text);  // the server must bear it too
        text = client.frame.Decrypt(text);
    }
    NewReply newReply = nullptr;
    AllOperations()[index].Probe(manager, {newReply});

    const std::string before = Look(manager.serverData);
    const std::unique_ptr<BaseReplyObj> reply = newReply();
    reply->Parse(text);
    Check(Look(manager.serverData) == before);
    reply->ApplyTo(manager);
    const std::string after = Look(manager.serverData);
    // What the server failed, or didn't say, changes nothing.
    if (reply->Result != ResultEnum::Success && reply->Error != APIError::ServerReplyCantRead) Check(after == before);
    return 0;
}
