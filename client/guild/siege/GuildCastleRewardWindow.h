#pragma once

#include "client/ui/windows/Parts.h"

namespace game {

// What a castle brings to the guilds that fight for it, by their places. It gets the castle's id.
class GuildCastleRewardWindow : public ModalWindow {
public:
    Ref<Label> rewardCastleName;
    Ref<SmartGrid> rewardGrid; // of GuildCastleRewardItem
    Ref<Button> Btn_Close;

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT
};

class GuildCastleRewardItem : public Component {
public:
    Ref<Label> rank, crystals;
    COMPONENT
};

} // namespace game
