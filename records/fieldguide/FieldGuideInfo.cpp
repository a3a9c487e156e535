/*
 * Tracks a character's weekly guide entries. UpdateSeasonInfo sets the week, then UpdateDatas
 * sorts the stored rows into current and expired ones, and addCurrent derives the progress,
 * completion and reward collections from the current rows. Later progress goes to completing_, and
 * AddCompleted moves an entry on to completed_; neither changes the stored row, which UpdateSchema
 * writes separately. Apart from all this, UpdateSeedData picks the entries on show into a static
 * array that all objects share.
 */
#include "records/fieldguide/FieldGuideInfo.h"

#include <algorithm>

#include "core/containers/ContainerExtention.h"
#include "core/random/SubtractiveRandom.h"
#include "core/time/TimeUtil.h"
#include "data/collections/FieldGuideTable.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "records/base/SyncPairs.h"
#include "records/fieldguide/FieldGuideInfoSchema.h"

namespace game {

namespace {

const FieldGuideData* findEntry(int32_t id) {
    const FieldGuideTable* const guide = Data::GetTable<FieldGuideTable>();
    return guide ? guide->Get(id) : nullptr;
}

template <class Check>
int32_t countEntries(const HashSet<int32_t>& ids, Check check) {
    // Ids that the table lacks are not counted, as their type is unknown.
    return static_cast<int32_t>(std::ranges::count_if(ids, [&](int32_t id) {
        const FieldGuideData* const entry = findEntry(id);
        return entry && check(*entry);
    }));
}

// Whether the guide offers an entry to a character of that level. Its first target decides.
bool suitsLevel(const FieldGuideData& entry, int32_t level) {
    if (entry.thumbnails.empty()) return false;
    const FieldGuideThumbnail& target = entry.thumbnails[0];
    if (entry.type == FieldGuideType::Hunt) {
        const SpawnInfoTable* const spawns = Data::GetTable<SpawnInfoTable>();
        const SpawnInfoData* const spawn = spawns ? spawns->find(RaceType::create(target.tid)) : nullptr;
        return spawn && spawn->level <= level;
    }
    const ItemData* const item = Data::GetItemData(target.itemType);
    // An item of rank 3 is offered from level 15 on.
    return item && item->rank * 5 <= level;
}

std::set<int32_t> pickEntries(FieldGuideType type, int32_t week, int32_t level, SubtractiveRandom& random) {
    // Filled in the order of the week's list, so the picks below are positions in that list, not
    // entry ids.
    std::vector<bool> suits;
    if (const FieldGuideTable* const guide = Data::GetTable<FieldGuideTable>()) {
        for (const FieldGuideData* entry : guide->getByWeek(type, week)) {
            suits.push_back(suitsLevel(*entry, level));
        }
    }
    // The extra place keeps index 0 valid when the week has no entries.
    std::vector<bool> drawn(suits.size() + 1); // also of no entries
    // Draws fall on unsuitable entries too, which are only dropped afterwards, so the level
    // doesn't influence the sequence of random numbers. Another number of draws would also change
    // the picks of the next type, which goes on with the same generator.
    for (int draw = 0; draw < 10000; ++draw) {
        drawn[static_cast<std::size_t>(random.Next(static_cast<int32_t>(suits.size())))] = true;
    }
    std::set<int32_t> picked;
    for (std::size_t i = 0; i < suits.size(); ++i) {
        if (drawn[i] && suits[i]) picked.insert(static_cast<int32_t>(i));
    }
    return picked;
}

// Removes rows without content, which a damaged message may hold.
void removeAbsent(Dictionary<int32_t, FieldGuideInfo::Schema>& rows) {
    // The ids are collected first so that the dictionary doesn't change while the loop runs over
    // it.
    std::vector<int32_t> absent;
    for (const auto& [id, row] : rows) {
        if (!row) absent.push_back(id);
    }
    for (const int32_t id : absent) rows.remove(id);
}

// A set that travels as a list.
void syncIds(ISynchronizer& s, const char* key, HashSet<int32_t>& ids) {
    std::vector<int32_t> list(ids.begin(), ids.end());
    s.sync(key, list);
    if (!s.reading()) return;
    ids.clear();
    for (const int32_t id : list) ids.add(id);
}

} // namespace

std::array<Maybe<std::set<int32_t>>, 2> FieldGuideInfo::fieldguideContainers;

int32_t FieldGuideInfo::biggestWeek() {
    // Starting from 1 keeps CheckWeek from dividing by zero when the table is absent or empty.
    int32_t biggest = 1;
    if (const FieldGuideTable* const guide = Data::GetTable<FieldGuideTable>()) {
        for (const FieldGuideData* entry : guide->GetAll()) biggest = std::max(biggest, entry->week);
    }
    return biggest;
}

int32_t FieldGuideInfo::CheckWeek(int32_t days) {
    // With 4 weeks, days 0 to 6 give week 1, day 27 gives 3 % 4 + 1 = 4, and day 28 starts again
    // at week 1.
    return days / 7 % biggestWeek() + 1;
}

bool FieldGuideInfo::CheckWeeks() const {
    return weeks_ == CheckWeek(TimeUtil::getGameDay());
}

void FieldGuideInfo::UpdateSeasonInfo(const SeasonInfo& season) {
    seasonInfo = season;
    // The week has to be set before UpdateDatas, which compares each row with it. The saved rows
    // are passed as a copy, so a later call can sort them again for a new week.
    weeks_ = CheckWeek(TimeUtil::getGameDay());
    UpdateDatas(savedInfos_);
}

bool FieldGuideInfo::IsMatchWeek(int32_t id) const {
    const FieldGuideData* const entry = findEntry(id);
    return !entry || entry->week == weeks_;
}

void FieldGuideInfo::UpdateDatas(Schemas rows) {
    // Nulls go before the test for emptiness, so a list of nothing but nulls leaves the present
    // state alone as well.
    std::erase(rows, nullptr);
    if (rows.empty()) return;
    Reset();
    for (const Schema& row : rows) {
        if (row->week == weeks_) {
            addCurrent(row);
        } else {
            expiredList_.push_back(row);
        }
    }
}

void FieldGuideInfo::addCurrent(const Schema& row) {
    const int32_t id = row->subId;
    const FieldGuideData* const entry = findEntry(id);
    infos_[id] = row;
    // The counts decide here, not the flag that the row brings along. An entry that the table
    // lacks can't be checked and stays in progress.
    if (entry && entry->IsCompleted(row->counts)) {
        // The row is shared, so whoever else holds it sees the flag too.
        row->completed = true;
        completed_.add(id);
    } else {
        completing_[id].assign(row->counts.begin(), row->counts.end());
    }
    if (row->rewarded) elementRewarded_.add(id);
    // The row of a special entry is there only once its reward was given.
    if (entry && entry->specialreward) specialRewarded_.add(id);
}

void FieldGuideInfo::Reset() {
    DelAll();
    expiredList_.clear();
}

void FieldGuideInfo::DelAll() {
    infos_.clear();
    completing_.clear();
    completed_.clear();
    elementRewarded_.clear();
    specialRewarded_.clear();
}

FieldGuideInfo::Schema FieldGuideInfo::GetSchema(int32_t id) const {
    const Schema* const row = infos_.find(id);
    return row ? *row : nullptr;
}

std::vector<int32_t> FieldGuideInfo::GetInfoKeys() const {
    std::vector<int32_t> ids;
    for (const auto& [id, row] : infos_) ids.push_back(id);
    return ids;
}

FieldGuideInfo::Schemas FieldGuideInfo::GetInfoVals() const {
    Schemas rows;
    for (const auto& [id, row] : infos_) rows.push_back(row);
    return rows;
}

FieldGuideInfo::Schema FieldGuideInfo::UpdateSchema(int32_t id, FieldGuideType /*type*/, int32_t week,
                                                    const std::vector<int32_t>& completings) {
    // A reference into the dictionary, so the assignment below stores the new row at once. An
    // existing row keeps its week, whatever the caller passes.
    Schema& row = infos_[id];
    if (!row) {
        row = std::make_shared<FieldGuideInfoSchema>(0, id);
        row->week = week;
    }
    for (int32_t i = 0; i < std::ssize(row->counts); ++i) {
        row->counts[i] = ContainerExtention::Get(completings, i);
    }
    // Looks only at the counts passed in: {3, 1} completes the row and {3, 0} doesn't, while
    // targets beyond the end of the list don't matter.
    row->completed = std::ranges::find(completings, 0) == completings.end();
    return row;
}

void FieldGuideInfo::ClearMission(uint64_t teamId, int32_t id,
                                  const std::function<void(const Schema&)>& resultFunc) {
    const FieldGuideData* const entry = findEntry(id);
    if (!entry) return;
    const auto done = std::make_shared<FieldGuideInfoSchema>(teamId, id);
    // Without the current week, UpdateDatas would file the row under the expired ones.
    done->week = weeks_;
    done->completed = true;
    int32_t target = 0;
    // SetCount gets target numbers from 1, hence the increment before its use. Each target
    // receives exactly the count it asks for, so that addCurrent finds the entry completed.
    for (const FieldGuideThumbnail& thumbnail : entry->thumbnails) done->SetCount(++target, thumbnail.count);

    // Works on a copy of the rows and has UpdateDatas rebuild all collections from it, so the
    // entry leaves completing_ and enters completed_ in one go.
    Schemas rows = GetInfoVals();
    ContainerExtention::Set(rows, done, [&](const Schema& row) { return row->subId == id; });
    UpdateDatas(std::move(rows));
    if (resultFunc) resultFunc(done);
}

const std::vector<int32_t>* FieldGuideInfo::GetCompletings(int32_t id) const {
    return completing_.find(id);
}

void FieldGuideInfo::SetCompletings(int32_t id, std::vector<int32_t> counts) {
    completing_[id] = std::move(counts);
}

int32_t FieldGuideInfo::GetCompletingCount(int32_t id, int32_t index) const {
    const std::vector<int32_t>* const counts = GetCompletings(id);
    return counts ? ContainerExtention::Get(*counts, index) : 0;
}

std::vector<int32_t> FieldGuideInfo::AddCompletings(int32_t id, int32_t index, int32_t addCount,
                                                    int32_t maxValue, int32_t minValue) {
    // Creates an empty list for an entry not yet begun, so adding also begins it.
    std::vector<int32_t>& counts = completing_[id];
    const int32_t count = ContainerExtention::Get(counts, index) + addCount;
    // With limits 0 and 10, 8 + 5 is kept as 10 and 3 - 5 as 0. The upper limit is applied last
    // and wins if the two contradict each other.
    ContainerExtention::Set(counts, index, std::min(std::max(count, minValue), maxValue));
    return counts;
}

bool FieldGuideInfo::IsCompleting(int32_t id) const {
    const std::vector<int32_t>* const counts = GetCompletings(id);
    if (!counts) return false;
    const FieldGuideData* const entry = findEntry(id);
    // An entry unknown to the table has no targets to compare with, so it counts as unfinished
    // once it has counts.
    return !entry || !entry->IsCompleted(*counts);
}

bool FieldGuideInfo::IsCompleting(int32_t id, int32_t index) const {
    const int32_t count = GetCompletingCount(id, index);
    const FieldGuideData* const entry = findEntry(id);
    // A count of 0 means that the target wasn't begun. If it asks for 5, counts 1 to 4 are in
    // progress and 5 is not. The index is compared with the number of targets before it is used.
    return count != 0 && entry && index < std::ssize(entry->thumbnails) &&
           count < entry->thumbnails[index].count;
}

void FieldGuideInfo::AddCompleted(int32_t id) {
    // Taking the entry out of completing_ keeps it from being both finished and in progress.
    completed_.add(id);
    completing_.remove(id);
}

int32_t FieldGuideInfo::GetCompletedCount(FieldGuideType type) const {
    return countEntries(completed_, [&](const FieldGuideData& entry) { return entry.type == type; });
}

int32_t FieldGuideInfo::GetElementRewardedCount(FieldGuideType type) const {
    return countEntries(elementRewarded_, [&](const FieldGuideData& entry) {
        return entry.type == type && !entry.specialreward;
    });
}

void FieldGuideInfo::UpdateSeedData(int32_t newSeed, int32_t /*maxCnt*/, int32_t level) {
    const int32_t week = CheckWeek(TimeUtil::getGameDay());
    // One generator serves both types in turn, so their order is part of the result: the same seed
    // has to meet the same sequence of draws.
    SubtractiveRandom random(newSeed);
    for (std::size_t type = 0; type < fieldguideContainers.size(); ++type) {
        fieldguideContainers[type] = pickEntries(FieldGuideType(type), week, level, random);
    }
}

bool FieldGuideInfo::IsAvailableSeed() {
    return std::ranges::all_of(fieldguideContainers,
                               [](const auto& positions) { return positions.present(); });
}

void FieldGuideInfo::sync(ISynchronizer& s) {
    // Counted before anything is synced. When reading, the received number replaces it, and
    // syncPairs needs it, so huntCount has to come before the pairs. The week, the season and the
    // expired rows are not part of the message.
    auto huntCount = static_cast<int32_t>(completing_.size());
    s.sync("_infos", infos_);
    // Other methods, such as ClearMission, use the rows without checking them for null.
    if (s.reading()) removeAbsent(infos_);
    s.sync("huntCount", huntCount);
    syncIds(s, "completed_hunt", completed_);
    syncPairs(s, "hunt_k", "hunt_v", huntCount, completing_);
    syncIds(s, "element_rewarded_hunt", elementRewarded_);
    syncIds(s, "special_rewarded_hunt", specialRewarded_);
}

} // namespace game
