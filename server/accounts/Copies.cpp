/*
 * Checks that a database of accounts is one this server can read, then changes it: one character
 * goes back to its state in a day's copy, purchases are carried into a copy, or two accounts
 * exchange keys. Other databases are attached to the open one under a fixed name, "copy" or
 * "former", which the SQL in BroughtBack uses too. Checks come first and the commit last, and what
 * goes wrong is thrown with a text for whoever asked.
 */
#include "server/accounts/Copies.h"

#include <algorithm>
#include <cstdint>
#include <vector>

#include "core/generic/Exception.h"
#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "server/accounts/BroughtBack.h"
#include "server/accounts/Database.h"
#include "server/accounts/SavedStates.h"
#include "server/accounts/States.h"

namespace game {

namespace fs = std::filesystem;

std::string Copies::versionOf(Database& accounts) {
    const auto rows = accounts.select<std::string>("SELECT records FROM version");
    return rows.empty() ? "" : std::get<0>(rows[0]);
}

// Gives the names of the subjects this server can't read, each with a space before it, or an empty
// string. A name goes up to and including the first slash: "market/3" counts as "market/", while
// "mails" stays whole. SQLite takes subject and row from the same row as max(length(row)), so each
// group gives its longest one.
std::string Copies::otherForms(Database& accounts) {
    std::string all;
    if (!Data::inited) return all; // guilds cannot be read without tables
    const auto isOther = [](const auto& each) {
        return !States::isOfItsForm(std::get<0>(each), std::get<1>(each));
    };
    // The longest rows have something in each of their lists.
    for (const auto& longest : accounts.select<std::string, Bytes, std::string, uint64_t>(
             "SELECT subject, row, substr(subject, 1, instr(subject || '/', '/')) AS name, max(length(row))"
             " FROM states WHERE subject NOT LIKE '%.damaged%' GROUP BY name")) {
        if (!isOther(longest)) continue;
        const std::string& name = std::get<2>(longest);
        const auto others = accounts.select<std::string, Bytes>(
            "SELECT subject, row FROM states WHERE substr(subject, 1, instr(subject || '/', '/')) = ?"
            " AND subject NOT LIKE '%.damaged%' ORDER BY length(row) DESC LIMIT 5",
            name);
        // One readable row among the five longest clears the name, so a single damaged row doesn't
        // condemn the rest. The longest is among them, so the list is not empty here.
        if (std::ranges::all_of(others, isOther)) all += " " + name;
    }
    return all;
}

// A FormatException while reading the version leaves as a plain Exception, but one from otherForms
// passes unchanged. Only the latter is forgiven in needReadable.
static void needThisVersion(Database& accounts, const fs::path& file) {
    std::string version;
    try {
        version = Copies::versionOf(accounts);
    } catch (const std::exception& e) {
        throw Exception(format("{0} has no accounts: {1}", file.string(), e.what()));
    }
    if (version != Copies::version)
        throw Exception(format("{0} is of version {1}, and this server reads {2}", file.string(), version,
                               Copies::version));
    if (const std::string others = Copies::otherForms(accounts); !others.empty())
        throw Exception(
            format("{0} has these in another form than this server reads:{1}", file.string(), others));
}

static Database open(const fs::path& file) {
    try {
        return Database(file);
    } catch (const InvalidOperationException&) {
        throw Exception(format("A server has {0}. End it first", file.string()));
    } catch (const std::exception& e) {
        throw Exception(format("{0} has no accounts: {1}", file.string(), e.what()));
    }
}

// The Database ends with this call, before the caller attaches the same file to another one.
void Copies::needReadable(const fs::path& copy) {
    Database accounts = open(copy);
    try {
        needThisVersion(accounts, copy);
    } catch (const FormatException&) { // it is damaged: whatever can be read of it counts
    }
}

// The copy is the main database here and the accounts it replaces are attached, the reverse of
// bringBack.
void Copies::takePurchases(const fs::path& copy, const fs::path& from) {
    needReadable(from);
    Database accounts = open(copy);
    accounts.select<>("ATTACH ? AS former", from.string());
    BroughtBack::allPurchases(accounts);
    accounts.commit();
}

namespace {

fs::path copyOf(const fs::path& folder, const std::string& day) {
    const fs::path copy = folder / "backups" / (day + ".db");
    if (fs::exists(copy)) return copy;
    std::vector<std::string> days;
    if (fs::exists(copy.parent_path())) {
        for (const auto& each : fs::directory_iterator(copy.parent_path()))
            days.push_back(each.path().stem());
    }
    // Directory entries come in no particular order.
    std::ranges::sort(days);
    std::string all;
    for (const std::string& each : days) all += " " + each;
    if (all.empty()) throw Exception(format("There are no copies in {0}", copy.parent_path().string()));
    throw Exception(format("There is no copy of {0}, but of:{1}", day, all));
}

// The account of a character: where it is now, or was when it is gone. That may be somebody else's by now.
uint64_t ownerOf(Database& accounts, uint64_t id) {
    // Returns at the first row. No row means that the character is gone or set aside under account
    // 0.
    for (const auto& [owner] :
         accounts.select<uint64_t>("SELECT account FROM characters WHERE id = ? AND account != 0", id))
        return owner;
    const auto [owner] =
        accounts.select<uint64_t>("SELECT account FROM copy.characters WHERE id = ?", id).at(0);
    // Finds a row only if the id exists in both databases for different players. If account 7 is
    // gone by now, the join is empty, 7 is returned, and bringBack inserts it again from the copy.
    const auto others = accounts.select<uint64_t>(
        "SELECT one.id FROM accounts one JOIN copy.accounts other ON one.id = other.id"
        " WHERE one.id = ? AND NOT " +
            BroughtBack::isSameAccount(SavedStates::copied),
        owner);
    if (!others.empty()) throw Exception("His account is somebody else's now");
    return owner;
}

} // namespace

void Copies::bringBack(const fs::path& folder, const std::string& name, const std::string& day) {
    const fs::path copy = copyOf(folder, day), file = folder / "accounts.db";
    needReadable(copy);
    Database accounts = open(file);
    needThisVersion(accounts, file);
    accounts.select<>("ATTACH ? AS copy", copy.string());
    const auto found = accounts.select<uint64_t>(
        "SELECT id FROM copy.characters WHERE name = ? COLLATE NOCASE AND account != 0", name);
    if (found.empty()) throw Exception(format("Nobody was called {0} on {1}", name, day));
    const uint64_t id = std::get<0>(found[0]), owner = ownerOf(accounts, id);
    // The character itself may still bear the name, hence the id is left out.
    if (!accounts
             .select<uint64_t>(
                 "SELECT id FROM characters WHERE name = ? COLLATE NOCASE AND account != 0 AND id != ?", name,
                 id)
             .empty())
        throw Exception(
            format("Another character is called {0} now, and has to take another name in the store "
                   "before",
                   name));
    // Both read the character as it is now, so they must run before its row is replaced below.
    const Bytes row = BroughtBack::rowOf(accounts, id);
    const auto received = BroughtBack::received(accounts, owner, id);
    accounts.run("INSERT OR IGNORE INTO accounts SELECT * FROM copy.accounts WHERE id = ?", owner);
    accounts.run("INSERT OR REPLACE INTO characters SELECT * FROM copy.characters WHERE id = ?", id);
    // The replaced row still has the copy's account and crystals. If it was under 7 then and is
    // under 9 now, it has to stay with 9.
    accounts.run("UPDATE characters SET account = ?, row = ? WHERE id = ?", owner, row, id);
    // What stays here is as it is now, and the insert below skips those subjects. letters needs
    // the present mails to merge them with the copied ones.
    accounts.run(format("DELETE FROM states WHERE character = ? AND subject NOT IN ('mails', 'friends')"
                        " AND subject NOT IN {0}",
                        SavedStates::deals),
                 id);
    accounts.run(
        "INSERT OR IGNORE INTO states SELECT ?, character, subject, row FROM copy.states"
        " WHERE character = ?",
        owner, id);
    // trades edits the row in characters, so the copied one must already be there.
    BroughtBack::trades(accounts, owner, id, received);
    BroughtBack::letters(accounts, owner, id);
    BroughtBack::purchases(accounts, owner, id);
    accounts.commit();
}

// Only device and number change places. The ids stay, and with them the characters of each
// account.
void Copies::exchangeKeys(const fs::path& folder, const std::string& name, const std::string& newcomer) {
    const fs::path file = folder / "accounts.db";
    if (!fs::exists(file))
        throw Exception("There are no accounts in " + folder.string()); // else they are made
    Database accounts = open(file);
    needThisVersion(accounts, file);
    const auto keyOf = [&](const std::string& character) {
        const auto found = accounts.select<uint64_t, std::string, uint64_t>(
            "SELECT accounts.id, device, number FROM accounts JOIN characters ON account = accounts.id"
            " WHERE name = ? COLLATE NOCASE AND isDeleted = 0",
            character);
        if (found.empty()) throw Exception(format("Nobody is called {0}", character));
        return found[0];
    };
    // Both keys are read before either is written: (A, 1) and (B, 2) become (B, 2) twice after the
    // first update, and the second one restores (A, 1) from memory.
    const auto [first, device, number] = keyOf(name);
    const auto [second, newDevice, newNumber] = keyOf(newcomer);
    if (first == second) throw Exception(format("{0} and {1} are of one account", name, newcomer));
    constexpr auto change = "UPDATE accounts SET device = ?, number = ? WHERE id = ?";
    accounts.run(change, newDevice, newNumber, first);
    accounts.run(change, device, number, second);
    accounts.commit();
}

} // namespace game
