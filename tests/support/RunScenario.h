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

inline std::vector<std::string> endScenario() {
    const TestScenarioBase& scenario = *TestScenarioBase::scenario;
    std::vector<std::string> errors;
    if (!TestEngine::soon([&] { return !scenario.IsTesting(); })) errors.push_back("It does not end");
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
