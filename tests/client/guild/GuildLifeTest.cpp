// What members of a guild do together, by taps: they give to it, buy at its store and ally with others.
#include <gmock/gmock.h>

#include "client/guild/donation/GuildDonateWidget.h"
#include "client/guild/history/GuildHistoryWidget.h"
#include "client/guild/home/GuildBasicWidget.h"
#include "client/guild/store/GuildStoreWidget.h"
#include "client/guild/unions/GuildUnionControls.h"
#include "client/guild/unions/GuildUnionItemWidget.h"
#include "client/guild/unions/GuildUnionWidget.h"
#include "client/guild/unions/GuildUnionWindow.h"
#include "client/guild/window/GuildInfoWindow.h"
#include "client/guild/window/GuildWindow.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/inventory/picking/ItemSplitWidget.h"
#include "client/inventory/rewards/OpenBoxResultWindow.h"
#include "client/modes/DamageRankingWidget.h"
#include "client/net/stores/UnionAsk.h"
#include "client/store/cells/StoreListItem.h"
#include "client/store/confirm/StoreConfirmWindow.h"
#include "client/ui/buttons/ButtonHandler.h"
#include "client/ui/windows/Window.h"
#include "data/characters/levels/LevelTable.h"
#include "messages/guildbattles/GuildRaids.h"
#include "messages/guildbattles/GuildUnions.h"
#include "messages/guildlife/GuildChat.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/guilds/GuildUnions.h"
#include "server/subjects/guilds/Guilds.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/client/Click.h"
#include "tests/support/client/ShownRows.h"
#include "tests/support/client/Told.h"
#include "tests/support/steps/BuyOne.h"
#include "tests/support/steps/FoundGuild.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

// Ann leads the Owls, Bob the Hawks. Ann's client is the one that is seen.
class GuildLifeTest : public testing::Test {
protected:
    // Gives both leaders the same gold on the client's and the server's side, as a difference
    // would let checks of the two fail later. The 500 are there for the founding; Ann's gold is
    // then set to 5000, so that tests can count from a round number whatever the founding cost.
    // The store listens from the start and so hears of the new guild.
    GuildLifeTest() {
        ann.client.addReceiveFilter(&DataStore::init());
        for (TestPlayer* const each : {&ann, &bob}) {
            ann.team->team.gold = each->theirs().team.gold = 500;
            foundGuild(*each, each == &ann ? "Owls" : "Hawks", 3);
        }
        ann.team->team.gold = ann.theirs().team.gold = 5000;
    }

    TestClient client;
    TestGame game;
    // Members are made in the order they are declared, so client and game exist before the players
    // who need them, and Bob is made before Ann.
    TestPlayer bob{game, "Bob", "Crusader", 9}, ann{game, "Ann", "Crusader", 9};

    // Returns a reference to the counter and not its value, so a test can hold it and read the
    // current number after later taps.
    const int32_t& answerLate(int32_t troubles); // gives how often it was asked
    int32_t asked_ = 0;

    Guild& owls() const { return *guilds.of(game.server).find("Owls"); }
    Guild& hawks() const { return *guilds.of(game.server).find("Hawks"); }

    // The frames let the window ask for its contents and receive them before a test starts to tap.
    GuildWindow& open() {
        GuildWindow* const window = GuildWindow::open();
        EXPECT_TRUE(window);
        client.frames(10);
        return *window;
    }
    static bool isShown(const Component* part) { return part && part->object()->active(); }
    // Removes the markup, so that a test can compare the sentence without knowing how the names in
    // it are coloured.
    static std::string plainToast() { return GUIHelper::RemoveTagOfText(toast()); }
};

// --- Gifts ---

TEST_F(GuildLifeTest, MembersGiveStonesOfAllTheirStacks) {
    const auto stone = itemNumber("RaidStone");
    const auto potion = itemNumber("HealingPotion");
    for (TeamInfo* const each : bothSides(ann)) {
        each->inventory.addMaterial(potion, 3);
        // Pushed as records of their own and not through addMaterial, so that the stones certainly
        // lie in two stacks. The window must show them as one entry of 2 * 5 = 10.
        for (int32_t i = 0; i < 2; ++i)
            each->inventory.stackables.push_back(std::make_shared<MaterialSchema>(each->Id(), stone, 5));
    }
    GuildWindow& window = open();
    click(window.info->page<GuildBasicWidget>()->Btn_Donate);
    auto& gifts = *WindowManager::get<GuildDonateWidget>(false);
    // One entry for two stacks of stones, and none for the potions, which are no gift for the
    // guild.
    ASSERT_THAT(gifts.materials(), SizeIs(1));
    EXPECT_EQ(gifts.materials()[0]->num, 10);

    // Looks the rows up anew at each call, because the list changes with what has been chosen. It
    // takes the first row, so stones must be left to choose from.
    const auto choose = [&](int64_t count) {
        click(rowsOf<ItemIconWidget>(*gifts.inventory)[0]->object());
        auto& split = *WindowManager::get<ItemSplitWidget>(false);
        split.countSlider->setValue(count);
        click(split.Btn_Confirm);
    };
    choose(10);
    EXPECT_THAT(gifts.materials(), IsEmpty());
    click(rowsOf<ItemIconWidget>(*gifts.selected)[0]->object());
    ASSERT_THAT(gifts.materials(), SizeIs(1)) << "taken back";
    // Chosen in two steps, which must add up: 5 + 3 = 8. That is more than one stack holds, so the
    // server has to take from both, and 2 of 10 are left.
    choose(5);
    choose(3);
    click(gifts.Btn_Confirm);
    for (const TeamInfo* const each : bothSides(ann)) {
        EXPECT_EQ(each->inventory.countMaterial(stone), 2);
        EXPECT_EQ(each->inventory.countMaterial(potion), 3);
    }
    EXPECT_THAT(gifts.chosen(), IsEmpty());
    EXPECT_EQ(gifts.materials()[0]->num, 2);
    EXPECT_EQ(owls().getMaterial(stone), 8);
    // The guild began with none, and each of the 8 stones is worth 100.
    EXPECT_EQ(owls().info.skylight, 800);
    EXPECT_EQ(DataStore::instance().getMyGuild()->info->skylight, 800);

    choose(2);
    // Takes a stone from the client's side alone, after both have been chosen. At the next draw
    // the choice must shrink from 2 to 1, or he would offer what he no longer has.
    mine().inventory.takeMaterial(stone, 1);
    WindowManager::Invalidate();
    client.frames(2);
    EXPECT_EQ(gifts.chosen()[0]->num, 1) << "no more than is left";
}

// --- The stores ---

TEST_F(GuildLifeTest, TheStoreSellsWhatIsForTheGuildsLevel) {
    changeable(*Data::StoreTable()->Get("GuildBells")).guildLevel = 2;
    // Opens the store tab afresh and gives the ids in the order of the rows, so the comparisons
    // below also check the order.
    const auto goods = [this] {
        GuildWindow& window = open();
        click(window.info->Tab_Store);
        std::vector<std::string> ids;
        for (const StoreListItem* const each :
             rowsOf<StoreListItem>(*window.info->page<GuildStoreWidget>()->storePanel->grid))
            ids.push_back(each->data()->id);
        return ids;
    };
    EXPECT_THAT(goods(), ElementsAre("GuildPotions", "GuildWhetstones", "GuildRunes"));
    // The window does not list the bells, and the server must refuse them as well when they are
    // asked for directly.
    EXPECT_EQ(ann.refused(buyOne("GuildBells")), "store.nooffer");
    WindowManager::close();
    // All the experience that level 1 takes, so the guild reaches level 2 exactly, where the bells
    // belong.
    GuildLife::gainExp(game.server, owls(),
                       static_cast<int32_t>(Data::LevelTable()->GetTotalExp("guild", 1, GradeType::None)));
    client.frames(5);
    EXPECT_THAT(goods(), ElementsAre("GuildPotions", "GuildWhetstones", "GuildBells", "GuildRunes"));

    const auto& page = *GuildWindow::instance()->info->page<GuildStoreWidget>();
    // The bells are third in the list just checked, hence index 2. They cost 700 and bring 3, on
    // both sides.
    click(rowsOf<StoreListItem>(*page.storePanel->grid)[2]->object());
    click(Scenes::find<StoreConfirmWindow>()->Btn_Confirm);
    for (const TeamInfo* const each : bothSides(ann)) {
        EXPECT_EQ(each->inventory.countMaterial(itemNumber("SilverBell")), 3);
        EXPECT_EQ(each->team.gold, 5000 - 700);
    }
}

// The store no longer lists these things, but other windows still lead to them.
TEST_F(GuildLifeTest, TheStoreSellsWhatWasForALowerLevelToWhoAsksForIt) {
    // The experience of the first two levels brings the guild to level 3, one above the level
    // given to the bells below.
    GuildLife::gainExp(game.server, owls(),
                       static_cast<int32_t>(Data::LevelTable()->GetTotalExp("guild", 2, GradeType::None)));
    client.frames(5);
    ASSERT_EQ(owls().Level, 3);
    const StoreData* const bells = Data::StoreTable()->Get("GuildBells");
    changeable(*bells).guildLevel = 2;
    ASSERT_TRUE(ButtonHandler::DoGoToShop(StoreMenuCategory::Guild, bells));
    client.frames(10);
    click(Scenes::find<StoreConfirmWindow>()->Btn_Confirm);
    EXPECT_EQ(ann.theirs().inventory.countMaterial(itemNumber("SilverBell")), 3);
}

TEST_F(GuildLifeTest, OwnersOfACastleBuyAtItsStore) {
    const StoreData* const jewels = Data::StoreTable()->Get("CastleJewels");
    EXPECT_FALSE(ButtonHandler::DoGoToShop(StoreMenuCategory::Guild, jewels)) << "not yet";
    // Changes the server's record silently. The client learns of the castle through the request
    // that follows, so the shop opens only after it.
    owls().castleOwned = "OldCastle";
    GuildGetBasicInfo signIn; // all that is asked then
    signIn.id = owls().Id();
    ann.ask(signIn);
    ASSERT_TRUE(ButtonHandler::DoGoToShop(StoreMenuCategory::Guild, jewels));
    client.frames(10);
    // Confirms the purchase and gives the number of jewels she then has on the server, so a
    // refused purchase shows as 0. The confirmation window must be open when it is called.
    const auto buy = [&] {
        click(Scenes::find<StoreConfirmWindow>()->Btn_Confirm);
        return ann.theirs().inventory.countMaterial(itemNumber("CrestJewel_01"));
    };
    EXPECT_EQ(buy(), 0) << "she has just joined";
    EXPECT_EQ(toast(), textOf("toasts", "store.CastleStoreCooltime"));
    // Moves her joining 300 seconds back, which is enough to end the wait for new members.
    owls().findMember(ann.team->Id())->joined -= 300;
    // Asks for the window again only if the refusal has closed it, since buy needs one to tap.
    if (!Scenes::find<StoreConfirmWindow>()) ButtonHandler::DoGoToShop(StoreMenuCategory::Guild, jewels);
    client.frames(10);
    EXPECT_EQ(buy(), 5);
    EXPECT_TRUE(isShown(GuildWindow::instance()->info->Tab_CastleStore));
}

// --- Unions ---

// What other guilds are is refused first, then told with absent records, and only then as it is.
const int32_t& GuildLifeTest::answerLate(int32_t troubles) {
    // Replaces the server's answer and counts the requests. The first is refused, those up to the
    // given number get null in place of the guilds, and later ones get the real records. With 1,
    // the second request already succeeds; with 2, it takes the third. The handler outlives this
    // call, so it keeps the number as a copy and counts in the fixture.
    game.server.wire.answer<GuildUnionReuqestInfo>(
        [this, troubles](const GuildUnionReuqestInfo& ask) -> std::shared_ptr<NetMsgResult> {
            if (++asked_ == 1) return refusal(&ask, "guild.notfound");
            auto reply = std::make_shared<GuildUnionReuqestInfo::Result>(&ask);
            for (const uint64_t id : ask.guildIds) {
                const auto guild = guilds.of(game.server).find(id);
                reply->guilds.edit().push_back(
                    asked_ <= troubles ? nullptr : std::make_shared<GuildSchema>(guild->info));
                // Added for an absent guild as well, because the two lists belong together by
                // position.
                reply->guildsMemberCounts.edit().push_back(1);
            }
            return reply;
        });
    return asked_;
}

TEST_F(GuildLifeTest, TwoGuildsUniteAndTalk) {
    GuildWindow& window = open();
    window.showGuildByName("Hawks");
    client.frames(10);
    // Looked up at each use, as the controls may be drawn anew between the steps.
    const auto controls = [&] { return Scenes::find<GuildUnionControls>(); };
    click(controls()->Tab_unionReqest);
    EXPECT_EQ(plainToast(), "We have asked Hawks for a union.");
    EXPECT_TRUE(controls()->Tab_unionReqest->selected());
    const auto& all = guildUnions.of(game.server).all;
    ASSERT_THAT(all, SizeIs(1));

    GuildUnionComplete agreement;
    agreement.unionUid = all[0]->unionUid;
    // She sent the request, so the answer is Bob's to give; her own attempt must leave it open for
    // him.
    EXPECT_EQ(ann.refused(agreement), "guildunion.gone") << "she would answer herself";
    bob.ask(agreement);
    client.frames(10);
    EXPECT_FALSE(isShown(controls()->Tab_unionReqest));
    EXPECT_TRUE(isShown(controls()->Btn_unionDestroy));
    EXPECT_TRUE(isShown(window.Tab_Union));

    // Must listen before the greeting is sent. It hangs on Ann's client, so one message heard
    // means that the words reached her guild once.
    const Heard<GuildUnionChat::Result> heard(ann.client);
    GuildUnionChat greeting;
    greeting.guildIds = {owls().Id()};
    greeting.msg = "Hello, Owls!";
    bob.ask(greeting);
    client.frames(5);
    ASSERT_THAT(heard.all, SizeIs(1));

    // Put in place only now, so that the steps before went by the real answers. The first tap on
    // the tab meets the refusal and the second gets the guilds.
    answerLate(1);
    click(window.Tab_Union);
    const auto& page = *Scenes::find<GuildUnionWindow>();
    EXPECT_EQ(page.Tab_UnionGuildList[0]->getText(), "") << "refused";
    click(window.Tab_Union);
    WindowManager::Invalidate();
    client.frames(5);
    EXPECT_EQ(page.Tab_UnionGuildList[0]->getText(), "Hawks");
    EXPECT_TRUE(isShown(page.basic));
    GuildUnionDestroy end;
    // The id is copied before the union ends, since the record it comes from may go with it.
    end.unionUid = all[0]->unionUid;
    bob.ask(end);
    client.frames(10);
    ASSERT_TRUE(MessageWindow::GetActiveMessageWindow()) << "she looks at them";
    EXPECT_EQ(GUIHelper::RemoveTagOfText(messageText()), "Hawks has ended the union.");
    click(MessageWindow::GetActiveMessageWindow()->Btn_Ok);
    EXPECT_TRUE(isShown(window.info));
}

TEST_F(GuildLifeTest, WhoLooksAtOneAllyHearsThatAnotherHasLeft) {
    // Nobody plays the leaders of Iron Hearth, so the server answers for them within the 750
    // frames below.
    GuildUnionRequest request;
    request.targetGuildId = guilds.of(game.server).find("Iron Hearth")->Id();
    ann.ask(request);
    client.frames(25 * 30); // they agree
    request.targetGuildId = owls().Id();
    bob.ask(request);
    // The union asked for last stands at the end of the list; Iron Hearth's came before it.
    const uint64_t unionUid = guildUnions.of(game.server).all.back()->unionUid;
    GuildUnionComplete agreement;
    agreement.unionUid = unionUid;
    ann.ask(agreement);
    GuildWindow& window = open();
    click(window.Tab_Union);
    // The first tab, and so the one she looks at, is Iron Hearth. The guild that leaves is the
    // Hawks.
    EXPECT_EQ(Scenes::find<GuildUnionWindow>()->Tab_UnionGuildList[0]->getText(), "Iron Hearth");
    GuildUnionDestroy end;
    end.unionUid = unionUid;
    bob.ask(end);
    client.frames(10);
    ASSERT_TRUE(MessageWindow::GetActiveMessageWindow());
    // Closes the message without its button. She must be led back to the guild's page just as
    // after a tap on it.
    MessageWindow::CloseWnd(); // as with the back key
    EXPECT_TRUE(isShown(window.info));
}

TEST_F(GuildLifeTest, AnAllyOfWhomNothingIsToldIsAskedForOnce) {
    GuildUnionRequest request;
    request.targetGuildId = guilds.of(game.server).find("Iron Hearth")->Id();
    ann.ask(request);
    client.frames(25 * 30); // they agree
    GuildWindow& window = open();
    int asked = 0;
    game.server.wire.answer<GuildGetBasicInfo>([&](const GuildGetBasicInfo& ask) {
        ++asked;
        // A success without any guild in it. The page still lacks what it wanted, and must not ask
        // again with each of the 20 frames.
        return std::make_shared<GuildGetBasicInfo::Result>(&ask);
    });
    click(window.Tab_Union);
    client.frames(20);
    EXPECT_EQ(asked, 1);
}

TEST_F(GuildLifeTest, LeadersAnswerRequests) {
    GuildUnionRequest request;
    // One request comes in from Bob and one goes out to Iron Hearth, so the list below has both
    // kinds. The target stays at Iron Hearth and is used again in the last check.
    request.targetGuildId = owls().Id();
    bob.ask(request);
    request.targetGuildId = guilds.of(game.server).find("Iron Hearth")->Id();
    ann.ask(request);
    client.wait(1); // the news of her first second would have the page ask once more
    const int32_t& asked = answerLate(2);
    GuildWindow& window = open();
    click(window.Tab_Union);
    auto& page = *Scenes::find<GuildUnionWindow>();
    const auto requests = [&] { return rowsOf<GuildUnionItemWidget>(*page.unions->grid); };
    EXPECT_THAT(requests(), IsEmpty()) << "refused";
    click(page.Tab_Union);
    EXPECT_THAT(requests(), IsEmpty()) << "nothing was told of them";
    click(page.Tab_Union);
    ASSERT_THAT(requests(), SizeIs(2));
    // A fourth tap, but still three requests: once the guilds are known, the page draws from what
    // it has.
    click(page.Tab_Union);
    EXPECT_EQ(asked, 3) << "they are known";

    // Leaves the request that came in, that of the Hawks. It can be turned down but not taken
    // back, hence no button to cancel.
    page.unions->sortMethod->setLoudly(static_cast<int32_t>(GuildUnionWidget::SortType::Receive));
    client.frames(2);
    ASSERT_THAT(requests(), SizeIs(1));
    EXPECT_FALSE(isShown(requests()[0]->btnCancel));
    // Calls the button directly and twice in a row, with no frames in between, as if the answer to
    // the first tap were still on its way. The second must do no harm.
    for (int32_t taps = 0; taps < 2; ++taps) requests()[0]->btnReject->clicked(); // the line is slow
    client.wait(0.5f);
    EXPECT_EQ(plainToast(), "We have turned Hawks down.");
    EXPECT_THAT(requests(), IsEmpty());
    EXPECT_EQ(asked, 3) << "it goes at once, as the others are known";
    client.frames(25 * 30);
    EXPECT_TRUE(DataStore::instance().areUnited(owls().Id(), request.targetGuildId)) << "they have agreed";
}

TEST_F(GuildLifeTest, WhatIsSettledMeanwhileIsNoRequest) {
    GuildUnionRequest request;
    request.targetGuildId = owls().Id();
    bob.ask(request);
    // Keeps the finished answer back. A null result sends nothing, so the client goes on waiting
    // until the test sends this one by hand.
    std::shared_ptr<GuildUnionReuqestInfo::Result> late;
    game.server.wire.answer<GuildUnionReuqestInfo>([&](const GuildUnionReuqestInfo& ask) {
        if (late) return std::shared_ptr<GuildUnionReuqestInfo::Result>();
        late = std::make_shared<GuildUnionReuqestInfo::Result>(&ask);
        late->guilds = {std::make_shared<GuildSchema>(hawks().info)};
        late->guildsMemberCounts = {1};
        return std::shared_ptr<GuildUnionReuqestInfo::Result>();
    });
    click(open().Tab_Union);
    ASSERT_TRUE(late);
    GuildUnionComplete agreement;
    agreement.unionUid = guildUnions.of(game.server).all[0]->unionUid;
    // Settles the request while the page still waits for the names.
    ann.ask(agreement);
    client.frames(10);
    // The held answer arrives now and describes the Hawks as they were asked about. The page must
    // look again at what is still open, or it would list a request that has become a union.
    game.server.wire.send(*late);
    client.frames(10);
    const auto& page = *Scenes::find<GuildUnionWindow>();
    ASSERT_TRUE(isShown(page.unions));
    EXPECT_THAT(rowsOf<GuildUnionItemWidget>(*page.unions->grid), IsEmpty());
}

// A refusal ends it: what others do later is not announced as hers.
TEST_F(GuildLifeTest, ARefusedRequestIsNotAnnounced) {
    GuildWindow& window = open();
    window.showGuildByName("Hawks");
    client.frames(10);
    // The server says no to the request itself, unlike in the other tests, so nothing is stored in
    // guildUnions.
    game.server.wire.answer<GuildUnionRequest>(
        [](const GuildUnionRequest& ask) { return refusal(&ask, "guild.noright"); });
    click(Scenes::find<GuildUnionControls>()->Tab_unionReqest);
    // Nothing may be left waiting here. A remembered request would let later news about the two
    // guilds be reported as the success of hers.
    EXPECT_FALSE(UnionAsk::take<GuildUnionRequest>());
    EXPECT_FALSE(Scenes::find<GuildUnionControls>()->Tab_unionReqest->selected());
    EXPECT_NE(plainToast(), "We have asked Hawks for a union.");
}

// --- Past raids ---

TEST_F(GuildLifeTest, RowsOfPastRaidsKeepTheirRewardsApart) {
    // Adds a past raid to the server's guild, and Ann as a participant only if she has rewards in
    // it. The life of the boss stays as a new record has it, which counts as beaten. The time of
    // opening grows with the id, so raid 2 is the newer one and takes the first row.
    const auto raid = [this](uint64_t id, int32_t rewards) {
        auto made = std::make_shared<GuildRaidSchema>();
        made->Id = id;
        made->guildId = owls().Id();
        made->fieldId = "GuildLair";
        made->created = static_cast<uint32_t>(1000 + id);
        owls().raids.push_back(made);
        const auto part = std::make_shared<GuildRaidParticipant>(ann.team->Id(), "Ann", id);
        part->rewardCount = rewards;
        if (rewards > 0) owls().AddParticipant(part);
    };
    raid(1, 0);
    raid(2, 1);
    std::vector<uint64_t> collected;
    // Notes which raid is asked for and pays 50 gold each time. It would pay twice, so the check
    // for a single request rests on the window alone.
    game.server.wire.answer<ReceiveGuildRaidReward>([&](const ReceiveGuildRaidReward& ask) {
        collected.push_back(ask.raidId);
        auto reply = std::make_shared<ReceiveGuildRaidReward::Result>(&ask);
        reply->reward = std::make_shared<RewardInfo>();
        reply->reward->points.edit().Add(RewardType::Gold, 50);
        return reply;
    });
    GuildWindow& window = open();
    click(window.info->page<GuildBasicWidget>()->Btn_History);
    auto& history = *WindowManager::get<GuildHistoryWidget>(false);
    auto shown = rowsOf<GuildHistoryItem>(*history.grid);
    ASSERT_THAT(shown, SizeIs(2));
    EXPECT_TRUE(shown[0]->success->active()) << "its boss is dead";
    // The second row is raid 1, in which she has no part, so the tap must not send a request.
    click(shown[1]->Btn_Receive);
    EXPECT_THAT(collected, IsEmpty()) << "she was not there";
    click(shown[0]->Btn_Receive);
    EXPECT_THAT(collected, ElementsAre(2));
    // The window with the reward would lie over the history and catch the next tap.
    if (auto* const reward = WindowManager::get<OpenBoxResultWindow>(false)) reward->Close();
    click(shown[0]->Btn_Receive);
    EXPECT_THAT(collected, SizeIs(1)) << "there was one";

    // At 30 frames a second this is about 6.7 seconds, longer than the 5 waited after a tap. The
    // details of the first row are then still under way when she taps the second.
    game.server.wire.lag = 200; // frames
    for (const std::size_t raid : {0, 1}) {
        click(shown[raid]->Btn_Detail);
        client.wait(5);
    }
    ASSERT_TRUE(client.until([&] { return history.participants->activeSelf(); }, 10));
    // The row tapped last is raid 1, which has no participants. An answer for raid 2 must not fill
    // its list.
    EXPECT_THAT(rowsOf<DamageRankingListItem>(*history.participantList->grid), IsEmpty())
        << "she was in the other one";
    game.server.wire.lag = 0;
    // Lets answers that are still delayed come in before the list is closed and the history is
    // opened anew.
    client.wait(7);
    click(history.Btn_CloseList);

    game.server.wire.answer<GetGuildHistory>([](const GetGuildHistory& ask) {
        auto reply = std::make_shared<GetGuildHistory::Result>(&ask);
        // The null must be left out and the empty entry shown, which makes one row.
        reply->histories.edit() = {nullptr, std::make_shared<GuildHistoryInfo>()}; // of another kind
        return reply;
    });
    // Closed and opened again, so that the new answer is fetched and a row that has shown a raid
    // is used for something else.
    history.Close();
    click(window.info->page<GuildBasicWidget>()->Btn_History);
    shown = rowsOf<GuildHistoryItem>(*history.grid);
    ASSERT_THAT(shown, SizeIs(1));
    EXPECT_FALSE(shown[0]->raid->active()) << "it has shown a raid before";
}

} // namespace
} // namespace game
