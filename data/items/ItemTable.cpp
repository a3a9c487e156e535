/*
 * Builds lookup lists over the loaded item rows and finds items by group, kind, rank, slot, class
 * and level. After a load the flags are merged, then the lists of grade variants, groups and kinds
 * are rebuilt; they point at the rows without owning them. Lists by class and by representative
 * are made on first request and kept under a mutex. Ratings add up an item's weighted bonuses, are
 * cached in the item, and decide both the sort order and the choice of the best equipment.
 */
#include "data/items/ItemTable.h"

#include <algorithm>
#include <cmath>

#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/abilities/MonsterAbilityTypeUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/items/ApplyResult.h"
#include "data/items/ItemFlagTable.h"
#include "data/rewards/RewardTable.h"
#include "records/team/TeamTable.h"
#include "records/team/items/ItemSchema.h"
#include "state/bag/Inventory.h"

namespace game {

namespace {

// True when no item is certain and no points make up for it. Chances of 0.9 and 0.5 give true, 1
// and 0.5 give false. The test for an empty list is needed because all_of holds for one.
bool mayGiveNothing(const RewardData& reward) {
    return reward.pickType == RewardPickType::EachProb && !reward.items.empty() && reward.points.empty() &&
           std::ranges::all_of(reward.items, [](const RewardItem& item) { return item.prob < 1; });
}

// Fails without a RewardTable, without the row, or when the reward may give nothing; the logged
// text depends on whether the row was found.
bool checkBox(const ItemData& box) {
    const RewardTable* const rewards = Data::GetTable<RewardTable>();
    const RewardData* const reward = rewards ? rewards->Get(box.rewardId) : nullptr;
    if (reward && !mayGiveNothing(*reward)) return true;
    Logger::Error(format(reward ? "{0} Box has reward ({1}), which is not guaranteed. (Use EachProbMin1 or "
                                  "change prob to 1)"
                                : "{0} Box has invalid rewardId ({1})",
                         box.id, box.rewardId));
    return false;
}

bool checkTicket(const ItemData& ticket) {
    const FieldTable* const fields = Data::GetTable<FieldTable>();
    if (fields && fields->getChaosDungeonByItemType(ticket.id)) return true;
    Logger::Error(format("{0} NoChaosDungeon", ticket.id));
    return false;
}

bool isRepresentative(const ItemData& item) {
    return item.representativeId == ItemType::None || item.representativeId == item.id;
}

// Abilities that are fractions count a thousandfold.
float ratingWeight(MonsterAbilityType type) {
    using namespace MonsterAbilityTypeUtil;
    // A fraction of 0.05 counts as 50 points, the same as a plain bonus of 50.
    const bool fraction = isResistAbility(type) || isAttrAttackAbility(type) || isTenacityAbility(type) ||
                          isDamageRaceAbility(type);
    return fraction ? 1000 : 1;
}

float calcRating(const ItemSchemaBase& info, const ItemData& data, int32_t chrLevel) {
    // The character's level enters the rating only through this penalty, which is why ratings are
    // cached by level.
    const int32_t levelPenalty = ItemData::CalcLevelPenalty(info.gotcha(), data, chrLevel);
    float rating = 0;
    for (const ItemBuffOpInfo& buff : data.buffs) {
        const Amount amount =
            ItemBuffOpInfo::getAmount(levelPenalty, data, info.strengthen, info.tier, info.broken(), buff);
        rating += amount.val * ratingWeight(buff.abilityType);
    }
    // Cuts off the fraction, so 120.2 and 120.9 both rate 120 and tie.
    return std::trunc(rating);
}

} // namespace

void ItemGroup::Add(const ItemData& data) {
    const std::lock_guard lock(raceMutex_);
    allList_.push_back(&data);
    // The kept lists lack the new item, so they are built again on the next request.
    listByRace_.clear();
}

// Filters on each call and takes no lock itself; GetListByRace calls it while holding raceMutex_.
std::vector<const ItemData*> ItemGroup::GetAllList() const {
    std::vector<const ItemData*> items = allList_;
    std::erase_if(items, [](const ItemData* item) { return item->disabled; });
    return items;
}

std::vector<const ItemData*> ItemGroup::GetListByRace(const RaceType& race) const {
    const std::lock_guard lock(raceMutex_);
    // A changed stamp means that data was loaded since, so the answers of canApplyByRace behind
    // the kept lists may be out of date.
    if (loadStamp_ != LoadStamp::dataloadedUid) listByRace_.clear();
    loadStamp_ = LoadStamp::dataloadedUid;
    // A class that can wear nothing keeps its empty list, so isNew is false next time and the
    // filter does not run again.
    const auto [entry, isNew] = listByRace_.try_emplace(race);
    if (isNew) {
        entry->second = GetAllList();
        std::erase_if(entry->second, [&](const ItemData* item) {
            return item->canApplyByRace(race) != ApplyResult::Success;
        });
    }
    // Copied before the lock is released, so no caller reads a list that another thread clears.
    return entry->second;
}

// Each fill clears its lists first, so loading again does not double the entries. Without an
// ItemFlagTable the flags are added later, by that table's own OnPostLoadData.
void ItemTable::OnPostLoadData(bool loadFromTable) {
    DataTable::OnPostLoadData(loadFromTable);
    if (const ItemFlagTable* const flags = Data::GetTable<ItemFlagTable>()) addFlags(*flags);
    fillSubGrades();
    fillGroups();
    fillKinds();
}

// Only sets bits, so it may run again from either table with the same result. Flags of a type
// without a row are passed over.
void ItemTable::addFlags(const ItemFlagTable& flags) {
    for (const ItemFlagData* row : flags.GetAll()) {
        ItemData* const item = datas.find(row->id);
        if (!item) continue;
        for (const ItemFlag flag : row->flags) item->SetFlag(flag, true);
    }
}

void ItemTable::fillSubGrades() {
    // Cleared in a separate pass: a variant may stand before its representative, and clearing in
    // the loop below would drop variants already added.
    for (ItemData* item : datas) item->subGrades.clear();
    for (ItemData* item : datas) {
        const ItemType representativeId = item->representativeId;
        // A row that names no representative or itself is no variant, and disabled variants are
        // not offered.
        if (item->disabled || representativeId == ItemType::None || representativeId == item->id) continue;
        if (ItemData* const representative = datas.find(representativeId)) {
            representative->AddSubGrades(*item);
        } else {
            Logger::Error(format("[ItemData] representativeData == null ItemType:{0} representativeId:{1}",
                                 item->id, representativeId));
        }
    }
}

void ItemTable::fillGroups() {
    groupList_.clear();
    itemGroupsByRank_.clear();
    for (const ItemData* item : GetAll()) {
        // Variants stay out, so an item with three grades is in a group once. The other grades are
        // reached through its subGrades.
        if (!isRepresentative(*item)) continue;
        if (item->rank != 0) itemGroupsByRank_[item->rank].Add(*item);
        for (const std::string& group : item->groups) {
            if (!group.empty()) groupList_[group].Add(*item);
        }
    }
}

void ItemTable::fillKinds() {
    strengthenStoneList_.clear();
    guardStoneList_.clear();
    itemListByKindType_.clear();
    for (const ItemData* item : GetAll()) {
        // Comes before the test for disabled items, so lists by kind hold those too, unlike the
        // two stone lists.
        itemListByKindType_[item->kindType].push_back(item);
        if (item->disabled) continue;
        if (item->kindType == ItemKindType::GaurdDurable) guardStoneList_.push_back(item->id);
        if (item->kindType != ItemKindType::StrengthenStone) continue;
        for (const StrengthenType type : item->strengthenTypes) strengthenStoneList_[type].push_back(item);
    }
    const std::lock_guard lock(representativeMutex_);
    // These lists were picked from the lists by kind, so they must go once those are rebuilt.
    itemListByRepresentativeId_.clear();
}

List<const ItemData*> ItemTable::getItemsByGroup(std::string_view groupName) const {
    // Searched with find, so that asking for an unknown name adds no group.
    const auto group = groupList_.find(groupName);
    if (group == groupList_.end()) return {};
    return group->second.GetAllList();
}

List<const ItemData*> ItemTable::getItemsByGroupAndRace(std::string_view groupName,
                                                        const RaceType& race) const {
    const auto group = groupList_.find(groupName);
    if (group == groupList_.end()) return {};
    return group->second.GetListByRace(race);
}

std::vector<const ItemData*> ItemTable::getStrengthenStonesByStrengthenType(
    std::span<const StrengthenType> types) const {
    std::vector<const ItemData*> stones;
    for (const StrengthenType type : types) {
        const auto found = strengthenStoneList_.find(type);
        if (found == strengthenStoneList_.end()) continue;
        for (const ItemData* stone : found->second) {
            // A stone that serves two of the wanted types is listed under both, but it is returned
            // once, at its first place.
            if (std::ranges::find(stones, stone) == stones.end()) stones.push_back(stone);
        }
    }
    return stones;
}

const std::vector<const ItemData*>& ItemTable::getItemsByKindType(ItemKindType type) const {
    // Static because the result is a reference. A list that is found lies in the map that
    // fillKinds clears, so do not hold it across a load.
    static const std::vector<const ItemData*> none;
    const auto found = itemListByKindType_.find(type);
    return found == itemListByKindType_.end() ? none : found->second;
}

std::vector<const ItemData*> ItemTable::getItemsSameRepresentativeId(ItemType representativeId,
                                                                     ItemKindType kindType) const {
    // Held over the lookup, the filling and the copy that is returned, since a request may add an
    // entry.
    const std::lock_guard lock(representativeMutex_);
    const auto [entry, isNew] = itemListByRepresentativeId_.try_emplace(representativeId);
    if (isNew) {
        std::ranges::copy_if(
            getItemsByKindType(kindType), std::back_inserter(entry->second),
            [&](const ItemData* item) { return item->representativeId == representativeId; });
    }
    return entry->second;
}

const ItemData* ItemTable::GetBestItemForLevel(ItemSlotType slot, const RaceType& raceType,
                                               int32_t level) const {
    const ItemData* best = nullptr;
    for (const ItemData* item : GetAll()) {
        // Only a higher grade replaces the best so far, so among equal grades the first one met
        // stays. The cheap tests come before canApply.
        if (item->slot != slot || item->disabled || (best && item->grade <= best->grade)) continue;
        if (item->canApply(raceType, level, false) == ApplyResult::Success) best = item;
    }
    return best;
}

// Finds the counterpart for another class: same rank, slot, postfix and grade. An item that the
// class can already wear is its own counterpart; an item of rank 0 that it cannot wear has none,
// nor has null.
const ItemData* ItemTable::FindEquivalentItem(const ItemData* src, const RaceType& targetRaceType) const {
    if (!src || src->rank == 0) return nullptr;
    if (src->canApplyByRace(targetRaceType) == ApplyResult::Success) return src;
    const auto group = itemGroupsByRank_.find(src->rank);
    if (group == itemGroupsByRank_.end()) return nullptr;
    for (const ItemData* item : group->second.GetListByRace(targetRaceType)) {
        if (item->slot != src->slot || item->GetPostfix() != src->GetPostfix()) continue;
        // The group holds representatives, so this steps to the variant with the grade of src. If
        // that grade is missing, the search goes on with the next item.
        if (const ItemData* const variant = item->GetSubGrade(src->grade)) return variant;
    }
    return nullptr;
}

// Goes on after a failure, so one run logs all boxes and tickets that fail.
bool ItemTable::CheckTableError() const {
    bool ok = DataTable::CheckTableError();
    for (const ItemData* item : GetAll()) {
        const bool isBox = item->kindType == ItemKindType::Box || item->kindType == ItemKindType::SendMailBox;
        if (isBox && !checkBox(*item)) ok = false;
        if (item->kindType == ItemKindType::TicketChaosDungeon && !checkTicket(*item)) ok = false;
    }
    return ok;
}

bool ItemTable::isEquip(ItemType type) const {
    const ItemData* const item = Get(type);
    return item && item->isEquip();
}

bool ItemTable::CanSell(const ItemSchemaBase& item) {
    const ItemData* const data = item.data();
    return data && data->sellPrice > 0;
}

// Takes a changeable item because the result is stored in it. The 0 for a missing row and the flat
// 100 for costumes are returned without being cached.
float ItemTable::CalcRating(ItemSchemaBase& info, int32_t chrLevel) {
    float rating = 0;
    if (info.GetCachedRating(chrLevel, rating)) return rating;
    const ItemData* const data = info.data();
    if (!data) {
        Logger::Error(format("Wrong itemtype, current is {0}", info.type));
        return 0;
    }
    if (data->isCostume()) return 100;
    rating = calcRating(info, *data, chrLevel);
    info.SetCachedRating(chrLevel, rating);
    return rating;
}

int32_t ItemTable::CompareTo(int32_t chrLevel, ItemSchemaBase& l, ItemSchemaBase& r, bool ascending) {
    // Pairs compare the rating first and the type only on a tie, which gives equally rated items
    // of different types a fixed order. For 300 against 200 the order is 1 - 0 = 1, or -1 when
    // descending.
    const std::pair left(CalcRating(l, chrLevel), l.type);
    const std::pair right(CalcRating(r, chrLevel), r.type);
    const int32_t order = (left > right) - (left < right);
    return ascending ? order : -order;
}

std::vector<uint64_t> ItemTable::foreachMaxItem(const TeamTable& team, const Inventory& inventory,
                                                const std::vector<std::shared_ptr<ItemSchema>>& items,
                                                const std::vector<ItemSlotType>& slots) {
    std::vector<std::shared_ptr<ItemSchema>> best;
    // Runs parallel to `slots` and starts with the worn items, so an entry is null only while its
    // slot is empty and nothing suitable was found.
    for (const ItemSlotType slot : slots) best.push_back(inventory.getEquipItem(slot));
    const RaceType race(team.raceType);
    for (const auto& item : items) {
        const ItemData* const data = item->data();
        if (!data || item->unidentified()) continue;
        const auto slot = std::ranges::find(slots, data->slot);
        if (slot == slots.end()) continue;
        if (data->canApply(race, team.level, item->gotcha()) != ApplyResult::Success) continue;
        auto& current = best[slot - slots.begin()];
        // Strictly greater, so on a tie the worn item stays and no needless change is suggested.
        if (!current || CalcRating(*item, team.level) > CalcRating(*current, team.level)) current = item;
    }
    std::vector<uint64_t> ids;
    for (std::size_t i = 0; i < slots.size(); ++i) {
        const auto worn = inventory.getEquipItem(slots[i]);
        // Leaves out slots whose worn item is already the best, so there may be fewer ids than
        // slots, and none when nothing improves.
        if (best[i] && (!worn || worn->Id != best[i]->Id)) ids.push_back(best[i]->Id);
    }
    return ids;
}

bool ItemTable::IsSameOrigin(const ItemData& src, const ItemData& dest) {
    // Equal ids settle it without taking the names apart.
    return src.id == dest.id || src.GetOriginId() == dest.GetOriginId();
}

} // namespace game
