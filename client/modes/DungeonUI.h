#pragma once

#include <cstdint>

#include "client/ui/windows/Parts.h"

namespace game {

class BattleSimulation;
class Combatant;
class Entity;

// What one kind of battle shows besides the usual interface: its waves, times and scores. Its template is
// Ui/DungeonUI/ and the name of its class. BattleSceneParam::createUI makes it, and it goes with the battle.
class DungeonUI : public Component {
public:
    Ref<SceneObject> wavePanel; // or none, as the next two
    Ref<Label> tmp_wave;        // a LabelLocalFormat beside it has places for both numbers
    Ref<Slider> waveSlider;

    virtual void init(BattleSimulation& simulation) { simul_ = &simulation; }
    virtual void OnExit() {}                      // the player wants to leave
    virtual void onWatchingChanged(Combatant*) {} // the camera follows somebody else, or nobody
    virtual void StartGame() {}                   // an area is about to be prepared
    virtual void EndGame() {}                     // the battle is over
    virtual void OnHeroEntered(Entity&);          // the hero is there
    // A total of 0 shows none.
    void SetWave(int32_t curWave, int32_t totalWave);
    COMPONENT

protected:
    BattleSimulation* simul() const { return simul_; }            // none before init
    uint32_t heroEnteredTime() const { return heroEnteredTime_; } // USec, 0 before

private:
    BattleSimulation* simul_ = nullptr;
    uint32_t heroEnteredTime_ = 0;
};

} // namespace game
