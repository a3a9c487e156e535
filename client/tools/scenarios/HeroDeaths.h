#pragma once

#include "client/tools/scenarios/TestScenarioBase.h"

// How scenarios count what befalls the hero, and get him up again.
namespace game::HeroDeaths {

using Context = TestScenarioBase::Context;

// Whether he has fallen since it was asked last. Then it tells that and notes it in the context: each death
// counts once, however long he lies there.
bool isNew(TestScenarioBase& scenario, Context& context);
// Seconds in which he may live again, and even fall once more.
Routine await(std::shared_ptr<Context> context, float length);
// Answers the popup that asks him: he lives again where he lies, or where one arrives when he cannot pay.
Routine revive(TestScenarioBase& scenario, std::shared_ptr<Context> context);
bool isAsked(); // that popup is shown

} // namespace game::HeroDeaths
