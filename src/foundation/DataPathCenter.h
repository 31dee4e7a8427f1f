#pragma once

#include <filesystem>
#include <string>

#include "foundation/DataPathManager.h"
#include "foundation/Record.h"

namespace sorvane {

// The player identity file. Every text is enciphered (StringCipher): en_Pass with the deployment's pass phrase,
// the others with the pass phrase that en_Pass holds, made afresh at every save. Never logged.
struct DataFile_en_PlayerInfo {
    std::string en_nameVal;
    std::string en_PLY_ID;
    std::string en_PLY_Password;
    std::string en_Pass;
};
const RecordInfo& RecordOf(const DataFile_en_PlayerInfo*);

// Names the three account files in the game folder: a word in Base64, followed by ".dat". The paths throw
// std::runtime_error when the device has no storage.
namespace DataPathCenter {

std::string PlayerFile();
std::string MailFile();
std::string MailTextFile();

std::filesystem::path GetPath_PlayerFile(const DataPathManager& paths);
std::filesystem::path GetPath_MailFile(const DataPathManager& paths, int plyID);
std::filesystem::path GetPath_MailTextFile(const DataPathManager& paths);

}  // namespace DataPathCenter

}  // namespace sorvane
