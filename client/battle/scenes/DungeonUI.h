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

    bool isForObserver = false; // he only watches, and has no quests: set before init

    // Whoever overrides it calls it first.
    virtual void init(BattleSimulation& simulation);
    void Release() { simul_ = nullptr; }          // the battle goes, a moment before this
    virtual void OnExit() { askToLeave(); }       // the player wants to leave
    virtual void onWatchingChanged(Combatant*) {} // the camera follows somebody else, or nobody
    virtual void StartGame() {}                   // an area is about to be prepared
    virtual void EndGame() {}                     // the battle is over
    virtual void OnHeroEntered(Entity&);          // the hero is there
    // A total of 0 shows none.
    void SetWave(int32_t curWave, int32_t totalWave);

    // Opens the window from which the player enters such battles. For behind the way back to his field.
    static std::function<void()> entrance(BattleType type);

    void onLateFrame() override { UpdateTicketTimer(); }
    void onDestroy() override;
    COMPONENT

protected:
    void UpdateTicketTimer();
    // What is left of so much battle time, since a moment of it.
    void showTimeLeft(BattleTimer& timer, int64_t totalTicks, int64_t sinceTick = 0) const;
    // The text is one of "messagewindow". Whoever says Yes goes back to his field, and pays for no more time
    // unless the server keeps him.
    void askToLeave(std::function<void()> postloadCallback = {},
                    const std::string& text = "confirm_exit_dungeon");
    BattleSimulation* simul() const { return simul_; }            // none before and behind it
    uint32_t heroEnteredTime() const { return heroEnteredTime_; } // USec, 0 before

private:
    BattleSimulation* simul_ = nullptr;
    uint32_t heroEnteredTime_ = 0;
};

} // namespace game
