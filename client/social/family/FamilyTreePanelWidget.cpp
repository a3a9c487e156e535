/*
 * Shows the whole family tree and the wedding rings. Each refresh hands the icons their callback
 * again, marks the selected one and then updates the rings. A tap stores the icon in selected,
 * asks for a refresh and tells the owner of the panel.
 */
#include "client/social/family/FamilyTreePanelWidget.h"

#include "client/net/stores/FamilyList.h"
#include "client/ui/windows/Window.h"
#include "data/social/FamilyTable.h"

namespace game {

AUTHORED(FamilyTreePanelWidget, WidgetBase, icons, ringIcons, weddingRing1, weddingRing2, ringBuffValue)

FamilyTreeIcon* FamilyTreePanelWidget::findIcon(FamilyTreeIcon::RelationType relation) const {
    const auto found = std::ranges::find(icons, relation, [](const auto& icon) { return icon->id; });
    // Null if no icon has that relation, so callers must check.
    return found == icons.end() ? nullptr : found->get();
}

void FamilyTreePanelWidget::DoInvalidate() {
    if (!Session::getTeamInfo()) return;
    for (const auto& each : icons) {
        each->Set([this](FamilyTreeIcon& tapped) {
            // Stored before the refresh and the outer callback, so both find the new selection.
            selected = &tapped;
            Invalidate();
            if (onSelectedCallback) onSelectedCallback(tapped);
        });
        each->SetSelected(each == selected);
    }
    showRings();
}

void FamilyTreePanelWidget::showRings() {
    const FamilyList& family = *Session::instance()->familyList;
    const bool married = family.isMarried(Session::teamId());
    for (const auto& mark : ringIcons) mark->setActive(married);
    const int32_t ring = family.GetWeddingRing();
    for (const auto& icon : {weddingRing1, weddingRing2}) {
        icon->object()->setActive(married);
        // The icon gets a ring only while it is visible, as an unmarried player has none to show.
        if (married) icon->Set(ItemType{ring}, 1, false);
    }
    // The ring's item type also serves as its row id in FamilyTable. Without such a row the text
    // is "---".
    ringBuffValue->setText(FamilyTreeIcon::BuildFamilyBufText(Data::LoadedTable<FamilyTable>().Get(ring)));
}

} // namespace game
