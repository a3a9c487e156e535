#pragma once

#include <functional>
#include <optional>

#include "engine/objects/SceneObject.h"
#include "engine/scene/Material.h"

namespace game {

class BattleWorld;

// A frame around the area of a dungeon, which shows while the hero is near its edge.
class BattleStageAreaEffect : public Component {
public:
    using GetHeroPos = std::function<std::optional<Vector3>()>; // none without a hero

    // Shows the edge of the present area, in place of an earlier one. Fields have none. The world must
    // outlive it.
    static void Set(const BattleWorld& world, GetHeroPos getHeroPos);
    static BattleStageAreaEffect* instance() { return instance_; }

    void SetState(bool state); // shown or not
    bool state() const { return state_; }
    Material* material() const { return material_; } // of the frame, or none

    void onFrame() override;

private:
    void init(const BattleWorld& world);

    inline static Ref<BattleStageAreaEffect> instance_;
    const BattleWorld* world_ = nullptr;
    Ref<SceneObject> eff_;
    Ref<Material> material_;
    GetHeroPos getHeroPos_;
    bool state_ = false;
};

} // namespace game
