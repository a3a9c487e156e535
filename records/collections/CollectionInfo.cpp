/*
 * Holds what has been collected, as pairs of id and value, and derives from them the buffs, the
 * stone counts per level and the complete lines on the crest board. The range of an id tells
 * whether it is a crest, a stone or a collection, and with that what its value means. The derived
 * counts are cached: UpdateCompletionInfo rebuilds them all after each change of the collected
 * entries made here, and ApplyStaticBuffs relies on them. Progress on unfinished collections is
 * kept apart and does not touch them.
 */
#include "records/collections/CollectionInfo.h"

#include <algorithm>

#include "core/containers/ContainerExtention.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/collections/BrekStoneCompletedCountTable.h"
#include "data/collections/BrekStoneTable.h"
#include "data/collections/CollectionTable.h"
#include "data/collections/CrestBuffTable.h"
#include "data/collections/CrestTable.h"
#include "data/framework/Data.h"
#include "data/quests/AchievementTaskType.h"
#include "records/base/SyncPairs.h"
#include "records/collections/CollectingSchema.h"
#include "records/collections/CollectionSchema.h"
#include "records/units/MonsterInfo.h"

namespace game {

namespace {

// The values of CollectionTableType serve as the first id of each range, so the id of a crest is
// this plus its slot.
constexpr int32_t firstCrestId = static_cast<int32_t>(CollectionTableType::Crest);
// countBrekStone makes its vector as long as the highest level, so this bounds the memory that a
// wrong level can take.
constexpr int32_t maxBrekStoneLevel = 30000;

int32_t lineCount(CrestBingoType kind) {
    switch (kind) {
        case CrestBingoType::Vertical:
        case CrestBingoType::Horizontal:
            return CollectionInfo::CrestBoardSize;
        case CrestBingoType::Diagonal:
            return 2;
        default:
            return 0;
    }
}

// Whether collections of that type count for an achievement.
bool countsFor(AchievementTaskType taskType, CollectionType type) {
    // Even this task counts just the three types below; the default refuses all others.
    const bool any = taskType == AchievementTaskType::CollectionAnyObtain;
    switch (type) {
        case CollectionType::Costume:
            return any || taskType == AchievementTaskType::CollectionCostumeObtain;
        case CollectionType::Pet:
            return any || taskType == AchievementTaskType::CollectionPetObtain;
        case CollectionType::Vehicle:
            return any || taskType == AchievementTaskType::CollectionVehicleObtain;
        default:
            return false;
    }
}

// Adds the buff of one complete entry.
void DoApplyStaticBuff(MonsterInfo& monsterInfo, int32_t id, int32_t value, const DateTimeOffset& now) {
    // A crest's value is the id of its buff, so its own id is not needed. A stone's value is its
    // level. If a table is not there, its buffs are left out without a word.
    switch (CollectionInfo::GetCollectionTableType(id)) {
        case CollectionTableType::Crest:
            if (const auto* const crests = Data::GetTable<CrestBuffTable>()) {
                crests->ApplyStaticBuff(monsterInfo, value);
            }
            break;
        case CollectionTableType::BrekStone:
            if (const auto* const stones = Data::GetTable<BrekStoneTable>()) {
                stones->ApplyStaticBuff(monsterInfo, id, value, now);
            }
            break;
        case CollectionTableType::Collection:
            if (const auto* const collections = Data::GetTable<CollectionTable>()) {
                collections->ApplyStaticBuff(monsterInfo, id, value, now);
            }
            break;
    }
}

} // namespace

CollectionInfo::CollectionInfo(const Schemas& chrCollecteds, const Schemas& userCollecteds,
                               const std::vector<std::shared_ptr<CollectingSchema>>& userCollectings) {
    for (const Schemas* schemas : {&chrCollecteds, &userCollecteds}) {
        for (const auto& schema : *schemas) {
            collected.add(schema->subId, schema->abilityIdx);
            // An end time of 0 means none and is not stored.
            if (schema->endTime != 0) collectedEndTimes[schema->subId] = schema->endTime;
        }
    }
    for (const auto& schema : userCollectings) {
        collectingCounts[schema->subId].assign(schema->counts.begin(), schema->counts.end());
    }
    // The loops fill the containers directly, so the derived counts have to be built here.
    UpdateCompletionInfo();
}

CollectionTableType CollectionInfo::GetCollectionTableType(int32_t id) {
    // The highest range is tested first, as a crest id would pass the test for stones too. All ids
    // below both ranges are collections.
    if (id >= firstCrestId) return CollectionTableType::Crest;
    const bool isStone = id >= static_cast<int32_t>(CollectionTableType::BrekStone);
    return isStone ? CollectionTableType::BrekStone : CollectionTableType::Collection;
}

bool CollectionInfo::GetAbilityIdx(int32_t id, int32_t& value) const {
    const int32_t* const found = collected.find(id);
    // A value of 0 may be a real one, so only the result tells whether the entry exists.
    value = found ? *found : 0;
    return found != nullptr;
}

void CollectionInfo::AddCollected(int32_t id, int32_t abilityIdx, uint32_t endTime) {
    collected[id] = abilityIdx;
    if (endTime != 0) collectedEndTimes[id] = endTime;
    // Once collected, a collection has no progress to keep.
    collectingCounts.remove(id);
    UpdateCompletionInfo();
}

void CollectionInfo::RemoveCollected(int32_t id) {
    collected.remove(id);
    collectedEndTimes.remove(id);
    collectingCounts.remove(id);
    UpdateCompletionInfo();
}

const std::vector<int32_t>* CollectionInfo::GetCollectionImprinteds(int32_t id) const {
    // Points into collectingCounts, so it must not be kept once that entry is removed, which
    // AddCollected and RemoveCollected both do.
    return collectingCounts.find(id);
}

void CollectionInfo::SetCollectionImprinteds(int32_t id, std::vector<int32_t> counts) {
    // Needs no UpdateCompletionInfo, which looks at collected entries alone.
    collectingCounts[id] = std::move(counts);
}

int32_t CollectionInfo::GetCollectingCount(int32_t id, int32_t matIdx) const {
    const std::vector<int32_t>* const counts = collectingCounts.find(id);
    // Also 0 for a finished collection, whose counts AddCollected has removed.
    return counts ? ContainerExtention::Get(*counts, matIdx) : 0;
}

int32_t CollectionInfo::GetBrekStoneCompletedCount(int32_t level) const {
    // The cached vector holds the number of stones at exactly each level; adding them up is left
    // to the table.
    return BrekStoneCompletedCountTable::CalcTotalCompleted(level, brekStoneCompletedCounts_);
}

int32_t CollectionInfo::getCollectedCount(AchievementTaskType taskType) const {
    const CollectionTable* const collections = Data::GetTable<CollectionTable>();
    if (!collections) return 0;
    return static_cast<int32_t>(std::ranges::count_if(collected, [&](const auto& entry) {
        // Stones and crests share the container but have no row in this table.
        if (GetCollectionTableType(entry.first) != CollectionTableType::Collection) return false;
        const CollectionData* const collection = collections->Get(entry.first);
        return collection && countsFor(taskType, collection->type);
    }));
}

bool CollectionInfo::GetIdByCrestSlotIdx(int32_t slot, int32_t& id) {
    const bool valid = IsValidCrestSlotIdx(slot);
    id = valid ? firstCrestId + slot : 0;
    return valid;
}

int32_t CollectionInfo::GetSlotIdx(CrestBingoType kind, int32_t line, int32_t pos) {
    switch (kind) {
        case CrestBingoType::Vertical:
            return GetSlotIdxByRowCol(pos, line);
        case CrestBingoType::Horizontal:
            return GetSlotIdxByRowCol(line, pos);
        case CrestBingoType::Diagonal:
            return GetSlotIdxByRowCol(line == 0 ? pos : CrestBoardSize - 1 - pos, pos);
        default:
            return 0;
    }
}

bool CollectionInfo::GetCrestBuff(int32_t slot, int32_t& crestBuffId) const {
    int32_t id = 0;
    // Set here because GetAbilityIdx, which would set it, is not reached for an invalid slot.
    crestBuffId = 0;
    return GetIdByCrestSlotIdx(slot, id) && GetAbilityIdx(id, crestBuffId);
}

int32_t CollectionInfo::SetCrestBuff(int32_t slot, int32_t crestBuffId) {
    int32_t id = 0;
    // A crest is stored like any collected entry, without an end time, so the bingo lines are
    // rebuilt as well. For an invalid slot nothing is stored and the result is 0.
    if (GetIdByCrestSlotIdx(slot, id)) AddCollected(id, crestBuffId, 0);
    return id;
}

bool CollectionInfo::CheckCrestBingoLine(CrestBingoType kind, int32_t line,
                                         const CrestBuffTable* crestBuffTable) const {
    // Without the table the colours are unknown, so no line is complete.
    if (!crestBuffTable || line < 0 || line >= lineCount(kind)) return false;
    const CrestBuffData* first = nullptr;
    for (int32_t pos = 0; pos < CrestBoardSize; ++pos) {
        int32_t crestBuffId = 0;
        GetCrestBuff(GetSlotIdx(kind, line, pos), crestBuffId);
        const CrestBuffData* const crest = crestBuffId != 0 ? crestBuffTable->Get(crestBuffId) : nullptr;
        // The first crest sets the colour for the line. If it is missing, the next test returns on
        // the null crest before it reads first.
        if (!first) first = crest;
        if (!crest || crest->color != first->color) return false;
    }
    return true;
}

int32_t CollectionInfo::GetCrestBingoCount(CrestBingoType kind, const CrestBuffTable* crestBuffTable) const {
    // None stands for all kinds together and is the only case that calls itself.
    if (kind == CrestBingoType::None) {
        return GetCrestBingoCount(CrestBingoType::Vertical, crestBuffTable) +
               GetCrestBingoCount(CrestBingoType::Horizontal, crestBuffTable) +
               GetCrestBingoCount(CrestBingoType::Diagonal, crestBuffTable);
    }
    return static_cast<int32_t>(std::ranges::count(GetCrestBingoLine(kind, crestBuffTable), true));
}

std::vector<bool> CollectionInfo::GetCrestBingoLine(CrestBingoType kind,
                                                    const CrestBuffTable* crestBuffTable) const {
    // As long as the kind has lines: 2 for Diagonal and 0 for None.
    std::vector<bool> lines(lineCount(kind));
    for (std::size_t line = 0; line < lines.size(); ++line) {
        lines[line] = CheckCrestBingoLine(kind, static_cast<int32_t>(line), crestBuffTable);
    }
    return lines;
}

CollectionInfo::CrestLines CollectionInfo::GetCrestBingoLines(const CrestBuffTable* crestBuffTable) const {
    CrestLines grid{};
    for (std::size_t kind = 0; kind < grid.size(); ++kind) {
        // The diagonals fill just the first two cells of their row; the others stay false from the
        // initialisation.
        std::ranges::copy(GetCrestBingoLine(CrestBingoType(kind), crestBuffTable), grid[kind].begin());
    }
    return grid;
}

std::vector<bool> CollectionInfo::GetAllBingoStatus(const CrestBuffTable* crestBuffTable) const {
    std::vector<bool> slots(MaxCrestSlotIdx);
    const CrestLines lines = GetCrestBingoLines(crestBuffTable);
    for (std::size_t kind = 0; kind < lines.size(); ++kind) {
        for (int32_t line = 0; line < CrestBoardSize; ++line) {
            // This also skips the unused cells of the diagonals, which GetSlotIdx would take for
            // the second diagonal.
            if (!lines[kind][line]) continue;
            for (int32_t pos = 0; pos < CrestBoardSize; ++pos) {
                // A slot may lie on several complete lines and is simply marked again.
                slots[GetSlotIdx(CrestBingoType(kind), line, pos)] = true;
            }
        }
    }
    return slots;
}

void CollectionInfo::ApplyStaticBuffs(MonsterInfo& monsterInfo) const {
    // Taken once, so that all entries are judged by the same moment.
    const DateTimeOffset now = TimeUtil::Now();
    for (const auto& [id, value] : collected) DoApplyStaticBuff(monsterInfo, id, value, now);
    if (const auto* const milestones = Data::GetTable<BrekStoneCompletedCountTable>()) {
        // This and the crest lines below come from the cache, not from the entries just passed.
        milestones->ApplyStaticBuff(monsterInfo, brekStoneCompletedCounts_);
    }
    if (const auto* const crests = Data::GetTable<CrestTable>()) {
        crests->ApplyStaticBuff(monsterInfo, crestBingoCounts_);
    }
}

// Adds the buffs of the single entries only. Stone milestones and crest lines need the cached
// counts of an object, which a static method does not have.
void CollectionInfo::ApplyStaticBuffs(MonsterInfo& monsterInfo, const Schemas& collections) {
    const DateTimeOffset now = TimeUtil::Now();
    for (const auto& schema : collections) {
        DoApplyStaticBuff(monsterInfo, schema->subId, schema->abilityIdx, now);
    }
}

void CollectionInfo::sync(ISynchronizer& s) {
    // Local copies, which on reading take the incoming numbers. They go before the pairs because
    // syncPairs is given them as the number of pairs.
    auto collectingCount = static_cast<int32_t>(collectingCounts.size());
    auto endTimesCount = static_cast<int32_t>(collectedEndTimes.size());
    s.sync("collectingCount", collectingCount);
    s.sync("endTimesCount", endTimesCount);
    s.sync("collected", collected);
    syncPairs(s, "k", "v", collectingCount, collectingCounts);
    syncPairs(s, "k", "v", endTimesCount, collectedEndTimes);
    // Writing changes nothing, so only a read makes the cache stale.
    if (s.reading()) UpdateCompletionInfo();
}

void CollectionInfo::UpdateCompletionInfo() {
    crestCount_ = 0;
    collectionCount_ = 0;
    // Keeps the length reached before; levels that no stone has any more stay in it with 0.
    std::ranges::fill(brekStoneCompletedCounts_, 0);
    for (const auto& [id, value] : collected) {
        switch (GetCollectionTableType(id)) {
            case CollectionTableType::Crest:
                ++crestCount_;
                break;
            case CollectionTableType::BrekStone:
                countBrekStone(id, value);
                break;
            case CollectionTableType::Collection:
                ++collectionCount_;
                break;
        }
    }

    // Uses the table as it is now. Without it all lines are incomplete, and they stay so until the
    // next update, even if the table is loaded in between.
    crestBingoLines_ = GetCrestBingoLines(Data::GetTable<CrestBuffTable>());
    for (std::size_t kind = 0; kind < crestBingoLines_.size(); ++kind) {
        crestBingoCounts_[kind] = static_cast<int32_t>(std::ranges::count(crestBingoLines_[kind], true));
    }
}

void CollectionInfo::countBrekStone(int32_t id, int32_t level) {
    if (level < 0 || level > maxBrekStoneLevel) {
        Logger::Error(format("Invalid level {0} of stone {1}", level, id));
        return;
    }
    // The level is the index. With a length of 2, a stone of level 3 makes it 4: level 2 gets 0
    // and level 3 then counts 1.
    if (level >= std::ssize(brekStoneCompletedCounts_)) brekStoneCompletedCounts_.resize(level + 1);
    ++brekStoneCompletedCounts_[level];
}

} // namespace game
