#pragma once

namespace sorvane {

class UnseededRandom;
struct GameDataManager;

// For authors of the tables that ship with the application: gives every opponent whose inner strength or special
// strike isn't in the tables, or who lacks a strike, one of those that are.
void AutoSetup(GameDataManager& tables, UnseededRandom& unseeded);

}  // namespace sorvane
