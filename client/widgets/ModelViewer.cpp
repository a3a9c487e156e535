#include "client/widgets/ModelViewer.h"

#include <algorithm>

#include "engine/device/Screen.h"
#include "engine/templates/Authored.h"
#include "engine/templates/Templates.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(ModelViewerHelper, Component, modelPos)
AUTHORED(ModelViewer, Component, helperRes, ModelRotateSpeed)

constexpr int32_t sequencePriority = 30;

bool ModelViewer::HasModelChanged(const MonsterInfo& a, const MonsterInfo& b) {
    const auto id = [](const auto& item) { return item->Id; };
    return a.raceType != b.raceType || !std::ranges::equal(*a.items, *b.items, {}, id, id);
}

void ModelViewer::LoadCharacter(const MonsterInfo& info, const std::string& seq) {
    if (!model_ || !model_->model || HasModelChanged(*shown_, info)) {
        Cleanup();
        helper_ = Templates::make<ModelViewerHelper>(helperRes.path(), nullptr);
        if (!helper_) return; // a damaged template
        show(running());
        model_ = Character::create(true, false, info.Id, info.raceType, *info.items, helper_->modelPos, seq);
        shown_ = info.Clone();
    }
    StartSequence(seq);
}

void ModelViewer::Cleanup() {
    model_.reset();
    if (helper_) helper_->object()->destroy();
    helper_ = nullptr;
}

void ModelViewer::StartSequence(const std::string& seq) {
    if (model_) model_->StartSequence(seq, sequencePriority, true);
}

void ModelViewer::SetIdleSeq(const std::string& seq) {
    if (model_) model_->idleSeq = seq;
}

void ModelViewer::onFrame() {
    if (model_ && model_->model) model_->update();
}

void ModelViewer::onDrag(PointerEvent& event) {
    if (!helper_) return;
    const float turn = -5 * ModelRotateSpeed * event.delta.x / static_cast<float>(Screen::width());
    SceneObject& pivot = *helper_->modelPos;
    pivot.setRotation(pivot.rotation() * Quaternion::Euler({0, turn, 0}));
}

void ModelViewer::show(bool shown) {
    if (helper_) helper_->object()->setActive(shown);
}

} // namespace game
