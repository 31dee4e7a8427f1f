#include "foundation/Log.h"

#include <cstdio>
#include <mutex>
#include <utility>

namespace sorvane {

namespace {

std::mutex gate;

LogSink& Sink() {
    static LogSink sink;
    return sink;
}

}  // namespace

void Log(LogLevel level, std::string_view text) {
    std::unique_lock lock(gate);
    if (LogSink sink = Sink()) {
        lock.unlock();
        sink(level, text);
        return;
    }
    std::fprintf(stderr, "%s: %.*s\n", Name(level).c_str(), static_cast<int>(text.size()), text.data());
}

LogCapture::LogCapture(LogSink sink) {
    std::lock_guard lock(gate);
    before_ = std::exchange(Sink(), std::move(sink));
}

LogCapture::~LogCapture() {
    std::lock_guard lock(gate);
    Sink() = std::move(before_);
}

}  // namespace sorvane
