/*
 * Shows what was in opened boxes and lets the player open more of the same kind. RequestOpenBox
 * sends the request, and its reply opens the window with the reward as parameter. Show picks the
 * reward up, DoInvalidate draws it, and SetBoxId then decides on the buttons, which lead back to
 * RequestOpenBox.
 */
#include "client/inventory/rewards/OpenBoxResultWindow.h"

#include <algorithm>

#include "client/inventory/rewards/RewardWidget.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/Window.h"
#include "messages/inventory/OpenBox.h"
#include "state/rewards/RewardInfoUtil.h"

namespace game {

using NetMsg::OpenBox;

AUTHORED(OpenBoxResultWindow, ModalWindow, smartGrid, points, objNextBtn, objOpenAllBtn, Btn_Close,
         tmp_nextCount, tmp_allCount)

void OpenBoxResultWindow::onCreate() {
    onClick(objNextBtn, [this] { OnClickOpenNextBox(); });
    onClick(objOpenAllBtn, [this] { OnClickAllOpenBox(); });
    onClick(Btn_Close, [this] { Close(); });
}

// --- What was in them ---

void OpenBoxResultWindow::Show(bool show) {
    if (show) {
        reward_ = getParam<std::shared_ptr<RewardInfo>>();
        if (RewardInfoUtil::IsEmpty(reward_.get(), RewardFlag::All - RewardFlag::SystemSupports)) {
            Close();
            return;
        }
    }
    ModalWindow::Show(show);
}

void OpenBoxResultWindow::DoInvalidate() {
    // A redraw of the same reward must stop here, or SetOnlyResult below would hide the buttons
    // that SetBoxId has turned on. Pointers are compared, so a reward changed in place is not
    // drawn again.
    if (reward_ == lastreward_) return;
    lastreward_ = reward_;
    const int32_t kinds = RewardWidget::Set(reward_.get(), points, RewardWidget::GridOption::PointOnly, true);
    points->object()->setActive(kinds > 0);
    RewardWidget::SetSmartGrid(reward_.get(), smartGrid, true);
    SetOnlyResult();
}

// --- More of them ---

void OpenBoxResultWindow::SetBoxId(int32_t mattype) {
    boxId_ = mattype;
    const int32_t remaining = mine().inventory.countMaterial(mattype);
    objNextBtn->object()->setActive(remaining > 0);
    objOpenAllBtn->object()->setActive(remaining > 0);
    GUIHelper::setFormat(tmp_nextCount, remaining);
    // With 130 boxes left, tmp_nextCount gets 130 and tmp_allCount 100.
    GUIHelper::setFormat(tmp_allCount, std::min(remaining, mostAtOnce));
}
void OpenBoxResultWindow::SetOnlyResult() {
    objNextBtn->object()->setActive(false);
    objOpenAllBtn->object()->setActive(false);
}

bool OpenBoxResultWindow::HasRoom() {
    const bool hasRoom = mine().hasEmptyInventory(1) && mine().hasEmptyCraftInventory(1);
    // Tells the player itself, so callers just stop on false.
    if (!hasRoom) Toast::ShowMsg(Toast::Key("openbox.inventoryfull"));
    return hasRoom;
}

void OpenBoxResultWindow::OnClickOpenNextBox() {
    if (HasRoom()) RequestOpenBox(this, boxId_, 1, false);
}
void OpenBoxResultWindow::OnClickAllOpenBox() {
    // Counted at the tap, as the number on the button dates from SetBoxId.
    const int32_t remaining = mine().inventory.countMaterial(boxId_);
    if (HasRoom() && remaining > 0) RequestOpenBox(this, boxId_, std::min(remaining, mostAtOnce), true);
}

void OpenBoxResultWindow::RequestOpenBox(Component* who, int32_t boxId, int32_t count, bool showToast) {
    const auto box = std::make_shared<OpenBox::ItemBox>();
    box->boxId = boxId;
    box->count = count;
    OpenBox request;
    request.itemBoxList.edit().push_back(box);
    ask(who, request, [=](const OpenBox::Result& reply) {
        if (reply.openItemBoxList->empty()) return Toast::ShowMsg(hint("openbox.noroom"));
        // SetBoxId has to come after the new reward is drawn, because drawing it hides the
        // buttons.
        WindowManager::open<OpenBoxResultWindow>(false, reply.reward)->SetBoxId(boxId);
        if (!showToast) return;
        // One kind was asked for, so the first entry tells how many were opened; a null one counts
        // as 0.
        const auto& first = reply.openItemBoxList->front();
        const int32_t opened = first ? first->count : 0;
        Toast::ShowMsg(
            Toast::KeyWithParam("rewardAllOpenCount", {ItemDescTool::BuildName(boxId, true), opened}));
    });
}

} // namespace game
