#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <set>
#include <vector>

#include "client/guild/window/GuildPage.h"

namespace game {

class GuildBasicWidget;
class GuildUnionWidget;

// The guilds with which the player's guild has a union, each with its home, and for leaders the requests.
class GuildUnionWindow : public GuildPage, public IGuildUnionPage {
public:
    std::vector<Ref<TabMenu>> Tab_UnionGuildList; // as many as a guild may have unions
    Ref<TabMenu> Tab_Union;                       // the requests
    Ref<GuildUnionWidget> unions;
    Ref<GuildBasicWidget> basic;

    void clearUnions() override;
    void PopupUnionDestroy(uint64_t guildId, const std::shared_ptr<GuildUnionSchema>& ended,
                           std::function<void()> onDone) override;

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    std::vector<uint64_t> allies() const; // the oldest first
    bool showTabs();
    void showNames();
    void showContent(const TabMenu* tab);
    void showGuild(uint64_t guildId);

    TabMenuGroup tabs_;
    std::map<uint64_t, std::shared_ptr<GuildSchema>> guildNameData_;
    std::set<uint64_t> asked_; // for their names
    uint64_t askedGuild_ = 0;  // for its home: once, until the player chooses one again
};

} // namespace game
