/*
 * Shows where a player is and keeps asking for as long as its routine runs. Set names the player,
 * draws what is known and starts the routine; each reply fills the fields from which DoInvalidate
 * builds the text.
 */
#include "client/social/people/PlayerLocationWidget.h"

#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "client/widgets/channels/ChannelWidget.h"
#include "messages/character/Profile.h"

namespace game {

using NetMsg::GetPlayerLocation;

AUTHORED(PlayerLocationWidget, WidgetBase, avatar, fieldName, connecting, popUp, Btn_Close, refreshInterval)

void PlayerLocationWidget::onCreate() {
    onClick(this, [this] { popUp->setActive(!popUp->activeSelf()); });
    onClick(
        Btn_Close, [this] { Show(false); }, "");
}

void PlayerLocationWidget::Set(uint64_t teamId) {
    // Setting the same player again keeps his last known place until the next reply.
    if (teamId != teamId_) { // nothing is known of him yet
        connected_ = false;
        fieldId_ = {};
    }
    teamId_ = teamId;
    avatar->Set(teamId_);
    DoInvalidate();
    // The old routine has to stop first, or two would send requests side by side. The new one asks
    // at once and waits afterwards.
    StopRefresh();
    refreshing_ = start(RefreshLocation());
}

Routine PlayerLocationWidget::RefreshLocation() {
    while (true) {
        DoRefresh();
        co_await seconds(refreshInterval);
    }
}

void PlayerLocationWidget::DoRefresh() {
    GetPlayerLocation request;
    request.teamId = teamId_;
    fetch(this, request, [this](const GetPlayerLocation::Result& reply) {
        if (reply.teamId != teamId_) return; // the player asks for somebody else by now
        connected_ = reply.connected;
        fieldId_ = reply.fieldId;
        channel_ = reply.channel;
        Invalidate();
    });
}

void PlayerLocationWidget::DoInvalidate() {
    std::string place = "-";
    // The dash stands for a player who is offline or in no known field. A negative channel leaves
    // the field's name without a channel.
    if (connected_ && !fieldId_.empty()) {
        place = FieldDescTool::buildFieldName(*fieldId_);
        if (channel_ >= 0) place += " " + ChannelWidget::GetChannelText(channel_);
    }
    fieldName->setText(place);
    connecting->setActive(connected_);
}

} // namespace game
