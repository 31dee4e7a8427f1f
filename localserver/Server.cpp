/*
 * Answers requests for players kept in memory, with storage behind them. Handle decodes a frame,
 * lets Answer do the work and turns exceptions into failure replies. Answer looks up the
 * operation, takes the lock that its scope asks for, tries Recall for an answer given before,
 * checks access and runs the operation on the request's copies of players. Keep then stores the
 * copies with the answer before Take puts them into the seats. Construction loads the players and
 * then settles the residents.
 */
#include "localserver/Server.h"

#include <algorithm>

#include "foundation/Base64.h"
#include "foundation/Crypto.h"
#include "foundation/DateTimeExtension.h"
#include "foundation/Log.h"
#include "localserver/Characters.h"
#include "localserver/Residents.h"
#include "model/GameValues.h"
#include "server/client/ConfigReplies.h"

namespace sorvane::localserver {

namespace {

const Operation* FindOperation(APIRequestFunc func) {
    const auto found = AllOperations().find(func);
    return found == AllOperations().end() ? nullptr : &found->second;
}

bool Changes(const Operation& operation) { return operation.Scope == Scope::ChangesOwn || operation.Scope == Scope::ChangesAll; }
bool IsRemembered(const Operation& operation) { return Changes(operation) && operation.Memory != Memory::None; }

// How an answer is stored. Its name and its key come from the request, which proves with it that the player is the same: some
// answers hold a new password, and the request still names the old one.
class AnswerCipher {
public:
    AnswerCipher(const ServerRequest& message, const Operation& operation) {
        std::string text = ToText(static_cast<int>(message.Func));
        // An action is known again by its function, player, password and arguments. The header is
        // left out, so a repeat with another header still finds its answer. For other operations
        // the header takes the place of all these but the function.
        if (operation.Memory == Memory::OfActions) {
            text += APIString::D2 + ToText(message.PLY_ID) + APIString::D2 + message.PLY_Password;
            for (const std::string& argument : message.Arguments) (text += APIString::D2) += argument;
        } else {
            text += message.Header;
        }
        // The name is made from the key and not the key from the name, because the name is stored
        // beside the answer and must not yield the key.
        key_ = Sha256(text);
        Name = Sha256(key_);
    }

    // The last argument comes from the key as well, so a repeated request can open the answer with
    // nothing else stored.
    std::string Close(const std::string& payload) const { return EncryptAes(payload, key_, Md5(key_)); }
    std::string Open(const std::string& stored) const { return DecryptAes(stored, key_, Md5(key_)); }

    std::string Name;

private:
    std::string key_;
};

}  // namespace

const std::map<APIRequestFunc, Operation>& AllOperations() {
    static const std::map<APIRequestFunc, Operation> operations = [] {
        std::map<APIRequestFunc, Operation> all;
        for (const auto& family : {AccountOperations(), TableOperations(), CharacterOperations(), RaisingOperations(), FriendOperations(),
                                   MailOperations(), StoreOperations(), FieldGuideOperations(), GuildOperations(), RankingOperations()})
            for (const Operation& operation : family) all.emplace(operation.Func, operation);
        return all;
    }();
    return operations;
}

Server::Server(const std::filesystem::path& contentFolder, const std::filesystem::path& dataFolder, const Clock& clock,
               std::optional<uint32_t> seed, const std::filesystem::path& deployment)
    : content_(contentFolder, deployment),
      frame_(content_.Deployment.KeyStrings),
      pages_(contentFolder),
      clock_(clock),
      chance_(seed),
      storage_(dataFolder) {
    GameValues::SetElapseDayBlocker(content_.Configuration.GameValues_ElapseDayBlocker);
    for (Player& player : storage_.ReadPlayers()) {
        BringUpToDate(player);
        Take(player);
    }
    // The storage may know a higher number than any player still there: with players up to 5 and a
    // last number of 7, counting goes on from 7.
    seats_.LastID = std::max(seats_.LastID, storage_.LastPlayerID());
    SettleResidents();
}

void Server::SettleResidents() {
    std::map<int, int> known;
    for (const auto& [id, seat] : seats_.ByID)
        if (seat.Player.Resident != 0) known[seat.Player.Resident] = id;
    for (const Resident& resident : content_.Residents) {
        const auto found = known.find(resident.ID);
        // A resident who already has a player keeps it; only the others are made.
        const std::optional<int> id = found == known.end() ? MakeResident(resident) : found->second;
        if (!id) continue;
        seats_.Residents[*id] = &resident;
        LearnStrike(content_, seats_.ByID.at(*id).Player, resident);
    }
}

std::optional<int> Server::MakeResident(const Resident& resident) {
    const ServerRequest nobody;
    Request request(nobody, content_, DateTimeWithZoneHK::Now(clock_), seats_, chance_);
    // Players can do without one of them.
    try {
        MoveIn(request, resident);
    } catch (...) {
        LogError(resident.Name + " could not move in");
        return std::nullopt;
    }
    // The number is read first, because Take moves the player out of the request.
    const int id = request.Own().ID();
    storage_.Keep({&request.Own()});
    Take(request.Own());
    return id;
}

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

std::optional<Reply> Server::Recall(const ServerRequest& message, const Operation& operation) {
    if (!IsRemembered(operation)) return std::nullopt;
    const AnswerCipher cipher(message, operation);
    const std::optional<std::string> stored = storage_.FindAnswer(cipher.Name);
    return stored ? std::optional<Reply>(cipher.Open(*stored)) : std::nullopt;
}

Reply Server::Answer(const ServerRequest& message) {
    const Operation* operation = FindOperation(message.Func);
    // What everybody may read is told by a closed server too, or nobody would come as far as its notice.
    if (message.Func == APIRequestFunc::Get_Config_Server) return WhereToGo();
    const bool isOpen = operation && operation->Access == Access::Anyone;
    const bool isPublic = isOpen && operation->Scope == Scope::ReadsOwn;
    if (!isPublic && content_.ReadNotice().Closed) {
        // What was done before the server closed isn't refused to who didn't hear the answer.
        std::optional<Reply> known = operation ? Recall(message, *operation) : std::nullopt;
        Require(known.has_value(), APIError::ServerBusy);
        return *std::move(known);
    }
    Require(operation, APIError::UnknownFuction);
    Request request(message, content_, DateTimeWithZoneHK::Now(clock_), seats_, chance_);
    if (isPublic) return operation->Answer(request);
    // Checked after the public answers, so that an outdated client can still read those.
    Require(!content_.Configuration.IsUpdateNeeded(message.ApplicationVersion), APIError::WrongApplicationVersion);

    std::shared_lock shared(mutex_, std::defer_lock);
    std::unique_lock alone(mutex_, std::defer_lock);
    std::unique_lock<std::mutex> own;
    // This relies on the order of the enum: scopes from ReadsAll on exclude all other requests.
    // Lesser ones share the mutex and lock their player's seat below, so requests of one player
    // run one after another.
    operation->Scope >= Scope::ReadsAll ? alone.lock() : shared.lock();
    const auto seat = seats_.ByID.find(message.PLY_ID);
    Require(isOpen || seat != seats_.ByID.end(), APIError::WrongPlayerId);
    if (shared) own = std::unique_lock(seat->second.Mutex);

    // Looked up under the lock, so that of two equal requests at once the second finds the first
    // one's answer. It comes before the access check because a request that changed the password
    // still names the old one.
    if (std::optional<Reply> known = Recall(message, *operation)) return *std::move(known);
    if (!isOpen) {
        CheckAccess(message, operation->Access, seat->second);
        // The former password is accepted until the client comes with another one that passes the
        // check. Then it is dropped from the request's copy, which lasts only if the operation
        // changes something.
        std::optional<SecretProof>& last = request.BecomeOwn(message.PLY_ID).LastPassword;
        if (last && !last->Fits(message.PLY_Password)) last.reset();
    }
    // The lock covers just this player's seat, so the operation must not reach for others.
    if (operation->Scope < Scope::ReadsAll) request.KeepToOwn();
    Reply reply = operation->Answer(request);
    if (Changes(*operation)) Keep(request, *operation, reply);
    return reply;
}

void Server::Keep(Request& request, const Operation& operation, const Reply& reply) {
    request.Own().Info.PLY_LastConnectionDateTime = request.Now;
    std::vector<const Player*> players;
    for (const auto& [id, player] : request.Copies()) players.push_back(&player);
    std::optional<StoredAnswer> answer;
    if (IsRemembered(operation)) {
        const AnswerCipher cipher(request.Message, operation);
        answer = {cipher.Name, request.Own().ID(), cipher.Close(reply.Payload), request.Now, operation.Memory == Memory::OfActions};
    }
    // Players and answer are stored in one call, and before the seats change: if storing throws,
    // the seats still hold the former state.
    storage_.Keep(players, answer);
    for (auto& [id, player] : request.Copies()) Take(player);
}

void Server::CheckAccess(const ServerRequest& message, Access access, Seat& seat) const {
    const std::string password = Sha256(message.PLY_Password);
    // The hash of the last password that passed is kept in the seat, so that the proofs are tried
    // only when another one comes.
    if (seat.KnownPassword != password) {
        const auto fits = [&](const SecretProof& proof) { return proof.Fits(message.PLY_Password); };
        const std::optional<SecretProof>& last = seat.Player.LastPassword;
        Require(std::ranges::any_of(seat.Player.Passwords, fits) || (last && fits(*last)), APIError::WrongPassword);
        seat.KnownPassword = password;
    }
    Require(access == Access::Password || ToBase64(Sha256(message.PLY_Session)) == seat.Player.Session, APIError::WrongSessionKey);
}

void Server::Take(Player& player) {
    // A new player comes only when nobody else is looking.
    auto place = seats_.ByID.find(player.ID());
    if (place == seats_.ByID.end()) {
        // The seat is built in place because it holds a mutex, which cannot be moved.
        place = seats_.ByID.try_emplace(player.ID()).first;
        seats_.LastID = std::max(seats_.LastID, player.ID());
    }
    Seat& seat = place->second;
    // Compared before the move below empties the player. With changed passwords the remembered one
    // must be proved again.
    if (seat.Player.Passwords != player.Passwords) seat.KnownPassword.clear();
    seat.Player = std::move(player);
}

Reply Server::WhereToGo() const {
    // The ports are told as a range, here of a single port: 8080 becomes 8080-8080.
    const std::string port = ToText(port_);
    return GetConfigServerReplyobj::Write({.dbConfigServer = {.ServerRedirect = "127.0.0.1", .PortString = port + "-" + port}});
}

}  // namespace sorvane::localserver
