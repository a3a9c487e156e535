#pragma once

#include <cstdint>

#include "server/accounts/Database.h"

namespace game {

// What a character who comes back from a copy shares with his account and with the market, which stay as they
// are now: he would have it twice, or not at all. The copy is attached to the accounts as "copy".
namespace BroughtBack {

// The character's row in the copy, but with what somebody has paid for as it is now.
Bytes rowOf(Database& accounts, uint64_t id);
// Puts the character's offers of that day back on the market. What was sold since belongs to others, and is
// not in the bag either: its price waits, since the character has no longer what it has collected. What it
// has bought since waits there, too, and stays paid.
void offers(Database& accounts, uint64_t account, uint64_t id);
// Takes away what the character has sent to others of its account since.
void sent(Database& accounts, uint64_t account, uint64_t id);
// Gives the character what it has bought for real money since.
void purchases(Database& accounts, uint64_t account, uint64_t id);
// The same for all, when the copy takes the place of all accounts. Those are attached to it as "former".
void allPurchases(Database& copy);

} // namespace BroughtBack
} // namespace game
