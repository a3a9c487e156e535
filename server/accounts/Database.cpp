#include "server/accounts/Database.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <functional>
#include <limits>
#include <optional>
#include <system_error>

#include "core/generic/Exception.h"
#include "core/text/Format.h"
#include "core/tools/FileDescriptor.h"
#include "server/Work.h"

namespace game {

namespace {

constexpr const char* exclusively = "PRAGMA locking_mode = EXCLUSIVE";
// Moves committed pages from the log into the file only after 4,000 of them. Everybody waits for that, and
// with the usual 1,000 it comes six times as often without being shorter.
constexpr const char* rarely = "PRAGMA wal_autocheckpoint = 4000";

void ignoringDamage(const std::function<void()>& work) {
    try {
        work();
    } catch (const FormatException&) {
    }
}

} // namespace

// Whoever reads it could play as anybody in it. A log that is still to be made gets the rights of its file.
static void closeToOthers(const std::filesystem::path& file) {
    using std::filesystem::perms;
    for (const char* const ending : {"", "-wal"}) {
        std::error_code ignored; // there is none, or it belongs to another user
        permissions(std::filesystem::path(file) += ending, perms::group_all | perms::others_all,
                    std::filesystem::perm_options::remove, ignored);
    }
}

// SQLite says of a folder that takes no files that the file is not there.
static void needWritable(const std::filesystem::path& folder) {
    if (access(folder.c_str(), W_OK) != 0)
        throw Exception("its folder takes no files: " + std::generic_category().message(errno));
}

Database::Database(const std::filesystem::path& file)
    : Database(file, {exclusively, "PRAGMA journal_mode = WAL", "PRAGMA synchronous = NORMAL", rarely}) {}

Database::Database(const std::filesystem::path& file, std::initializer_list<const char*> settings)
    : file_(nullptr, sqlite3_close) {
    sqlite3* opened = nullptr;
    const int result = sqlite3_open(file.empty() ? ":memory:" : file.c_str(), &opened);
    file_.reset(opened);
    if (result == SQLITE_CANTOPEN) needWritable(std::filesystem::absolute(file).parent_path());
    check(result);
    if (!file.empty()) closeToOthers(file);
    if (sqlite3_db_readonly(opened, "main") == 1) throw Exception("this user may not write there");
    for (const char* const setting : settings) select<>(setting);
}

void Database::check(int result) {
    if (result == SQLITE_OK || result == SQLITE_DONE) return;
    const bool isTold = sqlite3_errcode(file_.get()) != SQLITE_OK; // as not while it is copied
    std::string reason = isTold ? sqlite3_errmsg(file_.get()) : sqlite3_errstr(result);
    const int cause = sqlite3_system_errno(file_.get());
    const bool isOfSystem = result == SQLITE_IOERR || result == SQLITE_CANTOPEN;
    if (isOfSystem && cause != 0) reason += ": " + std::generic_category().message(cause);
    if (result == SQLITE_BUSY) throw InvalidOperationException(reason);
    // Statements say the first one also of what the disk cannot read. A copy has a word of its own for that.
    if (result != SQLITE_CORRUPT && result != SQLITE_IOERR_CORRUPTFS && result != SQLITE_NOTADB)
        throw Exception(reason);
    isDamaged_ = true;
    throw FormatException(reason);
}

sqlite3_stmt* Database::prepare(std::string_view sql) {
    const auto known = statements_.find(sql);
    if (known != statements_.end()) {
        sqlite3_reset(known->second.get()); // should its last use have ended early
        return known->second.get();
    }
    sqlite3_stmt* made = nullptr;
    check(sqlite3_prepare_v3(file_.get(), sql.data(), static_cast<int>(sql.size()), SQLITE_PREPARE_PERSISTENT,
                             &made, nullptr));
    return statements_.try_emplace(std::string(sql), made, sqlite3_finalize).first->second.get();
}

void Database::bind(sqlite3_stmt* statement, int place, int64_t value) {
    check(sqlite3_bind_int64(statement, place, value));
}
void Database::bind(sqlite3_stmt* statement, int place, double value) {
    check(sqlite3_bind_double(statement, place, value));
}
void Database::bind(sqlite3_stmt* statement, int place, std::string_view value) {
    check(sqlite3_bind_text64(statement, place, value.data(), value.size(), SQLITE_STATIC, SQLITE_UTF8));
}
void Database::bind(sqlite3_stmt* statement, int place, std::span<const uint8_t> value) {
    check(sqlite3_bind_blob64(statement, place, value.data(), value.size(), SQLITE_STATIC));
}

bool Database::step(sqlite3_stmt* statement) {
    const int result = sqlite3_step(statement);
    if (result == SQLITE_ROW) return true;
    sqlite3_reset(statement); // which also ends it when it has failed
    check(result);
    return false;
}

template <>
int64_t Database::column(sqlite3_stmt* statement, int place) {
    return sqlite3_column_int64(statement, place);
}
template <>
double Database::column(sqlite3_stmt* statement, int place) {
    return sqlite3_column_double(statement, place);
}
template <>
std::string Database::column(sqlite3_stmt* statement, int place) {
    const auto* const text = reinterpret_cast<const char*>(sqlite3_column_text(statement, place));
    return {text, text + sqlite3_column_bytes(statement, place)};
}
template <>
Bytes Database::column(sqlite3_stmt* statement, int place) {
    const auto* const bytes = static_cast<const uint8_t*>(sqlite3_column_blob(statement, place));
    return {bytes, bytes + sqlite3_column_bytes(statement, place)};
}

void Database::begin() {
    if (sqlite3_get_autocommit(file_.get()) != 0) step(prepare("BEGIN"));
}

void Database::commit() {
    if (sqlite3_get_autocommit(file_.get()) != 0) return;
    int hasMoved = 0; // or is gone: it would be written where nobody finds it
    sqlite3_file_control(file_.get(), "main", SQLITE_FCNTL_HAS_MOVED, &hasMoved);
    if (hasMoved != 0) throw Exception("its file is no longer there");
    step(prepare("COMMIT"));
}

void Database::sync() {
    sqlite3_file* log = nullptr; // to which a commit adds its changes
    check(sqlite3_file_control(file_.get(), "main", SQLITE_FCNTL_JOURNAL_POINTER, &log));
    if (!log || !log->pMethods) return;
    const auto since = std::chrono::steady_clock::now();
    const int result = log->pMethods->xSync(log, SQLITE_SYNC_NORMAL);
    Work::waited += std::chrono::duration<double>(std::chrono::steady_clock::now() - since).count();
    check(result);
}

void Database::rollback() {
    if (sqlite3_get_autocommit(file_.get()) == 0) step(prepare("ROLLBACK"));
}

std::future<void> Database::copyTo(const std::filesystem::path& file) {
    std::packaged_task<void(std::stop_token)> work(
        [from = file_.get(), file](const std::stop_token& isClosed) { copy(from, file, isClosed); });
    std::future<void> result = work.get_future();
    copying_ = std::jthread(std::move(work));
    return result;
}

// Copies the database in small steps, so that others can use it in between. The copy is brought to the disk
// at the end, when it does not hold up the database any more.
void Database::copy(sqlite3* from, const std::filesystem::path& file, const std::stop_token& isClosed) {
    constexpr int pagesOfStep = 50;
    constexpr std::chrono::milliseconds pause(5);
    {
        Database to(file, {exclusively, "PRAGMA synchronous = OFF"});
        const std::unique_ptr<sqlite3_backup, int (*)(sqlite3_backup*)> steps(
            sqlite3_backup_init(to.file_.get(), "main", from, "main"), sqlite3_backup_finish);
        if (!steps) to.check(sqlite3_errcode(to.file_.get()));
        for (int result = SQLITE_OK; result != SQLITE_DONE; std::this_thread::sleep_for(pause)) {
            if (isClosed.stop_requested()) throw InvalidOperationException("The database is closed");
            result = sqlite3_backup_step(steps.get(), pagesOfStep);
            if (result != SQLITE_BUSY && result != SQLITE_LOCKED && result != SQLITE_OK) to.check(result);
        }
    }
    {
        Database copied(file, {exclusively});
        const std::stop_callback end(isClosed, [&] { sqlite3_interrupt(copied.file_.get()); });
        if (!copied.isWhole()) throw FormatException("It is damaged");
    }
    const FileDescriptor written(open(file.c_str(), O_RDONLY | O_CLOEXEC));
    if (fsync(written.get()) != 0) throw Exception("The disk has not taken it");
}

bool Database::isWhole() {
    try {
        return select<std::string>("PRAGMA integrity_check(1)") == std::vector{std::tuple(std::string("ok"))};
    } catch (const FormatException&) {
        return false;
    }
}

static constexpr auto alsoCut = "PRAGMA writable_schema = ON"; // else it reads nothing of a cut file

// The damage may be where the file says what its tables are like. They are as in this one. Nothing of that is
// committed: the file stays as it is.
void Database::describeTablesTo(Database& damaged) {
    const auto all =
        select<std::string, std::string>("SELECT name, sql FROM sqlite_master WHERE sql NOT NULL");
    ignoringDamage([&] {
        damaged.begin();
        for (const auto& [name, sql] : all)
            damaged.run("UPDATE sqlite_master SET sql = ? WHERE name = ? AND sql != ?", sql, name, sql);
        damaged.step(damaged.prepare("PRAGMA writable_schema = RESET"));
        damaged.step(damaged.prepare(alsoCut));
    });
}

// What it no longer knows can't be read either.
template <class... Values>
sqlite3_stmt* Database::prepareDamaged(std::string_view sql, const Values&... values) {
    try {
        return prepare(sql, values...);
    } catch (const Exception& e) {
        throw FormatException(e.what());
    }
}

// Not only what lies before the first and behind the last place that cannot be read.
std::set<int64_t> Database::readableRows(const std::string& table) {
    using Ids = std::numeric_limits<int64_t>;
    std::set<int64_t> rows;
    // Reads on from an id, up or down. Gives where that has stopped at what cannot be read; none at the end.
    const auto read = [&](bool isUp, int64_t at) -> std::optional<int64_t> {
        const char* const order = isUp ? ">= ? ORDER BY rowid" : "<= ? ORDER BY rowid DESC";
        try {
            auto* const each =
                prepareDamaged(format("SELECT rowid FROM {0} WHERE rowid {1}", table, order), at);
            while (step(each)) {
                const auto row = column<int64_t>(each, 0);
                rows.insert(row);
                at = isUp ? std::max(at, row) : std::min(at, row); // damaged ids may be in another order
            }
            return {};
        } catch (const FormatException&) {
            return at;
        }
    };
    // Most tables count their rows from 1 on. Leaps from the least id would miss them, as it is so far away.
    for (auto [isUp, at] : {std::pair(true, Ids::min()), {true, 0}, {false, Ids::max()}}) {
        // Leaps over what cannot be read, further each time, and looks back from there.
        for (uint64_t leap = 1; const auto stop = read(isUp, at); leap *= 2) {
            if (*stop != at) leap = 1;
            const bool isBeyond =
                isUp ? __builtin_add_overflow(*stop, leap, &at) : __builtin_sub_overflow(*stop, leap, &at);
            if (isBeyond || leap == 0) break;
            read(!isUp, at);
        }
    }
    // When both ends are lost, an index may have what lies between: SQLite reads it if no order is asked for.
    ignoringDamage([&] {
        auto* const each = prepareDamaged(format("SELECT rowid FROM {0}", table));
        while (step(each)) rows.insert(column<int64_t>(each, 0));
    });
    return rows;
}

void Database::takeFrom(const std::filesystem::path& file) {
    Database damaged(file, {exclusively, alsoCut});
    describeTablesTo(damaged);
    for (const auto& [table] : select<std::string>("SELECT name FROM sqlite_master WHERE type = 'table'")) {
        const std::string query = format("SELECT * FROM {0} WHERE rowid = ?", table);
        for (const int64_t row : damaged.readableRows(table))
            ignoringDamage([&] { take(damaged, table, damaged.prepare(query, row)); });
    }
}

void Database::takeFrom(const std::filesystem::path& file, const std::string& table,
                        const std::string& query) {
    Database damaged(file, {exclusively, alsoCut});
    describeTablesTo(damaged);
    ignoringDamage([&] { take(damaged, table, damaged.prepareDamaged(query)); });
}

void Database::take(Database& damaged, const std::string& table, sqlite3_stmt* rows) {
    const int columns = sqlite3_column_count(rows);
    std::string places = "?";
    for (int i = 1; i < columns; ++i) places += ", ?";
    while (damaged.step(rows)) {
        sqlite3_stmt* const to = prepare(format("INSERT OR IGNORE INTO {0} VALUES({1})", table, places));
        for (int i = 0; i < columns; ++i) check(sqlite3_bind_value(to, i + 1, sqlite3_column_value(rows, i)));
        begin();
        step(to);
    }
}

} // namespace game
