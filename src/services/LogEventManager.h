/*
 * Offers one static method for each kind of event, so callers need no instance and no knowledge of
 * the services' event names. The component itself only records itself in Instance when it is
 * constructed.
 */
#pragma once

#include <string>

#include "engine/Behaviour.h"
#include "foundation/Enumeration.h"

namespace sorvane {

// Tells the social network and the attribution service what happens in the game.
class LogEventManager : public Behaviour {
public:
    // Set by the constructor, so a later component takes the place of an earlier one. The static
    // methods don't use it.
    static inline Ref<LogEventManager> Instance;
    // LogEvent acts only on CompleteTutorial; levels have their own method,
    // LogEvent_AchievedLevel.
    SORVANE_NESTED_ENUM(LogEventType, CompleteTutorial = 1, LEVEL_ACHIEVED = 2, ElapsedPlayTime = 3)

    LogEventManager() { Instance = *this; }

    static void LogEvent(LogEventType logEventType, const std::string& eventString);
    static void LogEvent_PlayTimeFiveMinuteInterval(const std::string& minutes);
    static void LogEvent_Tutorial(const std::string& tutorialStepName, int characterID);
    static void LogEvent_AchievedLevel(int level);
    static void LogEvent_ButtonOnClick(const std::string& button);
    static void LogEvent_LOGIN(const std::string& platform);
    static void LogEvent_UseGold(const std::string& targetType, const std::string& targetItem, int targetAmount, int goldAmount);
    static void LogEvent_Ending(int characterID, int day, int endingId);
    static void LogEvent_Day(int characterID, int day);
    static void LogEvent_AdsRandomItem(const std::string& item);
    static void LogEvent_NewBreedCharacter(int character);
    static void LogEvent_Purchased(int shopID);
};

}  // namespace sorvane
