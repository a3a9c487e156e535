#include "client/widgets/ModelViewer.h"

#include <algorithm>

#include "client/battle/presentation/character/Character.h"
#include "engine/device/Screen.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Rect.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(ModelViewerHelper, Component, modelPos, optional(viewerCamera), light)
AUTHORED(ModelViewer, Component, ModelRotateSpeed, texSize)

constexpr int32_t sequencePriority = 30;

void ModelViewerHelper::onEnable() {
    if (!viewerCamera) return;
    listen(Camera::beforeDrawing, [this](Camera& camera) {
        if (viewerCamera == &camera) sceneLight_ = std::exchange(Lighting::now, light);
    });
    listen(Camera::afterDrawing, [this](Camera& camera) {
        if (viewerCamera == &camera) Lighting::now = sceneLight_;
    });
}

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

// --- Its stage ---

ModelViewerHelper* ModelViewer::stage() {
    if (ownStage_) return ownStage_;
    for (ModelViewerHelper* const each : Scenes::all<ModelViewerHelper>()) {
        if (!each->viewerCamera) return each; // not that of another viewer
    }
    makeStage();
    return ownStage_;
}

void ModelViewer::makeStage() {
    static int32_t made = 0;
    ownStage_ = Templates::make<ModelViewerHelper>("Ui/ModelViewerHelper", nullptr);
    if (!ownStage_ || !ownStage_->viewerCamera) return;
    SceneObject& place = *ownStage_->object();
    place.setPosition(place.position() +
                      Vector3(5.0f * static_cast<float>(made++), 0, 0)); // beside the others
    picture_ =
        std::make_unique<RenderTexture>(static_cast<int32_t>(texSize.x), static_cast<int32_t>(texSize.y));
    ownStage_->viewerCamera->target = picture_.get();
    auto* const shown = SceneObject::create("TextureHolder", object())->add<RawImage>();
    shown->texture = picture_.get();
    shown->catchesPointer = false;
    frame_ = &Rect::of(*shown->object());
}

// As high as the viewer, which may cut off its sides.
void ModelViewer::fitPicture() {
    const float height = Rect::of(*object()).size().y;
    if (frame_) frame_->setSize({height * texSize.x / texSize.y, height});
}

void ModelViewer::onDestroy() {
    Cleanup();
    if (ownStage_) ownStage_->object()->destroy();
}

// --- Who is on it ---

void ModelViewer::LoadCharacter(const MonsterInfo& info, const std::string& seq) {
    if (!isThere() || HasModelChanged(*shown_, info)) {
        Cleanup();
        const ModelViewerHelper* const place = stage();
        if (!place) return;
        place->modelPos->setLocalRotation({});
        model_ = Character::create(true, false, info.Id, info.raceType, *info.items, place->modelPos, seq);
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
    fitPicture();
    if (isThere()) model_->update();
}

void ModelViewer::onDrag(PointerEvent& event) {
    if (!isThere()) return;
    SceneObject& stage = *model_->model->parent();
    const float turn = -5 * ModelRotateSpeed * event.delta.x / static_cast<float>(Screen::width());
    stage.setLocalRotation(stage.localRotation() * Quaternion::Euler({0, turn, 0}));
}

void ModelViewer::show(bool shown) {
    if (ownStage_) ownStage_->object()->setActive(shown); // its camera rests
    if (isThere()) model_->showModel(shown);
}

} // namespace game
