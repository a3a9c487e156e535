/*
 * Follows unions between guilds through request, cancellation, rejection, completion and end,
 * keeping the store's guildUnions up to date. Handlers for changes the player can ask for first
 * settle the callback waiting in UnionAsk, then change the store, and last refresh what is on
 * screen. Pending requests refresh the union window for the SubMaster rank check, while completed
 * and ended unions are shown on the Member check.
 */
#include "client/net/session/Session.h"
#include "client/net/stores/DataStore.h"
#include "client/net/stores/IGuildWindow.h"
#include "client/net/stores/StoreMessages.h"
#include "client/net/stores/UnionAsk.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/IMainUI.h"
#include "messages/guildbattles/GuildUnions.h"
#include "records/guild/GuildJoinStateSchema.h"

namespace game {

using namespace NetMsg;

namespace {

bool playerIs(GuildMemberType atLeast) {
    const Session* session = Session::instance();
    return session && GuildJoinStateSchema::hasJoinedGuild(session->guildJoinState.get(), atLeast);
}

void refreshUnionWindow() {
    if (IGuildWindow::instance) IGuildWindow::instance->invalidateUnions();
}

void refreshMainMenu() {
    if (IMainUI::instance) IMainUI::instance->invalidateMainMenu();
}

// Runs what waits for the answer to this request.
template <class Request>
void complete() {
    // take empties the slot before the callback runs, so it runs once at most. When another member
    // made the request nothing waits here, and the message only updates the store.
    if (const auto done = UnionAsk::take<Request>()) done();
}

// Unions between guilds, from the request to the end.
class UnionMessages final : public Object {
public:
    UnionMessages(DataStore& store, PacketHandler& messages) : store_(store) {
        messages.Add(this, &UnionMessages::onGuildUnionRequest);
        messages.Add(this, &UnionMessages::onGuildUnionRequestCancel);
        messages.Add(this, &UnionMessages::onGuildUnionRequestReject);
        messages.Add(this, &UnionMessages::onGuildUnionRequestAutoCancel);
        messages.Add(this, &UnionMessages::onGuildUnionComplete);
        messages.Add(this, &UnionMessages::onGuildUnionDestroy);
        messages.Add(this, &UnionMessages::onGuildUnionList);
    }

private:
    void onGuildUnionRequest(const GuildUnionRequest::Result& requested) {
        if (requested.errorCode == 0) {
            // Success runs the waiting callback. On an error the callback is taken and dropped
            // instead, which frees the slot, and the error toast appears only if this player had
            // asked.
            complete<GuildUnionRequest>();
        } else if (UnionAsk::take<GuildUnionRequest>()) {
            Toast::ShowMsg(Toast::Key("errormsgs", "union.db.state"));
        }
        // Checked apart from the error code: a union that comes with the message is stored either
        // way.
        if (!requested.guildUnion) return;
        store(requested.guildUnion);
        if (playerIs(GuildMemberType::SubMaster)) refreshUnionWindow();
    }

    void onGuildUnionRequestCancel(const GuildUnionRequestCancel::Result& canceled) {
        complete<GuildUnionRequestCancel>();
        forget(canceled.unionUids);
    }
    void onGuildUnionRequestReject(const GuildUnionRequestReject::Result& rejected) {
        complete<GuildUnionRequestReject>();
        forget(rejected.unionUids);
    }
    // Settles no callback, unlike its neighbours, and just removes the unions.
    void onGuildUnionRequestAutoCancel(const GuildUnionReuqestAutoCancel::Result& canceled) {
        forget(canceled.unionUids);
    }

    void onGuildUnionComplete(const GuildUnionComplete::Result& completed) {
        complete<GuildUnionComplete>();
        // The reverse union goes first, so that it is no longer in the store when the windows are
        // refreshed below.
        if (completed.deleteReversUnion) store_.DeleteUnion(completed.deleteReversUnion->unionUid);
        if (!completed.guildUnion) return;
        store(completed.guildUnion);
        showUnions();
    }

    void onGuildUnionDestroy(const GuildUnionDestroy::Result& destroyed) {
        // Comes before the early return, so the player who asked gets his toast even if the store
        // did not know the union.
        complete<GuildUnionDestroy>();
        // The removed union is kept, because the popup still needs it after the store has dropped
        // it.
        const auto ended = store_.DeleteUnion(destroyed.unionUid);
        if (!ended || !playerIs(GuildMemberType::Member)) return;
        IGuildWindow* window = IGuildWindow::instance;
        // The main menu's refresh is handed to the popup as a callback rather than called here.
        if (window) window->PopupUnionDestroy(destroyed.guildId, ended, refreshMainMenu);
        DataStore::guildRelationsChanged();
    }

    void onGuildUnionList(const GuildUnionList::Result& list) {
        // Without a guild the list is ignored. Otherwise its unions are added to those in the
        // store, replacing entries with the same unionUid; none are removed.
        if (DataStore::myGuildId() == 0 || list.unions.empty()) return;
        for (const auto& each : list.unions) {
            if (each) store(each);
        }
        showUnions();
    }

    void store(const std::shared_ptr<GuildUnionSchema>& each) { store_.guildUnions[each->unionUid] = each; }

    void forget(const List<uint64_t>& unionUids) {
        // An absent list ends here. One that is present but empty removes nothing, yet still
        // refreshes the window.
        if (unionUids.absent()) return;
        for (const uint64_t unionUid : unionUids) store_.DeleteUnion(unionUid);
        if (playerIs(GuildMemberType::SubMaster)) refreshUnionWindow();
    }

    void showUnions() {
        if (!playerIs(GuildMemberType::Member)) return;
        refreshUnionWindow();
        refreshMainMenu();
        // Raised after the store has changed, so listeners find the new unions in it.
        DataStore::guildRelationsChanged();
    }

    // Must outlive this object, which holds only a reference.
    DataStore& store_;
};

} // namespace

std::unique_ptr<Object> hearUnionMessages(DataStore& store, PacketHandler& messages) {
    return std::make_unique<UnionMessages>(store, messages);
}

} // namespace game
