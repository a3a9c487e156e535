#pragma once

#include <map>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/battle/huds/IVisibleHUD.h"
#include "client/battle/presentation/pools/Pooled.h"

namespace game {

class CombatantHud;

// Names and bars over combatants. Some are made ahead, since many combatants may come into sight at once.
class CombatantHudPool : public ModuleBase<CombatantHudPool> {
public:
    // Takes a HUD from the pool. It may still hold what its last user left in it. None when there is no
    // template.
    static PooledPart<CombatantHud> Get(HudType type);
    static void Release(CombatantHud& hud); // one that is free already stays so
    void Reserve();                         // for the interface, when it comes
    void Reserve(HudType type, int32_t size);
    void ClearPools(); // those in use stay
    std::size_t freeCount(HudType type) const;

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override { ClearPools(); }
    void OnBattleStageInit(const FieldData& fieldData) override;
    void OnBattleStageRelease(SceneType nextSceneType, const FieldData* nextFieldData) override;

private:
    SceneObject* hudRoot() const; // below which they are made
    PooledPart<CombatantHud> create(HudType type, SceneObject* parent);

    std::map<HudType, std::vector<Ref<CombatantHud>>> poolTable_;
};

} // namespace game
