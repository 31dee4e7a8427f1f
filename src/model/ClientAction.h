#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/Members.h"
#include "model/ActionAnimClip.h"
#include "model/ClientActionType.h"
#include "model/SceneChangeAction.h"
#include "model/ValueUpdate.h"

namespace sorvane {

// What the values of a client action mean, where there is more than one.
struct NewDayValues {  // SetupNewGameDay
    int DayElapsed = 0, CompanyID = 0, JobRank = 0;
};
struct EventStartValues {  // EventStart
    int EventID = 0, RefreshableEvents = 0;
};
struct EventBattleValues {  // EventBattleResolution
    int EventID = 0, OptionID = 0, OngoingValue = 0;
    std::vector<int> OngoingOptions;
};
struct SkillUpValues {  // with the animation SkillUp
    int Kind = 0;       // 0 foundation technique, 1 inner strength, 2 special strike
    int ID = 0;
};
struct HomeImprovementValues {  // with the animation HomeImprovement
    int HomeItemID = 0, Level = 0;  // the level before
};

// One step of the result of an uploaded session, for the client to play back.
struct ClientAction {
    ClientActionType Type = ClientActionType::None;
    ActionAnimClip ActionAnimationID = ActionAnimClip::None;
    std::vector<ValueUpdate> ValueUpdates;
    SceneChangeAction SceneChange = SceneChangeAction::None;
    std::vector<int> IntValues;  // what they mean depends on the type

    template <class Values>
    void Set(const Values& values) {
        IntValues.clear();
        const auto add = [this]<class T>(const T& each) {
            if constexpr (std::is_same_v<T, int>)
                IntValues.push_back(each);
            else
                IntValues.insert(IntValues.end(), each.begin(), each.end());
        };
        std::apply([&](const auto&... each) { (add(each), ...); }, MembersOf(values));
    }
    // Throws std::out_of_range when there are too few.
    template <class Values>
    Values As() const {
        Values values;
        size_t index = 0;
        const auto take = [&]<class T>(T& each) {
            if constexpr (std::is_same_v<T, int>)
                each = IntValues.at(index++);
            else  // a list is last and takes what is left
                each.assign(IntValues.begin() + static_cast<std::ptrdiff_t>(index), IntValues.end());
        };
        std::apply([&](auto&... each) { (take(each), ...); }, MembersOf(values));
        return values;
    }

    std::string ToDataString() const;
    // None for a malformed text. A piece that is no JSON throws JsonError.
    static std::optional<ClientAction> ParseDataString(std::string_view text);

    bool operator==(const ClientAction&) const = default;
};

}  // namespace sorvane
