#pragma once

#include "battle/actions/ActionState.h"

namespace game {

// A unit comes back to life. The server decides when: on a client it lasts until stop, and the state of the
// unit that the server sends then ends it.
class ReviveAction final : public ActionState {
public:
    using ActionState::ActionState;
    const char* Name() const override { return "ReviveAction"; }

    // Brings the unit back with these parts of its health and mana, after so many seconds.
    void start(float hpRate, float mpRate, float reviveAfter, bool server);
    void stop();

private:
    bool OnUpdate(float deltaTime) override;
    void OnLeave() override;
    void doSync(ISynchronizer& s) override;

    float remainTime_ = 0;
    float hpRate_ = 0;
    float mpRate_ = 0;
    bool server_ = false;
};

} // namespace game
