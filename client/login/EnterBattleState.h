#pragma once

#include <functional>
#include <memory>

#include "client/net/GameClient.h"

namespace game {

class BattleParam;
class BattleSnapshot;

namespace LoginStep {

// The battle into which the server has put the character.
struct BattleStateInfo {
    std::shared_ptr<BattleParam> battleParam;
    std::shared_ptr<BattleSnapshot> battleSnapshot;
};

} // namespace LoginStep

// Asks for that battle, once both clocks agree. What the server tells right behind its answer belongs to the
// battle already, so it has to be built in the callback. Throws an Exception with what players read or a key
// of "errormsgs", and whatever the callback throws.
Routine enterBattleState(Ref<GameClient> client,
                         std::function<void(const LoginStep::BattleStateInfo&)> onEntered);

} // namespace game
