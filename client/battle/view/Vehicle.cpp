#include "client/battle/view/Vehicle.h"

#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "core/log/Logger.h"
#include "data/framework/Data.h"
#include "data/pets/VehicleTable.h"
#include "engine/scene/Renderer.h"

namespace game {

Vehicle* Vehicle::create(const std::string& id, SceneObject* parent, const Quaternion& rot, bool inUI,
                         const std::function<void(Vehicle&)>& onLoadComplete) {
    const VehicleData* const row = Data::VehicleTable()->Get(id);
    if (!row) return nullptr;
    auto* const made = SceneObject::create(row->id, parent)->add<Vehicle>();
    made->object()->setLocalRotation(rot);
    made->data_ = row;
    const Pooled model = BattleResourcePool::getAvailableInstance(row->model, made->object());
    if (!model) {
        Logger::Error(format("{0} {1} is not exist", row->id, row->model.path()));
        return made;
    }
    made->setModel(model, inUI);
    if (onLoadComplete) onLoadComplete(*made);
    return made;
}

void Vehicle::setModel(const Pooled& model, bool inUI) {
    model_ = model;
    model->setLocalScale(Vector3::one * (inUI ? data_->windowScale : data_->modelScale));
    animComp_ = model->getInTree<Animation>();
    linkBone_ = model->find(data_->linkbone.get());
    play();
}

void Vehicle::destroy() {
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
    return (linkBone_ ? linkBone_->rotation() : getRotation()) * turned;
}
void Vehicle::showModel(bool show) {
    if (model_) model_->setActive(show);
}

// --- What it does ---

void Vehicle::setMoving(bool moving) {
    if (std::exchange(moving_, moving) == moving) return;
    PlayAnimation(moving ? "Run" : "Stand", 1, WrapMode::Loop, true);
}
void Vehicle::PlayIdle() {
    PlayAnimation("Idle_1", 1, WrapMode::Once, true, "Stand");
}
void Vehicle::PlayAnimation(const std::string& name, float speed, WrapMode wrapMode, bool crossfade,
                            const std::string& nextani) {
    last_ = {name, speed, wrapMode, crossfade, nextani};
    play();
}
void Vehicle::play() {
    if (!animComp_) return;
    const float blend = last_.crossfade ? 0.2f : 0;
    if (AnimationState* const state = animComp_->play(last_.name, last_.wrapMode, blend)) {
        state->speed = last_.speed;
    }
    if (!last_.nextani.empty()) animComp_->queue(last_.nextani, WrapMode::Loop, blend);
}

} // namespace game
