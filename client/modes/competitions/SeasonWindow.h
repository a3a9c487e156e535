#pragma once

#include <functional>
#include <vector>

#include "client/modes/BattleWindow.h"
#include "client/modes/RankRewardWidget.h"
#include "client/ui/windows/DelayedUILoader.h"
#include "client/ui/windows/WindowManager.h"

namespace game {

class SfxHandle;

// The way into a battle whose weeks bring rewards. A player waits there for others, and takes what his rank
// has brought.
class SeasonWindow : public BattleWindow {
public:
    Ref<Button> Btn_ShowReward; // what there is for all
    Ref<Button> Btn_ClaimReward, Btn_GoToStore;

    void Show(bool show) override;
    void onCreate() override;
    void onDisable() override;
    COMPONENT

protected:
    // Names the parts that lie over the others, for onCreate. The last one that was opened closes first, and
    // all close with the window.
    void setPanels(std::vector<WidgetBase*> panels);
    static void openPanel(WidgetBase& panel);

    virtual void OnClaimReward() = 0;
    // Shows the reward until the player takes it. Call it in OnClaimReward. `set` fills the dialog, and
    // has `claim` called when the player takes the reward.
    void offerReward(const std::function<void(RankRewardWidget& dialog, std::function<void()> claim)>& set);
    virtual void DoClaimReward() = 0;

    bool closePanel(); // false when none is open

    void setFinding(bool finding); // the player waits for others; a sound is played meanwhile

private:
    std::vector<Ref<WidgetBase>> panels_;
    Ref<SfxHandle> sfxFinding;
    DelayedUILoader<RankRewardWidget> rewardResult{[] { return WindowManager::instance()->root->object(); },
                                                   "Ui/Windows/RankRewardWidget"};
};

} // namespace game
