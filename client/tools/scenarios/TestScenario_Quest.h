#pragma once

#include "client/tools/scenarios/TestScenarioBase.h"

namespace game {

// Plays the story as a patient player does: the hero goes by himself, and this answers whatever would stop
// him. It ends at the quest that the context names, or when he has failed twice in a row at the same one.
class TestScenario_Quest : public TestScenarioBase {
public:
    std::shared_ptr<Config> CreateTestConfig() override;
    Contexts CreateTestContexts(Config& config) override;
    Routine DoTest(std::shared_ptr<Context> context, std::shared_ptr<Config> config) override;
    void OnStop() override { stopQuests(); }

    static void stopQuests();                 // he no longer goes by himself
    static void askForQuests(Config& config); // "QuestStart" and "QuestEnd"

    // --- For other scenarios, which tell what happens and have the steps ---

    // Plays that main quest until it is done.
    static Routine DoPlayQuest(TestScenarioBase& scenario, int32_t questIdToTest,
                               std::shared_ptr<Context> context, std::shared_ptr<Config> config);
    // Looks once at what the hero does, and answers it.
    static Routine DoPlayTask(TestScenarioBase& scenario, std::shared_ptr<Context> context,
                              std::shared_ptr<Config> config);
    COMPONENT

private:
    Routine Play(std::shared_ptr<Context> context, std::shared_ptr<Config> config);
    static Routine SetMainQuest(int32_t questId); // that one or the next
};

} // namespace game
