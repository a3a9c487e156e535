#pragma once

#include <cstdint>
#include <filesystem>
#include <future>
#include <map>
#include <memory>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <thread>
#include <tuple>
#include <type_traits>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace game {

using Bytes = std::vector<uint8_t>;

// A file of tables that are read and changed by SQL. What fails throws, a damaged file a FormatException.
// Statements take numbers, texts and bytes in place of their question marks, and stay ready for the next
// time:
//
//     for (const auto& [id, name] : database.select<uint64_t, std::string>(
//              "SELECT id, name FROM characters WHERE account = ?", account)) ...
//     database.run("DELETE FROM characters WHERE id = ?", id);
//
// Whole numbers keep their 64 bits, but are compared as signed ones.
class Database {
public:
    // Makes the file when there is none, and keeps it from other users of the machine. Without a name it is
    // in memory. As long as this lives, nobody else can open it: that throws an InvalidOperationException.
    explicit Database(const std::filesystem::path& file);

    template <class... Columns, class... Values>
    std::vector<std::tuple<Columns...>> select(std::string_view sql, const Values&... values);

    // Joins all that was changed since the last commit. That is in the file together, or not at all, whatever
    // ends the process.
    template <class... Values>
    void run(std::string_view sql, const Values&... values);
    void commit();
    void rollback(); // also after a commit that has failed
    void sync();     // waits until what is committed would also outlive a loss of power

    // Begins a copy that another thread makes while this one goes on. What is committed meanwhile is in it,
    // too. The result comes when the file is whole and would outlive a loss of power, or throws why it is
    // not.
    std::future<void> copyTo(const std::filesystem::path& file);

    bool isDamaged() const { return isDamaged_; } // as far as this has seen
    void foundDamage() { isDamaged_ = true; }     // by who misses something
    bool isWhole();                               // reads all of it to find out, for which everybody waits
    // Adds the rows of a damaged file with the same tables, as far as they can be read. Those with the keys
    // of others that are here already are left out.
    void takeFrom(const std::filesystem::path& file);
    // The same for what a query finds there of the rows of a table.
    void takeFrom(const std::filesystem::path& file, const std::string& table, const std::string& query);

private:
    Database(const std::filesystem::path& file, std::initializer_list<const char*> settings);
    sqlite3_stmt* prepare(std::string_view sql);
    void bind(sqlite3_stmt* statement, int place, int64_t value);
    void bind(sqlite3_stmt* statement, int place, double value);
    void bind(sqlite3_stmt* statement, int place, std::string_view value);
    void bind(sqlite3_stmt* statement, int place, std::span<const uint8_t> value);
    template <class... Values>
    sqlite3_stmt* prepare(std::string_view sql, const Values&... values);
    bool step(sqlite3_stmt* statement); // false when there is no other row
    template <class T>
    static T column(sqlite3_stmt* statement, int place);
    void begin();
    void check(int result);
    void describeTablesTo(Database& damaged);
    template <class... Values>
    sqlite3_stmt* prepareDamaged(std::string_view sql, const Values&... values);
    std::set<int64_t> readableRows(const std::string& table); // by their ids
    void take(Database& damaged, const std::string& table, sqlite3_stmt* rows);
    static void copy(sqlite3* from, const std::filesystem::path& file, const std::stop_token& isClosed);

    std::unique_ptr<sqlite3, int (*)(sqlite3*)> file_;
    std::map<std::string, std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)>, std::less<>> statements_;
    bool isDamaged_ = false;
    std::jthread copying_; // ends before the rest of this
};

template <>
int64_t Database::column(sqlite3_stmt* statement, int place);
template <>
double Database::column(sqlite3_stmt* statement, int place);
template <>
std::string Database::column(sqlite3_stmt* statement, int place);
template <>
Bytes Database::column(sqlite3_stmt* statement, int place);

template <class T>
T Database::column(sqlite3_stmt* statement, int place) {
    if constexpr (std::is_floating_point_v<T>)
        return static_cast<T>(column<double>(statement, place));
    else
        return static_cast<T>(column<int64_t>(statement, place));
}

template <class... Values>
sqlite3_stmt* Database::prepare(std::string_view sql, const Values&... values) {
    sqlite3_stmt* const statement = prepare(sql);
    int place = 0;
    const auto add = [&](const auto& value) {
        using Value = std::remove_cvref_t<decltype(value)>;
        if constexpr (std::is_integral_v<Value>)
            bind(statement, ++place, static_cast<int64_t>(value));
        else if constexpr (std::is_floating_point_v<Value>)
            bind(statement, ++place, double{value});
        else if constexpr (std::is_convertible_v<Value, std::string_view>)
            bind(statement, ++place, std::string_view(value));
        else
            bind(statement, ++place, std::span<const uint8_t>(value));
    };
    (add(values), ...);
    return statement;
}

template <class... Columns, class... Values>
std::vector<std::tuple<Columns...>> Database::select(std::string_view sql, const Values&... values) {
    sqlite3_stmt* const statement = prepare(sql, values...);
    std::vector<std::tuple<Columns...>> rows;
    while (step(statement)) {
        int place = 0;
        rows.push_back(std::tuple<Columns...>{column<Columns>(statement, place++)...});
    }
    return rows;
}

template <class... Values>
void Database::run(std::string_view sql, const Values&... values) {
    begin();
    step(prepare(sql, values...));
}

} // namespace game
