/*
 * Turns the different sources of buffs into views of one kind, added at the end of the list in the
 * order of the calls. Nothing here clears the list or looks for duplicates, so the caller empties
 * it before collecting again.
 */
#include "client/hud/states/StateViews.h"

#include "battle/monsters/Monster.h"
#include "battle/states/MonsterState.h"
#include "client/hud/states/ClientStates.h"
#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "data/items/sets/ItemSetBuffTable.h"
#include "data/social/FamilyTable.h"
#include "records/units/MonsterInfo.h"

namespace game {

// Wraps bare units in a MonsterState made only for display, which the list shares in owning. It is
// not added to any monster.
void StateViews::add(MonsterStateType type, const List<SkillBuffUnit>& units) {
    const auto state = std::make_shared<MonsterState>();
    state->init(0, type, true, units, -1, nullptr);
    push_back(state);
}

void StateViews::addSetBonuses(const Monster& unit) {
    const auto* const table = Data::GetTable<ItemSetBuffTable>();
    const MonsterInfo& info = *unit.getInfo();
    if (!table || !info.data()) return;
    const auto found = table->FindSetBuff(*info.data(), *info.items);
    const auto addRow = [this](const ItemSetBuffData* row, MonsterStateType first, int32_t level) {
        // The type is counted up from the first one of its group: level 2 gives the type whose
        // number is 2 above first. The enum values of a group must therefore stay in a row.
        if (row) add(static_cast<MonsterStateType>(static_cast<int32_t>(first) + level), row->buffs);
    };
    addRow(found.strengthenBuff, MonsterStateType::ItemSetBuffStrengthen, found.strengthen);
    addRow(found.gradeBuff, MonsterStateType::ItemSetBuffGrade, static_cast<int32_t>(found.grade));
    addRow(found.tierBuff, MonsterStateType::ItemSetBuffTier, found.tier);
    addRow(found.cashaccstrBuff, MonsterStateType::ItemSetBuffCashAccStr, found.cashaccstr);
}

void StateViews::addFamilyBuffs(const Monster& unit) {
    const auto* const families = Data::GetTable<FamilyTable>();
    for (const int32_t id : unit.getInfo()->familyBuffs) {
        const FamilyData* const row = families ? families->Get(id) : nullptr;
        // The view keeps a reference to the row, so the table must outlive it.
        if (row) push_back(std::make_shared<FamilyBuffState>(*row));
    }
}

void StateViews::addStates(const Monster& unit) {
    for (const auto& state : unit.getAllState()) {
        if (!state->Units().empty() || state->Shield() || state->Icon()) push_back(state);
    }
}

} // namespace game
