/*
 * Lists the classes of players and tells for each whether it can wear a given thing. Show makes
 * the window at first use, keeps it in instance_ for later calls, opens it through the modal and
 * then has DoShow fill the rows. From then on onLateFrame puts it back at the button it was opened
 * from and shifts it into the screen, so it follows a button that moves.
 */
#include "client/inventory/details/ItemAvailableClassesDetailWindow.h"

#include <algorithm>

#include "client/ui/windows/Modal.h"
#include "client/ui/windows/Window.h"
#include "data/characters/ChrTable.h"
#include "data/items/ItemData.h"
#include "engine/device/Screen.h"

namespace game {

AUTHORED(ItemAvailableClassesDetailWindow, Component, rows<ItemAvailableClassesDetailElem>(smartGrid))
AUTHORED(ItemAvailableClassesDetailElem, Component, classWidget, tmp_available)

void ItemAvailableClassesDetailWindow::Show(SceneObject& button, const ItemData& itemData) {
    if (!instance_) {
        instance_ =
            Templates::make<ItemAvailableClassesDetailWindow>("Ui/ItemAvailableClassesDetailWindow", &button);
    }
    Modal* const modal = Modal::instance();
    if (!instance_ || !modal) return;
    instance_->button_ = &button;
    modal->Show(*instance_->object(), &button, {}, true);
    instance_->DoShow(itemData);
}

// Follows its button, and keeps the whole list on the screen.
void ItemAvailableClassesDetailWindow::onLateFrame() {
    if (!button_) return;
    object()->setPosition(button_->position());
    const Rect& place = Rect::of(*object());
    const Vector2 low = place.min(), high = place.max();
    // How far to move a span so that it lies within 0 to end. With end 1080, a span of 900 to 1100
    // gives -20 and one of -30 to 170 gives 30. One longer than the screen, 100 to 1300, gives
    // -100: its low edge wins.
    const auto inside = [](float from, float to, float end) {
        return std::max(-from, std::min(0.0f, end - to));
    };
    const Vector3 move(inside(low.x, high.x, static_cast<float>(Screen::width())),
                       inside(low.y, high.y, static_cast<float>(Screen::height())), 0);
    object()->setPosition(object()->position() + move);
}

void ItemAvailableClassesDetailWindow::DoShow(const ItemData& itemData) {
    const std::vector<RaceType> races = *itemData.getAvailableRaces();
    // An empty race list alone doesn't free a thing: armor or a weapon without races is shown as
    // wearable by nobody.
    const bool isFree = itemData.equipInfos().empty() ||
                        (races.empty() && !itemData.ExistArmorType() && !itemData.isWeapon());
    const auto classes = Data::LoadedTable<ChrTable>().GetAllChrs(Session::IsManager());
    smartGrid->SetData<ItemAvailableClassesDetailElem>(
        classes, [races, isFree](const ChrData* chr, ItemAvailableClassesDetailElem& row) {
            row.Set(chr->id, isFree || std::ranges::find(races, chr->id) != races.end());
        });
}

void ItemAvailableClassesDetailElem::Set(const RaceType& raceType, bool available) {
    classWidget->Set(raceType);
    tmp_available->setText(textOf("etcmsg", available ? "equipable" : "unequipable"));
    tmp_available->color = available ? color_available : color_notavailable;
}

} // namespace game
