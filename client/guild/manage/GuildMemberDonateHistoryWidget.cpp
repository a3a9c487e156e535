/*
 * Asks the server for one member's donations and lists them below his entry. Setting a member
 * clears the old rows and shows the loading mark until the request ends. Success and failure run
 * the same final step, so a failed request leaves an empty list and not an endless wait.
 */
#include "client/guild/manage/GuildMemberDonateHistoryWidget.h"

#include "client/guild/manage/GuildMemberItemWidget.h"
#include "client/ui/windows/Window.h"
#include "messages/guildlife/GuildFunds.h"
#include "records/guild/GuildMemberInfo.h"

namespace game {

using NetMsg::GuildGetDonateHistories;

AUTHORED(GuildMemberDonateHistoryWidget, ModalWindow, info, rows<GuildMemberDonateHistoryItem>(grid), loading,
         Btn_Close)
AUTHORED(GuildMemberDonateHistoryItem, Component, text, time)

void GuildMemberDonateHistoryWidget::onCreate() {
    onClick(Btn_Close, [this] { Close(); });
}

void GuildMemberDonateHistoryWidget::open(const std::shared_ptr<GuildMemberInfo>& member) {
    auto* const panel = WindowManager::get<GuildMemberDonateHistoryWidget>(true);
    if (!panel) return;
    panel->Set(member);
    WindowManager::open<GuildMemberDonateHistoryWidget>();
}

// An answer about the member before him is dropped.
void GuildMemberDonateHistoryWidget::Set(const std::shared_ptr<GuildMemberInfo>& member) {
    // The member must not be null: his id goes into the request.
    member_ = member;
    histories_ = {};
    loading_ = true;
    const auto finish = [this](const List<std::shared_ptr<GuildDonateHistory>>& histories) {
        loading_ = false;
        histories_ = histories;
        // The rows dereference their entries, so null ones have to go first.
        std::erase(histories_.edit(), nullptr);
        // Draws at once, so that the grid has its new rows before it is moved to the start.
        InvalidateNow();
        grid->setPos(0);
    };
    GuildGetDonateHistories request;
    request.teamId = member->teamId;
    fetch(
        this, request, [=](const GuildGetDonateHistories::Result& reply) { finish(reply.histories); },
        [=](const ReqError&) { finish({}); });
}

void GuildMemberDonateHistoryWidget::DoInvalidate() {
    if (!member_) return;
    // This entry is given no actions, so it shows facts and no buttons.
    info->Set(member_, false);
    EngineHelper::setActive(loading, loading_);
    EngineHelper::setActive(grid, !loading_);
    if (loading_) return;
    grid->SetData<GuildMemberDonateHistoryItem>(
        histories_.get(), [](const std::shared_ptr<GuildDonateHistory>& history,
                             GuildMemberDonateHistoryItem& line) { line.Set(*history); });
}

void GuildMemberDonateHistoryItem::Set(const GuildDonateHistory& history) {
    text->setText(textOf("guildnews", "donatehistory", {history.skylight}));
    UITimeUpdater::SetElapsedTimeForChat(time, history.time);
}

} // namespace game
