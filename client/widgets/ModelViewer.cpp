/*
 * Shows one model at a time, a character, pet or vehicle, on a stage that a camera films. A new
 * model first goes through clearStage, which finds or makes the stage and sets pivot_, the parent
 * under which the model is then made. A stage of its own is drawn on the screen or into picture_,
 * which lies in the UI as a raw image; one found in the scene is used as it is and not destroyed
 * here. Sequences and turns do nothing without a model, so load first and call StartLobbyAni after
 * it.
 */
#include "client/widgets/ModelViewer.h"

#include <algorithm>

#include "battle/monsters/MonsterGenerator.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/widgets/ViewerModels.h"
#include "core/containers/RandomPicks.h"
#include "core/random/MersenneTwister.h"
#include "core/text/Format.h"
#include "data/pets/PetData.h"
#include "data/pets/VehicleData.h"
#include "engine/device/Screen.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Graphic.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/pets/PetSchema.h"

namespace game {

AUTHORED(ModelViewer, Component, helperRes, optional(rawimageHolder), texSize, ambientColor, ModelRotateSpeed,
         autoRotateSpeed, m_modelRenderType, m_modelCameraOrthographic, m_modelCameraPosition,
         m_modelViewportRectXY, m_modelViewportRectWH, m_modelCameraDepth)

constexpr const char* standing = "LobbyAni_stand";

ModelViewer::ModelViewer() = default;
ModelViewer::~ModelViewer() = default;

// The scene may have taken it along.
bool ModelViewer::isThere() const {
    return model_ && model_->hasTransform();
}

// A new grade may make another thing of it.
static bool isSame(const std::shared_ptr<ItemSchema>& a, const std::shared_ptr<ItemSchema>& b) {
    return a->Id == b->Id && a->type == b->type;
}

// Items are compared in pairs and in order: one more, one fewer or two swapped count as a change,
// but a change to an item that keeps its Id and type does not.
bool ModelViewer::HasModelChanged(const MonsterInfo& a, const MonsterInfo& b) {
    return a.raceType != b.raceType || !std::ranges::equal(*a.items, *b.items, isSame);
}

// --- Its stage ---

ModelViewerHelper* ModelViewer::stage() {
    if (ownStage_) return ownStage_;
    if (frame_) Cleanup(); // the last scene has taken its own along
    for (ModelViewerHelper* const each : Scenes::all<ModelViewerHelper>()) {
        if (!each->viewerCamera) return each; // not that of another viewer
    }
    makeStage();
    return ownStage_;
}

void ModelViewer::makeStage() {
    // Only counts up, so stages are moved by 0, 5, 10 and so on, and a place is not given out
    // again after its stage is gone.
    static int32_t made = 0;
    ownStage_ = Templates::make<ModelViewerHelper>(helperRes, nullptr);
    if (!ownStage_ || !ownStage_->viewerCamera) return;
    SceneObject& place = *ownStage_->object();
    place.setPosition(place.position() +
                      Vector3(5.0f * static_cast<float>(made++), 0, 0)); // beside the others
    ownStage_->light.ambient = ambientColor;
    if (m_modelRenderType == ModelRenderType::Render3D) {
        drawOnScreen(*ownStage_->viewerCamera);
    } else {
        drawInPicture(*ownStage_->viewerCamera);
    }
}

void ModelViewer::drawOnScreen(Camera& camera) const {
    camera.object()->setLocalPosition(m_modelCameraPosition);
    // Clears only the depth, so the model stands before what is already drawn.
    camera.clear = Camera::Clear::Depth;
    camera.orthographic = m_modelCameraOrthographic;
    camera.viewport = {m_modelViewportRectXY.x, m_modelViewportRectXY.y, m_modelViewportRectWH.x,
                       m_modelViewportRectWH.y};
    camera.order = m_modelCameraDepth;
}

void ModelViewer::drawInPicture(Camera& camera) {
    // Held by this viewer; the camera and the raw image only point to it, so it must outlive their
    // use of it.
    picture_ =
        std::make_unique<RenderTexture>(static_cast<int32_t>(texSize.x), static_cast<int32_t>(texSize.y));
    camera.target = picture_.get();
    SceneObject* const holder = rawimageHolder ? rawimageHolder.get() : object();
    auto* const shown = SceneObject::create("TextureHolder", holder)->add<RawImage>();
    shown->object()->toFirst(); // what else the viewer has lies over it
    shown->texture = picture_.get();
    shown->catchesPointer = false;
    frame_ = &Rect::of(*shown->object());
}

// Makes the picture as high as the place where it lies, which may cut off its sides.
void ModelViewer::fitPicture() {
    if (!frame_) return;
    const float height = Rect::of(*frame_->object()->parent()).size().y;
    // Keeps the shape of texSize: for 512 by 256, in a place 300 high, it becomes 600 wide.
    frame_->setSize({height * texSize.x / texSize.y, height});
}

// Ready for another model, which is seen from the front. False without a stage.
bool ModelViewer::clearStage() {
    aniRoutine_.stop();
    model_.reset();
    // This may call Cleanup, so pivot_ is taken only afterwards, from the stage that counts now.
    const ModelViewerHelper* const place = stage();
    pivot_ = place ? place->modelPos : nullptr;
    if (pivot_) pivot_->setLocalRotation({});
    return pivot_;
}

void ModelViewer::Cleanup() {
    aniRoutine_.stop();
    model_.reset();
    if (frame_) frame_->object()->destroy();
    if (ownStage_) {
        ownStage_->object()->setActive(false); // its camera has no picture any more
        ownStage_->object()->destroy();
    }
    frame_ = nullptr;
    ownStage_ = nullptr;
    // Comes last, when the frame and the camera that point to it have been dealt with.
    picture_.reset();
}

// --- Who is on it ---

// False when the same is there, or nothing can be.
bool ModelViewer::load(const MonsterInfo& info, const std::string& idle,
                       const std::function<void(SceneObject& model)>& place) {
    // The same model stays, turned as it is, and its idle routine goes on.
    if (isThere() && !model_->hasChanged(info)) return false;
    if (!clearStage()) return false;
    auto made = Character::create(true, false, info.Id, info.raceType, *info.items, pivot_, idle);
    if (!made) return false;
    if (place) place(*made->model);
    model_ = std::make_unique<ChrModel>(std::move(made), info);
    // A viewer that is off loads its model hidden; onEnable shows it.
    activate(running());
    return true;
}

void ModelViewer::LoadCharacter(const MonsterInfo& info, const std::string& seq) {
    load(info, seq, {});
    // Also runs when load returns false, so the same character starts the sequence anew. LoadPet
    // returns in that case.
    StartSequence(seq);
}

void ModelViewer::LoadPet(const PetSchema& pet) {
    const PetData* const row = pet.data();
    if (!row) return LoadNull();
    const auto place = [&](SceneObject& model) {
        if (row->windowScale.present()) model.setLocalScale(row->windowScale->ToVector3());
        if (row->windowPos.present()) model.setLocalPosition(row->windowPos->ToVector3());
    };
    const auto info = MonsterGenerator::generatePet(0, {}, &pet);
    if (!info) return LoadNull(); // tables don't know its race
    if (!load(*info, standing, place)) return;
    StartSequence(standing);
    static_cast<ChrModel&>(*model_).playAliveEffects();
}

void ModelViewer::LoadVehicle(const VehicleSchema& vehicle) {
    if (isThere() && !model_->hasChanged(vehicle)) return StartSequence("Stand");
    if (!clearStage()) return;
    // The vehicle is destroyed with the model below. So nothing comes of one that is loaded too late.
    const auto loaded = [](Vehicle& made) { made.setLightProbe(false); };
    Vehicle* const made = Vehicle::create(*vehicle.type, pivot_, {}, true, loaded);
    // The stage is already empty, so a vehicle that cannot be made leaves nothing to see.
    if (!made) return;
    const Maybe<Vec3>& place = made->data().windowPos;
    if (place.present()) made->object()->setLocalPosition(place->ToVector3());
    model_ = std::make_unique<VehicleModel>(*made);
    activate(running());
}

void ModelViewer::LoadNull() {
    clearStage();
}

// --- What it does ---

void ModelViewer::StartSequence(const std::string& seq) {
    if (isThere()) model_->playSequence(seq);
}
void ModelViewer::SetIdleSeq(const std::string& seq) {
    if (isThere()) model_->setIdleSeq(seq);
}
bool ModelViewer::HasSequence(const std::string& seq) const {
    return isThere() && model_->hasSequence(seq);
}

void ModelViewer::StartLobbyAni(const std::string& stand, const std::string& idleFormat) {
    std::vector<std::string> idles;
    // Names with 1 to 8 are tried; the other form cuts the list at the first one that is missing.
    for (int32_t i = 1; i <= 8; ++i) idles.push_back(format(idleFormat, i));
    StartLobbyAni(stand, std::move(idles));
}

void ModelViewer::StartLobbyAni(const std::string& stand, std::vector<std::string> idles) {
    aniRoutine_.stop();
    if (!HasSequence(stand)) return;
    StartSequence(stand);
    SetIdleSeq(stand);
    // Cuts at the first gap: if the model has 1, 2 and 4, only 1 and 2 remain.
    idles.erase(std::ranges::find_if_not(idles, [this](const auto& each) { return HasSequence(each); }),
                idles.end());
    // Without idles, or while the viewer is off, no routine starts and the model keeps to its
    // stand.
    if (!idles.empty() && running()) aniRoutine_ = start(PlayRandomLobbyAni(std::move(idles)));
}

Routine ModelViewer::PlayRandomLobbyAni(std::vector<std::string> idles) {
    for (;;) {
        // Counted from the start of the last idle, not from its end.
        co_await seconds(static_cast<float>(MersenneTwister::Range(5, 10)));
        StartSequence(ContainerExtention::Pick(idles, MersenneTwister::instance));
    }
}

Animation* ModelViewer::GetAnimator() const {
    // Null on a stage that the scene brought, so changeStandAnimation does nothing there.
    return ownStage_ ? ownStage_->object()->getInTree<Animation>() : nullptr;
}
void ModelViewer::changeStandAnimation() {
    if (Animation* const animator = GetAnimator()) animator->play("Stand_1", WrapMode::Loop);
}

// --- Each frame, and the player's finger ---

void ModelViewer::onFrame() {
    fitPicture();
    if (!isThere()) return;
    model_->update();
    // The speed is in degrees a second: at 30, a frame of 0.02 seconds turns the model by -0.6.
    if (autoRotate && !modelDragging_) turn(-autoRotateSpeed * FrameLoop::deltaTime());
}

void ModelViewer::turn(float degrees) {
    pivot_->setLocalRotation(pivot_->localRotation() * Quaternion::Euler({0, degrees, 0}));
}

void ModelViewer::onDragBegin(PointerEvent&) {
    // A drag ends the random idles for good; only StartLobbyAni starts them again.
    aniRoutine_.stop();
    modelDragging_ = true;
}
void ModelViewer::onDrag(PointerEvent& event) {
    // Measured against the width of the screen, so the same share of it turns the model equally at
    // any resolution: with a ModelRotateSpeed of 100, a drag over a fifth of it gives -100
    // degrees.
    if (isThere()) turn(-5 * ModelRotateSpeed * event.delta.x / static_cast<float>(Screen::width()));
}

// --- Shown and hidden ---

void ModelViewer::Show() {
    object()->setActive(true);
}
void ModelViewer::Hide() {
    object()->setActive(false);
}
void ModelViewer::onEnable() {
    activate(true);
    StartSequence(standing);
}
void ModelViewer::activate(bool active) {
    // A stage that the scene brought is left on; there only the model is switched.
    if (ownStage_) ownStage_->object()->setActive(active); // its camera rests
    if (isThere()) model_->setActive(active);
}

} // namespace game
