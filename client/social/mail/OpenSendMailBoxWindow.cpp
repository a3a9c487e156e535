/*
 * Lets the player choose a character of the account and sends that character the parcel the window
 * was opened with. Show takes the parcel and the list of characters, DoInvalidate draws both, a
 * tap on a row goes through selectTeam into another redraw, and SendItem sends to the one chosen.
 * The send button stays disabled until a row has been tapped.
 */
#include "client/social/mail/OpenSendMailBoxWindow.h"

#include "client/answers/Unanswered.h"
#include "client/login/characters/SelectChrSlot.h"
#include "client/net/login/LoginModule.h"
#include "client/ui/windows/Window.h"
#include "messages/inventory/OpenBox.h"
#include "records/team/SimpleTeamInfo.h"
#include "records/team/items/MaterialSchema.h"

namespace game {

using NetMsg::OpenSendMailBox;

AUTHORED(OpenSendMailBoxWindow, ModalWindow, icon, rows<SelectChrSlot>(grid), Btn_Send)

void OpenSendMailBoxWindow::onCreate() {
    onClick(Btn_Send, [this] { SendItem(); });
}

void OpenSendMailBoxWindow::Show(bool show) {
    if (show) {
        selectedTeam_ = nullptr;
        box_ = getParam<std::shared_ptr<MaterialSchema>>();
        const auto list = LoginModule::Instance ? LoginModule::Instance->teamList() : nullptr;
        teamList_ = list ? list->GetValidTeamList(0) : decltype(teamList_)();
    }
    ModalWindow::Show(show);
}

// Closes without a parcel that is left: the answer to the last one may have been lost with the line.
void OpenSendMailBoxWindow::DoInvalidate() {
    // Looked up afresh by type at each redraw, so box_ follows the inventory and becomes null once
    // nothing of that type is left.
    box_ = box_ ? mine().inventory.findMaterial(box_->type()) : nullptr;
    if (!box_) return void(Close());
    icon->Set(box_);
    grid->SetData<SelectChrSlot>(teamList_, [this](const auto& team, SelectChrSlot& slot) {
        slot.Set(0, team, team == selectedTeam_);
        slot.OnClicked = [this](const SelectChrSlot& tapped) { selectTeam(tapped.teamInfo); };
    });
    GUIHelper::SetInteractable(Btn_Send, selectedTeam_ != nullptr);
}

void OpenSendMailBoxWindow::selectTeam(std::shared_ptr<SimpleTeamInfo> team) {
    if (!team) return;
    selectedTeam_ = std::move(team);
    Invalidate();
}

void OpenSendMailBoxWindow::SendItem() {
    // Both box_ and selectedTeam_ must be set here. The button sees to that, as it is enabled only
    // after a redraw that found the parcel and a chosen character.
    OpenSendMailBox request;
    request.itemType = ItemType{box_->type()};
    request.receiverId = selectedTeam_->teamId;
    // The name is copied now, so the toast names the one who was sent the parcel even if another
    // row is tapped before the answer comes.
    const auto sent = [this, name = selectedTeam_->teamName](const OpenSendMailBox::Result& reply) {
        Toast::ShowMsg(textOf("OpenSendMailBoxWindow", "mail.sent", {name}));
        if (!reply.canSendMore) Close();
    };
    ask(this, request, sent, tellsIfLost(Toast::Key("parcel.unanswered")));
}

bool OpenSendMailBoxWindow::Close() {
    const bool closed = ModalWindow::Close();
    if (closed) WindowManager::Invalidate();
    return closed;
}

} // namespace game
