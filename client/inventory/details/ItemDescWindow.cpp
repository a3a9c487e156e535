/*
 * Fills a small panel with the name, type, marks and abilities of one thing. Each Set takes
 * another source: a stored item, a material, a type, a row or a reward. A type is turned into its
 * row, and rows and materials share showPlain, which needs nothing but the row and a number. As
 * the panel can be filled again, Set switches parts off as well as on. AlignPosition is a step of
 * its own that places the panel by an element.
 */
#include "client/inventory/details/ItemDescWindow.h"

#include "client/inventory/details/ItemFacts.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/growth/ItemUpgradeTable.h"
#include "data/items/ItemData.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"

namespace game {

AUTHORED(ItemDescWindow, WidgetWindow, optional(icon), tmp_name, tmp_type, optional(tmp_num), tmp_reqLevel,
         tmp_equipLevel, tmp_tradable, optional(efficiency), grade, availableClasses, durabilityWidget,
         belong, damaged, ability, option)

using EngineHelper::setActive;

void ItemDescWindow::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] {
        // Called through a copy, since the action may replace onClick while it runs.
        if (const auto action = onClick) action();
    });
}

void ItemDescWindow::Set(int32_t mobLv, const std::shared_ptr<ItemSchema>& item, const RaceType& raceType) {
    const ItemData* const data = item->data();
    // Without a row nothing is touched, and the panel keeps what it showed before.
    if (!data) return;
    if (icon) {
        icon->clickable = false;
        icon->Set(item, true);
    }
    tmp_name->setText(ItemDescTool::BuildNameWithStrengthen(*item));
    tmp_type->setText(ItemDescTool::BuildType(data->id));
    setActive(tmp_num, false);
    // What setActive returns tells whether the part is on, so it is filled only when it is seen.
    if (setActive(durabilityWidget, Data::LoadedTable<ItemUpgradeTable>().HasDurability(item.get()))) {
        durabilityWidget->Set(*item);
    }
    availableClasses->Show(*data);
    if (setActive(grade, !data->isCostume())) grade->Set(data->grade, false);
    // SetItem runs first and fills the lines. Its answer then decides whether the part is seen,
    // which matters because old lines may remain when it returns false.
    setActive(ability, ability->SetItem(mobLv, *item, raceType));
    if (setActive(option, item->hasOption())) option->Set(raceType, *item);
    setActive(belong, item->belong());
    setActive(damaged, item->broken());
    ItemFacts::showLevels(tmp_reqLevel, tmp_equipLevel, *data, item->gotcha());
    ItemFacts::showEfficiency(efficiency, *data, item->gotcha(), mobLv);
    showTradable(!item->noTrade());
}

void ItemDescWindow::Set(const std::shared_ptr<MaterialSchema>& material, const RaceType& raceType) {
    const ItemData* const data = material->data();
    if (!data) return;
    showPlain(*data, material->num, raceType);
    // showPlain leaves these parts alone, so they are switched off here: an item shown earlier may
    // have left them on.
    for (Component* each : std::initializer_list<Component*>{durabilityWidget, efficiency, availableClasses,
                                                             tmp_reqLevel, tmp_equipLevel}) {
        setActive(each, false);
    }
}

void ItemDescWindow::Set(ItemType type, const RaceType& raceType) {
    if (const ItemData* const data = Data::GetItemData(type)) Set(*data, 0, raceType);
}

void ItemDescWindow::Set(const ItemData& data, int32_t num, const RaceType& raceType) {
    showPlain(data, num, raceType);
    if (setActive(tmp_reqLevel, !data.isStackable())) tmp_reqLevel->setText(data.buildReqLvText());
    if (setActive(tmp_equipLevel, data.equipLevel() > 0))
        GUIHelper::setInt(tmp_equipLevel, data.equipLevel());
}

// Shows an item by its row alone, as it is when it is new.
void ItemDescWindow::showPlain(const ItemData& data, int32_t num, const RaceType& raceType) {
    if (icon) {
        icon->clickable = false;
        icon->Set(data.id, num, false);
    }
    tmp_name->setText(ItemDescTool::BuildName(data.id, true));
    tmp_type->setText(ItemDescTool::BuildType(data.id));
    if (setActive(tmp_num, num > 0)) GUIHelper::setCount(tmp_num, num);
    setActive(ability, ability->SetItem(data.id, raceType));
    setActive(option, false);
    setActive(grade, false);
    setActive(belong, false);
    setActive(damaged, false);
    showTradable(!data.GetFlag(ItemFlag::NoTrade));
}

void ItemDescWindow::Set(RewardType type, int32_t num) {
    // A reward comes without a row, so the parts that are filled from one are switched off.
    for (Component* each : std::initializer_list<Component*>{ability, option, grade, tmp_reqLevel,
                                                             tmp_equipLevel, availableClasses, tmp_num}) {
        setActive(each, false);
    }
    setActive(belong, false);
    setActive(damaged, false);
    tmp_name->setText(textOf("storenames", "NpcShop3_10"));
    tmp_type->setText(textOf("pointnames", "warppoint"));
    showTradable(false);
    if (setActive(icon, true)) icon->SetPoint(type, num);
}

void ItemDescWindow::showTradable(bool tradable) {
    tmp_tradable->setText(textOf("itemstatus", tradable ? "tradable" : "nottradable"));
}

void ItemDescWindow::AlignPosition(const Rect& anchor) {
    const Vector2 finger = Input::pointer();
    const float middleX = static_cast<float>(Screen::width()) / 2,
                middleY = static_cast<float>(Screen::height()) / 2;
    SceneObject* const panel = object()->children().front();
    Rect& placed = Rect::of(*panel);
    // The shifts below count from the anchor's own place, so this has to come first.
    panel->setPosition(anchor.object()->position());
    const Vector2 own = placed.size(), its = anchor.size();
    // With centred pivots, a panel 400 wide at an anchor 100 wide moves by 150: to the left when
    // the finger is right of the middle, which lines up the right edges, and otherwise to the
    // right, which lines up the left ones.
    placed.anchoredPosition.x += (finger.x > middleX ? its.x - own.x : own.x - its.x) / 2;
    // Half of both heights together, 200 for 300 and 100, makes the edges meet, so that the panel
    // doesn't cover the anchor.
    placed.anchoredPosition.y += (finger.y < middleY ? own.y + its.y : -own.y - its.y) / 2;
}

} // namespace game
