/*
 * Draws one row for a union between two guilds and sends the player's decision about it. Set
 * stores the guild and the union and picks the buttons that fit. The click handlers, bound once in
 * onCreate, read both pointers when clicked, so they act on what the last Set gave, and Set has to
 * come before the first click.
 */
#include "client/guild/unions/GuildUnionItemWidget.h"

#include "client/guild/list/GuildListWindow.h"
#include "client/guild/window/GuildWindow.h"
#include "client/net/stores/UnionAsk.h"
#include "client/ui/windows/Window.h"
#include "messages/guildbattles/GuildUnions.h"

namespace game {

using namespace NetMsg;

AUTHORED(GuildUnionItemWidget, Component, guild, btnComplete, btnReject, btnCancel, btnDestroy)

void GuildUnionItemWidget::onCreate() {
    onClick(guild, [this] { GuildWindow::instance()->showGuild(info_->Id); });
    onClick(btnComplete, [this] {
        GuildUnionComplete request;
        request.unionUid = union_->unionUid;
        UnionAsk::send(request, GuildNewsType::Union_Complete, *info_->guildName);
    });
    onClick(btnReject, [this] {
        GuildUnionRequestReject request;
        // Reject and cancel take a list of uids, here with this one alone; complete and destroy
        // take a single uid.
        request.unionUids = {union_->unionUid};
        UnionAsk::send(request, GuildNewsType::Union_Request_Reject, *info_->guildName);
    });
    onClick(btnCancel, [this] {
        GuildUnionRequestCancel request;
        request.unionUids = {union_->unionUid};
        UnionAsk::send(request, GuildNewsType::Union_Request_Cancel, *info_->guildName);
    });
    onClick(btnDestroy, [this] {
        GuildUnionDestroy request;
        request.unionUid = union_->unionUid;
        UnionAsk::send(request, GuildNewsType::Union_Destroy, *info_->guildName);
    });
}

void GuildUnionItemWidget::Set(const std::shared_ptr<GuildSchema>& info, int32_t memberNum,
                               const std::shared_ptr<GuildUnionSchema>& unionOfBoth) {
    info_ = info;
    union_ = unionOfBoth;
    guild->Set(*info, memberNum, false);
    const uint64_t own = DataStore::myGuildId();
    // The side decides the buttons. With own 7, a request from 7 to 9 shows only cancel, and one
    // from 9 to 7 shows complete and reject.
    const bool isRequest = union_->unionType == GuildUnionSchema::UnionType::Request;
    EngineHelper::setActive(btnComplete, isRequest && union_->toGuildId == own);
    EngineHelper::setActive(btnReject, isRequest && union_->toGuildId == own);
    EngineHelper::setActive(btnCancel, isRequest && union_->fromGuildId == own);
    // Both sides may end a finished union, so the direction is not looked at.
    EngineHelper::setActive(btnDestroy, union_->unionType == GuildUnionSchema::UnionType::Complete);
}

} // namespace game
