/*
 * Counts down how often a tower can still be captured, starting from the table's number for its
 * type. The full count is looked up at each use and not stored, so a copy filled by sync gets it
 * from its own table.
 */
#include "battle/entities/SkyLightTower.h"

#include <algorithm>

#include "battle/entities/FieldObjectProxies.h"
#include "core/ids/Uid.h"
#include "data/framework/Data.h"
#include "data/modes/GuildBattleFieldTable.h"
#include "sync/ISynchronizer.h"

namespace game {

SkyLightTower::SkyLightTower(BattleWorld& world) : Entity(world) {
    setProxy(nullProxy<ISkyLightTowerProxy>());
}

SkyLightTower::SkyLightTower(std::shared_ptr<IEntityProxy> towerProxy, BattleWorld& world, Text type)
    : Entity(world), uid_(Uid::genMon(Uid::Etc)), type_(std::move(type)), remainCount_(fullCount()) {
    setProxy(std::move(towerProxy));
}

int32_t SkyLightTower::fullCount() const {
    const auto* const table = Data::GetTable<GuildBattleFieldTable>();
    const SkyLightTowerInfo* const info = table ? table->GetSkyLightTower(type_) : nullptr;
    return info ? info->count : 0;
}

float SkyLightTower::GetRemainRate() const {
    const int32_t full = fullCount();
    // An unknown type has a full count of 0, which must not be divided by. With 3 of 4 left the
    // rate is 0.75.
    return full == 0 ? 0 : static_cast<float>(remainCount_) / static_cast<float>(full);
}

void SkyLightTower::OnCaptured() {
    // Stops at 0. The view is not told here, but by SetRemainCount.
    remainCount_ = std::max(remainCount_ - 1, 0);
}

void SkyLightTower::SetRemainCount(int32_t count) {
    remainCount_ = count;
    if (const auto view = getProxy<ISkyLightTowerProxy>()) view->OnRemainCountChanged();
}

void SkyLightTower::sync(ISynchronizer& s) {
    Entity::sync(s);
    s.sync("_uid", uid_);
    s.sync("_type", type_);
    s.sync("_remainCount", remainCount_);
}

} // namespace game
