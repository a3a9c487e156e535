#pragma once

#include "client/modes/dice/DiceManager.h"
#include "client/ui/windows/Parts.h"

namespace game {

// What is rolled for now, beside the battle. There is nothing to see without any.
class DiceListWidget : public Component {
public:
    Ref<SmartGrid> grid;

    void onCreate() override;
    COMPONENT

private:
    void OnListChanged(const DiceManager::Dices& dices);
};

// A thing in the list of DiceListWidget, and how high the players have rolled for it.
class DiceListItem : public Component {
public:
    Ref<Image> reward;
    Ref<Label> tmp_highestName, tmp_highestDice;
    Ref<Label> tmp_myDice; // once the player has rolled, in place of his button
    Ref<Label> remainTime;
    Ref<Button> Btn_Roll;

    void Set(const Dice& dice);
    COMPONENT
};

} // namespace game
