/*
 * Checks what a MonsterState reports about itself, depending on which init gave it its source: an
 * item skill row, a skill with its operation, or a bare state type. From that source follow the
 * text category and key, the buff type number, the flags and the effect. One table compares these
 * answers for four states, the last of which has no source at all.
 */
#include "battle/states/MonsterState.h"

#include <gtest/gtest.h>

#include "core/assets/AssetPath.h"
#include "core/effects/EffectId.h"
#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "data/items/sets/ItemSkillTable.h"
#include "data/skills/SkillTable.h"
#include "data/skills/operations/SkillOperation.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

// What a window shows of a state, and the questions that its source answers.
TEST(MonsterState, SaysWhereItComesFrom) {
    const SampleData data;
    MonsterState potion, passive, flag, unknown;
    potion.init(1, Data::ItemSkillTable()->Get(1), 10);
    const auto courage = std::make_shared<SkillData>();
    courage->raceType = RaceType("Crusader");
    courage->skillType = 12;
    courage->triggerType = MonsterSkillTriggerType::OnBattleStarted;
    courage->oper0 = std::make_shared<SkillOperation>();
    passive.init(2, courage, courage->oper0.get(), -1, nullptr, 5);
    // With neither a skill nor an item behind it, the key is the name of the state type.
    flag.init(3, MonsterStateType::FlagHolder, false, {}, -1, nullptr);
    // A missing item row must still give usable answers: key "0", buff type 0 and an effect with
    // an empty path.
    unknown.init(4, nullptr, 10);

    const struct {
        const MonsterState& state;
        std::string category, key;
        int32_t buffType;
        bool good, isStatic, showsText;
        EffectId effect;
    } cases[] = {
        {potion, "itemskillnames", "1", 10, true, false, true, {EffectPath::createItemSkill(1), "0"}},
        {passive,
         "skillnames",
         courage->GetId(),
         -2,
         false,
         true,
         false,
         {EffectPath::createSkill(courage->raceType, 12, "0"), "state"}},
        {flag, "test", "FlagHolder", -3, false, true, true, EffectId::Null},
        {unknown, "itemskillnames", "0", 0, true, false, true, {EffectPath(), "0"}},
    };
    for (const auto& [state, category, key, buffType, good, isStatic, showsText, effect] : cases) {
        EXPECT_EQ(state.NameCategory(), category) << key;
        EXPECT_EQ(state.NameKey(), key);
        EXPECT_EQ(state.ItemSkillBuffType(), buffType) << key;
        EXPECT_EQ(state.IsGood(), good) << key;
        EXPECT_EQ(state.isStatic(), isStatic) << key;
        EXPECT_EQ(state.showBufText(), showsText) << key;
        EXPECT_EQ(state.effStateId(), effect) << key;
    }
    EXPECT_EQ(potion.Icon(), Data::ItemSkillTable()->Get(1)->icon);
    // The skill has no icon set, so the one of its race's character row steps in.
    EXPECT_EQ(passive.Icon(), Data::GetChrData(courage->raceType)->chricon()) << "for want of its own";
    EXPECT_EQ(passive.caster(), 5u);
}

} // namespace
} // namespace game
