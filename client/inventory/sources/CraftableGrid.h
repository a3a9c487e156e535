#pragma once

#include <functional>
#include <vector>

#include "client/ui/lists/SmartGrid.h"
#include "client/upgrade/craft/CraftIconWidget.h"
#include "engine/ui/Label.h"

namespace game {

// What can be crafted from a material. Hidden when there is nothing.
class CraftableGrid : public Component {
public:
    Ref<Label> tmp_count;
    Ref<SmartGrid> grid;

    void Set(ItemType material, const std::function<void(ItemType crafted)>& onclick);
    void OnClickCraftableAll() { grid->setPos(0); } // back to the first one
    COMPONENT
};

// What can be crafted from a material: the first few, and how many there are more.
class CraftableWidget : public Component {
public:
    std::vector<Ref<CraftIconWidget>> craftables;
    Ref<Label> tmp_noShowCount;        // this and the others may be absent
    Ref<SmartGrid> grid;               // all of them,
    Ref<SceneObject> objCraftablesAll; // on a panel of their own

    void Set(ItemType material, const std::function<void(ItemType crafted)>& onclick);
    void OnClickCraftableAll();
    COMPONENT
};

} // namespace game
