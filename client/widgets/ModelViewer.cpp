#include "client/widgets/ModelViewer.h"

#include <algorithm>

#include "client/battle/presentation/character/Character.h"
#include "engine/device/Screen.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(ModelViewerHelper, Component, modelPos)
AUTHORED(ModelViewer, Component, ModelRotateSpeed)

constexpr int32_t sequencePriority = 30;

ModelViewer::ModelViewer() = default;
ModelViewer::~ModelViewer() = default;

// The scene may have taken it along.
bool ModelViewer::isThere() const {
    return model_ && model_->model;
}
void ModelViewer::Cleanup() {
    model_.reset();
}

bool ModelViewer::HasModelChanged(const MonsterInfo& a, const MonsterInfo& b) {
    const auto id = [](const auto& item) { return item->Id; };
    return a.raceType != b.raceType || !std::ranges::equal(*a.items, *b.items, {}, id, id);
}

void ModelViewer::LoadCharacter(const MonsterInfo& info, const std::string& seq) {
    if (!isThere() || HasModelChanged(*shown_, info)) {
        Cleanup();
        const auto* const stage = Scenes::find<ModelViewerHelper>();
        if (!stage) return;
        stage->modelPos->setLocalRotation({});
        model_ = Character::create(true, false, info.Id, info.raceType, *info.items, stage->modelPos, seq);
        shown_ = info.Clone();
        show(running());
    }
    StartSequence(seq);
}

void ModelViewer::StartSequence(const std::string& seq) {
    if (model_) model_->StartSequence(seq, sequencePriority, {.playNow = true});
}

void ModelViewer::SetIdleSeq(const std::string& seq) {
    if (model_) model_->idleSeq = seq;
}

void ModelViewer::onFrame() {
    if (isThere()) model_->update();
}

void ModelViewer::onDrag(PointerEvent& event) {
    if (!isThere()) return;
    SceneObject& stage = *model_->model->parent();
    const float turn = -5 * ModelRotateSpeed * event.delta.x / static_cast<float>(Screen::width());
    stage.setLocalRotation(stage.localRotation() * Quaternion::Euler({0, turn, 0}));
}

void ModelViewer::show(bool shown) {
    if (isThere()) model_->showModel(shown);
}

} // namespace game
