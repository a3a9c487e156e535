/*
 * Lists the guilds that match a search text and lets the player load more, sort them and open one.
 * Search() resets the paging state and requests page 0; onList() appends what arrives to
 * guildList_, and RefreshList() sorts that and fills the grid. A pull past the end requests
 * nextPage_, with hasMore_ and refreshing_ as its gate. Sorting works on the guilds loaded so far,
 * so a change of tab reorders them without a request.
 */
#include "client/guild/list/GuildListWindow.h"

#include <algorithm>
#include <tuple>

#include "client/guild/window/GuildWindow.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/texts/GuildDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "client/widgets/marks/GuildMarkWidget.h"
#include "core/definitions/TextLength.h"
#include "core/text/TextUtil.h"
#include "data/characters/levels/LevelTable.h"
#include "data/parameters/GameParameters.h"

namespace game {

AUTHORED(GuildListItemWidget, Component, mark, tmp_lv, tmp_guildname, masterAvatar, tmp_members,
         tmp_joinTypeText, tmp_point, optional(tmp_ranking))
AUTHORED(GuildListWindow, WidgetBase, search, Btn_Search, Btn_Create, tab_guildlv, tab_guildname,
         tab_guildmaster, tab_guildmember, tab_jointype, tab_activity, listScroll,
         rows<GuildListItemWidget>(grid))

// --- A row ---

void GuildListItemWidget::Set(const GuildSchema& guild, int32_t memberNum, bool showRanking) {
    // The level is worked out from the guild's exp, and the member limit shown in tmp_members
    // depends on it in turn.
    const int32_t level = Data::LoadedTable<LevelTable>().GetLevel("guild", guild.exp, GradeType::None);
    const auto& rules = Data::LoadedTable<GameParameters>().guildParameters;
    mark->Set(guild.Id, guild.mark);
    GUIHelper::setLevel(tmp_lv, level);
    tmp_guildname->setText(*guild.guildName);
    masterAvatar->Set(guild.masterId, *guild.masterName);
    GUIHelper::setRate(tmp_members, memberNum, rules.GetMaxMemberNum(level));
    const bool isOpen = guild.joinType != GuildSchema::JoinType::InviteOnly;
    if (EngineHelper::setActive(tmp_joinTypeText, isOpen))
        tmp_joinTypeText->setText(GuildDescTool::buildJoinType(guild.joinType));
    GUIHelper::setPercent(tmp_point, GuildDescTool::activityOf(guild), 0);
    if (EngineHelper::setActive(tmp_ranking, showRanking))
        GUIHelper::setInt(tmp_ranking, guild.ranking, true);
}

// --- The list ---

void GuildListWindow::onCreate() {
    search->limit = TextLength::GuildName;
    search->changed.add([this](const std::string&) { GUIHelper::RemoveTagOfInput(search); });
    search->editEnded.add([this](const std::string&, TextInput::End end) {
        if (end == TextInput::End::Enter) Search();
    });
    onClick(Btn_Search, [this] { Search(); });
    onClick(Btn_Create, [] { GuildWindow::instance()->showCreate(); });
    tabs_.init<TabMenu>(
        {tab_guildlv, tab_guildname, tab_guildmaster, tab_guildmember, tab_jointype, tab_activity});
    // Selected before OnTabChanged is set, so this first choice does not run RefreshList().
    tabs_.setSelected(tab_guildlv);
    grid->SetEmptyChecker(this);
    tabs_.OnTabChanged = [this](TabMenu&) { RefreshList(); };
    listScroll->scrolled.add([this](Vector2 position) {
        // One pull can report such a position many times; refreshing_ holds further requests back
        // until an answer or an error.
        if (position.y < 0 && hasMore_ && !refreshing_) GetGuildList();
    });
}

void GuildListWindow::Show(bool show) {
    WidgetBase::Show(show);
    if (!show) return;
    // Reset before Search() reads the field, so the filter of an earlier visit is not used again.
    search->setQuietly("");
    Search();
    TutorialMgr::ShowTutorial(object(), TutorialInfoType::Info_21);
}

void GuildListWindow::Search() {
    searched_ = search->text();
    nextPage_ = 0;
    guildList_.clear();
    hasMore_ = false;
    GetGuildList();
}

// A page that did not come is asked for again. What an earlier search brings late is dropped.
void GuildListWindow::GetGuildList() {
    refreshing_ = true;
    NetMsg::GuildGetList request;
    request.filter = searched_;
    request.page = nextPage_;
    fetch(
        this, request, [this](const NetMsg::GuildGetList::Result& reply) { onList(reply); },
        [this](const ReqError&) {
            // Search() has set hasMore_ to false, so unless it is set here a failed first page
            // could not be pulled for again. nextPage_ is unchanged, so the retry asks for the
            // same page.
            refreshing_ = false;
            hasMore_ = true;
        });
}

void GuildListWindow::onList(const NetMsg::GuildGetList::Result& reply) {
    refreshing_ = false;
    // Only an empty page marks the end, so after the last filled page one more pull still sends a
    // request.
    hasMore_ = !reply.guilds.empty();
    ++nextPage_;
    // Guilds and member counts are parallel lists; the shorter one sets the limit.
    for (std::size_t i = 0; i < std::min(reply.guilds.size(), reply.guildMemberNums.size()); ++i) {
        const auto& guild = reply.guilds[i];
        const auto isSame = [&](const Entry& each) { return each.first->Id == guild->Id; };
        // The null check comes first because isSame reads guild->Id. A guild that is already
        // listed keeps its first entry and count.
        if (guild && std::ranges::none_of(guildList_, isSame))
            guildList_.emplace_back(guild, reply.guildMemberNums[i]);
    }
    RefreshList();
}

// Orders two entries by the selected tab's key and then by Id, so equal keys still give a fixed
// order. Numbers are negated to put the largest first: with 30 and 12 members, -30 < -12 holds and
// the guild of 30 leads. The level tab has no branch of its own and ends at the last line, which
// compares exp.
bool GuildListWindow::CompareToSort(const Entry& l, const Entry& r) const {
    const GuildSchema &a = *l.first, &b = *r.first;
    const auto compare = [&](const auto& first, const auto& second) {
        return std::tie(first, a.Id) < std::tie(second, b.Id);
    };
    const TabMenu* const tab = tabs_.selected();
    if (tab == tab_guildname) return compare(toLower(*a.guildName), toLower(*b.guildName));
    if (tab == tab_guildmaster) return compare(toLower(*a.masterName), toLower(*b.masterName));
    if (tab == tab_guildmember) return compare(-l.second, -r.second);
    if (tab == tab_jointype) return compare(a.joinType, b.joinType);
    if (tab == tab_activity) return compare(-a.activePoint, -b.activePoint);
    return compare(-a.exp, -b.exp);
}

void GuildListWindow::RefreshList() {
    std::ranges::sort(guildList_, [this](const Entry& l, const Entry& r) { return CompareToSort(l, r); });
    grid->SetData<GuildListItemWidget>(guildList_, [](const Entry& entry, GuildListItemWidget& row) {
        row.Set(*entry.first, entry.second, false);
        // The handler keeps the id and not a place in guildList_, as the next sort may move the
        // entry.
        onClick(row.object(), [id = entry.first->Id] { GuildWindow::instance()->showGuild(id); });
    });
}

void GuildListWindow::DoInvalidate() {
    EngineHelper::setActive(Btn_Create, !Session::instance()->guildJoinState);
    RefreshList();
}

} // namespace game
