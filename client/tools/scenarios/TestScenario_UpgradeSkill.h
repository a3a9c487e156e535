#pragma once

#include "client/tools/scenarios/TestScenarioBase.h"
#include "core/values/RaceType.h"

namespace game {

class SkillData;
class SkillWindow;

// Learns the skills of the character anew, those first that testers prefer for his class, and has him use
// them by himself.
class TestScenario_UpgradeSkill : public TestScenarioBase {
public:
    struct SkillSetting {
        int32_t slot; // 1 is preferred most
        int32_t skillType;
    };
    using Settings = std::vector<SkillSetting>;
    static const Settings& settingsOf(const RaceType& race); // empty for a class without any

    // The highest is learned first. What the settings want, and what leads to that, comes before all others.
    static int32_t CalcPriority(const RaceType& race, const Settings& settings, const SkillData& skill);

    Routine DoTest(std::shared_ptr<Context> context, std::shared_ptr<Config> config) override;
    COMPONENT

private:
    Routine resetPoints();
    Routine learnAll();
    Routine learn(Ref<SkillWindow> window, const SkillData* skill);
    Routine fillSlots();
    static void useThemAll();
};

} // namespace game
