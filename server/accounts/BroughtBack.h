#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "server/accounts/Database.h"

namespace game {

class ItemSchema;

// What a character who comes back from a copy shares with his account and with the market, which stay as they
// are now: he would have it twice, or not at all. The copy is attached to the accounts as "copy".
namespace BroughtBack {

// For SQL: whether "one" and "other", the rows of an account's id in the accounts and in those attached to
// them as e.g. "copy.", are the same player's. Somebody else may have come by the number. If he has had a new
// key since, a character tells.
std::string isSameAccount(const char* attached);

// The character's row in the copy, but with what somebody has paid for as it is now.
Bytes rowOf(Database& accounts, uint64_t id);
// What the character has now of others of its account. Asked for before it comes back.
using Items = std::vector<std::shared_ptr<ItemSchema>>;
Items received(Database& accounts, uint64_t account, uint64_t id);
// Leaves others what they have of the character since: what it has sold, sent and paid them. Its other offers
// of that day are back on the market. There also waits what it has bought since, and the price of what was
// sold, since it has no longer what it has collected. What it has received since is in its warehouse, as
// those who have sent it have it no longer. The tables are loaded.
void trades(Database& accounts, uint64_t account, uint64_t id, const Items& received);
// Leaves the character the letters of other players that have come since and that it has not opened: their
// gifts are paid, and nobody sends them again.
void letters(Database& accounts, uint64_t account, uint64_t id);
// Gives the character what it has bought for real money since.
void purchases(Database& accounts, uint64_t account, uint64_t id);
// The same for all, when the copy takes the place of all accounts. Those are attached to it as "former".
void allPurchases(Database& copy);

} // namespace BroughtBack
} // namespace game
