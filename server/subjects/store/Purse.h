#pragma once

#include "server/accounts/Account.h"

namespace game {

// Points that were paid with real money belong to the account. The character that is played has them all.
namespace Purse {

bool isEmpty(const TeamInfo& team);
void moveTo(const Account& account, TeamInfo& team); // from all its others

} // namespace Purse
} // namespace game
