/*
 * Shows the running dice rolls as rows and hides itself when there are none. It reads the list
 * once when created and then follows diceListChanged. A row's button only sends the request; the
 * row changes with the manager's next event.
 */
#include "client/modes/dice/DiceListWidget.h"

#include "client/inventory/rewards/RewardWidget.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(DiceListWidget, Component, rows<DiceListItem>(grid))
AUTHORED(DiceListItem, Component, reward, tmp_highestName, tmp_highestDice, tmp_myDice, remainTime, Btn_Roll)

void DiceListWidget::onCreate() {
    listen(DiceManager::diceListChanged, [this](const DiceManager::Dices& dices) { OnListChanged(dices); });
    // The event tells only of later changes, so rolls already running are fetched here. Without a
    // manager the list is empty and the widget hides.
    OnListChanged(DiceManager::Instance ? DiceManager::Instance->dices() : DiceManager::Dices());
}

void DiceListWidget::OnListChanged(const DiceManager::Dices& dices) {
    object()->setActive(!dices.empty());
    grid->SetData<DiceListItem>(
        dices, [](const Dice& dice, DiceListItem& row) { row.Set(dice); }, true);
}

void DiceListItem::Set(const Dice& dice) {
    RewardWidget::Set(dice.reward.get(), reward, nullptr, nullptr);
    const bool isOpen = dice.highestName.empty();
    tmp_highestName->setText(isOpen ? "-" : dice.highestName);
    tmp_highestDice->setText(isOpen ? "" : toText(dice.highestDice));
    Btn_Roll->object()->setActive(dice.myDice < 1);
    tmp_myDice->object()->setActive(dice.myDice > 0);
    tmp_myDice->setText(toText(dice.myDice));
    UITimeUpdater::SetRemainTimePlane(remainTime, dice.endTime, false, "!!!!!");
    // The id is copied because dice refers into the manager's list, which may have changed by the
    // time of the click.
    onClick(Btn_Roll, [id = dice.id] { DiceManager::SendRollReq(id); });
}

} // namespace game
