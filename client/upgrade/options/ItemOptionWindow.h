#pragma once

#include <vector>

#include "client/ui/routines/GlobalRoutine.h"
#include "client/upgrade/ItemUpgradeWindow.h"
#include "client/upgrade/options/ItemOptionGrid.h"

namespace game {

// Changes the options of an item: a stone adds one that chance chooses, and those that are there can be taken
// off.
class ItemOptionWindow : public ItemUpgradeWindow {
public:
    Ref<Label> itemName, tmp_maxOptionNum;
    Ref<ItemOptionWidget> ability; // its options
    Ref<SmartGrid> optionItems;    // the player's stones
    Ref<ItemIconWidget> stoneIcon; // the chosen one, which a tap releases
    Ref<Label> optionStoneName;    // what that can add
    // What is seen while it works, and for how many seconds: at the button, around the stone, in the slot.
    Ref<SceneObject> btnEff, stoneEff;
    float delayBtnEff = 0.5f, delayStoneEff = 1, delayPerOption = 1;

    ItemType targetStoneType() const { return stone_; } // None for none

    // Its param is the item.
    void Show(bool show) override;
    void DoInvalidate() override;
    void OnBtn() override;
    void removeOption(int32_t slot, int32_t optionId);
    void onCreate() override;
    COMPONENT

private:
    void offerTutorials();
    void choose(ItemType stone);
    void listStones();
    void offerButton();
    Routine Eff(int32_t slot, int32_t option);

    ItemType stone_{};
    std::vector<std::shared_ptr<MaterialSchema>> stones_; // those that he has, the weakest first
    GlobalRoutine effRoutine_;                            // nothing is drawn anew until it has ended
};

} // namespace game
