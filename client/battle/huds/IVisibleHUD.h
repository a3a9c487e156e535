#pragma once

#include "core/generic/Enum.h"

namespace game {

// The kind of unit over which a HUD stands.
GAME_ENUM(HudType, Player, Boss, Monster, NPC, Pet, Chaos)
// What that unit is to the player. For monsters it is how strong they are.
GAME_ENUM(HudTypeSub, Me, Other, Party, Guild, Union, OtherGuild, WeakenMob, NormalMob, StrongerMob,
          StrongestMob, Default, Company, Guard, Observer)

// A HUD over a combatant or a pet. HUDVisibleManager decides whether it shows.
class IVisibleHUD {
public:
    virtual HudType hudType() const = 0;
    virtual void RefreshHudType() = 0; // finds out anew what the unit is to the player
    virtual HudTypeSub GetHudType() const = 0;
    virtual void SetVisible(bool visible) = 0;

protected:
    ~IVisibleHUD() = default;
};

} // namespace game
