/*
 * Fights whole battles with the sample data and checks both that they run right and that the game
 * is balanced. Most tests build a hero, let Fight play by itself up to a limit of seconds, and
 * judge the end, the log lines or what onFrame adds up on the way. Where only time or damage
 * matters, onFrame heals the hero each frame, so that his defeat does not cut the measurement
 * short. The limits on time, losses and victories are wide bands around what the data gives now,
 * so a change of the data tables can fail a test here without any change of code. The last tests
 * play an Adventure and read what it tells.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <ranges>

#include "battle/monsters/Monster.h"
#include "battle/simulation/BattleSimulation.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "core/random/MersenneTwister.h"
#include "core/text/Format.h"
#include "data/characters/ChrTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/field/spawns/SpawnInfoData.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/items/ItemSlotType.h"
#include "data/items/ItemTable.h"
#include "data/modes/InfTowerSpawnInfoTable.h"
#include "data/modes/InfTowerTable.h"
#include "data/quests/ContentsUnlockTable.h"
#include "data/skills/ShortcutSlotIdx.h"
#include "data/skills/SkillTable.h"
#include "data/store/StoreTable.h"
#include "records/team/TeamGenerator.h"
#include "records/team/items/ItemSchema.h"
#include "server/battle/BattleRules.h"
#include "state/TeamRows.h"
#include "state/skills/SkillLearning.h"
#include "tests/support/Changeable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tools/Battle/Adventure.h"
#include "tools/Battle/Fight.h"

namespace game {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

// Takes the team and the materials, but not the items that were generated with it. usualHero() is
// the one who wears them.
std::unique_ptr<TeamInfo> newHero(int32_t level = 5, const char* race = "DarkWizard") {
    auto initial = TeamGenerator::generateInitialTeam(1, "Hero", RaceType(race), level);
    TeamRows rows;
    rows.team = initial.team;
    rows.materials = initial.materials;
    auto team = std::make_unique<TeamInfo>(std::move(rows));
    team->skillInfo = initial.skillInfo;
    return team;
}

// What the points of its level allow, some of each skill. It uses them by itself.
void learnSkills(TeamInfo& team) {
    team.team.gold = 1'000'000;
    int32_t slot = static_cast<int32_t>(ShortcutSlotIdx::SkillSlot_1_StartIdx);
    // Each round raises a skill by one at most, so the points are spread over all of them and not
    // spent on the first.
    for (int32_t level = 1; level <= 5; ++level) {
        for (const SkillData* const skill : Data::SkillTable()->GetSkills(team.raceType())) {
            if (!SkillLearning::isPossible(team, skill->skillType)) continue;
            SkillLearning::learn(team, skill->skillType);
            // Only the first round gives out slots, otherwise a skill would get a new one each
            // time it is raised.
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
        // One of the seeds 4 to 11 with another end is enough.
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
    // The hero has the id of his team, here 1, as uid in the world.
    Monster& hero = *fight.world().findMonster(1);
    hero.setCurHp(1000);
    EXPECT_TRUE(fight.use(potion));
    // The second one is refused as the first has just been used, and the count below shows that it
    // was not spent.
    EXPECT_FALSE(fight.use(potion));
    fight.run(1.5f);
    // The potion gives 2000 in these 1.5 seconds, from 1000 to 3000. It is still cooling down
    // after them.
    EXPECT_NEAR(hero.getCurHp(), 3000, 1);
    EXPECT_FALSE(fight.use(potion));
    EXPECT_EQ(team->inventory.countMaterial(potion.GetIdNum()), potions - 1);
}

// In what one of that level usually has.
std::unique_ptr<TeamInfo> usualHero(int32_t level, const char* race, uint64_t id = 1) {
    auto initial = TeamGenerator::generateInitialTeam(id, "Hero", RaceType(race), level);
    for (const auto& item : initial.items) {
        const std::string name = item->data()->strId;
        // From level 18 on the weapon is a fine one, from 21 on everything is. WornBow_C loses its
        // first four letters and becomes FineBow_C.
        const bool isFine = level > 20 || (level > 17 && item->data()->slot == ItemSlotType::Equip_Weapon);
        if (isFine)
            item->type = static_cast<int32_t>(
                EnumUtil<ItemType>::Parse("Fine" + name.substr(4), false)); // in place of "Worn"
        // Rounded down: +1 at level 5, +4 at 18 and +7 at 30.
        item->strengthen = static_cast<uint8_t>(level / 4);
    }
    TeamRows rows;
    rows.team = initial.team;
    rows.items = initial.items;
    auto team = std::make_unique<TeamInfo>(std::move(rows));
    team->skillInfo = initial.skillInfo;
    learnSkills(*team);
    return team;
}

// What a dungeon costs the three classes on average, each alone and without stepping aside once.
struct Visit {
    float seconds = 0;
    float lost = 0; // of his health, so 2 for all of it twice
    float most = 0; // he can lose, with a potion each ten seconds, when he comes back from a defeat
};
Visit visit(const FieldData& field, int32_t level, int32_t monsterLevel) {
    Visit all;
    for (const char* const race : {"Crusader", "ShadowArrow", "DarkWizard"}) {
        const auto team = usualHero(level, race);
        Fight fight(
            field, *team, 1, [](const std::string&) {}, monsterLevel);
        Monster& hero = *fight.world().findMonster(1);
        // Each class adds a third of its numbers, so the sums are averages once all three have
        // fought.
        fight.onFrame = [&](float frame, int64_t) {
            all.seconds += frame / 3;
            all.lost += (1 - hero.getCurHpRatio()) / 3;
            // Healed to the full each frame, he starts the next one with nothing missing. What is
            // missing then is the damage of that frame alone, and it can add up to more than one
            // life.
            hero.setCurHp(hero.getMaxHp());
        };
        const float before = all.seconds;
        // The result is not needed: a class that fights for all 300 seconds adds 100 to the
        // average by itself, which is over the 90 that the test allows.
        fight.run(300);
        const float potion = level < 15 ? 2000 : 5000;
        // The difference times 3 undoes the division above and gives the seconds of this class
        // alone. At level 10, with 4000 health and a fight of 60 seconds, that is 0.5 + 6 potions
        // * 2000 / 4000 = 3.5 times his health.
        all.most += (0.5f + (all.seconds - before) * 3 / 10 * potion / hero.getMaxHp()) / 3;
    }
    return all;
}

// For those who have just come into it. Whoever adds a dungeon or changes its monsters reads here which is a
// wall and which one a walk: SpawnInfoTable.csv has their health and attack.
TEST(SampleFight, NoDungeonIsAWallOrAWalk) {
    const SampleData data;
    using enum BattleType;
    const std::array kinds{
        NormalDungeon, ExpDungeon,   DailyDungeon,         BossDungeon,         ChaosDungeon,
        DatingDungeon, QuestDungeon, QuestDungeon_Defense, QuestDungeon_Escort, QuestDungeon_SingleBoss};
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        if (std::ranges::count(kinds, field->type) == 0) continue;
        const ContentsUnlockData* const opens = Data::ContentsUnlockTable()->Get(field->GetContentType());
        // The hero has the level that opens the content, or 1 if nothing does, but no less than
        // the highest among the spawns with a teamFlag other than 0.
        int32_t level = opens ? opens->getParamInt(UnlockParamType::Level) : 1;
        for (const auto& point : field->spawns) {
            if (point->teamFlag != 0) level = std::max(level, point->spawnInfoData()->level);
        }
        const auto* const room = dynamic_cast<const BossDungeonData*>(field);
        // Other fields are visited once, boss rooms once for each of their limit levels. The first
        // visit still uses the level found above, and the later ones set the monsters three levels
        // over the hero.
        for (std::size_t i = 0; i < (room ? room->limitLevels->size() : 1); ++i) {
            const int32_t needed = i > 0 ? room->limitLevels->at(i) : level;
            const auto [seconds, lost, most] = visit(*field, needed, i > 0 ? needed + 3 : 0);
            // Fights against a boss have to last longer than 20 seconds, the others only longer
            // than 4. ExpDungeon counts among the others even with a boss.
            const bool isForBoss = field->getBoss() && field->type != ExpDungeon;
            const std::string where = format("{0} at level {1}: {2} s, loses {3} times his health of {4}",
                                             field->id.get(), needed, seconds, lost, most);
            // Both sides are in lives: he must lose less than half a life and his potions make up
            // for.
            EXPECT_LT(lost, most) << "a wall: " << where;
            EXPECT_LT(seconds, 90) << "a wall: " << where;
            EXPECT_GT(seconds, isForBoss ? 20 : 4) << "a walk: " << where;
            EXPECT_GT(lost, 0.1f) << "a walk: " << where;
        }
    }
}

// The floors that he wins, without potions.
int32_t climb(TeamInfo& team) {
    const FieldData& tower = *Data::FieldTable()->infTowers[0];
    // Ends with the first floor that is lost. Past the last floor there is no row, which counts as
    // lost too, so the loop ends there at the latest and the result is the number of floors.
    for (int32_t floor = 1;; ++floor) {
        const InfTowerData* const row = Data::InfTowerTable()->Get(floor);
        Fight fight(tower, team, floor, [](const std::string&) {});
        // What the field itself holds has to be beaten before the first wave comes. The row is
        // tested first, so no fight runs for a floor that does not exist.
        bool wins = row && fight.run(180);
        for (std::size_t i = 0; wins && i < row->waves.size(); ++i) {
            // Begins anew with each wave. Within a wave it moves on by 1.5 for each monster, also
            // from one group to the next, so that they stand in a row: three of them at 0, 1.5 and
            // 3 from the spawn.
            PosRot place{tower.spawns[0]->pos->ToVector3(), 0};
            for (const InfTowerSpawn& each : row->waves[i].spawns) {
                const auto* const group = Data::LoadedTable<InfTowerSpawnInfoTable>().Get(each.group);
                for (int32_t j = 0; j < each.count; ++j, place.pos.x += 1.5f)
                    fight.rules().addMonster(group->infos[0], each.level, place);
            }
            // The next wave is added only when this one is beaten, and by the same hero in the
            // same fight, with whatever health he has left.
            wins = fight.run(180);
        }
        if (!wins) return floor - 1;
    }
}

// Otherwise all would win its last floor, and the first of all characters lead the ranking.
TEST(SampleFight, TheTowerTellsWhoIsStronger) {
    const SampleData data;
    float before = 0;
    for (const int32_t level : {12, 24, 30}) {
        float floors = 0;
        for (const char* const race : {"Crusader", "ShadowArrow", "DarkWizard"})
            floors += static_cast<float>(climb(*usualHero(level, race))) / 3;
        // On average each level has to climb more than one floor higher than the one before it,
        // and the first more than one at all.
        EXPECT_GT(floors, before + 1) << level;
        before = floors;
    }
    EXPECT_LT(before, Data::InfTowerTable()->GetAll().size() - 3) << "there is more for the best";
}

// Three of a guild could beat him before the others are there.
TEST(SampleFight, AGuildsRaidTakesItsTime) {
    const SampleData data;
    for (const int32_t level : {10, 30}) {
        // The three need ids of their own, as these tell them apart in the world.
        const auto one = usualHero(level, "Crusader"), second = usualHero(level, "ShadowArrow", 2),
                   third = usualHero(level, "DarkWizard", 3);
        Fight fight(*Data::FieldTable()->Get("GuildLair"), *one, 1, [](const std::string&) {});
        fight.join(*second);
        fight.join(*third);
        Monster& first = *fight.world().findMonster(1);
        float seconds = 0;
        fight.onFrame = [&](float frame, int64_t) {
            seconds += frame;
            // Only the first of the three is healed. The others fight with the health they have.
            first.setCurHp(first.getMaxHp()); // who falls gets up and goes on
        };
        EXPECT_TRUE(fight.run(300)) << level;
        EXPECT_GT(seconds, 30) << level;
    }
}

// With too little attack the arrows of goblins would do nothing to anybody.
TEST(SampleFight, NoMonsterOfTheOpenFieldsIsHarmless) {
    const SampleData data;
    for (const char* const field : {"WolfMeadow", "GoblinCamp", "OgreDen"}) {
        TeamInfo team(rowsOf(TeamGenerator::generateInitialTeam(1, "Hero", RaceType("Crusader"), 5)));
        int blows = 0;
        Fight fight(*Data::FieldTable()->Get(field), team, 1, [&](const std::string& line) {
            // Each line with a blow on the hero adds one, whatever its damage.
            blows += line.find("on Hero, ") != std::string::npos;
            EXPECT_THAT(line, Not(HasSubstr("on Hero, 0 damage"))) << field;
        });
        fight.run(30);
        // Without any blow the check of the lines would have passed for nothing.
        EXPECT_GT(blows, 0) << field;
    }
}

// Left to himself he uses all of them. Archers who leap too far back would be longer on their way to the
// enemy than with their bow.
TEST(SampleFight, SkillsKeepNoHeroFromHisFight) {
    const SampleData data;
    using enum BattleType;
    // Adds up the time over three seeds for each daily and boss dungeon, so that a single lucky
    // fight does not decide the comparison.
    const auto secondsFor = [](TeamInfo& team) { // all bosses, with good luck and bad
        float seconds = 0;
        for (const FieldData* const field : Data::FieldTable()->GetAll()) {
            if (field->type != DailyDungeon && field->type != BossDungeon) continue;
            for (const int32_t seed : {1, 2, 3}) {
                Fight fight(*field, team, seed, [](const std::string&) {});
                Monster& hero = *fight.world().findMonster(1);
                fight.onFrame = [&](float frame, int64_t) {
                    seconds += frame;
                    // He cannot be worn down, so that each fight can be won and the sum holds the
                    // time of whole victories.
                    hero.setCurHp(hero.getMaxHp());
                };
                EXPECT_TRUE(fight.run(300)) << field->id.get();
            }
        }
        return seconds;
    };
    for (const char* const race : {"Crusader", "ShadowArrow", "DarkWizard"}) {
        // Both are alike but for the skills, so the difference in time comes from these.
        const auto newcomer = newHero(18, race), learned = newHero(18, race);
        learnSkills(*learned);
        // The skills may cost up to a tenth more time: if the newcomer needs 400 seconds, the
        // other has to stay below 440.
        EXPECT_LT(secondsFor(*learned), 1.1f * secondsFor(*newcomer)) << race;
    }
}

// Whether the first of them wins a duel.
bool wins(const RaceType& race, const RaceType& other, int32_t level, int32_t seed) {
    const auto duellist = [level](uint64_t id, const RaceType& its) {
        auto team = usualHero(level, its.ToString().c_str(), id);
        // Potions would lengthen the duel and hide which class is stronger.
        team->options.useHpPotionRate = 0;
        return team;
    };
    const auto one = duellist(1, race), rival = duellist(2, other);
    Fight fight(*Data::FieldTable()->Get("DuelRing"), *one, seed, [](const std::string&) {});
    fight.join(*rival);
    Monster &left = *fight.world().findMonster(1), &right = *fight.world().findMonster(2);
    // They start 8 apart on the same line, so neither has the shorter way.
    left.setPos({16, 0, 13});
    right.setPos({24, 0, 13});
    // Puts the rival on another team than the first one. Otherwise both who joined this fight
    // could count as allies.
    right.teamFlag = MonsterTeamFlagType::Blue;
    return fight.run(60);
}

// The first of two equal crusaders to be within reach stuns the other.
TEST(SampleFight, TheOlderOfTwoEqualsWinsNoMoreOften) {
    const SampleData data;
    const RaceType race("Crusader");
    for (const int32_t level : {3, 30}) {
        constexpr int32_t fights = 60;
        int32_t won = 0;
        // The seed is all that differs between the fights of a level. With 60 of them the first
        // has to win 21 to 39.
        for (int32_t seed = 1; seed <= fights; ++seed) won += wins(race, race, level, seed);
        EXPECT_GT(won, fights / 3) << level;
        EXPECT_LT(won, fights * 2 / 3) << level;
    }
}

// Archers could win all their duels with wizards, or with crusaders once they leap away at each blow.
TEST(SampleFight, NoClassIsHopelessAgainstAnother) {
    const SampleData data;
    const auto& classes = Data::ChrTable()->heroDatas;
    for (std::size_t i = 0; i < classes.size(); ++i) {
        // Starts behind i, so each pair is tried once and no class meets itself.
        for (std::size_t j = i + 1; j < classes.size(); ++j) {
            // Low and high levels are counted apart, so that a class that is hopeless early cannot
            // make up for it later. Each group has 4 levels with 16 seeds, or 64 duels, of which
            // 22 to 41 have to be won.
            for (const auto& levels : {std::array{5, 8, 12, 16}, {21, 24, 27, 30}}) {
                int won = 0, all = 0;
                for (const int32_t level : levels) {
                    for (int32_t seed = 1; seed <= 16; ++seed, ++all)
                        won += wins(classes[i], classes[j], level, seed);
                }
                const std::string who = format("{0} against {1} from level {2} on", classes[i].ToString(),
                                               classes[j].ToString(), levels[0]);
                EXPECT_GT(won, all / 3) << who;
                EXPECT_LT(won, all * 2 / 3) << who;
            }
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
        // The fight moves on only in every twentieth round, 20 times in all, so the snapshots come
        // from different moments of it.
        if (round % 20 == 0) fight.run(0.5f);
        // A new client each round keeps the damage of one round out of the next.
        BattleSimulation client(nullptr, field);
        for (Entity& entity : fight.world().getEntities()) {
            std::vector<uint8_t> bytes = Entity::Write(entity);
            // Three random bytes are overwritten. The rest stays as it was, so that many snapshots
            // can still be read and get further than the first check.
            for (int i = 0; i < 3; ++i) {
                bytes[random.Next(0, static_cast<int32_t>(bytes.size()))] =
                    static_cast<uint8_t>(random.Next());
            }
            const auto read = Entity::Read(bytes, client.world());
            // Damaged bytes may give no entity at all, or one with a uid that is already taken in
            // this world.
            if (!read || client.world().findEntity(read->getUid())) continue;
            client.world().addEntity(read, 0, true);
            // Called only to have it computed from whatever numbers were read. The result does not
            // matter.
            if (const auto* monster = dynamic_cast<const Monster*>(read.get())) monster->getDespawnTime();
        }
        // Lets the client work with the entities for four steps, as reading them alone would not
        // use their numbers.
        for (int64_t frame = 1; frame < 5; ++frame) client.advance(0.1f, frame * 1'000'000);
    }
}

std::vector<std::string> story(int32_t seed) {
    std::vector<std::string> lines;
    // play() calls the function for each line before it returns, so the reference to the local
    // list holds long enough.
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
        // Each text has to be part of some line. Their order is not checked, in spite of the
        // groups above.
        EXPECT_THAT(lines, Contains(HasSubstr(what)));
    }
    // A second story from the same seed has to match line by line, and one from another seed must
    // differ.
    EXPECT_EQ(story(1), lines);
    EXPECT_NE(story(2), lines);
}

TEST(Adventure, TriesTheFieldsOfAnotherGame) {
    const SampleData data;
    auto& races = changeable(*Data::ChrTable());
    races.Remove(RaceType("Crusader"));
    // Has the table do its work after loading once more, now without the Crusader.
    races.OnPostLoadData(false);
    changeable(*Data::StoreTable()).Remove("DailyPotion");
    std::vector<std::string> lines;
    const auto say = [&](const std::string& line) { lines.push_back(line); };
    // Here play() gets the names of the fields to try, and with a class and an item missing it
    // still has to succeed.
    EXPECT_TRUE(Adventure(RaceType("DarkWizard"), 1, say).play({"WolfMeadow"}));
    EXPECT_THAT(lines, Contains(HasSubstr("Ally, level 5, enters WolfMeadow")));
}

} // namespace
} // namespace game
