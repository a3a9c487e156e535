/*
 * Plays a client against a game server and moves the clock to see which battles BattleStatusTimes
 * lists, when the player is notified and where a tap on the notice leads. Opening hours come from
 * the field table, which the tests rewrite, or from answers that tell() puts in place of the
 * server's own. Both ways end in a wait of six seconds, so that the client has asked and been
 * answered before anything is checked. The clock runs on during waits, so a check happens some
 * seconds after the time given to at().
 */
#include "client/news/BattleStatusTimes.h"

#include "client/battle/view/Combatant.h"
#include "client/field/maps/WorldMapWindow.h"
#include "client/hud/pushes/IngamePushItem.h"
#include "client/modes/globalfield/GlobalFieldWindow.h"
#include "client/modes/timetable/BattleStatusTimeWindow.h"
#include "client/modes/worldboss/WorldBossWindow.h"
#include "client/net/SyncedClock.h"
#include "client/news/IngamePushManager.h"
#include "data/combat/DamageInfo.h"
#include "data/field/FieldInfoTable.h"
#include "data/framework/Data.h"
#include "messages/battle/BattleStatusTime.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/FieldBattle.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

using enum ContentType;
using AskTimes = NetMsg::BattleStatusTime;

class BattleStatusTimesTest : public testing::Test {
protected:
    PlayedField play{"Village", "Crusader", 10};
    // Declared after play, so the Instance is looked up once the client has been set up.
    BattleStatusTimes& times = *BattleStatusTimes::Instance;

    // January 2026 begins on a Thursday. What is on then has been looked at when it returns.
    void at(int32_t day, int32_t hour, int32_t minute, int32_t second = 0) {
        SyncedClock& clock = *SyncedClock::instance();
        // Takes back the shift of an earlier call before GetNow is read. If the true time is 100,
        // a first call for 500 shifts by 400; without the reset, a second call for 600 would read
        // 500 and shift by only 100, ending at 200.
        clock.SetTestTick(0);
        clock.SetTestTick(DateTimeOffset::ticksOf(2026, 1, day, hour, minute, second) - clock.GetNow());
        wait(6);
    }
    void wait(float seconds) { play.client.wait(seconds); }
    static bool isOn(ContentType content) { return BattleStatusTimes::timeInfos().contains(content); }
    static void open(const char* field, DayOfWeek day, int32_t startSec, int32_t endSec) {
        auto& row = changeable(*Data::FieldInfoTable()->Get(field));
        // Replaces all periods of the field with this one, given in seconds from the start of the
        // day.
        row.periods = std::vector{std::make_shared<PeriodOfDay>(0, day, startSec, endSec)};
    }
    std::string notice() {
        // The banner may not have been made yet, or may be hidden; both count as no notice.
        const IngamePushItem* const banner = play.ui().onTimePush.made();
        return banner && banner->isActive() ? banner->desc->text : "";
    }
    static bool isListed() {
        // The list of pushes is checked apart from the banner.
        return std::ranges::any_of(IngamePushManager::Instance->Datas(),
                                   [](const auto& each) { return each.type == PushType::Battle_Open; });
    }
    void tapNotice() {
        play.client.frames(15); // it has grown to its size
        play.client.click(play.ui().onTimePush.get());
        play.client.frames(2);
    }
    // The server tells it instead of what it knows.
    void tell(std::vector<AskTimes::Info> infos) {
        // The infos are captured by value because the answer is given later, and again for each
        // further question. Each reply gets its own copies.
        play.game.server.wire.answer<AskTimes>([=](const AskTimes& ask) {
            auto reply = std::make_shared<AskTimes::Result>(&ask);
            for (const auto& each : infos)
                reply->infoList.edit().push_back(std::make_shared<AskTimes::Info>(each));
            return reply;
        });
        times.Refresh();
        wait(6);
    }
    static AskTimes::Info phase(ContentType content, int32_t phase, int32_t secondsLeft) {
        AskTimes::Info info;
        info.contentType = content;
        info.phase = phase;
        // The end is fixed when phase() is called. Infos that are built once and told twice have
        // less time left the second time.
        info.endTime = TimeUtil::GetCurrentUSec() + static_cast<uint32_t>(secondsLeft);
        return info;
    }
};

// A boss who comes on Saturday nights, from half an hour before midnight to half an hour after it.
TEST_F(BattleStatusTimesTest, TellsOfABossOnHisOwnDayOnly) {
    // 84600 is 23:30. 88200 lies 1800 seconds beyond the 86400 of a day, so the period ends at
    // 0:30 on Sunday but still belongs to Saturday.
    open("StoneCircle", DayOfWeek::Saturday, 84600, 88200);
    // January 3 is the Saturday. The boss is listed in the minutes before 23:30 and again before
    // 0:30, already on the 4th, and each time he is gone shortly before the half hour. The first
    // and last rows ask at a similar hour on Friday and on Sunday.
    const struct {
        int32_t day, hour, minute, second;
        bool isOn;
    } cases[] = {{2, 23, 25, 0, false},  {3, 23, 18, 0, false}, {3, 23, 19, 10, true}, {3, 23, 28, 30, true},
                 {3, 23, 29, 20, false}, {3, 23, 45, 0, false}, {4, 0, 19, 10, true},  {4, 0, 28, 30, true},
                 {4, 0, 29, 20, false},  {4, 23, 25, 0, false}};
    for (const auto& [day, hour, minute, second, isOn] : cases) {
        at(day, hour, minute, second);
        EXPECT_EQ(this->isOn(Battle_WorldBoss), isOn) << day << ". " << hour << ":" << minute;
    }
}

TEST_F(BattleStatusTimesTest, ListsCompetitionsWhileTheyAreOpen) {
    open("DuelRing", DayOfWeek::Thursday, 50400, 54000); // 14 to 15 o'clock
    open("StormField", DayOfWeek::Thursday, 50400, 54000);
    const struct {
        // Both are listed some minutes before they open at 14:00. Near the end they part: at
        // 14:59:10 the arena is gone while the other stays until it closes.
        int32_t hour, minute, second;
        bool arena, showDown;
    } cases[] = {{13, 48, 30, false, false}, {13, 51, 0, true, true},   {14, 30, 0, true, true},
                 {14, 58, 30, true, true},   {14, 59, 10, false, true}, {15, 1, 0, false, false}};
    for (const auto& [hour, minute, second, arena, showDown] : cases) {
        at(1, hour, minute, second);
        EXPECT_EQ(isOn(Battle_Arena), arena) << hour << ":" << minute;
        EXPECT_EQ(isOn(Battle_ShowDownSingle), showDown) << hour << ":" << minute;
    }
}

TEST_F(BattleStatusTimesTest, PlayersHearOnceThatBattlesBegin) {
    // With the wait inside at() this leaves about 14 seconds until ten o'clock, so the 25 seconds
    // below are enough to cross it.
    at(2, 9, 59, 40);
    EXPECT_EQ(notice(), "") << "what runs already is no news";
    EXPECT_TRUE(play.client.until([&] { return notice() != ""; }, 25));
    EXPECT_EQ(notice(), "It begins now: World boss, Borderland");
    tapNotice();
    EXPECT_TRUE(WindowManager::isOpened<BattleStatusTimeWindow>()) << "he chooses there";
    WindowManager::closeTop();
    wait(15);
    EXPECT_EQ(notice(), "");
    EXPECT_FALSE(isListed());

    // Steps past the end of the first day's battles before going to the next morning.
    at(2, 23, 0, 10); // the next morning he does not look, until it is over
    at(3, 9, 59, 50);
    EXPECT_TRUE(play.client.until([&] { return notice() != ""; }, 15));
    EXPECT_TRUE(isListed());
    // The notice was not tapped this time, so the entry has to leave the list by itself once the
    // battles are over.
    at(3, 23, 0, 10);
    EXPECT_FALSE(isListed());
}

// Into its own window, or to the place of a boss on the map.
TEST_F(BattleStatusTimesTest, ANoticeLeadsToItsBattle) {
    const std::pair<const char*, bool (*)()> cases[] = {
        {"StoneCircle", [] { return WindowManager::isOpened<WorldBossWindow>(false); }},
        {"Borderland", [] { return WindowManager::isOpened<GlobalFieldWindow>(false); }},
        {"OgreDen", [] { return WindowManager::isOpened<WorldMapWindow>(false); }}};
    // Moves all three fields to one second on Sunday, a day this test does not visit. In each turn
    // a single field then opens on Thursday, and the notice stands for one battle and not for a
    // choice of several.
    for (const char* const field : {"StoneCircle", "Borderland", "OgreDen"})
        open(field, DayOfWeek::Sunday, 0, 1);
    for (int32_t hour = 13; const auto& [field, isOpened] : cases) {
        // Opens for half an hour: 13:00 to 13:30 in the first turn, with the clock set to ten
        // seconds before.
        open(field, DayOfWeek::Thursday, hour * 3600, hour * 3600 + 1800);
        at(1, hour - 1, 59, 50);
        EXPECT_TRUE(play.client.until([&] { return notice() != ""; }, 15)) << field;
        tapNotice();
        EXPECT_TRUE(isOpened()) << field;
        play.ui().openMainMenu();
        // Goes to 13:40, past the end of this battle, and raises the hour for the next field.
        at(1, hour++, 40);
    }
}

TEST_F(BattleStatusTimesTest, KnowsWhetherTheBossOfAFieldStillLives) {
    at(1, 19, 0, 2);
    EXPECT_TRUE(isOn(Battle_FieldBoss));
    play.travel("OgreDen");
    wait(6);
    ASSERT_TRUE(isOn(Battle_FieldBoss));
    // The boss is looked up in the server's battle by the id the client sees, since his death has
    // to be known there.
    Monster& ogre = *play.player.there().battle->world().findMonster(play.nearest("Ogre")->getUid());
    // Damage as high as his full health kills him whatever he has left.
    DamageInfo blow(AttributeType::System, ogre.getMaxHp(), false, false);
    ogre.takeDamage(&play.there(), blow, false, true);
    EXPECT_TRUE(play.client.until([] { return !isOn(Battle_FieldBoss); }, 10));
    // Waits once more, so that a later answer would show if it brought him back.
    wait(6);
    EXPECT_FALSE(isOn(Battle_FieldBoss));
}

TEST_F(BattleStatusTimesTest, GuildsHearOfTheirBattles) {
    // Phase 2 of the guild battle has 500 seconds left here and counts as on; with 700 left,
    // further below, it does not. The castle counts in phase 2 with 5000 left, but not in phase 3.
    const std::vector told{phase(Battle_GuildPvP, 2, 500), phase(Battle_Castle, 2, 5000)};
    tell(told);
    EXPECT_FALSE(isOn(Battle_GuildPvP) || isOn(Battle_Castle)) << "he has none";
    auto guild = std::make_shared<GuildJoinStateSchema>();
    guild->guildId = 7;
    // The same infos are told again after this, so the guild is the one thing that makes the
    // difference.
    Session::instance()->guildJoinState = guild;
    tell(told);
    EXPECT_TRUE(isOn(Battle_GuildPvP) && isOn(Battle_Castle));
    tell({phase(Battle_GuildPvP, 2, 700), phase(Battle_Castle, 3, 700)});
    EXPECT_FALSE(isOn(Battle_GuildPvP) || isOn(Battle_Castle)) << "their pauses end much later";
}

// An answer that gets lost is asked for again.
TEST_F(BattleStatusTimesTest, AsksOnceForAllThatHasEnded) {
    // tell() uses up 6 of these 8 seconds, so both battles are still on at the next line and end
    // about 2 seconds later.
    tell({phase(Battle_FieldBoss, 0, 8), phase(Battle_Castle, 0, 8)});
    EXPECT_TRUE(isOn(Battle_FieldBoss));
    // From here on questions are counted but get no answer.
    play.game.server.wire.answer<AskTimes>([](const auto&) { return nullptr; });
    const auto asked = [&] { return play.game.server.wire.all<AskTimes>().size(); };
    const std::size_t before = asked();
    EXPECT_TRUE(play.client.until([&] { return asked() > before; }, 30));
    // A battle whose end has passed is not listed, even though no answer has replaced it.
    EXPECT_FALSE(isOn(Battle_FieldBoss));
    wait(9);
    // Two battles have ended, yet one question was sent, and the lost answer is not asked for
    // again within these 9 seconds. The next question has to follow in the 20 after them.
    EXPECT_EQ(asked(), before + 1);
    EXPECT_TRUE(play.client.until([&] { return asked() > before + 1; }, 20));
}

} // namespace
} // namespace game
