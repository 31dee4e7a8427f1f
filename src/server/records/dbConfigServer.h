#pragma once

#include <array>
#include <string>

#include "foundation/Record.h"
#include "model/APIRequestFunc.h"

namespace sorvane {

// Where requests go. The game server listens on one range of ports for each class of request; a client
// begins at its own place in a range and moves on by one port each time a request of that class has failed.
struct dbConfigServer {
    struct Ports {
        int Low = 0;
        int High = 0;  // never used itself
    };
    struct PortRange {
        Ports NomalPort, IAPPort, CSVPort, BreedPort, OldVersionPort;
        int ServerSort = 0;  // this client's place in every range
    };

    int AutoID = 0;
    std::string ServerRedirect;  // the host of all further requests
    std::string PortString;      // up to five ranges in the order of PortRange: "5100-5105;5200-5202"
    PortRange Port;
    std::array<int, 5> PortFailCount{};  // by class, in the order of PortRange

    // Reads PortString; a range that it lacks is the first one. Throws std::invalid_argument for a range without "-".
    void Init(int Sort);
    int GetPortByFunc(APIRequestFunc code) const;
    void PortFail(APIRequestFunc code);
};
const RecordInfo& RecordOf(const dbConfigServer*);

}  // namespace sorvane
