#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/tools/scenarios/TestScenarioBase.h"
#include "client/tools/scenarios/TestScenarioConsole.h"
#include "client/tools/scenarios/TestScenarioContext.h"
#include "tests/support/TestEngine.h"

namespace game {

// Plays testers' scenarios in the test's client, by the last part of their names, and gives the errors that
// they tell. The server has to take the player for a game master: see DeveloperServer.
//
//     EXPECT_EQ(runScenario("GetReady", [](auto& context) { context.testLevel = 30; }), noErrors);
using ScenarioSettings = std::function<void(TestScenarioContext& context)>;
const std::vector<std::string> noErrors;

inline void beginScenario(const std::string& name, const ScenarioSettings& set = {}) {
    TestScenarioBase& scenario = TestScenarioBase::Create(*ComponentTypes::find("TestScenario_" + name));
    const auto config = scenario.CreateTestConfig();
    const auto contexts = scenario.CreateTestContexts(*config);
    if (set) set(*contexts[0]);
    TestScenarioBase::Start(scenario, contexts, config);
}

// One that takes minutes of the game's time says how many.
inline std::vector<std::string> endScenario(float minutes = 0) {
    const TestScenarioBase& scenario = *TestScenarioBase::scenario;
    std::vector<std::string> errors;
    const auto isOver = [&] { return !scenario.IsTesting(); };
    TestEngine::until(isOver, minutes * 60);
    if (!TestEngine::soon(isOver)) errors.push_back("It does not end");
    for (const LogItem& each : scenario.console()->logs()) {
        if (each.type == LogMessageType::Error) errors.push_back(each.msg);
    }
    return errors;
}

inline std::vector<std::string> runScenario(const std::string& name, const ScenarioSettings& set = {}) {
    beginScenario(name, set);
    return endScenario();
}

} // namespace game
