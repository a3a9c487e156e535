// The units of BattleWorld.
#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"

namespace game {

Monster* BattleWorld::findMyPet(uint64_t owner) const {
    for (Entity& entity : entities_) {
        Monster* const monster = entity.asMonster();
        if (monster && monster->isPet() && monster->ownerId() == owner) return monster;
    }
    return nullptr;
}

void BattleWorld::onDead(Monster& monster) {
    if (!monster.collider()) return;
    removeDynamicCollider(monster.getUid());
    monster.clearCollider();
}

} // namespace game
