/*
 * Holds what the windows of weekly battles share: panels that lie over the window, the dialog for
 * a reward, and the sound of waiting. A derived window names its panels with setPanels and opens
 * them with openPanel; closePanel then takes them away one by one, the topmost first.
 */
#include "client/modes/competitions/SeasonWindow.h"

#include "client/app/sound/SoundPlayer.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(SeasonWindow, BattleWindow, Btn_ShowReward, Btn_ClaimReward, Btn_GoToStore)

void SeasonWindow::onCreate() {
    BattleWindow::onCreate();
    onClick(Btn_ShowReward, [this] { onShowRewarInfo(true); });
    onClick(Btn_ClaimReward, [this] { OnClaimReward(); });
    leads(Btn_GoToStore, {"StoreWindow", ContentLockType::Store},
          [] { ButtonHandler::DoGoToShop(StoreMenuCategory::Arena, nullptr); });
    closeCallback = [this] { return closePanel(); };
}

// --- What lies over it ---

void SeasonWindow::setPanels(std::vector<WidgetBase*> panels) {
    panels_.assign(panels.begin(), panels.end());
    for (WidgetBase* const each : panels) each->object()->setActive(false);
}
// Opens a panel above everything that was made since it was last open.
void SeasonWindow::openPanel(WidgetBase& panel) {
    // Being last gives the panel the highest index, by which closePanel tells what was opened
    // last.
    panel.object()->toLast();
    panel.Show(true);
}
bool SeasonWindow::closePanel() {
    WidgetBase* last = nullptr;
    for (const auto& each : panels_) {
        const bool isAbove = each->isActive() && (!last || each->object()->index() > last->object()->index());
        if (isAbove) last = each;
    }
    if (last) last->Show(false);
    return last != nullptr;
}

void SeasonWindow::Show(bool show) {
    // Runs whether the window is shown or hidden. It ends because a panel that was told to hide is
    // no longer active.
    while (closePanel()) {
    }
    BattleWindow::Show(show);
}

// --- Rewards ---

void SeasonWindow::offerReward(
    const std::function<void(RankRewardWidget& dialog, std::function<void()> claim)>& set) {
    RankRewardWidget* const dialog = rewardResult.Get(true);
    if (!dialog) return;
    set(*dialog, [self = Ref(this)] {
        // The dialog hangs on the root and can outlive this window, so the claim is dropped if the
        // window has gone.
        if (self) self->DoClaimReward();
    });
    Modal::instance()->Show(*dialog->object(), object(), {}, true);
}

// --- While he waits ---

void SeasonWindow::setFinding(bool finding) {
    if (!finding) SfxHandle::StopSafe(sfxFinding);
    // May be called every frame: a sound that is already held is not started again.
    if (finding && !sfxFinding) sfxFinding = SoundPlayer::PlaySfx("pvp_finding", true);
}
void SeasonWindow::onDisable() {
    setFinding(false);
}

} // namespace game
