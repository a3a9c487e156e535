#pragma once

#include "client/social/panels/DropDownPanel.h"
#include "client/social/panels/UnionGuilds.h"

namespace game {

class GuildMarkWidget;

// The guilds that are united with the player's own.
class UnionWidget : public DropDownPanel {
public:
    Ref<SmartGrid> unionSmartGrid; // of UnionListItem

    void SetUnionBtn(TabMenu& button) { SetBtn(button); }

    void DoInvalidate() override;
    COMPONENT

private:
    void prepare() override { guilds_.onOpened(); }

    UnionGuilds guilds_;
};

class UnionListItem : public Component {
public:
    Ref<GuildMarkWidget> guildMark;
    Ref<Label> tmpGuildName;
    COMPONENT
};

} // namespace game
