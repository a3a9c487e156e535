/*
 * Draws up to two pooled lines straight from a holder to a target and keeps them there for a set
 * time. create places them once; after that each late frame asks for both ends again, unless the
 * data say the line is still. The last known ends are stored, and they stand in when holder or
 * target can no longer answer.
 */
#include "client/battle/presentation/effects/LineEffect2.h"

#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "core/time/GameTime.h"
#include "engine/scene/Line.h"

namespace game {

LineEffect2* LineEffect2::create(const EffectData& effectData, EffectPartner<IEffectHolder> chr,
                                 EffectPartner<IEffectTarget> target) {
    if (!effectData.lineEffectData) return nullptr;
    auto* const made = SceneObject::create("LineEffect")->add<LineEffect2>();
    made->startTick_ = GameTime::GetLocalTick();
    made->chr_ = std::move(chr);
    made->target_ = std::move(target);
    made->effData_ = effectData;
    // Needs chr_ and effData_, so it has to come after they are set.
    const Vector3 body = made->GetBodyPosition();
    made->object()->setPosition(body);
    for (const ResourcePath& path : {effectData.lineEffectData.eff1, effectData.lineEffectData.eff2}) {
        const Pooled object =
            path.isEmpty() ? Pooled() : BattleResourcePool::getAvailableInstance(path, body);
        // Either effect may be missing; the other is still shown.
        if (!object) continue;
        object->setParent(made->object());
        made->lineObjects_.push_back(object);
    }
    made->UpdatePositions(body, made->GetTargetPosition());
    return made;
}

Vector3 LineEffect2::GetBodyPosition() const {
    IEffectHolder::SpawnArgs args;
    if (!chr_ || !chr_->getSpawnArgs(effData_.GetAttachToLower(), args)) return body_;
    // The offset from the data is added before the parent's transform, so it turns and moves with
    // the parent.
    const Vector3 pos = effData_.pos + args.localAddPos;
    return args.parent ? args.parent->toWorld(pos) : pos;
}
Vector3 LineEffect2::GetTargetPosition() const {
    Vector3 pos;
    return target_ && target_->getEffectTargetPos(effData_.lineEffectData.targetPivot, pos) ? pos : end_;
}

void LineEffect2::UpdatePositions(const Vector3& bodyPos, const Vector3& targetPos) {
    body_ = bodyPos;
    end_ = targetPos;
    object()->setPosition(bodyPos);
    for (const Pooled& each : lineObjects_) {
        Line* const line = each ? each->getInTree<Line>() : nullptr;
        if (!line) continue;
        line->inWorld = false;
        // Points are relative to the object, which now stands at the start: from (2,0,0) to
        // (5,0,0) the line ends at (3,0,0).
        line->points = {Vector3(), targetPos - bodyPos};
    }
}

void LineEffect2::onLateFrame() {
    const LineEffectData& data = effData_.lineEffectData;
    // Time is taken from the local clock and not from battle time. A duration of 0 is no endless
    // line here: it ends once any time has passed.
    if (GameTime::ticksToSec(GameTime::GetLocalTick() - startTick_) > data.duration) object()->destroy();
    if (!data.still) UpdatePositions(GetBodyPosition(), GetTargetPosition());
}

void LineEffect2::onDestroy() {
    // The lines hang from this object but are borrowed, so they are given back when it goes.
    for (Pooled& each : lineObjects_) BattleResourcePool::poolResource(each);
}

} // namespace game
