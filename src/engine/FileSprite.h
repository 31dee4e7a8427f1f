#pragma once

#include <deque>
#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <utility>

#include "engine/Sprite.h"

namespace sorvane {

// A sprite whose pixels lie in a file. Workers read them: most ahead of time, the largest when they are first to be drawn.
// What the painter has let go of is read once more when it is needed. Without workers, whoever asks reads them at once.
class FileSprite : public Sprite {
public:
    // Pictures that workers are to read, those first that the page waits for.
    class Queue {
    public:
        using Job = std::function<std::function<void()>()>;
        static void Add(const std::shared_ptr<Queue>& queue, Job job, bool isUrgent);

    private:
        std::mutex gate_;
        std::deque<Job> jobs_;
    };

    FileSprite(std::filesystem::path file, Vector2 size, std::shared_ptr<Queue> queue);

    // As long as one lives, pixels that are not there are left to the workers.
    struct ByWorkers {
        ByWorkers() : Before(std::exchange(isOn, true)) {}
        ~ByWorkers() { isOn = Before; }
        bool Before;
        static inline bool isOn = false;
    };
    // Whether some that were asked for so are still to come.
    static bool IsSomeAwaited() { return awaited.use_count() > 1; }

private:
    enum class State { Untouched, FirstReading, Known };

    sorvane::Picture ReadPixels();
    void ReadByWorkers(bool isUrgent);

    std::filesystem::path file_;
    std::shared_ptr<Queue> queue_;
    State state_ = State::Untouched;
    bool isAwaited_ = false;
    static inline const std::shared_ptr<void> awaited = std::make_shared<int>();  // held by each such reading
};

}  // namespace sorvane
