// The character's collections, stones and crests, and its field guide.
#include <algorithm>

#include "core/containers/ContainerExtention.h"
#include "core/log/Logger.h"
#include "core/math/CappedSum.h"
#include "core/text/Format.h"
#include "data/collections/BrekStoneTable.h"
#include "data/collections/CollectionTable.h"
#include "data/collections/CrestBuffTable.h"
#include "data/collections/CrestTable.h"
#include "data/collections/FieldGuideTable.h"
#include "data/framework/Data.h"
#include "state/TeamInfo.h"

namespace game {

namespace {

constexpr int32_t mostMaterials = 30000; // a longer list of counts could not be read back
constexpr int32_t mostCompletings = 0x3FFFFFFF;

// Serves collections and stones alike, since both keep their end times in the same map. The result
// 0 stands for an id without an entry.
uint32_t endTimeOf(const CollectionInfo& collection, int32_t id) {
    const uint32_t* const endTime = collection.collectedEndTimes.find(id);
    return endTime ? *endTime : 0;
}

// How many a target of an entry takes, 0 for none.
int32_t requiredCount(const FieldGuideTable& guide, int32_t id, int32_t index) {
    const FieldGuideData* const entry = guide.Get(id);
    // An index past the last target gives 0, and then applyFieldGuideCompletingCount skips every
    // positive count for it.
    return entry && index < std::ssize(entry->thumbnails) ? entry->thumbnails[index].count : 0;
}

} // namespace

// --- Collections ---

void TeamInfo::addCollectionsCompleted(int32_t collectionId, uint32_t endTime) {
    collection.AddCollected(collectionId, 0, endTime);
}

uint32_t TeamInfo::getCollectionEndTime(int32_t collectionId) const {
    return endTimeOf(collection, collectionId);
}

const std::vector<int32_t>* TeamInfo::getCollectionImprinteds(int32_t collectionId) const {
    return collection.GetCollectionImprinteds(collectionId);
}

void TeamInfo::setCollectionImprinteds(int32_t collectionId, std::vector<int32_t> counts) {
    collection.SetCollectionImprinteds(collectionId, std::move(counts));
}

int32_t TeamInfo::getCollectionImprinted(const CollectionData& collectionData, int32_t matIdx) const {
    // A completed collection does not ask for its running counts: each material then counts as
    // given in full, with the number that the table asks for.
    if (!isCollectionCompleted(collectionData.id)) {
        return collection.GetCollectingCount(collectionData.id, matIdx);
    }
    const CollectionMaterial* const material = collectionData.getMaterial(matIdx);
    return material ? material->count : 0;
}

// Finds the material's position by its matId, not by its address, so a copy of the material will
// do. If two had the same matId, the first would answer. One that the collection does not ask for
// counts as 0.
int32_t TeamInfo::getCollectionImprinted(const CollectionData& collectionData,
                                         const CollectionMaterial& material) const {
    const auto& materials = collectionData.materials;
    const auto found = std::ranges::find(materials, material.matId, &CollectionMaterial::matId);
    if (found == materials.end()) return 0;
    return getCollectionImprinted(collectionData, static_cast<int32_t>(found - materials.begin()));
}

// Adds to a copy of the counts and stores the whole list again, also when the collection had none
// before. It returns the list as it is afterwards, so that the caller need not read it again.
std::vector<int32_t> TeamInfo::addCollectionImprint(int32_t collectionId, int32_t matIdx, int32_t count) {
    const std::vector<int32_t>* const held = getCollectionImprinteds(collectionId);
    std::vector<int32_t> counts = held ? *held : std::vector<int32_t>();
    // The index is checked before anything is written. A wrong one is logged, and the caller gets
    // the counts unchanged, with nothing stored.
    if (matIdx < 0 || matIdx >= mostMaterials) {
        Logger::Error(format("Invalid material {0} of collection {1}", matIdx, collectionId));
        return counts;
    }
    // The sum stops at the largest number instead of overflowing into a negative count.
    ContainerExtention::Set(counts, matIdx, cappedSum(ContainerExtention::Get(counts, matIdx), count));
    setCollectionImprinteds(collectionId, counts);
    return counts;
}

// --- Stones ---

uint32_t TeamInfo::getBrekStoneEndTime(int32_t brekStoneId) const {
    return endTimeOf(collection, brekStoneId);
}

bool TeamInfo::getBrekStoneValue(int32_t brekStoneId, int32_t& abilityIdx) const {
    return collection.GetAbilityIdx(brekStoneId, abilityIdx);
}

// The ability index of a stone is a position in its buffs, and the last one is the best it can
// have: with 5 buffs it is perfect at 4. The size is taken as a signed number, so an empty list
// gives -1, which the starting level 0 does not match.
bool TeamInfo::isBrekStonePerfect(const BrekStoneData& data) const {
    int32_t level = 0;
    getBrekStoneValue(data.id, level);
    return level == std::ssize(data.buffs) - 1;
}

bool TeamInfo::isBrekStonePerfect(int32_t brekStoneId) const {
    const BrekStoneTable* const stones = Data::BrekStoneTable();
    const BrekStoneData* const stone = stones ? stones->Get(brekStoneId) : nullptr;
    // A stone that the table lacks is not perfect, nor is any while the table itself is missing.
    return stone && isBrekStonePerfect(*stone);
}

int32_t TeamInfo::getPerfectBrekStoneCount() const {
    // The collected entries hold collections and stones together, so the id is tested first and
    // only stones are looked up in their table.
    return static_cast<int32_t>(std::ranges::count_if(collection.collected, [&](const auto& entry) {
        return BrekStoneData::IsBrekStone(entry.first) && isBrekStonePerfect(entry.first);
    }));
}

// --- Crests ---

bool TeamInfo::GetCrestValue(int32_t slotIdx, int32_t& crestId) const {
    return collection.GetCrestBuff(slotIdx, crestId);
}

// Walks from slot 0 to the first one without a crest, and all are filled only if that is the slot
// after the last. A gap in slot 2 ends the walk at 2, whatever comes later. The loop relies on
// GetCrestValue to return false past the last slot.
bool TeamInfo::AllCrestSlotFilled() const {
    int32_t slot = 0, crestId = 0;
    while (GetCrestValue(slot, crestId)) ++slot;
    return slot == CollectionInfo::MaxCrestSlotIdx;
}

// Whether all slots hold crests of one colour, that of the crest in slot 0. A single slot whose
// crest the table does not know is enough for false.
bool TeamInfo::GetCrestAllBingo() const {
    const CrestBuffTable* const crests = Data::CrestBuffTable();
    const CrestBuffData* first = nullptr;
    for (int32_t slot = 0; slot < CollectionInfo::MaxCrestSlotIdx; ++slot) {
        int32_t crestId = 0;
        GetCrestValue(slot, crestId);
        const CrestBuffData* const crest = crests ? crests->Get(crestId) : nullptr;
        // At slot 0 this may still be null, but then the crest is null too and the next line
        // returns before it reads a colour. From slot 1 on it is set.
        if (!first) first = crest;
        if (!crest || crest->color != first->color) return false;
    }
    return true;
}

const CrestPrice* TeamInfo::GetCrestPrice(int32_t lockedCount) const {
    const CrestTable* const board = Data::CrestTable();
    // Null without a table; CrestBoard::place then takes no material.
    return board ? board->GetPriceIfImprint(lockedCount) : nullptr;
}

// --- The field guide ---

bool TeamInfo::tryGetFieldGuideCompletedCount(FieldGuideType type, int32_t week, int32_t& total,
                                              int32_t& completed) const {
    // The week only chooses the special entry and so the goal; the completed ones are counted by
    // type alone. Both numbers are set even when the result is false, so that a caller can show
    // them.
    const FieldGuideTable* const guide = Data::FieldGuideTable();
    const FieldGuideData* const special = guide ? guide->getSpecialReward(type, week) : nullptr;
    total = special ? special->specialrewardcollectcutline : 0;
    completed = getFieldGuideCompletedCount(type);
    // Without the first test, a week that has no special entry would count as reached, since 0 >=
    // 0.
    return total > 0 && completed >= total;
}

bool TeamInfo::isFieldGuideCompleted(int32_t week, FieldGuideType type) const {
    int32_t total = 0, completed = 0;
    return tryGetFieldGuideCompletedCount(type, week, total, completed);
}

bool TeamInfo::isFieldGuideCompleted(int32_t id, int32_t index, const FieldGuideThumbnail& thumb,
                                     int32_t& completing) const {
    // The caller gets the count in either case, not only when the target is complete.
    completing = getFieldGuideCompletingCount(id, index);
    return completing >= thumb.count;
}

int32_t TeamInfo::getFieldGuideCompletingCount(int32_t id, int32_t index) const {
    return fieldGuideInfo.GetCompletingCount(id, index);
}

int32_t TeamInfo::getFieldGuideCompletedCount(FieldGuideType type) const {
    return fieldGuideInfo.GetCompletedCount(type);
}

// Counts the targets of one entry that are complete, not the entries of a type. Counts of 3 and 1
// where the targets ask for 3, 2 and 1 give 1: the second is too small, and the third has no count
// yet.
int32_t TeamInfo::getFieldGuideCompletedCount(int32_t id,
                                              const std::vector<FieldGuideThumbnail>& thumbs) const {
    const std::vector<int32_t>* const counts = fieldGuideInfo.GetCompletings(id);
    if (!counts) return 0;
    int32_t complete = 0;
    // The two lists may differ in length. A target without a count is not complete, and a count
    // without a target is ignored.
    for (std::size_t i = 0; i < std::min(counts->size(), thumbs.size()); ++i) {
        complete += (*counts)[i] >= thumbs[i].count;
    }
    return complete;
}

// Adds the count to each entry that asks for this target, and tells one of the two listeners about
// each entry that it changed. True only means that the table knows the target: all its entries may
// have been passed over.
bool TeamInfo::applyFieldGuideCompletingCount(FieldGuideType type, std::string_view tid, int32_t addCount,
                                              const OnFieldGuideCompleting& onCompleting,
                                              const OnFieldGuideCompleted& onCompleted) {
    const FieldGuideTable* const guide = Data::FieldGuideTable();
    const auto* const positions = guide ? guide->GetPositionIndices(type, tid) : nullptr;
    if (!positions) return false;
    for (const auto& [id, index] : *positions) {
        // The sum is made in 64 bits, so a large addCount cannot overflow before it is compared.
        const int64_t count = int64_t{getFieldGuideCompletingCount(id, index)} + addCount;
        // A count that would go beyond the goal is dropped whole, not cut. With 3 of 5 done,
        // adding 3 makes 6 and changes nothing, while adding 2 completes the target.
        // GuideProgress::lacking tells how many fit.
        if (count > requiredCount(*guide, id, index) || !fieldGuideInfo.IsMatchWeek(id)) continue;
        if (isFieldGuideCompleted(id)) continue;
        // A copy, so it stays valid when a listener writes the entry's row anew, as the one of
        // GuideProgress::count does.
        const std::vector<int32_t> counts =
            fieldGuideInfo.AddCompletings(id, index, addCount, mostCompletings, 0);
        const bool completing = fieldGuideInfo.IsCompleting(id);
        // Noted before the listener is called, so that it already finds the entry completed.
        if (!completing) fieldGuideInfo.AddCompleted(id);
        const auto& listener = completing ? onCompleting : onCompleted;
        if (listener) listener(id, type, getFieldGuideWeeks(), counts);
    }
    return true;
}

int32_t TeamInfo::getFieldGuideElementRewardedCount(FieldGuideType type) const {
    return fieldGuideInfo.GetElementRewardedCount(type);
}

} // namespace game
