/*
 * Keeps the player's id, password and name in memory and in an encrypted file, and keeps the
 * game's clock in step with the server. Load_PlayerInfo fills the identity from the file through
 * setUserData, which is also the way in for new values and writes them with Save_PlayerInfo when
 * asked. The flag isIdentityStored_ ties these together: it tells whether the file already holds
 * what is in memory. Time arrives by SyncClock and is kept in serverData.
 */
#include <tuple>

#include "foundation/DataPathCenter.h"
#include "foundation/DateTimeExtension.h"
#include "foundation/Deployment.h"
#include "foundation/Files.h"
#include "foundation/Log.h"
#include "foundation/Serialization.h"
#include "foundation/StringCipher.h"
#include "foundation/StringExtension.h"
#include "model/APIRequestFunc.h"
#include "server/client/ConfigReplies.h"
#include "server/client/NetworkManager.h"

// The player identity file and the clock.

namespace sorvane {

namespace {

constexpr int kPassPhraseLength = 15;

}  // namespace

void NetworkManager::setUserData(int userID, std::string password, std::string userName, bool savefile) {
    // An id of zero or below means no player and is kept as empty text: 42 becomes "42", while 0
    // and -1 become "".
    const std::string id = userID > 0 ? ToText(userID) : "";
    // Must stand before the assignments, since it compares the new values with the old. Setting
    // the same identity twice leaves the flag alone, so the second call writes no file.
    if (std::tie(id, password, userName) != std::tie(user_id_, password_, user_name_)) isIdentityStored_ = false;
    user_id_ = id;
    password_ = std::move(password);
    user_name_ = std::move(userName);
    if (!savefile || isIdentityStored_) return;
    // A full device must not keep the player out.
    try {
        Save_PlayerInfo();
        // Reached only if the save did not throw. After a failure the flag stays false, and a
        // later call with savefile set tries again.
        isIdentityStored_ = true;
    } catch (const std::exception& error) {
        LogError(std::string("The player identity file cannot be written: ") + error.what());
    }
}

void NetworkManager::Save_PlayerInfo() const {
    // Each save draws a new pass phrase for the three values. It is stored beside them, itself
    // encrypted with the deployment's pass phrase, so loading has to decrypt en_Pass first.
    const std::string passPhrase = StringExtension::RandomString(kPassPhraseLength);
    const DataFile_en_PlayerInfo file{
        .en_nameVal = StringCipher::Encrypt(user_name_, passPhrase),
        .en_PLY_ID = StringCipher::Encrypt(user_id_, passPhrase),
        .en_PLY_Password = StringCipher::Encrypt(password_, passPhrase),
        .en_Pass = StringCipher::Encrypt(passPhrase, environment_.deployment.PassPhrase),
    };
    const std::filesystem::path path = DataPathCenter::GetPath_PlayerFile(environment_.paths);
    WriteFile(path, Serialization::Serialize(file), FileUse::Irreplaceable);
    // The player's own folder, named by the id, lies beside the file. A folder that already exists
    // is no error.
    std::filesystem::create_directories(path.parent_path() / user_id_);
}

void NetworkManager::Load_PlayerInfo() {
    // A file that is missing or damaged leaves the start values, so that the game starts all the same.
    try {
        const std::optional<std::string> bytes = ReadFile(DataPathCenter::GetPath_PlayerFile(environment_.paths));
        // A missing file is normal on a first start, so it is not logged.
        if (!bytes) return;
        const auto file = Serialization::Deserialize<DataFile_en_PlayerInfo>(*bytes);
        if (!file) return LogWarning("The player identity file is damaged");
        const std::string passPhrase = StringCipher::Decrypt(file->en_Pass, environment_.deployment.PassPhrase);
        const std::string id = StringCipher::Decrypt(file->en_PLY_ID, passPhrase);
        // An empty id is valid and stands for no player. Other text must be a number, and this is
        // checked before any member changes.
        if (!id.empty() && !ParseInt(id)) return LogWarning("The player identity file is damaged");
        std::string name = StringCipher::Decrypt(file->en_nameVal, passPhrase);
        setUserData(ParseInt(id).value_or(0), StringCipher::Decrypt(file->en_PLY_Password, passPhrase), std::move(name), false);
        // Must follow setUserData, which clears the flag when the loaded values differ from the
        // start values.
        isIdentityStored_ = true;
    } catch (const std::exception& error) {
        LogWarning(std::string("The player identity file cannot be read: ") + error.what());
    }
}

DateTime NetworkManager::GetServerTimeAction() const { return serverData.Now(); }

void NetworkManager::SyncClockAction(Listener<SyncClockReplyObj> listener) { Send(std::move(listener), APIRequestFunc::SyncClock); }

// The server's time is stored together with the local clock's reading at this moment.
void NetworkManager::SetServerTime_FormServer(DateTime servertime) { serverData.SetServerTime(servertime, environment_.clock.Seconds()); }

void SyncClockReplyObj::ParseStringArray(MessageFields& fields) {
    int seconds = 0;
    fields.Read(seconds);
    // The reply counts seconds from the start of 2021 in UTC: 86400 gives 2 January 2021, 00:00.
    server_t = DateTime::FromCivil(2021, 1, 1, 0, 0, 0, DateTimeKind::Utc) + TimeSpan{seconds * TimeSpan::kTicksPerSecond};
    Then([this](NetworkManager& server) { server.SetServerTime_FormServer(server_t); });
}

void NetworkManager::SetBackGroundTime(bool pause, DateTime value) {
    // Pausing at 10:00 and resuming at 10:05 reports that pair once. Resuming without a pause
    // reports nothing, and a second pause replaces the first start time. The report must come
    // before the next line, which clears the start.
    if (!pause && mBackGroundStartTime_) serverData.SetBackGroundTime(*mBackGroundStartTime_, value);
    mBackGroundStartTime_ = pause ? std::optional(value) : std::nullopt;
}

}  // namespace sorvane
