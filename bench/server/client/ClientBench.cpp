#include <benchmark/benchmark.h>

#include "../../../tests/server/client/Operations.h"
#include "../../../tests/server/client/TestClient.h"
#include "foundation/AES256.h"
#include "foundation/Base64.h"
#include "model/APIRequestFunc.h"
#include "model/VersionData.h"

// From the call of a request to its listener, over loopback sockets. The main thread steps every 50
// microseconds, so hardly any time goes by waiting for frames.

namespace sorvane {

namespace {

using F = APIRequestFunc;

void Await(TestClient& client, const std::function<void(Listener<BaseReplyObj>)>& call) {
    ResultEnum result{};
    call([&](const BaseReplyObj& reply) { result = reply.Result; });
    while (result == ResultEnum::None) {
        client.manager.Step();
        std::this_thread::sleep_for(std::chrono::microseconds(50));
    }
    if (result != ResultEnum::Success) throw std::runtime_error("a request failed");
}

// The eleven requests between the title screen and the start menu.
void LoginChain(benchmark::State& state) {
    TestClient client;
    std::vector<const Operation*> chain;
    for (int code : {701, 601, 1800, 1400, 1208, 1203, 1210, 1000, 1300, 904, 1705}) {
        for (const Operation& operation : AllOperations())
            if (operation.Code == code && (chain.empty() || chain.back()->Code != code)) chain.push_back(&operation);
        client.peer.Answer(static_cast<F>(code), chain.back()->Payload);
    }
    // Ten characters of 20 KB each.
    std::vector<dbPlayerCharacter> characters(10, {.PCR_CharacterData = std::string(20'000, '{')});
    client.peer.Answer(F::GetCharacterList, ToJson(characters, {.ForWire = true}));
    for (auto _ : state)
        for (const Operation* operation : chain) Await(client, [&](auto listener) { operation->Call(client.manager, listener); });
}

// One part of 4 MB: received, deciphered, parsed, and its rows in their table.
void TablePart(benchmark::State& state) {
    TestClient client;
    std::string text;
    for (int id = 1; text.size() < 4'000'000; ++id)
        text += ToText(id) + ",101,1,2,開局金錢增加,2,開局金錢增加八百元整,賣過雪糕，派過傳單，扮過聖誕老人。七月。,1,1,800,,\n";
    std::string key, iv;
    const Rijndael256 aes = AES256::GenerateKey(key, iv);
    const std::string frame =
        WriteReply(client.frame, F::GetCSVRaw_General, 7, "7#1#13#" + key + "#" + iv, AES256::Encrypt(aes, ToBase64(text)));
    for (auto _ : state) {
        state.PauseTiming();
        client.manager.serverData.SetconfigDataVersion({.DataVersion = 7});  // drops the rows of the time before
        state.ResumeTiming();
        client.peer.Expect([&](ScriptedPeer::Connection& c) { c.Read(), c.Write(frame); });
        Await(client, [&](auto listener) { client.manager.GetCSVRaw_General(listener, DATAPART_CSV::Talent, 1, ""); });
    }
    state.SetBytesProcessed(state.iterations() * text.size());
}

BENCHMARK(LoginChain)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();
BENCHMARK(TablePart)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

}  // namespace

}  // namespace sorvane
