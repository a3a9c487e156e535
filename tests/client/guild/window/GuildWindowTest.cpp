// The guild's window as players go through it, from the list of guilds to a guild of their own.
#include "client/guild/window/GuildWindow.h"

#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "client/battle/huds/CombatantHud.h"
#include "client/battle/view/Combatant.h"
#include "client/guild/donation/GuildDonateWidget.h"
#include "client/guild/home/GuildBasicWidget.h"
#include "client/guild/list/GuildCreateWidget.h"
#include "client/guild/list/GuildListWindow.h"
#include "client/guild/marks/GuildMarkChangeWidget.h"
#include "client/guild/window/GuildInfoWindow.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/net/stores/AvatarManager.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/marks/GuildMarkWidget.h"
#include "client/widgets/pictures/TextureUpDownLoader.h"
#include "core/tools/FileUtil.h"
#include "data/rewards/CashPurchaseInfo.h"
#include "engine/device/Folders.h"
#include "engine/device/PhotoKits.h"
#include "messages/guild/GuildManagement.h"
#include "messages/guild/GuildMembership.h"
#include "messages/guildlife/GuildChat.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/web/PictureServer.h"
#include "tests/support/BothSides.h"
#include "tests/support/Heard.h"
#include "tests/support/client/Click.h"
#include "tests/support/client/Neighbour.h"
#include "tests/support/client/ShownRows.h"
#include "tests/support/client/Told.h"
#include "tests/support/steps/FoundGuild.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::ElementsAre;
using testing::SizeIs;

// Takes one client through the guild window while a second player, bob, acts on the same server by
// requests alone. Clicks lead from the list to a guild's page, the founding page or the marks, and
// the expectations read what the window shows, what DataStore keeps and what the server has
// recorded. Several tests put their own answer in place of the server's to refuse a request or to
// hold its result back until the player has gone elsewhere. What bob does reaches the window only
// after some frames, so client.frames comes between his requests and the checks.
class GuildWindowTest : public testing::Test {
protected:
    // The player gets gold and crystals in both copies of his team, so client and server agree on
    // what he can pay. Bob gets nothing here; tests in which he founds a guild give him gold on
    // the server first.
    GuildWindowTest() {
        player.client.addReceiveFilter(&DataStore::init());
        for (TeamInfo* const each : bothSides(player)) {
            each->team.gold = 2000;
            each->addCrystal({.platform = Platform::Character, .crystal = 100});
        }
    }

    TestClient client;
    TestGame game;
    // Members are built in the order in which they are declared, so the game exists before the two
    // players that are made with it.
    TestPlayer bob{game, "Bob", "Crusader", 9}, player{game, "Hunter", "Crusader", 9};

    GuildWindow& open() {
        GuildWindow* const window = GuildWindow::open();
        EXPECT_TRUE(window);
        client.frames(10);
        return *window;
    }
    static GuildBasicWidget& home(const GuildWindow& window) {
        return *window.info->page<GuildBasicWidget>();
    }
    std::vector<std::string> names(const GuildWindow& window) const {
        std::vector<std::string> names;
        for (const auto* const row : rowsOf<GuildListItemWidget>(*window.list->grid))
            names.push_back(row->tmp_guildname->text);
        return names;
    }
    // Founds a guild by the window's own buttons, unlike foundGuild, and so also checks that page.
    // The mark at index 4 of the grid is mark 5, as marks count from 1. It needs enough gold, or a
    // question comes up instead of the guild.
    GuildWindow& found(const char* name) {
        GuildWindow& window = open();
        click(window.list->Btn_Create);
        EXPECT_EQ(TextInput::focused(), window.create->tmp_guildName.get()) << "he writes at once";
        window.create->tmp_guildName->setText(name);
        click(window.create->guildMarkGrid->Objs()[4]);
        click(window.create->Btn_Create);
        return window;
    }
    static bool tells(const char* key) { return toast() == textOf("toasts", key); }
    // A part that does not exist counts as not shown, so tests may ask about windows that were
    // perhaps never opened. The overload for a SceneObject has no such check and needs a real one.
    static bool isShown(const Component* part) { return part && part->object()->active(); }
    static bool isShown(const SceneObject* part) { return part->active(); }
    // The question needs a moment to appear before it can be found, hence the two frames. To be
    // called only after a click that asks something, since the window is used without a check.
    void agree() {
        client.frames(2);
        click(Scenes::find<MessageWindow>()->Btn_Yes);
    }
};

TEST_F(GuildWindowTest, LeadsFromTheListToAGuildOfHisOwn) {
    GuildWindow& window = open();
    ASSERT_THAT(names(window), SizeIs(testing::Ge(6u)));
    EXPECT_EQ(names(window)[0], "Dawnbringers") << "the best one";
    EXPECT_FALSE(isShown(window.Tab_MyGuild));
    click(window.list->tab_guildname);
    EXPECT_EQ(names(window)[1], "Iron Hearth");
    window.list->search->setText("night");
    click(window.list->Btn_Search);
    EXPECT_THAT(names(window), ElementsAre("Night Watch"));
    click(window.list->grid->getFirst());
    EXPECT_TRUE(isShown(window.Tab_OtherInfo));
    EXPECT_EQ(window.Tab_OtherInfo->getText(), "Night Watch");
    EXPECT_TRUE(isShown(home(window).Btn_Join));
    // Close returns false when it only goes back from a guild's page to the list, and true when
    // the window really closes, as at the end of this test.
    EXPECT_FALSE(window.Close()) << "back to the list";

    auto* const partner = SceneObject::create("partner")->add<PelandroMgr>();
    player.client.addReceiveFilter(partner);
    std::string told;
    partner->listen(PelandroMgr::EventCheck, [&](auto event) { told += toText(event) + " "; });
    // The space at the end is on purpose. The title is the same "Owls  Lv.1" that a guild named
    // without it gets in another test, so the space is cut off and both spaces in the title belong
    // to its format. The listener is in place before the founding, and the text it gathers would
    // show a second event as well.
    found("Owls ");
    EXPECT_EQ(told, "CreateGuild ");
    EXPECT_EQ(home(window).tmp_guildnameWithLevel->text, "Owls  Lv.1");
    EXPECT_EQ(home(window).mark->mark(), 5u);
    EXPECT_TRUE(isShown(window.Tab_MyGuild));
    EXPECT_FALSE(isShown(home(window).Btn_Leave)) << "he leads it";
    // Founding costs 500 of the 2000. The next line makes sure that the client has taken off the
    // same amount as the server.
    EXPECT_EQ(player.team->team.gold, 1500);
    EXPECT_EQ(player.team->team.gold, player.theirs().team.gold);

    GuildRequestJoin application;
    application.guildId = DataStore::myGuildId();
    bob.ask(application);
    client.frames(10);
    EXPECT_EQ(home(window).tmp_members->text, "2 / 10");
    EXPECT_TRUE(window.Close());
    EXPECT_FALSE(WindowManager::isOpened<GuildWindow>(false));
}

// The server tells only of friends who come and go.
TEST_F(GuildWindowTest, ShowsWhoIsOnlineNow) {
    foundGuild(player, "Owls");
    GuildRequestJoin application;
    application.guildId = guilds.of(game.server).find("Owls")->Id();
    bob.ask(application);
    client.frames(10);
    const uint64_t id = bob.team->Id();
    // Looks the member up anew each time, so it still reads the right record if opening the window
    // replaces the guild in the store.
    const auto isOnline = [=] { return DataStore::instance().getMyGuild()->getMember(id)->GetOnline(); };
    DataStore::instance().SetOnline(id, false); // as he was then
    ASSERT_FALSE(isOnline());
    open();
    EXPECT_TRUE(isOnline());
}

TEST_F(GuildWindowTest, StaysWhereHeIsWhenTheServerHasNoNews) {
    foundGuild(player, "Owls");
    GuildWindow& window = open();
    // Put in only after the window has opened, so the first page came normally and just the later
    // requests are refused. This reason must not lead to the list, unlike "guild.notfound" for a
    // guild that has ended.
    game.server.wire.answer<GuildGetBasicInfo>(
        [](const GuildGetBasicInfo& ask) { return refusal(&ask, "not.today"); });
    window.showGuild(0);
    window.showGuildManage();
    client.frames(10);
    EXPECT_FALSE(window.list->isActive());
}

TEST_F(GuildWindowTest, LeadsBackToTheListWhenTheGuildEndsBeforeHisEyes) {
    bob.theirs().team.gold = 2000;
    foundGuild(bob, "Owls");
    GuildWindow& window = open();
    window.showGuildByName("Owls");
    client.frames(10);
    EXPECT_EQ(home(window).tmp_guildnameWithLevel->text, "Owls  Lv.1");
    ASSERT_TRUE(isShown(window.info));
    bob.ask(GuildDestroy());
    client.frames(10);
    // The page was shown just before, so hiding it is the work of the message about the end. The
    // player has to get the list without that guild and a word about the reason.
    ASSERT_FALSE(isShown(window.info));
    const auto shown = names(window);
    EXPECT_EQ(std::ranges::count(shown, "Owls"), 0);
    EXPECT_EQ(toast(), textOf("errormsgs", "guild.notfound"));
}

TEST_F(GuildWindowTest, ListsNamesAsPeopleLookForThem) {
    bob.theirs().team.gold = 2000;
    GuildCreate small;
    small.name = "iron age";
    small.mark = 1;
    bob.ask(small);
    GuildWindow& window = open();
    click(window.list->tab_guildname);
    // Capitals come before small letters in plain byte order, which would put "iron age" behind
    // every name with a capital. It stands before "Iron Hearth" because case does not count and
    // "a" comes before "h".
    EXPECT_EQ(names(window)[1], "iron age");
    EXPECT_EQ(names(window)[2], "Iron Hearth");
}

TEST_F(GuildWindowTest, SaysWhyThereIsNoNewGuild) {
    GuildWindow& window = open();
    click(window.list->Btn_Create);
    const std::pair<const char*, const char*> cases[] = {{"", "createguild.nameisempty"},
                                                         {"A&B", "includespchar.checkname"}};
    for (const auto& [name, why] : cases) {
        // Removes the message of the case before, so that an old one cannot pass for the new.
        Toast::SkipToast();
        window.create->tmp_guildName->setText(name);
        click(window.create->Btn_Create);
        EXPECT_TRUE(tells(why)) << name;
    }
    // From the founding page Close shuts the whole window and does not go back to the list. Opened
    // again, it must begin with the list and not with the page he left.
    EXPECT_TRUE(window.Close());
    EXPECT_FALSE(window.isActive());
    open();
    EXPECT_TRUE(isShown(window.list));
    EXPECT_FALSE(isShown(window.create));
}

TEST_F(GuildWindowTest, SellsGoldToWhoCannotPayForOne) {
    mine().team.gold = 0;
    GuildWindow& window = open();
    click(window.list->Btn_Create);
    // The name is still empty, which would give a toast if he had the gold. That a question
    // appears instead shows that the price is checked before the name.
    click(window.create->Btn_Create);
    EXPECT_TRUE(MessageWindow::isMessageWindowActive());
}

// Who takes back his application goes on with the same page, and may be let in there later.
TEST_F(GuildWindowTest, KnowsAGuildAgainAfterAWithdrawnApplication) {
    GuildWindow& window = open();
    window.showGuildByName("Night Watch");
    client.frames(10);
    click(home(window).Btn_Join);
    EXPECT_TRUE(isShown(window.Waiting.get()));
    // While he waits, the guild already counts as his in DataStore. Withdrawing sets that id back
    // to 0 but must keep the guild's record, because the page still shows it and offers to join
    // again.
    const uint64_t guild = DataStore::myGuildId();
    click(home(window).Btn_CancelJoin);
    EXPECT_EQ(DataStore::myGuildId(), 0u);
    EXPECT_TRUE(DataStore::instance().getGuild(guild));
    EXPECT_TRUE(isShown(home(window).Btn_Join));
    click(home(window).Btn_Join);
    // Time enough for the guild to let him in. The page then has to change from waiting to
    // membership by itself.
    client.frames(25 * 30);
    EXPECT_FALSE(isShown(window.Waiting.get()));
    EXPECT_TRUE(isShown(home(window).Btn_Leave));
    click(home(window).Btn_Leave);
    agree();
    EXPECT_TRUE(window.list->isActive());
}

// Otherwise the player stands before a page of the guild whose tab is gone.
TEST_F(GuildWindowTest, LeadsBackToTheListWhenHisApplicationIsRefused) {
    bob.theirs().team.gold = 2000;
    foundGuild(bob, "Owls");
    // Set on the server after the founding, so that his request stays an application and bob can
    // turn it down. Otherwise joining would take effect at once. Bob refuses with GuildBanMember,
    // the same request that sends a member away.
    guilds.of(game.server).find("Owls")->info.joinType = GuildSchema::JoinType::NeedAllow;
    GuildWindow& window = open();
    window.showGuildByName("Owls");
    client.frames(10);
    click(home(window).Btn_Join);
    ASSERT_TRUE(isShown(window.Waiting.get()));
    GuildBanMember refused;
    refused.memberid = player.team->Id();
    bob.ask(refused);
    client.frames(10);
    EXPECT_FALSE(isShown(window.info));
    EXPECT_TRUE(window.list->isActive());
}

TEST_F(GuildWindowTest, TeachesWhoIsNoMember) {
    GuildWindow& window = open();
    window.start(ModuleManager::AddModule<TutorialMgr>());
    client.frames(5);
    TutorialMgr::ableCheckTutorialType();
    window.showGuildByName("Night Watch");
    client.frames(15);
    EXPECT_TRUE(TutorialMgr::isShowTutorial());
    // Takes the tutorial off the screen without finishing it, so it is still due. Showing the page
    // again must bring it back, although the player is an applicant by then.
    TutorialMgr::giveWay(); // it was not read to its end
    click(home(window).Btn_Join);
    EXPECT_TRUE(isShown(window.Waiting.get()));
    window.info->Show(true);
    client.frames(5);
    EXPECT_TRUE(TutorialMgr::isShowTutorial()) << "also who waits to be let in";
    // The module is shared beyond this test and would otherwise still be there for the next one.
    ModuleManager::ReleaseModule<TutorialMgr>();
}

TEST_F(GuildWindowTest, StaysClosedWhenItWasClosedEarly) {
    GuildWindow& window = open();
    int32_t followed = 0;
    const auto follow = [&] { ++followed; };
    // The window closes before any frame has passed, so the answer is still on its way and must
    // neither reopen it nor run follow. The second request is refused. The third succeeds without
    // a follower, and would set off one that had been left over from the other two.
    window.showGuildByName("Night Watch", follow);
    WindowManager::close();
    client.frames(30);
    EXPECT_FALSE(WindowManager::isOpened<GuildWindow>());
    window.showGuildByName("No such guild", follow); // what waited for a refused one is over, too
    client.frames(10);
    window.showGuildByName("Wanderers");
    client.frames(10);
    EXPECT_EQ(followed, 0);
}

TEST_F(GuildWindowTest, StaysWhereHeHasGoneWhenAGuildIsRefusedLate) {
    GuildWindow& window = found("Owls");
    std::shared_ptr<NetMsgResult> late;
    // Keeps the refusal and returns an empty pointer, so nothing is sent for now. The test sends
    // it by hand once the player has gone to another tab, where it must not bring up the list.
    game.server.wire.answer<GuildGetBasicInfo>([&](const GuildGetBasicInfo& ask) {
        late = refusal(&ask, "guild.notfound");
        return std::shared_ptr<NetMsgResult>();
    });
    window.showGuildByName("Wanderers");
    client.frames(10);
    click(window.Tab_Union);
    ASSERT_TRUE(late);
    game.server.wire.send(*late);
    client.frames(10);
    EXPECT_FALSE(window.list->isActive());
}

TEST_F(GuildWindowTest, StaysWhereHeHasGoneWhenAGuildComesLate) {
    GuildWindow& window = open();
    std::shared_ptr<GuildGetBasicInfo::Result> late;
    game.server.wire.answer<GuildGetBasicInfo>([&](const GuildGetBasicInfo& ask) {
        late = std::make_shared<GuildGetBasicInfo::Result>(&ask);
        return std::shared_ptr<NetMsgResult>();
    });
    const uint64_t id = guilds.of(game.server).find("Wanderers")->Id();
    window.showGuild(id);
    client.frames(10);
    click(window.Tab_List);
    ASSERT_TRUE(late);
    // The result was made while the request was at hand and gets its guild only now, as a copy of
    // the server's record. The late answer is still worth keeping: the store must take the guild,
    // while the window stays on the list.
    late->guildInfo = std::make_shared<GuildSchema>(guilds.of(game.server).find(id)->info);
    game.server.wire.send(*late);
    client.frames(10);
    EXPECT_TRUE(DataStore::instance().getGuild(id));
    EXPECT_TRUE(window.list->isActive());
}

TEST_F(GuildWindowTest, ListsAllPagesAfterRefusalsAndLateAnswers) {
    std::vector<int32_t> asked;
    std::shared_ptr<GuildGetList::Result> late;
    bool refuses = true;
    // Makes 20 guilds for page 0, with ids 100 to 119, and 20 for page 1, with ids 120 to 139;
    // from page 2 on the result is empty. Names start with the filter, so a row tells which search
    // it came from. Each guild gets its entry in guildMemberNums, as the two lists belong
    // together.
    const auto page = [](const GuildGetList& ask, int32_t number) {
        auto reply = std::make_shared<GuildGetList::Result>(&ask);
        for (int32_t i = 0; i < 20 && number < 2; ++i) {
            auto& guild = *reply->guilds.edit().emplace_back(std::make_shared<GuildSchema>());
            guild.Id = 100 + number * 20 + i;
            guild.guildName = *ask.filter + toText(guild.Id);
            reply->guildMemberNums.edit().push_back(1);
        }
        return reply;
    };
    // In place before the window opens, so asked also holds the first page. The exchange is
    // reached only for page 1 and turns refuses off, so that page is refused once and then
    // delivered.
    game.server.wire.answer<GuildGetList>([&](const GuildGetList& ask) -> std::shared_ptr<NetMsgResult> {
        asked.push_back(ask.page);
        if (ask.filter == "slow") {
            late = page(ask, 0);
            return nullptr;
        }
        if (ask.page == 1 && std::exchange(refuses, false)) return refusal(&ask, "guild.notfound");
        return page(ask, ask.page);
    });
    GuildListWindow& list = *open().list;
    const auto pull = [&] {
        list.listScroll->scrolled({0, -0.1f});
        client.frames(10);
    };
    pull();
    EXPECT_THAT(list.guildList(), SizeIs(20)) << "refused";
    pull();
    EXPECT_THAT(list.guildList(), SizeIs(40));
    // After the refusal page 1 is asked for again. Had the list counted it as loaded, the second
    // pull would have asked for page 2 and left a gap.
    EXPECT_THAT(asked, ElementsAre(0, 1, 1));

    list.search->setText("slow");
    list.Search();
    client.frames(10);
    list.search->setText("b");
    list.Search();
    client.frames(10);
    ASSERT_TRUE(late);
    game.server.wire.send(*late);
    client.frames(10);
    // The answer to "slow" comes after the one to "b" and must be dropped. Added to the list it
    // would make 40 rows, and put in its place the first name would be "slow100".
    ASSERT_THAT(list.guildList(), SizeIs(20));
    EXPECT_EQ(list.guildList()[0].first->guildName, "b100");
}

// --- Marks ---

struct OneCamera : PhotoCamera {
    std::string path;
    bool isReady = true;
    bool isThere() const override { return true; }
    Task<PickedFile> takePicture() override {
        co_await until([this] { return isReady; });
        co_return {Permission::Granted, path};
    }
};

TEST_F(GuildWindowTest, GivesTheGuildAPictureOfHis) {
    OneCamera camera;
    auto& sent = pictureServer.of(game.server);
    sent.open(game.server);
    client.canvas()->add<Component>()->start(ModuleManager::AddModule<TextureUpDownLoader>());
    GuildWindow& window = found("Owls");
    click(home(window).mark);
    auto* const marks = WindowManager::get<GuildMarkChangeWidget>(false);
    ASSERT_TRUE(isShown(marks));
    EXPECT_FALSE(marks->HasChanged());

    camera.path = (Folders::pictures / "noise.jpg").string();
    // The file is there but holds plain text, so taking it works and reading it as a picture
    // fails. The camera delivers later than the click, which is why the result is awaited with
    // client.soon.
    FileUtil::writeText(camera.path, "no picture");
    click(marks->Btn_Camera);
    EXPECT_TRUE(client.soon([] { return tells("license.imagefail2"); }));
    EXPECT_FALSE(marks->HasChanged()) << "nobody pays for a blank mark";

    Picture red(200, 100);
    for (int32_t x = 0; x < 200; ++x) {
        for (int32_t y = 0; y < 100; ++y) red.setPixel(x, y, {1, 0, 0, 1});
    }
    const auto file = red.toPng();
    FileUtil::writeText(camera.path, {reinterpret_cast<const char*>(file.data()), file.size()});
    click(marks->Btn_Camera);
    ASSERT_TRUE(client.soon([&] { return marks->HasChanged(); }));

    client.frames(2);
    const Ref<Label> price = marks->price->object()->getInTree<Label>();
    // A copy of the text, since the label itself changes with each choice. It later tells whether
    // the picture or a mark from the grid is being offered.
    const std::string priceOfPictures = price->text;
    TextureUpDownLoader::ownServer = sent.address();
    // Lets a picture arrive while another question is open. He picks a mark from the grid and is
    // asked about its price; then the camera delivers and the offer changes to the picture. His
    // yes was for the mark, so it may not buy the picture, and the next click on Btn_Confirm has
    // to ask again.
    camera.isReady = false;
    click(marks->Btn_Camera);
    click(marks->guildMarkGrid->Objs().at(6));
    ASSERT_NE(price->text, priceOfPictures);
    click(marks->Btn_Confirm);
    camera.isReady = true; // while he is asked about the mark
    ASSERT_TRUE(client.soon([&] { return price->text == priceOfPictures; }));
    agree();
    click(marks->Btn_Confirm);
    ASSERT_TRUE(Scenes::find<MessageWindow>()) << "he has not agreed to the picture";
    click(Scenes::find<MessageWindow>()->Btn_No);

    // Nothing is expected to answer at this address, so the upload fails. The old mark must stay
    // and nothing may be paid: the 100 crystals have to last for the next try, after which exactly
    // 0 are left.
    TextureUpDownLoader::ownServer = "http://127.0.0.1:1/nobody";
    Toast::SkipToast();
    click(marks->Btn_Confirm);
    agree();
    EXPECT_TRUE(client.soon([] { return tells("guild.markuploadfail"); }));
    EXPECT_EQ(home(window).mark->mark(), 5u);

    TextureUpDownLoader::ownServer = sent.address();
    click(marks->Btn_Confirm);
    agree();
    EXPECT_TRUE(client.soon([&] { return home(window).mark->mark() > GuildSchema::CustomMarkIdx; }));
    EXPECT_EQ(player.theirs().getPoint(RewardType::Crystal), 0);
    EXPECT_FALSE(isShown(marks));

    // He now has enough for two pictures at 100 each, so a lack of crystals cannot be what stops a
    // second payment.
    for (TeamInfo* const each : bothSides(player))
        each->addCrystal({.platform = Platform::Character, .crystal = 200});
    click(home(window).mark);
    click(marks->Btn_Camera);
    ASSERT_TRUE(client.soon([&] { return marks->HasChanged(); }));
    click(marks->Btn_Confirm);
    game.server.wire.lag = 240; // frames
    // Forgets the messages of the first purchase; otherwise the wait for GuildChangeMark would end
    // at once. The answer is held back by the lag, and a further click in the meantime must not
    // open a new question.
    game.server.wire.received.clear();
    agree();
    ASSERT_TRUE(client.soon([&] { return !game.server.wire.all<GuildChangeMark>().empty(); }));
    client.wait(6);
    click(marks->Btn_Confirm);
    EXPECT_FALSE(MessageWindow::isMessageWindowActive()) << "he would send and pay it once more";
    // The address is static and would stay set for the tests that follow.
    TextureUpDownLoader::ownServer.clear();
}

// --- In the field ---

TEST(GuildNames, StandOverMembersInTheColourOfTheirGuild) {
    PlayedField play("Village", "Crusader", 9);
    const Neighbour mira(play, "Mira", 9);
    play.player.client.addReceiveFilter(&DataStore::init());
    const auto nameOf = [](const Combatant& seen) { return seen.hud()->tmp_guildname->text; };
    Text onCard;
    const auto readCard = [&] {
        AvatarManager::Get(mira.id(), play.client.canvas(),
                           [&](uint64_t, const auto& card) { onCard = card->guildName; });
        play.client.frames(10);
    };
    // Read once before Mira has a guild, so that her card without one has already been fetched.
    // The second reading must bring the new name and not the remembered card. The card arrives by
    // callback, hence the frames inside readCard.
    readCard();
    Guild& wanderers = *guilds.of(play.game.server).find("Wanderers");
    // Enters her on the server without a request of hers, so tellMembership has to spread the
    // news. The name over her head is beige while she belongs to another guild and turns green
    // once the player is in the same one; leaving turns it back and clears his own guild's name.
    GuildLife::enter(play.game.server, wanderers, mira.hero.theirs(), GuildMemberType::Member);
    GuildLife::tellMembership(play.game.server, mira.id());
    play.client.frames(10);
    EXPECT_EQ(nameOf(*mira.seen()), "<color=#cccc99>Wanderers</color>");
    readCard();
    EXPECT_EQ(onCard, "Wanderers");
    GuildRequestJoin request;
    request.guildId = wanderers.Id();
    play.player.ask(request);
    play.client.frames(10);
    EXPECT_EQ(nameOf(*mira.seen()), "<color=#ccff00>Wanderers</color>") << "his own now";
    EXPECT_EQ(play.difference(), "");
    play.player.ask(GuildLeave());
    play.client.frames(10);
    EXPECT_EQ(nameOf(*mira.seen()), "<color=#cccc99>Wanderers</color>");
    EXPECT_EQ(*play.hero().getInfo()->guildName, "");
}

// Bob leads the Owls.
class OthersGuildTest : public GuildWindowTest {
protected:
    // Runs after the base constructor, so both players are ready. Bob founds by request, and his
    // answer carries the id by which the tests find the guild. The gold is needed on the server
    // alone, because he has no window here.
    OthersGuildTest() {
        bob.theirs().team.gold = 2000;
        GuildCreate founding;
        founding.name = "Owls";
        founding.mark = 5;
        id = bob.ask(founding).guildJoinState->guildId;
    }
    GuildWindow& lookAtIt() {
        GuildWindow& window = open();
        window.showGuild(id);
        client.frames(10);
        return window;
    }
    // Bob may give ranks as the leader, and the player must have joined before. The frames let the
    // new rank reach the client.
    void give(GuildMemberType rank) {
        GuildChangeMemberClassType request;
        request.memberid = player.team->Id();
        request.type = rank;
        bob.ask(request);
        client.frames(10);
    }
    uint64_t id = 0;
};

// He was led back to the guild that would not have him.
TEST_F(OthersGuildTest, ALateRefusalLeavesHimWhereHeIs) {
    GuildWindow& window = lookAtIt();
    game.server.wire.answer<GuildRequestJoin>(
        [](const GuildRequestJoin& ask) { return refusal(&ask, "guild.full"); });
    // Holds the refusal back until the player has left the page. When it comes he is looking at
    // the list and has to stay there.
    game.server.wire.lag = 200;
    client.click(home(window).Btn_Join);
    client.wait(6);
    game.server.wire.lag = 0;
    click(window.Tab_List);
    client.wait(3);
    EXPECT_TRUE(isShown(window.list));
}

TEST_F(OthersGuildTest, ShowsWhoHasJoined) {
    GuildWindow& window = lookAtIt();
    EXPECT_EQ(home(window).tmp_members->text, "1 / 10");
    click(home(window).Btn_Join);
    EXPECT_EQ(home(window).tmp_members->text, "2 / 10");
}

TEST_F(OthersGuildTest, ShowsWhyItTakesNobodyAnyMore) {
    GuildWindow& window = lookAtIt();
    Guilds& all = guilds.of(game.server);
    Guild& owls = *all.find(id);
    // Fills the guild on the server without telling the client, whose page still says 1 / 10. Bob
    // is the first member, so nine from the other guild make it full. The refused request must
    // then bring the true number onto the page.
    for (const auto& other : all.find("Dawnbringers")->members) {
        if (owls.getMemberCount() < 10)
            owls.members.push_back(
                std::make_shared<GuildJoinStateSchema>(owls.info, other->teamId, GuildMemberType::Member));
    }
    click(home(window).Btn_Join);
    EXPECT_EQ(home(window).tmp_members->text, "10 / 10") << "others were quicker";
}

TEST_F(OthersGuildTest, ClosesWithAllThatStandsOverItForWhoeverIsSentAway) {
    GuildWindow& window = lookAtIt();
    click(home(window).Btn_Join);
    // The donation window stands over the guild's page and belongs to a membership that is about
    // to end, so it has to go together with that page.
    click(home(window).Btn_Donate);
    ASSERT_TRUE(isShown(WindowManager::get<GuildDonateWidget>(false)));
    GuildBanMember request;
    request.memberid = player.team->Id();
    bob.ask(request);
    client.frames(10);
    EXPECT_FALSE(isShown(WindowManager::get<GuildDonateWidget>(false)));
    EXPECT_TRUE(window.list->isActive());
    EXPECT_EQ(toast(), textOf("toasts", "guild.sentaway")) << "he would only see another page";
}

// He would stay among applicants and funds, on a page without a tab.
TEST_F(OthersGuildTest, LosesItsPageForLeadersWithHisRank) {
    GuildWindow& window = lookAtIt();
    click(home(window).Btn_Join);
    give(GuildMemberType::Elder);
    // The tab is there for him because he is an elder, and its page takes the place of the guild's
    // information. Losing the rank must remove the tab and also lead him back, not just hide the
    // button.
    click(window.Tab_Manage);
    EXPECT_FALSE(window.info->isActive());
    give(GuildMemberType::Member);
    EXPECT_TRUE(window.info->isActive());
    EXPECT_FALSE(isShown(window.Tab_Manage));
}

} // namespace
} // namespace game
