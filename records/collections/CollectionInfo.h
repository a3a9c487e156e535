#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "core/containers/Dictionary.h"
#include "data/collections/CrestBingoType.h"
#include "records/collections/CollectionTableType.h"
#include "sync/ISyncObject.h"

namespace game {

class CollectingSchema;
class CollectionSchema;
class CrestBuffTable;
class MonsterInfo;
enum class AchievementTaskType : int32_t;

// What a character has collected: collections, stones and the crests on its board. All three share one space
// of ids, see CollectionTableType, and give the character buffs.
//
// The crest board has 5 rows of 5 slots, numbered from 0 row by row. Slot n is the entry 5000000 + n. A line
// of the board is complete when its five crests have the same colour.
class CollectionInfo : public ISyncObjectNullable {
public:
    static constexpr int32_t CrestBoardSize = 5;
    static constexpr int32_t MaxCrestSlotIdx = CrestBoardSize * CrestBoardSize; // the number of slots

    using Schemas = std::vector<std::shared_ptr<CollectionSchema>>;
    // By kind and number of the line. Only two diagonals exist.
    using CrestLines = std::array<std::array<bool, CrestBoardSize>, 3>;

    // The complete entries by id: of a collection the chosen ability, of a stone its level, of a crest slot
    // the CrestBuffTable row. AddCollected and RemoveCollected change them.
    Dictionary<int32_t, int32_t> collected;
    Dictionary<int32_t, uint32_t> collectedEndTimes; // in USec, of those that end
    // How much of each material was imprinted into the collections that are not complete.
    Dictionary<int32_t, std::vector<int32_t>> collectingCounts;

    CollectionInfo() = default;
    // From what the character and its account have. Throws for an entry that both have.
    CollectionInfo(const Schemas& chrCollecteds, const Schemas& userCollecteds,
                   const std::vector<std::shared_ptr<CollectingSchema>>& userCollectings);

    // --- Entries of all kinds ---

    static CollectionTableType GetCollectionTableType(int32_t id);
    bool IsCollected(int32_t id) const { return collected.contains(id); }
    bool GetAbilityIdx(int32_t id, int32_t& value) const; // 0 for what is not collected
    // Without an end time it keeps the one that it had.
    void AddCollected(int32_t id, int32_t abilityIdx, uint32_t endTime);
    void RemoveCollected(int32_t id);

    // --- Collections that are not complete ---

    const std::vector<int32_t>* GetCollectionImprinteds(int32_t id) const; // or null
    void SetCollectionImprinteds(int32_t id, std::vector<int32_t> counts);
    void RemoveCollecting(int32_t id) { collectingCounts.remove(id); }
    int32_t GetCollectingCount(int32_t id, int32_t matIdx) const;

    // --- How much is complete ---

    int32_t GetCollectionCount() const { return collectionCount_; }
    int32_t GetCrestCount() const { return crestCount_; }
    int32_t GetBrekStoneCompletedCount(int32_t level) const; // stones of that level or higher
    // For the achievements that ask for collections of some type; 0 for others.
    int32_t getCollectedCount(AchievementTaskType taskType) const;
    // Stones by their level, and complete lines of the crest board.
    const std::vector<int32_t>& brekStoneCompletedCounts() const { return brekStoneCompletedCounts_; }
    const std::array<int32_t, 3>& crestBingoCounts() const { return crestBingoCounts_; }
    const CrestLines& crestBingoLines() const { return crestBingoLines_; }

    // --- The crest board ---

    static bool IsValidCrestSlotIdx(int32_t slot) { return slot >= 0 && slot < MaxCrestSlotIdx; }
    static bool GetIdByCrestSlotIdx(int32_t slot, int32_t& id);
    static int32_t GetSlotIdxByRowCol(int32_t row, int32_t col) { return row * CrestBoardSize + col; }
    static int32_t GetSlotIdx(CrestBingoType kind, int32_t line, int32_t pos);

    bool GetCrestBuff(int32_t slot, int32_t& crestBuffId) const;
    // Gives the slot's entry id, 0 for a slot that does not exist.
    int32_t SetCrestBuff(int32_t slot, int32_t crestBuffId);

    // Without a table no line is complete.
    bool CheckCrestBingoLine(CrestBingoType kind, int32_t line, const CrestBuffTable* crestBuffTable) const;
    int32_t GetCrestBingoCount(CrestBingoType kind, const CrestBuffTable* crestBuffTable) const;
    std::vector<bool> GetCrestBingoLine(CrestBingoType kind, const CrestBuffTable* crestBuffTable) const;
    CrestLines GetCrestBingoLines(const CrestBuffTable* crestBuffTable) const;
    // The slots that belong to a complete line.
    std::vector<bool> GetAllBingoStatus(const CrestBuffTable* crestBuffTable) const;

    // --- Buffs ---

    void ApplyStaticBuffs(MonsterInfo& monsterInfo) const;
    // Those of single entries only, without what their numbers and lines give.
    static void ApplyStaticBuffs(MonsterInfo& monsterInfo, const Schemas& collections);

    void sync(ISynchronizer& s) override;

private:
    void UpdateCompletionInfo();
    void countBrekStone(int32_t id, int32_t level);

    std::vector<int32_t> brekStoneCompletedCounts_;
    std::array<int32_t, 3> crestBingoCounts_{};
    CrestLines crestBingoLines_{};
    int32_t crestCount_ = 0;
    int32_t collectionCount_ = 0;
};

} // namespace game
