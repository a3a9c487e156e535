#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "client/app/storage/HeroDependency.h"
#include "core/generic/Enum.h"
#include "core/generic/EnumUtil.h"

namespace game {

enum class ItemKindType : int32_t;
enum class MaterialType : int32_t;

// What a player lets go of without looking at it: values by category, each the name of a member of an
// enumeration or of an item. Each of his characters has one for each purpose, saved on this device:
//
//     const auto filter = ItemFilter::saved(ItemFilter::WidgetType::AutoDestroy);
//
// ItemFilterRules tells what it takes, ItemFilterOptionWidget lets the player choose.
class ItemFilter : public ClientSaveData::IHandle {
public:
    // --- The names of all these stand in saved texts ---

    // The purpose.
    GAME_NESTED_ENUM(WidgetType, PetLevelUp, VehicleLevelUp, InventorySell, CostumeSell, PetSell, VehicleSell,
                     AutoDestroy = 10)

    // Equip, Material and, to sell, Consumable only lead to others. From Box to Quest each has the name of an
    // ItemKindType, from Additive to Leather that of a MaterialType: they hold names of such items.
    GAME_NESTED_ENUM(CategoryType, Equip, Armor, Accessory, Weapon, Consumable, Material, Pet, Vehicle, Box,
                     StrengthenStone, HPPotion, MPPotion, OptionStone, GuildRaidStone, Consumption,
                     RecoverDurable, GaurdDurable, GuildGive, TicketStore, TicketChaosDungeon, FatiguePotion,
                     UseItem, StrengthenPet, SummonPet, SummonVehicle, Praysuccess, PromoteStonePet,
                     ExpPotion, ExpPet, Rename, TempObject, WeddingRing, Quest, Additive, Plant, Jewel, Ore,
                     Fish, Cloth, Leather, CostumeKindType)

    // Of Armor, Accessory and Weapon: grades, classes that can wear it, strengthen levels, option slots.
    GAME_NESTED_ENUM(EquipType, C, Unidentified_C, B, Unidentified_B, A, Unidentified_A, S, Unidentified_S,
                     RS, Unidentified_RS, Archer, Crusader, Healer, Warrior, Wizard, Warlock, Knight, Saint,
                     Strengthen_0_5, Strengthen_6_10, Strengthen_11_15, Option_0, Option_1, Option_2,
                     Option_3, Option_4, Gunner, Assassin, SorceryKnight, Slayer, Guardian)

    GAME_NESTED_ENUM(PetVehicleType, C, B, A, S, RS, U, UR)                // grades of Pet and Vehicle
    GAME_NESTED_ENUM(PetVehicleConsumableType, Exp_1, Exp_2, Exp_3, Exp_4) // of Consumable: what pets eat

    static bool isEquip(CategoryType category) {
        return category >= CategoryType::Armor && category <= CategoryType::Weapon;
    }
    static bool isItemKind(CategoryType category) {
        return category >= CategoryType::Box && category <= CategoryType::Quest;
    }
    static bool isMaterialType(CategoryType category) {
        return category >= CategoryType::Additive && category <= CategoryType::Leather;
    }
    // None for those that no filter knows.
    static std::optional<CategoryType> categoryOf(ItemKindType kind);
    static std::optional<CategoryType> categoryOf(MaterialType type);

    // The member of exactly that name.
    template <class T>
    static std::optional<T> find(std::string_view name) {
        T value{};
        // Texts may also hold numbers, which are no names.
        const bool isName = EnumUtil<T>::TryParse(name, false, value) &&
                            EnumUtil<T>::IsValid(static_cast<int32_t>(value)) &&
                            EnumUtil<T>::ToString(value) == name;
        return isName ? std::optional(value) : std::nullopt;
    }

    // --- What is chosen ---

    using Values = std::vector<std::string>;
    std::map<CategoryType, Values> categories;

    const Values* getCheckList(CategoryType category) const; // null where there is none
    bool has(CategoryType category, std::string_view value) const;
    void set(CategoryType category, const std::string& value, bool chosen);
    bool empty() const; // it takes nothing
    void sort();        // values in the order in which players see them

    // --- What is saved. It is that of the hero who plays now; without one it is empty and stays so ---

    static ItemFilter saved(WidgetType purpose);
    void save(WidgetType purpose) const;

    std::string serialize() const override; // "Armor/C;Archer;", a line for each category
    // Leaves out what cannot be read, and what the game no longer offers.
    void deserialize(std::string_view text) override;
};

} // namespace game
