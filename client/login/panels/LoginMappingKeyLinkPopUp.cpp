/*
 * Sends the key a player has typed to the platform server and shows how that went. The confirm
 * button starts DoLinkAccount, which keeps its progress in requesting_ and its failure in error_,
 * and InvalidateUI turns these two and the typed text into what is shown and can be pressed. A
 * change of either therefore needs a call of InvalidateUI after it.
 */
#include "client/login/panels/LoginMappingKeyLinkPopUp.h"

#include "client/app/helpers/LoadUI.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/login/panels/LoginMappingKeyUtil.h"
#include "client/net/web/AccountPackets.h"
#include "client/platform/AppHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LoginMappingKeyLinkPopUp, Component, input_mappingKey, errorMsg, Btn_Close, Btn_Confirm, Btn_Restart,
         loading, tab_hide)

using WebPlatform::Request;

void LoginMappingKeyLinkPopUp::Show() {
    if (!instance_) instance_ = LoadUI<LoginMappingKeyLinkPopUp>("Ui/LoginMappingKeyLinkPopUp");
}

void LoginMappingKeyLinkPopUp::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Close, [this] { object()->destroy(); });
    GUIHelper::AddButtonHandler(Btn_Restart, [] { AppHelper::Quit(); });
    GUIHelper::AddButtonHandler(Btn_Confirm, [this] {
        start(DoLinkAccount(LoginMappingKeyUtil::ConvertToSubmit(input_mappingKey->text())));
    });
    Btn_Restart->object()->setActive(false);
    listen(input_mappingKey->changed, [this](const std::string&) { InvalidateUI(); });
    listen(input_mappingKey->editEnded, [this](const std::string&, TextInput::End) { OnEndInputChanged(); });
    listen(tab_hide->changed, [](bool isOn) { ClientSaveData::LoginMappingPopUpHide.set(isOn); });
    tab_hide->setOn(ClientSaveData::LoginMappingPopUpHide.get());
    InvalidateUI();
}

void LoginMappingKeyLinkPopUp::InvalidateUI() {
    loading->setActive(requesting_);
    // An empty field can't be sent, and a second request can't start while the first one runs.
    GUIHelper::SetInteractable(Btn_Confirm, !requesting_ && !input_mappingKey->text().empty());
    GUIHelper::SetInteractable(Btn_Close, !requesting_);
    errorMsg->setText(error_);
}

void LoginMappingKeyLinkPopUp::OnEndInputChanged() {
    // Text that is already grouped comes out right too, since the hyphens are taken out first:
    // "AB1-2CD" becomes "AB12-CD".
    input_mappingKey->setQuietly(LoginMappingKeyUtil::ConvertToDisplay(input_mappingKey->text()));
    InvalidateUI();
}

Routine LoginMappingKeyLinkPopUp::DoLinkAccount(std::string key) {
    error_.clear();
    requesting_ = true;
    InvalidateUI();
    const auto answer =
        co_await LoginMappingKeyUtil::Request<PacketMappingJoin>(std::string(Request::Url_MappingJoin), key);
    if (answer.Result && answer.Result->resultCode == 0) {
        // requesting_ stays true on purpose of this branch: Btn_Confirm and Btn_Close remain
        // disabled, even if typing calls InvalidateUI again.
        Btn_Restart->object()->setActive(true); // and nothing else is possible
        co_return;
    }
    requesting_ = false;
    error_ = answer.Result
                 ? LoginMappingKeyUtil::reasonOf("LoginMappingKeyLinkPopUp", answer.Result->resultCode)
                 : answer.error;
    InvalidateUI();
}

} // namespace game
