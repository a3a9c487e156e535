#pragma once

#include "client/tools/scenarios/TestScenarioBase.h"

namespace game {

enum class QuestTaskType : int32_t;

// What quests leave to the player himself: battles that he chooses from the menu, and work on his things. He
// does it with what he has.
namespace QuestWork {

bool isWork(QuestTaskType type); // such a step; for others the hero sets out by himself
Routine play(TestScenarioBase& scenario, QuestTaskType type);

// Looks once at a battle outside the open fields, in which the hero fights by himself.
Routine fight(TestScenarioBase& scenario, QuestTaskType type);
Routine goBack(TestScenarioBase& scenario); // once it has a result

} // namespace QuestWork
} // namespace game
