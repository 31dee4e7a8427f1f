#include "services/LogEventManager.h"

#include "engine/Engine.h"
#include "engine/services/Services.h"
#include "foundation/NumberText.h"
#include "services/FBcalling.h"

namespace sorvane {

namespace {

std::string TextOf(const std::variant<std::string, int, bool>& value) {
    if (const auto* text = std::get_if<std::string>(&value)) return *text;
    if (const auto* number = std::get_if<int>(&value)) return ToText(*number);
    return std::get<bool>(value) ? "True" : "False";
}

// The social network first. The attribution service gets all values as texts.
void Send(const std::string& event, const EventParameters& parameters, const std::string& attributionEvent,
          const EventParameters& attributionParameters) {
    FBcalling::LogAppEvent(event, {}, parameters);
    std::vector<std::pair<std::string, std::string>> texts;
    for (const auto& [key, value] : attributionParameters) texts.emplace_back(key, TextOf(value));
    TheEngine().Services.Attribution->LogEvent(attributionEvent, texts);
}

void Send(const std::string& event, const EventParameters& parameters) { Send(event, parameters, event, parameters); }

}  // namespace

void LogEventManager::LogEvent(LogEventType logEventType, const std::string& EventString) {
    if (logEventType == LogEventType::CompleteTutorial) FBcalling::LogAppEvent("fb_mobile_tutorial_completion", {}, {{EventString, true}});
}

void LogEventManager::LogEvent_PlayTimeFiveMinuteInterval(const std::string& Minutes) { Send("PlayTime", {{"Minutes", Minutes}}); }

void LogEventManager::LogEvent_Tutorial(const std::string& TutorialStepName, int CharacterID) {
    const EventParameters parameters{{"character_id", ToText(CharacterID)}, {"tutorial_step", TutorialStepName}};
    Send("fb_mobile_tutorial_completion", parameters, "af_tutorial_completion", parameters);
}

void LogEventManager::LogEvent_AchievedLevel(int level) {
    Send("fb_mobile_level_achieved", {{"fb_level", level}}, "af_level_achieved", {{"af_level", level}});
}

void LogEventManager::LogEvent_ButtonOnClick(const std::string& Button) { Send("button_onclick", {{"button", Button}}); }

void LogEventManager::LogEvent_LOGIN(const std::string& platform) {
    Send("login", {{"platform", platform}}, "af_login", {{"platform", platform}});
}

void LogEventManager::LogEvent_UseGold(const std::string& TargetType, const std::string& TargetItem, int TargetAmount, int GoldAmount) {
    Send("fb_mobile_spent_credits",
         {{"_valueToSum", GoldAmount}, {"fb_content_type", TargetType}, {"fb_content_id", TargetItem}, {"fb_num_items", TargetAmount}},
         "af_spent_credits",
         {{"af_price", GoldAmount}, {"af_content_type", TargetType}, {"af_content_id", TargetItem}, {"af_quantity", TargetAmount}});
}

void LogEventManager::LogEvent_Ending(int CharacterID, int Day, int EndingId) {
    Send("character_breed_ending", {{"character_id", CharacterID}, {"day", Day}, {"ending", EndingId}});
}

void LogEventManager::LogEvent_Day(int CharacterID, int Day) { Send("character_breed", {{"character_id", CharacterID}, {"day", Day}}); }
void LogEventManager::LogEvent_AdsRandomItem(const std::string& Item) { Send("rewardvideo_radnomitem", {{"item", Item}}); }
void LogEventManager::LogEvent_NewBreedCharacter(int character) { Send("create_breed_character", {{"character", character}}); }
void LogEventManager::LogEvent_Purchased(int ShopID) { Send("fb_mobile_purchase", {{"ShopID", ShopID}}); }

}  // namespace sorvane
