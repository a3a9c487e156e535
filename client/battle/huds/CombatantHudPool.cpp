/*
 * Lends combatant HUDs and takes them back, with a list of free ones for each HudType. Get hands
 * out the last one in the list or builds a new one from a template, and Release files it under the
 * type that create wrote into it. Reserve fills a list ahead by making HUDs and releasing them at
 * once. The lists outlast a battle stage and are emptied when the next one has no field data.
 */
#include "client/battle/huds/CombatantHudPool.h"

#include "client/assets/bundles/AssetBundleModule.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/huds/CombatantHud.h"
#include "client/battle/presentation/pools/UITemplatePool.h"
#include "data/field/FieldData.h"
#include "engine/scene/Layers.h"

namespace game {

SceneObject* CombatantHudPool::hudRoot() const {
    // The pool's own object serves as parent while there is no interface or it has no root.
    SceneObject* const root = IBattleUI::instance ? IBattleUI::instance->hudRoot() : nullptr;
    return root ? root : object();
}

PooledPart<CombatantHud> CombatantHudPool::create(HudType type, SceneObject* parent) {
    static const ResourcePath bossPath("Ui/Combat/CombatantHUD_Boss.prefab");
    static const ResourcePath monsterPath("Ui/Combat/CombatantHUD_Monster.prefab");
    static const ResourcePath playerPath("Ui/Combat/CombatantHUD_Player.prefab");
    // Any type but Player and Boss gets the monster template, yet goes back to the list of its own
    // type.
    const ResourcePath& path = type == HudType::Player ? playerPath
                               : type == HudType::Boss ? bossPath
                                                       : monsterPath;
    const auto made = UITemplatePool::getPoolObject<CombatantHud>(path, parent);
    if (made) made->pooledType = type;
    return made;
}

PooledPart<CombatantHud> CombatantHudPool::Get(HudType type) {
    if (!Instance) return {};
    auto& free = Instance->poolTable_[type];
    while (!free.empty() && !free.back()) free.pop_back(); // they may go with the interface
    if (free.empty()) return Instance->create(type, Instance->hudRoot());
    SceneObject* const found = free.back()->object();
    free.pop_back();
    if (found->parent() == Instance->object()) found->setLocalScale(Vector3::one);
    ++found->get<UIPooledObject>()->useNumber;
    return PooledPart<CombatantHud>(Pooled(found));
}

void CombatantHudPool::Release(CombatantHud& hud) {
    auto* const mark = hud.object()->get<UIPooledObject>();
    if (!Instance || !mark) return hud.object()->destroy();
    // Without this, a HUD released twice would stand twice in the list and go to two combatants.
    if (!mark->isLent()) return;
    ++mark->useNumber;
    Instance->poolTable_[hud.pooledType].emplace_back(&hud);
    hud.clear();
}

void CombatantHudPool::Reserve() {
    object()->layer = Layers::number("UI");
    Reserve(HudType::Player, 50);
    Reserve(HudType::Monster, 10);
}
void CombatantHudPool::Reserve(HudType type, int32_t size) {
    while (size-- > 0) {
        CombatantHud* const made = create(type, hudRoot());
        if (!made) return;
        Release(*made);
    }
}

void CombatantHudPool::ClearPools() {
    // The table is emptied before the loop, so nothing that destruction sets off can change the
    // lists being walked.
    for (const auto& [type, free] : std::exchange(poolTable_, {})) {
        for (CombatantHud* const each : free) {
            if (each) each->object()->destroyNow();
        }
    }
}
std::size_t CombatantHudPool::freeCount(HudType type) const {
    const auto found = poolTable_.find(type);
    return found == poolTable_.end() ? 0 : found->second.size();
}

void CombatantHudPool::OnBattleStageInit(const FieldData& fieldData) {
    const bool isCrowded = fieldData.type == BattleType::CastleBattle;
    // Even a Get that found nothing free leaves an entry for its type, so this reserves only if
    // the pool was not used since the last ClearPools.
    if (isCrowded && poolTable_.empty() && AssetBundleModule::Instance) Reserve(HudType::Player, 100);
    ModuleBase::OnBattleStageInit(fieldData);
}

void CombatantHudPool::OnBattleStageRelease(SceneType nextSceneType, const FieldData* nextFieldData) {
    if (!nextFieldData) ClearPools();
    ModuleBase::OnBattleStageRelease(nextSceneType, nextFieldData);
}

} // namespace game
