// Battles of all against all, which a storm ends.
#include <algorithm>
#include <memory>
#include <set>
#include <string>
#include <utility>

#include "battle/entities/Entity.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/items/sets/ItemSkillTable.h"
#include "data/modes/ShowDownSingleBountyTable.h"
#include "data/modes/ShowDownSingleTable.h"
#include "data/skills/SkillTable.h"
#include "messages/showdown/ShowDownSingleBattle.h"
#include "server/subjects/contests/ShowDownSeason.h"
#include "tests/server/battle/PlayedContest.h"
#include "tests/support/BadDisk.h"
#include "tests/support/Changeable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SkipTime.h"
#include "tests/support/steps/JoinParty.h"

namespace game {
namespace {

using namespace NetMsg;

// Plays battles from outside: begin() puts the heroes on a field, battle() gives the server's side
// of it, and a Heard collects what one client is told. The fixture adds nothing to PlayedContest,
// so hero, game and beast() come from there. Where a test alters a table, it does so through
// changeable() ahead of begin(), so that the battle starts under the altered rules. A Heard has to
// stand before the event it is to count, since the checks read only what it has gathered.
class Showdowns : public PlayedContest {};

// Between two who have learned skills, hardly anybody who comes alone would win.
TEST_F(Showdowns, RivalsLeaveALoneHeroAChance) {
    begin("StormField", {&hero});
    int32_t rivals = 0;
    for (Entity& each : battle().world().getEntities()) {
        const Monster* const unit = each.asMonster();
        if (!unit || unit == hero.there().unit()) continue;
        // Counted because the check below sits inside the loop: with no rivals on the field it
        // would never run, and the test would pass without having looked at anybody.
        ++rivals;
        const auto learned = [unit](const SkillData* skill) {
            // Default skills are left out, so that only what a rival has learned beyond them
            // counts. The test wants exactly one: a rival with none fails as well as one with two.
            return !skill->isDefault && unit->findSkill(skill->skillType);
        };
        const RaceType& race = unit->getInfo()->raceType;
        EXPECT_EQ(std::ranges::count_if(Data::SkillTable()->GetSkills(race), learned), 1) << race.rtype();
    }
    EXPECT_EQ(rivals, 2);
}

TEST_F(Showdowns, BeginWhereTheFieldSaysSoAndSoDoTheirBeasts) {
    changeable(*Data::ShowDownSingleTable()).dropBoxTimes = {1};
    auto& field = changeable(*Data::FieldTable()->Get("StormField"));
    // The field's own points for beasts go first, so that the point added below is the only one
    // left of its kind.
    std::erase_if(field.npcs.edit(), [](const auto& point) { return point->npcType == NpcType::DropBox; });
    // Puts a point on the field, away from its centre along x alone, and gives back where it lies.
    // The id comes from the distance, so two calls need different distances to get different ids.
    const auto add = [&](NpcType type, float away) {
        const auto point = std::make_shared<NpcPointData>();
        point->id = std::to_string(away);
        point->npcType = type;
        point->pos = field.getCenterPos().pos + Vector3(away, 0, 0);
        field.npcs.edit().push_back(point);
        return point->pos;
    };
    // The points lie at 3 and -3, thus 6 apart. A beast that came where the hero starts would miss
    // the limit of 1 below by far.
    const Vector3 start = add(NpcType::CastleBattleStartArea, 3), box = add(NpcType::DropBox, -3);
    begin("StormField", {&hero});
    EXPECT_EQ(hero.there().unit()->getPos(), start);
    // With the only drop time set to 1, the beast has to come well within the 5 allowed here. The
    // assertion stops the test before beast() is dereferenced while null.
    ASSERT_TRUE(TestHero::play([&] { return beast() != nullptr; }, 5));
    EXPECT_LT(Vector3::Distance(beast()->getPos(), box), 1);
}

// The tables say how many may come. Who has no place would fight on, and nobody could strike him.
TEST_F(Showdowns, HaveAPlaceForEach) {
    std::vector<std::unique_ptr<TestPlayer>> others;
    // From 'a' up to, but not including, 'k' makes ten others, so eleven players with the hero.
    for (char name = 'a'; name < 'k'; ++name)
        others.push_back(std::make_unique<TestPlayer>(game, std::string("Other") + name, "Crusader", 30));
    // The shift is done in 64 bits, since shifting a plain int by 40 would be undefined. All
    // eleven go to this same number, so that one battle has to hold them.
    constexpr uint64_t room = uint64_t{1} << 40;
    hero.there().goTo("StormField", {}, room);
    for (const auto& each : others) each->there().goTo("StormField", {}, room);
    hero.ask(EnterBattleState());
    // Asks the course by team id, which also works for the ten who have gone there but, unlike the
    // hero, have not asked to enter. Observer is the answer that would mean no place.
    const auto sideOf = [&](const TestPlayer& each) { return battle().course->sideOf(each.team->Id()); };
    EXPECT_NE(sideOf(hero), MonsterTeamFlagType::Observer);
    for (const auto& each : others) EXPECT_NE(sideOf(*each), MonsterTeamFlagType::Observer);
}

// He would have the same enemies beside him all evening, and lose to them all evening.
TEST_F(Showdowns, WhoComesOftenBeginsEachTimeElsewhere) {
    const Crowd crowd(game, 8);
    // A set keeps equal sides once, so its size tells how many different ones came up.
    std::set<int32_t> sides;
    for (int i = 0; i < 10; ++i) {
        // Params are made afresh from the same crowd in the same order, and no battle is started.
        // Thus only the dealing of sides can make the first player's side differ.
        const auto param = Courses::create(BattleType::ShowDown_Single)->createParam(crowd.all);
        sides.insert(param->getPlayerTeamFlag(crowd.all[0]->team->Id()));
    }
    EXPECT_GT(sides.size(), 1u);
}

// If two of three did, the other one would have the prize.
TEST_F(Showdowns, NobodyBeginsBesideAnother) {
    for (const char* const field : {"StormField", "BountyField"}) {
        begin(field, {&hero});
        // placeOf() takes a side's number, so all ten places can be looked at although only the
        // hero has come.
        for (int32_t side = 0; side < 10; ++side) {
            EXPECT_TRUE(battle().world().isMovable(battle().placeOf(side).pos)) << field << side;
            // Stopping below side compares each pair once, 45 pairs for ten places, and never a
            // place with itself, whose distance of 0 would fail.
            for (int32_t other = 0; other < side; ++other)
                EXPECT_GT(Vector3::Distance(battle().placeOf(side).pos, battle().placeOf(other).pos), 3);
        }
        // He leaves this battle before begin() sends him to the next field.
        hero.travel("Village");
    }
}

// Beside its middle one is safe for a while, in the middle the longest.
TEST_F(Showdowns, TheStormLeavesLessAndLessRoom) {
    auto& rules = changeable(*Data::ShowDownSingleTable());
    // Short times let the whole course of the storm pass within the 12.5 seconds that the test
    // waits.
    rules.stormTime = rules.StormDamageInterval = rules.StormReduceSpeed = 1;
    rules.StormRadius = 8;
    auto& field = changeable(*Data::FieldTable()->Get("StormField"));
    // A copy, so that the change of type below leaves the field's own point as it was, and the new
    // one outlives the erasing.
    const auto middle = std::make_shared<NpcPointData>(*field.npcs[0]);
    middle->npcType = NpcType::Storm;
    // Erasing has to come before the adding: the new point is of type Storm too and would go with
    // the others.
    std::erase_if(field.npcs.edit(), [](const auto& point) { return point->npcType == NpcType::Storm; });
    field.npcs.edit().push_back(middle);

    begin("StormField", {&hero});
    const Heard<ShowDownSingle_StormDamage> heard(hero.client);
    // Sets the hero at a distance from the middle, waits, and returns how many new hits he took.
    // The messages pile up over all calls, hence the difference; those about other teams are not
    // counted.
    const auto hits = [&](float away, float seconds) {
        const auto isHis = [&](const auto& hit) { return hit.teamId == hero.team->Id(); };
        hero.there().unit()->setPos(middle->pos + Vector3(away, 0, 0));
        const auto before = std::ranges::count_if(heard.all, isHis);
        TestHero::wait(seconds);
        return std::ranges::count_if(heard.all, isHis) - before;
    };
    // These calls build on each other, as the storm goes on between them. If the edge moves by 1 a
    // second from a radius of 8, it stands near 5 after the first wait, still outside the hero at
    // 4. During the second it passes him, and by the last it has reached the middle.
    EXPECT_EQ(hits(4, 4), 0);
    EXPECT_GE(hits(4, 4), 2) << "it has come nearer";
    EXPECT_EQ(hits(0, 0.5f), 0) << "he has fled";
    EXPECT_GE(hits(0, 4), 2) << "there is no room left";
}

// If its eye lay in the rock, nobody would be safe for a moment. Yet who drinks potions could stand there for
// ever, and the others with him.
TEST_F(Showdowns, TheStormEndsThem) {
    for (const char* const name : {"StormField", "BountyField"}) {
        const FieldData& field = *Data::FieldTable()->Get(name);
        const auto eyes = field.findNpcs(NpcType::Storm), beasts = field.findNpcs(NpcType::DropBox);
        // Were either list empty, the loops below would check nothing and pass.
        ASSERT_TRUE(!eyes.empty() && !beasts.empty()) << name;
        begin(name, {&hero});
        for (const auto& points : {eyes, beasts}) {
            for (const NpcPointData* const point : points) {
                EXPECT_TRUE(battle().world().isMovable(point->pos)) << name;
            }
        }
        hero.travel("Village");
    }
    // The two tables are of different types, and a braced list in a loop needs one, hence the
    // casts to their common base.
    for (const ShowDownRules* const rules :
         {static_cast<const ShowDownRules*>(Data::ShowDownSingleTable()),
          static_cast<const ShowDownRules*>(&Data::LoadedTable<ShowDownSingleBountyTable>())}) {
        for (const ItemSkillData* const row : Data::LoadedTable<ItemSkillTable>().GetAll()) {
            for (const SkillBuffUnit& buff : row->buffs) {
                if (buff.abilityType != MonsterAbilityType::HpHeal) continue;
                // Compares the storm's greatest fixed damage per unit of time with what a potion
                // heals when drunk as often as its cooltime allows, and half as much again. One
                // that heals 100 every 10 gives 10, so the storm has to take more than 15.
                EXPECT_GT(rules->stormDamageFixed_Max / rules->StormDamageInterval,
                          1.5f * buff.amount.val / row->cooltime);
            }
        }
    }
}

// Else the order in which they had come would decide who has won, and the gold of a match.
TEST_F(Showdowns, WhoHasMoreHealthLeftOutlastsTheOthersInTheStorm) {
    auto& rules = changeable(*Data::ShowDownSingleTable());
    rules.stormTime = 3;
    // Equal bounds leave nothing to chance, and such a blow is meant to kill at any health. With
    // hardly any radius to shelter in, only the order of the fallen remains open.
    rules.stormDamageFixed_Min = rules.stormDamageFixed_Max = 1e6f;
    rules.StormRadius = 0.1f;
    TestHero other(game, "Other", "Crusader", 30);
    const Heard<ShowDownSingle_Result> results(hero.client);
    begin("StormField", {&hero, &other});
    float part = 0.9f;
    for (const auto& each : {hero.team, other.team}) {
        Monster& unit = *battle().world().findMonster(each->Id());
        // exchange() hands out the old value and stores the new one: the hero, first in the list,
        // gets 0.9 of his health, the other 0.5.
        unit.setCurHp(unit.getMaxHp() * std::exchange(part, 0.5f));
    }
    for (Entity& each : battle().world().getEntities()) {
        Monster* const unit = each.asMonster();
        // A unit without a player is led by the server. With 1 health it is out of the contest for
        // the last place.
        if (unit && !battle().playerOf(unit->getUid())) unit->setCurHp(1);
    }
    // Two players and one rival make three results. The last to be told belongs to whoever stood
    // longest, so it has to be the hero's.
    ASSERT_TRUE(TestHero::play([&] { return results.all.size() == 3; }, 6));
    EXPECT_EQ(results.all.back().newInfo->teamId, hero.team->Id());
}

// The storm starts at 1 and the onlooker enters after 2, so he has missed the news given to those
// present. Entering has to tell him, and exactly once.
TEST_F(Showdowns, WhoBeginsToWatchLateHearsOfTheStorm) {
    changeable(*Data::ShowDownSingleTable()).stormTime = 1;
    begin("StormField", {&hero});
    TestHero::wait(2);
    TestHero late(game, "Late", "Crusader", 30);
    late.there().goTo("StormField", {}, uint64_t{1} << 40);
    // Set after goTo() and before he asks to enter, so that he comes in as one who watches and not
    // as a fighter.
    late.there().visit.watches = true;
    late.there().pushWaiting();
    const Heard<ShowDownSingle_StateNotify> news(late.client);
    late.ask(EnterBattleState());
    TestHero::wait(0.5f);
    ASSERT_EQ(news.all.size(), 1u);
    EXPECT_EQ(news.all[0].evt, ShowDownSingle_StateNotify::EventType::Storm);
}

// The player who loses his line has his place at once, and a letter with what it brings.
TEST_F(Showdowns, GoOnWhenTheDiskFailsAsSomebodyLosesHisLine) {
    TestHero leaver(game, "Leaver", "Crusader", 30);
    begin("BountyField", {&hero, &leaver});
    const LogCapture log;
    // The disk fails only from here on, so the battle has begun normally and just the leaving has
    // to cope with it.
    const BadDisk disk(game.server);
    leaver.client.Disconnect(DisconnectType::Graceful);
    EXPECT_TRUE(TestHero::play([&] { return battle().players().size() == 1; }, 3));
}

// Both are in one party and yet rivals here. News of the friend may still name the field, but must
// carry no battle id.
TEST_F(Showdowns, ForABountyTellNobodyHowHisFriendsAre) {
    TestHero other(game, "Other", "Crusader", 30);
    joinParty(other.there(), hero.there());
    begin("BountyField", {&hero, &other});
    const Heard<PartyMemberStateNotify> heard(hero.client);
    // Health and place both change, to give the server every occasion to send news. If none comes,
    // the loop below has nothing to check, which is fine as well.
    other.there().unit()->setCurHp(1);
    other.there().unit()->setPos(hero.there().unit()->getPos());
    TestHero::wait(3);
    for (const PartyMemberStateNotify& each : heard.all) {
        EXPECT_EQ(each.state->fieldId, "BountyField");
        EXPECT_EQ(each.state->battleStateId, 0u) << "their clients would show his health";
    }
}

// Else a player whose pet has struck the last blow has killed nobody.
TEST_F(Showdowns, PetsFightForTheirOwners) {
    TestHero other(game, "Other", "Crusader", 30);
    hero.bringPet("Fox");
    begin("StormField", {&hero, &other});
    Monster* const pet = battle().world().findMyPet(hero.team->Id());
    ASSERT_TRUE(pet);
    const Heard<ShowDownSingle_Result> places(hero.client);
    // The pet first deals 10, then strikes the last blow. Both have to be booked under its owner's
    // team: the kill, and exactly 10 of damage, so slay() itself adds none.
    battle().course->hit(*pet, *other.there().unit(), 10);
    slay(*other.there().unit(), *pet);
    ASSERT_FALSE(places.all.empty());
    EXPECT_EQ(places.all[0].killerId, hero.team->Id());
    const auto his = places.all[0].param->FindMember(hero.team->Id());
    EXPECT_EQ(his->killCount, 1);
    EXPECT_EQ(his->damageToOthers, 10);
}

// Friends wait on their way until all ranks are final, and then raise their own.
TEST_F(Showdowns, NobodyRisesAfterTheSeason) {
    // Moves the clock to a phase, wins a battle there and returns the rating it brought. Steps of
    // 60 seconds end within the first minute of the phase, unless it already runs, in which case
    // only since is skipped.
    const auto ratingIn = [&](ShowDownSingleSeasonPhase phase, uint32_t since) {
        while (ShowDownSeason::now().phase != phase) skipSeconds(60);
        skipSeconds(since);
        begin("StormField", {&hero});
        ShowDownSingleTeamSchema& record = hero.theirs().showDownSingle;
        // Emptied before each win, or the rating from an earlier call would hide that this one
        // brought nothing.
        record = {};
        battle().course->end(battle().course->sideOf(hero.team->Id()));
        return record.GetRating(TimeUtil::getGameWeek());
    };
    EXPECT_GT(ratingIn(ShowDownSingleSeasonPhase::InBattle, 0), 0);
    EXPECT_GT(ratingIn(ShowDownSingleSeasonPhase::OffSeason, 0), 0) << "he has set out in its last minute";
    // The call before has left the clock in the off-season, so these 180 seconds are added to a
    // time already past its start.
    EXPECT_EQ(ratingIn(ShowDownSingleSeasonPhase::OffSeason, 180), 0);
}

// A program wins against those whom the server leads, all day long.
TEST_F(Showdowns, NobodyRisesWithoutEndAlone) {
    const auto rating = [&] { return hero.theirs().showDownSingle.GetRating(TimeUtil::getGameWeek()); };
    const auto endsSoon = [] { return TimeUtil::getGameHour() == 23; }; // the day, or the season
    // Goes on by whole hours until the season runs and the hour is not the last of the day. Six
    // battles then fit in before a new day could begin the count again.
    while (ShowDownSeason::now().phase != ShowDownSingleSeasonPhase::InBattle || endsSoon())
        skipSeconds(3600);
    TestHero beginner(game, "Beginner", "Crusader"); // of whom he has any number
    std::vector<int32_t> ratings;
    for (int i = 0; i < 6; ++i) {
        begin("StormField", {&hero, &beginner});
        battle().course->end(battle().course->sideOf(hero.team->Id()));
        ratings.push_back(rating());
    }
    // ratings[4] stands after the fifth win and ratings[5] after the sixth: the fifth still raises
    // him, the sixth no longer does.
    EXPECT_GT(ratings[4], ratings[3]);
    EXPECT_EQ(ratings[5], ratings[4]);
}

} // namespace
} // namespace game
