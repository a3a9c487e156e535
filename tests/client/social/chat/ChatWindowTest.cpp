// Two players talk in the whole window of chat.
#include "client/social/chat/ChatWindow.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/field/loading/SceneLoader.h"
#include "client/net/stores/DataStore.h"
#include "client/news/IngamePushManager.h"
#include "client/news/LocalSystemMsgs.h"
#include "client/news/NotifierManager.h"
#include "client/news/SystemMsgStore.h"
#include "client/social/chat/ChatTab.h"
#include "client/social/chat/ChatWindowMini.h"
#include "client/social/chat/EmotionWidget.h"
#include "client/social/chat/GuildUnionFilterWidget.h"
#include "client/social/chat/LinesView.h"
#include "client/social/chat/WhisperMenu.h"
#include "client/social/chat/WorldChatWidget.h"
#include "client/social/users/UserListItem.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/windows/Ways.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "client/widgets/points/InfoBar.h"
#include "engine/device/Screen.h"
#include "messages/chat/Chat.h"
#include "messages/guildbattles/GuildUnions.h"
#include "messages/guildlife/GuildChat.h"
#include "messages/party/PartyInvitations.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/subjects/guilds/Guilds.h"
#include "tests/support/BothSides.h"
#include "tests/support/Heard.h"
#include "tests/support/PressKey.h"
#include "tests/support/client/Neighbour.h"
#include "tests/support/client/ShownRows.h"
#include "tests/support/client/Told.h"
#include "tests/support/steps/FoundGuild.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

// Starts with the whole window open, beside Ann in the same village. Most tests act through the
// controls of the window and look at its tabs and rows, or at what reaches Ann.
class ChatWindowTest : public testing::Test {
protected:
    ChatWindowTest() {
        DataStore::init();
        PartyManager::init();
        // An id of 0 with no members means no party. The stores are static, so both ends of the
        // fixture empty them.
        PartyManager::instance().SetMembers(0, PartyType::Field, {});
        play.client.click(play.ui().mainMenuWindow()->chatMini.made()->Btn_OpenChat);
        frames(3);
    }
    ~ChatWindowTest() override {
        WhisperManager::instance().clear();
        PartyManager::instance().SetMembers(0, PartyType::Field, {});
        DataStore::init();
    }

    void frames(int count) { play.client.frames(count); }
    ChatWindow& window() const { return *WindowManager::get<ChatWindow>(false); }
    void click(Component* control) {
        play.client.click(control);
        frames(10);
    }
    // Fills the field and ends the edit as Enter does, without a key press. The ten frames let the
    // line go to the server and come back.
    void type(const char* text) {
        TextInput& input = *window().InputChat;
        input.edit();
        input.setText(text);
        input.editEnded(text, TextInput::End::Enter);
        frames(10);
    }
    // A hidden tab counts as missing, since grids may keep objects that are switched off. The
    // result is null if no visible tab bears the name.
    template <class Tab>
    static Tab* find(SmartGrid& tabs, const std::string& name) {
        for (SceneObject* const each : tabs.Objs()) {
            auto* const tab = each->get<Tab>();
            if (each->active() && tab->getText() == name) return tab;
        }
        return nullptr;
    }
    void open(const char* channel) {
        ChatTab* const tab = find<ChatTab>(*window().chatTabGrid, channel);
        // A failed ASSERT leaves just this helper. The test goes on, in the channel that was open
        // before.
        ASSERT_TRUE(tab) << channel;
        click(tab);
    }
    bool isOpen(const char* channel) {
        ChatTab* const tab = find<ChatTab>(*window().chatTabGrid, channel);
        return tab && tab->selected();
    }
    bool isNew(const char* channel) {
        ChatTab* const tab = find<ChatTab>(*window().chatTabGrid, channel);
        // A channel that is not there is not new either, so a false says nothing about whether its
        // tab exists.
        return tab && tab->mark->activeSelf();
    }
    std::string channels() {
        std::string names;
        for (SceneObject* const each : window().chatTabGrid->Objs()) {
            if (each->active()) names += each->get<ChatTab>()->getText() + ";";
        }
        return names;
    }
    // The lines in sight.
    static std::vector<std::string> read(const LinesView& lines) {
        std::vector<std::string> texts;
        for (SceneObject* const each : lines.grid->Objs()) {
            if (each->active()) texts.push_back(each->get<ChatLogWidget>()->tmp_msg->text);
        }
        return texts;
    }
    std::vector<std::string> read() {
        frames(10);
        return read(*window().chatLines);
    }
    std::vector<std::string> whispers() {
        frames(10);
        return read(*window().whisperMenu->lines);
    }
    void annWhispers(const char* msg) {
        ChatWhisper message;
        message.receiver = play.player.team->Id();
        message.msg = msg;
        ann.hero.ask(message);
        frames(10);
    }
    // It takes both players: he invites, Ann reads the id of the party from the notice and joins
    // with it. She must listen before he asks, and at(0) throws if no invitation has come.
    void makeParty() {
        Heard<PartyInvite::Notify> invited(ann.hero.client);
        PartyInvite invite;
        invite.targetId = ann.id();
        NetMsgExtension::Request(invite, play.player.client);
        frames(10);
        PartyJoin join;
        join.partyId = invited.all.at(0).partyId;
        ann.hero.ask(join);
        frames(10);
    }
    void giveHorns(int32_t count) {
        // Both sides need the horns: the server takes them, and the window counts those of the
        // client. No message tells the window of them, hence Invalidate().
        play.player.theirs().inventory.addMaterial(7911, count);
        mine().inventory.addMaterial(7911, count);
        for (TeamInfo* const each : bothSides(play.player)) each->team.level = 20;
        window().Invalidate();
        frames(3);
    }
    static TeamInfo& mine() { return *Session::getTeamInfo(); }

    PlayedField play{"Village", "Crusader", 3};
    Neighbour ann{play, "Ann", 3};
};

// The letters of the next line would be keys of the game.
TEST_F(ChatWindowTest, TakesOneLineAfterTheOther) {
    TextInput& input = *window().InputChat;
    input.edit();
    input.setText("Where are you?");
    // These are real keys, unlike in type(). After Enter the field is empty but still being
    // edited, so the next letters go into it.
    pressKey(Key::enter);
    EXPECT_TRUE(input.editing() && input.text().empty());
    frames(1);
    pressKey(Key::escape);
    EXPECT_EQ(input.text(), "") << "what was sent came back, to be sent again";
    input.edit();
    frames(1);
    pressKey(Key::enter);
    EXPECT_FALSE(input.editing()) << "he has nothing more to say";
}

TEST_F(ChatWindowTest, TheyTalkAndSeeWhereSomethingIsNew) {
    Heard<ChatPublic::Result> heard(ann.hero.client);
    type("Hello");
    ASSERT_THAT(heard.all, SizeIs(1));
    EXPECT_EQ(heard.all[0].msg, "Hello");
    EXPECT_EQ(window().InputChat->text(), "");
    // An unknown command is not said aloud, but it leaves the field like a line that was sent.
    type("/dance");
    EXPECT_THAT(heard.all, SizeIs(1));
    EXPECT_EQ(window().InputChat->text(), "");

    ChatPublic answer;
    answer.msg = "Hello yourself";
    ann.hero.ask(answer);
    EXPECT_THAT(read(), ElementsAre("You have reached Village.", "Hello", "Hello yourself"));
    open("World");
    EXPECT_THAT(read(), IsEmpty());
    ann.hero.ask(answer);
    frames(5);
    EXPECT_EQ(channels(), "World;Village;");
    EXPECT_TRUE(isNew("Village"));
    open("Village");
    EXPECT_FALSE(isNew("Village"));
    TeamInfo& anns = ann.hero.theirs();
    anns.inventory.addMaterial(7911, 2);
    anns.team.level = 20;
    // He is in Village. The first call is shown there too and so counts as read, but the one to
    // all worlds stands just in World and marks its tab.
    for (const bool toAllWorlds : {false, true}) {
        ChatWorld call;
        call.msg = "Herbs!";
        call.globalChat = toAllWorlds;
        ann.hero.ask(call);
        frames(5);
        EXPECT_EQ(isNew("World"), toAllWorlds) << "only those of this world stand here, too";
    }
    click(window().Btn_Hide);
    EXPECT_FALSE(ChatWindow::isFullOpened());
    ann.hero.ask(answer);
    click(play.ui().mainMenuWindow()->chatMini.made()->Btn_OpenChat);
    // The greeting of the place, "Hello", three answers and the call to this world make 6. One of
    // the answers came while the window was hidden.
    EXPECT_THAT(read(), SizeIs(6)) << "it went on hearing";
}

// What was taken for all worlds would not go back to this one, for the dearer horn.
TEST_F(ChatWindowTest, EachHornReachesItsOwnWorld) {
    Heard<ChatWorld::Result> heard(ann.hero.client);
    open("World");
    type("Herbs!");
    EXPECT_EQ(toast(), "Choose a herald's horn first. Then everybody hears you.");
    click(window().Tab_ChatWorld);
    // A click on the horn without owning one brings a question instead of choosing it.
    EXPECT_TRUE(MessageWindow::isMessageWindowActive()) << "he has none";
    click(MessageWindow::GetMessageWindow()->Btn_No);

    giveHorns(3);
    EXPECT_EQ(window().Tab_ChatWorld->getText(), "3");
    click(window().Tab_ChatGlobal);
    // Going where he is already must not put the chosen horn away, or the next line would not be
    // sent.
    click(window().Btn_ChatList); // where he is already
    type("Herbs for all!");
    open("World");
    click(window().Tab_ChatWorld);
    type("Herbs!");
    ASSERT_THAT(heard.all, SizeIs(2));
    EXPECT_TRUE(heard.all[0].globalChat);
    EXPECT_FALSE(heard.all[1].globalChat);
    // Each of the two lines took one horn from the same stock: 3 - 1 - 1 = 1.
    EXPECT_EQ(window().Tab_ChatWorld->getText(), "1");
    EXPECT_THAT(read(), ElementsAre("Herbs for all!", "Herbs!"));
    open("Village");
    EXPECT_THAT(read(), ElementsAre("You have reached Village.", "Herbs!"));
    open("World");
    click(window().Tab_ChatWorld);
    click(window().Tab_ChatWorld);
    type("Herbs!");
    EXPECT_THAT(heard.all, SizeIs(2)) << "a second click puts the horn away";
}

TEST_F(ChatWindowTest, TheyWhisperUntilOneHasEnough) {
    Heard<ChatWhisper::Result> heard(ann.hero.client);
    annWhispers("Psst");
    WhisperTab* const tab = find<WhisperTab>(*window().whisperTabGrid, "Ann");
    ASSERT_TRUE(tab);
    const auto waiting = [] { return NotifierManager::check({NotifyType::Whisper}); };
    EXPECT_TRUE(tab->mark->activeSelf() && waiting() == 1);
    // Two signs end at different times. The count of news falls to 0 once it was told, while the
    // mark on the tab stays until he opens the conversation.
    NotifierManager::Notify(NotifyType::Whisper);
    frames(1);
    EXPECT_TRUE(tab->mark->activeSelf() && waiting() == 0) << "it is new only once";
    click(tab);
    EXPECT_FALSE(tab->mark->activeSelf() || waiting() > 0);
    type("Yes?");
    EXPECT_THAT(whispers(), ElementsAre("Psst", "Yes?"));
    ASSERT_THAT(heard.all, SizeIs(2)) << "with her own";

    click(window().whisperMenu->Btn_addFriend);
    // The second click asks nothing again; it just says that he has asked.
    click(window().whisperMenu->Btn_addFriend);
    EXPECT_EQ(toast(), "You have asked that player already.");
    click(window().whisperMenu->Btn_blockUser);
    click(MessageWindow::GetMessageWindow()->Btn_Yes);
    EXPECT_TRUE(UserListItem::BlockUserCheck(ann.id()));
    EXPECT_FALSE(window().whisperMenu->object()->active());
    EXPECT_FALSE(find<WhisperTab>(*window().whisperTabGrid, "Ann"));
    // The conversation has closed under him. What he types now must not reach her, so Ann's count
    // stays at 2.
    type("Did she hear that?");
    EXPECT_THAT(heard.all, SizeIs(2));
}

TEST_F(ChatWindowTest, AHornIsNotForTheNextConversation) {
    Heard<ChatWorld::Result> heard(ann.hero.client);
    giveHorns(3);
    // Chooses a horn in World and then turns to a whisper. Each way back from there has to leave
    // the horn put away, or a private line would go to everybody.
    const auto whisperWithAHorn = [&] {
        open("World");
        click(window().Tab_ChatWorld);
        ASSERT_TRUE(window().Tab_ChatWorld->selected());
        annWhispers("Psst");
        click(find<WhisperTab>(*window().whisperTabGrid, "Ann"));
    };
    whisperWithAHorn();
    click(window().whisperMenu->Btn_blockUser);
    click(MessageWindow::GetMessageWindow()->Btn_Yes);
    type("My secret");
    // The second way back: the window is closed and opened again instead of the conversation
    // ending.
    click(window().Btn_Hide);
    play.client.click(play.ui().mainMenuWindow()->chatMini.made()->Btn_OpenChat);
    frames(3);
    type("Another one");
    EXPECT_THAT(heard.all, IsEmpty());
    EXPECT_EQ(window().Tab_ChatWorld->getText(), "3");
    for (int32_t left = 2; left >= 0; --left) {
        // The click is a switch, so it is made just when no horn is chosen. A horn may stay chosen
        // from one line to the next.
        if (!window().Tab_ChatWorld->selected()) click(window().Tab_ChatWorld);
        type("Herbs!");
    }
    EXPECT_THAT(heard.all, SizeIs(3));
    EXPECT_FALSE(window().Tab_ChatWorld->selected()) << "it was the last one";
}

// The server tells when the fight was; the character remembers when it heard of it.
TEST_F(ChatWindowTest, TellsOfTheFightsThatTheCharacterRemembers) {
    const auto own = Session::instance()->getAvatarGuild();
    mine().addPvpInfo(std::make_shared<TeamInfo::PvpInfo>(TeamInfo::PvpInfo{own, own, 1000}));
    // The same pair of fighters as in the remembered fight, but with the later time 2000. The list
    // must show one entry, with 1000.
    PvpSystemMsgStore::Add(std::make_shared<LocalPvpLog>(own, own), 2000);
    click(window().Btn_SystemLog);
    ASSERT_EQ(PvpSystemMsgStore::Instance->GetCount(), 1);
    EXPECT_EQ(PvpSystemMsgStore::Instance->GetAt(0)->Time, 1000u);
}

// The bar of points would lie over the buttons at its upper edge.
TEST_F(ChatWindowTest, NothingOfTheWindowBehindCoversIt) {
    // Upright, the bar of points and the upper buttons come to lie in the same place.
    Screen::resize(720, 1280);
    const WidgetWindow* const behind = leadTo({.window = "AchievementWindow"}); // with a bar of points
    frames(3);
    leadTo({.window = "ChatWindow"});
    frames(10);
    ASSERT_TRUE(behind->isActive() && ChatWindow::isFullOpened());
    // The click is the test: if the bar lay over the button, the window would stay open.
    click(window().Btn_Hide);
    EXPECT_FALSE(ChatWindow::isFullOpened());
    EXPECT_TRUE(Scenes::find<InfoBar>());
    // The size of the screen is not part of the fixture, so it is put back.
    Screen::resize(1280, 720);
}

// The player reads that the whisper was refused.
TEST_F(ChatWindowTest, AWhisperToNobodySaysSo) {
    ChatWindow::Show(uint64_t{12345}, "Bob");
    frames(3);
    type("Anybody?");
    // His own line is not shown, since nobody got it. The refusal stands alone.
    EXPECT_THAT(whispers(), ElementsAre("That player is not online."));
    // Leaving also takes the conversation out of the manager, not just out of sight.
    click(window().whisperMenu->Btn_leave);
    EXPECT_THAT(WhisperManager::instance().Whispers(), IsEmpty());
}

// The window would go on speaking to a party that has ended, and the next one would read its lines.
TEST_F(ChatWindowTest, LeavesAPartyThatHasEnded) {
    makeParty();
    open("Party");
    type("Follow me");
    EXPECT_THAT(read(), ElementsAre("Follow me"));
    // The channel goes with the party, and the window falls back to World.
    PartyManager::instance().LeaveFieldParty();
    frames(10);
    EXPECT_EQ(channels(), "World;Village;");
    EXPECT_TRUE(isOpen("World"));
    makeParty();
    EXPECT_TRUE(isOpen("World")) << "it is another one";
    open("Party");
    // The new party starts empty: "Follow me" was said to the old one.
    EXPECT_THAT(read(), IsEmpty());
}

// Each time that the phone loses its line for a moment, the party would be out of sight.
TEST_F(ChatWindowTest, ComesBackToAPartyThatOnlyTheConnectionHasLeft) {
    makeParty();
    open("Party");
    PartyManager& party = PartyManager::instance();
    const uint64_t id = party.fieldPartyId();
    // A copy, because the next calls empty the party, and the same members have to come back.
    const PartyManager::Members members = party.GetMembers(PartyType::Field);
    // The first round ends in Party, where the second begins. With text in the field the window
    // stays in World, so that the line does not change its readers under his hands.
    for (const bool isWriting : {false, true}) {
        party.SetMembers(0, PartyType::Field, {});
        frames(5);
        EXPECT_TRUE(isOpen("World"));
        if (isWriting) window().InputChat->setText("Herbs!");
        party.SetMembers(id, PartyType::Field, members);
        frames(5);
        EXPECT_EQ(isOpen("Party"), !isWriting);
    }
}

TEST_F(ChatWindowTest, NoticesLeadToItsLists) {
    click(window().Btn_Hide);
    // The word after the window's name picks the list to open, here the requests of friends.
    leadTo({"ChatWindow"}, std::string("Request"));
    frames(3);
    EXPECT_TRUE(window().userListObj->active());
    EXPECT_TRUE(play.ui().mainMenuWindow()->isActive()) << "the battle goes on beside it";
    ChatWindow::Show(ann.id(), "Ann");
    click(window().Btn_UserList);
    EXPECT_TRUE(find<TabMenu>(*window().userTabGrid, "Requests (0)")->selected()) << "as he left them";
    click(window().Btn_Hide);
    click(play.ui().mainMenuWindow()->chatMini.made()->Btn_OpenChat);
    // From the small box he always comes to the talk, even if he closed the window on its lists.
    EXPECT_TRUE(window().chatObj->active());
    play.ui().OnBackButton();
    EXPECT_FALSE(ChatWindow::isFullOpened());
}

// --- Guilds ---

TEST_F(ChatWindowTest, FoldsWhenThePlayerLeavesTheWorld) {
    EXPECT_TRUE(ChatWindow::isFullOpened());
    // The window has to fold within this call, for no frame runs before the check.
    SceneLoader::Load(SceneType::SelectScene);
    EXPECT_FALSE(ChatWindow::isFullOpened());
}

// Makes him a member on the client alone. The history of the guild comes from a canned answer, so
// each test decides how many lines there are and whether they are refused.
class GuildChatWindowTest : public ChatWindowTest {
protected:
    GuildChatWindowTest() {
        GuildSchema row;
        row.Id = 7;
        row.guildName = "Owls";
        const auto member = GuildMemberType::Member;
        Session::instance()->guildJoinState =
            std::make_shared<GuildJoinStateSchema>(row, play.player.team->Id(), member);
        mine().blockUserInfo.Add(99, "Bob");
        // The answer must be in place before the change is told, because then the window may ask
        // for the history.
        answerHistory(2);
        DataStore::GuildInfoChanged(false);
        frames(10);
    }
    // Ann's lines, and one of somebody whom he has blocked.
    void answerHistory(int32_t count) {
        play.game.server.wire.answer<GuildChatHistory>([=, this](const GuildChatHistory& request) {
            ++asked;
            auto reply = std::make_shared<GuildChatHistory::Result>(&request);
            // More than the answer holds, so that the list takes it that older lines are still to
            // be had.
            reply->totalCount = 60;
            auto& lines = reply->chatmsgs.edit();
            for (int32_t i = 0; i <= count; ++i) {
                auto line = std::make_shared<GuildChatItem>();
                line->senderId = i == count ? 99 : ann.id();
                line->senderName = "Ann";
                line->msg = "line " + toText(i);
                lines.push_back(line);
            }
            return reply;
        });
    }
    void receive() {
        NetMsgExtension::Request(GuildChatHistory(), play.player.client);
        frames(10);
    }
    int asked = 0;
};

TEST_F(GuildChatWindowTest, ReadsWhatTheGuildHasSaidBefore) {
    open("Guild");
    EXPECT_THAT(read(), ElementsAre("line 0", "line 1"));
    EXPECT_EQ(asked, 1) << "once, however often it is drawn";

    // The list stood still once older lines were refused.
    answerHistory(40);
    receive();
    play.game.server.wire.answer<GuildChatHistory>(
        [](const GuildChatHistory& request) { return refusal(&request, "guild.none"); });
    ScrollView& scroll = *window().chatLines->scroll;
    // 1 is the upper end, and 1.1 is pulled beyond it, which asks for older lines. The list is
    // locked until the answer comes, and a refusal has to unlock it as well.
    scroll.setNormalizedPosition({0, 1.1f});
    frames(2);
    EXPECT_FALSE(scroll.enabled()) << "they are on their way";
    EXPECT_TRUE(play.client.until([&] { return scroll.enabled(); }, 5));
    EXPECT_FALSE(window().moreDataLoadingIcon->activeSelf());

    // Resting exactly at the upper end asks for nothing. It takes the wheel to ask from there.
    scroll.setNormalizedPosition({0, 1});
    Input::movePointer(Rect::of(*scroll.object()).center());
    frames(5);
    EXPECT_TRUE(scroll.enabled());
    Input::turnWheel(1);
    frames(1);
    EXPECT_FALSE(scroll.enabled()) << "the wheel brings them, too";
    EXPECT_TRUE(play.client.until([&] { return scroll.enabled(); }, 5));

    // Without the player's doing the newest line stays in sight.
    window().chatLines->toNewest();
    frames(3);
    // A new size moves the rows without a hand on the list, and that must not count as scrolling
    // away. The last size is the usual one again.
    for (const Vector2 size : {Vector2(720, 1280), Vector2(1280, 720)}) {
        Screen::resize(static_cast<int32_t>(size.x), static_cast<int32_t>(size.y));
        frames(5);
        EXPECT_FALSE(window().chatLines->isAway());
    }

    click(window().Btn_GuildLink);
    EXPECT_TRUE(window().guildMarkObj->activeSelf());
    giveHorns(1);
    // The horn for all worlds takes the sign of the guild off, and while it is chosen a click on
    // the sign does not bring it back.
    for (Component* const each :
         std::initializer_list<Component*>{window().Tab_ChatGlobal, window().Btn_GuildLink}) {
        click(each);
        EXPECT_FALSE(window().guildMarkObj->activeSelf()) << "other servers do not know the guild";
    }

    DataStore::GuildInfoChanged(true);
    Session::instance()->guildJoinState = nullptr;
    frames(5);
    EXPECT_EQ(channels(), "World;Village;");
}

// The whole village would read what is meant for his guild.
TEST_F(GuildChatWindowTest, WhatHeWritesIsForWhomHeBeganToWriteTo) {
    open("Guild");
    const Heard<ChatPublic::Result> heard(ann.hero.client);
    window().InputChat->edit();
    window().InputChat->setText("Our gate is open at nine");
    // The guild is lost in the middle of a line. The first Enter is held back and the text is
    // kept; the next one counts as meant for those who read here now.
    Session::instance()->guildJoinState = nullptr;
    DataStore::GuildInfoChanged(true);
    frames(5);
    type("Our gate is open at nine");
    EXPECT_THAT(heard.all, IsEmpty());
    EXPECT_EQ(toast(), "Those you wrote to are gone. Send it again to say it here.");
    EXPECT_EQ(window().InputChat->text(), "Our gate is open at nine");
    type("Hello");
    EXPECT_THAT(heard.all, SizeIs(1));
}

// The line would take the game with it.
TEST_F(GuildChatWindowTest, SignsNothingForAGuildThatHeHasLost) {
    open("Village");
    click(window().Btn_GuildLink);
    const Heard<ChatPublic::Result> heard(ann.hero.client);
    // The window is not told of it, so its sign is still on when the line goes out. The line must
    // then go unsigned.
    Session::instance()->guildJoinState = nullptr;
    type("Hello");
    ASSERT_THAT(heard.all, SizeIs(1));
    EXPECT_EQ(heard.all[0].msg, "Hello");
}

// Ann leads a guild that is united with his.
TEST_F(ChatWindowTest, HearsOnlyTheUnitedGuildsThatHeWantsTo) {
    for (TestPlayer* const each : std::initializer_list<TestPlayer*>{&play.player, &ann.hero}) {
        // Founding a guild is checked against gold and level, and both the client and the server
        // keep a copy of them.
        for (TeamInfo* const side : bothSides(*each)) {
            side->team.gold = 5000;
            side->team.level = 9;
        }
        foundGuild(*each, each == &ann.hero ? "Hawks" : "Owls");
    }
    GuildUnionRequest wish;
    wish.targetGuildId = guilds.of(play.game.server).find("Hawks")->Id();
    play.player.ask(wish);
    GuildUnionComplete agreement;
    // The id of the request is read from his own store, where it must have arrived by now. at(0)
    // throws if it has not.
    agreement.unionUid = DataStore::instance().GetUnionRequestUnionIdList(DataStore::myGuildId()).get().at(0);
    ann.hero.ask(agreement);
    window().Invalidate();
    frames(10);
    open("Allied guilds");
    const auto annSays = [this](const char* msg) {
        GuildUnionChat line;
        line.guildIds = {DataStore::myGuildId()};
        line.msg = msg;
        ann.hero.ask(line);
        return read();
    };
    EXPECT_THAT(annSays("one"), ElementsAre("one"));
    click(window().Btn_GuildUnionFilter);
    const auto rows = rowsOf<GuildUnionFilterListItem>(*window().guildUnionFilter->unionListGrid);
    ASSERT_THAT(rows, SizeIs(1));
    EXPECT_EQ(rows[0]->getText(), "Hawks");
    EXPECT_TRUE(rows[0]->selected());
    click(rows[0]);
    EXPECT_FALSE(rows[0]->selected());
    // Her line came in but is hidden by the filter, so the list still ends with "one".
    EXPECT_THAT(annSays("two"), ElementsAre("one"));
    const Heard<GuildUnionChat::Result> heard(ann.hero.client);
    type("Nobody hears me");
    EXPECT_THAT(heard.all, IsEmpty());
    click(window().Btn_UserList);
    click(window().Btn_ChatList);
    // Going to the users and back closes the list of the filter, but the choice in it stays.
    EXPECT_FALSE(window().Btn_GuildUnionFilter->selected());
    click(window().Btn_GuildUnionFilter);
    EXPECT_FALSE(rows[0]->selected());
    click(rows[0]);
    // One, two and three: what was said while her guild was filtered out is shown once he wants it
    // again. His own unheard line is not among them.
    EXPECT_THAT(annSays("three"), SizeIs(3));
}

} // namespace
} // namespace game
