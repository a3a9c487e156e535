#include "battle/entities/EntityFactory.h"

#include "battle/entities/Entity.h"
#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"

namespace game {

std::shared_ptr<Entity> EntityFactory::Create(EntityType type, BattleWorld& /*world*/) {
    switch (type) {
        default:
            Logger::Error(format("Invalid entityType {0}", type));
            return nullptr;
    }
}

} // namespace game
