#pragma once

#include <bitset>
#include <cstdint>
#include <functional>
#include <vector>

#include "client/ui/lists/SmartGrid.h"
#include "data/abilities/BaseAbilityClassType.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

class Button;
class ChrData;
class ItemData;

// The classes for which recipes are listed: a cell for all of them, then one for each. Several recipe lists
// have such a panel.
class FilterGridData : public SmartGrid::IDataProvider {
public:
    // Some classes, as bits.
    using Classes = std::bitset<256>;

    const Ref<SmartGrid> filterGrid; // that shows it; may be none
    const std::vector<const ChrData*> chrDatas;

    explicit FilterGridData(SmartGrid* filterGrid); // with all classes

    void InitFilter(); // all classes
    void SelectType(BaseAbilityClassType classType);
    void toggle(BaseAbilityClassType classType);
    bool isAll() const;
    // One that nobody plays is let through with all others only.
    bool GetClassTypeIsActive(BaseAbilityClassType classType) const;
    // The cell of a class in the grid, 0 for none.
    int32_t GetClassTypeGridIndex(BaseAbilityClassType classType) const;

    // The classes that wear an item; none of them when everybody may use it.
    static Classes wearers(const ItemData& item);
    bool letsThrough(const Classes& wearers) const;
    bool letsThrough(const ItemData* item) const; // false for none

    int32_t count() const override { return static_cast<int32_t>(chrDatas.size()) + 1; }
    void Set(int32_t idx, SceneObject& obj, bool force) override;

private:
    void refresh();

    Classes on_;
};

// A class in that grid.
class ItemCraftFilterElement : public Component {
public:
    Ref<SceneObject> objCheck; // while the class is let through
    Ref<Label> tmpTitle;
    Ref<Image> icon;
    COMPONENT
};

// Makes the filter's panel fold: the button opens it, the back key and a click on what is around it close it.
void bindFilter(Button* opener, SceneObject* panel, SceneObject* around, std::function<void()> closed);

} // namespace game
