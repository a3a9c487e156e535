#pragma once

#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/battle/huds/IVisibleHUD.h"

namespace game {

// What the player wants to see over others.
GAME_ENUM(HudVisibleState, HideAll, OnlyParty, ShowAll)
// Which HUDs an option is for; none for those of combatants who are no monsters.
GAME_ENUM(HudObjectType, none, monster, pet)

// Decides over whom a battle shows names and bars: by the player's options, and only few of them while there
// is a crowd.
class HUDVisibleManager : public ModuleBase<HUDVisibleManager> {
public:
    // Tells the HUD now and at each change whether it is shown, for as long as it lives.
    void subscribe(IVisibleHUD* hud);
    void unsubscribe(const IVisibleHUD* hud);
    bool isVisible(IVisibleHUD& hud) const;

    using Huds = std::vector<Ref<IVisibleHUD>>;
    void SetState(HudObjectType objecttype);                      // an option has changed, or the party
    void SetState(HudVisibleState state, const Huds& huds) const; // of combatants
    void SetBusy(bool busy);                                      // there is a crowd
    // Sets `busy` when there is a crowd. False before the first battle.
    static bool CheckBusy(bool& busy);

    Routine DoInit(TaskToken) override;
    void DoRelease() override { huds_.clear(); }

private:
    Routine AutoControlHudVisivility();
    HudVisibleState curState() const;
    void onHidePlayer(); // the option has changed
    bool hidePlayer() const;
    bool petHudActive() const;
    bool monsterHudActive() const;

    bool busy_ = false;
    Huds huds_;
};

} // namespace game
