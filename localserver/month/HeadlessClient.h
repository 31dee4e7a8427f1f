#pragma once

#include <atomic>
#include <filesystem>
#include <memory>
#include <stdexcept>
#include <string>

#include "foundation/Clock.h"
#include "foundation/DataPathManager.h"
#include "foundation/Deployment.h"
#include "foundation/Settings.h"
#include "foundation/UnseededRandom.h"
#include "server/client/BaseReplyObj.h"
#include "server/client/NetworkManager.h"

namespace sorvane {

class GameData;

// The game's client without screens: each call waits for its answer, and a failure throws.
class HeadlessClient {
public:
    // The folder keeps the player's identity. The calendar must outlive the client.
    HeadlessClient(const std::filesystem::path& contentFolder, const std::filesystem::path& dataFolder, int port,
                   const Clock& calendar = kDeviceClock);

    // Starts a request with the listener handed to it, and returns once that was called.
    template <class Call>
    void Ask(Call call) {
        bool isDone = false;
        std::string failure;
        call([&](const auto& reply) {
            isDone = true;
            if (reply.Result != ResultEnum::Success) failure = Name(reply.Error);
        });
        StepUntil(isDone);
        if (!failure.empty()) throw std::runtime_error("the server answers " + failure);
    }

    // The requests of the game's start, and a new account.
    void Start();
    void Register(const std::string& name);
    // The requests of a log-in, one after the other, with all tables that changed since the last one.
    void LogIn();
    // The tables of the last log-in.
    std::shared_ptr<const GameData> Tables() const { return tables_; }

    // The next request or its answer is lost on the way, once or more. The client tries again by itself.
    enum class Loss { Request, Reply };
    void LoseNext(Loss loss, int times = 1) { loss_ = loss, losses_ = times; }

    NetworkManager& Manager() { return *manager_; }
    ServerData& Data() { return manager_->serverData; }

private:
    static inline const Clock kDeviceClock;

    // Waiting for a second attempt takes seconds that nobody needs to spend.
    class HurryingClock : public Clock {
    public:
        explicit HurryingClock(const Clock& calendar) : calendar_(calendar) {}

        DateTime UtcNow() const override { return calendar_.UtcNow(); }
        double Seconds() const override { return Clock::Seconds() + skipped_; }
        void Skip(double seconds) { skipped_ = skipped_ + seconds; }

    private:
        const Clock& calendar_;
        std::atomic<double> skipped_ = 0;
    };
    class LossyClient;

    void StepUntil(const bool& isDone);
    void UpdateTables();

    std::filesystem::path contentFolder_;
    HurryingClock clock_;
    UnseededRandom random_;
    Settings settings_;
    Deployment deployment_;
    DataPathManager paths_;
    std::atomic<Loss> loss_{};
    std::atomic<int> losses_ = 0;
    std::atomic<bool> hasLost_ = false;
    std::unique_ptr<NetworkManager> manager_;
    OrderedMap<DATAPART_CSV, std::string> parts_;  // each table as it came
    std::shared_ptr<const GameData> tables_;
};

}  // namespace sorvane
