/*
 * Leads a combatant along the ground with a fixed set of arrows, made once and then only moved,
 * shown or hidden. Each frame asks the path data for the goal; without one, or in battle,
 * everything is cleared. The costly part, finding the way and spreading points along it, runs only
 * when its timer is up or a refresh is asked for. Placing and turning the arrows on those points
 * goes on in each frame.
 */
#include "client/battle/view/indicators/PathIndicator.h"

#include <cmath>

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/debug/BattleDebugRenderer.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/Particles.h"

namespace game {

PathIndicator* PathIndicator::create(Combatant& combatant) {
    const ObjectAsset* const arrow =
        AssetLoader::LoadSceneObject(ResourcePath("Ui/Combat/PathIndicator.prefab"), true, true);
    if (!arrow) return nullptr;
    auto* const made = SceneObject::create("PathIndicator", combatant.object())->add<PathIndicator>();
    made->combatant_ = &combatant;
    made->effectRoot_ = SceneObject::create("efffectRoot", made->object());
    // The root hides all the arrows at once, whatever their own state, until the delay in
    // UpdateEffectOnTimer is over.
    made->effectRoot_->setActive(false);
    made->InitArrowEffects(*arrow);
    return made;
}
void PathIndicator::InitArrowEffects(const ObjectAsset& arrow) {
    for (auto& each : arrowEffects_) {
        each = arrow.make(effectRoot_);
        each->setActive(false);
        // Lets the particles start again whenever their arrow is switched on.
        for (auto* const particles : each->allInTree<Particles>(true)) particles->playOnEnable = true;
    }
}

const BattleWorld* PathIndicator::world() const {
    const Monster* const body = combatant_ ? combatant_->monster() : nullptr;
    return body ? &body->world : nullptr;
}
Vector3 PathIndicator::position() const {
    return combatant_->getPos();
}

void PathIndicator::onFrame() {
    // world() comes first: it is null when the combatant or his monster is gone, and the code
    // behind it uses both unchecked.
    if (!world() || combatant_->monster()->isInBattle() || !UpdatePathPoints()) return Clear();
    DrawPathPoints();
    UpdateEffectOnTimer();
}

void PathIndicator::Clear() {
    goal_.reset();
    ActiveArrowEffects(false);
}
void PathIndicator::ActiveArrowEffects(bool on) {
    // Only a real change gets past here. UpdatePathPoints calls this in each frame with a goal,
    // and the timer must not start over each time.
    if (on == std::exchange(effectOn_, on)) return;
    effectOnTimer_ = 0;
    if (!on) effectRoot_->setActive(false);
}
void PathIndicator::UpdateEffectOnTimer() {
    effectOnTimer_ += FrameLoop::deltaTime();
    // A goal that is lost within 1.5 seconds never shows an arrow.
    effectRoot_->setActive(effectOnTimer_ > 1.5f);
}

bool PathIndicator::UpdatePathPoints() {
    goal_ = pathData_ ? pathData_->GetNextPosition(position()) : std::nullopt;
    if (goal_) ActiveArrowEffects(true);
    return goal_.has_value();
}

void PathIndicator::DrawPathPoints() {
    remainingUpdateTime_ -= FrameLoop::deltaTime();
    // The exchange stands first so that the request is used up even when the time has run out as
    // well. The timer begins at 0, so the first goal gets its way at once.
    if (std::exchange(skipRefreshUpdateTime_, false) || remainingUpdateTime_ <= 0) {
        remainingUpdateTime_ = 2;
        // Kept until the next laying, since the first arrow starts from here and not from where
        // the combatant has walked meanwhile.
        pivotPosition_ = position();
        const std::vector<Vector3> pathPoints = BuildPaths();
        arrowPoints_ = CalcArrowPoints(pivotPosition_, pathPoints);
        if (enableDrawDebugPathLine) DrawDebugPathLines(pathPoints);
    }
    UpdateArrowPaths();
}

void PathIndicator::DrawDebugPathLines(const std::vector<Vector3>& pathPoints) const {
    Vector3 from = pivotPosition_;
    for (const Vector3& each : pathPoints)
        BattleDebugRenderer::instance().DrawLine(std::exchange(from, each), each, {1, 0, 0, 1});
}

static bool areOne(const Vector3& a, const Vector3& b) {
    return (a - b).sqrMagnitude() < 1e-10f;
}

std::vector<Vector3> PathIndicator::BuildPaths() const {
    std::vector<Vector3> points, others;
    world()->buildPath3(position(), *goal_, points, true);
    const std::optional<Vector3> next = pathData_->GetNextPosition(*goal_);
    // Path data with a single fixed goal answers with that same goal, which would make a second
    // way of no length.
    if (next && !areOne(*next, *goal_)) world()->buildPath3(*goal_, *next, others, true);
    points.insert(points.end(), others.begin(), others.end());
    return points;
}

std::vector<Vector3> PathIndicator::CalcArrowPoints(const Vector3& from,
                                                    const std::vector<Vector3>& pathPoints) {
    constexpr float ARROW_EFFECT_WAYPOINT_SPACE_MAX = 3, ARROW_EFFECT_WAYPOINT_SPACE_MIN = 1.5f;
    constexpr float ARROW_EFFECT_WAYPOINT_1ST_RATIO = 0.75f; // of the space, where only one would fit
    std::vector<Vector3> points;
    Vector3 prev = from;
    for (const Vector3& corner : pathPoints) {
        const float length = Vector3::Distance(prev, corner);
        float count = length > ARROW_EFFECT_WAYPOINT_SPACE_MIN ? 1 : 0;
        if (length > ARROW_EFFECT_WAYPOINT_SPACE_MAX) {
            // A leg of 7 gets floor(7 / 3) = 2 points, at 3.5 and 7. One of 5 would get a single
            // point, so it is divided by 2.25 instead, which gives 2, at 2.5 and 5. A leg of 4
            // still gets one and a leg of 2 gets one, both at the corner; up to 1.5 there is none.
            count = std::floor(length / ARROW_EFFECT_WAYPOINT_SPACE_MAX);
            if (count == 1) {
                count =
                    std::floor(length / (ARROW_EFFECT_WAYPOINT_SPACE_MAX * ARROW_EFFECT_WAYPOINT_1ST_RATIO));
            }
        }
        // The last point of a leg falls on its corner, as i / count is then 1. Points beyond the
        // number of arrows are dropped.
        for (float i = 1; i <= count && points.size() < ARROW_EFFECT_COUNT; ++i) {
            points.push_back(prev + (corner - prev) * (i / count));
        }
        prev = corner;
    }
    return points;
}

// Each arrow stands on the point before its own, and turns towards its own little by little.
void PathIndicator::UpdateArrowPaths() {
    constexpr float ARROW_EFFECT_DOWNSCALE_STEP = 0.1f, firstArrowPointOffset = 0.5f;
    Vector3 prev = pivotPosition_;
    for (std::size_t i = 0; i < arrowEffects_.size(); ++i) {
        SceneObject* const arrow = arrowEffects_[i];
        if (!arrow) continue;
        arrow->setActive(i < arrowPoints_.size());
        if (i >= arrowPoints_.size()) continue;
        const Vector3 way = arrowPoints_[i] - prev;
        // Moves the first arrow half a unit ahead of the start. The direction was taken before, so
        // it stays the same.
        if (i == 0) prev += way.GetNormalized() * firstArrowPointOffset;
        arrow->setPosition(StayOnGround::on(prev));
        arrow->setRotation(
            Quaternion::Slerp(arrow->rotation(), Quaternion::LookRotation(way), BattleTime::share(0.1f)));
        // Arrow 0 has full size and arrow 3 has 0.7; from arrow 9 on the scale stays at 0.1 and
        // cannot reach zero or turn negative.
        const float scale = std::max(1 - ARROW_EFFECT_DOWNSCALE_STEP * static_cast<float>(i), 0.1f);
        arrow->setLocalScale(Vector3::one * scale);
        prev = arrowPoints_[i];
    }
}

} // namespace game
