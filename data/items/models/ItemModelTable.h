#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "core/values/RaceType.h"
#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/DataTable.h"
#include "data/items/ApplyResult.h"
#include "data/items/ArmorType.h"
#include "data/items/HeroType.h"
#include "data/items/ItemType.h"
#include "data/items/models/EquipInfo.h"

namespace game {

class ChrModelData;

// How an item looks on some of the classes that wear it, and which they are. Weapons and shields go by the
// weapons of a class, all else by its kinds of armour and body.
class ItemEquipInfo {
public:
    ItemType id = ItemType::None;
    Maybe<std::pair<TexturePath, TexturePath>> icon; // the second may be none
    List<ArmorType> armors;
    List<HeroType> heroes;
    List<EquipInfo> equips;

    // The classes that wear it, in the order of ChrModelTable.
    std::vector<RaceType> Races() const;
    // The same question for one class, which is much quicker.
    bool isWornBy(const RaceType& race) const;
    // Whether the body of a class fits, for what is neither weapon nor shield.
    bool Wearable(const ChrModelData& model) const;
    // What nobody wears is open to all.
    ApplyResult canApply(const RaceType& raceType, int32_t lv) const;

    void cells(CSVCells& c);
    void sync(ISynchronizer& s);

private:
    bool fits(const ChrModelData& hero) const;
    void setIcon(const TexturePath& icon1, const TexturePath& icon2);
};

class ItemModelData : public CSVTableDataMultiLine, public IData<ItemType> {
public:
    ItemType id = ItemType::None;
    List<ItemEquipInfo> equipInfos;

    // The parts that a class wears, or null.
    const List<EquipInfo>* getEquip(const RaceType& raceType) const;

    ItemType GetId() const override { return id; }
    void SetId(ItemType value) override { id = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class ItemModelTable : public DataTable<ItemModelData, ItemType> {};

} // namespace game
