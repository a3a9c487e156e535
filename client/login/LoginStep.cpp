/*
 * Swaps a team's entry in place by its id or appends it, skipping null entries; info itself must
 * not be null.
 */
#include "client/login/LoginStep.h"

#include <algorithm>

namespace game::LoginStep {

void TeamList::Replace(std::shared_ptr<SimpleTeamInfo> info) {
    const auto known = std::ranges::find_if(
        teamlist, [&](const auto& each) { return each && each->teamId == info->teamId; });
    if (known == teamlist.end()) {
        teamlist.push_back(std::move(info));
    } else {
        *known = std::move(info);
    }
}

} // namespace game::LoginStep
