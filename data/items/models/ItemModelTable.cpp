/*
 * Decides which classes wear an item and with which parts, and reads, writes and synchronizes
 * these looks. An item has several looks, and getEquip() takes the first that a class wears. The
 * questions fetch ItemData and ChrModelTable through Data when they are asked, so both must be
 * loaded by then; otherwise nobody counts as a wearer.
 */
#include "data/items/models/ItemModelTable.h"

#include <algorithm>

#include "data/characters/looks/ChrModelTable.h"
#include "data/csv/CSVCells.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

constexpr int32_t partSlots = 9;

bool contains(const auto& list, auto value) {
    return std::ranges::find(list, value) != list.end();
}

bool hasPart(const List<EquipInfo>& equips, PartType type) {
    return std::ranges::any_of(equips, [type](const EquipInfo& part) { return part.partType == type; });
}

} // namespace

bool ItemEquipInfo::Wearable(const ChrModelData& model) const {
    const ItemData* const item = Data::GetItemData(id);
    if (!item || !contains(heroes, model.heroType)) return false;
    // A costume needs only the right hero type; anything else must match the armour type as well.
    return item->kindCategory == ItemKindCategory::Costume || contains(armors, model.armorType);
}

bool ItemEquipInfo::fits(const ChrModelData& hero) const {
    // The parts of the look, not the kind of the item, decide which rule applies. With a weapon or
    // shield part, the lists of armours and heroes are not consulted at all.
    if (!hasPart(equips, PartType::Weapon) && !hasPart(equips, PartType::Shield)) return Wearable(hero);
    const ItemData* const item = Data::GetItemData(id);
    return item && (item->weaponType2 == hero.weaponType2 || (item->isShield() && hero.needShield));
}

std::vector<RaceType> ItemEquipInfo::Races() const {
    std::vector<RaceType> races;
    const ChrModelTable* const models = Data::GetTable<ChrModelTable>();
    if (!models) return races;
    for (const ChrModelData* model : models->GetHeroModelDatas()) {
        if (fits(*model)) races.push_back(model->id);
    }
    return races;
}

bool ItemEquipInfo::isWornBy(const RaceType& race) const {
    const ChrModelTable* const models = Data::GetTable<ChrModelTable>();
    const ChrModelData* const model = models ? models->Get(race) : nullptr;
    // Races() goes through hero models only, so the test for a hero keeps both answers alike.
    return model && model->isHero() && fits(*model);
}

ApplyResult ItemEquipInfo::canApply(const RaceType& raceType, int32_t /*lv*/) const {
    // The quick question comes first, and all classes are searched only if it fails. An item worn
    // by two classes gives Err_RaceType to a third, but one without any wearer gives Success,
    // which is also the result while no ChrModelTable is loaded.
    return isWornBy(raceType) || Races().empty() ? ApplyResult::Success : ApplyResult::Err_RaceType;
}

void ItemEquipInfo::setIcon(const TexturePath& icon1, const TexturePath& icon2) {
    icon = {};
    // The first icon decides: without it the look has no icon, even if a second one is given.
    if (icon1) icon = std::pair(icon1, icon2);
}

void ItemEquipInfo::cells(CSVCells& c) {
    c.skip(1);
    c(armors);
    c(heroes);
    // Reading and writing both work on copies of the icons; only reading puts them back, through
    // setIcon().
    auto [icon1, icon2] = *icon;
    c(icon1);
    c(icon2);
    List<std::string> extraParts; // without a resource; they are written like the others
    c(extraParts);
    c.multi(equips, partSlots);
    // Writing is finished here. What follows turns the names just read into parts.
    if (!c.reading()) return;
    setIcon(icon1, icon2);
    for (const std::string& name : extraParts) {
        if (name.empty()) continue;
        EquipInfo part;
        part.partType = EnumUtil<PartType>::Parse(name, false);
        // A part with cells of its own goes before a mere name, and a repeated name counts once.
        // Mask and Glass are the same value, so either one keeps the other out.
        if (!hasPart(equips, part.partType)) equips.edit().push_back(part);
    }
}

void ItemEquipInfo::sync(ISynchronizer& s) {
    auto [icon1, icon2] = *icon;
    s.sync("icon1", icon1);
    s.sync("icon2", icon2);
    if (s.reading()) setIcon(icon1, icon2);
    s.syncenum("armors", armors);
    s.syncenum("heroes", heroes);
    s.sync("equips", equips);
    s.syncenum("id", id);
}

const List<EquipInfo>* ItemModelData::getEquip(const RaceType& raceType) const {
    for (const ItemEquipInfo& info : equipInfos) {
        // The result points into this row, so it is valid only as long as the row and its list
        // stay unchanged.
        if (info.isWornBy(raceType)) return &info.equips;
    }
    return nullptr;
}

bool ItemModelData::cells(CSVCells& c) {
    c(id);
    if (id == ItemType::None) return false;
    c.lines(equipInfos, [&](ItemEquipInfo& info) {
        // Each look carries the id of its row, because Wearable() and fits() find the ItemData by
        // it.
        info.id = id;
        info.cells(c);
        return true;
    });
    return true;
}

void ItemModelData::sync(ISynchronizer& s) {
    s.syncenum("id", id);
    s.sync("equipInfos", equipInfos);
}

} // namespace game
