// Ways into battles that the client never offers.
#include <gmock/gmock.h>

#include "battle/commands/PlayerCmds.h"
#include "battle/params/DungeonKinds.h"
#include "battle/world/BattleWorld.h"
#include "battle/world/NavPath.h"
#include "battle/world/WayOut.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/framework/Data.h"
#include "data/modes/InfTowerTable.h"
#include "data/parameters/GameParameters.h"
#include "data/quests/ContentType.h"
#include "data/quests/QuestTable.h"
#include "messages/arena/Arena.h"
#include "messages/arena/ArenaInfo.h"
#include "messages/battle/Movement.h"
#include "messages/dungeons/ChaosDungeon.h"
#include "messages/dungeons/DailyDungeon.h"
#include "messages/dungeons/ExpDungeon.h"
#include "messages/dungeons/InfTower.h"
#include "messages/dungeons/NormalDungeon.h"
#include "messages/dungeons/QuestDungeon.h"
#include "messages/dungeons/ResourceDungeon.h"
#include "messages/dungeons/WorldBoss.h"
#include "messages/global/GlobalField.h"
#include "messages/rooms/DungeonQueue.h"
#include "messages/rooms/DungeonRoomMembers.h"
#include "messages/rooms/DungeonRoomStart.h"
#include "messages/showdown/ShowDownSingle.h"
#include "messages/skills/SelectSkill.h"
#include "messages/system/ServerCommand.h"
#include "messages/travel/FieldChannels.h"
#include "messages/travel/Warps.h"
#include "records/tickets/TicketSchema.h"
#include "server/GameServer.h"
#include "server/battle/Strikes.h"
#include "server/subjects/contests/DungeonRooms.h"
#include "server/subjects/social/Parties.h"
#include "state/quests/QuestInfo.h"
#include "tests/server/unfair/UnfairRequests.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/SkipTime.h"
#include "tests/support/steps/BossOfToday.h"
#include "tests/support/steps/BuyOne.h"
#include "tests/support/steps/JoinParty.h"

namespace game {
namespace {

using namespace NetMsg;

// The tests send the server requests for dungeons, bosses, fields, rooms and arenas, and compare
// the refusal it answers with, where an empty text means that the way is free. Going in takes two
// steps: a request for the way, by which a place is reserved or a ticket taken, and
// EnterBattleState, which puts the player into the battle. Many cases lie between the two, or in
// sending one of them again. Table rows are altered through changeable before the request that
// depends on them, and time is skipped rather than waited for.
class UnfairEntrances : public UnfairRequests {};

TEST_F(UnfairEntrances, BossesOfTheWorldAskForWhatTheirRowSays) {
    // The level asked for is read from the row when the request comes. At 31 the hero is refused,
    // and with a team level of exactly 31 the same request succeeds, so the bound itself is
    // enough.
    changeable(*Data::FieldInfoTable()->Get("StoneCircle")).reqGuildLevel = 31;
    WorldBoss_Enter request;
    request.dungeonId = "StoneCircle";
    EXPECT_EQ(hero.refused(request), "dungeon.toolow");
    hero.theirs().team.level = 31;
    EXPECT_EQ(hero.ask(request).resultCode, WorldBoss_Enter::ResultCode::Success);
}

// Accounts that do not even say they are ready would keep all others from those who fight.
TEST_F(UnfairEntrances, NobodyKeepsAPlaceBeforeTheWorldsBossForNothing) {
    // With room for one, the idler alone fills the first battle, and the hero is sent to room 2.
    changeable(*Data::FieldTable()->Get("StoneCircle")).maxUser = 1;
    TestPlayer idler(game, "Idler", "Crusader", 30);
    WorldBoss_Enter request;
    request.dungeonId = "StoneCircle";
    idler.ask(request);
    idler.ask(EnterBattleState());
    hero.ask(request);
    EXPECT_EQ(hero.there().room, 2u);
    // He leaves so that his next request looks for a place anew. The idler has asked for no start,
    // so after 121 seconds he is back in the village and his place in room 1 is free.
    hero.travel("Village");
    skipSeconds(121);
    hero.ask(request);
    EXPECT_EQ(hero.there().room, 1u);
    EXPECT_EQ(idler.there().fieldId, "Village");
}

// Some come when a battle is nearly won, or only stand there, each for the whole reward.
TEST_F(UnfairEntrances, WhoOnlyLooksOnHasNoReward) {
    TestHero idler(game, "Idler", "Crusader", 15);
    joinParty(idler.there(), hero.there());
    ExpDungeon_StartBattle start;
    start.dungeonId = "TrainingGroundHard";
    const auto left = [&] {
        return idler.theirs().GetTicketRemain(ContentType::Battle_ExpDungeon, TimeUtil::getGameDay());
    };
    const int32_t before = left();
    Monster& fighter = *idler.there().unit();
    // A strike from before the entrance must not count as a part in the fight, or a blow at
    // anything outside would earn the reward inside.
    Strikes::begin(idler.there(), fighter, *fighter.findSkill(0)); // in the field, just before
    constexpr int32_t training = 7, inDungeon = 1;                 // a quest, and its task there
    for (TestHero* const each : {&hero, &idler}) {
        // Both get a quest object of their own, set to the task that this dungeon fulfils. A win
        // with a part in it moves taskIdx from 1 to 2, and for the idler it has to stay at 1.
        const auto quest = std::make_shared<QuestInfo>(*Data::QuestTable()->Get(training));
        quest->taskIdx = inDungeon;
        each->theirs().quest.setQuest(quest);
        each->ask(start);
        each->ask(EnterBattleState());
    }
    beginFight({&hero, &idler});
    hero.fight(1);
    // Read just before the wolf falls, so that a share of the kill given to party members would
    // show as a difference.
    const int64_t exp = idler.theirs().team.exp;
    auto* const prey = hero.there().battle->world().findMonster(hero.nearest("Wolf")->getUid());
    strikeDead(*prey, *hero.there().unit());
    TestHero::wait(0.2f);
    EXPECT_EQ(idler.theirs().team.exp, exp);
    const Heard<ExpDungeon_Result::Result> his(hero.client), idlers(idler.client);
    hero.there().battle->course->end(0);
    ASSERT_TRUE(TestHero::play([&] { return !his.all.empty() && !idlers.all.empty(); }, 1));
    EXPECT_TRUE(his.all[0].reward);
    EXPECT_FALSE(idlers.all[0].reward);
    // Asking for the entrance takes a ticket, as AnEntranceIsPaidOnce shows, and the count was
    // read before that. An equal number now means that he has his ticket back.
    EXPECT_EQ(left(), before) << "it has cost him nothing";
    EXPECT_EQ(hero.theirs().quest.findQuest(training)->taskIdx, inDungeon + 1);
    EXPECT_EQ(idler.theirs().quest.findQuest(training)->taskIdx, inDungeon)
        << "else he could do that all day";
}

// Members leave the party when they are in the dungeon, and others take their places: each would have the
// whole reward.
TEST_F(UnfairEntrances, ADungeonIsForOneParty) {
    ExpDungeon_StartBattle start;
    start.dungeonId = "TrainingGround";
    hero.ask(start);
    Parties& parties = game.server.parties;
    std::vector<std::unique_ptr<TestPlayer>> others;
    // The names run from a to g. The hero and a to f take seven places, and g, the eighth to ask,
    // is refused.
    for (char name = 'a'; name < 'h'; ++name) {
        others.push_back(std::make_unique<TestPlayer>(game, std::string("Other") + name, "Crusader", 30));
        TestPlayer& next = *others.back();
        next.ask(EnterBattleState());
        joinParty(next.there(), hero.there());
        EXPECT_EQ(next.refused(start), name == 'g' ? "guilddungeon.full" : "") << name;
        // He leaves the party as soon as he has been answered, so it holds no more than two at a
        // time. A limit on the size of the party would let all of them in: the places have to be
        // counted by the dungeon itself.
        parties.leave(next.there(), 0);
    }
}

// A stranger of the party may stand there until the time is over, and all who come would lose their entries.
TEST_F(UnfairEntrances, WhoComesTooLateFightsAnotherOne) {
    const auto meet = [&](TestHero& other) { joinParty(other.there(), hero.there()); };
    ExpDungeon_StartBattle start;
    start.dungeonId = "TrainingGround";
    // Yields the battle where the player ends up. The test compares these addresses to see who
    // shares a battle with whom.
    const auto follow = [&](TestHero& other) {
        other.ask(start);
        other.ask(EnterBattleState());
        return other.there().battle;
    };
    const FieldBattle* const first = follow(hero);
    beginFight({&hero});
    TestHero friendly(game, "Friendly", "Crusader", 30), late(game, "Late", "Crusader", 30),
        later(game, "Later", "Crusader", 30);
    // They join the party when the fight has already begun. Friendly follows at once and still
    // meets the hero, which shows that a begun fight alone shuts nobody out.
    for (TestHero* const each : {&friendly, &late, &later}) meet(*each);
    EXPECT_EQ(follow(friendly), first);
    skipSeconds(200);
    TestEngine::frames(2);
    // If the first battle had run out, a second one would be no surprise. It must still go on
    // after the 200 seconds, so that being late is the reason for the new one.
    ASSERT_FALSE(first->course->isOver());
    const FieldBattle* const second = follow(late);
    EXPECT_NE(second, first);
    // The next latecomer finds the one before him, so the party is not scattered over one battle
    // for each.
    EXPECT_EQ(follow(later), second);
}

// A player leaves the room when he is in its dungeon. Whoever comes into the room then fights a new boss, not
// the rest of the first.
TEST_F(UnfairEntrances, ABossIsForThoseWhoHaveSetOutTogether) {
    DungeonRoomCreate create = bossOfToday();
    create.difficulty = 1;
    DungeonQueue_Enqueue join;
    join.roomId = hero.ask(create).roomId;
    TestPlayer next(game, "Next", "Crusader", 30);
    next.ask(EnterBattleState());
    // The leader starts the room and says he is ready, and the server then sets him on his way to
    // the dungeon. He may enter only when his fieldId has changed, hence the wait between the two.
    const auto go = [&](TestPlayer& leader) {
        NetMsgExtension::Request(DungeonRoomStart(), leader.client);
        NetMsgExtension::Request(DungeonRoomReady(), leader.client);
        EXPECT_TRUE(TestEngine::until([&] { return leader.there().fieldId == create.dungeonId; }, 10));
        leader.ask(EnterBattleState());
        return leader.there().battle;
    };
    const FieldBattle* const first = go(hero);
    // Next has to come in before the hero goes, for an empty room could not be handed on.
    // Afterwards he leads it, and so his own start request is obeyed.
    next.ask(join);
    hero.ask(DungeonQueue_Dequeue());
    const FieldBattle* const second = go(next);
    EXPECT_NE(second, first);
    // The cast to a reference throws if the second battle is of another kind, which fails the test
    // as well.
    const auto& param = dynamic_cast<const BossDungeonBattleParam&>(*second->simulation.param);
    EXPECT_EQ(param.difficulty, 1) << "as the room has chosen";
}

// A member on his way has a place in the dungeon of his party, but not for as long as he likes.
TEST_F(UnfairEntrances, WhoNeverArrivesKeepsNobodyFromADungeon) {
    TestPlayer idler(game, "Idler", "Crusader", 30);
    idler.ask(EnterBattleState());
    joinParty(idler.there(), hero.there());
    // Lowered after the two have become a party. From here on a single visitor fills the dungeon,
    // so one idler is enough to keep the hero out.
    changeable(Data::LoadedTable<GameParameters>()).party.maxPartyNum = 1;
    ExpDungeon_StartBattle start;
    start.dungeonId = "TrainingGround";
    // He asks for the way and never sends EnterBattleState. The place is held for him all the
    // same, until the 121 seconds have passed.
    idler.ask(start);
    EXPECT_EQ(hero.refused(start), "guilddungeon.full");
    skipSeconds(121);
    EXPECT_EQ(hero.refused(start), "");
    EXPECT_EQ(idler.there().fieldId, "Village");
}

// The counterpart to the test above: here the idler does arrive and the fight begins, but he does
// nothing in it. After 121 seconds he is put out to the village, and the party member gets the
// place.
TEST_F(UnfairEntrances, WhoDoesNothingThereKeepsNobodyFromADungeon) {
    TestHero idler(game, "Idler", "Crusader", 30);
    joinParty(idler.there(), hero.there());
    changeable(Data::LoadedTable<GameParameters>()).party.maxPartyNum = 1;
    ExpDungeon_StartBattle start;
    start.dungeonId = "TrainingGround";
    idler.ask(start);
    idler.ask(EnterBattleState());
    beginFight({&idler});
    EXPECT_EQ(hero.refused(start), "guilddungeon.full");
    skipSeconds(121);
    EXPECT_EQ(hero.refused(start), "");
    EXPECT_EQ(idler.there().fieldId, "Village");
}

// Whoever has asked twice on a slow line pays once.
TEST_F(UnfairEntrances, AnEntranceIsPaidOnce) {
    ExpDungeon_StartBattle start;
    start.dungeonId = "TrainingGround";
    const auto left = [&] {
        return hero.theirs().GetTicketRemain(ContentType::Battle_ExpDungeon, TimeUtil::getGameDay());
    };
    const int32_t before = left();
    // The second request comes while the first entrance is still unused. It has to be granted too,
    // since the first answer may have been lost, but the count falls by one and not by two.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(hero.refused(start), "");
    EXPECT_EQ(left(), before - 1);
}

// Whoever changes his class leaves the dungeon, and comes back with another ticket.
TEST_F(UnfairEntrances, ANewClassIsNoTicket) {
    ExpDungeon_StartBattle start;
    start.dungeonId = "TrainingGround";
    hero.ask(start);
    hero.ask(EnterBattleState());
    hero.theirs().cashInfo.Add(Platform::Free, 100);
    EXPECT_EQ(hero.ask(buyOne("NewClass", "DarkWizard")).result, BuyItemResultType::Ok);
    // The change has taken the entrance away with the battle, so there is nothing left to enter.
    // Choosing the character again leads into the open field and not back into the dungeon.
    EXPECT_EQ(hero.refused(EnterBattleState()), "field.notfound");
    hero.select(hero.team->Id());
    EXPECT_TRUE(hero.there().inOpenField());
}

// Whoever has fallen lies there. By entering the battle anew he would be on his feet again at once.
TEST_F(UnfairEntrances, NobodyGetsUpByComingAgain) {
    NormalDungeon_StartBattle mine;
    mine.dungeonId = "DeepMine";
    WorldBoss_Enter boss;
    boss.dungeonId = "StoneCircle";
    // Two kinds of entrance go through the same steps. The first call opens the way, and the
    // second, when he has fallen, must be refused and leave him dead.
    const std::function<std::string()> ways[] = {[&] { return hero.refused(mine); },
                                                 [&] { return hero.refused(boss); }};
    for (const auto& come : ways) {
        EXPECT_EQ(come(), "");
        hero.ask(EnterBattleState());
        kill();
        EXPECT_EQ(come(), "travel.dead");
        EXPECT_TRUE(hero.there().unit()->IsDead());
        hero.travel("Village");
    }
}

// Each day has its dungeon and its boss.
TEST_F(UnfairEntrances, DungeonsOfOtherDaysAreClosed) {
    const auto [seconds, today] = TimeUtil::getSecsOfDay();
    int32_t open = 0;
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        if (field->type != BattleType::DailyDungeon) continue;
        DailyDungeon_StartBattle start;
        start.dungeonId = field->id;
        const bool isOfToday = dynamic_cast<const DailyDungeonData*>(field)->day == today;
        if (isOfToday) continue; // last, for it leads there
        // Counts the dungeons of other days that let him in. That of today is passed over above,
        // because a granted request would set him on his way.
        open += hero.refused(start).empty() ? 1 : 0;
    }
    // In the first 600 seconds of the day one other dungeon may be open, that of yesterday: at 300
    // seconds one is allowed, at 600 none.
    EXPECT_LE(open, seconds < 600 ? 1 : 0) << "but for some minutes after midnight";
}

// The boss is that of the day where the player is, who may be far away.
TEST_F(UnfairEntrances, BossesOfOtherDaysAreClosed) {
    const auto open = [&](int32_t hour) { // in days from today on
        skipToHour(hour);
        std::vector<int32_t> days;
        for (const int32_t ahead : {-2, -1, 0, 1, 2}) {
            // Adding 7 keeps the remainder from being negative: from day 0, two days back gives (0
            // - 2 + 7) % 7 = 5, and from day 6, two ahead gives 15 % 7 = 1.
            const int32_t day = (static_cast<int32_t>(TimeUtil::getGameDayOfWeek()) + ahead + 7) % 7;
            DungeonRoomCreate create;
            create.dungeonId = Data::FieldTable()->GetBossDungeonOfDayOfWeek(DayOfWeek{day})->id;
            // Only this refusal counts as closed. Any other answer puts the day on the list, so a
            // refusal for another reason would make the comparison below fail.
            if (hero.refused(create) == "dungeon.closed") continue;
            days.push_back(ahead);
            // A granted request leaves him in a room of his own. He gives it up, so that the next
            // day is tried from the same state.
            NetMsgExtension::Request(DungeonQueue_Dequeue(), hero.client);
            hero.wait(0.1f);
        }
        return days;
    };
    // At 6 o'clock a player twelve hours behind is still at 18 on the day before, and one twelve
    // hours ahead is at 18 on the same day. At 18 they are at 6 on the same day and at 6 on the
    // next.
    EXPECT_THAT(open(6), testing::ElementsAre(-1, 0));
    EXPECT_THAT(open(18), testing::ElementsAre(0, 1));
}

// The command takes the number of a field, so it could open a dungeon without ticket or level.
// Each field that is no match is tried, and the answer is the same as for a command that does not
// exist.
TEST_F(UnfairEntrances, AMatchIsNoWayAroundOtherEntrances) {
    CheatServerCommand create;
    create.cmd = "moba.create";
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        create.arg0 = field->id;
        const bool isMatch = field->type == BattleType::Moba || field->type == BattleType::GlobalMoba;
        if (!isMatch) EXPECT_EQ(hero.refused(create), "command.unknown") << field->id.get();
    }
}

// Only gates and the way back are free, whatever the request says.
TEST_F(UnfairEntrances, TheServerSaysWhatTheWayCosts) {
    TeamTable& team = hero.theirs().team;
    // He enters the field only if the way was granted, so the next call starts from where he
    // really stands. By default the request claims that nothing is to be paid.
    const auto go = [&](const char* field, bool pays = false) {
        WarpToField warp;
        warp.fieldId = field;
        warp.useWarpPoint = pays;
        const std::string refusal = hero.refused(warp);
        if (refusal.empty()) hero.ask(EnterBattleState());
        return refusal;
    };
    team.warppoint = 3;
    // The request says it is free, and yet two gates cost two points: 3 become 1.
    EXPECT_EQ(go("GoblinCamp"), ""); // two gates away
    EXPECT_EQ(team.warppoint, 1);
    EXPECT_EQ(go("Village"), "field.nowarppoints");
    // He is put at the gate to WolfMeadow, since passing a gate is free only for somebody who
    // stands there. The one point is still left two steps later.
    hero.there().unit()->setPos(hero.there().unit()->world.fieldData.findWarpPointIn("WolfMeadow")->pos);
    EXPECT_EQ(go("WolfMeadow"), "");
    EXPECT_EQ(go(""), "");
    EXPECT_EQ(team.warppoint, 1);
    EXPECT_EQ(go("GoblinCamp", true), "") << "he arrives at the other gate, and pays all the same";
    EXPECT_EQ(team.warppoint, 0);
    team.warppoint = -1;
    EXPECT_EQ(go(""), "") << "who owes points still goes the free ways";

    // These requests do not go through the helper, because it would enter the field at once. The
    // second has to come while he is still on his way: it must neither cost anything nor give him
    // another entry.
    team.warppoint = 9;
    WarpToField warp;
    warp.fieldId = "Village";
    warp.useWarpPoint = true;
    hero.ask(warp);
    const int32_t left = team.warppoint;
    const std::string entry = hero.there().visit.entry;
    hero.ask(warp);
    EXPECT_EQ(team.warppoint, left) << "he is on his way";
    EXPECT_EQ(hero.there().visit.entry, entry);
}

TEST_F(UnfairEntrances, DungeonsAreForThoseWhoMayGoThere) {
    TestHero beginner(game, "Beginner", "Crusader");
    // A field that is no boss dungeon and the difficulties 3 and -1 are not found. Difficulty 2
    // exists, and there his level is the reason. A beginner gets the first answer for the others,
    // so existence is checked before level.
    const std::tuple<const char*, int32_t, std::string> rooms[] = {{"Village", 0, "field.notfound"},
                                                                   {"OgreHall", 3, "field.notfound"},
                                                                   {"OgreHall", -1, "field.notfound"},
                                                                   {"OgreHall", 2, "dungeon.toolow"}};
    for (const auto& [dungeon, difficulty, refusal] : rooms) {
        DungeonRoomCreate request;
        request.dungeonId = dungeon;
        request.difficulty = difficulty;
        EXPECT_EQ(beginner.refused(request), refusal) << dungeon << difficulty;
    }
    NormalDungeon_StartBattle mine;
    mine.dungeonId = "DeepMine";
    EXPECT_EQ(beginner.refused(mine), "dungeon.toolow");
    for (const FieldData* const each : Data::FieldTable()->GetAll()) {
        auto* const chaos = dynamic_cast<ChaosDungeonData*>(&changeable(*each));
        if (!chaos) continue;
        chaos->limitLevel = 10;
        // He is given the ticket, so that only the level is left as a reason to refuse him.
        beginner.theirs().inventory.addMaterial(static_cast<int32_t>(chaos->ticketType), 1);
    }
    EXPECT_EQ(beginner.refused(ChaosDungeon_StartBattle()), "dungeon.toolow");
    ResourceDungeon_StartBattle cave;
    cave.dungeonId = "CrystalCave";
    beginner.theirs().UseSimpleTicket(ContentType::Battle_ResourceDungeon, TimeUtil::getGameDay(), 1800);
    EXPECT_EQ(beginner.refused(cave), "dungeon.noticket");
}

// He has asked for the way twice, and may enter twice. His time there would begin anew.
TEST_F(UnfairEntrances, NobodyStaysLongerByComingAgain) {
    NormalDungeon_StartBattle mine;
    mine.dungeonId = "DeepMine";
    hero.ask(WarpToField());
    hero.ask(mine);
    hero.ask(EnterBattleState());
    const int32_t before = hero.theirs().FindTicket(ContentType::Battle_NormalDungeon)->remainFree;
    skipSeconds(100);
    hero.ask(EnterBattleState());
    hero.travel("Village");
    // His free time shrinks by what he has stayed, reckoned over both entries. If the second entry
    // began the count anew, the 100 seconds before it would be missing here.
    EXPECT_LE(hero.theirs().FindTicket(ContentType::Battle_NormalDungeon)->remainFree, before - 100);
}

// That would be a new battle, with the whole reward and without a ticket.
TEST_F(UnfairEntrances, NobodyComesAgainWhenTheBattleIsOver) {
    hero.ask(WarpToField()); // so that he may enter twice
    goInto("OgreHall");
    hero.there().battle->course->end(BattleRules::characterSide);
    // He still has an entry left from the first request. It must lead nowhere once the battle has
    // been decided.
    EXPECT_EQ(hero.refused(EnterBattleState()), "field.notfound");
}

TEST_F(UnfairEntrances, QuestsLeadIntoTheirDungeons) {
    // The list is kept in a variable, so that the iterator found and the end it is compared with
    // belong to the same container.
    const auto fields = Data::FieldTable()->GetAll();
    const auto isForQuests = [](const FieldData* each) { return each->type == BattleType::QuestDungeon; };
    const auto dungeon = std::ranges::find_if(fields, isForQuests);
    ASSERT_NE(dungeon, fields.end());
    const auto quest = hero.theirs().quest.mainQuest();
    QuestDungeon_StartBattle request;
    request.dungeonId = (*dungeon)->id;
    request.questId = quest->questId;
    EXPECT_EQ(hero.refused(request), "quest.notavailable");
    // The quest was his own before, too, but its task named another place. The way opens only when
    // the task itself names the dungeon, whatever the request claims.
    changeable(*quest->task()).dungeonId = (*dungeon)->id;
    EXPECT_EQ(hero.refused(request), "");
}

// A quest is lost when anybody falls in its dungeon, so each player has a dungeon of his own.
TEST_F(UnfairEntrances, NobodyFailsInTheQuestsOfHisParty) {
    TestHero pest(game, "Pest", "Crusader", 30);
    joinParty(pest.there(), hero.there());
    QuestDungeon_StartBattle request;
    request.dungeonId = "LostFarm";
    for (TestHero* const each : {&hero, &pest}) {
        // Both tasks are turned to the same dungeon, or the requests would be refused as
        // quest.notavailable and the comparison of the battles would say nothing.
        changeable(*each->theirs().quest.mainQuest()->task()).dungeonId = request.dungeonId;
        each->ask(request);
        each->ask(EnterBattleState());
    }
    EXPECT_NE(hero.there().battle, pest.there().battle);
}

// Whoever changes the channel on his way to a field, or loses his line, has stood in another field.
TEST_F(UnfairEntrances, NobodyComesToAFieldBehindItsGate) {
    hero.travel("WolfMeadow");
    const BattleWorld& camp = game.server.battle("GoblinCamp").world();
    const Vector3 inside = wayOut(camp, camp.fieldData.getCenterPos().pos);
    const auto arrive = [&](const std::function<void()>& onTheWay) {
        // He stands in the meadow at coordinates that lie inside the camp. If his position were
        // carried over when the way is interrupted, he would arrive exactly there, at distance 0
        // instead of more than 10.
        hero.there().unit()->setPos(inside);
        hero.there().goTo("GoblinCamp");
        onTheWay();
        hero.ask(EnterBattleState());
        EXPECT_GT(Vector3::Distance(hero.there().unit()->getPos(), inside), 10);
        hero.travel("WolfMeadow");
    };
    arrive([&] {
        ChangeFieldChannel change;
        change.newChannelNumber = 1;
        hero.ask(change);
    });
    arrive([&] { hero.TestPlayer::select(hero.team->Id()); });
}

TEST_F(UnfairEntrances, NobodyLeavesTheWorld) {
    const Monster& unit = *hero.there().unit();
    const Vector3 place = unit.getPos();
    // NaN compares as false with any number, so a test for being too far away does not catch it.
    // 1e30 is finite, but its square is beyond the range of a float, and a distance reckoned from
    // it becomes infinite.
    for (const Vector3 nowhere :
         {Vector3(place.x, NAN, place.z), Vector3(1e30f, 0, 0), Vector3(0, 1e30f, 0)}) {
        MoveState move;
        move.pos = Vec3{nowhere.x, nowhere.y, nowhere.z};
        move.dirIdx = -1;
        NetMsgExtension::Request(move, hero.client);
        WarpToTargetCmd warp;
        warp.monsterUid = unit.getUid();
        warp.target = nowhere;
        order(warp);
        ResetPosCmd stop;
        stop.monsterUid = unit.getUid();
        stop.pos = nowhere;
        order(stop);
        MoveToTargetCmd walk;
        walk.monsterUid = unit.getUid();
        // First a sound target with a path that leads out of the world, then a bad target without
        // a path: both have to be checked on their own.
        walk.target = SkillTarget(place);
        walk.path = std::make_shared<NavPath>();
        walk.path->paths = {nowhere};
        order(walk);
        walk.target = SkillTarget(nowhere);
        walk.path = nullptr;
        order(walk);
        SelectSkill strike;
        strike.monsterUid = unit.getUid();
        strike.pos = place;
        strike.target = SkillTargetInfo(nowhere);
        // This request has an answer to look at. The orders before it are judged by the unit
        // alone, which must stand exactly where it stood after half a second.
        EXPECT_EQ(hero.refused(strike), "field.notfound");
        hero.wait(0.5f);
        EXPECT_EQ(unit.getPos(), place) << toText(nowhere);
    }
}

TEST_F(UnfairEntrances, RoomsObeyTheirLeader) {
    const DungeonRoomCreate create = bossOfToday();
    DungeonQueue_Enqueue join;
    join.dungeonId = create.dungeonId;
    join.roomId = hero.ask(create).roomId;
    // A reference into the server's own list, so the checks below see the room as it is then. It
    // holds only as long as the room exists.
    const auto& room = *dungeonRooms.of(game.server).find(join.roomId);
    TestHero guest(game, "Guest", "Crusader", 30), stranger(game, "Stranger", "Crusader", 30);
    guest.ask(join);
    DungeonRoomBan ban;
    ban.teamId = hero.team->Id();
    NetMsgExtension::Request(ban, guest.client);
    NetMsgExtension::Request(DungeonRoomChangeOption(), guest.client);
    NetMsgExtension::Request(DungeonRoomStart(), guest.client);
    TestHero::wait(0.5f);
    // The guest has tried to throw out the leader, to change the options and to start. The room is
    // still open, has both members and no time to start.
    EXPECT_TRUE(room.isPublic && room.members.size() == 2 && room.startsAt == 0);
    // The same message from the leader works: with its default options the room is closed. To a
    // stranger who knows its number it then looks as if there were none.
    NetMsgExtension::Request(DungeonRoomChangeOption(), hero.client);
    TestHero::wait(0.5f);
    EXPECT_EQ(stranger.ask(join).result, DungeonQueue_Enqueue::ResultCode::RoomIsNotExists);
    DungeonRoomInvite invite;
    invite.roomId = join.roomId;
    invite.invitee = guest.team->Id();
    EXPECT_EQ(stranger.refused(invite), "dungeon.noroom");
}

TEST_F(UnfairEntrances, EachHasItsWayIn) {
    GlobalField_Enter gate;
    gate.dungeonId = "Borderland";
    add("BorderTicket", 1);
    // He has the ticket, but the gate also wants his turn in the line. Without the ticket, both
    // the gate and the line refuse him.
    EXPECT_EQ(hero.ask(gate).resultCode, GlobalField_Enter::ResultCode::NotPermission) << "there is a line";
    GlobalField_EnterWaitingLine place;
    place.dungeonId = gate.dungeonId;
    hero.ask(place);
    hero.theirs().inventory.removeMaterial(itemNumber("BorderTicket"), 1);
    EXPECT_EQ(hero.refused(gate), "dungeon.noticket");
    EXPECT_EQ(hero.refused(place), "dungeon.noticket") << "any number of those would stand before the others";
    // A score as high as the number of floors means that all are won, and there is none left to
    // begin.
    hero.theirs().setInfTowerScore(static_cast<int32_t>(Data::InfTowerTable()->GetAll().size()));
    EXPECT_EQ(hero.refused(InfTower_StartBattle()), "tower.allcleared");
}

TEST_F(UnfairEntrances, ArenasAreForThoseWhoMayGoThere) {
    TestHero beginner(game, "Beginner", "Crusader");
    DungeonQueue_Enqueue showDown;
    showDown.dungeonId = "StormField";
    EXPECT_EQ(beginner.refused(ArenaQueue_Enqueue()), "dungeon.toolow");
    EXPECT_EQ(beginner.refused(showDown), "dungeon.toolow");
    showDown.difficulty = 1;
    // A difficulty that does not exist is refused before his level is looked at, and a contest
    // field cannot be opened as a room of one's own either.
    EXPECT_EQ(beginner.refused(showDown), "field.notfound");
    DungeonRoomCreate ownRoom;
    ownRoom.dungeonId = "StormField";
    EXPECT_EQ(beginner.refused(ownRoom), "field.notfound");
    EXPECT_EQ(beginner.refused(ShowDownSingle_ClaimReward()), "competition.goeson");
    EXPECT_EQ(beginner.refused(ArenaInfo_ClaimReward()), "competition.noreward");
}

} // namespace
} // namespace game
