#pragma once

namespace game {

struct ReqError;

// Whether the server has decided against a request. While a player signs in again, as after a lost
// connection, it refuses what only makes sense in a battle without a look at it: that is no decision.
bool isRefused(const ReqError& error);

} // namespace game
