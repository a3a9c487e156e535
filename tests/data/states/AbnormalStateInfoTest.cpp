/*
 * Checks what becomes of a state's skill and operation when the state is packed and read again.
 * The skill table is registered and filled first, because the receiving side resolves the skill
 * there. Three states are sent: one whose skill has an operation, one whose skill has none, and
 * one whose skill the table does not know.
 */
#include "data/states/AbnormalStateInfo.h"

#include "battle/states/MonsterShield.h"
#include "data/skills/SkillTable.h"
#include "data/skills/operations/SkillOperation.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

// Its skill travels by id and level, and is looked up where it arrives.
TEST(AbnormalStateInfo, FindsItsSkillAgain) {
    TestRegistry registry;
    auto slash = std::make_unique<SkillData>();
    slash->SetId("Knight.3");
    slash->operSelf = std::make_shared<SkillOperation>();
    auto idle = std::make_unique<SkillData>();
    idle->SetId("Knight.4");
    auto& skills = registry.addTable<SkillTable>();
    skills.Add(std::move(slash));
    skills.Add(std::move(idle));
    skills.OnPostLoadData(true);

    AbnormalStateInfo state;
    state.caster = 7;
    state.shield = std::make_shared<MonsterShield>();
    state.skillData = SkillData::hold(skills.GetSkillByLevel("Knight.3", 5));
    // A raw pointer into the operation that the skill owns, so it can only match after the trip if
    // the receiver takes it from the same skill again.
    state.skillOperation = state.skillData->operSelf.get();
    const auto received = roundTrip(state);
    EXPECT_EQ(received->skillData, state.skillData);
    EXPECT_EQ(received->skillOperation, state.skillOperation);

    state.skillData = SkillData::hold(skills.GetSkillByLevel("Knight.4", 5));
    EXPECT_EQ(roundTrip(state)->skillOperation, &SkillOperation::Null) << "it has no operation here";

    // Monk.3 is not in the table, so the skill arrives as null while the operation points to the
    // shared Null object. Caster and shield still arrive.
    SkillData unknown;
    unknown.SetId("Monk.3");
    state.skillData = SkillData::hold(&unknown);
    const std::vector<uint8_t> bytes = SynchronizerMem::Save(state);
    SynchronizerMem s(bytes);
    AbnormalStateInfo lost;
    lost.sync(s);
    EXPECT_EQ(lost.caster, 7u);
    EXPECT_NE(lost.shield, nullptr);
    EXPECT_EQ(lost.skillData, nullptr);
    EXPECT_EQ(lost.skillOperation, &SkillOperation::Null);
}

} // namespace
} // namespace game
