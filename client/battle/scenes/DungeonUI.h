#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "client/ui/windows/Parts.h"
#include "data/field/BattleType.h"

namespace game {

class BattleSimulation;
class BattleTimer;
class Combatant;
class DungeonTicketTimerWidget;
class Entity;

// What one kind of battle shows besides the usual interface: its waves, times and scores. Its template is
// Ui/DungeonUI/ and the name of its class. BattleSceneParam::createDungeonUI makes it, and it goes with the
// battle.
class DungeonUI : public Component {
public:
    // --- Parts that a template may have ---
    Ref<SceneObject> wavePanel;
    Ref<Label> tmp_wave; // a LabelLocalFormat beside it has places for both numbers
    Ref<Slider> waveSlider;
    Ref<DungeonTicketTimerWidget> ticketTimer; // where a stay is paid by its length
    // Two that move into the main menu: below its quests, and among its parties, or below the quests as long
    // as it has none. They still end with this.
    Ref<Rect> questWidgetAnchor, partyWidgetAnchor;

    bool isForObserver = false; // the player only watches, and has no quests; set it before init

    // An override must call this one first.
    virtual void init(BattleSimulation& simulation);
    void Release() { simul_ = nullptr; }          // call it when the battle ends, a moment before this object
    virtual void OnExit() { askToLeave(); }       // the player wants to leave
    virtual void onWatchingChanged(Combatant*) {} // the camera follows somebody else, or nobody
    virtual void StartGame() {}                   // an area is about to be prepared
    virtual void EndGame() {}                     // the battle is over
    virtual void OnHeroEntered(Entity&);          // the hero is there
    // A total of 0 shows none.
    void SetWave(int32_t curWave, int32_t totalWave);

    // Returns an action that opens the window from which players enter such battles. Call that when the
    // player is back in his field.
    static std::function<void()> entrance(BattleType type);

    void onLateFrame() override { UpdateTicketTimer(); }
    void onDestroy() override;
    COMPONENT

protected:
    void UpdateTicketTimer();
    // Lets the timer show what is left of `totalTicks`, counted from `sinceTick`. Both are battle time.
    void showTimeLeft(BattleTimer& timer, int64_t totalTicks, int64_t sinceTick = 0) const;
    // Asks the player whether he wants to leave, by a text of "messagewindow". If he does, he goes back to
    // his field, where the callback is called. The timer of his ticket stops in the meantime, unless the
    // server refuses.
    void askToLeave(std::function<void()> postloadCallback = {},
                    const std::string& text = "confirm_exit_dungeon");
    BattleSimulation* simul() const { return simul_; }            // none before and after the battle
    uint32_t heroEnteredTime() const { return heroEnteredTime_; } // USec, 0 before

private:
    BattleSimulation* simul_ = nullptr;
    uint32_t heroEnteredTime_ = 0;
};

} // namespace game
