#pragma once

#include "records/cash/UserPurchaseInfo.h"
#include "server/State.h"

namespace game {

// What an account has bought of offers that are limited by account.
inline const AccountState<UserPurchaseInfo> purchases("purchases");

} // namespace game
