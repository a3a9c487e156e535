#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <set>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/containers/HashSet.h"
#include "core/containers/Maybe.h"
#include "sync/ISyncObject.h"

namespace game {

class FieldGuideInfoSchema;
enum class FieldGuideType : int32_t;

// A character's progress with this week's entries of the field guide, by the ids of FieldGuideTable. An entry
// asks for up to five targets, each so many times. The guide goes through its weeks, counted from 1, and
// begins anew after the last one.
class FieldGuideInfo : public ISyncObjectNullable {
public:
    using Schema = std::shared_ptr<FieldGuideInfoSchema>;
    using Schemas = std::vector<Schema>;

    struct SeasonInfo {
        int32_t phase = 0;
        uint32_t phaseEndSec = 0; // USec
    };

    static constexpr int32_t AddCntLimit = 30; // entries that the guide shows of each type

    SeasonInfo seasonInfo;

    FieldGuideInfo() = default;
    // The rows count from the first UpdateSeasonInfo on.
    explicit FieldGuideInfo(Schemas fieldGuideInfos) : savedInfos_(std::move(fieldGuideInfos)) {}

    // --- Weeks ---

    int32_t GetWeeks() const { return weeks_; } // the current one
    void SetWeeks(int32_t week) { weeks_ = week; }
    static int32_t biggestWeek();
    // The guide's week on a game day.
    static int32_t CheckWeek(int32_t days);
    bool CheckWeeks() const; // whether the current week is still that of today
    void UpdateSeasonInfo(const SeasonInfo& season);
    // Also for an entry that the table lacks.
    bool IsMatchWeek(int32_t id) const;

    // --- Stored rows ---

    // Begins anew from these rows. Without any, everything stays as it is.
    void UpdateDatas(Schemas rows);
    void refresh() { UpdateDatas({}); }
    void Reset();
    void DelAll();                      // keeps the expired ones
    Schema GetSchema(int32_t id) const; // or null
    std::vector<int32_t> GetInfoKeys() const;
    Schemas GetInfoVals() const;
    const Schemas& GetExpiredList() const { return expiredList_; } // of other weeks
    // Writes an entry's counts to its row, a new one if need be. The row is completed when none of them is 0.
    Schema UpdateSchema(int32_t id, FieldGuideType type, int32_t week,
                        const std::vector<int32_t>& completings);
    // For developers: completes an entry at once.
    void ClearMission(uint64_t teamId, int32_t id, const std::function<void(const Schema&)>& resultFunc);

    // --- Entries in progress. An entry that the table lacks never gets completed. ---

    const std::vector<int32_t>* GetCompletings(int32_t id) const; // or null
    void SetCompletings(int32_t id, std::vector<int32_t> counts);
    int32_t GetCompletingCount(int32_t id, int32_t index) const;
    // Gives the entry's counts after adding to that of one target, which stays between the two limits.
    std::vector<int32_t> AddCompletings(int32_t id, int32_t index, int32_t addCount, int32_t maxValue,
                                        int32_t minValue);
    bool RemoveCompleting(int32_t id) { return completing_.remove(id); }
    // Whether the entry, or one of its targets, was begun and still lacks something.
    bool IsCompleting(int32_t id) const;
    bool IsCompleting(int32_t id, int32_t index) const;

    // --- Completed entries and their rewards. What adds tells whether it was new. ---

    void AddCompleted(int32_t id);
    bool IsCompleted(int32_t id) const { return completed_.contains(id); }
    int32_t GetCompletedCount(FieldGuideType type) const;
    bool AddElementRewarded(int32_t id) { return elementRewarded_.add(id); }
    bool IsElementRewarded(int32_t id) const { return elementRewarded_.contains(id); }
    int32_t GetElementRewardedCount(FieldGuideType type) const; // without special entries
    bool AddSpecialRewarded(int32_t id) { return specialRewarded_.add(id); }
    bool IsSpecialRewarded(int32_t id) const { return specialRewarded_.contains(id); }

    // --- The entries that this week's guide shows ---

    // For each type, their positions in FieldGuideTable::getByWeek. Absent before the first pick. One for the
    // whole program, for the thread that shows the guide.
    static std::array<Maybe<std::set<int32_t>>, 2> fieldguideContainers;
    // Picks them for a season phase, among those that suit the level. The same everywhere.
    static void UpdateSeedData(int32_t newSeed, int32_t maxCnt, int32_t level);
    static bool IsAvailableSeed();

    void sync(ISynchronizer& s) override;

private:
    void addCurrent(const Schema& row);

    int32_t weeks_ = 0;
    Schemas expiredList_;
    Dictionary<int32_t, Schema> infos_;
    Dictionary<int32_t, std::vector<int32_t>> completing_; // counts by target
    HashSet<int32_t> completed_;
    HashSet<int32_t> elementRewarded_;
    HashSet<int32_t> specialRewarded_;
    Schemas savedInfos_;
};

} // namespace game
