#include "localserver/Server.h"

#include <algorithm>

#include "foundation/Base64.h"
#include "foundation/Crypto.h"
#include "foundation/DateTimeExtension.h"
#include "foundation/Files.h"
#include "foundation/Log.h"
#include "foundation/Serialization.h"

namespace sorvane::localserver {

namespace {

constexpr size_t kStoredReplies = 4;

const Operation* FindOperation(APIRequestFunc func) {
    static const std::map<APIRequestFunc, Operation> operations = [] {
        std::map<APIRequestFunc, Operation> all;
        for (const auto& family : {AccountOperations(), TableOperations(), CharacterOperations(), RaisingOperations(), FriendOperations(),
                                   MailOperations(), StoreOperations(), FieldGuideOperations(), GuildOperations(), RankingOperations()})
            for (const Operation& operation : family) all.emplace(operation.Func, operation);
        return all;
    }();
    const auto found = operations.find(func);
    return found == operations.end() ? nullptr : &found->second;
}

// A reply as it is stored. Some hold a new password, so they open only with what the request itself brings along.
class ReplyCipher {
public:
    ReplyCipher(const ServerRequest& message, const Operation& operation) {
        std::string text = ToText(static_cast<int>(message.Func));
        if (operation.CountsActions)
            for (const std::string& argument : message.Arguments) (text += APIString::D2) += argument;
        else
            text += message.Header;
        key_ = Sha256(text);
        Name = ToBase64(Sha256(key_));
    }

    std::string Close(const std::string& payload) const { return ToBase64(EncryptAes(payload, key_, Md5(key_))); }
    std::string Open(const std::string& stored) const { return DecryptAes(FromBase64(stored).value_or(""), key_, Md5(key_)); }

    std::string Name;

private:
    std::string key_;
};

const StoredReply* FindReply(const Player& player, const std::string& name) {
    const auto found = std::ranges::find(player.Replies, name, &StoredReply::Request);
    return found == player.Replies.end() ? nullptr : &*found;
}

}  // namespace

Server::Server(const std::filesystem::path& contentFolder, std::filesystem::path dataFolder, const Clock& clock)
    : content_(contentFolder), frame_(content_.Deployment.KeyStrings), folder_(std::move(dataFolder)), clock_(clock) {
    std::filesystem::create_directories(folder_);
    for (const auto& entry : std::filesystem::directory_iterator(folder_)) {
        // What a stop in the middle of writing left behind.
        if (entry.path().extension() == ".new") std::filesystem::remove(entry.path());
        if (entry.path().extension() != ".player") continue;
        auto player = Serialization::Deserialize<Player>(ReadFile(entry.path()).value_or(""));
        if (player) {
            seats_[player->ID()].Player = *std::move(player);
        } else {
            LogError("The file of a player is damaged and was set aside: " + entry.path().string());
            std::filesystem::rename(entry.path(), entry.path().string() + ".damaged");
        }
    }
}

std::filesystem::path Server::FileOf(int id) const { return folder_ / (ToText(id) + ".player"); }

std::string Server::Handle(std::string_view received) {
    const std::optional<ServerRequest> message = ReadRequest(frame_, received);
    if (!message) return WriteFailure(frame_, APIRequestFunc::Unknown, content_.DataVersion.DataVersion, APIError::DataError);
    const int version = content_.DataVersion.DataVersion;
    const std::string name = Name(message->Func);
    try {
        const Reply reply = Answer(*message);
        return reply.Tail.empty() ? WriteReply(frame_, message->Func, version, reply.Payload)
                                  : WriteReply(frame_, message->Func, version, reply.Payload, reply.Tail);
    } catch (const Refusal& refusal) {
        LogInfo(name + " refused to player " + ToText(message->PLY_ID) + ": " + Name(refusal.Error));
        return WriteFailure(frame_, message->Func, version, refusal.Error);
    } catch (const std::exception& error) {
        LogError(name + " failed: " + error.what());
        return WriteFailure(frame_, message->Func, version, APIError::DataError);
    }
}

Reply Server::Answer(const ServerRequest& message) {
    if (message.Func == APIRequestFunc::Get_Config_Server) return WhereToGo();
    const Operation* operation = FindOperation(message.Func);
    Require(operation, APIError::UnknownFuction);
    Request request(message, content_, DateTimeWithZoneHK::Now(clock_), seats_);
    const bool isOpen = operation->Access == Access::Anyone;
    if (isOpen && operation->Scope == Scope::ReadsOwn) return operation->Answer(request);
    Require(!content_.Configuration.IsUpdateNeeded(message.ApplicationVersion), APIError::WrongApplicationVersion);
    if (isOpen) {
        std::lock_guard alone(mutex_);
        const ReplyCipher cipher(message, *operation);
        for (const auto& [id, seat] : seats_)
            if (const StoredReply* stored = FindReply(seat.Player, cipher.Name)) return {cipher.Open(stored->Payload), ""};
        return Run(*operation, request);
    }

    std::shared_lock shared(mutex_, std::defer_lock);
    std::unique_lock alone(mutex_, std::defer_lock);
    std::unique_lock<std::mutex> own;
    operation->Scope >= Scope::ReadsAll ? alone.lock() : shared.lock();
    const auto seat = seats_.find(message.PLY_ID);
    Require(seat != seats_.end(), APIError::WrongPlayerId);
    if (shared) own = std::unique_lock(seat->second.Mutex);
    CheckAccess(message, operation->Access, seat->second);
    const ReplyCipher cipher(message, *operation);
    if (const StoredReply* stored = FindReply(seat->second.Player, cipher.Name)) return {cipher.Open(stored->Payload), ""};
    request.BecomeOwn(message.PLY_ID);
    return Run(*operation, request);
}

Reply Server::Run(const Operation& operation, Request& request) {
    Reply reply = operation.Answer(request);
    if (operation.Scope == Scope::ReadsOwn || operation.Scope == Scope::ReadsAll) return reply;
    Player& own = request.Own();
    own.Info.PLY_LastConnectionDateTime = request.Now;
    const ReplyCipher cipher(request.Message, operation);
    own.Replies.push_back({cipher.Name, cipher.Close(reply.Payload)});
    if (own.Replies.size() > kStoredReplies) own.Replies.erase(own.Replies.begin());
    // The asking player's file comes last: as long as it is not written, the request counts as not answered and may run
    // again. So what an operation changes for others, it may change twice without harm.
    for (auto& [id, player] : request.Copies())
        if (&player != &own) Keep(player);
    Keep(own);
    return reply;
}

void Server::CheckAccess(const ServerRequest& message, Access access, Seat& seat) const {
    const std::string password = Sha256(message.PLY_Password);
    if (seat.KnownPassword != password) {
        const auto& proofs = seat.Player.Passwords;
        Require(std::ranges::any_of(proofs, [&](const SecretProof& proof) { return proof.Fits(message.PLY_Password); }),
                APIError::WrongPassword);
        seat.KnownPassword = password;
    }
    Require(access == Access::Password || ToBase64(Sha256(message.PLY_Session)) == seat.Player.Session, APIError::WrongSessionKey);
}

void Server::Keep(Player& player) {
    WriteFile(FileOf(player.ID()), Serialization::Serialize(player), true);
    // A new player comes only when nobody else is looking.
    auto place = seats_.find(player.ID());
    if (place == seats_.end()) place = seats_.try_emplace(player.ID()).first;
    Seat& seat = place->second;
    if (seat.Player.Passwords != player.Passwords) seat.KnownPassword.clear();
    seat.Player = std::move(player);
}

Reply Server::WhereToGo() const {
    const std::string port = ToText(port_);
    return Fields(dbConfigServer{.ServerRedirect = "127.0.0.1", .PortString = port + "-" + port}, 0);
}

}  // namespace sorvane::localserver
