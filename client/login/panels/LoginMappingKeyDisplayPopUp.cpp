/*
 * Shows the player's mapping key for copying and can request one from the server. GetMappingKey
 * stores the key or an error text, and InvalidateUI derives the labels and buttons from these and
 * from whether the app is blocked. The key is held by the class rather than by one pop-up, so it
 * is still there when the window is opened again.
 */
#include "client/login/panels/LoginMappingKeyDisplayPopUp.h"

#include "client/app/helpers/LoadUI.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/login/panels/LoginMappingKeyUtil.h"
#include "client/net/web/AccountPackets.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/toasts/Toast.h"
#include "engine/device/Desktop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LoginMappingKeyDisplayPopUp, Component, mappingKey, errorMsg, Btn_Close, Btn_Copy,
         Btn_GoToDownloadNewApp, loading, tab_hide)

using WebPlatform::Request;

// Both an empty text and "0" count as having no key.
static bool hasKey() {
    const std::string& key = LoginMappingKeyDisplayPopUp::MappingKey;
    return !key.empty() && key != "0";
}

void LoginMappingKeyDisplayPopUp::Show() {
    if (!instance_) instance_ = LoadUI<LoginMappingKeyDisplayPopUp>("Ui/LoginMappingKeyDisplayPopUp");
}

void LoginMappingKeyDisplayPopUp::OnCopy() {
    Clipboard::get().setText(MappingKey);
    Toast::ShowMsg(Toast::Key("clipboardcopied"));
}

void LoginMappingKeyDisplayPopUp::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Close, [this] { object()->destroy(); });
    GUIHelper::AddButtonHandler(Btn_GoToDownloadNewApp, [this] { Browser::get().open(downloadLink_); });
    GUIHelper::AddButtonHandler(Btn_Copy, OnCopy);
    listen(tab_hide->changed, [](bool isOn) { ClientSaveData::LoginMappingPopUpHide.set(isOn); });
    tab_hide->setOn(ClientSaveData::LoginMappingPopUpHide.get());
    loading->setActive(false);
    InvalidateUI();
}

void LoginMappingKeyDisplayPopUp::InvalidateUI() {
    const bool isBlocked = VersionCheckModule::IsAppBlocked(downloadLink_);
    mappingKey->setText(hasKey() ? LoginMappingKeyUtil::ConvertToDisplay(MappingKey) : "");
    errorMsg->setText(error_);
    // A blocked app hides the close button and offers the download instead. Otherwise closing is
    // possible once there is a key or an error, so not while the first request is still running.
    GUIHelper::SetActiveAndInteractable(Btn_Close, !isBlocked, hasKey() || !error_.empty());
    Btn_GoToDownloadNewApp->object()->setActive(isBlocked);
    Btn_Copy->object()->setActive(hasKey());
}

Routine LoginMappingKeyDisplayPopUp::GetMappingKey() {
    // A key that is already known is kept, and no request is sent.
    if (hasKey()) co_return;
    loading->setActive(true);
    const auto answer =
        co_await LoginMappingKeyUtil::Request<PacketMappingCreate>(std::string(Request::Url_MappingCreate));
    error_ = answer.error;
    if (answer.Result) {
        MappingKey = answer.Result->mappingKey;
        error_ = LoginMappingKeyUtil::reasonOf("LoginMappingKeyDisplayPopUp", answer.Result->resultCode);
        // If the reply gives no reason but its key is "0", error_ would stay empty and the close
        // button disabled. The general failure text enables it.
        if (error_.empty() && !hasKey()) // else nothing could be done here, not even leave
            error_ = LocalStringMgr::getString("errormsgs", "platformserver.failed");
    }
    loading->setActive(false);
    InvalidateUI();
}

} // namespace game
