#pragma once

#include "client/login/FindMyCharacterWindow.h"
#include "client/login/SelectServerWindow.h"
#include "client/login/panels/GuestBindingWindow.h"
#include "client/login/panels/LoginUI.h"

namespace game {

// Lets the player choose a game server, beginning with the one that suits him, and wait for a place there.
class LoginUI_SelectGameServer : public LoginUI {
public:
    Ref<Label> selectedGameServerName;
    Ref<Image> imgPlatformFB, imgPlatformGoogle, imgPlatformApple, imgPlatformGuest; // of his account
    Ref<Button> Btn_ShowGameServerList, Btn_ShowMyChrList, Btn_SelectGameServer, Btn_PlatformLogout;

    // There while he waits in the queue.
    Ref<SceneObject> waiting;
    Ref<Label> tmp_waitingOrder;
    Ref<Button> Btn_CancelSelectGameServer;

    Ref<SelectServerWindow> selectServerWnd;
    Ref<FindMyCharacterWindow> findMyCharacterWnd;
    Ref<Button> Btn_GuestBinding; // for guests, in editions that sign in through the cloud
    Ref<GuestBindingWindow> guestBindingWindow;
    Ref<Button> Btn_ShowMappingDisplay, Btn_ShowMappingLink; // while players move to a new application

    void Open(const LoginStep::User& user);
    // The player's place in the queue, and what takes him out of it; none once he waits no longer.
    void OnLoginFlowWaitingOrder(std::function<void()> cancelable, int32_t waitingOrder);
    void OnGameServerSelected(int32_t gameServerIdx);

    void OnProcessStateChanged(bool processing) override;
    bool ClosePopUp() override; // one of the two lists
    void Close() override {}

    // The server that the player chose last, else that of his last character, else the one where the game
    // wants new players.
    static int32_t SeletRecommendedServer(const LoginStep::User& user);
    // Below 0 when the left one comes first in the lists.
    static int64_t Sort_ServerOrder(const NetMsg::GameServerStatus& left,
                                    const NetMsg::GameServerStatus& right);

    void onCreate() override;
    COMPONENT

private:
    using Servers = SelectServerWindow::Servers;

    void RefreshSelectedGameServerName();
    void OnClickSelectGameServer();
    Routine showServers(bool ofCharacters);
    void setChoiceInteractable(bool interactable);
    void DoGuestBinding();
    void ShowLoginMappingKeyPopUpIfNeeded(AccountType platformLoginType);
    static void DoShowMappingPopUP();
    void showWaitingOrder();

    std::function<void()> cancelSelectGameServer_; // none unless he waits
    int32_t selectedGameServerIdx_ = -1;
    int32_t waitingOrder_ = 0; // his place in the queue; -1 while nobody knows it
};

} // namespace game
