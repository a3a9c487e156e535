#pragma once

#include <array>
#include <memory>
#include <vector>

#include "client/battle/view/indicators/IPathData.h"
#include "engine/loop/FrameOrder.h"
#include "engine/objects/SceneObject.h"

namespace game {

class BattleWorld;
class Combatant;
class ObjectAsset;

// Arrows on the ground that lead a combatant to his next goal, and on towards the one after it. They come a
// moment after there is a goal, and go while he uses a skill. They stay where they are while he walks, and
// are laid anew every two seconds.
class PathIndicator : public Component {
public:
    static constexpr std::size_t ARROW_EFFECT_COUNT = 20;
    inline static bool enableDrawDebugPathLine = false; // developers see the way itself, too

    // Makes the indicator below the unit; none without a template of the arrow.
    static PathIndicator* create(Combatant& combatant);
    void destroy() { object()->destroy(); }

    // Null for no way: the arrows go.
    void SetPathData(std::shared_ptr<const IPathData> pathData) { pathData_ = std::move(pathData); }
    const std::shared_ptr<const IPathData>& pathData() const { return pathData_; }
    // Arrows are laid anew in the next frame: the player has sent him somewhere.
    static void SkipRefreshUpdateTime() { skipRefreshUpdateTime_ = true; }

    // The points to which arrows lead on a way from there through those corners. A short leg has none, a long
    // one several.
    static std::vector<Vector3> CalcArrowPoints(const Vector3& from, const std::vector<Vector3>& pathPoints);

    int frameOrder() const override { return FrameOrder::groundPins; } // when he has made his step
    void onFrame() override;

private:
    void InitArrowEffects(const ObjectAsset& arrow);
    const BattleWorld* world() const;
    Vector3 position() const;
    void Clear();
    void ActiveArrowEffects(bool on);
    void UpdateEffectOnTimer();
    bool UpdatePathPoints();
    void DrawPathPoints();
    std::vector<Vector3> BuildPaths() const;
    void UpdateArrowPaths();
    void DrawDebugPathLines(const std::vector<Vector3>& pathPoints) const;

    Ref<Combatant> combatant_;
    std::shared_ptr<const IPathData> pathData_;
    Ref<SceneObject> effectRoot_;
    std::array<Ref<SceneObject>, ARROW_EFFECT_COUNT> arrowEffects_;
    bool effectOn_ = false;
    float effectOnTimer_ = 0; // seconds since there is a goal

    std::optional<Vector3> goal_;
    std::vector<Vector3> arrowPoints_;
    Vector3 pivotPosition_; // where the arrows begin
    float remainingUpdateTime_ = 0;
    inline static bool skipRefreshUpdateTime_ = false;
};

} // namespace game
