/*
 * Checks the window that lists the battles now open with the time left for each. The fixture
 * starts in the village, opens the window by its button and reads the rows as "name: time".
 * Further entries are put into the shared BattleStatusTimes::Instance, and the window picks them
 * up when it next draws its list, so a change needs a wait before it can be checked. The last test
 * does without the fixture, because it starts inside a dungeon.
 */
#include "client/modes/timetable/BattleStatusTimeWindow.h"

#include <gmock/gmock.h>

#include "client/modes/competitions/ArenaWindow.h"
#include "client/modes/timetable/BattleStatusBadge.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldInfoTable.h"
#include "data/framework/Data.h"
#include "messages/guildbattles/GuildPvP.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/GameServer.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBattle.h"

namespace game {
namespace {

using testing::ElementsAre;

class BattleStatusTimeWindowTest : public testing::Test {
protected:
    // Has to stand before button: members are initialised in this order, and button is taken from
    // the windows of play.
    PlayedField play{"Village", "Crusader", 10};
    Button& button = *play.ui().mainMenuWindow()->Btn_BattleStatus;

    BattleStatusTimeWindow& open() {
        // One second more than the 5 between two drawings, so entries added just before are
        // included.
        wait(6);
        play.client.click(&button);
        play.client.frames(2);
        // An EXPECT, since ASSERT cannot be used in a function that returns a value.
        EXPECT_TRUE(WindowManager::isOpened<BattleStatusTimeWindow>());
        return *WindowManager::get<BattleStatusTimeWindow>(true);
    }
    void wait(float seconds) { play.client.wait(seconds); }
    template <class Row>
    static std::vector<std::string> textsOf(SmartGrid& grid) {
        std::vector<std::string> texts;
        for (const Row* const each : grid.object()->allInTree<Row>())
            texts.push_back(each->nameTxt->text + ": " + each->timeTxt->text);
        return texts;
    }
};

// The clock shows Thursday noon.
TEST_F(BattleStatusTimeWindowTest, LeadsToWhatIsOn) {
    BattleStatusTimeWindow& window = open();
    EXPECT_EQ(button.object()->getInTree<BattleStatusBadge>()->countBattleStatus->text, "2");
    // A few seconds after noon 12 hours are no longer full, so an end at midnight reads 11h 59m,
    // and one at four o'clock 3h 59m. The order counts: the click below goes to the first row, the
    // arena.
    EXPECT_THAT(textsOf<BattleStatusTimeItem>(*window.grid),
                ElementsAre("Arena: ends in 11h 59m", "Showdown 11round: ends in 3h 59m"));
    play.client.click(window.grid->getFirst());
    play.client.frames(2);
    EXPECT_FALSE(window.isActive());
    EXPECT_TRUE(dynamic_cast<ArenaWindow*>(play.ui().mainMenuWindow()->GetBattleWindow()));
}

TEST_F(BattleStatusTimeWindowTest, ClosesWhenNothingIsLeft) {
    BattleStatusTimeWindow& window = open();
    for (const char* const field : {"DuelRing", "StormField"})
        changeable(*Data::FieldInfoTable()->Get(field)).periods = {};
    wait(6);
    EXPECT_FALSE(window.isActive());
    play.client.click(&button); // which stays, and has nothing to show
    EXPECT_FALSE(window.isActive());
}

// The list is drawn anew every 5 seconds. The player goes on meanwhile.
TEST_F(BattleStatusTimeWindowTest, AsksForTheSeasonOfFlagBattlesOnceForEachPhase) {
    auto guild = std::make_shared<GuildJoinStateSchema>();
    guild->guildId = 7;
    Session::instance()->guildJoinState = guild;
    const uint32_t now = TimeUtil::GetCurrentUSec();
    play.game.server.wire.answer<NetMsg::GetGuildPvPRanking>([=](const NetMsg::GetGuildPvPRanking& ask) {
        auto reply = std::make_shared<NetMsg::GetGuildPvPRanking::Result>(&ask);
        reply->phase = GuildPvPSeasonPhase::Closing;
        // Two hours and 30 seconds. About 26 seconds pass until the text is read, which leaves
        // some 7204 seconds and still "2h". With longer waits it would fall below 7200.
        reply->phaseEndSec = now + 7230;
        return reply;
    });
    BattleStatusTimes::Info season;
    season.contentType = ContentType::Battle_GuildPvP;
    // One hour, unlike the two in the reply, so the text shows which of the two ends is used.
    season.endTime = now + 3600;
    BattleStatusTimes::Instance->AddTimeInfo(season);
    BattleStatusTimeWindow& window = open();
    const auto asked = [&] { return play.game.server.wire.all<NetMsg::GetGuildPvPRanking>().size(); };
    // Time for about four drawings, of which only the first may ask.
    wait(20);
    EXPECT_EQ(asked(), 1u);
    EXPECT_THAT(textsOf<BattleStatusTimeItem>(*window.grid),
                testing::Contains("Last flag battles: ends in 2h"));
    season.phase = static_cast<int32_t>(GuildPvPSeasonPhase::Closing);
    BattleStatusTimes::Instance->AddTimeInfo(season);
    wait(12);
    EXPECT_EQ(asked(), 2u);
    // The phase stays Closing and only the end moves by a week. Whoever remembers the phase alone
    // would not ask again.
    season.endTime += 7 * 24 * 3600; // he has not looked since
    BattleStatusTimes::Instance->AddTimeInfo(season);
    wait(12);
    EXPECT_EQ(asked(), 3u) << "that is the next season";
}

// The battles of guilds are prepared at any place.
TEST(BattleStatusTimeWindowOfGuilds, LeadsOutOfADungeon) {
    PlayedBattle play;
    play.joinGuild();
    play.enter(BattleType::ExpDungeon);
    BattleStatusTimes::Info siege;
    siege.contentType = ContentType::Battle_Castle;
    siege.endTime = TimeUtil::GetCurrentUSec() + 300;
    BattleStatusTimes::Instance->AddTimeInfo(siege);
    play.client.wait(1);
    auto* const window = WindowManager::open<BattleStatusTimeWindow>();
    play.client.frames(3);
    for (const SceneObject* const each : window->grid->Objs()) {
        auto* const row = each->get<BattleStatusTimeItem>();
        // The siege ends in five minutes, and its row is recognised by the colour for a near end
        // instead of by its text.
        if (row->timeTxt->color == row->colorDeadline) play.client.click(row);
    }
    play.client.frames(3);
    const WidgetWindow* const guild = WindowManager::get("GuildWindow", false);
    EXPECT_TRUE(guild && guild->isOpened());
    EXPECT_FALSE(window->isActive());
}

} // namespace
} // namespace game
