#include "client/guild/battles/GuildBattleFieldWindow.h"

#include <algorithm>
#include <cmath>

#include "client/modes/TeamStatsWidget.h"
#include "client/modes/WaitAgain.h"
#include "client/net/session/CurrentBattle.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/GuildFieldData.h"

namespace game {

using namespace NetMsg;

AUTHORED(GuildBattleFieldStateWidget, WidgetBase, teamStats, newWeek)
AUTHORED(GuildBattleFieldWindow, BattleWindow, tmp_title, Btn_Rule, within(RuleObj, tmp_rule), dungeonStatus,
         remainTickets, dungeonQueueTicket, state, waiting, within(starting, startTimeLabel, startCountImg),
         startCountSprites, Btn_Leave, Btn_Start)

void GuildBattleFieldStateWidget::DoInvalidate() {
    teamStats->Set(CurrentBattle::hero());
    UITimeUpdater::SetRemainTime(newWeek, TimeUtil::getNextGameWeekUSec(), false, false);
}

// --- Open and closed ---

void GuildBattleFieldWindow::onCreate() {
    BattleWindow::onCreate();
    onClick(Btn_Start, [this] { DoEnter(); });
    onClick(Btn_Leave, [this] { DoLeave(); });
    listen(GameClient::connectionLost, [this] { backInLine(); });
}

void GuildBattleFieldWindow::hear(bool listens) {
    GameClient* const client = GameClient::Instance;
    if (!client) return;
    client->SubscribePacket(this, &GuildBattleFieldWindow::onPlace, listens);
    client->SubscribePacket(this, &GuildBattleFieldWindow::setStarting, listens);
}

void GuildBattleFieldWindow::Show(bool show) {
    counting_.stop();
    hear(show);
    if (show) {
        const auto& fields = *Data::FieldTable()->guildBattleFields;
        selected_ = fields.empty() ? nullptr : fields.front().get();
        dungeonParticipants_ = -1;
        queueTicketNumber_ = 0;
        state_ = State::None;
    }
    BattleWindow::Show(show);
    if (show) DoSelect();
}

bool GuildBattleFieldWindow::Close() {
    if (state_ == State::None) return BattleWindow::Close();
    DoLeave();
    return false;
}

// --- What is shown ---

void GuildBattleFieldWindow::setState(State state) {
    state_ = state;
    Invalidate();
}

void GuildBattleFieldWindow::DoInvalidate() {
    if (!selected_) return;
    setTitle(selected_->id);
    setRule(selected_->id);
    waiting->setActive(state_ == State::Waiting);
    starting->setActive(state_ == State::Starting);
    if (state_ == State::Starting) showStartCount();
    dungeonStatus->setText(FieldDescTool::buildResourceDungeonStatus(dungeonParticipants_));
    GUIHelper::setInt(dungeonQueueTicket, queueTicketNumber_);
    state->Invalidate();
    InvalidateContentStatus(ContentType::Battle_GuildBattleField, selected_->id, remainTickets, remainTickets,
                            {Btn_Start});
    Btn_Start->object()->setActive(state_ == State::None);
    Btn_Leave->object()->setActive(state_ != State::None);
}

void GuildBattleFieldWindow::showStartCount() {
    const auto left = static_cast<int32_t>(std::ceil(TimeUtil::GetRemainSeconds(startTime_)));
    startTimeLabel->setText(toText(std::max(0, left)));
    if (std::exchange(saveStartingCount_, left) == left) return;
    const bool isLast = left >= 1 && left <= std::ssize(startCountSprites);
    startCountImg->sign = isLast ? startCountSprites[static_cast<std::size_t>(left - 1)] : Sign("⏳");
}

// --- The line ---

void GuildBattleFieldWindow::DoSelect() {
    if (!selected_) return;
    GuildBattleField_GetStatus request;
    request.dungeonId = selected_->id;
    fetch(this, request, [this, asked = selected_](const GuildBattleField_GetStatus::Result& reply) {
        if (asked != selected_) return;
        dungeonParticipants_ = reply.playingCount;
        if (state_ == State::None) queueTicketNumber_ = reply.waitingCount;
        Invalidate();
    });
}

void GuildBattleFieldWindow::DoEnter() {
    if (!selected_ || !ContentLocks::mayEnter(ContentType::Battle_GuildBattleField)) return;
    GuildBattleField_StartBattle request;
    request.dungeonId = selected_->id;
    stayFor(BattleType::GuildBattleField);
    ask(this, request, [this](const GuildBattleField_StartBattle::Result&) { // onPlace hears it, too
        if (!isActive()) NetMsgExtension::Request(GuildBattleField_Leave()); // he has gone away meanwhile
    });
}
void GuildBattleFieldWindow::onPlace(const GuildBattleField_StartBattle::Result& place) {
    queueTicketNumber_ = place.reservationNumber;
    setState(State::Waiting);
}

void GuildBattleFieldWindow::setStarting(const GuildBattleField_StartingNotify& notify) {
    startTime_ = notify.startTime;
    setState(State::Starting);
    counting_.stop();
    counting_ = start(countDown());
}
Routine GuildBattleFieldWindow::countDown() {
    for (;; co_await seconds(1)) Invalidate();
}

// The server keeps his place for a while, until he asks for it.
void GuildBattleFieldWindow::backInLine() {
    if (!isActive() || state_ == State::None) return;
    waitAgain<GuildBattleFieldWindow>([](auto& window) { window.DoEnter(); });
}

void GuildBattleFieldWindow::DoLeave() {
    ask(this, GuildBattleField_Leave(), [this](const GuildBattleField_Leave::Result&) {
        counting_.stop();
        setState(State::None);
        DoSelect();
    });
}

} // namespace game
