/*
 * Presents a reward in a grid under a formatted title and reports back when the player closes it.
 * The long Show puts title, callback and param in place and then calls the short one, which takes
 * the reward out of param again; param must therefore be set first.
 */
#include "client/inventory/rewards/SimpleRewardWindow.h"

#include "client/inventory/rewards/RewardWidget.h"
#include "client/ui/windows/Window.h"
#include "state/rewards/RewardInfoUtil.h"

namespace game {

AUTHORED(SimpleRewardWindow, ModalWindow, smartGrid, btnConfirm, backgroundButton, title)

void SimpleRewardWindow::onCreate() {
    onClick(btnConfirm, [this] { Close(); });
    onClick(backgroundButton, [this] { Close(); });
}

void SimpleRewardWindow::Show(std::shared_ptr<RewardInfo> info, const std::string& category,
                              const std::string& key, std::function<void()> confirmCallback, bool show,
                              const std::vector<FormatArg>& params) {
    title->setText(LocalStringMgr::getFormat(category, key, params));
    confirmCallback_ = std::move(confirmCallback);
    param = std::move(info);
    Show(show);
}

void SimpleRewardWindow::Show(bool show) {
    if (show) {
        reward_ = getParam<std::shared_ptr<RewardInfo>>();
        // A reward of nothing but SystemSupports counts as empty here. The base Close is named on
        // purpose: the window's own would run the callback.
        if (RewardInfoUtil::IsEmpty(reward_.get(), RewardFlag::All - RewardFlag::SystemSupports)) {
            ModalWindow::Close();
            return;
        }
    }
    ModalWindow::Show(show);
}

void SimpleRewardWindow::DoInvalidate() {
    RewardWidget::SetSmartGrid(reward_.get(), smartGrid, true);
}

bool SimpleRewardWindow::Close() {
    if (!ModalWindow::Close()) return false;
    // Emptied before the call, so a callback that closes the window again is not run twice.
    if (const auto confirmed = std::exchange(confirmCallback_, nullptr)) confirmed();
    return true;
}

} // namespace game
