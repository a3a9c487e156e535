#pragma once

#include <memory>

#include "battle/entities/EntityType.h"

namespace game {

class BattleWorld;
class Entity;

namespace EntityFactory {

// An empty entity, whose sync then fills it. Null, and a log line, for a kind that does not travel.
std::shared_ptr<Entity> Create(EntityType type, BattleWorld& world);

} // namespace EntityFactory
} // namespace game
