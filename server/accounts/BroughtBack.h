#pragma once

#include <cstdint>

#include "server/accounts/Database.h"

namespace game {

// What a character who comes back from a copy shares with his account and with the market, which stay as they
// are now: he would have it twice, or not at all. The copy is attached to the accounts as "copy".
namespace BroughtBack {

// His row in the copy, with what somebody has paid for as it is now.
Bytes rowOf(Database& accounts, uint64_t id);
// On the market is what he offered there then. What he has sold since is others', and is not in his bag
// either. Its price waits for him there: he has no longer what he has collected.
void offers(Database& accounts, uint64_t account, uint64_t id);
// What he has sent to others of his account since is theirs.
void sent(Database& accounts, uint64_t account, uint64_t id);
// He gets the things again that he has bought for real money since.
void purchases(Database& accounts, uint64_t account, uint64_t id);

} // namespace BroughtBack
} // namespace game
