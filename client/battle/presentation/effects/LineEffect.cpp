/*
 * Draws a line or trail by asking the holder for points along the way to the target. create
 * borrows an effect with a Line from the pool, and the component redraws it each frame unless it
 * is static. A trail shows just a stretch of the way, which setRate moves on. When the component
 * is disabled, the borrowed effect goes back to the pool.
 */
#include "client/battle/presentation/effects/LineEffect.h"

#include <algorithm>

#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/view/BattleTime.h"
#include "client/ui/motion/AnimatedUVs.h"
#include "core/math/MathHelper.h"

namespace game {

static Vector3 getStartPos(const SceneObject* startParent, const Vector3& startLocalPos) {
    // Without a parent the same numbers count as a place in the world.
    return startParent ? startParent->toWorld(startLocalPos) : startLocalPos;
}

LineEffect* LineEffect::create(SceneObject* startParent, const Vector3& startLocalPos,
                               const LineEffectData& effData, EffectPartner<IEffectHolder> holder,
                               EffectPartner<IEffectTarget> target) {
    if (effData.eff1.isEmpty()) return nullptr;
    Pooled object =
        BattleResourcePool::getAvailableInstance(effData.eff1, getStartPos(startParent, startLocalPos));
    Line* const line = object ? object->getInTree<Line>() : nullptr;
    if (!line) {
        // An effect without a Line is of no use here, but it was borrowed and has to go back.
        BattleResourcePool::poolResource(object);
        return nullptr;
    }
    // The points are worked out in world coordinates, so the line must not add its object's place
    // to them.
    line->inWorld = true;
    auto* const made = SceneObject::create("LineEffect")->add<LineEffect>();
    made->effData_ = effData;
    made->holder_ = std::move(holder);
    made->target_ = std::move(target);
    made->startParent_ = startParent;
    made->startLocalPos_ = startLocalPos;
    made->line_ = object;
    // Drawn at once, after all fields are set; for a static line this is the only time.
    made->drawAll();
    return made;
}

Line* LineEffect::doCreateLineRenderer(const LineEffectConfig& config) {
    if (!config || !BattleResourcePool::Instance) return nullptr;
    Line* const line = SceneObject::create("_line")->add<Line>();
    line->materials = {BattleResourcePool::Instance->materials.getMaterial(config.materialPath)};
    line->startWidth = line->endWidth = config.width;
    if (config.uvSpeed != 0) line->object()->add<AnimatedUVs>()->speed = config.uvSpeed;
    return line;
}

// The effect goes back to the pool without its line, so the next owner of the effect gets a line of his own.
void LineEffect::onDisable() {
    BattleResourcePool::poolResource(line_);
    object()->destroy();
}

void LineEffect::onFrame() {
    // A duration of 0 or less means no limit, and then the time is not even counted.
    if (effData_.duration > 0 && (elapsed_ += BattleTime::deltaTime()) >= effData_.duration) {
        return object()->destroy();
    }
    if (effData_.lineType != LineEffectData::LineType::Static) drawAll();
}

void LineEffect::drawAll() {
    // Twenty steps give 21 points over the whole way.
    if (effData_.lineType != LineEffectData::LineType::Trail) return draw(20, 0, 1);
    // The trail runs from rateLength behind the current rate up to it: with a rate of 0.5 and a
    // length of 0.2, from 0.3 to 0.5. Near the start it is cut to what lies behind it. At least
    // one step is needed, because draw divides by the number of steps.
    draw(std::max(effData_.trailLength, 1), MathHelper::Clamp01(rate_ - effData_.rateLength),
         MathHelper::Clamp01(rate_));
}

// A stretch of the way, in so many steps.
void LineEffect::draw(std::size_t last, float from, float to) {
    Line* const line = line_ ? line_->getInTree<Line>() : nullptr;
    // Once the holder is gone the line keeps its last points.
    if (!line || !holder_) return;
    const Vector3 start = getStartPos(startParent_, startLocalPos_);
    Vector3 target;
    // Reset on failure, because the call may have written to target before it gave up.
    if (!target_ || !target_->getEffectTargetPos(effData_.targetPivot, target)) target = {};
    line->points.resize(last + 1);
    for (std::size_t i = 0; i <= last; ++i) {
        // Runs from 0 to exactly 1, so both ends of the stretch are drawn.
        const float part = static_cast<float>(i) / static_cast<float>(last);
        holder_->getTrailPos(from + (to - from) * part, start, target, line->points[i]);
    }
}

} // namespace game
