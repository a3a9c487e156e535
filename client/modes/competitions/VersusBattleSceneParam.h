#pragma once

#include "client/battle/scenes/BattleSceneParam.h"
#include "client/modes/competitions/VersusUI.h"
#include "client/modes/watching/ObserverManager.h"

namespace game {

// A match for which all wait until its time has come: duels and showdowns. The server decides it, nobody
// plays by himself, and others may watch.
class VersusBattleSceneParam : public BattleSceneParam {
public:
    int64_t startTick = -1; // of the game, at which the match begins. -1 until it is known

    virtual bool IsObserver() const = 0; // the player only watches
    virtual void SetObserverData(BattleSimulation& simulation) = 0;
    void DestroyUI(); // also ends the watching

    VersusUI* getUI() override { return ui_; }
    void doStart() override;
    Routine doStartArea(int32_t area, NetMsg::AreaStartedNotify notify) override;
    void onFrame() override;
    void onEntityAdded(Entity& entity) override;
    // Friends of a party who fight each other look like opponents.
    bool GetHudTypeSub(const Monster& monster, HudTypeSub& hudTypeSub) const override;
    COMPONENT

protected:
    // Call it in doInit. It makes the battle's interface, or that for watchers if the player only watches.
    // The result may be none.
    template <class UI>
    void createUI() {
        if (IsObserver()) SetObserverData(*simul());
        ui_ = IsObserver() ? ObserverManager::getUI<UI>() : createDungeonUI<UI>();
    }
    void onNewBattle() override {
        startTick = -1;
        waited_ = 0;
    }
    virtual void onHeroWaits() {} // called when the player has arrived before the beginning is known

private:
    void hopeForStart();

    Ref<VersusUI> ui_;
    float waited_ = 0; // seconds, since the player was asked last
};

} // namespace game
