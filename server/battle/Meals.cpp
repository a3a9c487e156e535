/*
 * Carries the effects of meals from one battle to the next, and pays for victories won under
 * certain meals. When a character leaves, keep turns the remaining time of its states into an end
 * by the clock, and resume turns that back into remaining time for the new unit. The time between
 * two battles therefore counts against the meal.
 */
#include "server/battle/Meals.h"

#include "battle/states/MonsterState.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/items/sets/ItemSkillTable.h"
#include "records/team/items/ItemSkillBuffSchema.h"
#include "server/Player.h"
#include "server/battle/BattleRules.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/Earnings.h"
#include "state/rewards/RewardInfo.h"

namespace game {

void Meals::keep(TeamInfo& team, const Monster& unit) {
    // The old rows go first, so a meal that has ended during this battle does not come back.
    team.itemSkillBuffs.clear();
    for (const auto& state : unit.getAllState()) {
        const ItemSkillData* const meal = Data::ItemSkillTable()->Get(state->itemSkillId());
        // Less than 1 would be cut to 0 by the cast below and make a row that has already ended.
        if (!meal || !meal->saveToDB || state->keepTime < 1) continue;
        const auto row = std::make_shared<ItemSkillBuffSchema>(team.Id(), meal->id);
        row->buffEndTime = TimeUtil::GetCurrentUSec() + static_cast<uint32_t>(state->keepTime);
        team.itemSkillBuffs.push_back(row);
    }
}

void Meals::resume(const TeamInfo& team, Monster& unit, BattleRules& rules) {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    for (const auto& row : team.itemSkillBuffs) {
        const ItemSkillData* const meal = row ? Data::ItemSkillTable()->Get(row->itemSkillId()) : nullptr;
        // The comparison must come before the subtraction, which is unsigned: an end 5 before now
        // would wrap round to a huge duration. A meal kept with 90 left and resumed 30 later gets
        // 60.
        if (meal && row->buffEndTime > now)
            unit.addItemSkillState(rules.newUid(), *meal, static_cast<float>(row->buffEndTime - now));
    }
}

// Some meals pay for a victory over another player. Victims who were killed repeatedly, and beginners, bring
// nothing: friends could let themselves be killed for it.
void Meals::payForVictory(const Player& winner, const TeamInfo& loser) {
    const Monster* const unit = winner.unit();
    if (!unit || loser.team.pkDeathCount > 1 || isBeginner(loser)) return;
    for (const auto& state : unit->getAllState()) {
        const ItemSkillData* const meal = Data::ItemSkillTable()->Get(state->itemSkillId());
        if (!meal || meal->pkKillReward.empty()) continue;
        // Every state with such a meal draws for itself and sends its own mail, so two meals may
        // bring two. A draw without a result sends nothing.
        if (const auto reward = Earnings::draw(winner, {meal->pkKillReward.get()}))
            Earnings::send(winner.server, winner.team->Id(), *reward, PkKillRewardMailSender(loser.Name()));
    }
}

} // namespace game
