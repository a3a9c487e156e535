/*
 * Shows a nation's flag, and its name where there is a label, from the nation's table row. Both
 * Set overloads and SetRoundIcon end in show and differ only in the icon they point to.
 */
#include "client/widgets/marks/NationWidget.h"

#include <utility>

#include "client/ui/windows/Window.h"
#include "data/social/NationTable.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

AUTHORED(NationWidget, WidgetBase, img, optional(selected), optional(tmp_name))

void NationWidget::show(Nationality next, TexturePath NationData::*icon) {
    nation = next;
    const auto* const table = Data::GetTable<NationTable>();
    const NationData* const row = table ? table->Get(nation) : nullptr;
    // Without a table or a row the widget hides and keeps its old picture; a later known nation
    // shows it again.
    object()->setActive(row);
    if (!row) return;
    GUIHelper::setSprite(img, row->*icon);
    if (tmp_name) tmp_name->setText(textOf("nationnames", nation));
}
void NationWidget::Set(Nationality next) {
    show(next, &NationData::icon);
}
void NationWidget::Set(const AvatarGuildSchema& card) {
    Set(Nationality{card.Nation()});
}
void NationWidget::SetRoundIcon(Nationality next) {
    show(next, &NationData::iconRound);
}

void NationWidget::SetSelected(bool isSelected) {
    EngineHelper::setActive(selected, isSelected);
}
void NationWidget::SetCallback(std::function<void(Nationality)> clicked) {
    onClick(object(), [this, clicked = std::move(clicked)] {
        // nation is read at the click, so a later Set needs no new callback.
        if (clicked) clicked(nation);
    });
}

} // namespace game
