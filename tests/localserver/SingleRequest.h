#pragma once

#include <string>
#include <vector>

#include "Game.h"
#include "localserver/Request.h"

namespace sorvane {

// A request that a new player makes, without a server.
struct SingleRequest {
    explicit SingleRequest(const localserver::ServerContent& content, std::vector<std::string> arguments = {})
        : message{.Arguments = std::move(arguments)}, request(message, content, DateTime::FromCivil(2026, 1, 5, 12), seats, chance) {}

    ServerRequest message;
    localserver::Seats seats;
    localserver::Chance chance{1};
    localserver::Request request;
    localserver::Player& player = request.NewPlayer();
};

}  // namespace sorvane
