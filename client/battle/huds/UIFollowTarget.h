#pragma once

#include <functional>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "core/math/Vector2.h"
#include "engine/objects/SceneObject.h"

namespace game {

class BattleCamera;

// An element of the interface that stands over something in the world, always level and sharp: a name, a
// health bar, a number. Its object belongs below IBattleUI::hudRoot(). Over a unit of a battle:
//
//     Combatant* const view = WorldProxy::instance()->findCombatant(unit);
//     const auto head = [view = Ref(view)] { return view ? view->getAddPos() : Vector3(); };
//     UIFollowTarget::StartFollow(view->object(), head, *mark);
//     mark->setShouldShow(true);
//
// Nobody else removes it. What ends with its unit sees to that in `update`, since it has no frames of its own
// while its place is off the screen; `unit_` is a UnitLink:
//
//     bool Mark::update(const BattleCamera& camera) {
//         if (unit_ && !unit_->IsDead()) return UIFollowTargetHandlerBase::update(camera);
//         object()->destroy();
//         return false;
//     }
class UIFollowTargetHandlerBase : public Component {
public:
    inline static bool disableIfInvisible = true; // hidden while its place is not on the screen

    // Placed by UIFollowTarget::StartFollow; this alone only says where.
    void init(SceneObject* target, std::function<Vector3()> getAddPos, const Vector3& addPos);
    void clear();

    // The owner's wish. It is also hidden while its place is not on the screen.
    bool ShouldShow() const { return shouldShow_; }
    void setShouldShow(bool show);
    bool isEnabled() const { return isEnabled_; }

    virtual void OnVisibleUpdated();
    // Places it for a frame, also while it is hidden. False when it follows nothing any more.
    virtual bool update(const BattleCamera& gameCamera);
    virtual bool checkVisible() { return true; }

    void onDestroy() override { clear(); }
    COMPONENT

private:
    void OnStateChanged(bool visible);
    void OnPositionUpdated(const Vector2& screenPos);

    bool inited_ = false, isEnabled_ = true, shouldShow_ = false;
    Ref<SceneObject> followTarget_;
    std::function<Vector3()> getAddPos_;
    Vector3 addPos_;
    Vector2 savedPos_; // on the screen
};

// Moves whatever follows a target to its place on the screen, when everything else of the frame stands.
class UIFollowTarget : public ModuleBase<UIFollowTarget> {
public:
    // From now on, over a target and so far from it; without a target at a place of the world. The function
    // is asked in each frame.
    static void StartFollow(SceneObject* target, const Vector3& addPos, UIFollowTargetHandlerBase& handler);
    static void StartFollow(SceneObject* target, std::function<Vector3()> getAddPos,
                            UIFollowTargetHandlerBase& handler);
    static void StopFollow(UIFollowTargetHandlerBase& handler) { handler.clear(); }
    static bool ContainsFollowTargetHandler(const UIFollowTargetHandlerBase& handler);

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override { elements_.clear(); }
    void OnBattleStageRelease(SceneType, const FieldData*) override { elements_.clear(); }
    int frameOrder() const override { return FrameOrder::followers; }
    void onLateFrame() override;

private:
    static void join(UIFollowTargetHandlerBase& handler);
    static bool updateHandler(UIFollowTargetHandlerBase* handler);

    std::vector<Ref<UIFollowTargetHandlerBase>> elements_;
};

} // namespace game
