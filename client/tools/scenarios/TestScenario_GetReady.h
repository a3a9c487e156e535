#pragma once

#include "client/tools/scenarios/TestScenarioBase.h"

namespace game {

// Level, money, options, skills and equipment, as a test wants them.
class TestScenario_GetReady : public TestScenarioBase {
public:
    std::shared_ptr<Config> CreateTestConfig() override;
    Contexts CreateTestContexts(Config& config) override;
    Routine DoTest(std::shared_ptr<Context> context, std::shared_ptr<Config> config) override;
    COMPONENT

private:
    Routine setOptions();
};

} // namespace game
