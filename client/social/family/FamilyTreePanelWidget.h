#pragma once

#include <functional>
#include <vector>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/social/family/FamilyTreeIcon.h"

namespace game {

// The player's families as a tree, with the wedding rings of his marriage.
class FamilyTreePanelWidget : public WidgetBase {
public:
    std::vector<Ref<FamilyTreeIcon>> icons;
    std::vector<Ref<SceneObject>> ringIcons; // shown while he is married
    Ref<ItemIconWidget> weddingRing1, weddingRing2;
    Ref<Label> ringBuffValue;

    std::function<void(FamilyTreeIcon&)> onSelectedCallback; // he has tapped a place
    Ref<FamilyTreeIcon> selected;                            // the last one, or none

    FamilyTreeIcon* findIcon(FamilyTreeIcon::RelationType relation) const; // none when the tree lacks it

    void DoInvalidate() override;
    COMPONENT

private:
    void showRings();
};

} // namespace game
