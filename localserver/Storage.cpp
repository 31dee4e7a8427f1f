/*
 * Stores players and answers in the SQLite file players.db. The constructor opens and locks the
 * file, refuses one of a newer version and then creates what is absent. The public calls take the
 * mutex, while StoredVersion, Run and Write take none and count on being called from the
 * constructor or under the lock of Keep. Statement wraps one prepared command, and any SQLite
 * error it meets leaves as an exception through Fail.
 */
#include "localserver/Storage.h"

#include <sqlite3.h>

#include <stdexcept>

#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/Serialization.h"

namespace sorvane::localserver {

namespace {

// The client may ask its player for hours whether to try again.
constexpr int64_t kAnswersKept = TimeSpan::kTicksPerDay;

// Goes up by one when an older game would misread what is stored, or drop what its player would miss.
constexpr int kVersion = 458;

const char* Advice(int error) {
    switch (error) {
        case SQLITE_BUSY: return "Another game or server is using it: close that first.";
        case SQLITE_NOTADB:
        case SQLITE_CORRUPT: return "Put back a copy of it, or move it elsewhere to begin anew.";
        default: return "See that the disk has room, and that the folder is yours.";
    }
}

// Message and code belong to the latest call on the connection, so this must come right after the
// call that failed and before the connection is closed.
[[noreturn]] void Fail(sqlite3* database, const std::string& file) {
    throw std::runtime_error("the players' file " + file + " can't be used (" + sqlite3_errmsg(database) + "). " +
                             Advice(sqlite3_errcode(database)));
}
[[noreturn]] void Fail(sqlite3* database) { Fail(database, sqlite3_db_filename(database, "main")); }

}  // namespace

// A command with its values, in their order.
class Storage::Statement {
public:
    Statement(sqlite3* database, const char* sql) : database_(database) {
        // If this throws, the destructor does not run. Nothing leaks, because SQLite leaves the
        // statement null when it can't prepare it.
        if (sqlite3_prepare_v2(database, sql, -1, &statement_, nullptr) != SQLITE_OK) Fail(database);
    }
    ~Statement() { sqlite3_finalize(statement_); }
    Statement(const Statement&) = delete;

    // SQLite counts parameters from 1, so bound_ is raised before its use: the first With fills
    // the first question mark, the second the next.
    Statement& With(int64_t value) { return Check(sqlite3_bind_int64(statement_, ++bound_, value)); }
    // The text must last as long as the statement.
    Statement& With(const std::string& value) {
        // Bound as a blob, so zero bytes survive. FindAnswer binds its key the same way, which it
        // must, since SQLite never finds a blob equal to a text.
        return Check(sqlite3_bind_blob64(statement_, ++bound_, value.data(), value.size(), SQLITE_STATIC));
    }

    // Whether there is another row.
    bool Step() {
        // A command does nothing until it is stepped, so writes need this call too, although they
        // have no rows.
        const int result = sqlite3_step(statement_);
        if (result != SQLITE_ROW && result != SQLITE_DONE) Fail(database_);
        return result == SQLITE_ROW;
    }
    int Int(int column) const { return sqlite3_column_int(statement_, column); }
    std::string Text(int column) const {
        // The pointer is null for NULL and for an empty blob, and it lasts only until the next
        // step; hence the check and the copy.
        const auto* bytes = static_cast<const char*>(sqlite3_column_blob(statement_, column));
        return bytes ? std::string(bytes, sqlite3_column_bytes(statement_, column)) : "";
    }

private:
    Statement& Check(int result) {
        if (result != SQLITE_OK) Fail(database_);
        return *this;
    }

    sqlite3* database_;
    sqlite3_stmt* statement_ = nullptr;
    int bound_ = 0;
};

Storage::Storage(const std::filesystem::path& folder) {
    std::filesystem::create_directories(folder);
    const std::filesystem::path file = folder / "players.db";
    constexpr int patience = 5000;  // milliseconds; a server that was just stopped may still hold the file
    try {
        // SQLite usually gives a handle even when opening fails. The catch below closes it, as the
        // destructor won't run for an object that was never finished.
        if (sqlite3_open(file.c_str(), &database_) != SQLITE_OK) Fail(database_, file);
        std::filesystem::permissions(file, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
        // Set before the first statement that can meet a lock.
        sqlite3_busy_timeout(database_, patience);
        // Chosen before WAL begins, so that SQLite keeps the lock until closing and needs no
        // shared memory file.
        Run("PRAGMA locking_mode = EXCLUSIVE");
        // Checked before anything is written, so a newer file keeps its version. A new file says 0
        // and passes.
        if (StoredVersion() > kVersion)
            throw std::runtime_error("the players' file " + file.string() +
                                     " was written by a newer game. Update this one to go on with it.");
        Run("PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL;"
            "CREATE TABLE IF NOT EXISTS Players (ID INTEGER PRIMARY KEY, Record BLOB NOT NULL);"
            "CREATE TABLE IF NOT EXISTS Answers (Request BLOB PRIMARY KEY, PLY_ID INTEGER NOT NULL, CountsActions INTEGER NOT NULL,"
            " Time INTEGER NOT NULL, Payload BLOB NOT NULL);"
            "CREATE INDEX IF NOT EXISTS AnswersToForget ON Answers (CountsActions, Time);"
            "CREATE INDEX IF NOT EXISTS AnswersOfPlayers ON Answers (PLY_ID, CountsActions);"
            "PRAGMA user_version = " +
            ToText(kVersion));  // written each time: a full disk is told of now, not when a player asks for something
    } catch (...) {
        sqlite3_close(database_);
        throw;
    }
}

Storage::~Storage() { sqlite3_close(database_); }

int Storage::StoredVersion() {
    Statement version(database_, "PRAGMA user_version");
    version.Step();
    return version.Int(0);
}

void Storage::Run(const std::string& sql) {
    if (sqlite3_exec(database_, sql.c_str(), nullptr, nullptr, nullptr) != SQLITE_OK) Fail(database_);
}

std::vector<Player> Storage::ReadPlayers() {
    // Declared before the statement and so released after it: the statement is finalized while the
    // lock still holds.
    std::lock_guard lock(mutex_);
    std::vector<Player> players;
    Statement rows(database_, "SELECT ID, Record FROM Players ORDER BY ID");
    while (rows.Step()) {
        auto player = Serialization::Deserialize<Player>(rows.Text(1));
        // The number inside the record must agree with the key of its row, or else a later Keep
        // would write the player over another row.
        if (player && player->ID() == rows.Int(0))
            players.push_back(*std::move(player));
        else
            LogError("Player " + ToText(rows.Int(0)) + " is damaged and was left out");
    }
    return players;
}

int Storage::LastPlayerID() {
    std::lock_guard lock(mutex_);
    // Without rows, max still gives one row with NULL, which is read as 0.
    Statement last(database_, "SELECT max(ID) FROM Players");
    last.Step();
    return last.Int(0);
}

std::optional<std::string> Storage::FindAnswer(const std::string& request) {
    std::lock_guard lock(mutex_);
    Statement found(database_, "SELECT Payload FROM Answers WHERE Request = ?");
    // An empty payload is still an answer; nullopt means that there is no such row.
    return found.With(request).Step() ? std::optional(found.Text(0)) : std::nullopt;
}

void Storage::Keep(const std::vector<const Player*>& players, const std::optional<StoredAnswer>& answer) {
    std::vector<std::string> records;
    // Done before the transaction, so a failure here leaves nothing to roll back. The records must
    // outlive the statements, which bind them without a copy.
    for (const Player* player : players) records.push_back(Serialization::Serialize(*player));
    std::lock_guard lock(mutex_);
    // Takes the write lock at once, so that a conflict shows before the first insert.
    Run("BEGIN IMMEDIATE");
    try {
        for (size_t i = 0; i < players.size(); ++i)
            Statement(database_, "INSERT OR REPLACE INTO Players VALUES (?, ?)").With(players[i]->ID()).With(records[i]).Step();
        if (answer) Write(*answer);
        Run("COMMIT");
    } catch (...) {
        // Not through Run, whose exception would replace the one under way.
        sqlite3_exec(database_, "ROLLBACK", nullptr, nullptr, nullptr);
        throw;
    }
}

void Storage::Write(const StoredAnswer& answer) {
    // An answer that counts actions replaces the player's earlier one. Any other clears out what
    // is more than a day older than itself, for all players: one from Tuesday 10:00 removes those
    // from before Monday 10:00.
    if (answer.CountsActions)
        Statement(database_, "DELETE FROM Answers WHERE PLY_ID = ? AND CountsActions = 1").With(answer.PLY_ID).Step();
    else
        Statement(database_, "DELETE FROM Answers WHERE CountsActions = 0 AND Time < ?").With(answer.Time.Ticks - kAnswersKept).Step();
    // No columns are named, so the values must follow the order of CREATE TABLE. A request that is
    // already there gets the new answer.
    Statement(database_, "INSERT OR REPLACE INTO Answers VALUES (?, ?, ?, ?, ?)")
        .With(answer.Request)
        .With(answer.PLY_ID)
        .With(answer.CountsActions)
        .With(answer.Time.Ticks)
        .With(answer.Payload)
        .Step();
}

}  // namespace sorvane::localserver
