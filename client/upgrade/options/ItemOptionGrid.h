#pragma once

#include <cstdint>
#include <vector>

#include "client/ui/lists/SmartGrid.h"
#include "core/values/RaceType.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

class ItemSchemaBase;

// An option of an item: what it adds to an ability.
class ItemOptionElem : public Component {
public:
    Ref<Image> icon;
    Ref<Label> tmp_type, tmp_val;
    // These may be absent: what lights up a new one, and what stands in a free slot.
    Ref<SceneObject> eff, empty;
    Ref<Button> deleteBtn;

    void Set(const RaceType& raceType, int32_t option); // by its id
    void Clear();
    void SetEnableEff(bool on);
    int32_t opt() const { return option_; } // 0 after Clear
    COMPONENT

private:
    int32_t option_ = 0;
};

// The slots for options of an item, also free ones.
class ItemOptionWidget : public Component {
public:
    std::vector<Ref<ItemOptionElem>> options; // by slot
    bool showEmptySlot = true;

    void Set(const RaceType& raceType, const ItemSchemaBase& item);
    void ClearEffect();
    COMPONENT
};

// The options that an item has. How an ability is called depends on who would wear it.
class ItemOptionGrid : public Component {
public:
    Ref<SmartGrid> grid;

    void Set(const RaceType& raceType, const ItemSchemaBase& item);
    COMPONENT
};

} // namespace game
