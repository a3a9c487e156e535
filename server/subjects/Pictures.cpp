/*
 * Stores pictures in a database table with one row for each number, whose file stays NULL until
 * the picture comes. reserve adds the row, put fills it, and the lookups tell both states apart by
 * that NULL. Each picture that arrives also passes through makeRoom, which limits how many
 * beginners have any by a shared list of their ids.
 */
#include "server/subjects/Pictures.h"

#include <random>

#include "records/guild/GuildSchema.h"
#include "server/GameServer.h"
#include "server/State.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/Beginners.h"

namespace game {

namespace {

// Who has sent one, the last one last.
struct Beginners {
    List<uint64_t> owners;
    void sync(ISynchronizer& s) { s.sync("owners", owners); }
};
const SharedState<Beginners> beginners("beginnerswithpictures");

} // namespace

Pictures::Pictures(GameServer& server) : server_(server), database_(server.accounts.database()) {}

uint64_t Pictures::reserve(uint64_t owner, uint64_t shown) {
    std::random_device source; // the system's own
    std::uniform_int_distribution<uint64_t> any(GuildSchema::CustomMarkIdx + 1, INT64_MAX);
    const uint64_t uid = any(source);
    server_.accounts.change([=](Database& database) {
        // With 5 shown, 8 the last to arrive and 9 still awaited, only 9 is deleted. IS NOT
        // matters while none has arrived: the inner query then gives NULL, and a comparison by !=
        // would delete nothing.
        database.run(
            "DELETE FROM pictures WHERE owner = ?1 AND uid != ?2 AND uid IS NOT (SELECT uid FROM pictures"
            " WHERE owner = ?1 AND file NOT NULL ORDER BY rowid DESC LIMIT 1)",
            owner, shown);
        database.run("INSERT INTO pictures(uid, owner) VALUES(?, ?)", uid, owner);
    });
    return uid;
}

bool Pictures::isAwaited(uint64_t uid) {
    return !database_.select<int32_t>("SELECT 1 FROM pictures WHERE uid = ? AND file IS NULL", uid).empty();
}

void Pictures::put(uint64_t uid, std::span<const uint8_t> png) {
    server_.accounts.change([file = Bytes(png.begin(), png.end()), uid](Database& database) {
        database.run("UPDATE pictures SET file = ? WHERE uid = ?", file, uid);
    });
    const auto owner = database_.select<uint64_t>("SELECT owner FROM pictures WHERE uid = ?", uid);
    if (!owner.empty()) makeRoom(std::get<0>(owner[0]));
}

void Pictures::makeRoom(uint64_t newest) {
    constexpr std::size_t most = 1000;
    const auto team = server_.accounts.character(newest); // null for a guild
    if (!team || !isBeginner(*team)) return;
    auto& owners = beginners.of(server_).owners.edit();
    // Whoever is listed already moves to the end, so each id stands there once and the front has
    // waited longest.
    std::erase(owners, newest);
    owners.push_back(newest);
    if (owners.size() <= most) return;
    const auto first = server_.accounts.character(owners.front()); // null for who was only on trial
    // One who has outgrown the beginners keeps his pictures and merely leaves the list.
    if (!first || isBeginner(*first)) give(0, owners.front());
    owners.erase(owners.begin());
}

std::vector<uint8_t> Pictures::get(uint64_t uid) {
    const auto found = database_.select<Bytes>("SELECT file FROM pictures WHERE uid = ?", uid);
    return found.empty() ? Bytes() : std::get<0>(found[0]);
}

bool Pictures::has(uint64_t owner, uint64_t uid) {
    return !database_
                .select<int32_t>("SELECT 1 FROM pictures WHERE uid = ? AND owner = ? AND file NOT NULL", uid,
                                 owner)
                .empty();
}

void Pictures::give(uint64_t uid, uint64_t owner) {
    server_.accounts.change([=](Database& database) {
        // Deleting comes first; afterwards it would also take the picture just handed over.
        database.run("DELETE FROM pictures WHERE owner = ?", owner);
        database.run("UPDATE pictures SET owner = ? WHERE uid = ?", owner, uid);
    });
}

} // namespace game
