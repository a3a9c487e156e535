#pragma once

#include "client/collections/stones/BrekStoneMaterialWidget.h"

namespace game {

// One stone: what it gives at each level, and the button that draws a level for its material and gold. A
// keeper sees to it that the level does not fall.
class BrekStoneDetailWidget : public WidgetBase {
public:
    Ref<Button> Btn_Complete;
    Ref<SmartGrid> abilityGrid; // AbilityElementWidget
    Ref<Label> tmp_title, tmp_price, tmp_amount;
    Ref<Label> period, remainTime; // see PeriodLabels
    Ref<BrekStoneMaterialWidget> brekStoneMat;
    Ref<ItemIconWidget> statKeeperWid;
    Ref<TabMenu> useStatKeeper; // spends one; only a stone above its first level needs it

    void Set(const BrekStoneData* data); // none changes nothing
    const BrekStoneData* data() const { return data_; }
    void OnComplete();

    // For the developers' console: completes all stones at the level after this one, or takes them away after
    // the last. Gives what it asked for, -1 for none, which the console passes the next time.
    static int32_t DoAllComplete(int32_t previous);

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void ToggleuseStatKeeper(TabMenu& tab);
    bool usesKeeper() const;
    void offerCompletion();
    void showLevels();
    Routine obtaining();

    const BrekStoneData* data_ = nullptr;
};

} // namespace game
