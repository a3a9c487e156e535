/*
 * Finds spawn rows by field, by race or by group. Where field and race are both known the lookup
 * goes by key; the other queries walk all rows, mostly through findAll, and hand out pointers into
 * the table instead of copies. CheckTableError holds the rows against the character and reward
 * tables, so it is of use only once those are loaded.
 */
#include "data/field/spawns/SpawnInfoTable.h"

#include <algorithm>

#include "core/definitions/MonsterRaceTypeUtil.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/characters/ChrTable.h"
#include "data/framework/Data.h"
#include "data/rewards/RewardTable.h"

namespace game {

namespace {

SpawnInfoData makeNone() {
    SpawnInfoData none;
    none.race = RaceType::create("None");
    return none;
}

template <class Check>
std::vector<const SpawnInfoData*> findAll(const SpawnInfoTable& table, Check check) {
    std::vector<const SpawnInfoData*> found;
    for (const SpawnInfoData* row : table.GetAll()) {
        if (check(*row)) found.push_back(row);
    }
    return found;
}

} // namespace

const SpawnInfoData SpawnInfoTable::none = makeNone();

const SpawnInfoData* SpawnInfoTable::find(std::string_view fieldId, const RaceType& race) const {
    if (MonsterRaceTypeUtil::IsNone(race)) return nullptr;
    // The key joins field and race by a dot: field "F1" and a race type printed as 7 ask for
    // "F1.7".
    return Get(format("{0}.{1}", fieldId, race.rtype()));
}

const SpawnInfoData* SpawnInfoTable::find(const RaceType& race) const {
    for (const SpawnInfoData* row : GetAll()) {
        if (row->race == race) return row;
    }
    return nullptr;
}

std::vector<const SpawnInfoData*> SpawnInfoTable::getListOfField(std::string_view fieldId) const {
    std::vector<const SpawnInfoData*> rows = getDatasOfField(fieldId);
    // Stable, so that rows of equal race type keep the order in which GetAll lists them.
    std::ranges::stable_sort(rows, {}, [](const SpawnInfoData* row) { return row->race.rtype(); });
    return rows;
}

std::vector<const SpawnInfoData*> SpawnInfoTable::getDatasOfField(std::string_view fieldId) const {
    return findAll(*this, [&](const SpawnInfoData& row) { return row.fieldId == fieldId; });
}

std::vector<const SpawnInfoData*> SpawnInfoTable::getListOfFieldAndGroupId(std::string_view fieldId,
                                                                           int32_t groupId) const {
    return findAll(
        *this, [&](const SpawnInfoData& row) { return row.fieldId == fieldId && row.groupId == groupId; });
}

bool SpawnInfoTable::CheckTableError() const {
    const game::RewardTable* const rewards = Data::RewardTable();
    for (const SpawnInfoData* row : GetAll()) {
        if (!Data::GetChrData(row->race)) {
            Logger::Error(format("[SpawnInfoTable] chrData is not exist. RaceType:{0}", row->race.rtype()));
        }
        for (const std::string& reward : row->rewardIds) {
            // Without a reward table no id passes, so each reward of each row is logged.
            if (rewards && rewards->Get(reward)) continue;
            Logger::Error(format("[SpawnInfoTable] reward is invalid {0} {1}", row->id, reward));
        }
    }
    return true;
}

} // namespace game
