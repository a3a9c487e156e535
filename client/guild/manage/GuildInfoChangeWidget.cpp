/*
 * Edits the two notices and the join type of the player's own guild in a modal window. Show()
 * starts the three trackers from what the controls hold and then calls DoInvalidate(), which
 * brings in the guild's values; later invalidations take the same path. OnConfirm() sends all
 * options in one request, and its result closes the window.
 */
#include "client/guild/manage/GuildInfoChangeWidget.h"

#include "client/guild/manage/GuildManageBasicWidget.h"
#include "client/net/stores/DataStore.h"
#include "client/texts/GuildDescTool.h"
#include "client/ui/windows/Window.h"
#include "core/definitions/TextLength.h"
#include "messages/guild/GuildManagement.h"

namespace game {

using NetMsg::GuildChangeOption;
using JoinType = GuildSchema::JoinType;

AUTHORED(GuildInfoChangeWidget, ModalWindow, notice, chatNotice, joinTypeDrop, Btn_Confirm, Btn_Close)

void GuildInfoChangeWidget::onCreate() {
    notice->limit = TextLength::GuildNotice;
    chatNotice->limit = TextLength::GuildChat;
    for (TextInput* const each : {notice.get(), chatNotice.get()})
        each->changed.add([each](const std::string&) { GUIHelper::RemoveTagOfInput(each); });
    onClick(Btn_Confirm, [this] { OnConfirm(); });
    onClick(Btn_Close, [this] { Close(); });
}

void GuildInfoChangeWidget::Show(bool show) {
    const auto guild = DataStore::instance().getMyGuild();
    if (show && guild) {
        notice_.begin(notice->text());
        chatNotice_.begin(chatNotice->text());
        // The order matters: the dropdown's value is cast straight to and from JoinType, so the
        // option at place 2 is sent as JoinType{2}.
        std::vector<Dropdown::Option> options; // as they are numbered
        for (const JoinType each : EnumUtil<JoinType>::GetValues())
            options.push_back({GuildDescTool::buildJoinType(each), nullptr});
        joinTypeDrop->setOptions(std::move(options));
        // Read after setOptions(), so that the tracker starts from the value the refilled dropdown
        // really has.
        joinType_.begin(joinTypeDrop->value());
        DoInvalidate();
    }
    ModalWindow::Show(show);
}

void GuildInfoChangeWidget::DoInvalidate() {
    const auto guild = DataStore::instance().getMyGuild();
    if (!guild) return;
    follow(*notice, notice_, guild->info->notice.get());
    follow(*chatNotice, chatNotice_, guild->chatNotice.get());
    const auto joinType = static_cast<int32_t>(guild->info->joinType);
    if (joinType_.hasChanged(joinTypeDrop->value(), joinType)) joinTypeDrop->setValue(joinType);
}

void GuildInfoChangeWidget::OnConfirm() {
    // Nothing is sent without a guild or when a notice is refused. The checks stop at the first
    // bad notice, so one attempt shows one toast.
    const auto guild = DataStore::instance().getMyGuild();
    if (!guild || !GuildManageBasicWidget::isClean(*notice) || !GuildManageBasicWidget::isClean(*chatNotice))
        return;
    // The request carries the level limit too, for which this window has no control, so the
    // guild's present value goes along with the edited ones.
    GuildChangeOption request;
    request.notice = notice->text();
    request.chatNotice = chatNotice->text();
    request.joinType = JoinType{joinTypeDrop->value()};
    request.limitLevel = guild->info->joinReqLevel; // it stays
    ask(this, request, [this](const GuildChangeOption::Result&) { Close(); });
}

} // namespace game
