/*
 * Builds the list of buttons that put the game's text and number rules to the test and log the
 * outcome. Entries that need input read ToolInput when they run, not when the list is made, so a
 * list made once follows whatever the fields hold. Tools that work on a character are added only
 * if there is one while the list is built.
 */
#include "debug/TestScenes.h"
#include "debug/Tools.h"
#include "engine/Engine.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerCharData.h"
#include "model/ActionType.h"
#include "model/CharData.h"
#include "model/CharDataRaw.h"
#include "model/GameData.h"
#include "model/SinglePlayerData.h"

// What the game's rules make of a text or a number. The log tells.

namespace sorvane {

namespace {

// Captures just the function pointer; the text is fetched at each run.
Tool OfText(const char* name, std::string (*test)(const std::string&)) {
    return {name, [test] { LogInfo(test(ToolInput::Text)); }};
}

// The number names a row of this kind.
Tool Requirement(const char* name, ActionType type) {
    // The data and the character are looked up at the run, and the character is dereferenced
    // unchecked, so these entries belong behind the check for one below. The bool answer is
    // dropped.
    return {name, [type] {
                TestRequirementCheck::LogRequirementCheck(*GameData::Instance(), *SinglePlayerData::Instance->CharData, type,
                                                          ToolInput::Number);
            }};
}

}  // namespace

std::vector<Tool> TextTools() {
    std::vector<Tool> tools{
        OfText("Place of [X]", TestControl::TestFindIndex),
        OfText("No letters", TestControl::TestRemoveRegChar),
        OfText("Number", TestControl::TestParseString),
        OfText("Skill values", TestControl::StringeRepTest),
        {"Languages", [] { LogInfo(TestControl::TestLocalization(ToolInput::Text, ToolInput::Text, ToolInput::Text)); }},
        {"Character JSON", [] { LogInfo(TestControl::TestJsonParse(ToolInput::Text, false)); }},
        {"Fighter JSON", [] { LogInfo(TestControl::TestJsonParse(ToolInput::Text, true)); }},
        {"Bits", [] { LogInfo(TestControl::TestBitValue(ToolInput::Number)); }},
        {"Tables", TestControl::EnumList},
        {"Sorted pairs", TestControl::TestSortValuePair},
    };
    // Without a character the ten general tools are the whole list.
    if (!SinglePlayerData::Instance->CharData) return tools;
    const std::vector<Tool> rules{
        {"JSON's speed",
         [] {
             // The conversion can come back empty, and then nothing is logged. The time is for the
             // default 100 rounds together, so 250 ms means 2.5 ms a round.
             if (const auto character = GameManagerCharData::Instance->ConvertCurrentCharToRaw())
                 LogInfo(ToText(TestControl::TestConvertTime(*character)) + " ms");
         }},
        {"Unlock keys", [] { TestRequirementCheck::LogUnlockKeys(*SinglePlayerData::Instance->CharData); }},
        Requirement("Can slack off", ActionType::Slackoff),
        Requirement("Can socialize", ActionType::Socialize),
        Requirement("Can meditate", ActionType::Mediation),
        Requirement("Can take leave", ActionType::TakeLeave),
        Requirement("Can enjoy", ActionType::Leisure),
        Requirement("Can get quest", ActionType::GetQuest),
        Requirement("Can live event", ActionType::DayEventHome),
    };
    tools.insert(tools.end(), rules.begin(), rules.end());
    return tools;
}

}  // namespace sorvane
