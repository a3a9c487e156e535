#pragma once

#include <memory>

namespace game {

class ITrigger;
class Monster;
class Skill;

namespace TriggerFactory {

// The trigger that the skill's row asks for; null for skills that events start, or the player.
std::shared_ptr<ITrigger> createTriger(Monster& unit, Skill& skill);

} // namespace TriggerFactory
} // namespace game
