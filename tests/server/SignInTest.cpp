// Who comes in, who comes back, and what a connection may cost.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/monsters/Monster.h"
#include "core/time/TimeUtil.h"
#include "data/combat/DamageInfo.h"
#include "messages/battle/AddEntities.h"
#include "messages/character/Shortcuts.h"
#include "messages/inventory/RefreshInfo.h"
#include "messages/login/Auth.h"
#include "messages/login/SelectGameServer.h"
#include "messages/login/SelectTeam.h"
#include "messages/login/Teams.h"
#include "messages/pets/Pets.h"
#include "messages/travel/Warps.h"
#include "records/team/SimpleTeamInfo.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/store/PlatformPurchases.h"
#include "tests/support/Heard.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/login/SignIn.h"

namespace game {
namespace {

using namespace NetMsg;

// Each test gets a fresh game. The last number given to a TestPlayer is his key as a guest:
// whoever comes with the same one is the same guest.
class SignInTest : public testing::Test {
protected:
    // Counts what is in the database and not what is in memory, hence the save before the
    // question.
    int64_t accountsKept() {
        game.server.accounts.save();
        return std::get<0>(
            game.server.accounts.database().select<int64_t>("SELECT count(*) FROM accounts")[0]);
    }

    TestEngine engine;
    TestGame game;
};

// The server may not have heard yet that his last connection is lost.
TEST_F(SignInTest, AGuestAlwaysFindsHisOwn) {
    // Both stay in scope, so the first connection is still open when the second one signs in with
    // the same key. The server has to close the old one itself, and only one player may remain.
    const TestPlayer lost(game, "Hunter", "Crusader", 1, 9001);
    const TestPlayer back(game, "Hunter", "Crusader", 1, 9001);
    EXPECT_EQ(back.team->Id(), lost.team->Id());
    EXPECT_TRUE(TestPlayer::soon([&] { return !lost.client.IsConnected(false); }));
    EXPECT_EQ(game.server.players.size(), 1u);
}

// The client hears all that the player has ever paid for, and finishes what is not done yet.
TEST_F(SignInTest, WhoHasBoughtALotComesInAsOthers) {
    const TestPlayer before(game, "Hunter", "Crusader", 1, 9001);
    // Each purchase is begun and then paid with the payload that begin gave it. The number of the
    // round makes each payment a different one.
    for (int i = 0; i < 1000; ++i) {
        PurchaseInfoSchema purchase;
        purchase.storeId = "Crystals_S";
        purchase.deviceId = "0123456789abcdef0123456789abcdef";
        PlatformPurchases& all = platformPurchases.of(before.there());
        EXPECT_TRUE(all.pay(all.begin(purchase)->payload.get(), toText(i)));
    }
    // Begins only now, so that it holds nothing but the second sign-in, whose answer has to carry
    // all thousand purchases.
    const LogCapture log(Logger::levelError);
    const TestPlayer back(game, "Hunter", "Crusader", 1, 9001);
    EXPECT_THAT(log.lines(), testing::IsEmpty());
}

TEST_F(SignInTest, OnlyHisKeyOpensAGuestsAccount) {
    TestPlayer hunter(game, "Hunter", "Crusader", 1, 9001);
    const uint64_t account = hunter.there().account->id;
    TestPlayer thief(game, "Thief", "Crusader", 1, 9002);
    // The number of an account is known to others, and 0 is what a client without a key might
    // send. Neither may open the hunter's account: the answer names a different one, without
    // characters.
    for (const uint64_t guess : {account, uint64_t{0}}) {
        GameClient& client = connectTo(game);
        const Heard<Auth::Result> reply(client);
        NetMsgExtension::Request(authOf(guess), client);
        ASSERT_TRUE(TestPlayer::soon([&] { return !reply.all.empty(); }));
        EXPECT_NE(reply.all[0].userNid, account) << guess;
        EXPECT_TRUE(reply.all[0].characterList.empty()) << guess;
    }
}

TEST_F(SignInTest, WhoNeverHadACharacterIsForgotten) {
    const TestPlayer hunter(game, "Hunter", "Crusader", 1, 9001);
    GameClient& client = connectTo(game);
    const Heard<Auth::Result> replies(client);
    // Three hundred different keys sign in over one connection and choose a server, but none makes
    // a character.
    for (uint64_t number = 1; number <= 300; ++number) {
        NetMsgExtension::Request(authOf(10'000 + number), client);
        NetMsgExtension::Request(SelectGameServer(), client);
    }
    ASSERT_TRUE(TestEngine::until([&] { return replies.all.size() == 300; }, 20));
    // The one account that is kept is the hunter's. If each of the others had taken a number for
    // good, the last would be above 300 and not below 5.
    EXPECT_EQ(accountsKept(), 1);
    EXPECT_LT(replies.all.back().userNid, 5u) << "nor do they take numbers, or memory";
}

// Three kinds of flood, one after the other: small requests, changes of the pet, and arrivals.
// Each time it is counted what reaches the hero who stands nearby.
TEST_F(SignInTest, NobodyFloodsTheOthers) {
    TestPlayer flood(game, "Flood", "Crusader", 1, 9001);
    const TestHero hero(game, "Hunter", "Crusader", 1, 9002);
    flood.ask(EnterBattleState());
    const Heard<RefreshInfo> heard(hero.client);
    // Of these 2000 the server may have taken no more than 170 after 30 frames.
    for (int i = 0; i < 2000; ++i) NetMsgExtension::Request(ChangeShortcut(), flood.client);
    TestEngine::frames(30);
    EXPECT_LE(heard.all.size(), 10u);
    EXPECT_LE(game.server.wire.all<ChangeShortcut>().size(), 170u) << "the others wait";
    flood.bringPet("Wolf");
    const Heard<AddEntities> pets(hero.client);
    // Every second request names pet 501 and the others 0. Without a limit the hero would be told
    // of the pet up to 30 times; he may hear of it 5 times at most.
    for (int i = 0; i < 60; ++i) {
        ChangePet choice;
        choice.petId = i % 2 == 0 ? 0 : 501;
        NetMsgExtension::Request(choice, flood.client);
    }
    TestEngine::frames(90);
    EXPECT_LE(pets.all.size(), 5u);
    // A new listener, so that the pets from before are not counted among the arrivals.
    const Heard<AddEntities> arrivals(hero.client);
    for (int i = 0; i < 30; ++i) { // from the village to the village
        NetMsgExtension::Request(WarpToField(), flood.client);
        NetMsgExtension::Request(EnterBattleState(), flood.client);
    }
    TestEngine::frames(90);
    EXPECT_LE(arrivals.all.size(), 6u) << "three times, with the pet";
    SelectTeam again;
    again.teamId = flood.team->Id();
    // Counts how often the choice of a character is accepted in a row. The refusal has to come
    // after 20 at the latest; 30 only ends the loop if it never does.
    int32_t times = 0;
    while (times < 30 && flood.refused(again).empty()) ++times;
    EXPECT_LE(times, 20);
}

// --- Who leaves comes back as he was ---

class ComingBack : public SignInTest {
protected:
    // A quarter of the health and no mana: far enough from full that a unit made anew would be
    // noticed.
    static void hurt(const TestHero& hero) {
        Monster& unit = *hero.there().unit();
        unit.setCurHp(unit.getMaxHp() / 4);
        unit.setCurMp(0);
    }
    // The margin of 0.05 leaves room for what he regains by himself between leaving and looking.
    static void expectHurt(const TestHero& hero) {
        EXPECT_NEAR(hero.there().unit()->getCurHpRatio(), 0.25f, 0.05f);
        EXPECT_NEAR(hero.there().unit()->getCurMpRatio(), 0, 0.05f);
    }
};

// Goes to the choice of characters and comes back twice: at once, when wounds and place have to be
// the same, and after 300 seconds, when he is healed.
TEST_F(ComingBack, HealsNobodyInAFight) {
    TestHero hero(game, "Hunter", "Crusader", 30);
    hero.travel("WolfMeadow");
    hero.fight(5);
    const Vector3 place = hero.there().unit()->getPos();
    hurt(hero);
    hero.ask(GoToSelectChr());
    hero.select(hero.team->Id());
    expectHurt(hero);
    EXPECT_EQ(hero.fieldId, "WolfMeadow");
    EXPECT_LT(Vector3::Distance(hero.there().unit()->getPos(), place), 2);

    hero.ask(GoToSelectChr());
    // The clock is moved after he has left and before he returns, so the 300 seconds count as time
    // away.
    const TestClock later(TimeUtil::Now() + TimeUtil::SecondsToTicks(300));
    hero.select(hero.team->Id());
    EXPECT_EQ(hero.there().unit()->getCurHpRatio(), 1) << "he has had a rest";
}

TEST_F(ComingBack, AlsoWhenTheLineWasCutOrTheServerRestarts) {
    const TempFolder folder;
    Vector3 place;
    {
        // The first game has to end before the second one opens the same folder. The inner block
        // sees to that, and the wait below makes sure that the player has left before.
        TestGame first(folder.path);
        TestHero hero(first, "Hunter", "Crusader", 30, 9001);
        hero.travel("WolfMeadow");
        hero.fight(5);
        place = hero.there().unit()->getPos();
        hurt(hero);
        hero.client.Disconnect(DisconnectType::Graceful);
        ASSERT_TRUE(TestPlayer::soon([&] { return first.server.players.empty(); }));
    }
    TestGame second(folder.path);
    const TestHero hero(second, "Hunter", "Crusader", 30, 9001);
    expectHurt(hero);
    EXPECT_LT(Vector3::Distance(hero.there().unit()->getPos(), place), 2);
}

// Otherwise players could win each fight by cutting their line.
TEST_F(ComingBack, WhoGoesInAFightStandsThereForAWhile) {
    TestHero hunter(game, "Hunter", "Crusader", 30, 9001), witness(game, "Witness", "Crusader", 30);
    const uint64_t id = hunter.team->Id();
    for (TestHero* const each : {&hunter, &witness}) each->travel("WolfMeadow");
    // Looks for the unit anew at each call, in the battle of the witness. A pointer kept from
    // before would outlast the unit, which vanishes twice in this test.
    const auto unit = [&] { return witness.there().battle->world().findMonster(id); };
    hunter.ask(GoToSelectChr());
    EXPECT_FALSE(unit()) << "he went in peace";

    hunter.select(id);
    const auto fights = [&] { return hunter.there().battle->isDisturbed(hunter.there()); };
    // A fight may take a while to begin, so he fights in short steps until the battle counts him
    // as disturbed, for 60 steps at most.
    for (int i = 0; i < 60 && !fights(); ++i) hunter.fight(0.5f);
    ASSERT_TRUE(fights());
    hunter.client.Disconnect(DisconnectType::Graceful);
    // After 5 seconds he still stands there, for the server as well as in the client of the
    // witness. After the 6 further ones below he is gone.
    TestHero::wait(5);
    ASSERT_TRUE(unit());
    EXPECT_TRUE(witness.battle->world().findMonster(id));
    // As much damage as he has health at most, dealt by the witness, so that it counts as a death
    // by another player.
    DamageInfo blow(AttributeType::System, unit()->getMaxHp(), false, false);
    unit()->takeDamage(witness.there().unit(), blow, false, true);
    TestHero::wait(6);
    EXPECT_FALSE(unit());

    // He returns to the field where the witness is, alive but not at full health, and the death he
    // suffered while away is on his record.
    const TestHero back(game, "Hunter", "Crusader", 30, 9001);
    EXPECT_FALSE(unit()->IsDead());
    EXPECT_LT(unit()->getCurHpRatio(), 1);
    EXPECT_EQ(back.theirs().team.pkDeathCount, 1);
}

TEST_F(ComingBack, FromAFieldThatIsGoneLeadsToTheVillage) {
    TestPlayer hero(game, "Hunter", "Crusader");
    // No such field is expected to exist. The saved name must not keep him from coming in.
    hero.theirs().team.savedFieldId = "MudMarsh";
    hero.select(hero.team->Id());
    EXPECT_EQ(hero.fieldId, "Village");
}

} // namespace
} // namespace game
