/*
 * Loads collections and answers which are open, what an item must reach for them and which buffs
 * they give. Once the rows are read, OnPostLoadData files them by listed kind and by source,
 * resolves item names and builds the ability bitmasks, so the lists and HasAbility depend on that
 * step. The stored lists hold locked rows too; locks are looked up at each query, since they can
 * change while the table stays loaded.
 */
#include "data/collections/CollectionTable.h"

#include <algorithm>
#include <iterator>

#include "core/containers/ContainerExtention.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/collections/BrekStoneTable.h"
#include "data/csv/CSVCells.h"
#include "data/items/ItemData.h"
#include "records/collections/CollectionSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

bool isOpen(const CollectionData* collection) {
    return !collection->IsContentLocked();
}

} // namespace

const CollectionMaterial* CollectionData::getMaterial(int32_t matIdx) const {
    return matIdx >= 0 && matIdx < std::ssize(materials) ? &materials[matIdx] : nullptr;
}

const SkillBuffUnit* CollectionData::getBuffByAbilType(MonsterAbilityType abilityType) const {
    const auto buff = std::ranges::find(buffs, abilityType, &SkillBuffUnit::abilityType);
    return buff == buffs.end() ? nullptr : &*buff;
}

bool CollectionData::isGoodEnough(const ItemSchema& item) const {
    return item.data()->grade >= limitGrade && item.tier >= limitTier &&
           item.optionSlotGrade >= static_cast<int32_t>(limitSocket) && item.strengthen >= limitStrengthen;
}

// Both ends belong to the event: a moment equal to the start or the end is inside. A collection
// with a start but no end is still held back until it starts, though it is no event by
// IsEventCollection.
bool CollectionData::IsInEventTime(const DateTimeOffset& now) const {
    constexpr DateTimeOffset none;
    if (eventStartTime != none && TimeUtil::ApplyLocalDiff(eventStartTime) > now) return false;
    return !IsEventCollection() || TimeUtil::ApplyLocalDiff(eventEndTime) >= now;
}

// Sets a bit for each buff's ability in words of 64: ability 70 becomes bit 6 of word 1. The bits
// of the given mask are kept, so those of several collections can be joined by passing the result
// on. The result has at least one word.
std::vector<uint64_t> CollectionData::ConvertBuffsToBitmask(const CollectionData& data,
                                                            std::vector<uint64_t> start) {
    static const auto last =
        static_cast<std::size_t>(std::ranges::max(EnumUtil<MonsterAbilityType>::GetValues()));
    if (start.empty()) start.push_back(0);
    for (const SkillBuffUnit& buff : data.buffs) {
        const auto bit = static_cast<std::size_t>(buff.abilityType);
        // A negative number turns into a huge one in the cast, so this test catches it too, before
        // resize could ask for that much memory.
        if (bit > last) continue; // none, or a number that a damaged table made up
        if (bit / 64 >= start.size()) start.resize(bit / 64 + 1);
        start[bit / 64] |= uint64_t{1} << bit % 64;
    }
    return start;
}

// Reads the cached mask and not the buffs, so it needs OnPostLoadData to have filled it. Negative
// types are turned away first, as they have no bit.
bool CollectionData::HasAbility(const CollectionData& data, MonsterAbilityType abilityType) {
    const auto bit = static_cast<int32_t>(abilityType);
    return bit >= 0 && (ContainerExtention::Get(data.buffListCache, bit / 64) >> bit % 64 & 1) != 0;
}

bool CollectionData::HasAbility(const CollectionData& data,
                                const std::vector<MonsterAbilityType>& abilityTypes) {
    return std::ranges::any_of(abilityTypes, [&](MonsterAbilityType type) { return HasAbility(data, type); });
}

bool CollectionData::cells(CSVCells& c) {
    c(id);
    if (id == 0) return false;
    if (id >= BrekStoneData::BrekStoneIdStart) {
        Logger::Error(
            format("CollectionData's id must be smaller than {0}", BrekStoneData::BrekStoneIdStart));
        return false;
    }
    c(disabled);
    c(type, CollectionType::Costume);
    c(icon);
    c(collectCost);
    c(limitGrade);
    c(limitTier);
    c(limitSocket);
    c(limitStrengthen);
    // Cells are read in column order, so these three must stay between the limits and the buffs.
    periodCells(c);
    c.multi(buffs, 3, [&](SkillBuffUnit& buff) {
        c(buff.abilityType);
        c(buff.amount);
        return !buff.empty();
    });
    c.rest(materials, [&](CollectionMaterial& material) {
        c(material.matId);
        c(material.count);
        c(material.imprintCost);
        return !material.matId.empty() && material.count != 0;
    });
    return true;
}

void CollectionData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("disabled", disabled);
    s.syncenum("type", type);
    s.sync("icon", icon);
    s.sync("collectCost", collectCost);
    s.syncenum("limitGrade", limitGrade);
    s.sync("limitTier", limitTier);
    s.syncenum("limitSocket", limitSocket);
    s.sync("limitStrengthen", limitStrengthen);
    s.sync("buffs", buffs);
    s.sync("materials", materials);
    syncPeriod(s);
}

template <class Kind>
CollectionTable::Rows CollectionTable::openRows(const std::map<Kind, Rows>& rowsByKind, Kind kind) const {
    Rows open;
    const auto found = rowsByKind.find(kind);
    if (found != rowsByKind.end()) std::ranges::copy_if(found->second, std::back_inserter(open), isOpen);
    // Rows unlocked before the load share one key, and the stable sort leaves them in table order.
    // With 5 unlockings before, rows last unlocked at 2, 7, 0 and 6 get the keys 5, 7, 5 and 6, so
    // they come out as 2, 0, 6, 7.
    std::ranges::stable_sort(open, {}, [this](const CollectionData* collection) {
        return std::max(collection->lastUnlocking(), unlockingsBefore_);
    });
    return open;
}

CollectionTable::Rows CollectionTable::get(CollectionType type) const {
    return openRows(datasByType_, type);
}

CollectionTable::Rows CollectionTable::getListBySourceType(CollectionSourceType sourceType) const {
    return openRows(datasBySource_, sourceType);
}

int32_t CollectionTable::GetTotalCount() const {
    return static_cast<int32_t>(std::ranges::count_if(GetAll(), isOpen));
}

std::vector<int32_t> CollectionTable::getEnabledIds() const {
    std::vector<int32_t> ids;
    for (const CollectionData* collection : GetAll()) {
        if (!collection->disabled) ids.push_back(collection->id);
    }
    return ids;
}

CollectionType CollectionTable::ConvertCollectionType(const CollectionData& data) {
    // The end time is looked at first, so a row with both an end time and a duration is listed as
    // an event.
    if (data.IsEventCollection()) return CollectionType::Event;
    return data.duration.present() ? CollectionType::Period : data.type;
}

void CollectionTable::ApplyStaticBuff(MonsterInfo& info, int32_t id, int32_t /*value*/,
                                      const DateTimeOffset& now) const {
    const CollectionData* const collection = Get(id);
    if (!collection || collection->IsContentLocked() || !collection->IsInEventTime(now)) return;
    info.addStaticBufs(collection->buffs);
}

void CollectionTable::ApplyStaticBuffs(
    MonsterInfo& info, const std::vector<std::shared_ptr<CollectionSchema>>& collections) const {
    // One reading of the clock serves the whole list, so entries are judged by the same moment.
    const DateTimeOffset now = TimeUtil::Now();
    for (const auto& collection : collections) ApplyStaticBuff(info, collection->subId, 0, now);
}

void CollectionTable::OnPostLoadData(bool) {
    // Without clearing, a second load would add to the lists of the first.
    datasByType_.clear();
    datasBySource_.clear();
    usingAbilities_.clear();
    unlockingsBefore_ = ILockableData::countUnlockings();
    for (CollectionData* collection : datas) {
        const CollectionSourceType source = collection->sourceType();
        // An event that takes pets is listed here under Event, but by its source under Pet.
        datasByType_[ConvertCollectionType(*collection)].push_back(collection);
        datasBySource_[source].push_back(collection);
        if (source == CollectionSourceType::Item) {
            for (CollectionMaterial& material : collection->materials) material.ConvertItemType();
        }
        // Such a row is reported but kept, and CalcEndTime then goes by its duration.
        if (collection->IsEventCollection() && collection->duration.present()) {
            Logger::Error(
                format("[CollectionData {0}] Only Event Collection can't have duration", collection->id));
        }
        for (const SkillBuffUnit& buff : collection->buffs) {
            ContainerExtention::AddUnique(usingAbilities_, buff.abilityType);
        }
        collection->buffListCache = CollectionData::ConvertBuffsToBitmask(*collection);
    }
}

} // namespace game
