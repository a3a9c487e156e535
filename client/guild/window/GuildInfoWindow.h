#pragma once

#include <cstdint>

#include "client/guild/window/GuildPage.h"

namespace game {

// One guild, the player's or another. Its tabs are for members alone, but for the first one.
class GuildInfoWindow : public WidgetWindow {
public:
    Ref<TabMenu> Tab_Basic, Tab_Members, Tab_Raid, Tab_ExpDungeon, Tab_Store, Tab_CastleBattle,
        Tab_CastleStore, Tab_GuildBattle;
    Ref<SceneObject> pages; // where they are

    void Set(uint64_t guildId) { guildId_ = guildId; }
    uint64_t guildId() const { return guildId_; } // 0 before the first one
    std::shared_ptr<DataStore::Guild> guild() const { return DataStore::instance().getGuild(guildId_); }
    bool checkAuthority(GuildMemberType atLeast) const; // the player has that rank in it

    void InitTabs() { tabs_.setSelected(Tab_Basic); } // before it is shown
    void selectTab(TabMenu* tab);                     // as a click does, with all that may refuse it
    bool IsSelectedTab(const TabMenu* tab) const { return tabs_.selected() == tab; }
    GuildPage* shownPage() const; // or none
    template <class T>
    T* page() const { // what also is this; none before it was first shown
        return pages_.find<T>();
    }

    void Show(bool show) override;
    bool Close() override; // false when only something over its page has closed
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    struct Page;
    static const Page all[];
    static const Page* pageOf(const GuildInfoWindow& window, const TabMenu* tab); // null for none

    bool checkTab(const TabMenu& tab);
    bool isOpen(const Page& page) const;
    void RefreshInfo(bool isChosen);
    void showTabs();

    TabMenuGroup tabs_;
    GuildPages pages_{*this, pages};
    uint64_t guildId_ = 0, lastGuildId_ = 0;
    bool isChosen_ = false; // it was shown, and not drawn yet
};

} // namespace game
