/*
 * Walks the entries of a reward row, and the rows they refer to, to gather goods of one exact
 * grade with their weights, and then draws one. The walk is common to all goods, while a visitor
 * for each kind of good finds what an entry yields and turns the drawn good into a reward. Collect
 * has to fill the visitor before Pick is called, and further calls of Collect add to the same
 * entries.
 */
#include "state/rewards/RebuyRewardCollector.h"

#include <algorithm>

#include "core/containers/RandomPicks.h"
#include "core/log/Logger.h"
#include "core/random/MersenneTwister.h"
#include "core/random/RandomSelector.h"
#include "core/text/Format.h"
#include "data/items/ItemData.h"
#include "data/items/options/OptionSlotNum.h"
#include "data/pets/PetData.h"
#include "data/pets/VehicleData.h"
#include "data/rewards/RewardData.h"
#include "data/rewards/RewardItemGoods.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {

template <class TDataType>
std::unique_ptr<RewardInfo> RebuyRewardCollector<TDataType>::Visitor::Pick() const {
    const TEntry* const drawn = RandomSelector::select(entries, &TEntry::prob);
    if (!drawn) return nullptr;
    // DoAddEntry stores no entry without goods, so a drawn entry has one to pick.
    return CreateReward(*ContainerExtention::Pick(drawn->datas, MersenneTwister::instance));
}

template <class TDataType>
void RebuyRewardCollector<TDataType>::Visitor::AddEntry(const TDataType& data, float prob) {
    if (data.grade == minGradeType_) DoAddEntry({&data}, prob);
}

template <class TDataType>
void RebuyRewardCollector<TDataType>::Visitor::DoAddEntry(std::vector<const TDataType*> datas, float prob) {
    // Goods are compared by address, so src_ has to be the row of the table itself and not a copy.
    // An entry left without goods is not stored, and its weight takes no part in the draw.
    std::erase(datas, src_);
    if (!datas.empty()) entries.push_back({std::move(datas), prob});
}

template <class TDataType>
void RebuyRewardCollector<TDataType>::Collect(Visitor& visitor, const Entries& rewardItems) {
    std::vector<const Entries*> path;
    DoCollect(visitor, rewardItems, 1, path);
}

// The path holds the lists of entries that are being walked, this one last.
template <class TDataType>
void RebuyRewardCollector<TDataType>::DoCollect(Visitor& visitor, const Entries& rewardItems, float prob,
                                                std::vector<const Entries*>& path) {
    path.push_back(&rewardItems);
    for (const RewardItem& rewardItem : rewardItems) {
        // Chances multiply along the way: an entry of 0.5 that refers to a row with an entry of
        // 0.2 reaches those goods at 0.1.
        const float reached = prob * rewardItem.prob;
        if (rewardItem.type != RewardItem::Type::Reward) {
            visitor.DoCollectEntries(rewardItem, reached);
            continue;
        }
        const RewardData* const referred = rewardItem.rewardData();
        if (!referred) continue;
        // Only a row inside itself is stopped, as it would recurse without end. The rest of the
        // list is still walked.
        if (std::ranges::find(path, &referred->items) == path.end()) {
            DoCollect(visitor, referred->items, reached, path);
        } else {
            Logger::Error(format("Reward({0}) refers to itself", referred->id));
        }
    }
    // Off the path again, so that a later entry may refer to the same row and add its goods once
    // more.
    path.pop_back();
}

// The member templates are defined in this file, so other files can link only with the types that
// are instantiated here.
template class RebuyRewardCollector<PetData>;
template class RebuyRewardCollector<VehicleData>;
template class RebuyRewardCollector<ItemData>;

namespace {

template <class Visitor, class TDataType>
bool offersAny(const RewardData* rewardData) {
    // With no good to exchange, nothing is left out: one good of grade RS is enough.
    Visitor visitor(nullptr, GradeType::RS);
    if (rewardData) RebuyRewardCollector<TDataType>::Collect(visitor, rewardData->items);
    return !visitor.entries.empty();
}

} // namespace

bool RebuyPetVisitor::IsIncluded(const RewardData* rewardData) {
    return offersAny<RebuyPetVisitor, PetData>(rewardData);
}

std::unique_ptr<RewardInfo> RebuyPetVisitor::CreateReward(const PetData& picked) const {
    return RewardInfoCreator::createPet(picked.id, true);
}

void RebuyPetVisitor::DoCollectEntries(const RewardItem& rewardItem, float prob) {
    for (const PetData* pet : RewardItemGoods::pets(rewardItem)) AddEntry(*pet, prob);
}

bool RebuyVehicleVisitor::IsIncluded(const RewardData* rewardData) {
    return offersAny<RebuyVehicleVisitor, VehicleData>(rewardData);
}

std::unique_ptr<RewardInfo> RebuyVehicleVisitor::CreateReward(const VehicleData& picked) const {
    return RewardInfoCreator::createVehicle(picked.id, true);
}

void RebuyVehicleVisitor::DoCollectEntries(const RewardItem& rewardItem, float prob) {
    for (const VehicleData* vehicle : RewardItemGoods::vehicles(rewardItem)) AddEntry(*vehicle, prob);
}

bool RebuyItemVisitor::IsIncluded(const RewardData* rewardData) {
    return offersAny<RebuyItemVisitor, ItemData>(rewardData);
}

std::unique_ptr<RewardInfo> RebuyItemVisitor::CreateReward(const ItemData& picked) const {
    return RewardInfoCreator::createRewardItem(picked.id, 1, 0, 0, OptionSlotNum::Num1);
}

void RebuyItemVisitor::DoCollectEntries(const RewardItem& rewardItem, float prob) {
    using enum RewardItem::Type;
    // Entries of these two types add no goods, so their weight does not count either.
    if (rewardItem.type == ItemGroupQuest || rewardItem.type == ItemGroupStore) return;
    for (const ItemData* item : RewardItemGoods::items(rewardItem)) {
        if (!item->disabled) AddEntry(*item, prob); // else it would give nothing
    }
}

} // namespace game
