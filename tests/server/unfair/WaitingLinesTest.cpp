// Places that have room for so many: who waits before them, and who has to go.
#include "battle/commands/PlayerCmds.h"
#include "battle/world/BattleWorld.h"
#include "core/text/Format.h"
#include "data/field/FieldData.h"
#include "data/field/FieldInfoTable.h"
#include "data/framework/Data.h"
#include "engine/loop/FrameLoop.h"
#include "messages/dungeons/ResourceDungeon.h"
#include "messages/global/GlobalField.h"
#include "messages/system/ServerMsgs.h"
#include "messages/system/SystemMsgNotify.h"
#include "server/GameServer.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/Strikes.h"
#include "server/subjects/SharedField.h"
#include "tests/server/unfair/UnfairRequests.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/SkipTime.h"

namespace game {
namespace {

using namespace NetMsg;

// Lets so many into the Borderland while it lives.
struct RoomInBorderland {
    // The destructor sets 0 whatever the limit was before, so two of these must not be nested: the
    // inner one would end the limit of the outer. The value sits in shared data, not in the test's
    // game, which is why it has to be put back at the end of the scope.
    explicit RoomInBorderland(int32_t most) { set(most); }
    ~RoomInBorderland() { set(0); }
    static void set(int32_t most) { changeable(SharedField::data()).SetMaxUser(most); }
};

class WaitingLines : public UnfairRequests {
protected:
    // Keeps the order of a client: first the line, then the gate, then the battle state. It
    // expects a free place at once, so a test that makes the Borderland small calls this before it
    // sets the limit.
    void enterBorderland(TestHero& who) {
        GlobalField_EnterWaitingLine place;
        place.dungeonId = "Borderland";
        GlobalField_Enter gate;
        gate.dungeonId = place.dungeonId;
        EXPECT_EQ(who.ask(place).waitingNum, 0);
        EXPECT_EQ(who.ask(gate).resultCode, GlobalField_Enter::ResultCode::Success);
        who.ask(EnterBattleState());
    }
};

// Somebody stands in line, and never goes in.
TEST_F(WaitingLines, NobodyHoldsUpTheLineBehindHim) {
    TestHero idler(game, "Idler", "Crusader", 30);
    GlobalField_EnterWaitingLine place;
    place.dungeonId = "Borderland";
    GlobalField_Enter gate;
    gate.dungeonId = place.dungeonId;
    // Puts the ticket straight into the inventory on the server, without a request.
    const auto giveTicket = [](const TestHero& whom) {
        whom.theirs().inventory.addMaterial(itemNumber("BorderTicket"), 1);
    };
    for (const TestHero* const each : {&hero, &idler}) giveTicket(*each);
    // The idler asks first, so he stands before the hero. Both are called, but only the hero goes
    // on to the gate.
    EXPECT_EQ(idler.ask(place).waitingNum, 0);
    EXPECT_EQ(hero.ask(place).waitingNum, 0) << "there is room for both";
    EXPECT_EQ(hero.ask(gate).resultCode, GlobalField_Enter::ResultCode::Success);

    // While it is full the idler is called as soon as there is a place, and his time passes.
    const RoomInBorderland places(2);
    // The hero inside and the idler who was called take up both places, so the next one is first
    // in line with number 1.
    TestHero next(game, "Next", "Crusader", 30);
    giveTicket(next);
    EXPECT_EQ(next.ask(place).waitingNum, 1);
    // Four rounds of three seconds make twelve. The idler asks in each round, so he loses his
    // place for not going in and not for his silence.
    for (int i = 0; i < 4; ++i) {
        TestHero::wait(3);
        for (TestHero* const each : {&idler, &next}) each->ask(place);
    }
    EXPECT_EQ(next.ask(place).waitingNum, 0);
}

// In a new one the boss would be there again whenever a player comes back.
TEST_F(WaitingLines, TheBorderlandGoesOnWhenTheLastOneLeaves) {
    add("BorderTicket", 1);
    // Each call enters the Borderland anew before it looks for the boss, so the second call below
    // tells whether the hero came back to the same world.
    const auto boss = [&] {
        enterBorderland(hero);
        return hero.there().battle->world().findBoss();
    };
    ASSERT_TRUE(boss());
    strikeDead(*hero.there().battle->world().findBoss(), *hero.there().unit());
    TestHero::wait(1);
    hero.travel("Village");
    // Nobody is inside for these ten seconds; a world that ended with its last player would be
    // gone by then.
    TestHero::wait(10);
    EXPECT_FALSE(boss());
}

// Else all would be sent home at each midnight, or nobody could ever go in.
TEST_F(WaitingLines, TheBorderlandStaysOpenWhileAnyOfItsHoursRun) {
    // Hours that touch or overlap count as one: thirty seconds before noon, 10 to 12 and 12 to 15
    // leave three hours and thirty seconds. Hours past 24 run into the next day, so 20 to 26 still
    // leaves one hour at one in the morning.
    constexpr int32_t hour = 3600, day = 24 * hour;
    const struct {
        std::vector<std::pair<int32_t, int32_t>> hours; // of each day
        // Both are in seconds, and now counts from midnight. A left of a whole day stands for a
        // field that does not close, be it open from 0 to 24 or without hours; clients then get no
        // time limit.
        int32_t now, left;
    } cases[] = {{{{10, 12}}, 11 * hour, hour},
                 {{{10, 12}}, 13 * hour, 0},
                 {{{10, 12}, {12, 15}}, 12 * hour - 30, 3 * hour + 30},
                 {{{10, 15}, {11, 12}}, 10 * hour, 5 * hour},
                 {{{20, 26}}, hour, hour},
                 {{{0, 24}}, day - 30, day},
                 {{}, hour, day}};
    auto& row = changeable(*Data::FieldInfoTable()->Get("Borderland"));
    for (const auto& [hours, now, left] : cases) {
        row.periods = {};
        for (const auto& [start, end] : hours) {
            for (const DayOfWeek each : PeriodOfDay::EveryDay)
                row.periods.edit().push_back(
                    std::make_shared<PeriodOfDay>(0, each, start * hour, end * hour));
        }
        // The step is negative when a case lies earlier in the day than the one before, as from
        // 13:00 back to thirty seconds before noon.
        skipSeconds(now - TimeUtil::getSecsOfDay().first);
        EXPECT_NEAR(SharedField::secondsLeft(), left, 10) << "at " << now << " of " << hours.size();
        EXPECT_EQ(SharedField::paramOf(0)->limitTimeUtc == DateTimeOffset(), left == day)
            << "clients would leave after the first day";
    }
}

// Accounts cost nothing: thirty that stand there would have all places to themselves, all day.
TEST_F(WaitingLines, WhoIdlesInTheBorderlandMakesRoom) {
    TestHero next(game, "Next", "Crusader", 30);
    next.theirs().inventory.addMaterial(itemNumber("BorderTicket"), 1);
    add("BorderTicket", 1);
    enterBorderland(hero);
    const RoomInBorderland places(1);
    GlobalField_EnterWaitingLine place;
    place.dungeonId = "Borderland";
    // Each round lasts three seconds, so seven minutes are 140 rounds. The next one asks in every
    // round, which keeps him in line, and the first 0 ends the wait.
    const auto isFreeAfter = [&](int minutes, bool fights) {
        for (int i = 0; i < minutes * 20; ++i) {
            if (next.ask(place).waitingNum == 0) return true;
            if (fights)
                Strikes::begin(hero.there(), *hero.there().unit(), *hero.there().unit()->findSkill(0));
            TestEngine::frames(2);
            for (int second = 0; second < 3; ++second) FrameLoop::step(1);
        }
        return false;
    };
    // Must listen before the hero is sent away, or the message would be missed.
    const Heard<SystemMsgNotify> told(hero.client);
    // The fight comes first: seven minutes inside do not cost him his place, but as many without a
    // blow do.
    EXPECT_FALSE(isFreeAfter(7, true)) << "who fights there stays";
    EXPECT_TRUE(isFreeAfter(7, false));
    EXPECT_EQ(hero.there().fieldId, "Village");
    TestEngine::frames(5);
    ASSERT_EQ(told.all.size(), 1u) << "he reads why";
    EXPECT_EQ(dynamic_cast<const DungeonSchedule&>(*told.all[0].msg).evt, "idle");
}

TEST_F(WaitingLines, WhoIdlesInAGardenMakesRoom) {
    ResourceDungeon_StartBattle garden;
    garden.dungeonId = "HerbGarden";
    std::vector<std::unique_ptr<TestPlayer>> idlers;
    for (int i = 0; i < 20; ++i) {
        idlers.push_back(
            std::make_unique<TestPlayer>(game, format("Idler{0}", char('A' + i)), "Crusader", 30));
        idlers.back()->ask(EnterBattleState());
        idlers.back()->ask(garden);
    }
    const auto isThere = [&](const TestPlayer& who) { return who.there().fieldId == "HerbGarden"; };
    ASSERT_TRUE(TestHero::play([&] { return isThere(*idlers.back()); }, 20));
    // They have changed fields since they first asked for this, so they ask again in the garden.
    for (const auto& each : idlers) each->ask(EnterBattleState());
    hero.ask(garden);
    TestHero::wait(10);
    EXPECT_FALSE(isThere(hero));
    // These seconds count against all twenty. Those who begin to work afterwards must still be
    // there after another 120, and only the one who does not must go.
    for (int second = 0; second < 200; ++second) FrameLoop::step(1);
    for (const auto& each : idlers) { // but for one they only wait until herbs have grown
        const NpcPointData& herbs = *each->there().battle->world().fieldData.findNpc(NpcType::Resource);
        OperateCmd work;
        work.targetId = herbs.uid();
        work.monsterUid = each->team->Id();
        each->there().unit()->setPos(herbs.pos);
        // Number 7 is put beside the herbs like the others and only lacks the order, so nothing
        // but his idleness tells him apart.
        if (each != idlers[7]) order(each->client, work);
    }
    for (int second = 0; second < 120; ++second) FrameLoop::step(1);
    EXPECT_TRUE(isThere(hero));
    EXPECT_FALSE(isThere(*idlers[7]));
}

TEST_F(WaitingLines, WhoLosesTheLineKeepsHisPlaceBeforeTheBorderland) {
    TestHero first(game, "First", "Crusader", 30), next(game, "Next", "Crusader", 30);
    for (const TestHero* const each : {&first, &next})
        each->theirs().inventory.addMaterial(itemNumber("BorderTicket"), 1);
    add("BorderTicket", 1);
    enterBorderland(hero);
    const RoomInBorderland places(1);
    GlobalField_EnterWaitingLine place;
    place.dungeonId = "Borderland";
    EXPECT_EQ(first.ask(place).waitingNum, 1);
    // The first one is silent for thirty seconds while the next one keeps asking. He is passed
    // over meanwhile, but not struck off: once he asks again he has number 1, and the next one
    // falls back to 2.
    for (int i = 0; i < 10; ++i) {
        next.ask(place);
        TestHero::wait(3);
    }
    EXPECT_EQ(next.ask(place).waitingNum, 1) << "who is away keeps nobody out";
    EXPECT_EQ(first.ask(place).waitingNum, 1);
    EXPECT_EQ(next.ask(place).waitingNum, 2);
}

// A phone loses its connection in a tunnel.
TEST_F(WaitingLines, WhoLosesTheLineKeepsHisPlaceBeforeTheMine) {
    ResourceDungeon_StartBattle garden;
    garden.dungeonId = "HerbGarden";
    std::vector<std::unique_ptr<TestPlayer>> all;
    for (int i = 0; i < 22; ++i) { // the last two wait
        all.push_back(std::make_unique<TestPlayer>(game, format("Miner{0}", char('A' + i)), "Crusader", 30));
        all.back()->ask(EnterBattleState());
        all.back()->ask(garden);
    }
    const auto isThere = [&](const TestPlayer& who) { return who.there().fieldId == "HerbGarden"; };
    ASSERT_TRUE(TestHero::play([&] { return isThere(*all[19]); }, 20));
    for (int i = 0; i < 20; ++i) all[static_cast<std::size_t>(i)]->ask(EnterBattleState());
    TestPlayer& first = *all[20];
    // Twenty are inside, so this one is first of the two who wait. He is away for twenty seconds
    // and must still find himself at number 1.
    first.there().leaveCharacter();
    TestHero::wait(20);
    first.select(first.team->Id());
    first.ask(EnterBattleState());
    EXPECT_EQ(first.ask(garden).reservationNumber, 1);
    first.there().leaveCharacter();
    // Frees one place while the first in line is away again, so it has to go to the one behind
    // him.
    all[0]->there().goHome();
    EXPECT_TRUE(TestHero::play([&] { return isThere(*all[21]); }, 20)) << "he keeps nobody out";
}

// The dead could hold all places of the mine, and never come.
TEST_F(WaitingLines, TheDeadKeepNobodyFromTheMine) {
    ResourceDungeon_StartBattle garden;
    garden.dungeonId = "HerbGarden";
    std::vector<std::unique_ptr<TestPlayer>> dead;
    for (int i = 0; i < 20; ++i) {
        dead.push_back(std::make_unique<TestPlayer>(game, format("Miner{0}", char('A' + i)), "Crusader", 30));
        dead.back()->ask(EnterBattleState());
        dead.back()->ask(garden);
        // Struck down right after he asked, with no time passing between, so his claim to a place
        // is made while he lives.
        Monster& unit = *dead.back()->there().unit();
        strikeDead(unit);
    }
    hero.ask(garden);
    EXPECT_TRUE(TestHero::play([&] { return hero.there().fieldId == "HerbGarden"; }, 20));
}

} // namespace
} // namespace game
