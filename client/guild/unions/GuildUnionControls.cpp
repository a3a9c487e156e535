/*
 * Decides which union controls the player gets on the page of a guild, and sends what he asks for.
 * DoInvalidate reads the store and sets the controls by rank, lock and the state between the two
 * guilds. The two handlers read the store again at the time of the click. They change no control
 * themselves: that waits for the next DoInvalidate.
 */
#include "client/guild/unions/GuildUnionControls.h"

#include "client/net/stores/UnionAsk.h"
#include "client/ui/windows/Window.h"
#include "messages/guildbattles/GuildUnions.h"
#include "records/guild/GuildJoinStateSchema.h"

namespace game {

using namespace NetMsg;
using UnionType = GuildUnionSchema::UnionType;

AUTHORED(GuildUnionControls, GuildPage, Tab_unionReqest, Btn_unionDestroy, unionIcon)

void GuildUnionControls::onCreate() {
    Tab_unionReqest->callback = [this](TabMenu&) { OnUnionRequest(); };
    onClick(Btn_unionDestroy, [this] { OnUnionDestroy(); });
}

static bool isAtLeast(GuildMemberType rank) {
    return GuildJoinStateSchema::hasJoinedGuild(Session::instance()->guildJoinState.get(), rank);
}

void GuildUnionControls::DoInvalidate() {
    const DataStore& store = DataStore::instance();
    const uint64_t own = DataStore::myGuildId();
    // Without a guild of his own the player has nothing to unite, so own 0 counts like his own
    // page and all three controls go off.
    const bool isOther = own != 0 && guildId() != own;
    const bool mayLead = isOther && isAtLeast(GuildMemberType::SubMaster);
    const bool isAllied = isOther && store.areUnited(own, guildId());
    // The lock hides only the asking. An alliance that stands can still be ended while unions are
    // locked.
    const bool isClosed = ContentLocks::get().isLock(ContentLockType::GuildUnion, false);
    const auto asked = isOther ? store.GetUnion(own, guildId()) : nullptr;
    EngineHelper::setActive(Tab_unionReqest, mayLead && !isAllied && !isClosed);
    Tab_unionReqest->setSelected(asked && asked->unionType == UnionType::Request);
    EngineHelper::setActive(Btn_unionDestroy, mayLead && isAllied);
    EngineHelper::setActive(unionIcon, isAllied && isAtLeast(GuildMemberType::Member));
}

void GuildUnionControls::OnUnionRequest() {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    const auto other = guild();
    // With now at 100 the field holds 101: a tap while now is still 100 stops here, one at 101
    // compares with 102 and passes.
    if (!other || unionRequestCooltimeEndTime_ == now + 1) return; // a second tap in the same second
    unionRequestCooltimeEndTime_ = now + 1;
    const DataStore& store = DataStore::instance();
    const auto asked = store.GetUnion(DataStore::myGuildId(), guildId());
    const std::string& name = *other->info->guildName;
    if (asked && asked->unionType == UnionType::Request) {
        GuildUnionRequestCancel request;
        request.unionUids = {asked->unionUid};
        UnionAsk::send(request, GuildNewsType::Union_Request_Cancel, name);
    } else if (asked || store.GetUnion(guildId(), DataStore::myGuildId())) {
        Toast::ShowMsg(Toast::Key("errormsgs", "union.db.state"));
    } else {
        GuildUnionRequest request;
        request.targetGuildId = guildId();
        UnionAsk::send(request, GuildNewsType::Union_Request, name);
    }
}

void GuildUnionControls::OnUnionDestroy() {
    const auto other = guild();
    if (!other) return;
    const std::string name = *other->info->guildName;
    // The id and name are copied, since the page may have been set to another guild by the time he
    // answers.
    const auto answered = [name, id = guildId()](MessageWindowResultType answer) {
        if (answer != MessageWindowResultType::Yes) return;
        const DataStore& store = DataStore::instance();
        // The uid is looked up only after the answer. If the alliance is gone by then, the loop
        // finds no match and nothing is sent.
        for (const uint64_t uid : store.GetUnionGuildUnionIdList(DataStore::myGuildId())) {
            if (store.GetUnionTargetGuildId(uid) != id) continue;
            GuildUnionDestroy request;
            request.unionUid = uid;
            return UnionAsk::send(request, GuildNewsType::Union_Destroy, name);
        }
    };
    MessageWindow::ShowYesNo("union.uniondestroy", answered, {name});
}

} // namespace game
