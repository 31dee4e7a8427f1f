/*
 * Builds the names and full paths of the account files and describes the fields of the player file
 * for the record code. Paths start from the folder that DataPathManager gives, which is asked for
 * anew at each call.
 */
#include "foundation/DataPathCenter.h"

#include <stdexcept>

#include "foundation/Base64.h"
#include "foundation/NumberText.h"

namespace sorvane {

namespace {

constexpr char fileTypeStr[] = ".dat";

std::filesystem::path InGameFolder(const DataPathManager& paths, const std::string& name) {
    std::filesystem::path folder = paths.persistentDataPath();
    if (folder.empty()) throw std::runtime_error("the device has no storage for files");
    return folder / name;
}

}  // namespace

// The pointer is not read; its type alone selects this overload. The description is built at the
// first call and shared afterwards.
const RecordInfo& RecordOf(const DataFile_en_PlayerInfo*) {
    using R = DataFile_en_PlayerInfo;
    static const RecordInfo info = Record<R>(  //
        "DataFile_en_PlayerInfo",              //
        {
            {"en_nameVal", &R::en_nameVal},
            {"en_PLY_ID", &R::en_PLY_ID},
            {"en_PLY_Password", &R::en_PLY_Password},
            {"en_Pass", &R::en_Pass},
        });
    return info;
}

// Gives "cGxheWVy.dat". Another word or ending would leave files already on a device unfound.
std::string DataPathCenter::PlayerFile() { return ToBase64("player") + fileTypeStr; }
std::string DataPathCenter::MailFile() { return ToBase64("mail") + fileTypeStr; }
std::string DataPathCenter::MailTextFile() { return ToBase64("mailtext") + fileTypeStr; }

std::filesystem::path DataPathCenter::GetPath_PlayerFile(const DataPathManager& paths) { return InGameFolder(paths, PlayerFile()); }
std::filesystem::path DataPathCenter::GetPath_MailFile(const DataPathManager& paths, int plyID) {
    // The player's number in front keeps the mail of several accounts on one device apart.
    return InGameFolder(paths, ToText(plyID) + MailFile());
}
std::filesystem::path DataPathCenter::GetPath_MailTextFile(const DataPathManager& paths) { return InGameFolder(paths, MailTextFile()); }

}  // namespace sorvane
