#pragma once

#include <cstdint>
#include <vector>

#include "client/ui/lists/SmartGrid.h"
#include "client/ui/lists/SmartGridEx.h"
#include "core/values/Amount.h"
#include "data/abilities/MonsterAbilityType.h"
#include "engine/ui/Label.h"

namespace game {

class FamilyData;
class ItemData;
class ItemOptionListData;
class ItemSchemaBase;
class PetAbilityUnit;
class PetData;
class RaceType;
class VehicleData;
enum class ItemType : int32_t;

// What a thing does for whoever wears, uses or leads it, a line for each ability.
class ItemAbilityWidget : public Component {
public:
    struct AbilityData {
        MonsterAbilityType abilType = MonsterAbilityType::None;
        Amount::Type amountType = Amount::Type::POINT;
        float amountValBase = 0; // without strengthening
        float amountVal = 0;
        float nextVal = 0;  // with one level more
        float duration = 0; // in seconds; above 0 the line tells only how long the others last
    };

    Ref<SmartGrid> grid;
    bool includeNextStr = false; // also what only the next strengthen level gives

    // For a character of level mobLv. False when there is nothing to tell; then old lines may still be there.
    bool SetItem(int32_t mobLv, const ItemSchemaBase& item, const RaceType& raceType);
    bool SetItem(ItemType type, const RaceType& raceType); // a plain one

    // At their highest level. One without abilities changes nothing.
    void SetPet(const RaceType& raceType, const PetData& petData);
    void SetVehicle(const RaceType& raceType, const VehicleData& vehicleData);
    COMPONENT

private:
    using Lines = std::vector<AbilityData>;

    Lines linesOf(int32_t mobLv, const ItemSchemaBase& item, const ItemData& data) const;
    void DoSetBuffItem(const ItemSchemaBase& item, const RaceType& raceType, int32_t itemSkill);
    bool DoSetOptionStone(const ItemSchemaBase& item, const RaceType& raceType);
    void DoSetFamily(const ItemSchemaBase& item, const RaceType& raceType);
    void show(const Lines& lines, const ItemSchemaBase& item, const RaceType& raceType);
    void showCompanion(const RaceType& raceType, const PetAbilityUnit* unit);
};

// A line of ItemAbilityWidget.
class ItemAbilityWidgetElem : public Component, public SmartGridEx::ILayoutItem {
public:
    Ref<Label> tmp_type, tmp_val;
    Ref<Label> tmp_nextval; // how much more the next level gives; may be absent
    bool finalOnly = false; // without what it is made of

    using Options = std::vector<const ItemOptionListData*>;
    // Where options are given it shows the span of what they may come to.
    void Set(const ItemAbilityWidget::AbilityData& abilData, bool unidentified, bool damaged,
             const RaceType& raceType, const Options& datalist = {});

    Vector2 getLayoutSize(const std::any& data) override;
    COMPONENT

private:
    void SetDuration(float duration);
    void SetAbility(const ItemAbilityWidget::AbilityData& abilData, const RaceType& raceType,
                    const Options& datalist);
};

} // namespace game
