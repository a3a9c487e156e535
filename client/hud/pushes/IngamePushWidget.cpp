/*
 * Receives new notices and decides whether each goes into the open list, up as a banner, or into a
 * queue until there is room for it. The banner belongs to MainUI, while the list is a grid filled
 * from IngamePushManager, which owns the notices. Clicks in either place come back through
 * onClickItem. While the list is being cleared, clearing_ holds back its refreshes, and new
 * notices wait in queue_ until the list is closed.
 */
#include "client/hud/pushes/IngamePushWidget.h"

#include <algorithm>
#include <ranges>

#include "client/hud/MainUI.h"
#include "client/hud/pushes/IngamePushItem.h"
#include "client/ui/lock/LockUI.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(IngamePushWidget, Component, pushListPanel, btn_removeAll, rows<IngamePushItem>(grid),
         resizablePanel, eff)

TexturePath IngamePushWidget::getIcon(PushType type) {
    if (type == PushType::Guild_ExpDungeonClose) return {};
    if (type == PushType::Item_Broken) return TexturePath("Images/n_com/item_demaged.png");
    if (type == PushType::Battle_Open) return TexturePath("icons/contents/Arena");
    // From here the order of the enum decides: types before Propose_Requested get the first
    // picture, that one and those after it the second. A new type's place in the enum therefore
    // picks its icon.
    return TexturePath(type < PushType::Propose_Requested ? "Icon/Etc/btn_Archieve_01.png"
                                                          : "Icon/Etc/family_01.png");
}

void IngamePushWidget::onCreate() {
    if (IngamePushManager::Instance) {
        listen(IngamePushManager::Instance->OnPushedEvent, [this](const PushData& data) { onPushed(data); });
    }
    listen(IngamePushManager::removed, [this](PushType, const Text&) { refresh(); });
    GUIHelper::AddButtonHandler(btn_removeAll, [this] { clearing_ = start(startRemoveAllAction()); });
    GUIHelper::AddButtonHandler(pushListPanel, [this] { Hide(); });
    InnerPanel::on(*pushListPanel, [this] { Hide(); });
    Hide();
}

// --- The banner ---

bool IngamePushWidget::popsUp() {
    const IngamePushItem* const banner = MainUI::instance ? MainUI::instance->onTimePush.made() : nullptr;
    return banner && banner->isActive();
}
void IngamePushWidget::popUp(const PushData& data) {
    IngamePushItem* const banner = MainUI::instance ? MainUI::instance->onTimePush.get() : nullptr;
    if (!banner) return;
    banner->SetInstant(data, [self = Ref(this)](const std::string& id, bool justClose) {
        // The banner isn't part of this widget and may outlive it, so the reference is checked at
        // the click.
        if (self) self->onClickItem(id, justClose);
    });
}

void IngamePushWidget::onPushed(const PushData& data) {
    // An open list shows the newcomer by itself, so no banner is needed. While it is being cleared
    // it can't be refilled, and the notice is queued instead, as it is behind a banner that is
    // still up.
    if (isOpen() && !clearing_) {
        refresh();
    } else if (isOpen() || popsUp()) {
        queue_.push_back(data);
    } else {
        popUp(data);
    }
}
void IngamePushWidget::onFrame() {
    // One banner at a time, and none over the open list. The rest stay in the order in which they
    // came.
    if (queue_.empty() || popsUp() || isOpen()) return;
    const PushData next = std::move(queue_.front());
    queue_.pop_front();
    if (IngamePushManager::Instance->HasData(next)) popUp(next); // else the player has dealt with it
}

void IngamePushWidget::onClickItem(const std::string& id, bool justClose) {
    IngamePushManager& pushes = *IngamePushManager::Instance;
    justClose ? pushes.Remove(id) : pushes.DoExecute(id);
    // Closing a single notice closes the whole list too, not just opening one.
    Hide();
}

// --- The list ---

void IngamePushWidget::Show() {
    if (!IngamePushManager::Instance) return;
    if (IngamePushManager::Instance->Count() == 0) return Toast::ShowMsg(hint("push.nothing"));
    pushListPanel->setActive(true);
    object()->toLast(); // over an open menu
    if (MainUI::instance) MainUI::instance->onTimePush.Close();
    calcPanel();
    DoInvalidate();
    eff->setActive(true);
}
void IngamePushWidget::Hide() {
    pushListPanel->setActive(false);
    eff->setActive(false);
}

void IngamePushWidget::refresh() {
    // Removing the notices can call this while the cells still fade. Without the check on
    // clearing_ they would be refilled or hidden in the middle of it.
    if (!isOpen() || clearing_ || !IngamePushManager::Instance) return;
    if (IngamePushManager::Instance->Count() == 0) return Hide();
    calcPanel();
    DoInvalidate();
}
void IngamePushWidget::calcPanel() {
    constexpr float aroundThem = 65;
    const auto count = static_cast<float>(IngamePushManager::Instance->Count());
    // Three cells of 100 with gaps of 10 want 300 + 20 + 65 = 385. There is one gap fewer than
    // cells, so the count must be at least 1; Show and refresh both turn back at 0.
    const float wanted = grid->cellSize.y * count + grid->spacing.y * (count - 1) + aroundThem;
    const float room = Rect::of(*pushListPanel).size().y;
    resizablePanel->setSize({resizablePanel->size().x, std::min(wanted, room)});
}

void IngamePushWidget::DoInvalidate() {
    const auto& all = IngamePushManager::Instance->Datas();
    const std::vector<PushData> newestFirst(all.rbegin(), all.rend());
    grid->SetData<IngamePushItem>(newestFirst, [this](const PushData& data, IngamePushItem& item) {
        item.Set(data, [this](const std::string& id, bool justClose) { onClickItem(id, justClose); });
    });
    grid->setPos(0);
}

// Fades out the notices that are shown now. Those that come meanwhile stay.
Routine IngamePushWidget::startRemoveAllAction() {
    const auto lock = LockUI::Lock(5, false);
    // The data goes first and the cells fade afterwards, still showing what they were last given.
    IngamePushManager::Instance->RemoveAll(false);
    const auto cells = grid->Objs();
    // Held by reference of its own, because the routine waits between the cells and the grid may
    // change meanwhile; hence also the null checks.
    const std::vector<Ref<SceneObject>> shown(cells.begin(), cells.end());
    for (const auto& each : std::views::reverse(shown)) {
        if (!each || !each->activeSelf()) continue;
        each->get<IngamePushItem>()->setStartDisable();
        // The fades start one after another from the last cell up: with five cells the last one
        // starts about 0.4 seconds after the first.
        co_await seconds(0.1f);
    }
    while (std::ranges::any_of(shown, [](const auto& each) { return each && each->active(); }))
        co_await nextFrame();
    // Once the list is closed, onFrame can pop up what was queued during the fade.
    Hide();
}

} // namespace game
