#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "foundation/Record.h"

namespace sorvane {

// What an installation brings along and no program has built in: the secrets that client and game server
// share, and those that protect files on the device. Never logged.
struct Deployment {
    // The scrambler's keys, in the order that the game server has too (PubF).
    std::vector<std::string> KeyStrings;
    // Protects the pass phrase inside the player identity file; a file opens only with the value it was written with.
    std::string PassPhrase;
    // Unwraps the key of enciphered resource files (FileEncryption).
    std::string PublicKey;
};
const RecordInfo& RecordOf(const Deployment*);

// Reads the JSON file and checks every value. Throws std::runtime_error that says what is missing or too short.
Deployment ReadDeployment(const std::filesystem::path& file);
// The one that the installation names; none is the development set, which comes with the content and is known to everybody.
Deployment ReadDeployment(const std::filesystem::path& contentFolder, const std::filesystem::path& file);

}  // namespace sorvane
