#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "client/guild/window/GuildPage.h"
#include "client/net/stores/IGuildWindow.h"
#include "data/quests/ContentType.h"
#include "messages/guild/Guilds.h"

namespace game {

class GuildCreateWidget;
class GuildInfoWindow;
class GuildListWindow;
class StoreData;

// All about guilds: their list, the player's own one, others, and what leads a guild. As a way it gets the
// name of a page of the own guild, "raid", "expdungeon", "castlebattle" or "pvp", or nothing. Elsewhere:
//
//     if (auto* const window = GuildWindow::open()) window->showGuildByName("Wanderers");
class GuildWindow : public WidgetWindow, public IGuildWindow {
public:
    Ref<GuildListWindow> list;
    Ref<GuildInfoWindow> info;
    Ref<GuildCreateWidget> create; // over the list
    Ref<SceneObject> pages;        // where those for leaders and for unions are
    Ref<TabMenu> Tab_MyGuild, Tab_List, Tab_Manage, Tab_Union, Tab_OtherInfo;
    Ref<SceneObject> Waiting; // the player's guild has not let him in yet

    static GuildWindow* instance(); // none before it was first opened
    static GuildWindow* open();     // none when the operators have closed guilds
    static void Refresh(bool showList);

    // --- Its pages. An id of 0 is the player's own guild ---

    void showList();
    void showCreate();
    void showUnion();
    // What follows is dropped when the window closes, when it asks for another guild and when there is none.
    void showGuild(uint64_t guildId, std::function<void()> onComplete = {});
    void showGuildByName(const std::string& guildName, std::function<void()> onComplete = {});
    void showGuildManage(uint64_t guildId = 0);
    void showGuildRaid();
    void showGuildExpDungeon();
    void showGuildCastleBattle();
    void showGuildPvP(uint64_t guildId = 0);
    // These two also ask whether to buy that entry.
    void showCastlStore(const StoreData& storeData);
    void showGuildStore(const StoreData& storeData);

    uint64_t otherGuildId() const { return otherGuildId_; } // that is shown, 0 for none

    void Show(bool show) override;
    bool Close() override; // from other pages it goes back to the own guild, or to the list
    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    COMPONENT

    // --- What the guild's messages say ---
    void Refresh() override { Invalidate(); }
    void clearUnions() override;
    void invalidateUnions() override;
    void PopupUnionDestroy(uint64_t guildId, const std::shared_ptr<GuildUnionSchema>& ended,
                           std::function<void()> onDone) override;
    void OnCastleBattle_StartNotify() override;
    void OnCastleBattle_Enter() override;

private:
    using Tab = Ref<TabMenu> GuildInfoWindow::*; // of the own guild's page

    void begin();
    void OnTabChanged(const TabMenu* tab);
    void showMine();
    void load(const NetMsg::GuildGetBasicInfo& request, std::function<void()> then);
    void loadAgain();
    void OnGuildInfo(uint64_t guildId);
    void DoShowGuildInfo(ContentType battle, uint64_t guildId, Tab tab, std::function<void()> then = {});
    void showStore(const StoreData& storeData, Tab tab);
    void showChild(WidgetBase* page);
    void showTabs();
    bool isOwnPage() const; // whether it shows one that only his own guild has
    void leaveOwnPages();
    void OnGuildInfoChanged(bool banned);
    void OnGuildMasterChanged();

    TabMenuGroup tabs_;
    GuildPages others_{*this, pages};
    std::function<void()> onCompleteCallback_; // once the server has told of a guild
    uint64_t otherGuildId_ = 0;
    std::string otherGuildName_;
};

} // namespace game
