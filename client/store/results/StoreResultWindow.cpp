#include "client/store/results/StoreResultWindow.h"

#include "client/inventory/rewards/RewardWidget.h"
#include "client/ui/windows/Window.h"
#include "state/rewards/RewardInfo.h"

namespace game {

AUTHORED(StoreResultWindow, ModalWindow, grid, mailSentToMe, mailSendToOthers, optional(recombinePanel),
         Btn_Close)

using EngineHelper::setActive;

void StoreResultWindow::onCreate() {
    onClick(Btn_Close, [this] { Close(); });
}

StoreResultWindow* StoreResultWindow::showResultEff(std::shared_ptr<RewardInfo> reward,
                                                    uint64_t mailSentTarget, std::function<void()> closed) {
    auto* const window = WindowManager::open<StoreResultWindow>(false, std::move(reward));
    if (!window) return nullptr;
    window->onClosed = std::move(closed);
    setActive(window->mailSentToMe, mailSentTarget != 0 && mailSentTarget == Session::teamId());
    setActive(window->mailSendToOthers, mailSentTarget != 0 && mailSentTarget != Session::teamId());
    setActive(window->recombinePanel.get(), false);
    return window;
}

void StoreResultWindow::SetRecombine(ProviderSlot<StoreRecombineWidget::IRecombineWidget> widget) {
    if (setActive(recombinePanel.get(), recombinePanel)) recombinePanel->Set(std::move(widget));
}

void StoreResultWindow::DoInvalidate() {
    RewardWidget::SetSmartGrid(getParam<std::shared_ptr<RewardInfo>>().get(), grid, false);
}

} // namespace game
