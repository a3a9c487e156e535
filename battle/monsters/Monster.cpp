#include "battle/monsters/Monster.h"

#include "records/units/MonsterInfo.h"

namespace game {

Monster::Monster(std::shared_ptr<MonsterInfo> info) : info(std::move(info)), abilities(this->info->level) {}

uint64_t Monster::getUid() const {
    return info->Id;
}

int32_t Monster::Level() const {
    return info->level;
}

bool Monster::isPlayer() const {
    return !info->isAI();
}

} // namespace game
