#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <ranges>

#include "battle/monsters/Monster.h"
#include "battle/simulation/BattleSimulation.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "core/random/MersenneTwister.h"
#include "data/characters/ChrTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/items/ItemTable.h"
#include "data/skills/ShortcutSlotIdx.h"
#include "data/skills/SkillTable.h"
#include "data/store/StoreTable.h"
#include "records/team/TeamGenerator.h"
#include "state/TeamRows.h"
#include "state/skills/SkillLearning.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tools/Battle/Adventure.h"
#include "tools/Battle/Fight.h"

namespace game {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

std::unique_ptr<TeamInfo> newHero(int32_t level = 5, const char* race = "DarkWizard") {
    auto initial = TeamGenerator::generateInitialTeam(1, "Hero", RaceType(race), level);
    TeamRows rows;
    rows.team = initial.team;
    rows.materials = initial.materials;
    auto team = std::make_unique<TeamInfo>(std::move(rows));
    team->skillInfo = initial.skillInfo;
    return team;
}

// What the points of its level allow, some of each skill.
void learnAll(TeamInfo& team) {
    team.team.gold = 1'000'000;
    int32_t slot = static_cast<int32_t>(ShortcutSlotIdx::SkillSlot_1_StartIdx);
    for (int32_t level = 1; level <= 5; ++level) {
        for (const SkillData* const skill : Data::SkillTable()->GetSkills(team.raceType())) {
            if (!SkillLearning::isPossible(team, skill->skillType)) continue;
            SkillLearning::learn(team, skill->skillType);
            if (level == 1) team.addShortcutSlot(ShortcutSlotIdx{slot++}, skill->skillType, true);
        }
    }
}

// Has a fight come to its end. Gives all that is left in the world, as bytes.
std::vector<uint8_t> endOf(const char* field, int32_t seed) {
    const auto team = newHero();
    Fight fight(*Data::FieldTable()->Get(field), *team, seed, [](const std::string&) {});
    fight.run(120);
    std::vector<uint8_t> world;
    for (Entity& entity : fight.world().getEntities()) {
        const auto bytes = Entity::Write(entity);
        world.insert(world.end(), bytes.begin(), bytes.end());
    }
    return world;
}

TEST(SampleFight, EndsTheSameForTheSameSeed) {
    const SampleData data;
    for (const char* const field : {"WolfMeadow", "GoblinCamp"}) {
        const std::vector<uint8_t> first = endOf(field, 3);
        EXPECT_EQ(first, endOf(field, 3)) << field;
        const auto differs = [&](int32_t seed) { return endOf(field, seed) != first; };
        // Many heroes die alike.
        EXPECT_TRUE(std::ranges::any_of(std::views::iota(4, 12), differs)) << field;
    }
}

TEST(SampleFight, APotionHealsAndCoolsDown) {
    const SampleData data;
    const auto team = newHero();
    const ItemData& potion = *Data::ItemTable()->Get(EnumUtil<ItemType>::Parse("SmallHealingPotion", false));
    const int32_t potions = team->inventory.countMaterial(potion.GetIdNum());
    team->options.useHpPotionRate = 0; // only when it is told to
    Fight fight(*Data::FieldTable()->Get("OgreDen"), *team, 1, [](const std::string&) {});
    Monster& hero = *fight.world().findMonster(1);
    hero.setCurHp(1000);
    EXPECT_TRUE(fight.use(potion));
    EXPECT_FALSE(fight.use(potion));
    fight.run(1.5f);
    EXPECT_NEAR(hero.getCurHp(), 3000, 1);
    EXPECT_FALSE(fight.use(potion));
    EXPECT_EQ(team->inventory.countMaterial(potion.GetIdNum()), potions - 1);
}

// Not only for beginners: the hero has their equipment, but level 18.
TEST(SampleFight, EachBossStrikesBeforeItFalls) {
    const SampleData data;
    using enum BattleType;
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        const bool isForBoss = std::ranges::count(std::array{DailyDungeon, BossDungeon}, field->type) > 0;
        if (!isForBoss) continue;
        const auto team = newHero(18);
        Fight fight(*field, *team, 1, [](const std::string&) {});
        const Monster& hero = *fight.world().findMonster(1);
        bool wasHit = false;
        fight.onFrame = [&](float, int64_t) { wasHit |= hero.getCurHpRatio() < 1; };
        EXPECT_TRUE(fight.run(60)) << field->id.get();
        EXPECT_TRUE(wasHit) << field->id.get();
    }
}

// Goblins of the camp had so little attack that their arrows did nothing to anybody.
TEST(SampleFight, NoMonsterOfTheOpenFieldsIsHarmless) {
    const SampleData data;
    for (const char* const field : {"WolfMeadow", "GoblinCamp", "OgreDen"}) {
        TeamInfo team(rowsOf(TeamGenerator::generateInitialTeam(1, "Hero", RaceType("Crusader"), 5)));
        int blows = 0;
        Fight fight(*Data::FieldTable()->Get(field), team, 1, [&](const std::string& line) {
            blows += line.find("on Hero, ") != std::string::npos;
            EXPECT_THAT(line, Not(HasSubstr("on Hero, 0 damage"))) << field;
        });
        fight.run(30);
        EXPECT_GT(blows, 0) << field;
    }
}

// Left to himself he uses all of them. Archers leapt so far back that they were longer on their way to the
// enemy than with their bow.
TEST(SampleFight, SkillsKeepNoHeroFromHisFight) {
    const SampleData data;
    using enum BattleType;
    const auto secondsFor = [](TeamInfo& team) { // all bosses, with good luck and bad
        float seconds = 0;
        for (const FieldData* const field : Data::FieldTable()->GetAll()) {
            if (field->type != DailyDungeon && field->type != BossDungeon) continue;
            for (const int32_t seed : {1, 2, 3, 4, 5}) {
                Fight fight(*field, team, seed, [](const std::string&) {});
                fight.onFrame = [&](float frame, int64_t) { seconds += frame; };
                EXPECT_TRUE(fight.run(60)) << field->id.get();
            }
        }
        return seconds;
    };
    for (const char* const race : {"Crusader", "ShadowArrow", "DarkWizard"}) {
        const auto newcomer = newHero(18, race), learned = newHero(18, race);
        learnAll(*learned);
        EXPECT_LT(secondsFor(*learned), 1.28f * secondsFor(*newcomer)) << race;
    }
}

// Archers won all their duels with wizards, at all levels up to 16.
TEST(SampleFight, NoClassIsHopelessAgainstAnother) {
    const SampleData data;
    const auto duellist = [](uint64_t id, const RaceType& race, int32_t level) {
        auto team = std::make_unique<TeamInfo>(
            rowsOf(TeamGenerator::generateInitialTeam(id, race.ToString(), race, level)));
        learnAll(*team);
        team->options.useHpPotionRate = 0;
        return team;
    };
    const auto wins = [&](const RaceType& race, const RaceType& other, int32_t level, int32_t seed) {
        const auto one = duellist(1, race, level), rival = duellist(2, other, level);
        Fight fight(*Data::FieldTable()->Get("DuelRing"), *one, seed, [](const std::string&) {});
        fight.join(*rival);
        Monster &left = *fight.world().findMonster(1), &right = *fight.world().findMonster(2);
        left.setPos({16, 0, 13});
        right.setPos({24, 0, 13});
        right.teamFlag = MonsterTeamFlagType::Blue;
        return fight.run(60);
    };
    const auto& classes = Data::ChrTable()->heroDatas;
    for (std::size_t i = 0; i < classes.size(); ++i) {
        for (std::size_t j = i + 1; j < classes.size(); ++j) {
            int won = 0, all = 0;
            for (const int32_t level : {5, 8, 12, 16}) {
                for (int32_t seed = 1; seed <= 8; ++seed, ++all)
                    won += wins(classes[i], classes[j], level, seed);
            }
            EXPECT_GT(won, all / 8) << classes[i].ToString() << " against " << classes[j].ToString();
            EXPECT_LT(won, all * 7 / 8) << classes[i].ToString() << " against " << classes[j].ToString();
        }
    }
}

// The numbers of a damaged one are anything, and the battle goes on with them.
TEST(SampleFight, DamagedSnapshotsDoNoHarm) {
    const SampleData data;
    const auto team = newHero();
    const FieldData& field = *Data::FieldTable()->Get("WolfMeadow");
    Fight fight(field, *team, 1, [](const std::string&) {});
    const LogCapture log;
    MersenneTwister random(7);
    for (int round = 0; round < 400; ++round) {
        if (round % 20 == 0) fight.run(0.5f);
        BattleSimulation client(nullptr, field);
        for (Entity& entity : fight.world().getEntities()) {
            std::vector<uint8_t> bytes = Entity::Write(entity);
            for (int i = 0; i < 3; ++i) {
                bytes[random.Next(0, static_cast<int32_t>(bytes.size()))] =
                    static_cast<uint8_t>(random.Next());
            }
            const auto read = Entity::Read(bytes, client.world());
            if (!read || client.world().findEntity(read->getUid())) continue;
            client.world().addEntity(read, 0, true);
            if (const auto* monster = dynamic_cast<const Monster*>(read.get())) monster->getDespawnTime();
        }
        for (int64_t frame = 1; frame < 5; ++frame) client.advance(0.1f, frame * 1'000'000);
    }
}

std::vector<std::string> story(int32_t seed) {
    std::vector<std::string> lines;
    Adventure(RaceType("ShadowArrow"), seed, [&](const std::string& line) { lines.push_back(line); }).play();
    return lines;
}

TEST(Adventure, TellsOfAllThatTheSampleGameHas) {
    const SampleData data;
    const std::vector<std::string> lines = story(1);
    for (const char* const what :
         {// before the battles
          "The calendar's first day", "Quest 1 is done", "buys the DailyPotion",
          "There is no more DailyPotion", "is at +5: MaxHp 9%", "gives the WornBow_C an option",
          "is the model items/wornbow", "An Owl comes along: MagicalAttack 50",
          "A Pony carries what is needed: MaxHp 200",
          // in them
          "Hero rides on a Pony", "comes to help", "+ 1 WolfPelt", "Push over 3 m", "Pull over",
          "BackDash over", "summons Wolf", "uses explosion on", "Taunt", "Berserker: PhysicalAttack 30%",
          "AttackSpeed 20%", "uses bristles on", "uses lastrite on", "uses shove on", "uses a WolfStew",
          "Owl 1 uses comfort on Hero", "Ogre 1 dies",
          // and after them
          "Quest 2 is done", "Quest 3, Village.Farmer: 1 of 1", "Quest 101 is done",
          "Achievement 1, KillMonsterAny 10", "DailyMission 101, KillMonsterAny 12", "Battle pass: reward 1",
          "Collection 4 is complete: MaxHp 200", "Stone 1000003 is complete"}) {
        EXPECT_THAT(lines, Contains(HasSubstr(what)));
    }
    EXPECT_EQ(story(1), lines);
    EXPECT_NE(story(2), lines);
}

TEST(Adventure, TriesTheFieldsOfAnotherGame) {
    const SampleData data;
    auto& races = const_cast<ChrTable&>(*Data::ChrTable());
    races.Remove(RaceType("Crusader"));
    races.OnPostLoadData(false);
    const_cast<StoreTable&>(*Data::StoreTable()).Remove("DailyPotion");
    std::vector<std::string> lines;
    const auto say = [&](const std::string& line) { lines.push_back(line); };
    EXPECT_TRUE(Adventure(RaceType("DarkWizard"), 1, say).play({"WolfMeadow"}));
    EXPECT_THAT(lines, Contains(HasSubstr("Ally, level 5, enters WolfMeadow")));
}

} // namespace
} // namespace game
