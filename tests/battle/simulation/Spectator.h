#pragma once

#include <functional>
#include <string>
#include <vector>

#include "battle/events/IWorldEventCallback.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"

namespace game {

// A client that watches a server's battle from now on. All that it learns comes as the bytes of the
// protocol's messages, before its next frame; the rest it works out in a battle of its own. Once it is gone,
// the server's battle must not go on.
class Spectator {
public:
    explicit Spectator(BattleWorld& server);
    ~Spectator();

    // One frame, behind that of the server.
    void update(float seconds, int64_t now);
    // The host has begun to revive a unit, with these parts of its HP and MP. When it is done it raises
    // onMonsterRevive.
    void reviveStarted(Monster& unit, float hpRate, float mpRate);

    BattleWorld& world() const { return battle_.world(); }
    // When the client first saw something otherwise than the server had it, and what: "12.3s Wolf 65: HP 20,
    // client 30". Empty for never. News take a frame, so what is gone three frames later does not count.
    const std::string& firstDifference() const { return firstDifference_; }

private:
    class Sender;

    std::string difference() const;

    BattleWorld& server_;
    BattleSimulation battle_;
    std::shared_ptr<Sender> sender_;
    std::vector<std::function<void()>> inbox_;
    float frame_ = 0; // seconds of the last one
    int32_t differentFrames_ = 0;
    std::string firstDifference_;
};

} // namespace game
