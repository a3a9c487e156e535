/*
 * Brings the character to the state a test asks for: points first, then options, skills and
 * equipment. The sliders go into a single context, which DoTest hands on to the scenarios for
 * skills and equipment. The level is raised before both of them, since skill slots and the choice
 * of the best items depend on it.
 */
#include "client/tools/scenarios/TestScenario_GetReady.h"

#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/tools/scenarios/TestScenarioContext.h"
#include "client/tools/scenarios/TestScenario_CheatEquips.h"
#include "client/tools/scenarios/TestScenario_UpgradeSkill.h"
#include "messages/character/Settings.h"
#include "records/team/OptionSchema.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(TestScenario_GetReady, TestScenarioBase)

std::shared_ptr<TestScenarioBase::Config> TestScenario_GetReady::CreateTestConfig() {
    const MonsterInfo* const hero = CurrentBattle::heroInfo();
    auto config = TestScenarioBase::CreateTestConfig();
    // The slider starts at the hero's present level, so leaving it alone asks for no change.
    config->AddSlider("Level", 1, 150, hero ? hero->level : 1);
    config->AddSlider("Strengthen", 1, 15, 0);
    config->AddSlider("Tier", 0, 10, 0);
    config->AddToggle("SkipSkillSetting", false);
    return config;
}

TestScenarioBase::Contexts TestScenario_GetReady::CreateTestContexts(Config& config) {
    auto context = std::make_shared<Context>();
    context->testLevel = config.GetSlider("Level");
    // The sliders end at 15 and 10, so both values fit into a uint8_t.
    context->testCheatItemStrenthen = static_cast<uint8_t>(config.GetSlider("Strengthen"));
    context->testCheatItemTier = static_cast<uint8_t>(config.GetSlider("Tier"));
    return {context};
}

Routine TestScenario_GetReady::DoTest(std::shared_ptr<Context> context, std::shared_ptr<Config> config) {
    co_await NeedCharacter();
    co_await CheatPoint(RewardType::Level, context->testLevel);
    co_await CheatPoint(RewardType::Gold, 10'000'000);
    co_await CheatPoint(RewardType::Crystal, 1'000);
    co_await CheatPoint(RewardType::WarpPoint, 100);
    co_await setOptions();
    // It spends all that can be spent: what is left then stays.
    if (!config->GetToggle("SkipSkillSetting") && teamInfo()->getSkillPoint() > 0) {
        co_await SubTest<TestScenario_UpgradeSkill>(context, config);
        // The points are spent now, so the note of a level gained is cleared.
        context->levelUp = false;
    }
    if (!context->testCheatEquips) co_return;
    co_await SubTest<TestScenario_CheatEquips>(context, config);
    // This flag makes the quest scenario run TestScenario_AutoEquip at its next tidying, if it
    // gets the same context.
    context->equip = true;
}

// The options are built anew for the team, with both potion rates at one half, rather than changed
// one by one. The local state and the request get the same values.
Routine TestScenario_GetReady::setOptions() {
    OptionSchema options(Session::teamId());
    options.useHpPotionRate = options.useMpPotionRate = 0.5f;
    teamInfo()->options = options;
    NetMsg::ChangeOption request;
    request.options = std::make_shared<OptionSchema>(options);
    co_await Ask(request);
}

} // namespace game
