/*
 * Watches the list of scenes until a stage can be chosen, then sets the camera and starts that
 * stage. init makes one object that survives scene changes; its onStart runs DoStart, which calls
 * GetBattleStage every 0.1 real seconds until it returns a stage. The wanted fieldId must be set
 * before that, as choosing a stage clears it. Camera and stage are set up only if the session is
 * ready, but the selector removes itself in either case.
 */
#include "client/battle/view/stage/BattleStageSelector.h"

#include <algorithm>

#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/view/stage/BattleScene.h"
#include "client/battle/view/stage/BattleStage.h"
#include "client/net/session/Session.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Templates.h"

namespace game {

void BattleStageSelector::init() {
    // A second call while a selector is at work changes nothing.
    if (inst_) return;
    SceneObject* const selector = SceneObject::create("selector");
    selector->keepAcrossScenes();
    inst_ = selector->add<BattleStageSelector>();
}
void BattleStageSelector::stop() {
    if (inst_) inst_->object()->destroyNow();
}
void BattleStageSelector::StaticInit() {
    fieldId.clear();
    inst_ = nullptr;
}

void BattleStageSelector::onStart() {
    // Only the selector that init has registered may search. Another one removes itself.
    if (inst_ == this) {
        startForLife(DoStart());
    } else {
        object()->destroy();
    }
}

Routine BattleStageSelector::DoStart() {
    const Ref<BattleStage> found = co_await WaitAndGetBattleStage();
    const Session* const session = Session::instance();
    if (session && session->IsReady()) {
        SetMainCamera(found);
        // Set before startStage, which may create the BattleScene.
        BattleScene::battleStage = found;
        found->startStage();
    }
    inst_ = nullptr; // the next battle may be wanted within this frame
    object()->destroy();
}

// --- The stage ---

// Waits in real time, because the last battle may have stopped the game's.
Task<Ref<BattleStage>> BattleStageSelector::WaitAndGetBattleStage() {
    for (;;) {
        if (BattleStage* const stage = GetBattleStage()) co_return stage;
        co_await realSeconds(0.1);
    }
}

// lastScenes_ holds only scenes that were done. While one of two is still loading, the sizes are 1
// and 2, which counts as a change, so the next attempt searches again. Once both are done and
// noted, the answer is false until the list changes.
bool BattleStageSelector::IsSceneChanged() const {
    const auto scenes = Scenes::list();
    if (scenes.size() != lastScenes_.size()) return true;
    for (std::size_t i = 0; i < scenes.size(); ++i) {
        if (!scenes[i]->done) return false;
        if (scenes[i] != lastScenes_[i]) return true;
    }
    return false;
}
void BattleStageSelector::SetLastSceneList() {
    lastScenes_.clear();
    for (Scene* const scene : Scenes::list()) {
        if (scene->done) lastScenes_.emplace_back(scene);
    }
}

static std::vector<BattleStage*> stagesOf(const std::vector<Ref<Scene>>& scenes) {
    std::vector<BattleStage*> all;
    for (const auto& scene : scenes) {
        for (SceneObject* const root : scene->roots()) {
            if (auto* const stage = root->get<BattleStage>()) all.push_back(stage);
        }
    }
    return all;
}

// Of several stages the one with the highest number is taken, and none with 0.
static int32_t suitability(const BattleStage* stage) {
    if (!stage->IsAvailableOnCurrentBuildStage()) return 0;
    // A stage of the wanted field that names this edition gets 4 and so beats the common one with
    // 3. Stages of other fields are a fallback, where an active one comes before an inactive one.
    if (stage->fieldId == BattleStageSelector::fieldId) return stage->buildStages.empty() ? 3 : 4;
    return stage->object()->activeSelf() ? 2 : 1;
}

BattleStage* BattleStageSelector::GetBattleStage() {
    if (!IsSceneChanged()) return nullptr;
    SetLastSceneList();
    const std::vector<BattleStage*> all = stagesOf(lastScenes_);
    // Among equals the first is kept, so the order of scenes and of their roots decides.
    const auto best = std::ranges::max_element(all, {}, suitability);
    if (best == all.end() || suitability(*best) == 0) return nullptr;
    // The stage of another field may still belong to the last scene, which is about to go.
    if ((*best)->fieldId != fieldId && lastScenes_.size() < Scenes::list().size()) return nullptr;
    BattleStage* const chosen = *best;
    // Stages of several fields can share a map, so all that were found go off before the chosen
    // one goes on.
    for (const BattleStage* const each : all) each->object()->setActive(false);
    chosen->object()->setActive(true);
    // Cleared only now, because suitability and the test above still read it.
    fieldId.clear();
    return chosen;
}

// --- The camera ---

void BattleStageSelector::SetMainCamera(const BattleStage* selected) {
    auto* camera = selected ? selected->object()->getInTree<BattleCamera>() : nullptr;
    for (SceneObject* const root : Scenes::active().roots()) {
        if (!root->get<Camera>()) continue;
        // The first BattleCamera found wins. From then on own is null, so later roots with a
        // Camera are switched off.
        auto* const own = camera ? nullptr : root->get<BattleCamera>();
        root->setActive(own != nullptr);
        if (own) camera = own;
    }
    if (!camera) camera = Templates::make<BattleCamera>("Misc/BattleCamera", nullptr);
    camera->setVictoryTarget(nullptr);
    camera->vehicleLinkOffset = 0; // whoever has ridden before it is gone
    BattleCamera::SetInstance(camera);
}

} // namespace game
