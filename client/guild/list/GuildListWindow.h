#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "client/ui/windows/Parts.h"
#include "messages/guild/Guilds.h"

namespace game {

class AvatarWidget;
class GuildMarkWidget;

// A guild in a list.
class GuildListItemWidget : public Component {
public:
    Ref<GuildMarkWidget> mark;
    Ref<Label> tmp_lv, tmp_guildname, tmp_members, tmp_joinTypeText, tmp_point;
    Ref<AvatarWidget> masterAvatar;
    Ref<Label> tmp_ranking; // may be absent

    void Set(const GuildSchema& guild, int32_t memberNum, bool showRanking);
    COMPONENT
};

// All guilds, by pages: the next one comes when the player pulls the list past its end. What is there he may
// sort.
class GuildListWindow : public WidgetBase, public SmartGrid::IEmptyChecker {
public:
    Ref<TextInput> search;
    Ref<Button> Btn_Search, Btn_Create;
    Ref<TabMenu> tab_guildlv, tab_guildname, tab_guildmaster, tab_guildmember, tab_jointype, tab_activity;
    Ref<ScrollView> listScroll;
    Ref<SmartGrid> grid;

    using Entry = std::pair<std::shared_ptr<GuildSchema>, int32_t>; // a guild and how many members it has
    const std::vector<Entry>& guildList() const { return guildList_; }

    void Search();

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    bool isEmpty() override { return guildList_.empty() && !refreshing_; } // known only with the answer
    void GetGuildList();
    void onList(const NetMsg::GuildGetList::Result& reply);
    void RefreshList();
    bool CompareToSort(const Entry& l, const Entry& r) const;

    TabMenuGroup tabs_;
    std::vector<Entry> guildList_;
    std::string searched_;
    int32_t nextPage_ = 0;
    bool refreshing_ = false, hasMore_ = false;
};

} // namespace game
