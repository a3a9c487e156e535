#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/values/Amount.h"
#include "core/values/RaceType.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/IData.h"
#include "data/items/GradeType.h"
#include "data/items/ItemBuffOpInfo.h"
#include "data/items/ItemFlag.h"
#include "data/items/ItemKindCategory.h"
#include "data/items/ItemKindType.h"
#include "data/items/ItemSlotType.h"
#include "data/items/ItemType.h"
#include "data/items/StrengthenType.h"
#include "data/items/WeaponType2.h"
#include "data/rewards/RewardType.h"

namespace game {

class ChrData;
class EquipInfo;
class ItemEquipInfo;
class ItemModelData;
class MersenneTwister;
enum class ApplyResult : int32_t;

// What all items of one type have in common: a row of ItemTable.
class ItemData : public CSVTableData, public IData<ItemType> {
public:
    static constexpr int32_t TempMaxLevel = 1000;
    // What the names of items end with that are sold in shops or crafted, longest first.
    static constexpr std::array<std::string_view, 7> postfixList = {
        "_notrade_shop", "_event_shop_2", "_event_shop", "_notrade", "_craft", "_shop2", "_shop"};

    ItemType id = ItemType::None;
    Text strId;                        // the name of the id
    bool disabled = false;             // left out wherever items are chosen
    ItemType modelId = ItemType::None; // the item whose model it shows, None for its own
    GradeType grade = GradeType::None;
    int32_t shortcutType = 0; // the group of quick slots that take it, 0 for none
    ItemKindCategory kindCategory = ItemKindCategory::Equippment;
    ItemKindType kindType = ItemKindType::Equip;
    List<StrengthenType> strengthenTypes; // of a strengthen stone: the equipment that it serves
    List<std::string> groups;             // rewards and stores name items by these
    // The item that this one is a grade variant of. None or its own id when it is no variant.
    ItemType representativeId = ItemType::None;
    int32_t rank = 0; // 0 for none
    Text rewardId;    // the RewardTable row that a box gives
    int32_t rewardCountMin = 0;
    int32_t rewardCountMax = 0;
    ItemSlotType slot = ItemSlotType::None;
    WeaponType2 weaponType2 = WeaponType2::None;
    std::vector<ItemBuffOpInfo> buffs;
    RewardType sellPriceType = RewardType::Gold;
    int32_t sellPrice = 0;          // 0 when it cannot be sold
    Amount exp = Amount::ZeroPoint; // the strength of its effect: what it means depends on the kind
    int32_t reqLvMin = 0;           // the levels of characters that may use it
    int32_t reqLvMax = 0;
    int32_t level = 0;
    int32_t itemSkill = 0; // the ItemSkillTable row that its use starts, 0 or less for none
    float numRestoreStone = 0;
    int32_t flag = 0;                         // ItemFlag bits of all items of this type
    GradeType abilityGrade = GradeType::None; // see GetAbilityGrade

    // Of an item with grade variants: itself and them, the best grade first. ItemTable fills it.
    std::vector<const ItemData*> subGrades;

    ItemType GetId() const override { return id; }
    void SetId(ItemType value) override { id = value; }
    int32_t GetIdNum() const { return static_cast<int32_t>(id); }
    std::string ToString() const;

    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
    bool checkError() const override;

    bool isEquip() const { return kindCategory == ItemKindCategory::Equippment; }
    bool isCostume() const { return kindType == ItemKindType::Costume; }
    bool isTempObject() const { return kindType == ItemKindType::TempObject; }
    bool isMaterial() const { return kindCategory == ItemKindCategory::Material; }
    bool isConsumption() const { return kindCategory == ItemKindCategory::Consumption; }
    bool isStackable() const { return isConsumption() || isMaterial(); }
    bool isWeapon() const;
    bool isShield() const;
    bool isCloth() const; // a shield counts as well
    bool isAccessory() const;
    bool isCashAccessory() const;
    bool isCraft() const { return GetPostfix() == "_craft"; }
    bool HasOptionSlot() const { return isEquip() && !isCashAccessory(); }

    bool isShortcutAble() const { return shortcutType != 0; }
    bool isAutoAble() const; // a quick slot can use it by itself
    bool canUse() const;
    bool canUsePotion() const;
    bool canDonateToGuild() const { return kindType == ItemKindType::GuildRaidStone; }

    // The item whose model it shows, and that model; null for none.
    ItemType GetModelId() const { return modelId == ItemType::None ? id : modelId; }
    const ItemModelData* model() const;
    // The looks that its model has, absent without a model.
    const List<ItemEquipInfo>& equipInfos() const;
    // The parts that a class wears, or null.
    const List<EquipInfo>* getEquip(const RaceType& raceType) const;
    bool ExistArmorType() const; // its model is for some kinds of armour only

    // Whether characters of a class can wear it. Nobody wears what stacks. A class without a row wears
    // nothing that goes by class.
    ApplyResult canApplyByRace(const ChrData& chrData) const;
    ApplyResult canApplyByRace(const RaceType& race) const;
    // The same for a level as well, which does not matter for lottery items.
    ApplyResult canApply(const RaceType& raceType, int32_t level, bool isGotcha) const;
    // Success or Err_NeedMoreLevel, also for a level that is too high.
    ApplyResult canAbleLevel(int32_t level) const;
    // The classes of players that its model is made for; absent without a model.
    List<RaceType> getAvailableRaces() const;
    // The same as MonsterRaceTypeUtil::GetHeroFlag bits; all bits for accessories and what stacks.
    uint32_t getAvailableRacesFlag() const;

    // The item's level, 0 for what is no equipment.
    int32_t equipLevel() const { return isEquip() ? level : 0; }

    bool GetFlag(ItemFlag f) const { return (flag & static_cast<int32_t>(f)) > 0; }
    void SetFlag(ItemFlag f, bool val);

    // Items that differ only in how they are got and in grade share their origin: the name without the
    // postfix of the shop and without the grade. "Belt023_S_notrade_shop" is Belt023 with "_notrade_shop".
    std::string_view GetOriginId() const;
    std::string_view GetPostfix() const;

    // The families of equipment whose stones strengthen this item; a single None for an item that has none.
    std::vector<StrengthenType> GetStrengthenType() const;
    bool IsValidStrengthenStone(const ItemData* strengthenStone) const;

    // Adds a grade variant of this item.
    void AddSubGrades(const ItemData& data);
    // Itself or the variant of exactly that grade, or null.
    const ItemData* GetSubGrade(GradeType gradeType) const;
    // The best one whose grade is not above that; itself when there is none.
    const ItemData* GetSubGradeFloor(GradeType gradeType) const;
    bool IsSubgrade(ItemType itemType) const;
    // Draws one by the chances that ItemRankProbTable has under that id, with all of them times `multiple`.
    const ItemData* PickSubGrade(std::string_view probId, MersenneTwister& random, float multiple) const;

    // Whether there is a text about the levels that may use it, and the text.
    bool NeedReqLvText() const { return reqLvMin > 0 || reqLvMax < TempMaxLevel; }
    std::string buildReqLvText() const;

    // The grade by which its abilities grow: its own grade unless the table names another.
    GradeType GetAbilityGrade() const { return abilityGrade == GradeType::None ? grade : abilityGrade; }

    // How many levels a character is short of using a lottery item. 0 for other items, which it cannot use.
    static int32_t CalcLevelPenalty(bool gotcha, const ItemData& data, int32_t mobLv);
};

} // namespace game
