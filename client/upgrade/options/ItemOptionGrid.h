#pragma once

#include <cstdint>

#include "client/ui/lists/SmartGrid.h"
#include "core/values/RaceType.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

class ItemSchemaBase;

// An option of an item: what it adds to an ability.
class ItemOptionElem : public Component {
public:
    Ref<Image> icon;
    Ref<Label> tmp_type, tmp_val;

    void Set(const RaceType& raceType, int32_t option); // by its id
    COMPONENT
};

// Those that an item has. How an ability is called depends on who would wear it.
class ItemOptionGrid : public Component {
public:
    Ref<SmartGrid> grid;

    void Set(const RaceType& raceType, const ItemSchemaBase& item);
    COMPONENT
};

} // namespace game
