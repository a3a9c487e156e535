/*
 * Steers the guild window between the list, a guild's page, the founding form and the pages for
 * leaders and unions. Methods that switch pages first set otherGuildId_ and the selected tab, then
 * call showChild, which hides the other pages and lets showTabs work out the tabs from that state.
 * When a guild must come from the server first, load keeps one waiting step in
 * onCompleteCallback_; showChild and Show empty that slot, so a late answer cannot pull the player
 * back. Membership messages and DoInvalidate lead him off pages that he has lost.
 */
#include "client/guild/window/GuildWindow.h"

#include "client/guild/home/GuildBasicWidget.h"
#include "client/guild/list/GuildCreateWidget.h"
#include "client/guild/list/GuildListWindow.h"
#include "client/guild/window/GuildInfoWindow.h"
#include "client/modes/BattleMenu.h"
#include "client/modes/CastleBattleShortcutWindow.h"
#include "client/news/IngamePushManager.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/ModalWindow.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "engine/objects/Scenes.h"
#include "records/guild/GuildJoinStateSchema.h"

namespace game {

AUTHORED(GuildWindow, WidgetWindow, Tab_MyGuild, Tab_List, Tab_Manage, Tab_Union, Tab_OtherInfo, Waiting,
         list, info, create, pages)

// Pages that are windows of their own.
static constexpr const char *managePage = "GuildManagerWindow", *unionPage = "GuildUnionWindow";

// Null also while there is no Session. An applicant has a schema too, so ask isAtLeast with Member
// where only members count.
static const GuildJoinStateSchema* membership() { // null without a guild or an application for one
    return Session::instance() ? Session::instance()->guildJoinState.get() : nullptr;
}
static bool isAtLeast(GuildMemberType rank) {
    return GuildJoinStateSchema::hasJoinedGuild(membership(), rank);
}

GuildWindow* GuildWindow::instance() {
    return dynamic_cast<GuildWindow*>(IGuildWindow::instance.get());
}
GuildWindow* GuildWindow::open() {
    return dynamic_cast<GuildWindow*>(leadTo({"GuildWindow", ContentLockType::Guild}));
}
void GuildWindow::Refresh(bool showList) {
    GuildWindow* const window = instance();
    if (!window) return;
    showList ? window->showList() : window->Invalidate();
}

void GuildWindow::onCreate() {
    IGuildWindow::instance = this;
    addChildWindow(info);
    for (WidgetBase* const part : std::initializer_list<WidgetBase*>{list, info, create})
        EngineHelper::setActive(part, false); // until it is shown
    tabs_.init<TabMenu>({Tab_MyGuild, Tab_List, Tab_Manage, Tab_Union, Tab_OtherInfo});
    tabs_.OnTabChanged = [this](TabMenu& tab) { OnTabChanged(&tab); };
}
void GuildWindow::onEnable() {
    listen(DataStore::GuildInfoChanged, [this](bool banned) { OnGuildInfoChanged(banned); });
    listen(DataStore::GuildMasterChanged, [this] { OnGuildMasterChanged(); });
}

// --- Opening and closing ---

void GuildWindow::Show(bool show) {
    // Cleared before begin, not after it: begin may end in load, which stores a new step here that
    // must survive.
    onCompleteCallback_ = {};
    if (!show) list->Show(false);
    WidgetWindow::Show(show);
    if (show) {
        begin();
    } else if (DataStore::instance().getCastleBattleSeq() != CastleInfo::BattleSeq::Idle) {
        BattleMenu::Open<CastleBattleShortcutWindow>();
    }
}

void GuildWindow::begin() {
    GuildBasicWidget::AttendToGuild();
    create->Show(false);
    using enum PushType;
    for (const PushType read : {Guild_JoinConfirm, Guild_JoinDeny, Guild_Ban, Guild_Destroy})
        IngamePushManager::Remove(read);
    // Comes before the page is chosen, as showMine may go on to one of these tabs.
    info->InitTabs();
    membership() ? showMine() : showList();
}

// False means that the window stays open. The page for leaders, once it agrees to close, gives way
// to the own guild, and another guild's page to the list. Otherwise info, when active, must agree
// before the window itself closes.
bool GuildWindow::Close() {
    GuildPage* const manage = others_.made(managePage);
    if (manage && manage->isActive()) {
        if (manage->Close()) showGuild(0);
        return false;
    }
    if (info->isActive() && otherGuildId_ != 0) {
        showList();
        return false;
    }
    return (!info->isActive() || info->Close()) && WidgetWindow::Close();
}

// --- Its pages ---

void GuildWindow::showChild(WidgetBase* page) {
    onCompleteCallback_ = {}; // he has gone elsewhere meanwhile
    for (WidgetBase* const each :
         std::initializer_list<WidgetBase*>{list, info, others_.made(managePage), others_.made(unionPage)}) {
        if (each && each != page && each->isActive()) each->Show(false);
    }
    // info is shown again even when it is active, since Set may have given it another guild; other
    // active pages are left as they are.
    if (page && (page == info || !page->isActive())) page->Show(true);
    showTabs();
}

void GuildWindow::showList() {
    otherGuildId_ = 0;
    tabs_.setSelected(Tab_List);
    showChild(list);
}
void GuildWindow::showCreate() {
    create->Show(true);
}

void GuildWindow::showUnion() {
    GuildPage* const page = others_.get(unionPage);
    if (!page) return;
    otherGuildId_ = 0;
    page->Set(DataStore::myGuildId());
    tabs_.setSelected(Tab_Union);
    showChild(page);
}

void GuildWindow::showGuildManage(uint64_t guildId) {
    NetMsg::GuildGetBasicInfo request;
    request.id = guildId != 0 ? guildId : DataStore::myGuildId();
    const auto show = [this, id = request.id] {
        GuildPage* const page = others_.get(managePage);
        if (!page) return;
        otherGuildId_ = 0;
        page->Set(id);
        tabs_.setSelected(Tab_Manage);
        showChild(page);
    };
    // Unlike showGuild, this does not ask the server again for a guild that is already in
    // DataStore.
    DataStore::instance().getGuild(request.id) ? show() : load(request, show);
}

void GuildWindow::OnTabChanged(const TabMenu* tab) {
    if (!membership() || tab == Tab_List) {
        showList();
    } else if (tab == Tab_Manage) {
        showGuildManage();
    } else if (tab == Tab_Union) {
        showUnion();
    } else {
        showMine();
    }
}

// Shows the player's own guild, on the page that the window was opened for.
void GuildWindow::showMine() {
    const std::string page = getParam<std::string>();
    // An applicant gets the plain page whatever the window was opened for. A member with "pvp"
    // comes through showGuildPvP to Tab_GuildBattle, and with an unlisted name to the plain page.
    if (!isAtLeast(GuildMemberType::Member)) return showGuild(0);
    if (page == "raid") return showGuildRaid();
    if (page == "expdungeon") return showGuildExpDungeon();
    if (page == "castlebattle") return showGuildCastleBattle();
    if (page == "pvp") return showGuildPvP();
    showGuild(0);
}

// --- Guilds ---

// Loads a guild, then calls back. When it is called again before the answer, only the last callback counts.
void GuildWindow::load(const NetMsg::GuildGetBasicInfo& request, std::function<void()> then) {
    onCompleteCallback_ = std::move(then);
    fetch(
        this, request,
        [this](const NetMsg::GuildGetBasicInfo::Result&) {
            // Taken out of the slot before it runs, because next can reach showChild, which
            // empties the slot: run in place, the function would be destroyed while running. An
            // empty slot means that the step was dropped, and the answer changes no page.
            if (const auto next = std::exchange(onCompleteCallback_, {})) next();
        },
        [this](const ReqError&) {
            // On failure the step is thrown away without running, and with it an onComplete that
            // it holds.
            const bool waits = std::exchange(onCompleteCallback_, {}) != nullptr; // he has gone nowhere else
            if (waits && !info->isActive()) showList();                           // else it would be empty
        });
}

// Shows what is known at once, and then again with the server's latest data, such as who is online.
void GuildWindow::showGuild(uint64_t guildId, std::function<void()> onComplete) {
    NetMsg::GuildGetBasicInfo request;
    request.id = guildId != 0 ? guildId : DataStore::myGuildId();
    const auto show = [this, id = request.id, onComplete = std::move(onComplete)] {
        OnGuildInfo(id);
        if (onComplete) onComplete();
    };
    if (!DataStore::instance().getGuild(request.id)) return load(request, show);
    show();
    // Goes past load, as the page is up already: the answer only redraws it, and
    // onCompleteCallback_ stays free.
    fetch(this, request, [this](const NetMsg::GuildGetBasicInfo::Result&) { Invalidate(); });
}

// Nothing is known any more of the guild that is shown: it has ended, or all were forgotten with a lost line.
void GuildWindow::loadAgain() {
    NetMsg::GuildGetBasicInfo request;
    request.id = info->guildId();
    // Success and failure end alike: if info has its guild again it is redrawn, otherwise the list
    // takes over. If the player has left info meanwhile, nothing happens.
    const auto answered = [this] {
        if (info->isActive()) info->guild() ? Invalidate() : showList();
    };
    fetch(
        this, request, [=](const NetMsg::GuildGetBasicInfo::Result&) { answered(); },
        [=](const ReqError&) { answered(); });
}

void GuildWindow::showGuildByName(const std::string& guildName, std::function<void()> onComplete) {
    NetMsg::GuildGetBasicInfo request;
    request.guildName = guildName;
    load(request, [=, this] {
        const auto& all = DataStore::instance().guilds;
        // The request had no id, so the guild is looked up by its exact name among those now in
        // DataStore. Without a match the page stays as it is, yet onComplete still runs.
        const auto found = std::ranges::find_if(
            all, [&](const auto& each) { return each.second->info->guildName == guildName; });
        if (found != all.end()) OnGuildInfo(found->first);
        if (onComplete) onComplete();
    });
}

void GuildWindow::OnGuildInfo(uint64_t guildId) {
    const auto guild = DataStore::instance().getGuild(guildId);
    if (!guild) return;
    const bool isMine = guildId == DataStore::myGuildId();
    // 0 stands for the own guild, which is how showTabs and Close tell it from another. If the own
    // id is 7, showing 7 stores 0 and selects Tab_MyGuild, while showing 9 stores 9 and selects
    // Tab_OtherInfo.
    otherGuildId_ = isMine ? 0 : guildId;
    otherGuildName_ = isMine ? "" : *guild->info->guildName;
    info->Set(guildId);
    tabs_.setSelected(isMine ? Tab_MyGuild : Tab_OtherInfo);
    showChild(info);
}

// Loads the latest data of the guild first, then shows that page.
void GuildWindow::DoShowGuildInfo(ContentType battle, uint64_t guildId, Tab tab, std::function<void()> then) {
    using Lock = ContentLocks::LockType;
    // ContentType::None, which showStore passes, skips the lock check. For locked content an
    // active info stays as it is, otherwise the plain page of the own guild comes instead; the
    // step in then is not run.
    if (battle != ContentType::None && ContentLocks::get().GetLock(battle, true) != Lock::None) {
        if (!info->isActive()) showGuild(0);
        return;
    }
    NetMsg::GuildGetBasicInfo request;
    request.id = guildId != 0 ? guildId : DataStore::myGuildId();
    load(request, [=, this, id = request.id] {
        otherGuildId_ = 0;
        info->Set(id);
        tabs_.setSelected(Tab_MyGuild);
        showChild(info);
        // tab is a pointer to a member, so it picks the Ref in this very info. It is selected
        // before then runs, as showStore's step asks for the page that is shown.
        info->selectTab((*info).*tab);
        if (then) then();
    });
}

void GuildWindow::showGuildRaid() {
    DoShowGuildInfo(ContentType::Battle_GuildRaid, 0, &GuildInfoWindow::Tab_Raid);
}
void GuildWindow::showGuildExpDungeon() {
    DoShowGuildInfo(ContentType::Battle_GuildExpDungeon, 0, &GuildInfoWindow::Tab_ExpDungeon);
}
void GuildWindow::showGuildCastleBattle() {
    DoShowGuildInfo(ContentType::Battle_Castle, 0, &GuildInfoWindow::Tab_CastleBattle);
}
void GuildWindow::showGuildPvP(uint64_t guildId) {
    DoShowGuildInfo(ContentType::Battle_GuildPvP, guildId, &GuildInfoWindow::Tab_GuildBattle);
}

void GuildWindow::showStore(const StoreData& storeData, Tab tab) {
    DoShowGuildInfo(ContentType::None, 0, tab, [this, &storeData] {
        if (GuildPage* const page = info->shownPage()) page->sell(storeData);
    });
}
void GuildWindow::showCastlStore(const StoreData& storeData) {
    showStore(storeData, &GuildInfoWindow::Tab_CastleStore);
}
void GuildWindow::showGuildStore(const StoreData& storeData) {
    showStore(storeData, &GuildInfoWindow::Tab_Store);
}

// --- What is shown ---

void GuildWindow::DoInvalidate() {
    // He was sent away, or his guild has ended, while his line was lost: nobody tells him then.
    if (!membership() && isOwnPage()) leaveOwnPages();
    showTabs();
    // The player has founded his guild, but the answer was lost.
    if (create->isActive() && isAtLeast(GuildMemberType::Member)) {
        create->Close();
        showGuild(0);
    }
    // The player has joined the guild that he was looking at.
    if (otherGuildId_ != 0 && otherGuildId_ == DataStore::myGuildId() && tabs_.selected() == Tab_OtherInfo)
        showGuild(0);
    // The player no longer has the rank to manage the guild.
    if (tabs_.selected() == Tab_Manage && membership() && !isAtLeast(GuildMemberType::Elder)) showGuild(0);
    // Not while a step waits in load, whose answer or failure settles the page itself.
    if (info->isActive() && !info->guild() && !onCompleteCallback_) loadAgain();
    if (list->isActive()) list->Invalidate(); // the others are windows, which this does by itself
}

void GuildWindow::showTabs() {
    const uint64_t mine = DataStore::myGuildId();
    const bool isMember = isAtLeast(GuildMemberType::Member);
    // The pointer serves as yes or no: an applicant sees Tab_MyGuild together with Waiting, a
    // member sees it without.
    EngineHelper::setActive(Tab_MyGuild, membership());
    EngineHelper::setActive(Waiting, membership() && !isMember);
    EngineHelper::setActive(Tab_Manage, isAtLeast(GuildMemberType::Elder));
    const bool isOther = otherGuildId_ != 0 && otherGuildId_ != mine;
    if (EngineHelper::setActive(Tab_OtherInfo, isOther)) Tab_OtherInfo->setText(otherGuildName_);
    // A plain member sees the tab only if the guild has unions; from SubMaster up it is there
    // without them too, unless GuildUnion is locked.
    const bool hasUnions = isMember && (isAtLeast(GuildMemberType::SubMaster) ||
                                        !DataStore::instance().GetUnionGuildUnionIdList(mine).empty());
    EngineHelper::setActive(Tab_Union,
                            hasUnions && !ContentLocks::get().isLock(ContentLockType::GuildUnion, false));
}

// --- What the guild's messages say ---

bool GuildWindow::isOwnPage() const {
    const TabMenu* const tab = tabs_.selected();
    return tab == Tab_MyGuild || tab == Tab_Union || tab == Tab_Manage;
}
void GuildWindow::leaveOwnPages() {
    for (ModalWindow* const panel : Scenes::all<ModalWindow>()) panel->Close(); // for members alone
    // Also selects Tab_List, so isOwnPage is false afterwards and the next DoInvalidate does not
    // leave again.
    showList();
}

void GuildWindow::OnGuildInfoChanged(bool banned) {
    const bool isOut = banned || !membership(); // also of one to which he had applied
    // On the list or another guild's page the player is not moved, and gets no toast even when
    // banned.
    if (!isOut || !isOwnPage()) return Invalidate();
    leaveOwnPages();
    if (banned) Toast::ShowMsg(hint("guild.sentaway"));
}

void GuildWindow::OnGuildMasterChanged() {
    // The page for leaders is left first. Tab_List is then the selected one, so the last line
    // shows the list instead of going back to Tab_Manage; from Tab_Union it sets up the union page
    // anew.
    if (tabs_.selected() == Tab_Manage) showList();
    info->InitTabs();
    OnTabChanged(tabs_.selected());
}

void GuildWindow::clearUnions() {
    if (auto* const page = others_.find<IGuildUnionPage>()) page->clearUnions();
}
void GuildWindow::invalidateUnions() {
    // The whole window, not the union page alone, because showTabs decides on Tab_Union by the
    // guild's unions.
    Invalidate();
}
void GuildWindow::PopupUnionDestroy(uint64_t guildId, const std::shared_ptr<GuildUnionSchema>& ended,
                                    std::function<void()> onDone) {
    if (auto* const page = others_.find<IGuildUnionPage>())
        return page->PopupUnionDestroy(guildId, ended, onDone);
    // Without a union page nothing pops up, but the caller still gets its onDone; with one, the
    // page takes it over.
    if (onDone) onDone();
}

void GuildWindow::OnCastleBattle_StartNotify() {
    if (auto* const page = info->page<IGuildSiegePage>()) page->OnCastleBattle_StartNotify();
}
void GuildWindow::OnCastleBattle_Enter() {
    if (auto* const page = info->page<IGuildSiegePage>()) page->OnCastleBattle_Enter();
}

} // namespace game
