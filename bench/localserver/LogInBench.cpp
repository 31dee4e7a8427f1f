#include <benchmark/benchmark.h>

#include "../../tests/localserver/Game.h"
#include "localserver/month/HeadlessClient.h"
#include "server/client/CharacterReplies.h"

// Against the local server over loopback sockets.

namespace sorvane {
namespace {

// The requests between the title screen and the start menu, with the game tables already on the device.
void LogIn(benchmark::State& state) {
    RunningServer game;
    HeadlessClient client(kContent, game.Device("device"), game.Port());
    client.Start();
    client.Register("Ah Ming");
    client.LogIn();
    for (int i = 0; i < 5; ++i)
        client.Ask([&](auto listener) { client.Manager().CreateNewCharacter(listener, 1001, "Tom", "[]", 20103, false); });
    for (auto _ : state) client.LogIn();
}
BENCHMARK(LogIn)->Unit(benchmark::kMillisecond)->UseRealTime();

// The same on a new device, which fetches every table.
void FirstLogIn(benchmark::State& state) {
    RunningServer game;
    for (auto _ : state) {
        HeadlessClient client(kContent, game.Device("device"), game.Port());
        client.Start();
        client.Register("Ah Ming");
        client.LogIn();
    }
}
BENCHMARK(FirstLogIn)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
}  // namespace sorvane
