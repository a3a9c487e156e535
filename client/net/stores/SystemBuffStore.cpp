#include "client/net/stores/SystemBuffStore.h"

#include <algorithm>

#include "battle/params/BattleParam.h"
#include "client/net/session/CurrentBattle.h"

namespace game {

void SystemBuffStore::Add(bool add, MonsterStateType stateType, const List<SkillBuffUnit>& buffs) {
    if (add) {
        buffs_[stateType] = buffs;
    } else {
        buffs_.remove(stateType);
    }
    BroadcastEvents();
}

void SystemBuffStore::ForEachBuffs(
    const std::function<void(MonsterStateType, const List<SkillBuffUnit>&)>& action) const {
    for (const auto& [stateType, buffs] : buffs_) {
        if (applyAbleBuff(stateType)) action(stateType, buffs);
    }
}

bool SystemBuffStore::applyAbleBuff(MonsterStateType checkStateType) {
    const bool isTitle = checkStateType >= MonsterStateType::TopRankArena &&
                         checkStateType <= MonsterStateType::TopRankUnknown;
    const BattleParam* battle = CurrentBattle::param();
    return !isTitle || !battle || !battle->IsGlobalDungeon();
}

void SystemBuffStore::Subscribe(WidgetBase* widget) {
    if (std::ranges::count(subscribers_, widget, &Ref<WidgetBase>::get) == 0)
        subscribers_.emplace_back(widget);
}

void SystemBuffStore::BroadcastEvents() {
    std::erase_if(subscribers_, [](const auto& widget) { return !widget; });
    for (const auto& widget : subscribers_) widget->Invalidate();
}

} // namespace game
