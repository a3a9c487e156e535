/*
 * Lets a game master set flags, strengthening, tier, option slots and count for an item and
 * requests it from the server. onCreate sets the ranges and captions once. Show must come before
 * OnConfirm, as it stores the item and fits the controls to its kind. OnConfirm reads the
 * controls, hidden ones included, into one request.
 */
#include "client/tools/console/ItemCheatPad.h"

#include <algorithm>
#include <array>
#include <utility>

#include "client/net/NetMsgExtension.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/sliders/OptionSlider.h"
#include "client/ui/tabs/TabMenu.h"
#include "data/framework/Data.h"
#include "data/growth/ItemStrengthenTable.h"
#include "data/growth/ItemTierTable.h"
#include "data/items/ItemData.h"
#include "data/items/ItemFlag.h"
#include "engine/templates/Authored.h"
#include "messages/inventory/ItemCheats.h"

namespace game {

AUTHORED(ItemCheatPad, Component, Damaged, Belong, InitialCostume, NoSell, NoTrade, NoImprint, Gotcha,
         NoWrapping, NoStorage, Unidentified, strengthen, tier, optionSlotNum, count, Btn_Confirm, title)

static std::array<std::pair<TabMenu*, ItemFlag>, 10> flagsOf(const ItemCheatPad& pad) {
    // The one place that pairs a toggle with its flag. Both the captions and the request are made
    // from it, so a new flag needs a row here and a larger array size.
    return {{{pad.Damaged, ItemFlag::Broken},
             {pad.Belong, ItemFlag::Belong},
             {pad.InitialCostume, ItemFlag::InitialCostume},
             {pad.NoSell, ItemFlag::NoSell},
             {pad.NoTrade, ItemFlag::NoTrade},
             {pad.NoImprint, ItemFlag::NoImprint},
             {pad.Gotcha, ItemFlag::Gotcha},
             {pad.NoWrapping, ItemFlag::NoWrapping},
             {pad.NoStorage, ItemFlag::NoStorage},
             {pad.Unidentified, ItemFlag::Unidentified}}};
}

static void tellValue(const OptionSlider& slider) {
    GUIHelper::setText(slider.tmp_label, format("{0} : {1}", slider.object()->name, slider.value()));
}

void ItemCheatPad::onCreate() {
    for (const auto& [toggle, flag] : flagsOf(*this)) toggle->setText(toggle->object()->name);
    strengthen->setRange(0, ItemStrengthenTable::MaxStrengthen);
    // Starting from 0 keeps the range valid, 0 to 0, even if the table has no rows.
    int32_t highest = 0;
    for (const ItemTierData* each : Data::ItemTierTable()->GetAll()) highest = std::max(highest, each->tier);
    tier->setRange(0, highest);
    optionSlotNum->setRange(1, 4);
    count->setRange(1, 100);
    for (OptionSlider* const each : {strengthen.get(), tier.get(), optionSlotNum.get(), count.get()}) {
        // The pointer is captured by value, since the loop variable is gone when the slider moves.
        each->onValueChanged = [each](int64_t) { tellValue(*each); };
        // Writes the first label, before any change has called the handler.
        tellValue(*each);
    }
    GUIHelper::AddButtonHandler(Btn_Confirm, [this] { OnConfirm(); });
}

void ItemCheatPad::Show(const ItemData& item) {
    object()->setActive(true);
    // Gear shows every control. A costume loses this first group and keeps the second; other items
    // keep neither, just the count.
    const bool isGear = item.isEquip() || item.isAccessory();
    for (Component* const each :
         std::initializer_list<Component*>{Damaged, Gotcha, Unidentified, strengthen, tier, optionSlotNum}) {
        each->object()->setActive(isGear);
    }
    for (const Ref<TabMenu>& each :
         {Belong, InitialCostume, NoWrapping, NoStorage, NoSell, NoTrade, NoImprint}) {
        each->object()->setActive(isGear || item.isCostume());
    }
    // Otherwise a count of 50 chosen for a stackable item would be carried over to a sword.
    if (!item.isStackable()) count->setValue(1);
    GUIHelper::setText(title, ItemDescTool::BuildName(item.id, true));
    // Only the address is kept, so the item must live until the choice is confirmed.
    item_ = &item;
}

void ItemCheatPad::OnConfirm() {
    NetMsg::CheatItem request;
    request.type = item_->id;
    request.count = static_cast<int32_t>(count->value());
    request.strengthen = static_cast<uint8_t>(strengthen->value());
    request.tier = static_cast<uint8_t>(tier->value());
    // The slider runs from 1 to 4 and the enum's values from 0, so 1 is sent as 0 and 4 as 3.
    request.optionSlotNum = static_cast<OptionSlotNum>(optionSlotNum->value() - 1);
    for (const auto& [toggle, flag] : flagsOf(*this)) {
        // Each selected toggle adds its own bits and leaves those of the others.
        if (toggle->selected()) request.itemFlag |= static_cast<int32_t>(flag);
    }
    // The shortcut slots are redrawn when the result arrives, while the pad closes at once without
    // waiting for it.
    NetMsgExtension::Request(request,
                             [](const NetMsg::CheatItem::Result&) { ShortcutSlotDataMgr::refreshSlotUI(); });
    object()->setActive(false);
}

} // namespace game
