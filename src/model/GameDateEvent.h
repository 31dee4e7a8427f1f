#pragma once

#include <string>

namespace sorvane {

// What is special about one day of the calendar.
struct GameDateEvent {
    int ElapsedDay = 0;  // key
    bool IsHoliday = false;
    int EventID = 0;  // 0 for none
    std::string Notification;
};

}  // namespace sorvane
