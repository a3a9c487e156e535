/*
 * Shows an event's texts, its times and what the player has left, and lets him in to the table.
 * Each time it is shown it writes placeholders first and asks the server for the counts; the reply
 * fills them in through Invalidate. The entry button sends a request of its own, and
 * openPlayWidget is called only if the server lets him in. SetData has to come before Show, which
 * asks for nothing without a game.
 */
#include "client/events/cards/RandomPickStartWidget.h"

#include "client/events/games/EventGames.h"
#include "client/ui/windows/Window.h"
#include "messages/eventgames/RandomPick.h"

namespace game {

AUTHORED(RandomPickStartWidget, WidgetBase, eventTitle, eventMessage, RemainPlayCountText, RemainTicketsText,
         eventStartTime_TMP, eventEndTime_TMP, ticketItemIconWidget, GoToPlayBtn)

using namespace NetMsg;

void RandomPickStartWidget::onCreate() {
    onClick(GoToPlayBtn, [this] { OpenPlayWidget(); });
}

void RandomPickStartWidget::SetData(std::shared_ptr<EventGameHandlerRandomPick> game) {
    game_ = std::move(game);
}

void RandomPickStartWidget::Show(bool show) {
    WidgetBase::Show(show);
    if (!show || !game_) return;
    // Counts from an earlier showing no longer hold: until the reply is there, both labels show
    // dashes, and DoInvalidate does not ask a second time because of the day.
    inited_ = false;
    InvalidateNow();
    UpdateTicketInfo();
}

void RandomPickStartWidget::UpdateTicketInfo() {
    RandomPickTicketInfo request;
    request.eventId = game_->GetEventId();
    fetch(this, request, [this](const RandomPickTicketInfo::Result& reply) {
        inited_ = true;
        day_ = TimeUtil::getGameDay();
        remainTickets_ = reply.remainTickets;
        chrPlayCount_ = reply.chrPlayCount;
        Invalidate();
    });
}

void RandomPickStartWidget::DoInvalidate() {
    if (!game_) return;
    const int32_t today = TimeUtil::getGameDay();
    // The new day is stored at once and not with the reply, so that further redraws do not ask
    // again. With day_ at 41 and today at 42 the first call gets 41 back and asks; the next gets
    // 42 and does not.
    if (inited_ && std::exchange(day_, today) != today) UpdateTicketInfo();
    const EventDataInfo& event = game_->GetInfo();
    eventTitle->setText(event.GetTitle());
    eventMessage->setText(event.GetMessage());
    const auto write = [](uint32_t time) { return TimeUtil::FromUSecToLocal(time).text("yyyy-MM-dd HH:mm"); };
    eventStartTime_TMP->setText(write(event.startTime));
    eventEndTime_TMP->setText("~" + write(event.endTime));
    ticketItemIconWidget->Set(ItemType{game_->GetTicketId()}, 0, false);
    const int32_t most = game_->GetMaxPlayCount();
    // A maximum of 0 hides the line, but only once the counts are known.
    EngineHelper::setActive(RemainPlayCountText, !inited_ || most != 0);
    RemainPlayCountText->setText(
        inited_ ? textOf("randompick", "remainplaycountformat", {chrPlayCount_, most}) : "-/-");
    RemainTicketsText->setText(inited_ ? toText(remainTickets_) : "-");
}

void RandomPickStartWidget::OpenPlayWidget() {
    if (!game_) return;
    RandomPickEnter request;
    request.eventId = game_->GetEventId();
    const auto answered = [this](const RandomPickEnter::Result& reply) {
        if (reply.isReachedMaxPlayCount)
            return Toast::ShowMsg(Toast::Key("randompick", "reachedmaxplaycount"));
        if (!reply.result) return Toast::ShowMsg(Toast::Key("randompick", "insufficientticket"));
        openPlayWidget();
    };
    // Differs by one capital from openPlayWidget, the callback that changes the page. An error
    // leaves the player on this page without a word.
    EventGames::ask(this, request, answered, [] {});
}

} // namespace game
