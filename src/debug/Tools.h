#pragma once

#include <string>
#include <vector>

#include "foundation/Callback.h"

namespace sorvane {

// A button of a developers' page, and what it does.
struct Tool {
    std::string Name;
    Done Run;
};

// What the fields above the buttons hold.
struct ToolInput {
    static inline std::string Text;
    static inline int Number = 1;
};

// The tools of each subject. Those that can't work now are left out.
std::vector<Tool> BattleTools();      // commands for a fighter
std::vector<Tool> BattleAnimTools();  // one animation of the battle at a time
std::vector<Tool> DialogTools();
std::vector<Tool> DayTools();
std::vector<Tool> CharacterTools();
std::vector<Tool> FieldGuideTools();
std::vector<Tool> StoreTools();
std::vector<Tool> GuildTools();
std::vector<Tool> GuideTools();
std::vector<Tool> EngineTools();
std::vector<Tool> ServerTools();
std::vector<Tool> TextTools();

}  // namespace sorvane
