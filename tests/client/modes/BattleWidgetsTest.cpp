// What the screens of battles show above the fight.
#include <gtest/gtest.h>

#include "client/modes/BattleScoreWidget.h"
#include "client/modes/DamageRankingWidget.h"
#include "client/modes/RankingWidget.h"
#include "client/modes/TeamStatsWidget.h"
#include "client/modes/TowerBtnWidget.h"
#include "client/net/stores/IStore.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/widgets/timers/BattleTimer.h"
#include "client/widgets/timers/DungeonTicketTimerWidget.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/quests/ContentsUnlockTable.h"
#include "messages/tickets/Tickets.h"
#include "records/production/ProductionState.h"
#include "records/tickets/TicketSchema.h"
#include "tests/support/Changeable.h"
#include "tests/support/TestClient.h"
#include "tests/support/client/ServedClient.h"
#include "tests/support/client/Told.h"
#include "tests/support/data/TableLines.h"

namespace game {
namespace {

// Makes a widget under the client's canvas and returns it by reference, so a test can keep several
// of them side by side.
template <class T>
T& show(TestClient& client) {
    return *Templates::make<T>("", client.canvas());
}

TEST(BattleWidgets, TellTheTime) {
    TestClient client;
    auto& timer = show<BattleTimer>(client);
    auto& ticket = show<DungeonTicketTimerWidget>(client);
    // Parts of a second round up: 59.2 shows a full minute and 0.1 still shows one second.
    // Negative times and NAN show zero. Minutes run past the hour, as 3725 = 62 * 60 + 5. The two
    // widgets differ only below a minute, where the ticket timer leaves out the minutes.
    const std::tuple<float, const char*, const char*> cases[] = {
        {59.2f, "01 : 00", "01 : 00"}, {59, "00 : 59", "59"},  {0.1f, "00 : 01", "01"},
        {-3, "00 : 00", "00"},         {NAN, "00 : 00", "00"}, {3725, "62 : 05", "62 : 05"}};
    for (const auto& [time, ofBattle, ofTicket] : cases) {
        timer.DoSetRemainSec(time);
        ticket.DoSetRemainSec(time);
        EXPECT_EQ(timer.tmp_labelTimer->text, ofBattle);
        EXPECT_EQ(ticket.tmp_labelTimer->text, ofTicket);
    }
    // The first time is the whole and the second what has passed: 60 - 15 leaves 45 seconds. In
    // the format {0} takes the minutes, here 0, and {1} the seconds.
    timer.SetRemainTime(GameTime::secToTicks(60), GameTime::secToTicks(15), "{1} of {0}");
    EXPECT_EQ(timer.tmp_labelTimer->text, "45 of 0");
    // With secOnly the minutes are not split off, so 125 stays 125 instead of becoming 02 : 05.
    timer.secOnly = true;
    timer.DoSetRemainSec(125);
    EXPECT_EQ(timer.tmp_labelTimer->text, "125");
    // An end that has already passed gives 00, not a negative number.
    timer.SetRemainTimeUntil(TimeUtil::GetCurrentUSec() - 5);
    EXPECT_EQ(timer.tmp_labelTimer->text, "00");
}

TEST(BattleWidgets, ScoresRunUp) {
    TestClient client;
    auto& score = show<BattleScoreWidget>(client);
    client.frames(1);
    const auto text = [&] { return score.countingWidget->tmp_labelNumber->text; };
    EXPECT_EQ(text(), "0");
    // The count starts at -1, below any real score, so even a first score of 0 has a way to run.
    score.SetScore(0, false);
    EXPECT_EQ(text(), "-1") << "also the first one runs up";
    client.frames(15 + 20);
    EXPECT_EQ(text(), "0");
    score.SetScore(100, false);
    // Checked midway: after these frames the number must have left 0 without having reached 100.
    // Fifteen more bring it to the end. Scores above zero carry a plus sign, while 0 has none.
    client.frames(15 + 8); // after half a second
    EXPECT_NE(text(), "0");
    EXPECT_NE(text(), "+100");
    client.frames(15);
    EXPECT_EQ(text(), "+100");
    EXPECT_TRUE(score.countingWidget->IsDone());

    CountingWidget& steps = *score.countingWidget;
    steps.interval = 0.1f;
    // Counts down from 10 to 7. The way is so short that steps of one are enough, and the number
    // has to rest on 7 instead of passing it.
    steps.BeginCounting(10, 7, 2);
    client.frames(30);
    EXPECT_EQ(text(), "+7") << "by one at least, and never too far";

    auto& waves = show<WaveWidget>(client);
    // Waves count from zero, so wave 1 lights the second point. With -1 that point goes dark
    // again.
    waves.SetWave(1);
    EXPECT_TRUE(!waves.points[0]->activeSelf() && waves.points[1]->activeSelf());
    waves.SetWave(-1);
    EXPECT_FALSE(waves.points[1]->activeSelf());
}

TEST(BattleWidgets, RankDamage) {
    TestClient client;
    auto& list = show<DamageRankingWidget>(client);
    const auto elem = [](uint32_t rank, uint64_t team, float dmg) {
        auto made = std::make_shared<DamageRank::Elem>();
        made->rank = rank;
        made->teamId = team;
        made->dmg = dmg;
        return made;
    };
    // The empty entry in the middle has to be skipped without leaving a row, so three entries give
    // two rows. The player's own team moves up to the second one.
    list.Set({elem(1, 77, 12345.6f), nullptr, elem(2, Session::teamId(), 50)});
    const auto rows = list.grid->object()->allInTree<DamageRankingListItem>();
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_FALSE(rows[0]->my->activeSelf());
    EXPECT_TRUE(rows[1]->my->activeSelf());
    EXPECT_EQ(rows[1]->rank->tmp_txt->text, "2");
}

TEST(BattleWidgets, AnEmptyTowerSaysNothing) {
    const SampleData data;
    TestClient client;
    auto& tower = show<TowerBtnWidget>(client);
    // The mark is made by hand, so the test has an object whose switching it can watch.
    tower.on = SceneObject::create("on", tower.object());
    // The cast gives the null pointer a type, which tells the compiler which Set is meant.
    tower.Set(static_cast<const TowerInfo*>(nullptr), true);
    EXPECT_FALSE(tower.portrait->object()->activeSelf() || tower.tmp_Level->object()->activeSelf());
    EXPECT_EQ(tower.tmp_NameTxt->text, "");
    const TowerInfo wolf{RaceType("Wolf"), 1200};
    tower.race = wolf.type;
    tower.Set(&wolf, true);
    EXPECT_EQ(tower.tmp_NameTxt->text, "Wolf");
    EXPECT_EQ(tower.tmp_Level->text, "1,200");
    EXPECT_TRUE(tower.on->activeSelf());
    // The same widget is emptied after it was filled. Its race and the second argument are
    // unchanged, so only the missing tower can switch the mark off.
    tower.Set(static_cast<const TowerInfo*>(nullptr), true);
    EXPECT_FALSE(tower.on->activeSelf()) << "nobody stands there any more";
}

class TicketTimerTest : public testing::Test {
protected:
    static constexpr ContentType content = ContentType::Battle_DatingDungeon;
    const SampleData data;
    ServedClient client;
    // Members are set up in the order they are declared, so the session is asked only after data
    // and client exist. Keep this order.
    TeamInfo& team = *Session::getTeamInfo();
    DungeonTicketTimerWidget* timer = nullptr;

    TicketTimerTest() {
        GameClient::Instance = &client.client;
        // From "Time" on, the line gives 600 seconds a day, 600 more for each purchase, at most
        // two purchases, and a price of three healing potions. The tests below count with these
        // numbers. It is added before Init, so the timer finds its content in the table.
        addLine(changeable(*Data::GetTable<ContentsUnlockTable>()),
                "Battle_DatingDungeon,None,,None,,None,,,Time,600,600,2,HealingPotion,3");
        timer = &show<DungeonTicketTimerWidget>(client);
        timer->Init(content);
    }
    int32_t today() const { return TimeUtil::getGameDay(); }
};

TEST_F(TicketTimerTest, CountsOnlyToday) {
    // The end of yesterday is the moment at which today began.
    const uint32_t midnight = TimeUtil::CalcEndOfDayInUSec(today() - 1);
    // Of these 120 seconds only the 60 after midnight count: 600 - 60 = 540, shown as 09 : 00.
    timer->UpdateElapsedSec(midnight - 60, midnight + 60);
    EXPECT_EQ(timer->tmp_labelTimer->text, "09 : 00");
    // 900 seconds are more than the 600 of the day, and the label stops at zero.
    timer->UpdateElapsedSec(midnight, midnight + 900);
    EXPECT_EQ(timer->tmp_labelTimer->text, "00");
    // One second of use would leave 599 and show 09 : 59. While leaving, the timer must not write
    // that any more.
    timer->isExiting = true;
    timer->UpdateElapsedSec(midnight, midnight + 1);
    EXPECT_EQ(timer->tmp_labelTimer->text, "00");
}

// The hero drinks on until the answer comes.
TEST_F(TicketTimerTest, MoreTimeIsShownThoughThePriceHasGoneMeanwhile) {
    const auto potion = static_cast<int32_t>(EnumUtil<ItemType>::Parse("HealingPotion", false));
    // Exactly the price, so that losing a single potion already makes it too little.
    team.inventory.addMaterial(potion, 3);
    client.server.answer<NetMsg::AddPaidTickets>([&](const NetMsg::AddPaidTickets& request) {
        // The server's answer takes one potion while the request is under way, so two are left of
        // the three needed. The new time must be shown all the same, and the stock ends at 0.
        team.inventory.takeMaterial(potion, 1);
        const auto reply = std::make_shared<NetMsg::AddPaidTickets::Result>(&request);
        reply->ticket = std::make_shared<TicketSchema>(team.Id(), request.contentType, today());
        reply->ticket->AddPaid(600, today());
        return reply;
    });
    timer->OnBuy();
    client.click(Scenes::find<MessageWindow>()->Btn_Yes);
    // The answer comes some frames after the click, so the label is waited for and not read at
    // once.
    EXPECT_TRUE(client.soon([&] { return timer->tmp_remain_moreTimeItem->text == "1 / 2"; }));
    EXPECT_EQ(team.inventory.countMaterial(potion), 0);
}

TEST_F(TicketTimerTest, MoreTimeIsPaidWhenTheServerAgrees) {
    const struct : IStore {
    } nobodySells;
    timer->OnBuy();
    EXPECT_EQ(messageText(), "") << "he lacks the price, and no store has it";
    const auto potion = static_cast<int32_t>(EnumUtil<ItemType>::Parse("HealingPotion", false));
    // Five potions are more than the price, so the rest can be checked too: 5 - 3 = 2.
    team.inventory.addMaterial(potion, 5);
    // This answer only returns the ticket and leaves the inventory alone, so the three potions
    // must be taken on the client's side.
    client.server.answer<NetMsg::AddPaidTickets>([&](const NetMsg::AddPaidTickets& request) {
        const auto reply = std::make_shared<NetMsg::AddPaidTickets::Result>(&request);
        reply->ticket = std::make_shared<TicketSchema>(team.Id(), request.contentType, today());
        reply->ticket->AddPaid(600, today());
        return reply;
    });
    EXPECT_EQ(timer->tmp_remain_moreTimeItem->text, "2 / 2");
    timer->OnBuy();
    EXPECT_NE(messageText().find("3 x Healing potion"), std::string::npos) << messageText();
    client.click(Scenes::find<MessageWindow>()->Btn_Yes);
    EXPECT_TRUE(client.soon([&] { return timer->tmp_remain_moreTimeItem->text == "1 / 2"; }));
    EXPECT_FALSE(team.inventory.hasMaterial(potion, 3));
    EXPECT_TRUE(team.inventory.hasMaterial(potion, 2));
    // The 600 seconds of the day and the 600 that were bought.
    EXPECT_EQ(team.GetTicketRemain(content, today()), 1200);

    // Two purchases are the limit of the table line above, so the next attempt ends in a refusal,
    // although it is set here without buying.
    team.FindTicket(content)->paidCount = 2;
    timer->OnBuy();
    EXPECT_EQ(messageText(), "You cannot buy more time today.");
}

} // namespace
} // namespace game
