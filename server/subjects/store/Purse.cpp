/*
 * Gathers the crystals and mileage of a whole account in one character, with one table of cash
 * fields for both the check and the move.
 */
#include "server/subjects/store/Purse.h"

#include <algorithm>
#include <utility>

#include "state/TeamInfo.h"

namespace game {

static constexpr int64_t CashSchema::*crystals[] = {
    &CashSchema::cash_free,     &CashSchema::cash_ios,     &CashSchema::cash_android, &CashSchema::cash_exe,
    &CashSchema::cash_onestore, &CashSchema::cash_smstore, &CashSchema::cash_huawei};

bool Purse::isEmpty(const TeamInfo& team) {
    return team.userPoints.mileage == 0 &&
           std::ranges::all_of(crystals, [&](auto each) { return team.cash.*each == 0; });
}

void Purse::moveTo(const Account& account, TeamInfo& team) {
    for (const auto& other : account.teams) {
        if (other.get() == &team) continue;
        // Each exchange zeroes its source while it adds, so a repeated call finds nothing more to
        // move.
        for (const auto each : crystals) team.cash.*each += std::exchange(other->cash.*each, 0);
        team.userPoints.mileage += std::exchange(other->userPoints.mileage, 0);
    }
}

} // namespace game
