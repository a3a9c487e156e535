/*
 * Shows one guild in tabs and makes the page of a tab when it is first needed. The table all ties
 * each tab to its page, and pageOf finds the row for a tab. A click goes through checkTab, which
 * may refuse it, and then OnTabChanged, which calls RefreshInfo to set, open or redraw the page.
 * Show only notes that the window was opened; the next DoInvalidate passes that on to the page.
 */
#include "client/guild/window/GuildInfoWindow.h"

#include "client/hud/tutorials/TutorialMgr.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/ui/windows/Window.h"
#include "data/store/StoreTable.h"
#include "records/guild/GuildJoinStateSchema.h"

namespace game {

AUTHORED(GuildInfoWindow, WidgetWindow, Tab_Basic, Tab_Members, Tab_Raid, Tab_ExpDungeon, Tab_Store,
         Tab_CastleBattle, Tab_CastleStore, Tab_GuildBattle, pages)

struct GuildInfoWindow::Page {
    // A pointer to member, so that one static table serves any window; pageOf applies it to the
    // window at hand.
    Ref<TabMenu> GuildInfoWindow::*tab;
    const char* window; // the class of the page
    // The content whose lock closes the tab. None means that there is no such lock.
    ContentType battle = ContentType::None;
    PelandroMgr::AddEventType event = PelandroMgr::AddEventType::None; // when it is chosen
};
using enum PelandroMgr::AddEventType;
const GuildInfoWindow::Page GuildInfoWindow::all[] = {
    {&GuildInfoWindow::Tab_Basic, "GuildBasicWidget"},
    {&GuildInfoWindow::Tab_Members, "GuildMembersWidget"},
    {&GuildInfoWindow::Tab_Raid, "GuildRaidsWidget", ContentType::Battle_GuildRaid, CK_OpenGuildRaid},
    {&GuildInfoWindow::Tab_ExpDungeon, "GuildExpDungeonWidget", ContentType::Battle_GuildExpDungeon},
    {&GuildInfoWindow::Tab_Store, "GuildStoreWidget"},
    {&GuildInfoWindow::Tab_CastleBattle, "GuildCastleBattleWindow", ContentType::Battle_Castle, CK_OpenSiege},
    {&GuildInfoWindow::Tab_CastleStore, "GuildCastleStoreWidget"},
    {&GuildInfoWindow::Tab_GuildBattle, "GuildPvPWidget", ContentType::Battle_GuildPvP, CK_OpenGuildWar},
};

const GuildInfoWindow::Page* GuildInfoWindow::pageOf(const GuildInfoWindow& window, const TabMenu* tab) {
    const auto found = std::ranges::find_if(all, [&](const Page& page) { return window.*page.tab == tab; });
    // A Ref that is not set could match a null tab in the search, so null is ruled out here.
    return tab && found != std::end(all) ? found : nullptr;
}

void GuildInfoWindow::onCreate() {
    tabs_.init<TabMenu>({Tab_Basic, Tab_Members, Tab_Raid, Tab_ExpDungeon, Tab_Store, Tab_CastleBattle,
                         Tab_CastleStore, Tab_GuildBattle});
    // Chosen before the callbacks are set, so this first choice can't reach them.
    tabs_.setSelected(Tab_Basic);
    tabs_.OnTabCheck = [this](TabMenu& tab) { return checkTab(tab); };
    tabs_.OnTabChanged = [this](TabMenu& tab) {
        // pageOf can't give null here, because each tab passed to init has a row in the table. A
        // new tab needs both.
        const Page& page = *pageOf(*this, &tab);
        if (page.event != None) PelandroMgr::EventCheck(page.event);
        RefreshInfo(true);
    };
}

bool GuildInfoWindow::checkAuthority(GuildMemberType atLeast) const {
    return GuildJoinStateSchema::hasJoinedGuild(Session::instance()->guildJoinState.get(), atLeast, guildId_);
}

// --- Shown and hidden ---

void GuildInfoWindow::Show(bool show) {
    if (show) {
        isChosen_ = true;
        // Going from guild 5 to 8 starts again at the first tab, while reopening 5 keeps the tab
        // he had left.
        if (std::exchange(lastGuildId_, guildId_) != guildId_) tabs_.setSelected(Tab_Basic);
        // He may have left the guild since, and a member's tab must not stay chosen for him.
        if (!checkAuthority(GuildMemberType::Member)) tabs_.setSelected(Tab_Basic);
    }
    WidgetWindow::Show(show);
    if (!show || !IsSelectedTab(Tab_Basic)) return; // it has no tabs before it was first shown
    const bool isIn = checkAuthority(GuildMemberType::Member);
    TutorialMgr::ShowTutorial(object(), isIn ? TutorialInfoType::Info_23 : TutorialInfoType::Info_22);
}

GuildPage* GuildInfoWindow::shownPage() const {
    const Page* const chosen = pageOf(*this, tabs_.selected());
    // Uses made, not get, so that merely asking for the shown page never creates one.
    GuildPage* const page = chosen ? pages_.made(chosen->window) : nullptr;
    return page && page->isActive() ? page : nullptr;
}

bool GuildInfoWindow::Close() {
    GuildPage* const page = shownPage();
    // The page is asked first. If it only closed something that lay over it, the window stays
    // open.
    if (page && !page->Close()) return false;
    return WidgetWindow::Close();
}

// --- Its tabs ---

bool GuildInfoWindow::isOpen(const Page& page) const {
    return page.tab == &GuildInfoWindow::Tab_Basic || (guild() && checkAuthority(GuildMemberType::Member));
}

bool GuildInfoWindow::checkTab(const TabMenu& tab) {
    const Page* const page = pageOf(*this, &tab);
    if (!page || ContentLocks::get().isLock(ContentLockType::Guild, true)) return false;
    // The tab can still be there after the membership has ended. Then the choice goes back to the
    // first tab, and RefreshInfo draws it without counting as a choice of the player.
    if (!isOpen(*page)) {
        Toast::ShowMsg(Toast::Key("guild.notjoined"));
        tabs_.setSelected(Tab_Basic);
        RefreshInfo(false);
        return false;
    }
    // Reached only by members, or for the first tab. A tab without battle content passes without a
    // look at the locks.
    return page->battle == ContentType::None ||
           ContentLocks::get().GetLock(page->battle, true) == ContentLocks::LockType::None;
}

void GuildInfoWindow::selectTab(TabMenu* tab) {
    // Goes through the click, so that checkTab can refuse it; setting the selection directly would
    // pass it by.
    if (tab) tabs_.OnTabClicked(*tab);
}

// --- What is shown ---

void GuildInfoWindow::showTabs() {
    const auto* const store = Data::StoreTable();
    const auto record = guild();
    const bool hasGoods =
        record && record->isCastleOwner() && store && !store->findGuildCastleStore().empty();
    // If the castle store disappears while it is chosen, the first tab takes over, so that no page
    // stays without its tab.
    if (!EngineHelper::setActive(Tab_CastleStore, hasGoods) && IsSelectedTab(Tab_CastleStore))
        tabs_.setSelected(Tab_Basic);
}

void GuildInfoWindow::RefreshInfo(bool isChosen) {
    // Has to come before selected is read, since it may move the choice.
    showTabs();
    const Page* const chosen = pageOf(*this, tabs_.selected());
    if (!guild() || !chosen) return;
    GuildPage* const page = pages_.get(chosen->window);
    if (!page) return;
    // Pages are kept and used again for other guilds, so the id must be set before onChosen and
    // before drawing, which read it.
    page->Set(guildId_);
    if (isChosen) page->onChosen();
    if (page->isActive()) {
        page->Invalidate();
    } else {
        openChildWindow(page, {}, {}, false);
    }
}

void GuildInfoWindow::DoInvalidate() {
    // The flag is taken and cleared in one step: the first drawing after Show(true) calls
    // onChosen, later ones only redraw.
    RefreshInfo(std::exchange(isChosen_, false));
}

} // namespace game
