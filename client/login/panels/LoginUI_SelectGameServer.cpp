/*
 * Runs the step of the sign-in where a game server is picked. Open preselects a server and shows
 * the sign of the account's platform; the two list windows can replace that choice through
 * OnGameServerSelected, and the select button hands it to the login flow. The flow reports back
 * through OnLoginFlowWaitingOrder, which swaps the choice for a waiting display as long as it is
 * given a function to cancel with. The chosen index, the place in the queue and that function are
 * kept as members, so that texts can be built again and the cancel button knows what to call.
 */
#include "client/login/panels/LoginUI_SelectGameServer.h"

#include <algorithm>

#include "client/app/status/VersionCheckModule.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/assets/text/LocalData.h"
#include "client/login/panels/LoginMappingKeyDisplayPopUp.h"
#include "client/login/panels/LoginMappingKeyLinkPopUp.h"
#include "client/login/panels/LoginSceneUI.h"
#include "client/login/panels/PlatformSign.h"
#include "client/net/session/Session.h"
#include "client/platform/signin/FirebaseLoginHelper.h"
#include "client/texts/SystemDescTool.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/toasts/Toast.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "data/framework/Data.h"
#include "data/presentation/ServerOrderTable.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LoginUI_SelectGameServer, LoginUI, selectedGameServerName, imgPlatformFB, imgPlatformGoogle,
         imgPlatformApple, imgPlatformGuest, Btn_ShowGameServerList, Btn_ShowMyChrList, Btn_SelectGameServer,
         Btn_PlatformLogout, waiting, tmp_waitingOrder, Btn_CancelSelectGameServer, selectServerWnd,
         findMyCharacterWnd, Btn_GuestBinding, guestBindingWindow, Btn_ShowMappingDisplay,
         Btn_ShowMappingLink)

void LoginUI_SelectGameServer::onCreate() {
    waiting->setActive(false);
    GUIHelper::AddButtonHandler(Btn_PlatformLogout, [this] { loginSceneUI().cancelLoginFlow(); });
    GUIHelper::AddButtonHandler(Btn_SelectGameServer, [this] { OnClickSelectGameServer(); });
    GUIHelper::AddButtonHandler(Btn_ShowGameServerList, [this] { start(showServers(false)); });
    GUIHelper::AddButtonHandler(Btn_ShowMyChrList, [this] { start(showServers(true)); });
    GUIHelper::AddButtonHandler(Btn_CancelSelectGameServer, [this] {
        // Switched off before the call, so that a second tap cannot cancel twice.
        // OnLoginFlowWaitingOrder switches it on again for the next wait.
        GUIHelper::SetInteractable(Btn_CancelSelectGameServer, false);
        // Calls a copy, since cancelling may lead back to OnLoginFlowWaitingOrder, which
        // overwrites the member while the function still runs.
        if (const auto cancel = cancelSelectGameServer_) cancel();
    });
    guestBindingWindow->object()->setActive(false);
    guestBindingWindow->linkBindingSuccess = [this] { loginSceneUI().restartLoginFlow(); };
    GUIHelper::AddButtonHandler(Btn_GuestBinding, [this] { DoGuestBinding(); });
    GUIHelper::AddButtonHandler(Btn_ShowMappingDisplay, DoShowMappingPopUP);
    GUIHelper::AddButtonHandler(Btn_ShowMappingLink, DoShowMappingPopUP);
    // Both texts are put together in code from kept numbers, so a change of language has to build
    // them anew.
    listen(LocalData::onNationChanged, [this](LanguageType) {
        RefreshSelectedGameServerName();
        showWaitingOrder();
    });
}

void LoginUI_SelectGameServer::Open(const LoginStep::User& user) {
    const AccountType type{ClientSaveData::PlatformLoginType.get()};
    OnGameServerSelected(SeletRecommendedServer(user));
    showPlatformSign(type, *imgPlatformFB, *imgPlatformGoogle, *imgPlatformApple, *imgPlatformGuest);
    const bool canBind = type == AccountType::Guest && BuildSetting::currentSetting().useFirebaseLogin &&
                         GuestBindingWindow::isOffered();
    Btn_GuestBinding->object()->setActive(canBind);
    // The flag is read and cleared in one go, so a request opens the window once. As canBind is
    // tested first, a request made while binding is impossible stays set.
    if (canBind && std::exchange(FirebaseLoginHelper::GuestBindingMode, false)) DoGuestBinding();
    ShowLoginMappingKeyPopUpIfNeeded(type);
    // No cancel function means no wait: this returns the panel to its choosing state, whatever an
    // earlier visit left behind.
    OnLoginFlowWaitingOrder(nullptr, 0);
}

// --- Which server ---

int32_t LoginUI_SelectGameServer::SeletRecommendedServer(const LoginStep::User& user) {
    // A server that is missing from the list counts as not free, and null entries are skipped.
    const auto isFree = [&](int32_t idx) {
        return std::ranges::any_of(*user.gameServerList, [=](const auto& server) {
            return server && server->idx == idx && server->IsAvailableFreely();
        });
    };
    // Candidates are tried in turn, and one that is not free is passed over. With 3 saved but full
    // and the last character on a free server 7, the result is 7. A saved index of 0 or below
    // counts as no choice.
    const int32_t saved = LoginStep::User::selectedGameServerIdx();
    if (saved > 0 && isFree(saved)) return saved;
    // Just the last entry is looked at; when its server is not free, those of the other characters
    // are not tried.
    const auto& characters = *user.characterList;
    if (!characters.empty() && characters.back() && isFree(characters.back()->serverIdx)) {
        return characters.back()->serverIdx;
    }
    const ServerOrderTable* const order = Data::GetTable<ServerOrderTable>();
    const ServerOrderData* const first = order ? order->GetPriorityServer() : nullptr;
    // The index that came with the user is the last resort and is returned without a check that it
    // is free. It also serves when the order table is not there yet.
    return first && isFree(first->id) ? first->id : user.recommendServerIdx;
}

void LoginUI_SelectGameServer::OnGameServerSelected(int32_t gameServerIdx) {
    // Changes the choice on this panel alone; it is stored for later visits when the select button
    // is tapped. Index 0 still shows a name, a negative one hides it.
    selectedGameServerIdx_ = gameServerIdx;
    selectedGameServerName->object()->setActive(gameServerIdx >= 0);
    RefreshSelectedGameServerName();
}

void LoginUI_SelectGameServer::RefreshSelectedGameServerName() {
    // The name of any other group is added to that of the server: a group "QA" gives the ending
    // "-QA".
    const std::string group = VersionCheckModule::serverGroup();
    const bool isPublic = group.empty() || group == "LIVE";
    selectedGameServerName->setText(SystemDescTool::BuildServerName(selectedGameServerIdx_) +
                                    (isPublic ? "" : "-" + group));
}

static int64_t orderOf(const NetMsg::GameServerStatus& server) {
    const ServerOrderData* const row = Data::LoadedTable<ServerOrderTable>().Get(server.idx);
    // A server without a row sorts by its index plus 10000, so index 12 becomes 10012 and falls
    // behind rows with smaller orders. The sum is made in 64 bits and cannot overflow.
    return row ? row->order : int64_t{server.idx} + 10000;
}
int64_t LoginUI_SelectGameServer::Sort_ServerOrder(const NetMsg::GameServerStatus& left,
                                                   const NetMsg::GameServerStatus& right) {
    // With order 5 on the left and 10012 on the right this gives -10007, so the left one comes
    // first.
    return orderOf(left) - orderOf(right);
}

Routine LoginUI_SelectGameServer::showServers(bool ofCharacters) {
    // orderOf reads the table as already loaded, so sorting must not begin before it is there. The
    // user is fetched after the wait, because he may be gone by then.
    co_await until([] { return Data::GetTable<ServerOrderTable>() != nullptr; });
    const auto user = LoginModule::Instance->user();
    if (!user) co_return;
    auto& servers = user->gameServerList.edit();
    // The comparison below dereferences both entries, so the null ones have to go first. The sort
    // is stable: servers of equal order keep their places.
    std::erase(servers, nullptr);
    std::ranges::stable_sort(
        servers, [](const auto& left, const auto& right) { return Sort_ServerOrder(*left, *right) < 0; });
    const auto choose = [this](int32_t idx) { OnGameServerSelected(idx); };
    if (ofCharacters) {
        findMyCharacterWnd->Show(user->characterList, user->gameServerList, choose);
    } else {
        selectServerWnd->Show(user->gameServerList, choose);
    }
}

void LoginUI_SelectGameServer::OnClickSelectGameServer() {
    const auto user = LoginModule::Instance->user();
    const auto flow = loginFlow();
    if (!user || !flow) return;
    const auto status = user->GetSelectedServerStatus(selectedGameServerIdx_);
    // A server closed to new characters still admits players who have one there. Managers pass in
    // either case.
    if (!Session::IsManager() && status.restrictChrCreate && status.chrListInServer.empty()) {
        return Toast::ShowMsg(Toast::Key("errormsgs", "selectgameserver.create_character_restricted"));
    }
    if (guestBindingWindow->isActive()) return;
    // Set before SelectGameServer, so that the first report about the queue is not missed. The
    // reference is checked because the panel may be gone when a report arrives.
    flow->OnWaitingOrder([self = Ref(this)](std::function<void()> cancel, int32_t order) {
        if (self) self->OnLoginFlowWaitingOrder(std::move(cancel), order);
    });
    flow->SelectGameServer(selectedGameServerIdx_);
    // Stored for SeletRecommendedServer, which tries this index before the others.
    LoginStep::User::setSelectedGameServerIdx(selectedGameServerIdx_);
}

// --- His account ---

void LoginUI_SelectGameServer::DoGuestBinding() {
    const auto flow = loginFlow();
    // Asks the running flow, not the saved type, which account is in use; without a flow nothing
    // opens.
    if (flow && flow->SelectedLoginAccountType() == AccountType::Guest) guestBindingWindow->Show(true);
}

void LoginUI_SelectGameServer::ShowLoginMappingKeyPopUpIfNeeded(AccountType platformLoginType) {
    const bool isOffered = LoginMappingKeyDisplayPopUp::MappingKeySet &&
                           VersionCheckModule::ShouldShowMappingKeyPopUp(platformLoginType);
    const bool isOld = VersionCheckModule::IsOldApp();
    const bool isLinked = LoginMappingKeyDisplayPopUp::MappingDate != 0;
    // At most one of the two buttons shows: the old application displays the key, the new one
    // offers to link it until a mapping date is known.
    Btn_ShowMappingDisplay->object()->setActive(isOffered && isOld);
    Btn_ShowMappingLink->object()->setActive(isOffered && !isOld && !isLinked);
    // The saved wish to hide the pop-up stops just this automatic opening; the buttons keep
    // working.
    if (isOffered && !ClientSaveData::LoginMappingPopUpHide.get()) DoShowMappingPopUP();
}

void LoginUI_SelectGameServer::DoShowMappingPopUP() {
    if (VersionCheckModule::IsOldApp()) {
        LoginMappingKeyDisplayPopUp::Show();
    } else if (LoginMappingKeyDisplayPopUp::MappingDate == 0) {
        // In the new application, once a date is set, neither pop-up opens.
        LoginMappingKeyLinkPopUp::Show();
    }
}

// --- What he may do ---

void LoginUI_SelectGameServer::setChoiceInteractable(bool interactable) {
    for (const auto& each : {Btn_ShowGameServerList, Btn_ShowMyChrList, Btn_SelectGameServer,
                             Btn_PlatformLogout, Btn_GuestBinding}) {
        GUIHelper::SetInteractable(each, interactable);
    }
}

void LoginUI_SelectGameServer::OnLoginFlowWaitingOrder(std::function<void()> cancelable,
                                                       int32_t waitingOrder) {
    cancelSelectGameServer_ = std::move(cancelable);
    // The function itself tells whether the player waits. Given one and the order 12, the choice
    // is locked, the select button makes way for the waiting display, and the text shows 12.
    const bool waits = cancelSelectGameServer_ != nullptr;
    setChoiceInteractable(!waits);
    Btn_SelectGameServer->object()->setActive(!waits);
    waiting->setActive(waits);
    // Any order but 0 hides the connecting display, -1 for an unknown place included.
    if (waitingOrder != 0) loginSceneUI().connecting->setActive(false);
    GUIHelper::SetActiveAndInteractable(Btn_CancelSelectGameServer, waits, waits);
    waitingOrder_ = waitingOrder;
    showWaitingOrder();
}
void LoginUI_SelectGameServer::showWaitingOrder() {
    tmp_waitingOrder->setText(waitingOrder_ < 0
                                  ? LocalStringMgr::getString("buttontxt", "waiting")
                                  : LocalStringMgr::getFormat("buttontxt", "waitingnum", {waitingOrder_}));
}

void LoginUI_SelectGameServer::OnProcessStateChanged(bool processing) {
    // The end of processing alone does not free the buttons: without a user there is nothing to
    // choose from.
    setChoiceInteractable(!processing && LoginModule::Instance->user());
}

bool LoginUI_SelectGameServer::ClosePopUp() {
    // Closes one window for each call, the binding window before the lists, and returns true if
    // there was one to close.
    if (guestBindingWindow->isActive()) {
        guestBindingWindow->Close();
        return true;
    }
    // The element type is spelled out because the two windows differ in type, so a plain braced
    // list could not deduce one.
    for (WidgetWindow* const list :
         std::initializer_list<WidgetWindow*>{selectServerWnd, findMyCharacterWnd}) {
        if (!list->isActive()) continue;
        list->Show(false);
        return true;
    }
    return false;
}

} // namespace game
