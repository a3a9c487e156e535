// What the server of the sample game has for several players, and around the fights.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/commands/CmdSerializer.h"
#include "battle/commands/PlayerCmds.h"
#include "battle/monsters/Monster.h"
#include "battle/monsters/MonsterGenerator.h"
#include "core/time/GameTime.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/parameters/TeamParameter.h"
#include "data/quests/QuestTable.h"
#include "data/states/MonsterStateType.h"
#include "messages/battle/BattleCommands.h"
#include "messages/battle/Deaths.h"
#include "messages/battle/FighterModes.h"
#include "messages/character/Gathering.h"
#include "messages/dungeons/NormalDungeon.h"
#include "messages/dungeons/TutorialDungeon.h"
#include "messages/eventgames/DiceContest.h"
#include "messages/inventory/UseItem.h"
#include "messages/login/Auth.h"
#include "messages/login/AuthToGameServer.h"
#include "messages/login/SelectGameServer.h"
#include "messages/login/SelectTeam.h"
#include "messages/login/Teams.h"
#include "messages/pets/Pets.h"
#include "messages/pets/Vehicles.h"
#include "messages/travel/FieldChannels.h"
#include "messages/travel/Warps.h"
#include "records/mail/MailSchema.h"
#include "records/mail/MailType.h"
#include "records/team/SimpleTeamInfo.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/Queue.h"
#include "server/accounts/Accounts.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/social/Mailbox.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/TestItems.h"
#include "tests/support/battle/BattleDifference.h"
#include "tests/support/battle/StrikeDead.h"
#include "tests/support/login/SignIn.h"
#include "tests/support/steps/JoinParty.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::SizeIs;

// Gives each test a server and a game of its own. Heroes have two sides: there() and theirs()
// reach what the server holds, while battle and unit() belong to the hero's client. Many tests
// change or read one side and then check that the other agrees.
class PlayersTest : public testing::Test {
protected:
    BattleWorld& worldOf(const TestHero& hero) { return game.server.battle(hero.fieldId).world(); }
    // Compares the server's world of the hero's field with the world in his client. An empty
    // string means that they agree, so a failing test prints where they first differ.
    std::string difference(const TestHero& hero) {
        return firstDifference(worldOf(hero), hero.battle->world());
    }
    // Sends a request without handing back an answer, unlike ask. The caller has to look for the
    // effect himself, by waiting for a state or in what a Heard has collected.
    static void tell(TestPlayer& player, auto request) {
        NetMsgExtension::Request(request, player.client);
        for (int i = 0; i < 5; ++i) TestPlayer::soon([] { return true; });
    }

    // The engine stands before the game because members are built in this order and destroyed in
    // the reverse one: the game begins after the engine and ends before it.
    TestEngine engine;
    TestGame game;
};

// The watcher takes no part in the fight, yet his client has to follow it. His world is compared
// with the server's once after the fight and once after the wizard has left.
TEST_F(PlayersTest, SeeEachOtherFightAndLeave) {
    TestHero watcher(game, "Watcher", "Crusader", 30);
    watcher.travel("GoblinCamp");
    auto wizard = std::make_unique<TestHero>(game, "Wizard", "DarkWizard", 30);
    wizard->travel("GoblinCamp");
    wizard->fight(60);
    wizard->wait(2);
    EXPECT_EQ(difference(*wizard), "");
    EXPECT_EQ(difference(watcher), "");

    const uint64_t id = wizard->team->Id();
    wizard->client.Disconnect(DisconnectType::Graceful);
    // The server drops the lost player first, and the watcher's client learns of it later. So the
    // test waits for each in turn before it compares the worlds.
    ASSERT_TRUE(TestPlayer::soon([&] { return game.server.players.size() == 1; }));
    EXPECT_TRUE(TestPlayer::soon([&] { return !watcher.battle->unit(id); }));
    EXPECT_EQ(difference(watcher), "");
}

TEST_F(PlayersTest, ArriveBesideEachOther) {
    const TestHero heroes[] = {
        {game, "First", "Crusader"}, {game, "Second", "Crusader"}, {game, "Third", "Crusader"}};
    for (const TestHero& each : heroes) {
        const Vector3 place = each.there().unit()->getPos();
        EXPECT_TRUE(worldOf(each).isMovable(place));
        for (const TestHero& other : heroes) {
            const float apart = Vector3::Distance(place, other.there().unit()->getPos());
            // A hero is 0 away from himself, which would break the lower bound, so he is skipped.
            // Each pair of different heroes must be more than 1 and less than 5 apart: not inside
            // each other, but close.
            if (&other != &each) EXPECT_TRUE(apart > 1 && apart < 5) << apart;
        }
    }
}

// The first hero is in the village while the monsters are added. The second arrives when all 600
// are there, and has to receive them with his arrival. Both must end with the same world as the
// server.
TEST_F(PlayersTest, AFieldMayHoldMoreThanAPacket) {
    TestHero first(game, "First", "Crusader");
    FieldBattle& battle = game.server.battle("Village");
    for (int i = 0; i < 600; ++i) {
        const auto info = MonsterGenerator::generateAI(0, RaceType("Wolf"), 5, true);
        // The places form a grid of 20 by 20, counted in whole numbers. For i = 437, x is 20 + 17
        // = 37, and z is 10 + 21 % 20 = 11. From i = 400 on the places repeat, so the last 200
        // stand where others already do.
        battle.world().addEntity(battle.world().createMonster(
            info, MonsterTeamFlagType::Red, {20.0f + i % 20, 0, 10.0f + i / 20 % 20}, 0, nullptr));
    }
    first.wait(1);
    const TestHero second(game, "Second", "Crusader");
    TestHero::wait(1);
    EXPECT_EQ(second.battle->world().getEntityCount(), battle.world().getEntityCount());
    EXPECT_EQ(difference(first), "");
    EXPECT_EQ(difference(second), "");
}

// Going back to the choice of characters takes the hero out of the field for everybody else, and
// he cannot enter one again until he has selected a character.
TEST_F(PlayersTest, GoBackAndChooseAnotherCharacter) {
    TestHero hero(game, "First", "Crusader"), other(game, "Other", "Crusader");
    const uint64_t first = hero.team->Id();
    hero.ask(GoToSelectChr());
    EXPECT_TRUE(TestPlayer::soon([&] { return !other.battle->unit(first); }));
    EXPECT_EQ(hero.refused(EnterBattleState()), "not_in_battlestate");
    CreateTeam create;
    create.raceType = RaceType("DarkWizard");
    // The other hero bears this name, so the first attempt is refused with an error in the answer.
    // The same request then goes out again with a free name.
    create.teamname = "Other";
    EXPECT_EQ(hero.ask(create).error, CreateTeam::Error::TeamNameExist);
    create.teamname = "Second";
    // Without this the new character would begin in the tutorial, as in
    // LearnToFightBeforeTheyComeToTheirFirstField.
    create.skipTutorial = true;
    const auto characters = hero.ask(create).teamlist;
    // The list has the old character first and the new one after it, so index 1 is the one just
    // created.
    ASSERT_THAT(characters, SizeIs(2));
    EXPECT_EQ(characters[1]->race, RaceType("DarkWizard"));
    hero.select(characters[1]->teamId);
    EXPECT_EQ(hero.team->Name(), "Second");
    EXPECT_EQ(difference(hero), "");
    EXPECT_EQ(hero.ask(GetTeamList()).selectedTeamId, characters[1]->teamId);
}

// The new character is created without a wish to skip the tutorial. Until he has left it by a
// warp, each selection puts him back into FirstSteps. Afterwards a selection leads to the first
// field of the table.
TEST_F(PlayersTest, LearnToFightBeforeTheyComeToTheirFirstField) {
    changeable(Data::LoadedTable<TeamParameter>()).initialFieldId = "WolfMeadow"; // which is no town
    TestPlayer player(game, "First", "Crusader");
    CreateTeam create;
    create.raceType = RaceType("DarkWizard");
    create.teamname = "Second";
    const uint64_t newcomer = player.ask(create).teamlist[1]->teamId;
    for (int i = 0; i < 2; ++i) { // he has lost the line there, or quit
        player.select(newcomer);
        EXPECT_EQ(player.fieldId, "FirstSteps");
    }
    // Leaving by this warp is what ends the tutorial for him. From then on the server does not
    // accept the command that starts its battle, and selecting him again does not bring him back
    // there.
    player.ask(WarpToField());
    EXPECT_TRUE(TestPlayer::soon([&] { return player.fieldId == "WolfMeadow"; }));
    EXPECT_EQ(player.refused(TutorialDungeon_StartBattle()), "command.unknown");
    player.select(newcomer);
    EXPECT_EQ(player.fieldId, "WolfMeadow");
}

// On a slow line a player asks twice, and his client enters before it hears the second answer.
TEST_F(PlayersTest, EnterAFieldAgainWhenTheyHaveAskedTwiceForTheWay) {
    TestPlayer player(game, "First", "Crusader");
    player.ask(EnterBattleState());
    player.there().goTo("TrainingGround");
    player.ask(EnterBattleState());
    // Two ways have been asked for, so two entries are answered, though the first already brings
    // him in. The second must not add him to the battle again, hence the count of 1. A third entry
    // has no way left and is refused.
    for (int i = 0; i < 2; ++i) player.ask(WarpToField());
    for (int i = 0; i < 2; ++i) player.ask(EnterBattleState());
    EXPECT_EQ(player.there().battle->players().size(), 1u);
    EXPECT_EQ(player.refused(EnterBattleState()), "field.notfound");
}

// A match or a dungeon begins while a player travels. His client asks to enter the field before it hears
// that.
TEST_F(PlayersTest, ComeToABattleToWhichTheyAreCalledOnTheWay) {
    TestPlayer player(game, "First", "Crusader");
    player.ask(EnterBattleState());
    // The server sends him on twice before his client has entered anything. Both entries that
    // follow are accepted, and he ends where the last call sent him, in the battle that has a
    // course. He is in it once.
    player.there().goTo("GoblinCamp");
    player.there().goTo("TrainingGround");
    for (int i = 0; i < 2; ++i) player.ask(EnterBattleState());
    EXPECT_TRUE(player.there().battle->course);
    EXPECT_EQ(player.there().battle->players().size(), 1u);
    EXPECT_EQ(player.refused(EnterBattleState()), "field.notfound");
}

// A player comes too late for a battle, and is turned back when he has nearly arrived.
TEST_F(PlayersTest, EnterTheirFieldWhenTheyAreTurnedBackOnTheWay) {
    TestPlayer player(game, "First", "Crusader");
    player.ask(EnterBattleState());
    // The way home replaces the way to the battle before he has entered it. His client still sends
    // an entry for each of the two, so both must be accepted, and the third is one too many.
    player.there().goTo("TrainingGround");
    player.there().goHome();
    player.ask(EnterBattleState()); // his client did not know it yet
    player.ask(EnterBattleState());
    EXPECT_EQ(player.refused(EnterBattleState()), "field.notfound");
}

// The new character has not finished the tutorial when the accounts are saved. The second server
// knows him from the folder alone, and must still send him to FirstSteps.
TEST(Newcomers, StillLearnWhenTheServerHasRestarted) {
    const TestEngine engine;
    const TempFolder folder;
    {
        TestGame game(folder.path);
        TestPlayer player(game, "First", "Crusader");
        CreateTeam create;
        create.raceType = RaceType("DarkWizard");
        create.teamname = "Second";
        player.ask(create);
        // The accounts are saved while the first server still runs. The block then ends that
        // server, so that the next one finds the folder free: two servers cannot share it.
        game.server.accounts.save();
    }
    TestGame game(folder.path);
    const TestPlayer player(game, "Second", "DarkWizard");
    EXPECT_EQ(player.fieldId, "FirstSteps");
}

TEST_F(PlayersTest, OneAccountIsForOnePlayer) {
    TestHero first(game, "Hunter", "Crusader");
    // A client that names an account and a number which the account does not expect gets 0 as its
    // key. AnotherAccountBringsNothingOfTheLast shows the other case, where the account has been
    // told the number before.
    AuthToGameServer guess;
    guess.userNid = 1;
    guess.otp = 5;
    EXPECT_EQ(first.ask(guess).authKey, 0) << "only the login server lets him in";
    // This hero signs in to the account of the first, as the equal team ids show. The newer line
    // wins: the older client is cut off, and one player remains on the server.
    const TestHero second(game, "Hunter", "Crusader", 1, 1);
    EXPECT_EQ(second.team->Id(), first.team->Id());
    EXPECT_TRUE(TestPlayer::soon([&] { return !first.client.IsConnected(false); }));
    EXPECT_EQ(game.server.players.size(), 1u);
    EXPECT_EQ(difference(second), "");
}

TEST_F(PlayersTest, AnotherAccountBringsNothingOfTheLast) {
    TestHero hero(game, "Hunter", "Crusader");
    // The account must expect the number before the client comes with it. The change of account
    // then succeeds, and the character chosen under the old one must be gone: an entry is refused
    // as long as none is selected.
    game.server.accounts.get(7)->expect(5);
    AuthToGameServer other;
    other.userNid = 7;
    other.otp = 5;
    hero.ask(other);
    EXPECT_EQ(hero.refused(EnterBattleState()), "not_in_battlestate");

    // Nor does a place in the queue outlive the account that waits.
    game.server.queue.room = 0;
    GameClient& client = connectTo(game);
    Auth auth = authOf(0);
    NetMsgExtension::Request(auth, client);
    // There is no room at this moment, so choosing the server puts the client into the queue. The
    // next Auth, with a changed packetver, comes while it waits there.
    NetMsgExtension::Request(SelectGameServer(), client);
    auth.packetver = "old";
    NetMsgExtension::Request(auth, client);
    // One Auth came from the hero when he signed in, and two from this client. Waiting for the
    // third makes sure that the server has it before the queue gets room. Otherwise the step below
    // might run too early.
    ASSERT_TRUE(TestPlayer::soon([&] { return game.server.wire.all<Auth>().size() == 3; }));
    game.server.queue.room = 5;
    FrameLoop::step(1 / 30.0f);
    EXPECT_EQ(game.server.players.size(), 2u);
}

// The guests come again in another order, and with somebody new.
TEST_F(PlayersTest, GuestsOfOneDeviceFindTheirOwnAgain) {
    // Signs in all guests before one of them leaves, and returns their account ids in the order of
    // the list. It waits until the server is empty, so that the next visit does not meet players
    // of the last.
    const auto visit = [&](const std::vector<std::pair<const char*, uint64_t>>& guests) {
        std::vector<uint64_t> accounts;
        std::vector<std::unique_ptr<TestPlayer>> players;
        for (const auto& [name, number] : guests) {
            players.push_back(std::make_unique<TestPlayer>(game, name, "Crusader", 1, number));
            accounts.push_back(players.back()->there().account->id);
        }
        for (const auto& player : players) player->client.Disconnect(DisconnectType::Graceful);
        EXPECT_TRUE(TestPlayer::soon([&] { return game.server.players.empty(); }));
        return accounts;
    };
    EXPECT_EQ(visit({{"Ann", 9001}, {"Bob", 9002}}), (std::vector<uint64_t>{1, 2}));
    // The account follows the number of the guest and not his turn. Cid comes first but is new and
    // gets 3, while Bob with 9002 finds 2 again, and Ann with 9001 finds 1.
    EXPECT_EQ(visit({{"Cid", 9003}, {"Bob", 9002}, {"Ann", 9001}}), (std::vector<uint64_t>{3, 2, 1}));
}

// A player comes back to the channel in which he was: his friends are still there.
TEST(Channels, AreTheSameAfterAWarpADungeonAndALostLine) {
    // Ann is alone, and would arrive in channel 0 if nothing were remembered, so each answer of 1
    // shows that her choice has lasted. The answer to EnterBattleState names the channel, which is
    // why every way ends with one.
    TestEngine engine;
    TestGame game;
    TestPlayer ann(game, "Ann", "Crusader", 20);
    ann.ask(EnterBattleState());
    ChangeFieldChannel change;
    change.fieldId = ann.there().fieldId;
    change.newChannelNumber = 1;
    ann.ask(change);
    ann.ask(EnterBattleState());
    ann.ask(WarpToField()); // within the village
    EXPECT_EQ(ann.ask(EnterBattleState()).channelNumber, 1);
    NormalDungeon_StartBattle way;
    way.dungeonId = "OldMine";
    ann.ask(way);
    ann.ask(EnterBattleState());
    // From the dungeon this warp leads back to the village, whereas the one above stays within it.
    ann.ask(WarpToField());
    EXPECT_EQ(ann.ask(EnterBattleState()).channelNumber, 1);
    // Selecting the character anew stands for a lost line: the player begins again from what the
    // server keeps of him.
    ann.select(ann.team->Id());
    EXPECT_EQ(ann.ask(EnterBattleState()).channelNumber, 1);
    // Her own choice replaces the remembered channel. Without this step a server that had got
    // stuck on channel 1 would pass as well.
    change.newChannelNumber = 0;
    ann.ask(change);
    EXPECT_EQ(ann.ask(EnterBattleState()).channelNumber, 0);
}

// Each channel has room for so many. Only friends follow each other into a full one.
TEST(Channels, TakeWhoeverArrivesWhereThereIsRoom) {
    TestEngine engine;
    TestGame game;
    std::vector<std::unique_ptr<TestPlayer>> players;
    // Signs a player in and returns the channel he gets. The limit is set after he has signed in,
    // when his field is known, but before he enters, when a channel is picked.
    const auto arrive = [&](const char* name) {
        auto& player = *players.emplace_back(std::make_unique<TestPlayer>(game, name, "Crusader", 20));
        changeable(*Data::FieldTable()->Get(player.fieldId)).maxUser = 1;
        return player.ask(EnterBattleState()).channelNumber;
    };
    EXPECT_EQ(arrive("Ann"), 0);
    EXPECT_EQ(arrive("Bert"), 1);
    EXPECT_EQ(arrive("Cid"), 2);
    // Ann, Bert and Cid have filled channels 0, 1 and 2 with one player each. Dan is not turned
    // away for that: he goes to channel 0, which then holds more than its limit.
    EXPECT_EQ(arrive("Dan"), 0) << "all are full";
    TestPlayer &ann = *players[0], &bert = *players[1];
    ChangeFieldChannel change;
    change.fieldId = bert.fieldId;
    change.newChannelNumber = 0;
    EXPECT_EQ(bert.refused(change), "travel.channelfull");
    // The same request was refused just before. The party with Ann, who is in channel 0, is all
    // that has changed.
    joinParty(bert.there(), ann.there());
    EXPECT_EQ(bert.ask(change).channelNumber, 0);
}

TEST_F(PlayersTest, WhoeverHasHurtABossRollsDice) {
    TestHero first(game, "First", "Crusader", 30), second(game, "Second", "Crusader", 30);
    Heard<DiceStartNotify> prize(second.client);
    for (TestHero* const hero : {&first, &second}) hero->travel("OgreDen");
    // Both heroes attack in every round, so both have hurt the ogre when it falls, whoever strikes
    // last. The search may find none once it is dead, hence the check. The fight ends when the
    // second hero's client hears of the dice.
    const auto attack = [&] {
        for (TestHero* const hero : {&first, &second}) {
            if (Monster* const ogre = hero->nearest("Ogre")) hero->attack(*ogre);
        }
        return !prize.all.empty();
    };
    ASSERT_TRUE(TestHero::play(attack, 120));
    EXPECT_FALSE(prize.all[0].reward->materials.empty());
}

TEST_F(PlayersTest, SeeWolvesGoAboutWhereTheyLive) {
    TestHero hero(game, "Hunter", "Crusader", 10);
    hero.travel("WolfMeadow");
    const BattleWorld& world = worldOf(hero);
    int strolls = 0;
    for (int i = 0; i < 6; ++i) {
        TestHero::wait(10);
        for (const auto& point : world.fieldData.spawns) {
            Monster* const wolf = world.findMonster(point->monsterUid);
            // A wolf that has a target runs after it and may go farther than it would on a stroll.
            // Such wolves, and those missing from the world, are left out.
            if (!wolf || wolf->mainTarget()) continue;
            const float away = Vector3::Distance(wolf->getPos(), point->pos->ToVector3());
            EXPECT_LT(away, 6);
            // A wolf 0.3 from its point counts as standing still, and one 2 away as strolling. One
            // stroll in the six looks is enough, but no wolf without a target may be 6 or more
            // away in any of them.
            strolls += away > 0.5f ? 1 : 0;
        }
    }
    EXPECT_GT(strolls, 0);
}

TEST_F(PlayersTest, SeeWhereABossIsWhileItLives) {
    TestHero hero(game, "Hunter", "Crusader");
    const auto marks = [&] {
        int count = 0;
        for (const Entity& each : hero.battle->world().getEntities())
            count += each.entityType() == EntityType::BossMark;
        return count;
    };
    hero.travel("OgreDen");
    TestHero::wait(0.5f);
    EXPECT_EQ(marks(), 1);
    // Both sides know the ogre by the same uid. The client finds the nearest one, and the server's
    // own is struck dead, so the mark has to vanish from the client by what the server tells it.
    Monster& ogre = *worldOf(hero).findMonster(hero.nearest("Ogre")->getUid());
    strikeDead(ogre, *hero.there().unit());
    TestHero::wait(0.5f);
    EXPECT_EQ(marks(), 0);
}

TEST_F(PlayersTest, AHuntCountsForAllWhoTookPart) {
    TestHero first(game, "First", "Crusader"), second(game, "Second", "Crusader");
    for (TestHero* const hero : {&first, &second}) {
        QuestTotalInfo& log = hero->theirs().quest;
        // Both start with the same fresh quest on the server, where the kills are counted. The
        // count of 1 further down is therefore due to the one wolf.
        log.setQuestList({std::make_shared<QuestInfo>(*Data::QuestTable()->Get(2))}); // it begins with wolves
        hero->travel("WolfMeadow");
    }
    for (Entity& entity : worldOf(first).getEntities()) {
        if (Monster* const unit = entity.asMonster()) unit->setBrain(nullptr); // they let it happen
    }
    const uint64_t id = first.nearest("Wolf")->getUid();
    // Looks the wolf up anew each time, so that no pointer is kept across the frames in between.
    const auto wolf = [&] { return worldOf(first).findMonster(id); };
    const auto attackUntil = [&](TestHero& hero, const std::function<bool()>& isDone) {
        const auto attack = [&] {
            hero.attack(*hero.battle->unit(id));
            return isDone();
        };
        EXPECT_TRUE(TestHero::play(attack, 60));
    };
    const float health = wolf()->getMaxHp();
    // The second hero must hurt the wolf but not kill it. With ten times its health it survives
    // his blows, and any loss shows that he has hit. Then it is set to half, and the first hero
    // finishes it.
    wolf()->setCurHp(10 * health); // no lucky blow kills it at once
    attackUntil(second, [&] { return wolf()->getCurHp() < 10 * health; });
    wolf()->setCurHp(health / 2);
    attackUntil(first, [&] { return wolf()->IsDead(); });
    TestHero::wait(0.5f);
    for (TestHero* const hero : {&first, &second}) EXPECT_EQ(hero->theirs().quest.mainQuest()->cur, 1);

    uint64_t last = 0;
    // The second hero kills a boar, then the first a wolf. As the loop overwrites it each time,
    // last ends as the uid of the wolf, whose return is awaited below.
    for (const auto& [hunter, race] : {std::pair(&second, "Boar"), {&first, "Wolf"}}) {
        last = first.nearest(race)->getUid();
        strikeDead(*worldOf(first).findMonster(last), *hunter->there().unit());
        TestHero::wait(0.5f);
    }
    // A monster comes back under its old uid. A body that still lies there has that uid too, so it
    // has to be alive to count.
    const auto isBack = [&] {
        const Monster* const unit = worldOf(first).findMonster(last);
        return unit && !unit->IsDead();
    };
    EXPECT_TRUE(TestHero::play(isBack, 20)) << "one alone waits longer";
}

TEST_F(PlayersTest, MayFightEachOtherWhereThatIsAllowed) {
    TestHero peaceful(game, "Peaceful", "Crusader", 5), wild(game, "Wild", "DarkWizard", 30);
    // Asks the client of the first hero how he sees the second. Both directions are tested, since
    // each client judges by its own world.
    const auto areEnemies = [&](TestHero& one, TestHero& two) {
        return one.unit()->isEnemy(one.battle->unit(two.team->Id()));
    };
    SetPKState fight;
    fight.pkState = true;
    // He asks to fight in both fields, but it makes enemies in GoblinCamp alone. The loop ends
    // there, so the fight below takes place where it is allowed.
    for (const char* const field : {"WolfMeadow", "GoblinCamp"}) {
        for (TestHero* const hero : {&peaceful, &wild}) hero->travel(field);
        tell(wild, fight);
        TestHero::wait(0.5f);
        EXPECT_EQ(areEnemies(wild, peaceful), field == std::string("GoblinCamp")) << field;
        EXPECT_EQ(areEnemies(peaceful, wild), field == std::string("GoblinCamp")) << field;
    }
    const auto attack = [&] {
        Monster* const enemy = wild.battle->unit(peaceful.team->Id());
        if (!enemy->IsDead()) wild.attack(*enemy);
        return peaceful.unit()->IsDead();
    };
    UseItem stew; // a wolf's
    stew.itemType = itemType("WolfStew");
    wild.theirs().inventory.addMaterial(static_cast<int32_t>(stew.itemType), 1);
    // The stew has to be eaten before the kill, since the bounty in the killer's mail depends on
    // it. It is added on the server, which decides whether he has one.
    wild.ask(stew);
    Heard<PvpStateNotify> deaths(peaceful.client);
    EXPECT_TRUE(TestHero::play(attack, 60));
    TestHero::wait(2);
    // The wait before this leaves time for a second notice to arrive, so the test also fails if
    // one death is told twice.
    ASSERT_THAT(deaths.all, SizeIs(1));
    EXPECT_EQ(deaths.all[0].killer->teamId, wild.team->Id());
    EXPECT_EQ(peaceful.theirs().team.pkDeathCount, 1);
    const auto& mails = *mailboxes.of(game.server, wild.team->Id()).mails;
    const auto isBounty = [](const auto& mail) {
        return mail->type == static_cast<int32_t>(MailType::PkKillReward);
    };
    EXPECT_EQ(std::ranges::count_if(mails, isBounty), 1) << "his meal promised it";
    // Reads the killer's grade in the victim's client, so it shows what others see of him and not
    // what the server or his own client holds.
    const auto grade = [&] { return peaceful.battle->unit(wild.team->Id())->getInfo()->chaoGrade; };
    EXPECT_EQ(grade(), ChaoGrade::Step_1) << "all see what he has done";
    EXPECT_EQ(difference(wild), "");
    EXPECT_EQ(difference(peaceful), "");
    fight.pkState = false;
    // The first wish to stop comes soon after the kill and changes nothing, so he is still in the
    // state. The second comes 11 seconds later and ends it. He has to ask again, as the refused
    // wish is not kept.
    for (const bool isOver : {false, true}) {
        TestHero::wait(isOver ? 11 : 0);
        tell(wild, fight);
        TestHero::wait(0.5f);
        EXPECT_EQ(wild.unit()->checkState(MonsterStateType::PK), !isOver);
    }
    // Moves the kill into the past instead of waiting for its time to run out. The grade must then
    // fall without another request.
    wild.theirs().team.killedPlayerTimestamp -= 3600;
    TestHero::wait(0.5f);
    EXPECT_EQ(grade(), ChaoGrade::None) << "it is forgotten";
}

TEST_F(PlayersTest, PetsComeAlongAndVehiclesCarry) {
    TestHero hero(game, "Rider", "Crusader", 30);
    // The pet and the vehicle are given to the server's team and to the client's by hand, under
    // the same ids. With one side alone the two worlds would differ from the start.
    for (TeamInfo* const team : bothSides(hero)) {
        team->addPet(std::make_shared<PetSchema>(501, team->Id(), "Owl"));
        team->addVehicle(std::make_shared<VehicleSchema>(502, team->Id(), "Pony"));
        team->team.selectedVehicleId = 502;
    }
    ChangePet pet;
    pet.petId = 77;
    EXPECT_EQ(hero.refused(pet), "pet.notfound");
    pet.petId = 501;
    EXPECT_EQ(hero.ask(pet).petId, 501u);
    ASSERT_TRUE(TestPlayer::soon([&] { return hero.battle->world().findMyPet(hero.team->Id()); }));
    // The pet must be there again after each journey, and fight beside him without the client's
    // world drifting from the server's.
    for (const char* const field : {"WolfMeadow", "GoblinCamp"}) {
        hero.travel(field);
        ASSERT_TRUE(hero.battle->world().findMyPet(hero.team->Id()));
        hero.fight(60);
        hero.wait(2);
        EXPECT_EQ(difference(hero), "") << field;
    }

    RideVehicle ride;
    ride.vehicleId = 502;
    // Taken before he mounts, as the speed is compared with it afterwards.
    const float onFoot = hero.unit()->getMoveSpeed();
    tell(hero, ride);
    EXPECT_TRUE(TestPlayer::soon([&] { return hero.unit()->isRiding(); }));
    EXPECT_GT(hero.unit()->getMoveSpeed(), onFoot);
    EXPECT_EQ(difference(hero), "");
}

// He would come back where all arrive, and have paid for nothing.
TEST_F(PlayersTest, WhoPaysToGetUpWhereHeLiesDoesSoAlsoAfterALostLine) {
    Vector3 grave;
    {
        TestHero hero(game, "Hunter", "Crusader", 1, 9001);
        hero.travel("WolfMeadow");
        Monster& unit = *hero.there().unit();
        // He has to die away from the place where players arrive. Being 8 from it, he would miss
        // the limit of 1 at the end by far if he got up there instead.
        unit.setPos(unit.getPos() + Vector3(8, 0, 0));
        grave = unit.getPos();
        strikeDead(unit);
        for (TeamInfo* const each : bothSides(hero)) each->cashInfo.Add(Platform::Free, 1000);
        Revive here;
        here.crystalRevive = true;
        EXPECT_EQ(hero.refused(here), "");
        EXPECT_TRUE(unit.IsDead()) << "it takes a moment";
        // The line is lost after the server has accepted the request, but before he has got up.
        // That is the moment in which the payment could be lost.
        hero.client.Disconnect(DisconnectType::Graceful);
        ASSERT_TRUE(TestPlayer::soon([&] { return game.server.players.empty(); }));
    }
    // The same number, 9001, brings him to the same account, and so to the character who lay dead.
    const TestHero hero(game, "Hunter", "Crusader", 1, 9001);
    EXPECT_EQ(hero.there().fieldId, "WolfMeadow");
    EXPECT_FALSE(hero.there().unit()->IsDead());
    EXPECT_LT(Vector3::Distance(hero.there().unit()->getPos(), grave), 1);
}

TEST_F(PlayersTest, WhoKeepsOutOfFightsRecovers) {
    TestHero hero(game, "Tired", "Crusader");
    hero.theirs();
    // The health is lowered on both sides alike, since the worlds are compared at the end.
    for (Monster* const unit : {hero.unit(), hero.there().unit()}) unit->setCurHp(100);
    // After 9 seconds he is not yet at peace, after 11 he is, so the state begins in between. In
    // the 10 seconds that follow he must rise from 100 to more than 500.
    hero.wait(9);
    EXPECT_FALSE(hero.unit()->checkState(MonsterStateType::Peace));
    hero.wait(2);
    EXPECT_TRUE(hero.unit()->checkState(MonsterStateType::Peace));
    hero.wait(10);
    EXPECT_GT(hero.unit()->getCurHp(), 500);
    EXPECT_EQ(difference(hero), "");
    const float hp = hero.unit()->getCurHp();
    hero.travel("WolfMeadow");
    EXPECT_NEAR(hero.unit()->getCurHp(), hp, 1) << "the way heals nobody";
}

// His window shows what he recovers, and a mastery raises it.
TEST_F(PlayersTest, RecoverByWhatTheirAbilitiesSay) {
    TestHero hero(game, "Tired", "DarkWizard", 5);
    const Heard<PeaceRecoverNotify> news(hero.client);
    // Empties his MP on the server, so that there is something to recover, and waits for the next
    // notice. The number heard before is kept because the list also holds older notices, which
    // would end the wait at once.
    const auto gained = [&] {
        const std::size_t heard = news.all.size();
        hero.there().unit()->setCurMp(0);
        EXPECT_TRUE(TestHero::play([&] { return news.all.size() > heard; }, 20));
        return news.all.back().mp;
    };
    const float before = gained(), most = hero.there().unit()->getMaxMp();
    constexpr int32_t deepWell = 4;
    // Level 5 of this mastery must add 5 to what he recovers: had he gained 12 before, he would
    // now gain 17. The rise of his greatest MP shows that the change has taken effect, so the
    // second measurement waits for it.
    for (TeamInfo* each : bothSides(hero)) each->skillInfo.SetMasteryLevel(deepWell, 5);
    hero.there().changed();
    EXPECT_TRUE(TestHero::play([&] { return hero.there().unit()->getMaxMp() > most; }, 2));
    EXPECT_NEAR(gained(), before + 5, 0.1f);
}

TEST_F(PlayersTest, HaveRestedWhenTheyComeBackAfterAWhile) {
    {
        const TestHero hero(game, "Sleeper", "Crusader", 1, 9002);
        Monster& unit = *hero.there().unit();
        unit.setCurHp(1);
        unit.setCurMp(0);
        // He leaves before the time is skipped, and the server must have let him go. What he has
        // recovered on his return then comes from his absence and not from standing in the field.
        hero.client.Disconnect(DisconnectType::Graceful);
        ASSERT_TRUE(TestPlayer::soon([&] { return game.server.players.empty(); }));
    }
    skipSeconds(600);
    const TestHero hero(game, "Sleeper", "Crusader", 1, 9002);
    EXPECT_EQ(hero.there().unit()->getCurHpRatio(), 1);
    EXPECT_EQ(hero.there().unit()->getCurMpRatio(), 1);
}

TEST_F(PlayersTest, GatherHerbs) {
    TestHero hero(game, "Herbalist", "Crusader", 30);
    hero.travel("WolfMeadow");
    const NpcPointData& herbs = *worldOf(hero).fieldData.findNpc(NpcType::Resource);
    Heard<HarvestResult> results(hero.client);
    OperateCmd work;
    work.monsterUid = hero.team->Id();
    work.targetId = herbs.uid();
    NetMsg_CmdReq request(work);
    // He stands where he arrived, so the request must come to nothing. The same request succeeds
    // once both sides have him at the herbs.
    tell(hero, request);
    hero.wait(5);
    EXPECT_TRUE(results.all.empty()) << "too far away";

    for (Monster* const unit : {hero.unit(), hero.there().unit()}) unit->setPos(herbs.pos);
    // Ten equal requests arrive while one harvest can run, and another is set to begin 4 seconds
    // later. All of them together must bring one result.
    for (int i = 0; i < 9; ++i) NetMsgExtension::Request(request, hero.client); // all at once
    tell(hero, request);
    NetMsg_CmdReq next = request; // which would begin when the first harvest is over
    work.remainTick = 4 * GameTime::TicksPerSec;
    next.buf = CmdSerializer::serialize(work);
    tell(hero, next);
    EXPECT_TRUE(TestHero::play([&] { return hero.unit()->isHarvesting(); }, 1));
    ASSERT_TRUE(TestHero::play([&] { return results.all.size() == 1; }, 5));
    const HarvestResult& result = results.all[0];
    EXPECT_EQ(result.npcUid, herbs.uid());
    // A harvest may fail, so the test does not ask for success. It asks that experience and reward
    // are there exactly when it succeeds, while the fatigue grows in either case.
    EXPECT_EQ(result.success, result.exp > 0);
    EXPECT_EQ(result.success, result.reward != nullptr);
    EXPECT_GT(hero.theirs().team.resrcFatigue, 0);
    // The request set for 4 seconds later has had its time when these 5 are over. The one after it
    // comes while the herbs are still growing, and must bring nothing either.
    hero.wait(5);
    tell(hero, request);
    hero.wait(5);
    EXPECT_THAT(results.all, SizeIs(1)) << "they grow again";
    const Heard<HarvestCooltimesNotify> waits(hero.client);
    // The uid is copied because herbs refers to data of the field that he is about to leave.
    const uint64_t uid = herbs.uid();
    hero.travel("GoblinCamp");
    ASSERT_THAT(waits.all, SizeIs(1));
    ASSERT_EQ(waits.all[0].cooltimes.size(), 1u);
    EXPECT_EQ(waits.all[0].cooltimes->front().npcUid, uid);
}

TEST_F(PlayersTest, Fish) {
    TestHero hero(game, "Angler", "Crusader");
    hero.travel("WolfMeadow");
    const auto& points = worldOf(hero).fieldData.npcs;
    const auto isShoal = [](const auto& point) { return point->resourceId == "Shoal"; };
    const NpcPointData& shoal = **std::ranges::find_if(points, isShoal);
    for (Monster* const unit : {hero.unit(), hero.there().unit()}) unit->setPos(shoal.pos);
    const Heard<FishingResult> results(hero.client);
    OperateCmd work;
    // The herbs were gathered with this left as it was. Here it has to be set, so that the same
    // command starts fishing.
    work.operateType = OperateType::Fishing;
    work.monsterUid = hero.team->Id();
    work.targetId = shoal.uid();
    NetMsg_CmdReq request(work);
    tell(hero, request);
    ASSERT_TRUE(TestHero::play([&] { return !results.all.empty(); }, 10));
    const FishingResult& result = results.all[0];
    EXPECT_EQ(result.job, JobType::Fishing);
    // He may catch nothing, and then there is neither experience nor reward. If he has a reward,
    // it holds one material.
    ASSERT_EQ(result.exp > 0, result.reward != nullptr);
    if (result.reward) EXPECT_EQ(result.reward->materials.size(), 1u) << "one kind of fish bites at a time";
}

} // namespace
} // namespace game
