// Players of the sample game write letters, and take what is in their mails.
#include "client/social/mail/MailWindow.h"

#include "client/app/modules/ModuleManager.h"
#include "client/net/login/LoginModule.h"
#include "client/net/stores/MailStock.h"
#include "client/news/NotifierManager.h"
#include "client/social/mail/MailWriteMsgWindow.h"
#include "client/social/mail/OpenSendMailBoxWindow.h"
#include "client/ui/messages/OpenTextWindow.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "engine/device/Screen.h"
#include "messages/chat/Mailbox.h"
#include "messages/chat/SendMail.h"
#include "messages/friends/Friends.h"
#include "messages/guild/GuildMembership.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/mail/MailSchema.h"
#include "records/team/SimpleTeamInfo.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/accounts/NewCharacter.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/social/Mailbox.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/PressKey.h"
#include "tests/support/steps/TapTwice.h"

namespace game {
namespace {

// Two mailboxes are compared here: the server's, reached through held(), and the client's
// MailStock, which the window draws. MailStock is static and outlives a test, so it is emptied
// before and after each.
class MailWindowTest : public PlayedBag {
protected:
    MailWindowTest() {
        MailStock::init();
        MailStock::ClearMails();
        held().clear(); // without the welcome
    }
    ~MailWindowTest() override { MailStock::ClearMails(); }

    std::vector<std::shared_ptr<MailSchema>>& held() { return mailboxes.of(player.there()).mails.edit(); }
    // Each mail is dated a little later than the one before, 100 s ago, then 99, then 98, so the
    // newest-first list has one certain order. The mail returned is the one in the box, and tests
    // fill in msg, type or reward after it was sent.
    std::shared_ptr<MailSchema> arrive(const char* title, const char* chest) {
        auto mail = Mailbox::write(player.theirs().Id(), MailType::Notice);
        mail->title = title;
        mail->chestid = chest;
        mail->createSec -= 100 - static_cast<uint32_t>(held().size());
        Mailbox::send(game.server, mail);
        return mail;
    }
    // Waits until the client holds as many mails as the server. The client loads ten at a time, so
    // tests with more open the window themselves.
    MailListWidget& open() {
        window = WindowManager::open<MailWindow>();
        TestPlayer::soon([&] { return MailStock::mails().size() == held().size(); });
        client.frames(2);
        return *window->list;
    }
    MailItemWidget& row(std::size_t i) const {
        return *window->list->grid->Objs().at(i)->get<MailItemWidget>();
    }
    // Two frames let the list be drawn again first. Rows that are switched off are passed over,
    // and a list without mails gives an empty string.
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
    // A mail with a chest can only be taken, a letter only be deleted; the newer letter is row 0.
    EXPECT_TRUE(row(1).Btn_Receive->object()->active() && !row(1).Btn_Delete->object()->active());
    EXPECT_TRUE(row(0).Btn_Delete->object()->active() && !row(0).Btn_Receive->object()->active());
    const int64_t gold = mine().team.gold;
    click(row(1).Btn_Receive);
    EXPECT_EQ(toast(), "You have taken all there was.");
    EXPECT_EQ(mine().team.gold, gold + 500);
    EXPECT_TRUE(agrees());
    EXPECT_EQ(seen(), "A word|");
    click(row(0).Btn_Delete);
    EXPECT_EQ(seen(), "");
    EXPECT_TRUE(held().empty());
    EXPECT_FALSE(window->list->Btn_ReceiveAll->object()->active());
}

TEST_F(MailWindowTest, OpensALetterThatIsCutInTheList) {
    arrive("Short", "")->msg = "At nine.";
    std::string story;
    while (story.size() < 180) story += "We wait at the mill. ";
    arrive("Long", "")->msg = story;
    open();
    client.click(&row(1));
    EXPECT_FALSE(OpenTextWindow::isOpenTextWindowActive());
    client.click(&row(0));
    ASSERT_TRUE(OpenTextWindow::isOpenTextWindowActive());
    EXPECT_TRUE(OpenTextWindow::GetOpenTextWindow()->msgText->text.starts_with(story));
    OpenTextWindow::CloseWnd();
}

// The player has deleted a letter, and only the answer was lost.
TEST_F(MailWindowTest, IsFilledAnewAfterALostLine) {
    arrive("Potions", "Mail_Welcome");
    arrive("A word", "");
    open();
    // An answer still under way could fill the stock again right after it is cleared, and would
    // hide whether the window asks by itself.
    ASSERT_TRUE(client.until([] { return !MailStock::needRefresh && !MailStock::waitServerNotify; }, 5));
    // The box begins with the newest, so it is "A word" that goes.
    held().erase(held().begin());
    MailStock::ClearMails();
    EXPECT_TRUE(client.until([this] { return seen() == "Potions|"; }, 5)) << seen();
}

// What one character has read is still news for the others.
TEST_F(MailWindowTest, MarksWhatThisCharacterHasNotSeen) {
    arrive("A word", "");
    open();
    EXPECT_TRUE(row(0).newMark->activeSelf());
    window->Close();
    open();
    EXPECT_FALSE(row(0).newMark->activeSelf());
    window->Close();
    // What was seen is kept for each character's id; a changed id makes the client a different
    // character, and it is put back at the end.
    ++mine().team.Id; // another one
    WindowManager::open<MailWindow>();
    client.frames(2);
    EXPECT_TRUE(row(0).newMark->activeSelf());
    --mine().team.Id;
}

TEST_F(MailWindowTest, KeepsARowOpenThatShowsAllItGives) {
    arrive("A belt", "Box_Hunter");
    open();
    const auto shown = [&] {
        return std::tuple(row(0).showMore->object()->active(), row(0).showLess->object()->active(),
                          row(0).rewardGridMask->enabled());
    };
    EXPECT_EQ(shown(), std::tuple(true, true, true));
    click(row(0).showMore);
    EXPECT_EQ(shown(), std::tuple(false, true, false));
    window->InvalidateNow();
    client.frames(2);
    EXPECT_EQ(shown(), std::tuple(false, true, false));
    click(row(0).showLess);
    EXPECT_EQ(shown(), std::tuple(true, false, true));
}

TEST_F(MailWindowTest, RowsBeginWithTheFirstThing) {
    for (const char* each : {"A belt", "Another one"}) arrive(each, "Box_Hunter");
    open();
    const auto begins = [&] { return row(0).showItemScroll->content->anchoredPosition.x == 0; };
    // Opens the row and drags its things 100 to the left; 30 frames let the movement come to rest.
    // Tells whether they are away from the start.
    const auto move = [&] {
        click(row(0).showMore);
        const Vector2 middle = Rect::of(*row(0).showItemScroll->object()).center();
        client.drag(middle, middle - Vector2(100, 0));
        client.frames(30);
        return !begins();
    };
    ASSERT_TRUE(move());
    click(row(0).showLess);
    EXPECT_TRUE(begins());
    ASSERT_TRUE(move());
    // Row 0 showed "Another one" and now takes over "A belt", so neither the old position nor the
    // scrolling may be left from the mail before.
    click(row(0).Btn_Receive);
    EXPECT_EQ(seen(), "A belt|");
    EXPECT_TRUE(begins() && !row(0).showItemScroll->enabled());
}

TEST_F(MailWindowTest, TakesAllAndKeepsLetters) {
    for (const char* each : {"One", "Two"}) arrive(each, "Mail_Welcome");
    arrive("A word", "");
    MailListWidget& list = open();
    click(list.Btn_ReceiveAll);
    EXPECT_TRUE(agrees());
    EXPECT_TRUE(list.rewardResultObj->active());
    pressKey(Key::escape);
    client.frames(2);
    EXPECT_FALSE(list.rewardResultObj->active());
    EXPECT_EQ(seen(), "A word|") << "the letters are still there";
    arrive("Three", "Mail_Welcome");
    EXPECT_TRUE(TestPlayer::soon([] { return MailStock::mails().size() == 2; })) << "it comes by itself";
    // Only the letter goes: "Three" still has its chest, so deleting all must leave it in the list
    // and in the server's box.
    click(list.Btn_DeleteAll);
    EXPECT_EQ(seen(), "Three|");
    EXPECT_EQ(held().size(), 1u);
}

// The tables of this client may lack what is in it.
TEST_F(MailWindowTest, NeverOffersToDeleteWhatItCannotRead) {
    // Type and reward are changed after the sending. The reward cannot be read, yet it is
    // something, so the row offers to take it, deleting all refuses it, and a failed taking leaves
    // it in the box.
    const auto mail = arrive("Your purchase", "");
    mail->type = static_cast<int32_t>(MailType::StageUp);
    mail->reward = "offer.of.tomorrow";
    MailListWidget& list = open();
    EXPECT_TRUE(row(0).Btn_Receive->object()->active());
    click(list.Btn_DeleteAll);
    EXPECT_EQ(toast(), "Letters with something in them stay. Take it out first.");
    click(row(0).Btn_Receive);
    EXPECT_EQ(held().size(), 1u);
}

TEST_F(MailWindowTest, GivesNothingTwice) {
    const auto mail = arrive("Potions", "Mail_Welcome");
    const int64_t gold = player.theirs().team.gold;
    NetMsg::Mail_ReceiveReward request;
    // The same mail is named twice in one request: the first pays the 500, the second finds it
    // gone, and so does asking again.
    request.mailUids = {mail->Id, mail->Id};
    const auto reply = player.ask(request);
    ASSERT_EQ(reply.results.size(), 2u);
    EXPECT_EQ(reply.results[1]->result, ApplyRewardResult::NotExist);
    EXPECT_EQ(player.theirs().team.gold, gold + 500);
    EXPECT_EQ(player.ask(request).results[0]->result, ApplyRewardResult::NotExist);
}

TEST_F(MailWindowTest, KeepsWhatHasNoRoom) {
    for (uint64_t id = 1000; id < 1300; ++id) player.theirs().inventory.addItem(makeItem("FineSword_C", id));
    const auto mail = arrive("A belt", "Box_Hunter");
    open();
    click(row(0).Btn_Receive);
    EXPECT_EQ(toast(),
              "You have no room for all of that. Make some in your bag, or among your pets and mounts.");
    EXPECT_EQ(seen(), "A belt|");
    EXPECT_EQ(held().size(), 1u);
}

TEST_F(MailWindowTest, LoadsAllThatCameAtOnce) {
    for (int i = 0; i < 25; ++i) {
        // Not through arrive(), which would give each mail another time: all 25 are written in
        // about the same moment, and loading page by page must not lose or repeat those of equal
        // date.
        const auto mail = Mailbox::write(player.theirs().Id(), MailType::Notice);
        mail->title = toText(i);
        Mailbox::send(game.server, mail);
    }
    window = WindowManager::open<MailWindow>();
    MailStock::refreshMailStatus();
    EXPECT_TRUE(TestPlayer::soon([] { return MailStock::mails().size() == 10; }));
    // Ten are there, two more pages bring 20 and 25, and the remaining three calls must add
    // nothing. Each waits for its answer before the next is asked.
    for (int i = 0; i < 5; ++i) {
        MailStock::refreshMails(false);
        TestPlayer::soon([] { return !MailStock::waitServerNotify; });
    }
    EXPECT_EQ(MailStock::mails().size(), 25u);
}

// A list that is shorter than the window cannot be pulled for more.
TEST_F(MailWindowTest, FillsUpWhenLettersAreDeleted) {
    for (int i = 0; i < 35; ++i) arrive(toText(i).c_str(), "");
    window = WindowManager::open<MailWindow>();
    ASSERT_TRUE(TestPlayer::soon([] { return MailStock::mails().size() == 10; }));
    client.frames(2);
    // Nine of the ten loaded mails go, which leaves 26 on the server. The list has to load the
    // rest itself: up to ten, ten again after the next deletion, then the last six.
    MailStock::Delete({MailStock::mails().begin() + 1, MailStock::mails().end()}, {});
    window->list->Invalidate();
    for (const std::size_t more : {10, 10, 6}) {
        EXPECT_TRUE(client.until([&] { return MailStock::mails().size() == more; }, 3)) << more;
        client.frames(2);
        click(window->list->Btn_DeleteAll);
    }
}

TEST_F(MailWindowTest, FillsUpWhenTheScreenIsTurned) {
    for (int i = 0; i < 20; ++i) arrive(toText(i).c_str(), "");
    window = WindowManager::open<MailWindow>();
    client.wait(1);
    ASSERT_EQ(MailStock::mails().size(), 10u);
    // On a screen 2340 high ten rows no longer fill the list, so more must be loaded without a
    // pull.
    Screen::resize(1080, 2340);
    EXPECT_TRUE(client.until([] { return MailStock::mails().size() > 10; }, 3));
}

// The server keeps the last of several that say the same, and tells of each.
TEST_F(MailWindowTest, IsEmptyAfterTheOneLetterAboutThreeSales) {
    for (int i = 0; i < 3; ++i) {
        // The frames between let the client hear of each sale, so it is told of three mails though
        // one is held. Counting down by the one deleted would leave the badge at 2.
        Mailbox::send(game.server, Mailbox::write(player.theirs().Id(), MailType::Notice, "Sold"));
        client.frames(3);
    }
    open();
    ASSERT_EQ(seen(), "Sold|");
    EXPECT_TRUE(client.until([this] { return !window->list->hasMoreObj->activeSelf(); }, 5));
    click(row(0).Btn_Delete);
    client.frames(30);
    EXPECT_EQ(MailStock::mailCount(), 0) << "what the badge shows";
}

TEST_F(MailWindowTest, SendsALetterToSomebodyWhoIsAway) {
    uint64_t friendId = 0;
    {
        TestPlayer ann(game, "Ann", "Crusader");
        friendId = ann.team->Id();
    }
    // The client instance and the session are shared by all test players, and Ann was the last to
    // come; they are given back to the player before his window opens.
    GameClient::Instance = &player.client;
    Session::init().setTeamInfo(player.team, nullptr, nullptr, {}, nullptr);
    open();
    click(window->Btn_Write);
    auto& letter = *WindowManager::get<MailWriteMsgWindow>(false);
    EXPECT_EQ(TextInput::focused(), letter.receiver.get()) << "he writes at once";
    // Each refusal is answered by filling the next gap: title, then text, then receiver, then a
    // name that exists. What was written stays in the window until the letter is accepted.
    const auto refusal = [&] {
        click(letter.Btn_Send);
        return toast();
    };
    EXPECT_EQ(refusal(), "It needs a title.");
    letter.title->setText("Hello");
    EXPECT_EQ(refusal(), "Write something first.");
    letter.msg->setText("<size=90>How</size> are you; &ltb&gtwell?");
    EXPECT_EQ(refusal(), "Who shall get it?");
    letter.receiver->setText("Nobody");
    EXPECT_EQ(refusal(), "There is no character of that name.");
    EXPECT_EQ(letter.title->text(), "Hello");
    letter.receiver->setText("Ann");
    click(letter.Btn_Send);
    EXPECT_FALSE(letter.isActive());

    const auto& theirs = *mailboxes.of(game.server, friendId).mails;
    ASSERT_EQ(theirs.size(), 2u) << "the first one greets her";
    held().push_back(theirs[1]); // as she would see it
    WindowManager::close();
    open();
    EXPECT_EQ(seen(), "Hello|");
    // The size tag is taken out. The semicolon becomes U+037E and each & the wide U+FF06, so these
    // cannot turn into markup, and the sender's linked name is added at the end.
    EXPECT_EQ(row(0).tmp_labelMsg->text,
              "How are you\u037E \uFF06ltb\uFF06gtwell? — <link=chr>Hunter</link> ");
}

// Whoever does not want his letters goes without.
TEST_F(MailWindowTest, LeadersWriteToTheirWholeGuild) {
    // The player, Ann and Bob join the guild, Cleo does not, and Bob blocks the player. So of
    // these four only Ann should get the letter.
    TestPlayer ann(game, "Ann", "Crusader"), bob(game, "Bob", "Crusader"), cleo(game, "Cleo", "Crusader");
    NetMsg::GuildRequestJoin application;
    application.guildId = 1; // it takes everybody
    for (TestPlayer* const each : {&player, &ann, &bob}) each->ask(application);
    bob.theirs().blockUserInfo.Add(player.theirs().Id(), "Hunter");
    for (TestPlayer* const each : {&player, &ann, &bob, &cleo}) mailboxes.of(each->there()).mails = {};

    NetMsg::Mail_SendGuild letter;
    letter.title = letter.msg = "Hello";
    EXPECT_EQ(ann.refused(letter), "guild.noright");
    EXPECT_EQ(cleo.ask(letter).error, NetMsg::Mail_SendGuild::Error::NoGuild);
    const auto rank = guilds.of(game.server).membershipOf(player.theirs().Id());
    // The rank is raised in the server's own record, which is also handed to the session, so both
    // sides agree that he may write to the guild.
    rank->memberType = static_cast<int32_t>(GuildMemberType::SubMaster);
    GameClient::Instance = &player.client;
    Session::init().setTeamInfo(player.team, nullptr, rank, {}, nullptr);

    open();
    click(window->Btn_Write);
    auto& writing = *WindowManager::get<MailWriteMsgWindow>(false);
    click(writing.Tab_Guild);
    EXPECT_EQ(writing.receiver->text(), *rank->guildName);
    writing.title->setText("Ogre Den");
    writing.msg->setText("Tonight!");
    click(writing.Btn_Send);
    EXPECT_FALSE(writing.isActive() || writing.Tab_Guild->selected());
    const auto& hers = *mailboxes.of(ann.there()).mails;
    ASSERT_EQ(hers.size(), 1u);
    for (TestPlayer* const each : {&player, &bob, &cleo})
        EXPECT_TRUE(mailboxes.of(each->there()).mails.empty()) << each->theirs().Name().get();
    held().push_back(hers[0]); // as she sees it
    WindowManager::close();
    open();
    EXPECT_EQ(seen(), "Guild: Ogre Den|");

    click(window->Btn_Write);
    // Without a guild the tab cannot be chosen, even though it was still shown, and it disappears
    // when tapped.
    Session::instance()->guildJoinState = nullptr; // it has just sent him away
    click(writing.Tab_Guild);
    EXPECT_FALSE(writing.Tab_Guild->selected() || writing.Tab_Guild->object()->active());
}

TEST_F(MailWindowTest, KeepsWhatIsWrittenWhileTheFirstLetterIsStillOnItsWay) {
    open();
    click(window->Btn_Write);
    auto& letter = *WindowManager::get<MailWriteMsgWindow>(false);
    const std::pair<TextInput*, const char*> cases[] = {{letter.msg, "By the way"}, {letter.receiver, "Ann"}};
    for (const auto& [input, text] : cases) {
        held().clear();
        letter.receiver->setText("Hunter");
        letter.title->setText("One");
        letter.msg->setText("Hello");
        // The lag is set for the first letter alone: its answer is still out after 6 s and in
        // after 26. That late success must not close the window or wipe the field changed since.
        game.server.wire.lag = 400; // frames
        click(letter.Btn_Send);
        game.server.wire.lag = 0;
        client.wait(6);
        input->setText(text);
        click(letter.Btn_Send);
        EXPECT_EQ(toast(), "The last answer is still on its way.");
        client.wait(20);
        EXPECT_EQ(held().size(), 1u);
        EXPECT_TRUE(letter.isActive());
        EXPECT_EQ(input->text(), text);
    }
}

// The second answer would tell him that there is nothing, over the word that he has it.
TEST_F(MailWindowTest, TakesAMailOnceOverASlowLine) {
    arrive("Potions", "Mail_Welcome");
    open();
    game.server.wire.lag = 200;
    // Cleared so that only requests from here on are counted; the second tap must not send
    // another.
    game.server.wire.received.clear();
    click(row(0).Btn_Receive);
    client.wait(5);
    click(row(0).Btn_Receive);
    EXPECT_EQ(toast(), "The last answer is still on its way.");
    EXPECT_EQ(game.server.wire.all<NetMsg::Mail_ReceiveReward>().size(), 1u);
}

TEST_F(MailWindowTest, TheBadgeGoesAlsoWithTheWindowClosed) {
    arrive("Potions", "Mail_Welcome");
    open();
    game.server.wire.lag = 30;
    client.click(row(0).Btn_Receive);
    window->Close();
    for (const int32_t waiting : {1, 0}) {
        // The window is closed before the answer is in: at first the mail still counts, two
        // seconds later it is taken and the badge is gone. Update() runs before each check to
        // count anew.
        NotifierManager::Update();
        EXPECT_EQ(NotifierManager::check({NotifyType::Mail}), waiting);
        client.wait(2);
    }
}

TEST_F(MailWindowTest, LettersHaveTheirLimits) {
    TestPlayer ann(game, "Ann", "Crusader");
    NetMsg::Mail_SendMsg letter;
    letter.receiverName = "Hunter";
    // Sent straight to the server, past the window's own checks. Tags alone count as nothing
    // written; 31 letters are too many for a title and 201 for a text.
    const std::tuple<std::string, std::string, const char*> cases[] = {
        {"", "Hello", "mail.empty"},
        {"Hello", "<b></b>", "mail.empty"},
        {std::string(31, 'a'), "Hello", "chat.toolong"},
        {"Hello", std::string(201, 'a'), "chat.toolong"},
    };
    for (const auto& [title, msg, reason] : cases) {
        letter.title = title;
        letter.msg = msg;
        EXPECT_EQ(ann.refused(letter), reason) << title << msg;
    }
    letter.title = letter.msg = "Hello";
    player.theirs().blockUserInfo.Add(ann.team->Id(), "Ann");
    EXPECT_EQ(ann.refused(letter), "mail.notwanted");
    EXPECT_TRUE(held().empty());
}

TEST_F(MailWindowTest, SendsAParcelToAFellow) {
    SceneObject::create("modules")->add<Component>()->start(ModuleManager::AddModule<LoginModule>());
    // The sister must be known on both sides: to the server through the account, and to the client
    // through the login module's list of characters.
    const auto sister = createCharacter("Sister", RaceType("ShadowArrow"), 5);
    player.there().account->teams.push_back(sister);
    const auto list = std::make_shared<LoginStep::TeamList>();
    list->teamlist.push_back(SimpleTeamInfo::create(sister->team, {}));
    LoginModule::Instance->SetStep(list);
    auto& sending =
        *dynamic_cast<OpenSendMailBoxWindow*>(leadTo({"OpenSendMailBoxWindow"}, giveStack("Parcel", 2)));
    const auto& sent = mailboxes.of(game.server, sister->Id()).mails;
    click(sending.Btn_Send);
    EXPECT_TRUE(sent.empty()) << "to nobody";
    // Each round chooses the sister anew and taps twice, yet only one parcel may go. The window
    // closes by itself with the last one.
    for (const int left : {1, 0}) {
        client.click(sending.grid->Objs().at(0)->get<Component>());
        tapTwice(sending.Btn_Send);
        EXPECT_EQ(toast(), "It is on its way to Sister.");
        EXPECT_EQ(mine().inventory.countMaterial(itemNumber("Parcel")), left);
        EXPECT_EQ(sending.isActive(), left > 0);
    }
    EXPECT_TRUE(agrees());
    ASSERT_EQ(sent.size(), 2u);
    const auto reward = sent[0]->ParseReward(*sister);
    ASSERT_TRUE(reward);
    EXPECT_EQ(reward->items.size(), 1u) << "the lantern";
}

TEST_F(MailWindowTest, NoParcelIsSentThatIsGone) {
    const WidgetWindow& sending = *leadTo({"OpenSendMailBoxWindow"}, giveStack("Parcel", 1));
    client.frames(2);
    EXPECT_TRUE(sending.isActive());
    // The parcel is taken from the client's bag behind the window's back; the redraw has to notice
    // that none is left and close it.
    mine().inventory.takeMaterial(itemNumber("Parcel"), 1);
    WindowManager::Invalidate();
    client.frames(2);
    EXPECT_FALSE(sending.isActive());
}

} // namespace
} // namespace game
