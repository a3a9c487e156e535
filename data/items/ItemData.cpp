/*
 * Holds the rules of an item: how its row is read, which category it falls into, who may wear it
 * and which variants of other grades it has. The category tests build on the kind and the slot,
 * and the strengthen types and the wearing checks build on those tests. Races and equipment come
 * from the item's model, which is looked up in its table at every call. The variants are linked by
 * AddSubGrades, after which the lookups by grade and the random pick work on that list.
 */
#include "data/items/ItemData.h"

#include <algorithm>

#include "core/containers/RandomPicks.h"
#include "core/definitions/MonsterRaceTypeUtil.h"
#include "core/log/Logger.h"
#include "core/random/MersenneTwister.h"
#include "core/text/Format.h"
#include "data/characters/ChrData.h"
#include "data/csv/CSVCells.h"
#include "data/framework/Data.h"
#include "data/growth/ItemRankProbTable.h"
#include "data/growth/ItemUpgradeTable.h"
#include "data/items/ApplyResult.h"
#include "data/items/models/ItemModelTable.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// The number of buff cells between the rank and the reward. A change moves the columns that
// follow.
constexpr int32_t buffSlots = 7;

// The flags that have a cell of their own, in the order of the cells.
constexpr ItemFlag flagCells[] = {ItemFlag::NoWrapping, ItemFlag::NoStorage, ItemFlag::NoSell,
                                  ItemFlag::NoTrade, ItemFlag::NoStrengthen};

bool isOneOf(auto value, std::initializer_list<decltype(value)> values) {
    return std::ranges::find(values, value) != values.end();
}

// Compares enum numbers, so the plain accessory slots have to stay together between the ring and
// the belt.
bool isPlainAccessorySlot(ItemSlotType slot) {
    return slot >= ItemSlotType::Acc_Ring && slot <= ItemSlotType::Acc_Belt;
}

// False as long as the upgrade table is not there.
bool isInheritTicket(ItemType id) {
    const ItemUpgradeTable* const upgrades = Data::GetTable<ItemUpgradeTable>();
    return upgrades && upgrades->IsInheritTicket(id);
}

// Takes off a grade only together with the underscore before it. "Ring_RS" also ends with S, but
// "Ring_R" is left without an underscore at its end, so the search goes on to RS and gives "Ring".
std::string_view withoutGrade(std::string_view name) {
    for (const EnumMember& grade : EnumUtil<GradeType>::table().members()) {
        if (!name.ends_with(grade.name)) continue;
        const std::string_view rest = name.substr(0, name.size() - grade.name.size());
        if (rest.ends_with('_')) return rest.substr(0, rest.size() - 1);
    }
    return name;
}

} // namespace

std::string ItemData::ToString() const {
    return format("ItemData:{0} {1} {2}", id, grade, level);
}

// The order of the calls is the order of the columns, for reading as well as for writing. A row
// without an id is refused before anything else is read.
bool ItemData::cells(CSVCells& c) {
    c(id);
    if (id == ItemType::None) return false;
    if (c.reading()) strId = EnumUtil<ItemType>::ToString(id);
    c(disabled);
    c(grade);
    c(shortcutType);
    c(kindCategory, ItemKindCategory::Equippment);
    c(kindType, ItemKindType::Equip);
    c(strengthenTypes);
    c(groups);
    c(representativeId);
    c(rank);
    c.multi(buffs, buffSlots);
    c(rewardId);
    c(rewardCountMin);
    c(rewardCountMax);
    c(slot);
    c(weaponType2);
    c(sellPriceType, RewardType::Gold);
    c(sellPrice);
    c(exp, Amount::ZeroPoint);
    c(reqLvMin);
    // Without a value of its own an item has no real upper limit, which buildReqLvText recognises
    // by this same constant.
    c(reqLvMax, TempMaxLevel);
    c(level);
    c(itemSkill);
    c(numRestoreStone);
    for (const ItemFlag f : flagCells) {
        // The flags are bits of one number, so a cell goes through a local bool. Only reading
        // stores it back.
        bool flag = GetFlag(f);
        c(flag);
        if (c.reading()) SetFlag(f, flag);
    }
    c(abilityGrade);
    return true;
}

// The id goes under the key "name", and the flags go as one number instead of the separate cells
// that the table has.
void ItemData::sync(ISynchronizer& s) {
    s.syncenum("name", id);
    s.sync("strId", strId);
    s.sync("disabled", disabled);
    s.syncenum("modelId", modelId);
    s.syncenum("grade", grade);
    s.sync("shortcutType", shortcutType);
    s.syncenum("kindCategory", kindCategory);
    s.syncenum("kindType", kindType);
    s.syncenum("strengthenTypes", strengthenTypes);
    s.sync("groups", groups);
    s.syncenum("representativeId", representativeId);
    s.sync("rank", rank);
    s.sync("rewardId", rewardId);
    s.sync("rewardCountMin", rewardCountMin);
    s.sync("rewardCountMax", rewardCountMax);
    s.syncenum("slot", slot);
    s.syncenum("weaponType2", weaponType2);
    s.sync("buffs", buffs);
    s.syncenum("sellPriceType", sellPriceType);
    s.sync("sellPrice", sellPrice);
    s.sync("exp", exp);
    s.sync("reqLvMin", reqLvMin);
    s.sync("reqLvMax", reqLvMax);
    s.sync("level", level);
    s.sync("itemSkill", itemSkill);
    s.sync("numRestoreStone", numRestoreStone);
    s.sync("flag", flag);
    s.syncenum("abilityGrade", abilityGrade);
}

// An exp that is a fixed amount passes for any item.
bool ItemData::checkError() const {
    if (exp.type != Amount::Type::RATE || isConsumption()) return true;
    Logger::Error(format("{0} exp is a rate, which only consumption items have", id));
    return false;
}

bool ItemData::isWeapon() const {
    return kindType == ItemKindType::Equip && slot == ItemSlotType::Equip_Weapon;
}

bool ItemData::isShield() const {
    return kindType == ItemKindType::Equip && slot == ItemSlotType::Equip_Shield;
}

// A shield counts as cloth as well, so it is strengthened with the stones for cloth.
bool ItemData::isCloth() const {
    return kindType == ItemKindType::Equip &&
           isOneOf(slot, {ItemSlotType::Equip_Boots, ItemSlotType::Equip_Arm, ItemSlotType::Equip_Body,
                          ItemSlotType::Equip_Shield});
}

bool ItemData::isAccessory() const {
    return kindType == ItemKindType::Accessory && (isPlainAccessorySlot(slot) || isCashAccessory());
}

// Looks at the slot alone, not at the kind, and relies on the cash slots being together in the
// enum.
bool ItemData::isCashAccessory() const {
    return slot >= ItemSlotType::Acc_Ring_cash_1 && slot <= ItemSlotType::ACC_Bracelet_cash_1;
}

// Narrower than canUse: of the kinds besides potions, only UseItem qualifies.
bool ItemData::isAutoAble() const {
    return isShortcutAble() && (canUsePotion() || kindType == ItemKindType::UseItem);
}

bool ItemData::canUsePotion() const {
    return isOneOf(kindType, {ItemKindType::HPPotion, ItemKindType::MPPotion, ItemKindType::FatiguePotion});
}

bool ItemData::canUse() const {
    // Inherit tickets are known by the upgrade table and not by their kind, so they need a test of
    // their own.
    return canUsePotion() ||
           isOneOf(kindType,
                   {ItemKindType::ExpPotion, ItemKindType::UseItem, ItemKindType::TicketStore,
                    ItemKindType::TicketChaosDungeon, ItemKindType::SlotExpand, ItemKindType::ReidentifyStone,
                    ItemKindType::IdentifyStone, ItemKindType::RegradeStone, ItemKindType::SendMailBox}) ||
           isInheritTicket(id);
}

// The checks run from the general to the particular, and the first that fails gives the reason.
// Levels play no part here.
ApplyResult ItemData::canApplyByRace(const ChrData& chrData) const {
    if (!isEquip() && !isCostume()) return ApplyResult::Err_NotEquip;
    if (isWeapon() && weaponType2 != chrData.weaponType2()) return ApplyResult::Err_WeaponType;
    if (isShield() && !chrData.needShield()) return ApplyResult::Err_NoShieldCharacter;
    // Accessories fit every class that gets this far, and so does an item whose model names no
    // wearers.
    if (kindType == ItemKindType::Accessory || equipInfos().empty()) return ApplyResult::Success;
    const auto worn = [&](const ItemEquipInfo& info) { return info.isWornBy(chrData.id); };
    return std::ranges::any_of(equipInfos(), worn) ? ApplyResult::Success : ApplyResult::Err_RaceType;
}

ApplyResult ItemData::canApplyByRace(const RaceType& race) const {
    if (const ChrData* const chrData = Data::GetChrData(race)) return canApplyByRace(*chrData);
    // A race without character data can wear nothing, but an item that is not wearable at all
    // still reports that first, as in the overload above.
    return isEquip() || isCostume() ? ApplyResult::Err_RaceType : ApplyResult::Err_NotEquip;
}

// A lottery item may be worn below its minimum level. It pays with the penalty of CalcLevelPenalty
// instead of being refused.
ApplyResult ItemData::canApply(const RaceType& raceType, int32_t level, bool isGotcha) const {
    const ApplyResult byRace = canApplyByRace(raceType);
    if (byRace != ApplyResult::Success || isGotcha) return byRace;
    if (level < reqLvMin) return ApplyResult::Err_NeedMoreLevel;
    return level > reqLvMax ? ApplyResult::Err_NeedLowerLevel : ApplyResult::Success;
}

ApplyResult ItemData::canAbleLevel(int32_t level) const {
    const bool able = level >= reqLvMin && level <= reqLvMax;
    return able ? ApplyResult::Success : ApplyResult::Err_NeedMoreLevel;
}

// Null when the table is not there or has no such model. The callers below treat both as a model
// without equipment.
const ItemModelData* ItemData::model() const {
    const ItemModelTable* const models = Data::GetTable<ItemModelTable>();
    return models ? models->Get(GetModelId()) : nullptr;
}

const List<ItemEquipInfo>& ItemData::equipInfos() const {
    // Static, because the function returns a reference that has to outlive the call.
    static const List<ItemEquipInfo> none;
    const ItemModelData* const found = model();
    return found ? found->equipInfos : none;
}

const List<EquipInfo>* ItemData::getEquip(const RaceType& raceType) const {
    const ItemModelData* const found = model();
    return found ? found->getEquip(raceType) : nullptr;
}

bool ItemData::ExistArmorType() const {
    return std::ranges::any_of(equipInfos(), [](const ItemEquipInfo& info) { return !info.armors.empty(); });
}

// Only playable races, without duplicates, in the order in which the model first names them.
List<RaceType> ItemData::getAvailableRaces() const {
    if (equipInfos().empty()) return {};
    std::vector<RaceType> races;
    for (const ItemEquipInfo& info : equipInfos()) {
        for (const RaceType& race : info.Races()) {
            const ChrData* const chrData = Data::GetChrData(race);
            const bool known = std::ranges::find(races, race) != races.end();
            if (chrData && chrData->hero() && !known) races.push_back(race);
        }
    }
    return races;
}

uint32_t ItemData::getAvailableRacesFlag() const {
    // Every bit is set, so the item suits all heroes without a look at its model. For other items,
    // no available race means 0.
    if (kindType == ItemKindType::Accessory || isStackable()) return ~0u;
    uint32_t flags = 0;
    for (const RaceType& race : getAvailableRaces()) flags |= MonsterRaceTypeUtil::GetHeroFlag(race);
    return flags;
}

void ItemData::SetFlag(ItemFlag f, bool val) {
    const int32_t bits = static_cast<int32_t>(f);
    flag = val ? flag | bits : flag & ~bits;
}

// If several postfixes fit, the one that comes first in postfixList wins.
std::string_view ItemData::GetPostfix() const {
    const std::string_view name = strId;
    const auto ends = [&](std::string_view postfix) { return name.ends_with(postfix); };
    const auto found = std::ranges::find_if(postfixList, ends);
    return found == postfixList.end() ? std::string_view() : *found;
}

// The postfix stands behind the grade, so it has to go first or the grade would not be at the end.
// The result is a view into strId and is valid only as long as that stays unchanged.
std::string_view ItemData::GetOriginId() const {
    const std::string_view name = strId;
    return withoutGrade(name.substr(0, name.size() - GetPostfix().size()));
}

std::vector<StrengthenType> ItemData::GetStrengthenType() const {
    // Has to come before the test for accessories, which also accepts cash ones and would leave
    // them only the general type.
    if (isCashAccessory()) return {StrengthenType::CashAccessory, StrengthenType::Accessory};
    if (isWeapon()) return {StrengthenType::Weapon};
    if (isCloth()) return {StrengthenType::Cloth};
    if (isAccessory()) return {StrengthenType::Accessory};
    return {StrengthenType::None};
}

// One type in common is enough, so a cash accessory takes stones for cash accessories and stones
// for accessories.
bool ItemData::IsValidStrengthenStone(const ItemData* strengthenStone) const {
    if (!strengthenStone) return false;
    const std::vector<StrengthenType> own = GetStrengthenType();
    return std::ranges::find_first_of(strengthenStone->strengthenTypes.get(), own) !=
           strengthenStone->strengthenTypes.end();
}

// The first call also enters the item itself, so the list is either empty or complete with it. It
// is kept from the best grade to the lowest, which GetSubGradeFloor needs. The list holds plain
// pointers, so the items must stay where they are in memory.
void ItemData::AddSubGrades(const ItemData& data) {
    if (subGrades.empty()) subGrades.push_back(this);
    subGrades.push_back(&data);
    std::ranges::stable_sort(subGrades, std::greater(), &ItemData::grade);
}

const ItemData* ItemData::GetSubGrade(GradeType gradeType) const {
    const auto found = std::ranges::find(subGrades, gradeType, &ItemData::grade);
    if (found != subGrades.end()) return *found;
    // Covers an item without variants, whose list is empty.
    return grade == gradeType ? this : nullptr;
}

// As the best grade comes first, the first one that is not above the limit is the best allowed.
// With variants S, B and C, a limit of A gives B. If all are above it, the item itself is
// returned.
const ItemData* ItemData::GetSubGradeFloor(GradeType gradeType) const {
    const auto notAbove = [&](GradeType variant) { return variant <= gradeType; };
    const auto found = std::ranges::find_if(subGrades, notAbove, &ItemData::grade);
    return found == subGrades.end() ? this : *found;
}

bool ItemData::IsSubgrade(ItemType itemType) const {
    return itemType == id || std::ranges::find(subGrades, itemType, &ItemData::id) != subGrades.end();
}

// An item without variants is returned without a draw. Otherwise the variants are offered from the
// best grade down, with a chance that depends on their own rank and grade and on the multiple.
const ItemData* ItemData::PickSubGrade(std::string_view probId, MersenneTwister& random,
                                       float multiple) const {
    if (subGrades.empty()) return this;
    const ItemRankProbTable* const table = Data::GetTable<ItemRankProbTable>();
    const ItemRankProbData* const probs = table ? table->GetOrDefault(probId) : nullptr;
    return ContainerExtention::PickCascade(subGrades, random, [&](const ItemData* variant) {
        // Without a probability table or a fitting row, every variant has a chance of 0.
        return probs ? probs->CalcProb(variant->rank, variant->grade, multiple) : 0;
    });
}

std::string ItemData::buildReqLvText() const {
    // A range is shown only if both ends mean something: 10 and 20 give "10~20", while a minimum
    // of 10 without a real maximum gives just 10.
    if (reqLvMin <= 0 || reqLvMax >= TempMaxLevel) return toText(reqLvMin);
    return format("{0}~{1}", reqLvMin, reqLvMax);
}

// The number of levels missing to the minimum: 30 required at level 25 gives 5. At or above the
// minimum it is 0, with which ItemBuffOpInfo::getAmount keeps the full efficiency.
int32_t ItemData::CalcLevelPenalty(bool gotcha, const ItemData& data, int32_t mobLv) {
    return gotcha ? std::max(data.reqLvMin - mobLv, 0) : 0;
}

} // namespace game
