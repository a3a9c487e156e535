/*
 * Collects kinds of boxes in openBoxItemTypeList_, draws an icon for each and opens them together
 * with a single request. The reply takes used-up kinds from the list, keeps the reward and shows
 * it in the result window. Add, Remove and a reset drop that reward, and with it the button that
 * shows it again. The bag lists what is not chosen here, so a tap that frees a kind redraws the
 * other windows too.
 */
#include "client/inventory/rewards/OpenAllItemBox.h"

#include <algorithm>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/inventory/rewards/OpenBoxResultWindow.h"
#include "client/ui/windows/Window.h"
#include "messages/inventory/OpenBox.h"
#include "records/team/items/MaterialSchema.h"

namespace game {

using NetMsg::OpenBox;

AUTHORED(OpenAllItemBox, WidgetWindow, rows<ItemIconWidget>(grid), optional(btnOpenBox), optional(btnReset),
         optional(btnShowReward))

void OpenAllItemBox::onCreate() {
    onClick(btnOpenBox, [this] { OnClickOpenBox(); });
    onClick(btnReset, [this] { OnClickReset(); });
    onClick(btnShowReward, [this] { OnClickShowResult(); });
}

// --- What is in it ---

bool OpenAllItemBox::FindBox(const MaterialSchema& mat) const {
    return std::ranges::count(openBoxItemTypeList_, mat.type()) > 0;
}

void OpenAllItemBox::Add(int32_t itemType) {
    if (std::ranges::count(openBoxItemTypeList_, itemType)) return;
    openBoxItemTypeList_.push_back(itemType);
    rewardInfo_ = nullptr;
    InvalidateNow();
}
void OpenAllItemBox::Remove(int32_t itemType) {
    if (std::erase(openBoxItemTypeList_, itemType) == 0) return;
    rewardInfo_ = nullptr;
    InvalidateNow();
}
void OpenAllItemBox::OnClickReset() {
    openBoxItemTypeList_.clear();
    rewardInfo_ = nullptr;
    ClickBelongItemSave = nullptr;
    WindowManager::Invalidate();
    Invalidate();
}

void OpenAllItemBox::Show() {
    object()->setActive(true);
    InvalidateNow();
}

void OpenAllItemBox::DoInvalidate() {
    grid->SetData(this, true);
    GUIHelper::SetActiveAndInteractable(btnOpenBox, true, !openBoxItemTypeList_.empty());
    EngineHelper::setActive(btnShowReward, rewardInfo_ != nullptr);
}

void OpenAllItemBox::Set(int32_t idx, SceneObject& obj, bool) {
    auto* const icon = obj.get<ItemIconWidget>();
    const bool isThere = idx >= 0 && idx < count();
    obj.setActive(isThere);
    if (!icon || !isThere) return;
    const int32_t type = openBoxItemTypeList_[static_cast<std::size_t>(idx)];
    icon->Set(mine().inventory.findMaterial(type), -1, true);
    // Holds the type and not the place, because places shift when a kind is removed.
    icon->callback = [this, type](ItemIconWidget&) {
        Remove(type);
        WindowManager::Invalidate();
    };
}

// --- Opening them ---

static int32_t countOf(const List<std::shared_ptr<OpenBox::ItemBox>>& boxes, int32_t type) {
    int32_t count = 0;
    // Adds up, so a kind may be spread over several entries; a null entry counts 0.
    for (const auto& each : *boxes) count += each && each->boxId == type ? each->count : 0;
    return count;
}

void OpenAllItemBox::OnClickOpenBox() {
    // The empty list is checked first, because HasRoom shows a message when it says no.
    if (openBoxItemTypeList_.empty() || !OpenBoxResultWindow::HasRoom()) return;
    OpenBox request;
    for (const int32_t type : openBoxItemTypeList_) {
        const auto box = std::make_shared<OpenBox::ItemBox>();
        box->boxId = type;
        box->count = std::min(mine().inventory.countMaterial(type), mostAtOnce);
        // With 70 boxes of a kind 50 are asked for; a kind the bag no longer has is left out.
        if (box->count > 0) request.itemBoxList.edit().push_back(box);
    }
    if (request.itemBoxList->empty()) return;
    ask(this, request, [this, asked = request.itemBoxList](const OpenBox::Result& reply) {
        for (const auto& opened : *reply.openItemBoxList) {
            // Needs a bag from which the opened boxes have already been taken, as BoxReplies.cpp
            // does. With 70 boxes and 50 opened, 20 remain and the kind stays in the list.
            if (opened && !mine().inventory.findMaterial(opened->boxId))
                std::erase(openBoxItemTypeList_, opened->boxId);
        }
        rewardInfo_ = reply.reward;
        OnClickShowResult();
        InvalidateNow();
        const bool isAll = std::ranges::all_of(*asked, [&](const auto& each) {
            // Compared kind by kind: 30 opened of 50 asked for is enough to get the second
            // message.
            return countOf(reply.openItemBoxList, each->boxId) >= each->count;
        });
        Toast::ShowMsg(Toast::Key(isAll ? "openbox.allboxcomplite" : "openbox.allboxinventorymaximum"));
    });
}

void OpenAllItemBox::OnClickShowResult() {
    // The window's buttons open a single kind, and here there may be several, so they are hidden.
    if (rewardInfo_) WindowManager::open<OpenBoxResultWindow>(false, rewardInfo_)->SetOnlyResult();
}

} // namespace game
