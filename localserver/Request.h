#pragma once

#include <map>
#include <mutex>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/Json.h"
#include "foundation/NumberText.h"
#include "foundation/UnseededRandom.h"
#include "localserver/Player.h"
#include "localserver/ServerContent.h"
#include "model/APIRequestFunc.h"
#include "server/client/BaseReplyObj.h"
#include "server/client/ServerFrame.h"

namespace sorvane::localserver {

// Ends a request with a failure; what it has changed so far is dropped.
struct Refusal {
    APIError Error;
};
[[noreturn]] inline void Refuse(APIError error) { throw Refusal{error}; }
inline void Require(bool holds, APIError error) {
    if (!holds) Refuse(error);
}

// Where a player's state lies between requests.
struct Seat {
    std::mutex Mutex;  // for requests that touch nobody else
    localserver::Player Player;
    std::string KnownPassword;  // digest of one that was found to fit, which takes a while
};
struct Seats {
    std::map<int, Seat> ByID;
    int LastID = 100'000'000;                  // the highest number given so far; players type each other's numbers, which have nine digits
    std::map<int, const Resident*> Residents;  // the same as long as the server runs
};

// Hands a stream to each request that needs chance. From the same seed come the same streams, in the order of the requests.
// Without one, nobody can tell a stream from those before it.
class Chance {
public:
    explicit Chance(std::optional<uint32_t> seed) {
        if (seed) source_.emplace(*seed);
    }

    UnseededRandom NewStream();

private:
    std::mutex mutex_;
    std::optional<UnseededRandom> source_;
};

// A request while it is being answered. All it sees and changes are copies of the players, which are kept together,
// and only when the request succeeds.
class Request {
public:
    Request(const ServerRequest& message, const ServerContent& content, DateTime now, const Seats& seats, Chance& chance)
        : Message(message), Content(content), Now(now), seats_(seats), chance_(chance) {}

    const ServerRequest& Message;
    const ServerContent& Content;
    const DateTime Now;  // UTC+8

    void SetChance(uint32_t seed) { random_.emplace(seed); }
    UnseededRandom& Random() { return random_ ? *random_ : random_.emplace(chance_.NewStream()); }

    // The player who asks.
    Player& Own() { return copies_.at(own_); }
    // The rest is for operations that touch others.
    const std::map<int, Seat>& Everybody() const {
        RequireAll();
        return seats_.ByID;
    }
    // From here on a look at others is a mistake in the table of operations: nobody has locked them.
    void KeepToOwn() { keepsToOwn_ = true; }
    const std::map<int, const Resident*>& Residents() const { return seats_.Residents; }
    Player& Other(int id, APIError error = APIError::WrongPlayerId);
    // None for one who cannot be read any more.
    Player* Find(int id);
    Player& NewPlayer();
    // From here on this player is the one who asks.
    Player& BecomeOwn(int id);

    std::map<int, Player>& Copies() { return copies_; }

    // ---- arguments; what cannot be read refuses the request ----

    std::string_view Text(size_t index) const { return index < Message.Arguments.size() ? Message.Arguments[index] : std::string_view(); }
    int Int(size_t index) const;
    bool Flag(size_t index) const { return Text(index) == "1"; }
    // All of them, as the struct that the client sent.
    template <class T>
    T As() const {
        return Read([&] {
            T arguments;
            MessageFields(Message.Arguments).Read(arguments);
            return arguments;
        });
    }
    // A name that comes in its form for the wire.
    std::string Name(size_t index) const;
    template <class T>
    static T Json(std::string_view text) {
        return Read([&] { return FromJson<T>(text).value(); });
    }
    template <class T>
    T Json(size_t index) const {
        return Json<T>(Text(index));
    }

private:
    static auto Read(auto read) {
        try {
            return read();
        } catch (const std::exception&) {
            Refuse(APIError::IncorrectData);
        }
    }

    void RequireAll() const {
        if (keepsToOwn_) throw std::logic_error("an operation of one player's own looks at others");
    }

    std::map<int, Player> copies_;
    bool keepsToOwn_ = false;
    const Seats& seats_;
    Chance& chance_;
    std::optional<UnseededRandom> random_;
    int own_ = 0;
};

// Refuses names that are empty or longer than any screen can show.
std::string CheckName(std::string name);
// Refuses a text to keep that is longer than any that the game sends.
std::string CheckLength(std::string text);

struct Reply {
    Reply(std::string payload = "", std::string tail = "") : Payload(std::move(payload)), Tail(std::move(tail)) {}

    std::string Payload;
    std::string Tail;  // a last field that is large and plain ASCII
};

// The payload of a reply of one field. Those of more have a struct that names them, and are written with it.
template <class T>
Reply Field(const T& value) {
    return WriteFields(value);
}

// ---- the operations ----

enum class Access { Session, Password, Anyone };
// What an operation looks at and changes: the player who asks, or others too.
enum class Scope { ReadsOwn, ChangesOwn, ReadsAll, ChangesAll };

// How the server knows that it has answered a request already. OfActions: the arguments hold the number of actions so far, so the
// same ones never come twice but by mistake. None: only a new answer is of use.
enum class Memory { OfMessage, OfActions, None };

struct Operation {
    APIRequestFunc Func;
    localserver::Scope Scope;
    Reply (*Answer)(Request&);
    localserver::Access Access = localserver::Access::Session;
    localserver::Memory Memory = localserver::Memory::OfMessage;
};

std::span<const Operation> AccountOperations();
std::span<const Operation> TableOperations();
std::span<const Operation> CharacterOperations();
std::span<const Operation> RaisingOperations();
std::span<const Operation> FriendOperations();
std::span<const Operation> MailOperations();
std::span<const Operation> StoreOperations();
std::span<const Operation> FieldGuideOperations();
std::span<const Operation> GuildOperations();
std::span<const Operation> RankingOperations();

const std::map<APIRequestFunc, Operation>& AllOperations();

}  // namespace sorvane::localserver
