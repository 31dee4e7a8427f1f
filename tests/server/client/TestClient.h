#pragma once

#include <atomic>
#include <chrono>
#include <filesystem>
#include <thread>

#include "../../Project.h"
#include "ScriptedPeer.h"
#include "foundation/Clock.h"
#include "foundation/DataPathManager.h"
#include "foundation/Deployment.h"
#include "foundation/Log.h"
#include "foundation/Settings.h"
#include "foundation/UnseededRandom.h"
#include "server/client/NetworkManager.h"

namespace sorvane {

// A client with a clock that the test sets, and its peer.
struct TestClient {
    explicit TestClient(NetClientFactory newClient = NewSocketClient)
        : manager(
              {clock, random, settings, deployment, paths, device, [=, this] { return std::make_unique<Watched>(newClient(), ended); }}) {}
    ~TestClient() { std::filesystem::remove_all(folder); }

    // Steps until the condition holds. Gives the threads time to work; the client's clock stands still.
    template <class Condition>
    bool StepUntil(Condition holds) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!holds()) {
            if (std::chrono::steady_clock::now() > end) return false;
            manager.Step();
            std::this_thread::sleep_for(std::chrono::microseconds(100));
        }
        return true;
    }
    // Calls an operation with a listener, and returns once that was called.
    template <class Call>
    bool Ask(Call call) {
        bool isDone = false;
        call([&](const auto&) { isDone = true; });
        return StepUntil([&] { return isDone; });
    }

    // Until the next attempt has failed. Were the clock moved before, it would end the attempt itself.
    bool AwaitFailure() {
        return StepUntil([this, before = ended.load()] { return ended > before; });
    }

    static std::filesystem::path NewFolder() {
        std::string name = (std::filesystem::temp_directory_path() / "sorvane-client-XXXXXX").string();
        return mkdtemp(name.data());
    }
    Settings PeerSettings() const {
        Settings result;
        result.Set("ServerHost", "127.0.0.1");
        result.Set("ServerPort", peer.Port());
        return result;
    }

    // A connection that tells when the manager is done with it.
    struct Watched : NetClient {
        Watched(std::unique_ptr<NetClient> client, std::atomic<int>& ended) : client_(std::move(client)), ended_(ended) {}
        NetClientStatus Send(const std::string& address, int port, std::string_view frame, int timeout, std::string& received) override {
            return client_->Send(address, port, frame, timeout, received);
        }
        void Reset() override {
            client_->Reset();
            ended_ += !std::exchange(isReset_, true);
        }

    private:
        std::unique_ptr<NetClient> client_;
        std::atomic<int>& ended_;
        bool isReset_ = false;
    };
    std::atomic<int> ended = 0;  // attempts

    std::filesystem::path folder = NewFolder();
    ManualClock clock{DateTime::FromCivil(2026, 1, 5, 0, 0, 0, DateTimeKind::Utc)};
    UnseededRandom random{1};
    Deployment deployment = ReadDeployment(InProject("content/deployment/development.json"));
    DataPathManager paths{{.PersistentDataFolder = folder}};
    DeviceTexts device{"1.0.5", "model", "device", "system"};
    WireFrame frame{deployment.KeyStrings};
    ScriptedPeer peer{frame};
    Settings settings = PeerSettings();
    NetworkManager manager;
};

}  // namespace sorvane
