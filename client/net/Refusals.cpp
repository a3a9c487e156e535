/*
 * A failure without a server error, or with "not_in_battlestate", does not count as a refusal.
 */
#include "client/net/Refusals.h"

#include "client/net/GameRequest.h"
#include "messages/base/ServerError.h"

namespace game {

bool isRefused(const ReqError& error) {
    return error.serverError && error.serverError->msg != "not_in_battlestate";
}

} // namespace game
