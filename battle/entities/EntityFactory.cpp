/*
 * Turns an entity's kind into a new object of the matching class, bound to the given world but not
 * added to it. What comes back holds just the defaults of its constructor, so its uid and the rest
 * are not valid until sync has read them. The caller has to test for null before it does that.
 */
#include "battle/entities/EntityFactory.h"

#include "battle/entities/AreaEntity.h"
#include "battle/entities/BossMark.h"
#include "battle/entities/Chaos.h"
#include "battle/entities/EventShop.h"
#include "battle/entities/Flag.h"
#include "battle/entities/SkyLightTower.h"
#include "battle/entities/Storm.h"
#include "battle/entities/TempObject.h"
#include "battle/monsters/Monster.h"
#include "core/log/Logger.h"

namespace game {

std::shared_ptr<Entity> EntityFactory::Create(EntityType type, BattleWorld& world) {
    switch (type) {
        case EntityType::Monster:
            return std::make_shared<Monster>(world);
        case EntityType::Chaos:
            return std::make_shared<Chaos>(world);
        case EntityType::BossMark:
            return std::make_shared<BossMark>(world);
        case EntityType::StartArea:
            return std::make_shared<StartArea>(world);
        case EntityType::TempObject:
            return std::make_shared<TempObject>(world);
        case EntityType::Flag:
            return std::make_shared<Flag>(world);
        case EntityType::FlagGoalArea:
            return std::make_shared<FlagGoalArea>(world);
        case EntityType::EventShop:
            return std::make_shared<EventShop>(world);
        case EntityType::Storm:
            return std::make_shared<Storm>(world);
        case EntityType::SkyLightTower:
            return std::make_shared<SkyLightTower>(world);
        // None, Npc, DropBox and PartyMark end here, as does a number outside the enum. A new kind
        // that is to travel needs a case above.
        default:
            Logger::Error(format("Invalid entityType {0}", type));
            return nullptr;
    }
}

} // namespace game
