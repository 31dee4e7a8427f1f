#include "localserver/month/Diary.h"

#include <algorithm>

#include "foundation/NumberText.h"
#include "model/BookData.h"
#include "model/CharDataRaw.h"
#include "model/ClientAction.h"
#include "model/CompanyData.h"
#include "model/FoundationTechData.h"
#include "model/GameAction.h"
#include "model/GameData.h"
#include "model/GameEventData.h"
#include "model/GeneralActionData.h"
#include "model/HomeItemData.h"
#include "model/InnerStrengthData.h"
#include "model/QuestData.h"
#include "model/SpecialStrikeData.h"
#include "model/TournamentData.h"
#include "model/WorkHardAction.h"

namespace sorvane {

namespace {

const ClientAction* FindStep(const std::vector<ClientAction>& outcome, ClientActionType type) {
    const auto step = std::ranges::find(outcome, type, &ClientAction::Type);
    return step == outcome.end() ? nullptr : &*step;
}

bool IsGreat(const std::vector<ClientAction>& outcome) {
    return std::ranges::any_of(outcome, [](const ClientAction& step) { return Name(step.ActionAnimationID).ends_with("GS"); });
}

// The pages of a story as one.
std::string InOnePiece(std::string text) {
    std::ranges::replace(text, '~', ' ');
    return text;
}

const EventOption& OptionOf(const GameEventData& event, int id) { return *std::ranges::find(event.Options, id, &EventOption::OptionID); }

}  // namespace

void Diary::Add(std::string paragraph) {
    if (!paragraph.empty()) paragraphs_.push_back(std::move(paragraph));
}

void Diary::Add(const GameAction& choice, const std::vector<ClientAction>& outcome, const CharDataRaw& after) {
    Add(Told(choice, outcome, after));
    AddQuestsDone(after);
}

void Diary::AddFight(const std::string& fight, const std::vector<ClientAction>& outcome, const CharDataRaw& after) {
    std::string text = fight;
    if (const ClientAction* step = FindStep(outcome, ClientActionType::EventBattleResolution)) {
        const auto event = step->As<EventBattleValues>();
        text += " " + InOnePiece(OptionOf(*data_.GetEventData(event.EventID), event.OptionID).ResolutionTexts);
    }
    Add(std::move(text));
    AddQuestsDone(after);
}

void Diary::AddQuestsDone(const CharDataRaw& after) {
    for (const auto& [id, times] : after.CompletedQuests)
        if (questsDone_.insert(id).second) {
            const QuestData& quest = *data_.GetQuestData(id);
            Add("\"" + quest.QuestName + "\" is done. " + quest.CompletionMessage);
        }
}

std::string Diary::Told(const GameAction& choice, const std::vector<ClientAction>& outcome, const CharDataRaw& after) {
    const int id = choice.Value1;
    const auto work = [&](const auto& row) { return Titled(row.ActionName, IsGreat(outcome) ? row.GreatSuccessText : row.RewardText); };
    const auto training = [](const std::string& skill, int level) {
        return "You practise \"" + skill + "\" until it reaches level " + ToText(level) + ".";
    };
    switch (choice.MidTurnActionType) {
        case MidTurnActionType::None: break;
        case MidTurnActionType::PayBill: return "You pay the month's bills.";
        case MidTurnActionType::InitTournamentBattle: {
            const TournamentData& tournament = *data_.GetTournament(id);
            return Titled("You enter the " + tournament.TournamentName, tournament.Description);
        }
        default: return "";
    }
    switch (choice.ActionType) {
        case ActionType::WorkHard: return work(*data_.GetWorkHardAction(id));
        case ActionType::Slackoff:
        case ActionType::Socialize:
        case ActionType::Mediation:
        case ActionType::TakeLeave:
        case ActionType::Leisure: return work(*data_.GetGeneralActionByTypeID(choice.ActionType, id));
        case ActionType::GetQuest: {
            const QuestData& quest = *data_.GetQuestData(id);
            return "You take on \"" + quest.QuestName + "\". " + quest.Description;
        }
        case ActionType::JobChange:
            return "You apply at " + data_.GetCompanyData(id)->CompanyName +
                   (IsGreat(outcome) ? ". They want you." : ". They took somebody else.");
        case ActionType::FoundationSkillUp: return training(data_.GetFoundationTech(id)->TechniqueName, after.FoundationTechs.at(id));
        case ActionType::InnerStrengthSkillUp:
            return training(data_.GetInnerStrength(id, true)->InnerStrengthName, after.InnerStrengths.at(id));
        case ActionType::SpecialStrikeSkillUp:
            return training(data_.GetSpecialStrike(id, true)->SpecialStrikeName, after.SpecialStrikes.at(id));
        case ActionType::BookPurchase: return "You read " + data_.GetBookData(id)->BookName + ". " + data_.GetBookData(id)->Description;
        case ActionType::HomeImprovement: {
            const HomeItemLevel& bought = *data_.GetHomeItemByID(id)->GetLevel(after.HomeItems.at(id));
            return "New at home: " + bought.LevelName + ". " + bought.StoryInfo;
        }
        default: return ToldEvent(choice);
    }
}

std::string Diary::Titled(const std::string& title, const std::string& text) {
    return title + (told_.insert(text).second ? ". " + text : ", again.");
}

std::string Diary::ToldEvent(const GameAction& choice) {
    const GameEventData* event = data_.GetEventData(choice.Value1);
    if (!event) return "";
    const EventOption& option = OptionOf(*event, choice.Value2);
    std::string text = Titled(event->EventName, InOnePiece(event->EventContents)) + "\n> " + option.OptionText;
    if (!option.OpponentList) text += "\n" + InOnePiece(option.ResolutionTexts);
    return text;
}

std::string Diary::TakeDay(const std::string& heading) {
    std::string day;
    for (const std::string& paragraph : std::exchange(paragraphs_, {}))
        day += (day.empty() ? heading : "\n" + std::string(heading.size(), ' ')) + Wrap(paragraph, heading.size());
    return day.empty() ? heading : day;
}

std::string Diary::Wrap(const std::string& text, size_t indent) {
    constexpr size_t width = 80;
    std::string lines;
    size_t column = indent;
    for (size_t begin = 0; begin < text.size();) {
        const size_t end = std::min(text.find_first_of(" \n", begin), text.size());
        const std::string word = text.substr(begin, end - begin);
        // Bytes that go on with a letter take no room.
        const size_t room = std::ranges::count_if(word, [](char c) { return (c & 0xC0) != 0x80; });
        const bool isNewLine = begin > 0 && text[begin - 1] == '\n';
        if (isNewLine || (column > indent && column + 1 + room > width)) {
            lines += "\n" + std::string(indent, ' ');
            column = indent;
        } else if (column > indent) {
            lines += ' ';
            ++column;
        }
        lines += word;
        column += room;
        begin = end + 1;
    }
    return lines;
}

}  // namespace sorvane
