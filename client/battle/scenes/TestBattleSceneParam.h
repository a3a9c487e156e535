#pragma once

#include "client/battle/scenes/BattleSceneParam.h"

namespace game {

// Where developers try things out: nothing happens by itself.
class TestBattleSceneParam : public BattleSceneParam {
public:
    BattleType battleType() const override { return BattleType::Test; }
    COMPONENT
};

} // namespace game
