#pragma once

#include "client/tools/scenarios/TestScenarioBase.h"

namespace game {

class LobbyNpc;

// Visits all open fields, and plays the quests whose people there have a cut scene.
class TestScenario_Field : public TestScenarioBase {
public:
    Routine DoTest(std::shared_ptr<Context> context, std::shared_ptr<Config> config) override;
    void OnStop() override;

    // The quest by the name that the field's author has given its setting: "cave_q_f12_3_a" is there for
    // quest 1203. 0 for none.
    int32_t parseQuestId(const LobbyNpc& npc);
    static bool HasTimeline(const LobbyNpc& npc);
    COMPONENT
};

// Goes from field to field for ever, wherever warps lead.
class TestScenario_MoveField : public TestScenarioBase {
public:
    Routine DoTest(std::shared_ptr<Context> context, std::shared_ptr<Config> config) override;
    void OnStop() override;
    COMPONENT
};

// Leads the hero to where monsters are as strong as he is.
class TestScenario_MoveToAutoBattleField : public TestScenarioBase {
public:
    Routine DoTest(std::shared_ptr<Context> context, std::shared_ptr<Config> config) override;
    COMPONENT
};

// The hero fights by himself for as long as the context says. He is revived whenever he has fallen.
class TestScenario_AutoBattle : public TestScenarioBase {
public:
    std::shared_ptr<Config> CreateTestConfig() override;
    Contexts CreateTestContexts(Config& config) override;
    Routine DoTest(std::shared_ptr<Context> context, std::shared_ptr<Config> config) override;
    COMPONENT

private:
    Routine Play(std::shared_ptr<Context> context);
    Routine switchOn();
};

} // namespace game
