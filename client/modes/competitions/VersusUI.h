#pragma once

#include <functional>

#include "client/battle/scenes/DungeonUI.h"
#include "client/widgets/timers/BattleTimer.h"

namespace game {

class KillNotices;
class WidgetWindow;

// The interface of battles before which a window shows who will fight whom.
class VersusUI : public DungeonUI {
public:
    float readyDuration = 3;  // how many seconds before the beginning that window closes
    Ref<SceneObject> playing; // shown from then on

    void setPlaying(bool v);
    bool vsWindowOpened() const;
    void offerToLeave(); // for when the server does not tell the beginning: that window cannot be closed

    // Returns an action for when the player is back in his field. It opens the window from which he has come:
    // the entrance of that type of battle, or the custom matches.
    static std::function<void()> wayBack(BattleType type, bool isCustomMatch);

    void init(BattleSimulation& simulation) override;
    COMPONENT

protected:
    virtual WidgetWindow* openVsWindow() { return nullptr; } // none for a kind without one

private:
    Ref<WidgetWindow> vsWindow_;
};

// A duel, which lasts a minute.
class ArenaUI : public VersusUI {
public:
    static constexpr float duration = 60; // seconds

    Ref<BattleTimer> timer;

    void OnExit() override { askToLeave(entrance(BattleType::Arena)); }
    void onFrame() override;
    COMPONENT

protected:
    WidgetWindow* openVsWindow() override;
};

// All against all, in a storm that closes in.
class ShowDownUI : public VersusUI {
public:
    Ref<Label> remainPlayer; // how many are still there
    Ref<SceneObject> stormNotify;
    Ref<KillNotices> killPopUp;

    void ShowKill(uint64_t killer, uint64_t target); // the killer is 0 for the storm
    void ShowStorm() { stormNotify->setActive(true); }

    void init(BattleSimulation& simulation) override;
    void onFrame() override;
    COMPONENT

protected:
    void askToLeave(bool isCustomMatch);
    virtual int32_t remainTeamCount() const = 0;
};

class ShowDownSingleUI : public ShowDownUI {
public:
    void OnExit() override;
    COMPONENT

protected:
    WidgetWindow* openVsWindow() override;
    int32_t remainTeamCount() const override;
};

// All against all for a bounty. There is no window where players wait for the others.
class ShowDownSingleBountyUI : public ShowDownUI {
public:
    void OnExit() override { askToLeave(true); }
    void onEnable() override;
    void onDisable() override;
    COMPONENT

protected:
    int32_t remainTeamCount() const override;
};

} // namespace game
