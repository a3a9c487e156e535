#pragma once

#include "client/tools/scenarios/TestScenarioBase.h"

namespace game {

// A new character of the context's class, unless the present one is of that class and of no higher level than
// is wanted.
//
// For test accounts only: all other characters of the account are deleted, but for those that are too young.
class TestScenario_CreateChr : public TestScenarioBase {
public:
    Routine DoTest(std::shared_ptr<Context> context, std::shared_ptr<Config> config) override;

    Routine GoToCreate();                           // from wherever the character is
    Routine DoSelectChr(std::string characterName); // he comes into the game
    COMPONENT

private:
    Routine choose(uint64_t teamId);
    Routine deleteAll();
    Routine skipTutorial();
};

// Fills the window in which characters are made. The context has the name afterwards.
class TestScenario_DoCreateChr : public TestScenarioBase {
public:
    Routine DoTest(std::shared_ptr<Context> context, std::shared_ptr<Config> config) override;
    static std::string newName(); // that nobody has: "C" and digits
    COMPONENT
};

} // namespace game
