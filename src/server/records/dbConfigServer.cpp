/*
 * Chooses the port for each request from the ranges in PortString. Init splits that text into one
 * range for each class of request, GetPortByFunc turns the class, its failures and the client's
 * place into a port, and PortFail moves the class on. Init has to run first, since until then each
 * range is 0 to 0.
 */
#include "server/records/dbConfigServer.h"

#include <stdexcept>

#include "foundation/StringExtension.h"

namespace sorvane {

namespace {

using Ports = dbConfigServer::Ports;
using PortRange = dbConfigServer::PortRange;

// The order is that of the ranges in PortString, of PortClass and of PortFailCount. All are
// indexed by the same number, so they have to change together.
constexpr Ports PortRange::*kRanges[] = {&PortRange::NomalPort, &PortRange::IAPPort, &PortRange::CSVPort, &PortRange::BreedPort,
                                         &PortRange::OldVersionPort};

enum PortClass { Normal, Purchase, Table, Raising, OldLogic };

// A request that is not listed counts as Normal, so a new one that needs its own range has to be
// added here.
PortClass ClassOf(APIRequestFunc code) {
    using enum APIRequestFunc;
    switch (code) {
        case RedeemInAppProduct_Apple:
        case GetInAppProductBuyStatus:
        case RedeemInAppProduct_Google:
        case ReClaimInAppProduct: return Purchase;
        case GetCSVRaw_LoginCheckVersion:
        case GetCSVRaw_General:
        case GetCSVRaw_CheckVersion_Character:
        case GetCSVRaw_Character: return Table;
        case UpdateCharacterAction_Breed:
        case CharacterBreedFail_Continue:
        case CharacterBreedEnd:
        case CharacterBreedFail:
        case UpdateCharacterBattleEnd_Breed:
        case UpdateCharacterAction_Breed_RefreshEvent:
        case UpdateCharacterAction_Breed_RefreshEventSelection:
        case UpdateCharacterAction_Breed_RestartBattle:
        case UseItem_Breed: return Raising;
        case UpdateCharacterAction_Breed_OldLogic:
        case UpdateCharacterBattleEnd_Breed_OldLogic:
        case UpdateCharacterAction_Breed_RefreshEvent_OldLogic:
        case UpdateCharacterAction_Breed_RefreshEventSelection_OldLogic:
        case UpdateCharacterAction_Breed_RestartBattle_OldLogic:
        case UseItem_Breed_OldLogic: return OldLogic;
        default: return Normal;
    }
}

// Empty text gives 0 to 0, and so does an end that can't be read as a number, for that end alone.
Ports ReadPorts(std::string_view text) {
    if (text.empty()) return {};
    std::vector<std::string_view> ends = StringExtension::SplitAt(text, '-');
    if (ends.size() < 2) throw std::invalid_argument("a port range without \"-\"");
    return {ParseInt(ends[0]).value_or(0), ParseInt(ends[1]).value_or(0)};
}

}  // namespace

void dbConfigServer::Init(int Sort) {
    std::vector<std::string_view> ranges = StringExtension::SplitAt(PortString, ';');
    // NomalPort comes first in kRanges, so it is already read when a missing range copies it. A
    // range left empty between two semicolons is not missing and becomes 0 to 0.
    for (size_t i = 0; i < std::size(kRanges); ++i) Port.*kRanges[i] = i < ranges.size() ? ReadPorts(ranges[i]) : Port.NomalPort;
    Port.ServerSort = Sort;
}

int dbConfigServer::GetPortByFunc(APIRequestFunc code) const {
    PortClass portClass = ClassOf(code);
    // Captures portClass by reference, so after the switch below it measures the normal range.
    auto span = [&] { return int64_t{(Port.*kRanges[portClass]).High} - (Port.*kRanges[portClass]).Low; };
    // Once a class has failed as often as its range has ports, it uses the normal range; an empty
    // range does so at once. OldLogic stays in its own range and wraps around.
    if (portClass != OldLogic && PortFailCount[portClass] >= span()) portClass = Normal;
    // For 5100-5105, place 3 and 4 failures, (4 + 3) % 5 is 2, so the port is 5102. An empty range
    // skips the division by zero, and the 64-bit sum can't overflow.
    int64_t step = span() == 0 ? 0 : (int64_t{PortFailCount[portClass]} + Port.ServerSort) % span();
    return static_cast<int>((Port.*kRanges[portClass]).Low + step);
}

// Counts for the request's own class, even when its port came from the normal range.
void dbConfigServer::PortFail(APIRequestFunc code) { ++PortFailCount[ClassOf(code)]; }

// Port is not listed, so after a record is read Init has to fill it from PortString.
const RecordInfo& RecordOf(const dbConfigServer*) {
    using R = dbConfigServer;
    static const RecordInfo info = Record<R>("dbConfigServer", {
                                                                   Member("AutoID", &R::AutoID).NotInJson(),
                                                                   {"ServerRedirect", &R::ServerRedirect},
                                                                   {"PortString", &R::PortString},
                                                               });
    return info;
}

}  // namespace sorvane
