/*
 * Colours a castle tower by the team that holds it. A routine looks at the tower's state at once
 * and then each second, and setStatus and isOperatable run the same update in between. The update
 * changes the effect on the model only when the holder changes, but sets the HUD colour whenever
 * there is a state. It does nothing until Create has set npcPoint_ and there are a battle and team
 * info.
 */
#include "client/field/npcs/NpcModel_CastleTowerPoint.h"

#include <algorithm>

#include "battle/params/CastleBattleParam.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/battle/view/BattleController.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "engine/assets/ObjectAsset.h"
#include "engine/sculpt/Colors.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(NpcModel_CastleTowerPoint, Component, teamColorRenderers, EmptyEffect, RendererEffects)

static const ResourcePath resrcPath("Gadget/CastleTowerPoint.prefab");

NpcModel_CastleTowerPoint* NpcModel_CastleTowerPoint::Create(FieldSettingNpc* npcSetting, SceneObject* pivot,
                                                             const Vector3& pos, float angle) {
    const ObjectAsset* const source =
        npcSetting ? AssetLoader::LoadSceneObject(resrcPath, false, false) : nullptr;
    if (!source) return nullptr;
    SceneObject* const tower = source->make(pivot);
    tower->setLocalPosition(pos);
    tower->setLocalRotation(Quaternion::Euler(0, angle, 0));
    tower->setLocalScale(Vector3::one);
    auto& made = tower->need<NpcModel_CastleTowerPoint>();
    made.npcPoint_ = npcSetting->npcPoint;
    return &made;
}

// --- Whose it is ---

void NpcModel_CastleTowerPoint::onEnable() {
    start(refresh());
}
Routine NpcModel_CastleTowerPoint::refresh() {
    for (;; co_await seconds(1)) doUpdateActivation();
}
void NpcModel_CastleTowerPoint::doUpdateActivation() {
    if (npcPoint_ && BattleController::instance() && Session::getTeamInfo()) invalidateTeamColor();
}

void NpcModel_CastleTowerPoint::invalidateTeamColor() {
    const auto* const param = dynamic_cast<const CastleBattleParam*>(CurrentBattle::param());
    const auto state = param ? param->GetTowerState(npcPoint_->uid()) : nullptr;
    if (!state) return;
    const bool isHeld = state->state == CastleBattleTowerState::State::Captured;
    // In a state other than Captured the tower counts as nobody's, whatever its teamFlag says.
    const int32_t team = isHeld ? state->teamFlag : -1;
    // teamFlag_ starts at the lowest integer, which differs from -1, so the first pass plays an
    // effect even for a tower that nobody holds. Later passes with the same team leave the running
    // effect alone.
    if (std::exchange(teamFlag_, team) != team) {
        if (!rendererEffects_) {
            rendererEffects_ = teamColorRenderers.empty()
                                   ? RendererEffectManager::CreateGroup(*object())
                                   : RendererEffectManager::CreateGroup(teamColorRenderers);
        }
        RendererEffectManager::stop(rendererEffects_.get(), "");
        // A team without an entry looks like nobody's: with four effects, team 4 gets EmptyEffect.
        const bool hasColor = team >= 0 && team < static_cast<int32_t>(RendererEffects.size());
        RendererEffectManager::play(rendererEffects_.get(),
                                    hasColor ? RendererEffects[static_cast<std::size_t>(team)] : EmptyEffect);
    }
    if (hud_) {
        // Takes the flag from the state and not from team, so a side that is still building shows
        // too. A buildingRate of 0.25 weighs its colour by a quarter; rates outside 0 to 1 are
        // clamped.
        hud_->setColor(mix(MonsterTeamFlagType::getColor(-1), MonsterTeamFlagType::getColor(state->teamFlag),
                           std::clamp(state->buildingRate, 0.0f, 1.0f)));
    }
}

// Does not hide the tower: the flag is only kept as the answer for isOperatable.
void NpcModel_CastleTowerPoint::setStatus(bool show) {
    isShow_ = show;
    doUpdateActivation();
}
bool NpcModel_CastleTowerPoint::isOperatable() {
    doUpdateActivation();
    return isShow_;
}
bool NpcModel_CastleTowerPoint::raytest(const Ray& ray) const {
    return object()->active() && meetsBox(ray, object()->position(), {2, 2, 2});
}

} // namespace game
