#pragma once

#include <any>
#include <string>

#include "foundation/Callback.h"

namespace sorvane {

// Developers' callbacks by number. One part of the game offers them, another calls them, and neither knows the other.
struct DebugHub {
    // A later one takes the place of an earlier one.
    static void AddLogAction(int key, Then<const std::string&> logAction);
    static void ClearLogAction(int key);
    static void Log(int key, const std::string& message);

    static void AddAction(int key, Done action);
    static void ClearAction(int key);
    static void RunAction(int key);

    static void AddObjectAction(int key, Then<const std::any&> objectAction);
    static void ClearObjectAction(int key);
    static void ObjAction(int key, const std::any& obj);
};

}  // namespace sorvane
