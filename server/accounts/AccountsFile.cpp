// How the database of all accounts is made, opened, replaced by a copy and mended.
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/Copies.h"

namespace game {

namespace fs = std::filesystem;

namespace {

constexpr const char *fileName = "accounts.db", *mendedName = "mended.db", *readableName = "readable.db";

// What has to be found has a column. All else is in the rows: see Row.h.
constexpr const char* tables[] = {
    "CREATE TABLE version(records TEXT PRIMARY KEY)",
    "CREATE TABLE accounts(id INTEGER PRIMARY KEY, device TEXT, number INTEGER, lastTeam INTEGER)",
    "CREATE INDEX guests ON accounts(device, number)",
    // Account 0 has the characters that cannot be read. isDeleted is the time when a character was deleted,
    // in USec, or 0.
    "CREATE TABLE characters(id INTEGER PRIMARY KEY, account INTEGER, name TEXT, isDeleted INTEGER,"
    " level REAL, jobLevel REAL, tower REAL, row BLOB)",
    "CREATE INDEX owners ON characters(account)",
    "CREATE INDEX names ON characters(name COLLATE NOCASE)",
    "CREATE INDEX levels ON characters(level DESC, id)",
    "CREATE INDEX jobLevels ON characters(jobLevel DESC, id)",
    "CREATE INDEX towers ON characters(tower DESC, id)",
    // Character 0 has what belongs to the whole account, and account 0 what belongs to nobody.
    "CREATE TABLE states(account INTEGER, character INTEGER, subject TEXT, row BLOB,"
    " PRIMARY KEY(account, character, subject))",
    "CREATE TABLE pictures(uid INTEGER UNIQUE, owner INTEGER, file BLOB)",
    "CREATE INDEX pictureOwners ON pictures(owner)",
};

void makeTables(Database& database) {
    for (const char* const table : tables) database.run(table);
    database.run("INSERT INTO version VALUES(?)", Copies::version);
}

bool isOfThisVersion(Database& database) {
    return Copies::versionOf(database) == Copies::version;
}

// Accounts of another version are not damaged: who plays alone has them again with the game from before. A
// server for others has told its operators already (openAtOnce).
void needThisVersion(Database& database) {
    if (isOfThisVersion(database)) return;
    if (Copies::versionOf(database).empty()) throw FormatException("its version is lost");
    throw Exception("signin.otheraccounts");
}

// Renames a database together with the log that SQLite has not merged into it yet.
void renameFile(const fs::path& from, const fs::path& to) {
    for (const char* const ending : {"", "-wal"}) {
        if (fs::exists(fs::path(from) += ending))
            fs::rename(fs::path(from) += ending, fs::path(to) += ending);
    }
}
void removeFile(const fs::path& file) {
    for (const char* const ending : {"", "-wal"}) fs::remove(fs::path(file) += ending);
}

// "accounts.db.damaged1", or the next that is free.
fs::path freeName(const fs::path& file, const char* ending) {
    int32_t number = 1;
    const auto name = [&] { return fs::path(file) += format("{0}{1}", ending, number); };
    while (fs::exists(name())) ++number;
    return name();
}

// Makes accounts of all that can be read of a damaged file. The caller commits them.
void gather(Database& accounts, const fs::path& damaged) {
    makeTables(accounts);
    accounts.commit();
    accounts.takeFrom(damaged);
    // Read in this order SQLite uses only the index, which has all of these columns. That saves accounts
    // from damaged pages of the table, each of which holds a hundred.
    accounts.takeFrom(damaged, "accounts",
                      "SELECT id, device, number, 0 FROM accounts ORDER BY device, number");
}

bool isWhole(const fs::path& file) {
    try {
        return Database(file).isWhole();
    } catch (const FormatException&) {
        return false;
    }
}

// Damaged accounts, which are mostly why a copy takes their place, still know most of what was paid.
void takePurchases(const fs::path& backup, const fs::path& from) {
    if (isWhole(from)) return Copies::takePurchases(backup, from);
    const fs::path readable = from.parent_path() / readableName;
    removeFile(readable);
    {
        Database accounts(readable);
        gather(accounts, from);
        accounts.commit();
    }
    Copies::takePurchases(backup, readable);
    Logger::Warning(format("What players have paid for since {0} was made is in it as far as {1} can be read",
                           backup.filename().string(), from.filename().string()));
}

// If operators have put a "restore.db" beside the accounts, it takes their place: see docs/operating.md.
void takeBackup(const fs::path& folder) {
    const fs::path backup = folder / "restore.db", file = folder / fileName;
    if (folder.empty() || !fs::exists(backup)) return;
    const bool isNew = !fs::exists(file);
    try {
        const Database inUse(file);    // by another server: that throws
    } catch (const FormatException&) { // it is damaged, which may be why
    }
    Copies::needReadable(backup);
    try {
        if (!isNew) takePurchases(backup, file);
    } catch (const std::exception& e) {
        Logger::Error(format("What players have paid for since {0} was made is not in it: {1}",
                             backup.filename().string(), e.what()));
    }
    removeFile(folder / readableName);
    const fs::path aside = freeName(file, ".replaced");
    renameFile(file, aside);
    fs::rename(backup, file);
    Logger::Warning(format("{0} is in force. The accounts from before are set aside as {1}",
                           backup.filename().string(), aside.filename().string()));
}

// Refuses to begin anew while there are copies: all players would lose their characters and their names.
void needNoCopies(const fs::path& file, const std::string& reason) {
    const fs::path copies = file.parent_path() / "backups";
    if (!fs::exists(copies) || fs::is_empty(copies)) return;
    throw Exception(
        format("{0} has lost all characters, or all letters and guilds: {1}. Copy a file of {2} to {3}, and "
               "start again. Or move the damaged one away: then all players begin anew",
               file.string(), reason, copies.string(), (file.parent_path() / "restore.db").string()));
}

// Finds damage before anybody comes. Whom an index has lost would begin anew, or miss his letters, and nobody
// would be told.
void needWhole(Database& accounts) {
    if (!accounts.isWhole()) throw FormatException("it is damaged");
}

} // namespace

void Accounts::open() {
    if (!folder_.empty()) fs::create_directories(folder_);
    try {
        try {
            takeBackup(folder_);
            openFile();
            needWhole(*database_);
            readShared();
        } catch (const FormatException& e) {
            mend(e.what(), true);
            readShared();
        }
    } catch (const InvalidOperationException&) { // another server has it
        database_ = nullptr;
        throw InvalidOperationException("signin.inuse");
    } catch (...) {
        database_ = nullptr; // or it would have a part of the files that it takes over
        throw;
    }
}

void Accounts::openFile() {
    const fs::path file = folder_ / fileName, mended = folder_ / mendedName;
    if (!folder_.empty() && !fs::exists(file) && fs::exists(mended)) renameFile(mended, file); // see mend
    if (!folder_.empty() && fs::exists(file) && fs::is_empty(file)) needNoCopies(file, "it is empty");
    auto database = std::make_unique<Database>(folder_.empty() ? fs::path() : folder_ / fileName);
    const bool isNew = database->select<int32_t>("SELECT 1 FROM sqlite_master").empty();
    if (isNew) makeTables(*database);
    needThisVersion(*database);
    // As BadWordMain::looksOf says of letters in one script. Files of earlier servers lack it, and go on
    // without it when the disk is full.
    FrameLoop::guarded("the names that look alike", [&] {
        database->run(
            "CREATE INDEX IF NOT EXISTS looks ON characters(replace(replace(name, 'I', 'l'), '0', 'O'))");
    });
    database_ = std::move(database);
    database_->commit();
}

// Moves everything that can be read into a new file, and sets the damaged one aside.
void Accounts::mend(const std::string& reason, bool opens) {
    database_ = nullptr;
    const fs::path file = folder_ / fileName, mended = folder_ / mendedName;
    const fs::path aside = freeName(file, ".damaged");
    removeFile(mended);
    {
        Database database(mended);
        gather(database, file);
        // Nobody comes to a character whose account is lost.
        const auto [count] =
            database
                .select<uint64_t>("SELECT count(*) FROM characters JOIN accounts ON accounts.id = account")
                .at(0);
        const bool isBare = database.select<int32_t>("SELECT 1 FROM states LIMIT 1").empty();
        if (opens && (count == 0 || isBare)) needNoCopies(file, reason);
        Logger::Error(
            format("A part of {0} cannot be read: {1}. All of it is set aside as {2}, and {3} characters "
                   "go on",
                   file.string(), reason, aside.filename().string(), count));
        if (isOfThisVersion(database)) database.commit();
    }
    renameFile(file, aside);
    renameFile(mended, file);
    openFile();
}

} // namespace game
