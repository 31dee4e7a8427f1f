#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace sorvane {

// Messages that the phone shows while the game is away. A desktop shows none.
class Notifications {
public:
    struct Note {
        int Id = 0;
        std::string Title, Text, Channel;
        int64_t DelayMilliseconds = 0, RepeatMilliseconds = 0;  // no repetition: 0
        std::string BigIcon, Sound;                             // none: the phone's own
        std::vector<std::string> Actions;                       // buttons below the text
    };

    virtual ~Notifications() = default;

    virtual void Init(const std::string& receiver);
    virtual void SetEnabled(bool enabled);
    virtual void CreateChannel(const std::string& name, const std::string& description);
    virtual void Schedule(const Note& note);
    virtual void Cancel(int id);
    virtual void CancelAll();
};

}  // namespace sorvane
