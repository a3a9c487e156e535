#pragma once

#include "client/battle/scenes/BattleSceneParam.h"

namespace game {

// A battle of sides. Nobody is seen before it begins; then all vanish from where they wait, one by one, and
// arrive at their places. A derived class that overrides one of these functions must call it, too.
class TeamBattleSceneParam : public BattleSceneParam {
public:
    void doStart() override { hideUntilStart(); }
    Routine doPrepareArea(int32_t area, NetMsg::AreaPreparedNotify notify) override;
    void onMonsterDie(Monster& monster, uint64_t /*killerId*/) override { onHeroDied(monster, deathPopUp()); }

protected:
    virtual DeathPopUp deathPopUp() const { return DeathPopUp::Die; }
    virtual void onArrived(Combatant&) {} // called when a unit has arrived at its place
    // For battles without a window for the result: takes the player back to his field after 10 s, and calls
    // the callback there. If the server refuses, it tries again.
    static Routine returnToField(std::function<void()> postloadCallback);
};

} // namespace game
