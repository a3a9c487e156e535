/*
 * Checks how numbers, abilities and names of monsters and characters are written, and how their
 * grade is shown. Most cases compare returned strings; SetText and SetGrade work on scene objects
 * instead, which the tests create below the engine's canvas. How a value is written depends on its
 * ability type, so the tables of cases hold one example or more for each way.
 */
#include "client/texts/MonsterDescTool.h"

#include <gtest/gtest.h>

#include "client/ui/helpers/GUIHelper.h"
#include "data/abilities/MonsterAbilityType.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

using enum MonsterAbilityType;

struct MonsterDescToolTest : testing::Test {
    TestEngine engine;
    SampleData data;
    TestTexts texts;

    // Each call creates a new object, so two calls give two separate labels.
    Label& label() { return SceneObject::create("label", engine.canvas())->need<Label>(); }
};

TEST_F(MonsterDescToolTest, WritesAmounts) {
    // Whole points have no decimals and others have two. Rates begin with a space and follow the
    // same rule: 0.125 is 12.50%.
    const std::pair<Amount, const char*> cases[] = {
        {Amount::Point(1500), "1,500"},      {Amount::Point(2.5f), "2.50"},
        {Amount::Point(2e7f), "20,000,000"}, {Amount::Rate(0.15f), " 15%"},
        {Amount::Rate(0.125f), " 12.50%"},
    };
    for (const auto& [amount, text] : cases) EXPECT_EQ(MonsterDescTool::BuildAmount(amount), text);
    EXPECT_EQ(MonsterDescTool::BuildAmount({}), "");
}

TEST_F(MonsterDescToolTest, WritesEachAbilityInItsOwnWay) {
    // The same number reads differently by type: 0.5 is 0.50 as MaxHp but 0 as HpHeal. A value
    // kept as a factor loses its 1 first, so 1.2 gives 20%, unless it is an increase. Types
    // without a way of their own give an empty text.
    const std::tuple<MonsterAbilityType, float, bool, const char*> cases[] = {
        {MaxHp, 12000, true, "12,000"},
        {MaxHp, 0.5f, true, "0.50"},
        {HpHeal, 0.5f, true, "0"},
        {MoveSpeed, 3, false, "3.00"},
        {FireResist, 1.2f, false, "20%"}, // kept as a factor
        {FireResist, 1.2f, true, "100%"},
        {FireAttack, 1.5f, true, "150%"},
        {Race_Orc, 1.055f, false, "5.50%"},
        {ImmuneToAbnormalState, 0.1234f, false, "12.3%"},
        {ExpBonusPkFieldOnly, 0.5f, false, "50%"},
        {Class_Archer, 5, true, ""},
        {StateAccuracy_Stun, 5, true, ""},
        {None, 5, true, ""},
    };
    for (const auto& [type, value, isInc, text] : cases)
        EXPECT_EQ(MonsterDescTool::BuildAbilityValue(type, value, isInc), text) << toText(type);
}

TEST_F(MonsterDescToolTest, ShowsWhatAValueIsMadeOf) {
    Label &name = label(), &value = label();
    // Both labels are used again in each call, so the text is returned as a copy.
    const auto set = [&](const Amount& amount, float base, bool finalOnly) {
        MonsterDescTool::SetText(&name, &value, RaceType::None, MaxHp, amount, base, finalOnly);
        return value.text;
    };
    // The total is followed by the base and what was added: 150 is 100 + 50. This part is left out
    // if only the total is wanted or if nothing was added.
    EXPECT_EQ(set(Amount::Point(150), 100, false),
              "150<color=#ffffff><size=13>(100+<color=#33cc99>50</color>)");
    EXPECT_EQ(name.text, "Health");
    EXPECT_FALSE(value.wraps);
    EXPECT_EQ(set(Amount::Point(150), 100, true), "150");
    EXPECT_EQ(set(Amount::Point(100), 100, false), "100");
    EXPECT_EQ(set(Amount::Rate(0.3f), 0.1f, false),
              " 30%<color=#ffffff><size=13>( 10%+<color=#33cc99> 20%</color>)");
    // The overload for a plain float writes the limit of a resistance into the name and not into
    // the value.
    MonsterDescTool::SetText(&name, &value, RaceType::None, FireResist, 1.2f, false, true);
    EXPECT_TRUE(name.text.starts_with("Fire resistance (Max:")) << name.text;
    EXPECT_EQ(value.text, "20%");
}

TEST_F(MonsterDescToolTest, FindsNames) {
    texts.set("castlebattletowernames", "3", "North tower");
    EXPECT_EQ(MonsterDescTool::BuildName(RaceType::None), "");
    EXPECT_EQ(MonsterDescTool::BuildName("boss.Wolf"), "Wolf");
    // The part after tower_ is the key of the text. Without that beginning, or without a number
    // after it, the result is a message that holds the wrong name.
    EXPECT_EQ(MonsterDescTool::BuildCastleBattleTowerName("tower_3"), "North tower");
    for (const std::string wrong : {"tower_x", "tow"}) {
        EXPECT_EQ(MonsterDescTool::BuildCastleBattleTowerName(wrong),
                  "TowerIdMustStartsWith(tower_) " + wrong);
    }
    for (const auto& [type, name] : {std::pair(AllBase, "All basic abilities"),
                                     {ResistanceAll, "All resistances"},
                                     {ClassMainBase, "Strength"}})
        EXPECT_EQ(MonsterDescTool::BuildAbilityTypeName(RaceType("Crusader"), type), name);
    // With no handler for missing texts, a name that is not found comes back as its category and
    // key in lower case.
    LocalStringMgr::onMissing = nullptr;
    EXPECT_EQ(MonsterDescTool::BuildName("boss.Nobody"), "characternames@boss.nobody");
    EXPECT_TRUE(MonsterDescTool::BuildStateName(MonsterStateType{}, true).absent());
}

TEST_F(MonsterDescToolTest, LightsOneStar) {
    SceneObject* const stars = SceneObject::create("stars", engine.canvas());
    // There is no star 4, so SetGrade has to cope with gaps. Grades count from 0 and stars from 1:
    // grade 2 lights star 3.
    for (const char* name : {"1", "2", "3", "5"}) SceneObject::create(name, stars);
    MonsterDescTool::SetGrade(2, stars);
    for (const char* name : {"1", "2", "3", "5"})
        EXPECT_EQ(stars->find(name)->activeSelf(), std::string(name) == "3") << name;
}

} // namespace
} // namespace game
