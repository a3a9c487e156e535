// Duels between two, of whom the server may lead one.
#include <set>
#include <string>

#include "battle/entities/Entity.h"
#include "data/characters/levels/LevelTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemSlotType.h"
#include "data/parameters/GameParameters.h"
#include "messages/arena/Arena.h"
#include "messages/base/ServerError.h"
#include "messages/character/Profile.h"
#include "messages/chat/Mailbox.h"
#include "messages/friends/Friends.h"
#include "messages/friends/SocialMembers.h"
#include "messages/inventory/Equipment.h"
#include "records/team/items/ItemSchema.h"
#include "server/subjects/Earnings.h"
#include "tests/server/battle/PlayedContest.h"

namespace game {
namespace {

using namespace NetMsg;

class Duels : public PlayedContest {};

// Otherwise a rival could send somebody to strike the player while he waits.
TEST_F(Duels, AllBeginThemHealthy) {
    TestHero other(game, "Other", "Crusader", 30);
    other.there().unit()->setCurHp(100);
    begin("DuelRing", {&hero, &other});
    for (const TestHero* const each : {&hero, &other}) {
        EXPECT_GT(each->there().unit()->getCurHpRatio(), 0.9f);
        EXPECT_GT(each->unit()->getCurHpRatio(), 0.9f) << "his client knows it";
    }
}

// They had what all begin with, and everybody won all duels with them.
TEST_F(Duels, TheServersRivalsHaveMadeSomethingOfTheirLevel) {
    const TestHero beginner(game, "Beginner", "DarkWizard", 30);
    begin("DuelRing", {&hero});
    const Monster* rival = nullptr;
    for (Entity& each : battle().world().getEntities()) {
        if (Monster* const unit = each.asMonster(); unit && unit != hero.there().unit()) rival = unit;
    }
    ASSERT_TRUE(rival);
    EXPECT_EQ(rival->getInfo()->raceType, RaceType("DarkWizard"));
    const auto attackOf = [](const Monster& unit) {
        return unit.abilities.getAbility(MonsterAbilityType::MagicalAttack);
    };
    EXPECT_GT(attackOf(*rival), 1.1f * attackOf(*beginner.there().unit()));
    constexpr int32_t frostNova = 11;
    EXPECT_TRUE(rival->findSkill(frostNova));
}

// Nobody could tell the two apart.
TEST_F(Duels, NoRivalHasThePlayersName) {
    hero.there().team->team.teamName = "Mira"; // as the first rival
    begin("DuelRing", {&hero});
    std::set<std::string> names;
    for (Entity& each : battle().world().getEntities()) {
        if (const Monster* const unit = each.asMonster()) names.insert(unit->getInfo()->teamName.get());
    }
    EXPECT_EQ(names, (std::set<std::string>{"Mira", "Roland"}));
}

// Players find him in the list of those whom they have met. Without a card he would seem to be deleted.
TEST_F(Duels, ARivalOfTheServerHasACardAfterwards) {
    begin("DuelRing", {&hero});
    const auto fighters = battle().course->fighters();
    const Monster& rival = *fighters.at(fighters[0] == hero.there().unit() ? 1 : 0);
    const auto fought = rival.getInfo();
    const uint64_t id = rival.getUid();
    hero.travel("Village");

    GetAvatarGuild card;
    card.teamId = id;
    const auto avatar = hero.ask(card).avatar;
    ASSERT_TRUE(avatar);
    EXPECT_EQ(avatar->teamName, "Mira");
    EXPECT_EQ(avatar->level, 30);
    GetDetailTeamInfo details;
    details.id = id;
    const auto seen = hero.ask(details).teamInfo;
    ASSERT_TRUE(seen && seen->monsterInfo);
    EXPECT_EQ(seen->monsterInfo->raceType, fought->raceType);
    const auto weaponOf = [](const MonsterInfo& info) {
        return info.getEquipItem(ItemSlotType::Equip_Weapon)->data();
    };
    EXPECT_EQ(weaponOf(*seen->monsterInfo), weaponOf(*fought));
    FriendListAddRequest wish;
    wish.friendId = id;
    const Heard<ServerError> told(hero.client);
    NetMsgExtension::Request(wish, hero.client);
    TestHero::wait(0.2f);
    ASSERT_EQ(told.all.size(), 1u);
    EXPECT_EQ(told.all[0].msg, "friend.notwanted");
    BlockUserAdd block;
    block.teamId = id;
    EXPECT_EQ(hero.refused(block), "");
}

// Who only needed a second for his first skill lost four of five duels.
TEST_F(Duels, RivalsGiveAPlayerTimeToBegin) {
    begin("DuelRing", {&hero}, true);
    const Monster& unit = *hero.there().unit();
    const auto isHurt = [&] { return unit.getCurHpRatio() < 1; };
    EXPECT_FALSE(TestHero::play(isHurt, 0.9f));
    EXPECT_TRUE(TestHero::play(isHurt, 5));
}

// With one set of equipment to strike in and another to be struck in, a player would beat all others.
TEST_F(Duels, NobodyDressesForEachBlowThere) {
    TestHero other(game, "Other", "Crusader", 30);
    begin("DuelRing", {&hero, &other});
    EquipItems shield;
    shield.ids = {hero.theirs().inventory.getEquipItem(ItemSlotType::Equip_Shield)->Id};
    int32_t changes = 0;
    while (changes < 20 && hero.refused(shield).empty()) ++changes;
    EXPECT_EQ(changes, 15) << "a whole set";
}

// His rating has fallen, and he would not know why.
TEST_F(Duels, WhoLosesHisLineHearsOfItWhenHeIsBack) {
    TestHero other(game, "Other", "Crusader", 30);
    const uint64_t account = other.there().account->id;
    begin("DuelRing", {&hero, &other});
    const Heard<Arena_EndBattle::Result> ends(hero.client);
    other.there().setAccount(nullptr);
    ASSERT_TRUE(TestHero::play([&] { return !ends.all.empty(); }, 5));
    TestHero back(game, "Other", "Crusader", 30, account);
    const Heard<Arena_EndBattle::Result> told(back.client);
    for (int i = 0; i < 2; ++i) back.ask(SocialMembers());
    ASSERT_EQ(told.all.size(), 1u);
    EXPECT_EQ(told.all[0].loserArenaTeam->teamId, back.team->Id());
}

// He would have lost before he sees his rival.
TEST_F(Duels, WaitForWhoLoadsLong) {
    for (const bool comes : {true, false}) {
        TestHero late(game, comes ? "Late" : "Never", "Crusader", 30);
        late.there().unit()->setCurHp(100);
        const Heard<Arena_EndBattle::Result> ends(hero.client);
        const Heard<ServerError> told(hero.client);
        for (const TestHero* const each : {&hero, &late}) {
            each->there().goTo("DuelRing", {}, uint64_t{comes} + 70);
            each->there().pushWaiting();
        }
        hero.ask(EnterBattleState());
        ASSERT_TRUE(TestHero::play([&] { return battle().course->hasBegun(); }, 40));
        NetMsgExtension::Request(StartArea(), hero.client);
        TestHero::wait(50);
        EXPECT_TRUE(ends.all.empty());
        EXPECT_EQ(told.all.size(), 1u) << "for whom he waits";
        if (comes) {
            late.ask(EnterBattleState());
            EXPECT_GT(late.there().unit()->getCurHpRatio(), 0.9f) << "as all begin";
            TestHero::wait(30);
            EXPECT_TRUE(ends.all.empty()) << "nor does he win by a blow at the last moment";
            slay(*hero.there().unit(), *late.there().unit());
        }
        ASSERT_TRUE(TestHero::play([&] { return !ends.all.empty(); }, 20));
        EXPECT_EQ(ends.all[0].winnerArenaTeam->teamId, (comes ? late : hero).team->Id());
        hero.travel("Village");
    }
}

// Anybody begins a match of his own in the middle of a hunt, and turns back at once.
TEST_F(Duels, AreNoRemedy) {
    hero.there().unit()->setCurHp(hero.there().unit()->getMaxHp() * 0.2f);
    begin("DuelRing", {&hero});
    EXPECT_GT(hero.there().unit()->getCurHpRatio(), 0.9f);
    hero.travel("WolfMeadow");
    EXPECT_NEAR(hero.there().unit()->getCurHpRatio(), 0.2f, 0.05f);
}

// Otherwise players would save up letters that bring a level, and open them whenever they are about to lose.
TEST_F(Duels, ANewLevelHealsNobody) {
    TestHero young(game, "Young", "Crusader", 9);
    young.theirs().team.exp = Data::LoadedTable<LevelTable>().GetTotalExp(
                                  Data::GameParameters()->monsterExpTableId, 9, GradeType::None) -
                              1;
    Earnings::send(game.server, young.team->Id(), *Earnings::draw(young.there(), {"GuildRaid"}),
                   Earnings::FullBagMailSender());
    begin("DuelRing", {&hero, &young});
    young.there().unit()->setCurHp(10);
    young.ask(Mail_ReceiveReward());
    TestHero::wait(0.2f);
    EXPECT_GT(young.theirs().level(), 9);
    EXPECT_LT(young.there().unit()->getCurHpRatio(), 0.5f);
}

// The pet would be everybody's enemy, and draw the blows of heroes who fight by themselves.
TEST_F(Duels, NobodySeesThePetOfWhoWatches) {
    TestHero watcher(game, "Watcher", "Crusader", 30);
    for (TestHero* const each : {&hero, &watcher}) each->bringPet("Owl");
    watcher.there().goTo("DuelRing", {}, uint64_t{1} << 40);
    watcher.there().visit.watches = true;
    begin("DuelRing", {&hero});
    watcher.ask(EnterBattleState());
    EXPECT_TRUE(battle().world().findMyPet(hero.team->Id()));
    EXPECT_FALSE(battle().world().findMyPet(watcher.team->Id()));
}

} // namespace
} // namespace game
