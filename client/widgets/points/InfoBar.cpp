/*
 * Keeps the single bar in instance_, through which the static functions reach it; they return
 * early while it is null. Numbers flow from Invalidate to the items of the row and of the panel,
 * which read the session themselves. The panel and the explanation are opened by taps, and onFrame
 * places the one and times the other.
 */
#include "client/widgets/points/InfoBar.h"

#include <algorithm>

#include "client/ui/windows/TopPanel.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/buttons/CloseWindowBtn.h"
#include "client/widgets/points/PointInfoItem.h"
#include "engine/device/Input.h"
#include "engine/loop/FrameLoop.h"

namespace game {

AUTHORED(InfoBar, Component, items, Btn_ShowPurchaseInfo, btn_showAll, pointPanel, pointPanelActiveEff, desc,
         tmp_desc, descDuration)

void InfoBar::onCreate() {
    instance_ = this;
    leads(Btn_ShowPurchaseInfo, {"PurchaseInfoWindow"});
    GUIHelper::AddButtonHandler(btn_showAll, [this] { togglePointsPanel(); });
    GUIHelper::AddButtonHandler(pointPanel, [this] { closePanel(); }); // a click beside the list
    for (CloseWindowBtn* const each : pointPanel->allInTree<CloseWindowBtn>(true)) {
        each->onClose = [this] { closePanel(); };
    }
    desc->setActive(false);
    closePanel();
    pointPanel->add<TopPanel>()->onBack = [this] { closePanel(); };
}

// --- What it shows ---

void InfoBar::SetActive(bool val) {
    if (!instance_) return;
    instance_->object()->setActive(val);
    // Hiding the bar also closes the panel and the explanation, so it comes back without them.
    if (val) return;
    instance_->closePanel();
    instance_->desc->setActive(false);
}

void InfoBar::Set(const std::vector<InfoBarItem::ValueType>& shows) {
    if (!instance_) return;
    for (InfoBarItem* const each : instance_->items) {
        const bool isWanted = each && std::ranges::find(shows, each->valueType) != shows.end();
        if (EngineHelper::setActive(each, isWanted) && each->running()) each->Invalidate();
    }
}

void InfoBar::Refresh() {
    if (instance_ && instance_->object()->active()) instance_->Invalidate();
}
// Without a character nothing is touched: the items would read 0 and show that in place of their
// last numbers.
void InfoBar::Invalidate() {
    if (!Session::getTeamInfo()) return;
    for (InfoBarItem* const each : items) {
        if (each) each->Invalidate();
    }
    for (PointInfoItem* const each : pointPanel->allInTree<PointInfoItem>()) each->DoInvalidate();
}

// --- All points ---

void InfoBar::togglePointsPanel() {
    const bool opens = !pointPanel->activeSelf();
    pointPanel->setActive(opens);
    pointPanelActiveEff->setActive(opens);
}
void InfoBar::closePanel() {
    pointPanel->setActive(false);
    pointPanelActiveEff->setActive(false);
}

// Places the panel under the button, and within the screen.
void InfoBar::calcPointPanelPos() {
    // Needs a first child in the panel. It takes the button's x, then anchoredPosition, read after
    // that move, is capped on the right. With a panel 1000 wide and content of 300, room is 485
    // and x at most 335, so the right edge ends at 485, 15 short of the panel's 500. This counts
    // from the middle of both.
    SceneObject& content = *pointPanel->children().front();
    const Vector3 place = content.position();
    content.setPosition({btn_showAll->position().x, place.y, place.z});
    Rect& rect = Rect::of(content);
    const float room = Rect::of(*pointPanel).size().x / 2 - 15;
    rect.anchoredPosition.x = std::min(rect.anchoredPosition.x, room - rect.size().x / 2);
}

// --- What points are ---

void InfoBar::ShowDesc(InfoBarItem::ValueType valueType) {
    tmp_desc->setText(textOf("pointdescs", valueType));
    desc->setActive(true);
    // A tap on another item while the text is open gives the new text its full time.
    descTime_ = 0;
}
void InfoBar::onFrame() {
    if (pointPanel->activeSelf()) calcPointPanelPos();
    if (!desc->activeSelf()) return;
    descTime_ += FrameLoop::deltaTime();
    if (descTime_ >= descDuration || Input::wentDown(Key::pointer)) desc->setActive(false);
}

} // namespace game
