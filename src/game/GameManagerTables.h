/*
 * Offers the download of the game's tables and access to their stored copies; the downloads need
 * an instance, while the static functions work on the device's files without one.
 */
#pragma once

#include <array>
#include <string>

#include "engine/Task.h"
#include "foundation/OrderedMap.h"
#include "game/GameManagerChapter.h"

namespace sorvane {

enum class DATAPART_CSV : int32_t;

// The game's tables on the device, and their download.
class GameManagerTables {
public:
    static inline Ref<GameManagerTables> Instance;

    void DataBaseInit2(Done onSuccess, Fail onFail);
    void UpdateCSVPart(const OrderedMap<DATAPART_CSV, int>& updateParts, Done onSuccess);
    static std::string LoadGameDataString(DATAPART_CSV type, int datapart);
    static std::array<int, 2> GetGameDataPartVersion(DATAPART_CSV type);
    static void DeleteLocalDataBase();

protected:
    // Shared by UpdateAll and UpdateSome, so starting one replaces the other.
    TaskHandle download_;

private:
    Task UpdateAll(Done onSuccess, Fail onFail);
    Task UpdateSome(OrderedMap<DATAPART_CSV, int> parts, Done onSuccess);
};

}  // namespace sorvane
