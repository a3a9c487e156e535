/*
 * Shows what the title screen says about accounts: the guest's warning, binding, the choice
 * between found accounts, withdrawal, mapping keys and reconnecting. The fixture loads the login
 * scene once per test and hides the patch window. Each test then makes or shows the popups it
 * needs and sets the state they read before opening them. Where a popup would stay in the way of
 * the next picture, it is destroyed at once.
 */
#include "client/app/status/VersionCheckModule.h"
#include "client/login/LoginScene.h"
#include "client/login/ReconnectWindow.h"
#include "client/login/panels/GuestBindingWindow.h"
#include "client/login/panels/LoginGuestInfoPopUp.h"
#include "client/login/panels/LoginMappingKeyDisplayPopUp.h"
#include "client/login/panels/LoginMappingKeyLinkPopUp.h"
#include "client/login/panels/LoginSceneUI.h"
#include "client/ui/messages/MessageWindow.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/login/TestAccountSystem.h"
#include "tests/support/login/TestLogin.h"

namespace game {
namespace {

// What the title screen says of accounts.
class AccountScreens : public testing::Test {
protected:
    // A skip in SetUp() also skips the body of the test, so the tests need not ask for a display
    // themselves.
    void SetUp() override {
        if (!window) GTEST_SKIP() << "no display";
        Scenes::load("LoginScene");
        client.frames(2);
        LoginScene::instance()->patchWindow->object()->setActive(false); // it is done
    }

    // The client stands before the window because the window is built from it; it is also
    // destroyed after it.
    TestLogin client;
    TestWindow window{client};
};

TEST_F(AccountScreens, Choices) {
    LoginGuestInfoPopUp::Show(false, {});
    window.look("account-alert");
    // Destroyed at once and not at the end of a frame, so that it is gone before the binding
    // window is pictured.
    Scenes::find<LoginGuestInfoPopUp>()->object()->destroyNow();

    const TestAccountSystem google(AccountType::Google), facebook(AccountType::Facebook);
    auto* const binding = Templates::make<GuestBindingWindow>("Ui/GuestBindingWindow", client.canvas());
    binding->Show(true);
    MessageWindow::CloseWnd();
    window.look("account-binding");
    binding->object()->destroyNow();

    // The second is copied from the first before the characters are added. It therefore shares the
    // number "11" but has an empty list, which puts an account with two characters and one with
    // none side by side.
    AccountPgsTokenSubidListData first{.account_type = "0", .user_nid = "11"}, second = first;
    first.character_list = {{"1", "", "", "Annika"}, {"2", "", "", "Bertram"}};
    second.account_type = "1";
    const auto step = std::make_shared<LoginStep::PlatformSvr_PGSList>();
    step->subid_list = {first, second};
    step->PGSUserName = "Ann of the Mill";
    // The login goes through its first step and then to the one that carries the accounts. That
    // step is in place before the list is shown.
    client.login().SetStep(std::make_shared<LoginStep::LoginInitiated>());
    client.login().SetStep(step);
    auto* const list = Templates::make<PGSListWindow>("Ui/PGSListWindow", client.canvas());
    list->Show(true);
    client.frames(2);
    client.click(list->gridPGSAccountList->Objs()[0]->get<PGSAccountItem>()->Btn_Select);
    client.frames(2);
    window.lookUprightToo("account-list");
}

TEST_F(AccountScreens, GivingItUp) {
    auto* const ui = Templates::make<LoginSceneUI>("Ui/LoginSceneUI", Scenes::findObject("title"));
    ui->object()->setActive(true);
    ui->startForLife(ModuleManager::AddModule<WithdrawalManager>());
    // The mode is stored in the manager before the interface is opened, so that each round shows
    // its own state. The mode also ends the picture's name, which keeps the two pictures apart.
    for (const WithdrawalMode mode : {WithdrawalMode::Withdrawal, WithdrawalMode::Cancel}) {
        WithdrawalManager::Instance->setWithdrawalInfo(std::make_shared<WithdrawalInfo>(
            WithdrawalInfo{.mode = mode, .accountType_start = AccountType::Google}));
        ui->OpenUI(ui->loginUI_Withdrawal).Open();
        window.look("account-withdrawal-" + toText(mode));
    }
}

TEST_F(AccountScreens, Keys) {
    LoginMappingKeyDisplayPopUp::SetMapping("AB12CD34E5", 0);
    LoginMappingKeyDisplayPopUp::Show();
    window.look("account-key");
    Scenes::find<LoginMappingKeyDisplayPopUp>()->object()->destroyNow();
    // The mark is static and outlives the popup, so it is taken back by hand before the link popup
    // is shown.
    LoginMappingKeyDisplayPopUp::MappingKeySet = false;
    LoginMappingKeyLinkPopUp::Show();
    window.look("account-link");
}

TEST_F(AccountScreens, Reconnecting) {
    auto* const reconnect = Templates::make<ReconnectWindow>("Ui/ReconnectWindow", nullptr);
    // The reconnect window and the login window are components of one object, and it is the latter
    // that is shown.
    reconnect->object()->get<LogInWindow>()->Show();
    client.frames(40);
    window.look("reconnect");
    // It was made without a parent, so the test removes it itself.
    reconnect->object()->destroyNow();
}

} // namespace
} // namespace game
