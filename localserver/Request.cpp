#include "localserver/Request.h"

#include "foundation/StringExtension.h"

namespace sorvane {

Player& Request::Other(int id, APIError error) {
    if (auto copy = players_.find(id); copy != players_.end()) return copy->second;
    const auto seat = seats_.find(id);
    Require(seat != seats_.end(), error);
    return players_.emplace(id, seat->second.Player).first->second;
}

Player& Request::NewPlayer() {
    constexpr int firstID = 100'001;
    own_ = seats_.empty() ? firstID : seats_.rbegin()->first + 1;
    Player& player = players_[own_];
    player.Info = Content.Rules.NewPlayer;
    player.Info.PLY_ID = player.Login.PLY_ID = own_;
    return player;
}

Player& Request::BecomeOwn(int id) {
    Player& player = Other(id);
    own_ = id;
    return player;
}

int Request::Int(size_t index) const {
    const std::optional<int> value = ParseInt(Text(index));
    Require(value.has_value(), APIError::IncorrectData);
    return *value;
}

std::string Request::Name(size_t index) const { return StringExtension::TryUTF8Decode(Text(index), Text(index)); }

}  // namespace sorvane
