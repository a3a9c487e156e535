/*
 * Fills the cell of one day in an event: its reward's icon, its number, and the look that fits its
 * state. initListItemByTable first colours the cell by the attendance table and then hands over to
 * initListItem, which does the rest. A click only passes the day on to the callback; asking for
 * the reward is up to the caller.
 */
#include "client/events/attendance/EventDataRewardListItem.h"

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/social/MailDescTool.h"
#include "client/texts/ItemDescTool.h"
#include "client/texts/PetDescTool.h"
#include "client/texts/VehicleDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/events/AttendanceTable.h"
#include "data/events/EventDataInfo.h"
#include "data/events/EventRewardItemUnit.h"
#include "records/mail/MailRewardItem.h"

namespace game {

AUTHORED(EventDataRewardListItem, WidgetBase, icon, tmp_day, optional(tmpItemName), Btn_Reward, selected,
         disabled, optional(fxReceive), imgSpecialChangeBgs)

std::string EventDataRewardListItem::nameOf(const MailRewardItem& thing) {
    if (thing.type == MailRewardItemTypeText::Point) return textOf("itemnames", thing.getItemType());
    if (thing.type == MailRewardItemTypeText::Pet) return PetDescTool::buildName(thing.id);
    if (thing.type == MailRewardItemTypeText::Vehicle) return VehicleDescTool::buildName(thing.id);
    return ItemDescTool::BuildName(thing.getItemType());
}

void EventDataRewardListItem::initListItem(const Data& data, std::function<void(int32_t)> callback) {
    // Both the unit and the item in it may be absent. The cell is then hidden, and its old
    // contents stay untouched.
    const MailRewardItem* const thing = data.reward ? data.reward->rewardItem.get() : nullptr;
    EngineHelper::setActive(this, thing != nullptr);
    if (!thing) return;
    MailRewardItemDescTool::SetIcon(*thing, icon);
    GUIHelper::setText(tmp_day, textOf("eventdata", "day", {data.day}));
    GUIHelper::setText(tmpItemName, nameOf(*thing));
    const bool canTake = data.state == EventDataRewardState::CanReceive;
    // Due covers days that can be taken and days that were. The button is there for both but can
    // be pressed only for the first, while days still to come show the item's name.
    const bool isDue = data.state != EventDataRewardState::NotAvail;
    EngineHelper::setActive(selected, data.isToday);
    GUIHelper::SetActiveAndInteractable(Btn_Reward, isDue, canTake);
    EngineHelper::setActive(tmpItemName, !isDue);
    EngineHelper::setActive(fxReceive, canTake);
    EngineHelper::setActive(disabled, data.state == EventDataRewardState::Received);
    // Keeps its own copy of the day, because data may be a local of the caller and gone by the
    // time of the click.
    onClick(Btn_Reward, [day = data.day, callback = std::move(callback)] { callback(day); });
}

void EventDataRewardListItem::initListItemByTable(const Data& data, std::function<void(int32_t)> callback,
                                                  const EventDataInfo& event) {
    // Written with game:: because the plain name Data means this class's own struct here. A month
    // or day that the table does not know counts as a normal one.
    const AttendanceData* const month = game::Data::AttendanceTable()->Get(event.checkValue);
    const AttendanceRewardStep* const step = month ? month->GetDayInfo(data.day) : nullptr;
    const bool isSpecial = step && step->isSpecial;
    for (const auto& each : imgSpecialChangeBgs) {
        // Sets the colour in both cases, so a cell filled again does not keep the special one.
        if (each) each->color = isSpecial ? SPECIAL_COLOR : NORMAL_COLOR;
    }
    initListItem(data, std::move(callback));
}

} // namespace game
