#pragma once

#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/view/WorldProxy.h"

namespace game {

// A battle that is there for the client's managers and windows, by WorldProxy, without a scene or a server.
class SeenBattle {
public:
    SeenBattle(uint64_t teamId, BattleSimulation& battle)
        : stage_(SceneObject::create("stage")),
          view(teamId, *stage_->add<FieldBattleSceneParam>(), battle, stage_) {}
    ~SeenBattle() {
        if (stage_) stage_->destroyNow();
    }

private:
    Ref<SceneObject> stage_;

public:
    WorldProxy view;
};

} // namespace game
