// A guild bids for a castle, goes there in the evening and takes it.
#include <gmock/gmock.h>

#include "client/guild/home/GuildBasicWidget.h"
#include "client/guild/list/GuildSimpleInfoWidget.h"
#include "client/guild/siege/GuildCastleBattleWindow.h"
#include "client/guild/siege/GuildCastleBidWindow.h"
#include "client/guild/siege/GuildCastleItems.h"
#include "client/guild/siege/GuildCastleRewardWindow.h"
#include "client/guild/window/GuildInfoWindow.h"
#include "client/guild/window/GuildWindow.h"
#include "client/modes/CastleBattleShortcutWindow.h"
#include "client/net/session/CurrentBattle.h"
#include "client/news/SystemMsgStore.h"
#include "client/ui/windows/Window.h"
#include "messages/castle/CastleBattle.h"
#include "messages/castle/CastleBids.h"
#include "messages/guild/GuildManagement.h"
#include "messages/guildlife/GuildFunds.h"
#include "server/GameServer.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/WaysOut.h"
#include "server/subjects/guilds/Castles.h"
#include "server/subjects/guilds/Guilds.h"
#include "tests/support/BothSides.h"
#include "tests/support/SkipTime.h"
#include "tests/support/client/Click.h"
#include "tests/support/client/Neighbour.h"
#include "tests/support/steps/FoundGuild.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::ElementsAre;
using testing::SizeIs;

// Plays a client and its server together: a test sets the hour, clicks through the castle page or
// changes the siege on the server, lets some frames pass and then compares labels, windows and
// guild records. The hour decides the phase, with bids at 12 and the battle at 18. All turns on
// the castle "OldCastle" and the guild "Owls", which the fixture founds and which has no place in
// the siege until it bids or Siege::take gives it one. What changes on the server needs a few
// frames to reach the page, while edits made straight in DataStore need InvalidateNow.
class GuildSiege : public testing::Test {
protected:
    // The member play is complete before this body runs. DataStore joins the receive filters
    // before the founding, so it is there for the messages that follow from it. Gold goes to both
    // copies of the team, the client's and the server's, or the two would differ from the start.
    GuildSiege() {
        skipToHour(12);
        play.player.client.addReceiveFilter(&DataStore::init());
        for (TeamInfo* const each : bothSides(play.player)) each->team.gold = 1000;
        foundGuild(play.player, "Owls", 3);
        owls().info.skylight = 2000;
    }

    PlayedField play{"Village", "Crusader", 9};

    // Looks the guild up in the server's records at each call, so expectations on it tell what the
    // server holds and not what the client believes. The result is dereferenced at once, which
    // needs the guild founded in the constructor.
    Guild& owls() const { return *guilds.of(play.game.server).find("Owls"); }
    GuildCastleBattleWindow& open() {
        GuildWindow* const window = GuildWindow::open();
        play.client.frames(10);
        click(window->info->Tab_CastleBattle);
        return *window->info->page<GuildCastleBattleWindow>();
    }
    // Reads the page from top to bottom: first the name in the owner's place, then one entry for
    // each active row of the grid. A row that still waits for a bidder gives "", and inactive rows
    // are left out. An owner, two bidders and three free places thus make six entries.
    static std::vector<std::string> bidders(const GuildCastleBattleWindow& page) {
        std::vector<std::string> names{page.ownerPositionParticipantItem->guild->guildName->text};
        for (SceneObject* const row : page.bidGrid->Objs()) {
            const auto* const item = row->get<GuildCastleParticipantItem>();
            if (row->activeSelf())
                names.push_back(item->objWaiting->activeSelf() ? "" : item->guild->guildName->text);
        }
        return names;
    }
};

TEST_F(GuildSiege, LeadsFromTheBidToTheCastle) {
    GuildCastleBattleWindow& page = open();
    EXPECT_EQ(play.game.server.wire.all<CastleState_Subscribe>().size(), 1u);
    EXPECT_EQ(page.phase->text, "Bids");
    EXPECT_THAT(bidders(page), ElementsAre("Dawnbringers", "Night Watch", "Wanderers", "", "", ""));
    click(page.Btn_Bid);
    auto& bid = *WindowManager::get<GuildCastleBidWindow>(false);
    EXPECT_EQ(bid.own->text, "2,000");
    const auto confirm = [&](int64_t lights) {
        bid.countSlider->setValue(lights);
        click(bid.Btn_Confirm);
    };
    // Both bids must leave the 2000 untouched and the window usable, since the next bid goes
    // through the same slider and button. The 900 expected below is 2000 - 1100 and would not come
    // out if a refused bid had cost anything.
    for (const int32_t refused : {499, 800}) { // too little, and as much as another one
        confirm(refused);
        EXPECT_EQ(owls().info.skylight, 2000) << refused;
    }
    confirm(1100);
    EXPECT_FALSE(bid.isActive());
    EXPECT_EQ(owls().info.skylight, 900);
    // The highest bid goes ahead of the others and uses up one of the free places, so there are
    // still six entries. The owner stands first in the list but is not counted in biddingRank,
    // which is why the Owls are 1 and not 2.
    EXPECT_THAT(bidders(page), ElementsAre("Dawnbringers", "Owls", "Night Watch", "Wanderers", "", ""));
    EXPECT_EQ(page.biddingRank->text, "1");
    click(page.tabMyGuildOnly);
    EXPECT_THAT(bidders(page), ElementsAre("Dawnbringers", "Owls"));

    skipToHour(18);
    play.client.frames(10);
    EXPECT_EQ(page.phase->text, "Battle");
    EXPECT_FALSE(page.Btn_Bid->object()->active());
    click(page.Btn_Enter);
    EXPECT_FALSE(WindowManager::isOpened<GuildWindow>(false));
    ASSERT_TRUE(WindowManager::isOpened<CastleBattleShortcutWindow>(false));
    const auto* const sign = WindowManager::get<CastleBattleShortcutWindow>(false);
    EXPECT_EQ(sign->object()->getInTree<Label>(false)->text, "You stand in line.");
    play.client.click(play.control().autoBattle); // he plays on as long as he waits
    play.arrive("OldCastle");
    // The course belongs to the battle at the castle, so it can be fetched only after the arrival.
    // Ending it with 1 names the side of the Owls as the winner, and the castle must then change
    // hands in both guilds' records: set in one, emptied in the other.
    Course& course = *play.player.there().battle->course;
    EXPECT_EQ(course.sideOf(play.player.team->Id()), 1) << "behind the owner";
    course.end(1);
    EXPECT_EQ(owls().castleOwned, "OldCastle");
    EXPECT_TRUE(guilds.of(play.game.server).find("Dawnbringers")->castleOwned.empty());
    skipToHour(0);
    play.client.frames(5);
    EXPECT_EQ(owls().info.crystal, 45);
}

// The page counts the challengers from 1, but the first reward is for who holds the castle.
TEST_F(GuildSiege, SaysWhoHasTheFirstReward) {
    click(open().Btn_PreviewReward);
    const auto* const words = Scenes::find<GuildCastleRewardWindow>()->object()->find("words");
    EXPECT_THAT(words->get<Label>()->text, testing::HasSubstr("Rank 1 holds the castle"));
}

TEST_F(GuildSiege, CountsTheBiddersOfAFreeCastleAsTheirOwnRank) {
    GuildCastleBattleWindow& page = open();
    // These edits touch the client's store alone and no message announces them, hence the
    // InvalidateNow. Without an owner the first bidder moves up into the owner's place, so the
    // grid begins with the second. Index 1 is given the id of the Owls, and both the rank and that
    // first row must say "2".
    auto& castle = *DataStore::instance().getCastle("OldCastle");
    castle.ownerGuild = nullptr;
    castle.bidList.edit()[1]->guildInfo->id = owls().Id();
    page.InvalidateNow();
    EXPECT_EQ(page.biddingRank->text, "2");
    EXPECT_EQ(page.bidGrid->getFirst()->get<GuildCastleParticipantItem>()->guild->listPos->text, "2");
}

// Its range would be that of the moment when it opened.
TEST_F(GuildSiege, ABidFollowsWhatTheGuildHas) {
    click(open().Btn_Bid);
    const auto& bid = *WindowManager::get<GuildCastleBidWindow>(false);
    bid.countSlider->setValue(2000);
    GuildSkylightNotify news;
    news.guildId = owls().Id();
    // The two steps test different things. At 600 the upper end falls below the chosen 2000 and
    // pulls the value down with it; at 3000 the upper end rises again, but the value has to stay
    // at 600 and not jump back. The server's record and the message get the same number, so they
    // agree.
    for (const int32_t skylight : {600, 3000}) {
        news.skylight = owls().info.skylight = skylight;
        play.player.there().push(news);
        play.client.frames(5);
        EXPECT_EQ(bid.countSlider->maxValue(), skylight);
        EXPECT_EQ(bid.countSlider->value(), 600);
    }
}

TEST_F(GuildSiege, ShowsThePlacesThatThereAre) {
    GuildCastleBattleWindow& page = open();
    DataStore& store = DataStore::instance();
    store.castleBattleCrystalToBeAcquired = {1500, 1000};
    // The reference leads into the store's own list and is used again for the second filling. Nine
    // bids still give six entries, the owner and five rows, because the page has no more places
    // than that in this phase.
    auto& bids = store.getCastle("OldCastle")->bidList.edit();
    while (bids.size() < 9) bids.push_back(bids.back());
    page.InvalidateNow();
    EXPECT_THAT(bidders(page), SizeIs(6));
    EXPECT_EQ(page.totalCrystal->text, "2500");

    store.castleBattlePhase = CastleInfo::Phase::Prepare;
    while (bids.size() < 30) bids.push_back(bids.back());
    page.InvalidateNow();
    play.client.frames(3);
    page.bidGrid->setPos(20);
    play.client.frames(3);
    // Shows that the grid really was scrolled down. Without this the last expectation would also
    // hold for a grid that had never moved.
    EXPECT_GT(page.bidGrid->calcStartViewLine(), 0);
    page.InvalidateNow();
    play.client.frames(3);
    EXPECT_EQ(page.bidGrid->calcStartViewLine(), 0) << "the best ones come first again";
}

// The members are elsewhere, and have no window of the guild open.
TEST_F(GuildSiege, CallsThoseWithAPlace) {
    // Counts the log entries that begin with the call. Each comparison adds 0 or 1, so a call that
    // was sent twice would show up as 2.
    const auto calls = [] {
        const SystemMsgStore& log = *SystemMsgStore::Instance;
        int32_t found = 0;
        for (int32_t i = 0; i < log.GetCount(); ++i)
            found += log.GetAt(i)->BuildString().starts_with("The siege of your guild has begun.");
        return found;
    };
    skipToHour(18);
    play.client.frames(10);
    EXPECT_EQ(calls(), 0) << "his guild has none";
    skipToHour(12);
    // The place is given at 12, before the hour changes, so that the guild already has it when the
    // battle begins. Having it is not yet a reason to call: the count stays 0 until 18.
    Siege::take(play.game.server, "OldCastle", owls().Id());
    play.client.frames(10);
    EXPECT_EQ(calls(), 0);
    skipToHour(18);
    play.client.frames(60);
    EXPECT_EQ(calls(), 1);
    // Takes the newest entry, so nothing else may be logged after the call. Clicking it has to
    // open the guild's window by itself, since nothing here has opened it before.
    SystemMsgStore::Instance->GetAt(SystemMsgStore::Instance->GetCount() - 1)->OnClick();
    play.client.frames(10);
    EXPECT_TRUE(GuildWindow::instance()->info->Tab_CastleBattle->selected());
}

TEST_F(GuildSiege, OnlyThoseWithAPlaceWaitForTheBattle) {
    CastleBattle_Enter request;
    request.castleId = "OldCastle";
    EXPECT_EQ(play.player.refused(request), "castle.closed");
    skipToHour(18);
    EXPECT_EQ(play.player.refused(request), "castle.notours");
    GuildCastleBattleWindow& page = open();
    // Without a place the click must leave the page open. Once the guild has one, the same button
    // closes the window and puts him in the queue, so open() is needed again before the page can
    // be read.
    click(page.Btn_Enter);
    EXPECT_TRUE(page.isActive());
    Siege::take(play.game.server, "OldCastle", owls().Id());
    play.client.frames(5);
    click(page.Btn_Enter);
    open();
    EXPECT_EQ(page.enterWaitInfo->text, "You are number 1 in the queue");
    play.client.frames(7 * 30);
    EXPECT_EQ(page.enterCountDown->text, "You leave in 6 s");
    click(page.Btn_CancelEnter);
    EXPECT_TRUE(DataStore::instance().isAbleEnterCastleBattle());
    // He must be out of the queue and not just without its sign. The count stood at 6 s, and these
    // 600 frames are meant to outlast it, so a journey that had not been cancelled would have
    // taken him out of the village.
    play.client.frames(20 * 30);
    EXPECT_EQ(CurrentBattle::getFieldId(), "Village");
}

// Nobody leaves a fight with another player. The battle waits for him.
TEST_F(GuildSiege, WhomTheFieldHoldsFollowsAsSoonAsHeCan) {
    skipToHour(18);
    Siege::take(play.game.server, "OldCastle", owls().Id());
    click(open().Btn_Enter);
    play.client.frames(14 * 30);
    // The player serves as both sides of the blow. It falls after most of the waiting, so the
    // fight still holds him when his turn comes: he stays in the village, yet keeps his place, as
    // isAbleEnterCastleBattle is still false.
    WaysOut::struck(play.player.there(), play.player.there());
    play.client.frames(3 * 30);
    EXPECT_EQ(play.player.there().fieldId, "Village");
    EXPECT_FALSE(DataStore::instance().isAbleEnterCastleBattle());
    EXPECT_TRUE(play.client.until([&] { return play.player.there().fieldId == "OldCastle"; }, 12));
    play.arrive("OldCastle");
    EXPECT_FALSE(WindowManager::isOpened<CastleBattleShortcutWindow>(false));
}

// Called to the siege during another journey, a player would hang in the loading screen.
TEST_F(GuildSiege, WhoIsOnHisWayArrivesFirst) {
    skipToHour(18);
    Siege::take(play.game.server, "OldCastle", owls().Id());
    click(open().Btn_Enter);
    play.client.frames(14 * 30);
    play.game.server.wire.lag = 3 * 30; // he hears late of the other journey
    play.player.there().goTo("Village");
    // He hears of his journey with the next answer, which may be one to what his client asks by itself.
    play.client.until([&] { return play.player.there().battle != nullptr; }, 3);
    // The field is "Village" before and after this journey, so its name cannot show the arrival.
    // That is why the wait before looks for a battle; the call to the castle may take effect only
    // after it.
    EXPECT_EQ(play.player.there().fieldId, "Village");
    play.game.server.wire.lag = 0;
    EXPECT_TRUE(play.client.until([&] { return play.player.there().fieldId == "OldCastle"; }, 12));
    play.arrive("OldCastle");
}

TEST_F(GuildSiege, TheCastlesStoreGoesWithIt) {
    Siege::take(play.game.server, "OldCastle", owls().Id());
    click(open().Btn_OwnerStore);
    const GuildInfoWindow& window = *GuildWindow::instance()->info;
    EXPECT_TRUE(window.Tab_CastleStore->selected());
    // Guild 1 is simply another owner. The open tab vanishes under the player, so three things
    // must follow: the tab is hidden, the basic one is selected, and its page is really shown.
    Siege::take(play.game.server, "OldCastle", 1);
    play.client.frames(10);
    EXPECT_FALSE(window.Tab_CastleStore->object()->active());
    EXPECT_TRUE(window.Tab_Basic->selected());
    EXPECT_TRUE(window.page<GuildBasicWidget>()->isActive());
}

TEST_F(GuildSiege, AGuildThatEndsLeavesItsPlace) {
    Neighbour ann(play, "Ann", 9);
    GuildLife::tellMembership(play.game.server, Session::teamId()); // her sign-in has forgotten it
    play.client.frames(5);
    ann.hero.theirs().team.gold = 1000;
    foundGuild(ann.hero, "Bears", 3);
    Siege::take(play.game.server, "OldCastle", guilds.of(play.game.server).find("Bears")->Id());
    GuildCastleBattleWindow& page = open();
    EXPECT_EQ(bidders(page).front(), "Bears");
    ann.hero.ask(GuildDestroy());
    play.client.frames(10);
    // With the owner gone the castle is free, and the first bidder moves up into the owner's
    // place. The Dawnbringers, who had it before the Bears, do not come back.
    EXPECT_EQ(bidders(page).front(), "Night Watch");
}

} // namespace
} // namespace game
