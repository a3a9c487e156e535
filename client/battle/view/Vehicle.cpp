/*
 * Shows a vehicle whose model comes later than its object: create returns at once, and load takes
 * the model from the pool when its bundle is ready. Until then isShown_ and last_ hold what was
 * asked for, and setModel applies both. A light probe setting is not kept in this way and needs
 * the model to be there. Moving drives the animation and the sounds together.
 */
#include "client/battle/view/Vehicle.h"

#include "client/app/sound/SoundPlayer.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/battle/presentation/character/AnimationCallback.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/ui/helpers/EngineHelper.h"
#include "core/log/Logger.h"
#include "data/framework/Data.h"
#include "data/pets/VehicleTable.h"
#include "engine/scene/Renderer.h"

namespace game {

Vehicle* Vehicle::create(const std::string& id, SceneObject* parent, const Quaternion& rot, bool inUI,
                         std::function<void(Vehicle&)> onLoadComplete) {
    const VehicleData* const row = Data::VehicleTable()->Get(id);
    // An unknown id gives null, and onLoadComplete is then never called.
    if (!row) return nullptr;
    auto* const made = SceneObject::create(row->id, parent)->add<Vehicle>();
    made->object()->setLocalRotation(rot);
    made->data_ = row;
    // load reads data_, so the row must be set before this.
    made->startForLife(made->load(inUI, std::move(onLoadComplete)));
    return made;
}

Routine Vehicle::load(bool inUI, std::function<void(Vehicle&)> onLoadComplete) {
    co_await AssetLoader::MakeReady({data_->model.bundle()});
    const Pooled model = BattleResourcePool::getAvailableInstance(data_->model, object());
    if (!model) {
        Logger::Error(format("{0} {1} is not exist", data_->id, data_->model.path()));
        // The vehicle stays without a model, and the caller is not told through onLoadComplete.
        co_return;
    }
    setModel(model, inUI);
    EngineHelper::setLayer(object()->layer, model);
    if (onLoadComplete) onLoadComplete(*this);
}

void Vehicle::setModel(const Pooled& model, bool inUI) {
    model_ = model;
    // Set at each load, as a pooled model may still have the scale of its last use, in a window or
    // in the field.
    model->setLocalScale(Vector3::one * (inUI ? data_->windowScale : data_->modelScale));
    model->setActive(isShown_);
    animComp_ = model->getInTree<Animation>();
    if (animComp_) animComp_->object()->need<AnimationCallback>(); // its hoofs are heard
    linkBone_ = data_->linkbone.empty() ? nullptr : EngineHelper::findChild(model, data_->linkbone);
    doPlayAnimation();
}

void Vehicle::destroy() {
    stopRunSound();
    setLightProbe(true); // the next one may be in the field
    // Given back before the object goes, since the model was placed under it.
    BattleResourcePool::poolResource(model_);
    object()->destroy();
}

const std::string& Vehicle::id() const {
    return data_->id;
}
Vector3 Vehicle::linkPos() const {
    return data_->linkPos.present() ? data_->linkPos->ToVector3() : Vector3::zero;
}
Quaternion Vehicle::getLinkRotation() const {
    const Quaternion turned =
        data_->linkRot.present() ? Quaternion::Euler(data_->linkRot->ToVector3()) : Quaternion::identity;
    // The row's turn is multiplied on the right, so it counts in the axes of the bone, or of the
    // vehicle if no bone is found.
    return (linkBone_ ? linkBone_->rotation() : getRotation()) * turned;
}
void Vehicle::showModel(bool show) {
    isShown_ = show;
    if (model_) model_->setActive(show);
}
void Vehicle::setLightProbe(bool v) {
    if (!model_) return;
    for (Renderer* const each : model_->allInTree<Renderer>(true)) each->usesLightProbes = v;
}

// --- What it does ---

void Vehicle::setMoving(bool moving) {
    // Only a change acts; repeating a value would restart the animation and add more sounds.
    if (std::exchange(moving_, moving) == moving) return;
    if (moving) {
        PlayAnimation("Run", 1, WrapMode::Loop, true);
        playRunSound();
    } else {
        StopAnimation();
        stopRunSound();
    }
}
void Vehicle::PlayIdle() {
    // Plays Idle_1 once and then loops Stand, which doPlayAnimation queues behind it.
    PlayAnimation("Idle_1", 1, WrapMode::Once, true, "Stand");
}
void Vehicle::PlayAnimation(const std::string& name, float speed, WrapMode wrapMode, bool crossfade,
                            const std::string& nextani) {
    // Stored first, so that a call before the model is there is played by setModel later.
    last_ = {name, speed, wrapMode, crossfade, nextani};
    doPlayAnimation();
}
void Vehicle::doPlayAnimation() {
    if (!animComp_) return;
    if (!animComp_->has(last_.name)) {
        // What plays now goes on, and nextani is not queued either.
        return Logger::Warning(format("PlayAnimation = {0} // {1} is not there", object()->name, last_.name));
    }
    const float blend = last_.crossfade ? 0.2f : 0;
    // The speed applies to this animation, not to the queued one.
    animComp_->play(last_.name, last_.wrapMode, blend)->speed = last_.speed;
    if (!last_.nextani.empty()) animComp_->queue(last_.nextani, WrapMode::Loop, blend);
}

// --- What is heard of it ---

void Vehicle::playRunSound() {
    const auto play = [this](const SoundPath& path, float delay, bool loop) {
        SfxHandle* const sound = SoundPlayer::PlaySfx3D(path, object()->position(), delay, loop,
                                                        data_->volume, data_->pitch, object());
        // A sound that could not be played is not kept.
        if (sound) runningFx_.emplace_back(sound);
    };
    play(data_->runStartFx, 0, false);
    // The loop begins 0.2 seconds after the starting sound.
    play(data_->runLoopFx, 0.2f, true);
}
void Vehicle::stopRunSound() {
    // The list is emptied first, so destroy after setMoving(false) finds nothing more to stop.
    for (const auto& each : std::exchange(runningFx_, {})) {
        if (each) each->Stop(false);
    }
}

} // namespace game
