#pragma once

#include "client/ui/windows/Parts.h"

namespace game {

class HeroPortraitWidget;

// Somebody whom the player has tapped, in short, and the way to him. Opened with a Ref<LobbyNpc>.
class NpcInfoWindow : public WidgetWindow {
public:
    Ref<HeroPortraitWidget> portrait;
    Ref<Label> tmp_name, tmp_level;
    Ref<Label> tmp_tribe, tmp_attproperty, tmp_specialability; // what only monsters have
    Ref<Button> btnAction; // the hero goes there; not to those who only stand about

    void linkAction();

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT
};

} // namespace game
