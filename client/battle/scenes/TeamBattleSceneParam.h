#pragma once

#include "client/battle/scenes/BattleSceneParam.h"

namespace game {

// A battle of sides. Nobody is seen before it begins; then all vanish from where they wait, one by one, and
// arrive at their places. A derived class that adds to a step calls it here.
class TeamBattleSceneParam : public BattleSceneParam {
public:
    void doStart() override { hideUntilStart(); }
    Routine doPrepareArea(int32_t area, NetMsg::AreaPreparedNotify notify) override;
    void onMonsterDie(Monster& monster, uint64_t /*killerId*/) override { onHeroDied(monster, deathPopUp()); }

protected:
    virtual DeathPopUp deathPopUp() const { return DeathPopUp::Die; }
    virtual void onArrived(Combatant&) {} // at his place
    // Where no window tells the result: 10 s later, and what follows there. Again as long as he has to stay.
    static Routine returnToField(std::function<void()> postloadCallback);
};

} // namespace game
