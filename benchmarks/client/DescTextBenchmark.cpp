/*
 * Times three makers of text: numbers with commas, a skill description with placeholders, and the
 * titles and messages of mails. The inputs are built before the loops, so only the formatting
 * counts.
 */
#include <benchmark/benchmark.h>

#include "battle/abilities/MonsterAbilityContext.h"
#include "benchmarks/support/Texts.h"
#include "client/assets/text/WithComma.h"
#include "client/social/MailDescTool.h"
#include "client/texts/SkillDescTool.h"
#include "data/skills/SkillData.h"
#include "data/skills/operations/SkillOperation.h"
#include "records/mail/MailSchema.h"
#include "tests/support/SampleData.h"

// What lists of things are full of.
namespace game {
namespace {

void BM_NumberWithCommas(benchmark::State& state) {
    // Goes up by one in each pass, so that no two calls get the same number.
    int64_t number = 1234567;
    for (auto _ : state) benchmark::DoNotOptimize(WithComma::Convert(++number));
}
BENCHMARK(BM_NumberWithCommas);

void BM_SkillTextWithFiveValues(benchmark::State& state) {
    MonsterAbilityContext owner(10);
    owner.setAbility(MonsterAbilityType::PhysicalAttack, 1234);
    owner.setAbility(MonsterAbilityType::PhysicalAttackAttr, 1);
    SkillData skill;
    skill.maxDist = 2.5f;
    // Four of the five placeholders below are paths that begin at oper0, so it has to be set,
    // along with both of its operations, before the text is made.
    skill.oper0 = std::make_shared<SkillOperation>();
    skill.oper0->damageOp = SkillDamageOpData{.attrType = AttributeType::Physical, .dmgRate = 1.25f};
    skill.oper0->abnormalStateOp =
        SkillAbnormalStateOpData{.successChance = 0.125f, .keepTime = 3, .shieldAmount = Amount::Rate(0.15f)};
    for (auto _ : state) {
        benchmark::DoNotOptimize(SkillDescTool::skillDataFmtString(
            owner, skill,
            "Hits within {maxDist} m for {oper0.damageOp.dmgRate}, stuns with "
            "{oper0.abnormalStateOp.successChance} "
            "for {oper0.abnormalStateOp.keepTime} s and shields {oper0.abnormalStateOp.shieldAmount%}"));
    }
}
BENCHMARK(BM_SkillTextWithFiveValues);

void BM_TitlesAndMessagesOf200Mails(benchmark::State& state) {
    const SampleData data;
    const Texts texts;
    // Each type comes with a value in the form that goes with it, so the two must be changed
    // together.
    const std::pair<MailType, const char*> kinds[] = {{MailType::GlobalFieldReward, "F/WolfMeadow"},
                                                      {MailType::ExpiredInitialCostume, "P/Owl"},
                                                      {MailType::GuildJoinRejected, "T/Annika"},
                                                      {MailType::OperationTool, "<en>Hello<ko>안녕"},
                                                      {MailType::EventReward, "M/Wolf;C/1"}};
    std::vector<MailSchema> mails(200);
    for (std::size_t i = 0; i < mails.size(); ++i) {
        // The five kinds take turns, which gives 40 mails of each; mail 7 is of the kind at index
        // 2.
        const auto& [type, value] = kinds[i % std::size(kinds)];
        mails[i].type = static_cast<int32_t>(type);
        // Title and message get the same value, because both builders below are given the same
        // mail.
        mails[i].title = mails[i].msg = value;
    }
    for (auto _ : state) {
        // One pass makes 400 texts, a title and a message for each mail, so the reported time is
        // for all of them.
        for (const MailSchema& mail : mails) {
            benchmark::DoNotOptimize(MailDescTool::BuildTitle(mail));
            benchmark::DoNotOptimize(MailDescTool::BuildMessage(mail));
        }
    }
}
BENCHMARK(BM_TitlesAndMessagesOf200Mails)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
