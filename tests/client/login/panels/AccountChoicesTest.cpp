/*
 * Checks the small windows that stand between a player and his account: the warning for guests,
 * the confirmation and login windows, and the choice among several accounts. They report through
 * callbacks, which the tests join into one string, so its words show what was answered, in which
 * order and how often. The list of accounts is not passed to its window but comes from the current
 * step of the login.
 */
#include "client/app/storage/ClientSaveData.h"
#include "client/login/panels/AccountWindows.h"
#include "client/login/panels/LoginGuestInfoPopUp.h"
#include "client/login/panels/PGSListWindow.h"
#include "client/ui/messages/MessageWindow.h"
#include "core/json/JsonSerialize.h"
#include "tests/support/login/TestLogin.h"

namespace game {
namespace {

TEST(LoginGuestInfoPopUp, TellsOfAnAccountAndMayNotDoSoAgain) {
    TestClient client;
    std::string answers;
    const auto note = [&](bool goesOn) { answers += goesOn ? "on " : "stop "; };
    const auto popup = [] { return Scenes::find<LoginGuestInfoPopUp>(); };
    LoginGuestInfoPopUp::Show(true, note);
    EXPECT_FALSE(popup()->tab_hide->object()->activeSelf()) << "of a new account he always hears";
    // The second call replaces the first popup, which goes without calling its note. That is why
    // answers holds only two words at the end, one for each button pressed.
    LoginGuestInfoPopUp::Show(false, note);
    client.frames(1);
    EXPECT_EQ(Scenes::all<LoginGuestInfoPopUp>().size(), 1u);
    client.click(popup()->tab_hide);
    EXPECT_TRUE(ClientSaveData::DoNotShowBindingAlert.get());
    client.click(popup()->Btn_ContinueLogin);
    client.frames(1);
    EXPECT_FALSE(popup());
    // Show still opens the popup although he has asked not to see it again. It only shows the tick
    // as set, so whoever calls it has to look at the saved choice first.
    LoginGuestInfoPopUp::Show(false, note);
    EXPECT_TRUE(popup()->tab_hide->isOn());
    client.frames(1);
    client.click(popup()->Btn_StopLogin);
    EXPECT_EQ(answers, "on stop ");
}

TEST(AccountWindows, AnswerOnceAndGo) {
    TestClient client;
    std::string told;
    auto* const confirm = Templates::make<AccountConfirmWindow>("Ui/AccountConfirmWindow", client.canvas());
    confirm->object()->setActive(true);
    // The password has six letters but seven bytes in UTF-8, because é takes two. Six stars show
    // that letters are counted.
    confirm->ShowWindow("ann", "s\u00e9same", [&](bool yes) { told += yes ? "yes " : "no "; });
    EXPECT_EQ(confirm->tmp_labelPw->text, "******");
    LoginAccountWindow::Show([&](bool cancelled) { told += cancelled ? "cancelled " : "in "; });
    FacebookLoginWindow::Show([&] { told += "closed"; });
    const std::initializer_list<Ref<Button>> buttons{confirm->Btn_Ok,
                                                     Scenes::find<LoginAccountWindow>()->Btn_Cancel,
                                                     Scenes::find<FacebookLoginWindow>()->Btn_Close};
    // The buttons are triggered directly, as the three windows are open at once and may cover each
    // other. Their order here gives the order of the words in told.
    for (const auto& each : buttons) each->clicked();
    client.frames(1);
    EXPECT_EQ(told, "yes cancelled closed");
    EXPECT_FALSE(Scenes::find<LoginAccountWindow>() || Scenes::find<FacebookLoginWindow>());
}

class PGSListWindowTest : public testing::Test {
protected:
    void open(const char* accounts) {
        const auto list = JsonSerialize::deserializeFromJson<PacketPlatformPGSList>(accounts);
        // The accounts have to be in the login's step before the window is shown, because it reads
        // them from there.
        auto step = std::make_shared<LoginStep::PlatformSvr_PGSList>();
        step->subid_list = list->subid_list;
        client.login().SetStep(step);
        show();
    }
    void show() {
        window = Templates::make<PGSListWindow>("Ui/PGSListWindow", client.canvas());
        // Both callbacks are set before Show, which can already close the window and call the
        // second one.
        window->selectPGSUserNid = [this](const std::string& userNid) { told += userNid + " "; };
        window->pgsWindowClose = [this] { told += "closed "; };
        window->Show(true);
        client.frames(1);
    }
    PGSAccountItem& account(int idx) {
        return *window->gridPGSAccountList->Objs()[idx]->get<PGSAccountItem>();
    }

    TestLogin client;
    PGSListWindow* window = nullptr;
    std::string told;
};

TEST_F(PGSListWindowTest, LetsThePlayerChooseAnAccountByItsCharacters) {
    // One account for each case. Two characters give "Ann and 1 more", and a server that is no
    // number does no harm to Cleo. The unknown type "?" gets the guest's picture and reads as
    // having no characters, though Dan is listed. The last one, with the number 0, waits for its
    // deletion.
    open(R"({"subid_list": [
        {"account_type": "4", "user_nid": "11", "character_list": [
            {"char_sid": "Ann", "server_nid": "1"}, {"char_sid": "Ben", "server_nid": "2"}]},
        {"account_type": "1", "user_nid": "12", "character_list": [{"char_sid": "Cleo", "server_nid": "x"}]},
        {"account_type": "?", "user_nid": "13", "character_list": [{"char_sid": "Dan", "server_nid": "1"}]},
        {"account_type": "2", "user_nid": "0", "character_list": []}]})");
    const char* const texts[] = {"Ann and 1 more", "Cleo", "No characters yet", "Will be deleted"};
    for (int i = 0; i < 4; ++i) EXPECT_EQ(account(i).accountDesc->text, texts[i]);
    EXPECT_TRUE(account(0).imgPlatformFB->object()->activeSelf());
    EXPECT_TRUE(account(2).imgPlatformGuest->object()->activeSelf());

    client.click(window->btn_PGSLogin);
    EXPECT_EQ(told, "") << "nothing is chosen";
    // An account that will be deleted brings a message instead of being chosen. Its number does
    // not turn up in told later on.
    client.click(account(3).Btn_Select);
    client.frames(1);
    EXPECT_TRUE(MessageWindow::isMessageWindowActive());
    MessageWindow::CloseWnd();
    client.frames(1);
    client.click(account(0).Btn_Select);
    client.frames(1);
    // The second character of this account is Ben on server 2, whose number is shown as the
    // server's name.
    EXPECT_EQ(window->gridPGSCharList->Objs()[1]->get<PGSCharItem>()->serverName->text, "Morning Star");
    client.click(window->btn_PGSLogin);
    // The account is reported before the window says that it closes.
    EXPECT_EQ(told, "11 closed ");
    EXPECT_FALSE(window->isActive());
}

TEST_F(PGSListWindowTest, ClosesAtOnceWhenNobodyKnowsTheAccounts) {
    // No step with a list was set, so the window has nothing to offer. It closes without reporting
    // an account.
    show();
    EXPECT_FALSE(window->isActive());
    EXPECT_EQ(told, "closed ");
}

} // namespace
} // namespace game
