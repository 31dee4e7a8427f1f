#pragma once

#include <string>

#include "engine/Behaviour.h"
#include "foundation/Enumeration.h"

namespace sorvane {

// Tells the social network and the attribution service what happens in the game.
class LogEventManager : public Behaviour {
public:
    static inline Ref<LogEventManager> Instance;
    SORVANE_NESTED_ENUM(LogEventType, CompleteTutorial = 1, LEVEL_ACHIEVED = 2, ElapsedPlayTime = 3)

    LogEventManager() { Instance = *this; }

    static void LogEvent(LogEventType logEventType, const std::string& EventString);
    static void LogEvent_PlayTimeFiveMinuteInterval(const std::string& Minutes);
    static void LogEvent_Tutorial(const std::string& TutorialStepName, int CharacterID);
    static void LogEvent_AchievedLevel(int level);
    static void LogEvent_ButtonOnClick(const std::string& Button);
    static void LogEvent_LOGIN(const std::string& platform);
    static void LogEvent_UseGold(const std::string& TargetType, const std::string& TargetItem, int TargetAmount, int GoldAmount);
    static void LogEvent_Ending(int CharacterID, int Day, int EndingId);
    static void LogEvent_Day(int CharacterID, int Day);
    static void LogEvent_AdsRandomItem(const std::string& Item);
    static void LogEvent_NewBreedCharacter(int character);
    static void LogEvent_Purchased(int ShopID);
};

}  // namespace sorvane
