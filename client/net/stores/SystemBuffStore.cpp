/*
 * Keeps one list of buffs for each state and filters them only when they are read. Entering or
 * leaving a global dungeon therefore changes what ForEachBuffs yields without raising the event
 * here.
 */
#include "client/net/stores/SystemBuffStore.h"

#include "battle/params/BattleParam.h"
#include "client/net/session/CurrentBattle.h"

namespace game {

constinit Event<> SystemBuffStore::changed;

void SystemBuffStore::Add(bool add, MonsterStateType stateType, const List<SkillBuffUnit>& buffs) {
    if (add) {
        // Replaces the state's whole list; nothing is merged.
        buffs_[stateType] = buffs;
    } else {
        buffs_.remove(stateType);
    }
    changed();
}

void SystemBuffStore::ForEachBuffs(
    const std::function<void(MonsterStateType, const List<SkillBuffUnit>&)>& action) const {
    // The action must not call Add, which would alter the dictionary during the loop.
    for (const auto& [stateType, buffs] : buffs_) {
        if (applyAbleBuff(stateType)) action(stateType, buffs);
    }
}

bool SystemBuffStore::applyAbleBuff(MonsterStateType checkStateType) {
    // Relies on the enum's order: a state placed between these two counts as a title.
    const bool isTitle = checkStateType >= MonsterStateType::TopRankArena &&
                         checkStateType <= MonsterStateType::TopRankUnknown;
    const BattleParam* battle = CurrentBattle::param();
    return !isTitle || !battle || !battle->IsGlobalDungeon();
}

} // namespace game
