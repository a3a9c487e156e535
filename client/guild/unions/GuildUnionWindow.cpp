/*
 * Shows the allied guilds, one tab each, and a further tab with the union requests for those of
 * sufficient rank. DoInvalidate drives it: showTabs settles which tabs exist and which one is
 * chosen, showNames labels them, and showContent fills the room below. Names and guild data that
 * are lacking are asked for, and their replies invalidate the window, so the same path runs again
 * with the data there. The sets of what was asked keep these redraws from sending the same request
 * over and over.
 */
#include "client/guild/unions/GuildUnionWindow.h"

#include "client/guild/home/GuildBasicWidget.h"
#include "client/guild/unions/GuildUnionWidget.h"
#include "client/guild/window/GuildWindow.h"
#include "client/texts/GuildDescTool.h"
#include "client/ui/windows/Window.h"
#include "messages/guildbattles/GuildUnions.h"
#include "records/guild/GuildJoinStateSchema.h"

namespace game {

using namespace NetMsg;

AUTHORED(GuildUnionWindow, GuildPage, Tab_UnionGuildList, Tab_Union, unions, basic)

void GuildUnionWindow::onCreate() {
    std::vector<Ref<TabMenu>> all = Tab_UnionGuildList;
    all.push_back(Tab_Union);
    tabs_.init(all);
    tabs_.OnTabChanged = [this](TabMenu& tab) {
        // Choosing a tab allows one new request for its guild, even if an earlier one brought
        // nothing.
        askedGuild_ = 0;
        showContent(&tab);
    };
}

std::vector<uint64_t> GuildUnionWindow::allies() const {
    const DataStore& store = DataStore::instance();
    std::vector<uint64_t> ids;
    for (const uint64_t uid : store.GetUnionGuildUnionIdList(DataStore::myGuildId())) {
        // Tab i stands for id i in all methods here, so there must never be more ids than tabs.
        if (ids.size() < Tab_UnionGuildList.size()) ids.push_back(store.GetUnionTargetGuildId(uid));
    }
    return ids;
}

// --- Its tabs ---

// False when there is nothing for the player here: he is back at his own guild then.
bool GuildUnionWindow::showTabs() {
    const std::size_t count = allies().size();
    for (std::size_t i = 0; i < Tab_UnionGuildList.size(); ++i)
        EngineHelper::setActive(Tab_UnionGuildList[i], i < count);
    const auto* const state = Session::instance()->guildJoinState.get();
    const bool leads = GuildJoinStateSchema::hasJoinedGuild(state, GuildMemberType::SubMaster);
    EngineHelper::setActive(Tab_Union, leads);
    const TabMenu* const chosen = tabs_.selected();
    // The chosen tab may just have been hidden: with the third of three allies gone, the choice
    // falls to the first tab. With no allies it falls to the requests, even if that tab is hidden
    // too, and the check below then leaves the window.
    if (!chosen || !chosen->object()->activeSelf())
        tabs_.setSelected(count > 0 ? Tab_UnionGuildList[0] : Tab_Union);
    if (count > 0 || leads) return true;
    if (GuildWindow::instance()) {
        GuildWindow::instance()->showGuild(0);
    } else {
        Close();
    }
    return false;
}

// Asks for names that are not known yet, each once: the server may not know some of them either.
void GuildUnionWindow::showNames() {
    const std::vector<uint64_t> ids = allies();
    GuildUnionReuqestInfo request;
    for (std::size_t i = 0; i < ids.size(); ++i) {
        const auto found = guildNameData_.find(ids[i]);
        if (found != guildNameData_.end()) {
            Tab_UnionGuildList[i]->setText(*found->second->guildName);
        } else if (asked_.insert(ids[i]).second) {
            request.guildIds.edit().push_back(ids[i]);
        }
    }
    if (request.guildIds.empty()) return;
    // The window may be gone before the reply comes, so the callbacks hold a Ref and test it
    // first.
    const auto answered = [self = Ref(this)](const GuildUnionReuqestInfo::Result& reply) {
        if (!self) return;
        for (const auto& guild : reply.guilds) {
            if (guild) self->guildNameData_[guild->Id] = guild;
        }
        self->Invalidate();
    };
    const auto failed = [self = Ref(this)](const ReqError&) {
        // Forgets every id, so the next drawing can ask again for the names that are still
        // lacking.
        if (self) self->asked_.clear();
    };
    NetMsgExtension::Request(request, NetMsgExtension::OnResult<GuildUnionReuqestInfo>(answered), failed);
}

void GuildUnionWindow::Show(bool show) {
    // Only on opening: the old choice is dropped, so that showTabs picks the first ally. A
    // repeated Show(true) leaves the player's tab alone.
    if (show && !isActive()) {
        askedGuild_ = 0;
        tabs_.setSelected(nullptr);
        if (!showTabs()) return;
    }
    GuildPage::Show(show);
}

void GuildUnionWindow::DoInvalidate() {
    if (DataStore::myGuildId() == 0) return object()->setActive(false);
    if (!DataStore::instance().getMyGuild()) return; // after a lost line its unions come with it
    // showTabs comes first, as it may change the selected tab that showContent reads, or send the
    // player away.
    if (!showTabs()) return;
    showNames();
    showContent(tabs_.selected());
}

// --- What is shown ---

void GuildUnionWindow::showContent(const TabMenu* tab) {
    const bool isList = tab == Tab_Union;
    EngineHelper::setActive(unions, isList);
    if (isList) {
        basic->Show(false);
        return unions->Set(DataStore::instance().GetUnionRequestUnionIdList(DataStore::myGuildId()));
    }
    // A tab that is not in the list gives its size, say 3 of 3. There are at most 3 ids, so the
    // test below fails and no guild is shown.
    const auto place = std::ranges::find(Tab_UnionGuildList, tab) - Tab_UnionGuildList.begin();
    const std::vector<uint64_t> ids = allies();
    if (place < std::ssize(ids)) showGuild(ids[place]);
}

void GuildUnionWindow::showGuild(uint64_t guildId) {
    if (DataStore::instance().getGuild(guildId)) {
        askedGuild_ = 0; // with a lost line it is forgotten, and asked for again
        basic->Set(guildId);
        return SetActiveChild(*basic, true);
    }
    basic->Show(false);
    // For guild 5 the first call swaps 0 for 5 and sends; the next gets 5 back and returns. The
    // reply invalidates, and by then getGuild decides whether the home can be shown.
    if (std::exchange(askedGuild_, guildId) == guildId) return;
    GuildGetBasicInfo request;
    request.id = guildId;
    fetch(this, request, [this](const GuildGetBasicInfo::Result&) { Invalidate(); });
}

// --- What the guild's messages say ---

void GuildUnionWindow::clearUnions() {
    unions->UnionDataClear();
}

// Tells that an alliance has ended. If the player is looking at that guild, he goes back to his own.
void GuildUnionWindow::PopupUnionDestroy(uint64_t guildId, const std::shared_ptr<GuildUnionSchema>& ended,
                                         std::function<void()> onDone) {
    const uint64_t own = DataStore::myGuildId();
    // The record may run either way, so the partner is whichever end is not the own guild.
    const uint64_t other = ended->fromGuildId == own ? ended->toGuildId : ended->fromGuildId;
    const auto known = guildNameData_.find(other);
    const auto refresh = [self = Ref(this), onDone = std::move(onDone)] {
        if (self) self->Invalidate();
        if (onDone) onDone();
    };
    // Without a guild's home in view, or without a name to put in the message, there is no popup:
    // the window is redrawn and onDone runs at once.
    if (!isActive() || !basic->isActive() || known == guildNameData_.end()) return refresh();
    // guildId picks the wording: one text if it is the player's own guild, another if not.
    const auto type = guildId == own ? GuildNewsType::Union_Destroy : GuildNewsType::Union_Destroy_Receive;
    const auto closed = [refresh] {
        refresh();
        if (GuildWindow::instance()) GuildWindow::instance()->showGuild(0);
    };
    MessageWindow* const told =
        MessageWindow::ShowOkMsg(GuildDescTool::buildUnionType(type, *known->second->guildName),
                                 [closed](MessageWindowResultType) { closed(); });
    if (told) told->onClosed = closed; // without an answer
}

} // namespace game
