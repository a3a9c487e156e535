#include "client/social/mail/MailWindow.h"

#include "client/app/modules/ModuleManager.h"
#include "client/login/LoginModule.h"
#include "client/net/stores/MailStock.h"
#include "client/social/mail/MailWriteMsgWindow.h"
#include "client/social/mail/OpenSendMailBoxWindow.h"
#include "client/ui/windows/Window.h"
#include "records/mail/MailSchema.h"
#include "records/team/SimpleTeamInfo.h"
#include "server/Mailbox.h"
#include "server/accounts/NewCharacter.h"
#include "tests/support/PlayedBag.h"

namespace game {
namespace {

class MailWindowTest : public PlayedBag {
protected:
    MailWindowTest() {
        MailStock::init();
        MailStock::ClearMails();
        player.there().account->mails.clear(); // without the welcome
    }
    ~MailWindowTest() override { MailStock::ClearMails(); }

    void arrive(const char* title, const char* chest) {
        const auto mail = Mailbox::write(player.theirs().Id(), MailType::Normal);
        mail->title = title;
        mail->chestid = chest;
        mail->createSec -= 100 - static_cast<uint32_t>(player.there().account->mails.size());
        Mailbox::send(game.server, mail);
    }
    MailListWidget& open() {
        window = WindowManager::open<MailWindow>();
        TestPlayer::soon([&] { return std::ssize(MailStock::mails()) == held(); });
        client.frames(2);
        return *window->list;
    }
    int64_t held() const { return std::ssize(player.there().account->mails); }
    MailItemWidget& row(std::size_t i) const {
        return *window->list->grid->Objs().at(i)->get<MailItemWidget>();
    }
    std::string seen() {
        client.frames(2);
        std::string all;
        for (SceneObject* const each : window->list->grid->Objs()) {
            if (each->active()) all += each->get<MailItemWidget>()->tmp_labelTitle->text + "|";
        }
        return all;
    }
    MailWindow* window = nullptr;
};

TEST_F(MailWindowTest, GivesWhatIsInAMail) {
    arrive("Potions", "Mail_Welcome");
    arrive("A word", "");
    open();
    EXPECT_EQ(seen(), "A word|Potions|");
    EXPECT_TRUE(row(1).Btn_Receive->object()->active() && !row(1).Btn_Delete->object()->active());
    EXPECT_TRUE(row(0).Btn_Delete->object()->active() && !row(0).Btn_Receive->object()->active());
    const int64_t gold = mine().team.gold;
    click(row(1).Btn_Receive);
    EXPECT_EQ(toast(), "You have taken it all.");
    EXPECT_EQ(mine().team.gold, gold + 500);
    EXPECT_TRUE(agrees());
    EXPECT_EQ(seen(), "A word|");
    click(row(0).Btn_Delete);
    EXPECT_EQ(seen(), "");
    EXPECT_EQ(held(), 0);
    EXPECT_FALSE(window->list->Btn_ReceiveAll->object()->active());
}

TEST_F(MailWindowTest, TakesAllAndKeepsLetters) {
    for (const char* each : {"One", "Two"}) arrive(each, "Mail_Welcome");
    arrive("A word", "");
    MailListWidget& list = open();
    click(list.Btn_ReceiveAll);
    EXPECT_TRUE(agrees());
    EXPECT_TRUE(list.rewardResultObj->active());
    EXPECT_EQ(seen(), "A word|");
    arrive("Three", "Mail_Welcome");
    EXPECT_TRUE(TestPlayer::soon([] { return MailStock::mails().size() == 2; })) << "it comes by itself";
    click(list.Btn_DeleteAll);
    EXPECT_EQ(seen(), "Three|");
    EXPECT_EQ(held(), 1);
}

TEST_F(MailWindowTest, LoadsAllThatCameAtOnce) {
    for (int i = 0; i < 25; ++i) {
        const auto mail = Mailbox::write(player.theirs().Id(), MailType::Normal);
        mail->title = toText(i);
        mail->createSec -= 30 + static_cast<uint32_t>(i) / 4;
        player.there().account->mails.push_back(mail);
    }
    window = WindowManager::open<MailWindow>();
    MailStock::refreshMailStatus();
    EXPECT_TRUE(TestPlayer::soon([] { return MailStock::mails().size() == 10; }));
    for (int i = 0; i < 5; ++i) {
        MailStock::refreshMails(false);
        TestPlayer::soon([] { return !MailStock::waitServerNotify; });
    }
    EXPECT_EQ(MailStock::mails().size(), 25u);
}

TEST_F(MailWindowTest, SendsALetter) {
    auto& letter = *WindowManager::open<MailWriteMsgWindow>();
    const auto refusal = [&] {
        click(letter.Btn_Send);
        return toast();
    };
    EXPECT_EQ(refusal(), "It needs a title.");
    letter.title->setText("Hello");
    EXPECT_EQ(refusal(), "Write something first.");
    letter.msg->setText("How are you?");
    EXPECT_EQ(refusal(), "Who shall get it?");
    letter.receiver->setText("Nobody");
    EXPECT_EQ(refusal(), "There is no character of that name.");
    EXPECT_EQ(letter.title->text(), "Hello");
    letter.receiver->setText("Hunter");
    click(letter.Btn_Send);
    EXPECT_FALSE(letter.isActive());
    open();
    EXPECT_EQ(seen(), "Hello|");
    EXPECT_EQ(row(0).tmp_labelMsg->text, "How are you? ");
}

TEST_F(MailWindowTest, SendsAParcelToAFellow) {
    SceneObject::create("modules")->add<Component>()->start(ModuleManager::AddModule<LoginModule>());
    const auto sister = createCharacter("Sister", RaceType("ShadowArrow"), 5);
    player.there().account->teams.push_back(sister);
    const auto list = std::make_shared<LoginStep::TeamList>();
    list->teamlist.push_back(SimpleTeamInfo::create(sister->team, {}));
    LoginModule::Instance->SetStep(list);
    auto& sending = *WindowManager::open<OpenSendMailBoxWindow>(false, giveStack("Parcel", 2));
    click(sending.Btn_Send);
    EXPECT_EQ(held(), 0) << "to nobody";
    for (const int left : {1, 0}) {
        client.click(sending.grid->Objs().at(0)->get<Component>());
        click(sending.Btn_Send);
        EXPECT_EQ(toast(), "It is on its way to Sister.");
        EXPECT_EQ(mine().inventory.countMaterial(static_cast<int32_t>(itemType("Parcel"))), left);
        EXPECT_EQ(sending.isActive(), left > 0);
    }
    EXPECT_TRUE(agrees());
    EXPECT_EQ(player.there().account->mails.back()->teamId, sister->Id());
    ModuleManager::Release();
}

} // namespace
} // namespace game
