/*
 * Turns happenings in the game into named events with parameters. Most methods hand them to Send,
 * which passes them to the social network through FBcalling and then to the attribution service.
 * Where the two services expect different names, the longer Send takes a separate event and
 * parameter list for each. Nothing is stored between calls.
 */
#include "services/LogEventManager.h"

#include "engine/Engine.h"
#include "engine/services/Services.h"
#include "foundation/NumberText.h"
#include "services/FBcalling.h"

namespace sorvane {

namespace {

// The last line can't throw: with text and number ruled out, the variant holds a bool. So 7
// becomes "7" and true becomes "True".
std::string TextOf(const std::variant<std::string, int, bool>& value) {
    if (const auto* text = std::get_if<std::string>(&value)) return *text;
    if (const auto* number = std::get_if<int>(&value)) return ToText(*number);
    return std::get<bool>(value) ? "True" : "False";
}

// The social network first. The attribution service gets all values as texts.
void Send(const std::string& event, const EventParameters& parameters, const std::string& attributionEvent,
          const EventParameters& attributionParameters) {
    // The empty second argument means no value to sum; an amount travels among the parameters
    // instead.
    FBcalling::LogAppEvent(event, {}, parameters);
    std::vector<std::pair<std::string, std::string>> texts;
    for (const auto& [key, value] : attributionParameters) texts.emplace_back(key, TextOf(value));
    TheEngine().Services.Attribution->LogEvent(attributionEvent, texts);
}

// For events that have the same name and parameters at both services.
void Send(const std::string& event, const EventParameters& parameters) { Send(event, parameters, event, parameters); }

}  // namespace

// Acts on CompleteTutorial alone and ignores the other types. The text becomes the parameter's
// key, with true as its value, and the attribution service is not told.
void LogEventManager::LogEvent(LogEventType logEventType, const std::string& eventString) {
    if (logEventType == LogEventType::CompleteTutorial) FBcalling::LogAppEvent("fb_mobile_tutorial_completion", {}, {{eventString, true}});
}

void LogEventManager::LogEvent_PlayTimeFiveMinuteInterval(const std::string& minutes) { Send("PlayTime", {{"Minutes", minutes}}); }

// The character's id is sent as text to both services, whereas LogEvent_Ending and LogEvent_Day
// give the social network a number.
void LogEventManager::LogEvent_Tutorial(const std::string& tutorialStepName, int characterID) {
    const EventParameters parameters{{"character_id", ToText(characterID)}, {"tutorial_step", tutorialStepName}};
    Send("fb_mobile_tutorial_completion", parameters, "af_tutorial_completion", parameters);
}

void LogEventManager::LogEvent_AchievedLevel(int level) {
    Send("fb_mobile_level_achieved", {{"fb_level", level}}, "af_level_achieved", {{"af_level", level}});
}

void LogEventManager::LogEvent_ButtonOnClick(const std::string& button) { Send("button_onclick", {{"button", button}}); }

void LogEventManager::LogEvent_LOGIN(const std::string& platform) {
    Send("login", {{"platform", platform}}, "af_login", {{"platform", platform}});
}

// Buying 2 pieces for 300 gold sends _valueToSum 300 and fb_num_items 2 as numbers, and af_price
// "300" and af_quantity "2" as texts. goldAmount is the whole sum as given; nothing is multiplied
// here.
void LogEventManager::LogEvent_UseGold(const std::string& targetType, const std::string& targetItem, int targetAmount, int goldAmount) {
    Send("fb_mobile_spent_credits",
         {{"_valueToSum", goldAmount}, {"fb_content_type", targetType}, {"fb_content_id", targetItem}, {"fb_num_items", targetAmount}},
         "af_spent_credits",
         {{"af_price", goldAmount}, {"af_content_type", targetType}, {"af_content_id", targetItem}, {"af_quantity", targetAmount}});
}

void LogEventManager::LogEvent_Ending(int characterID, int day, int endingId) {
    Send("character_breed_ending", {{"character_id", characterID}, {"day", day}, {"ending", endingId}});
}

void LogEventManager::LogEvent_Day(int characterID, int day) { Send("character_breed", {{"character_id", characterID}, {"day", day}}); }
void LogEventManager::LogEvent_AdsRandomItem(const std::string& item) { Send("rewardvideo_radnomitem", {{"item", item}}); }
void LogEventManager::LogEvent_NewBreedCharacter(int character) { Send("create_breed_character", {{"character", character}}); }
// Sends the shop id without a price; FBcalling::LogPurchase is the call that takes an amount and a
// currency.
void LogEventManager::LogEvent_Purchased(int shopID) { Send("fb_mobile_purchase", {{"ShopID", shopID}}); }

}  // namespace sorvane
