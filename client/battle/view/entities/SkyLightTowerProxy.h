#pragma once

#include "battle/entities/FieldObjectProxies.h"
#include "battle/entities/SkyLightTower.h"
#include "client/battle/view/entities/EntityView.h"

namespace game {

// A tower that guilds capture, a limited number of times.
class SkyLightTowerProxy : public ViewOfEntity<SkyLightTower, ISkyLightTowerProxy> {
public:
    static const ResourcePath resrcPath, hudPath;

    static SkyLightTowerProxy* create(SkyLightTower& tower, WorldProxy& worldProxy);
    float GetRemainCountRate() const; // 1 for an untouched one, down to 0

    bool isOperatable() const override;
    void operate(Monster& heroMon, SkillUseHandler& useHandler, int32_t questId, int32_t taskIdx) override;
    void OnRemainCountChanged() override;
};

} // namespace game
