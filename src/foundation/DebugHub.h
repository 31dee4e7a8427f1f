#pragma once

#include <any>
#include <string>

#include "foundation/Callback.h"

namespace sorvane {

// Developers' callbacks by number. One part of the game offers them, another calls them, and neither knows the other.
struct DebugHub {
    // A later one takes the place of an earlier one.
    static void AddLogAction(int Key, Then<const std::string&> LogAction);
    static void ClearLogAction(int Key);
    static void Log(int Key, const std::string& message);

    static void AddAction(int Key, Done action);
    static void ClearAction(int Key);
    static void RunAction(int Key);

    static void AddObjectAction(int Key, Then<const std::any&> ObjectAction);
    static void ClearObjectAction(int Key);
    static void ObjAction(int Key, const std::any& obj);
};

}  // namespace sorvane
