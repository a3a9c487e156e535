#pragma once

#include <cstdint>

#include "client/inventory/filter/ItemFilter.h"

namespace game {

class ItemData;
class ItemSchema;
enum class BaseAbilityClassType : int32_t;

// The grades, classes, strengthen levels and numbers of option slots that a player has chosen for one kind of
// equipment. A filter takes what has one of each.
class EquipChoice {
public:
    using EquipType = ItemFilter::EquipType;

    EquipChoice() = default;
    explicit EquipChoice(const ItemFilter::Values* names); // null for none

    bool empty() const { return values_ == 0; }
    bool has(EquipType value) const { return (values_ >> static_cast<int32_t>(value) & 1) != 0; }

    bool GradeCheck(const ItemSchema& item) const;      // up to RS; nobody can choose better ones
    bool ClassCheck(const ItemData& data) const;        // holds for what all can wear
    bool OptionCheck(const ItemSchema& item) const;     // the slots that it has, empty ones too
    bool StrengthenCheck(const ItemSchema& item) const; // never above +15

    // The value of a class that players can be; none for another class.
    static std::optional<EquipType> valueOf(BaseAbilityClassType type);

private:
    uint32_t values_ = 0; // a bit for each EquipType
};

// What a filter lets through, for each kind of equipment.
struct EquipChoices {
    EquipChoice armor, accessory, weapon;

    EquipChoices() = default;
    explicit EquipChoices(const ItemFilter& filter);

    bool empty() const { return armor.empty() && accessory.empty() && weapon.empty(); }
    const EquipChoice& of(const ItemData& data) const; // an empty one for what is no equipment
};

} // namespace game
