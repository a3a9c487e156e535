#pragma once

#include "server/accounts/Account.h"

namespace game {

// What somebody has paid for belongs to the account. The character whom he plays has it all.
namespace Purse {

bool isEmpty(const TeamInfo& team);
void moveTo(const Account& account, TeamInfo& team); // from all its others

} // namespace Purse
} // namespace game
