#include "battle/world/BattleWorld.h"

#include "battle/monsters/Monster.h"

namespace game {

BattleWorld::BattleWorld() = default;
BattleWorld::~BattleWorld() = default;

Monster* BattleWorld::findMonster(uint64_t uid) const {
    const auto found = monsters_.find(uid);
    return found == monsters_.end() ? nullptr : found->second.get();
}

void BattleWorld::addMonster(std::unique_ptr<Monster> monster) {
    const uint64_t uid = monster->getUid();
    monsters_[uid] = std::move(monster);
}

} // namespace game
