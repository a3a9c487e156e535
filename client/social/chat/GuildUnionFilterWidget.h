#pragma once

#include "client/social/panels/UnionGuilds.h"
#include "client/ui/windows/Parts.h"

namespace game {

class GuildMarkWidget;

// Which of the united guilds take part in what the player says and reads in their channel.
class GuildUnionFilterWidget : public WidgetBase {
public:
    Ref<SmartGrid> unionListGrid; // of GuildUnionFilterListItem

    void onOpened() { guilds_.onOpened(); }
    void DoInvalidate() override;
    COMPONENT

private:
    UnionGuilds guilds_;
};

// A guild in the list of GuildUnionFilterWidget: selected as long as the player reads what it says.
class GuildUnionFilterListItem : public TabMenu {
public:
    Ref<GuildMarkWidget> mark;

    uint64_t guildId = 0;
    std::shared_ptr<GuildSchema> info; // null while nothing is known of it

    void Set(uint64_t newGuildId, std::shared_ptr<GuildSchema> newInfo);
    void OnClicked();
    void onCreate() override;
    COMPONENT
};

} // namespace game
