#pragma once

#include "client/ui/sliders/OptionSlider.h"
#include "client/ui/tabs/TabMenu.h"
#include "client/ui/windows/WidgetWindow.h"

namespace game {

class OptionSchema;

// What others may do with the character, and what the chat shows.
class OptionGameFuncWindow : public WidgetWindow {
public:
    // The server keeps these with the character.
    Ref<TabMenu> allowWhisper, allowFriend, allowPartyInvite, allowProposeInvite, allowaAdoptInvite,
        allowProposePopup, allowCheckStat;
    // These belong to this device.
    Ref<TabMenu> monsterChatBalloon, miniChatWorldOn;
    Ref<OptionSlider> autoBattleSight; // may be absent: nothing goes by it

    void onCreate() override;
    void DoInvalidate() override;
    COMPONENT

private:
    struct Permission {
        TabMenu* toggle;
        bool OptionSchema::*flag;
    };
    std::vector<Permission> permissions() const;
    void sendOptionChanged();
};

} // namespace game
