/*
 * Holds the stones that can be collected, draws the level of a completed one and applies its buff.
 * A row has a single ability and up to five levels, each with its own probability and amount.
 * After each load the stones are grouped by tab, and the abilities that occur are noted.
 * ApplyStaticBuff() adds nothing for an unknown id, outside the stone's time, or for a stone
 * without levels.
 */
#include "data/collections/BrekStoneTable.h"

#include <algorithm>

#include "core/containers/ContainerExtention.h"
#include "core/log/Logger.h"
#include "core/random/MersenneTwister.h"
#include "core/random/RandomSelector.h"
#include "core/text/Format.h"
#include "data/csv/CSVCells.h"
#include "records/collections/CollectionTableType.h"
#include "records/units/MonsterInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

void BrekStoneBuff::sync(ISynchronizer& s) {
    s.sync("probability", probability);
    SkillBuffUnit::sync(s);
}

bool BrekStoneData::IsBrekStone(int32_t id) {
    // Both bounds are excluded, so BrekStoneIdStart itself is not a stone's id.
    return id > BrekStoneIdStart && id < static_cast<int32_t>(CollectionTableType::Crest);
}

int32_t BrekStoneData::GetRandomAbilityIdx(MersenneTwister& random, int32_t minValue) const {
    float sum = 0;
    // The probabilities are weights and the draw runs up to their sum, so they need not add up to
    // 1: weights of 1 and 3 mean one chance in four and three in four.
    for (const BrekStoneBuff& buff : buffs) sum += buff.probability;
    const BrekStoneBuff* const drawn =
        RandomSelector::elementAt(random.Next(0.0f, sum), buffs, &BrekStoneBuff::probability);
    // The distance from the start of buffs is the level. A draw below minValue is raised to it and
    // not repeated: with a minValue of 2, draws of 0, 1 and 2 all give 2. If nothing is drawn, the
    // result is minValue.
    return drawn ? std::max(static_cast<int32_t>(drawn - buffs.data()), minValue) : minValue;
}

const BrekStoneBuff* BrekStoneData::GetBuff(int32_t level) const {
    return buffs.empty() ? nullptr : &ContainerExtention::GetClamp(buffs, level);
}

bool BrekStoneData::IsInEventTime(const DateTimeOffset& now) const {
    // Both ends belong to the period. The start counts for all stones, the end only for event
    // collections.
    return eventStartTime <= now && (!IsEventCollection() || eventEndTime >= now);
}

bool BrekStoneData::cells(CSVCells& c) {
    c(id);
    c(disabled);
    if (id == 0 || disabled) return false;
    // An id out of range is only logged; the row is still loaded.
    if (c.reading() && !IsBrekStone(id)) {
        Logger::Error(format("BrekStoneData's id must be greater than {0}", BrekStoneIdStart));
    }
    c(tab);
    c(materialType);
    c(price);
    periodCells(c);
    // One cell holds the ability for all levels, so it goes through a local variable that is
    // copied into each level below. A new row has no levels yet and starts from None.
    MonsterAbilityType ability = buffs.empty() ? MonsterAbilityType::None : buffs[0].abilityType;
    c(ability);
    c.multi(buffs, 5, [&](BrekStoneBuff& buff) {
        buff.abilityType = ability;
        c(buff.probability);
        c(buff.amount);
        return !buff.empty();
    });
    return true;
}

void BrekStoneData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("disabled", disabled);
    s.syncenum("tab", tab);
    s.syncenum("materialType", materialType);
    s.sync("price", price);
    s.sync("buffs", buffs);
    syncPeriod(s);
}

const std::vector<const BrekStoneData*>* BrekStoneTable::get(BrekStoneTabType tab) const {
    const auto found = datasByType_.find(tab);
    return found == datasByType_.end() ? nullptr : &found->second;
}

void BrekStoneTable::ApplyStaticBuff(MonsterInfo& info, int32_t id, int32_t level,
                                     const DateTimeOffset& now) const {
    const BrekStoneData* const stone = Get(id);
    const BrekStoneBuff* const buff = stone && stone->IsInEventTime(now) ? stone->GetBuff(level) : nullptr;
    if (buff) info.addStaticBufs(*buff);
}

void BrekStoneTable::OnPostLoadData(bool) {
    datasByType_.clear();
    usingAbilities_.clear();
    for (const BrekStoneData* stone : datas) {
        datasByType_[stone->tab].push_back(stone);
        const BrekStoneBuff* const first = stone->GetBuff(0);
        // The levels share one ability, so the first one stands for the whole stone.
        if (first && !first->empty()) ContainerExtention::AddUnique(usingAbilities_, first->abilityType);
    }
}

} // namespace game
