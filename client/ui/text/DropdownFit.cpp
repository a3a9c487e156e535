/*
 * Reworks the list that the base Dropdown builds, taking the row height from the model's
 * DropdownItem.
 */
#include "client/ui/text/DropdownFit.h"

#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"
#include "engine/ui/layout/LineGroup.h"

namespace game {

AUTHORED(DropdownFit, Dropdown, UseOrgSize)

SceneObject* DropdownFit::createList(SceneObject& model) {
    SceneObject* list = Dropdown::createList(model);
    if (auto* group = list->getInTree<VerticalGroup>(true)) group->spacing = -1.8f;
    Rect& rect = Rect::of(*list);
    const auto* item = model.getInTree<DropdownItem>(true);
    // Without an item there is no row height to reckon with.
    if (UseOrgSize || !item) {
        rect.setSizeDelta(Rect::of(model).sizeDelta);
        return list;
    }
    const float height = Rect::of(*item->object()).size().y * static_cast<float>(options().size());
    // Rows of 30, five options and a box of 40 give a height of 150 and a y of 190.
    rect.anchoredPosition.y = height + Rect::of(*object()).size().y;
    rect.setSize({rect.size().x, height});
    return list;
}

} // namespace game
