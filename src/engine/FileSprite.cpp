/*
 * Reads a sprite's pixels from its file, ahead of time or when Sprite asks through ReadPixels.
 * ReadByWorkers queues a job that decodes on a worker and returns a step, which puts the picture
 * into the sprite on the main thread. state_ and isAwaited_ keep the same file from being queued
 * again and again.
 */
#include "engine/FileSprite.h"

#include <stdexcept>

#include "engine/Engine.h"
#include "foundation/Files.h"
#include "foundation/Log.h"

namespace sorvane {

namespace {

// Larger ones, such as the grounds of whole pages, would fill the memory while nobody sees them.
constexpr float kMostPixelsAhead = 500'000;

Picture ReadPicture(const std::filesystem::path& file) {
    std::optional<Picture> picture = DecodePicture(ReadFile(file).value_or(""));
    if (!picture) throw std::runtime_error(file.string() + " is damaged");
    return std::move(*picture);
}

}  // namespace

// Each turn of a worker takes the first of those that wait then.
void FileSprite::Queue::Add(const std::shared_ptr<Queue>& queue, Job job, bool isUrgent) {
    {
        const std::lock_guard lock(queue->gate_);
        isUrgent ? queue->jobs_.push_front(std::move(job)) : queue->jobs_.push_back(std::move(job));
    }
    // One turn is ordered for one job added, so the queue is not empty here, though the job may be
    // another than the one just added.
    TheEngine().InBackground([queue] {
        std::unique_lock lock(queue->gate_);
        const Job first = std::move(queue->jobs_.front());
        queue->jobs_.pop_front();
        lock.unlock();
        return first();
    });
}

FileSprite::FileSprite(std::filesystem::path file, Vector2 size, std::shared_ptr<Queue> queue)
    : Sprite(file.stem().string(), size, [this] { return ReadPixels(); }), file_(std::move(file)), queue_(std::move(queue)) {
    // 1000 by 500 is still read ahead; 1000 by 501 waits until it is asked for.
    if (TheEngine().HasWorkers() && size.x * size.y <= kMostPixelsAhead) ReadByWorkers(false);
}

// Only when there are none.
Picture FileSprite::ReadPixels() {
    if (state_ == State::FirstReading) return {};
    if (!ByWorkers::isOn || !TheEngine().HasWorkers()) return ReadPicture(file_);
    // A sprite asked for in frame after frame is queued once, until its picture arrives.
    if (!isAwaited_) ReadByWorkers(true);
    return {};
}

void FileSprite::ReadByWorkers(bool isUrgent) {
    if (state_ == State::Untouched) state_ = State::FirstReading;
    isAwaited_ = isUrgent;
    // The worker gets its own copy of the path and leaves the sprite alone. An urgent reading
    // holds a copy of awaited, which IsSomeAwaited sees in the use count until the reading is
    // over.
    const auto read = [sprite = Ref<FileSprite>(*this), file = file_, ticket = isUrgent ? awaited : nullptr]() -> std::function<void()> {
        sorvane::Picture picture;
        try {
            picture = ReadPicture(file);
        } catch (const std::exception& error) {
            LogError(std::string("reading a picture failed: ") + error.what());
        }
        return [sprite, ticket, picture = std::move(picture)]() mutable {
            if (!sprite || picture.Pixels.empty()) return;  // a damaged file is tried once
            sprite->state_ = State::Known;
            sprite->isAwaited_ = false;
            sprite->SetPicture(std::move(picture));
            TheEngine().PageChanged();
        };
    };
    Queue::Add(queue_, read, isUrgent);
}

}  // namespace sorvane
