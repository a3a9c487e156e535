/*
 * Shows whether the shared field is open and takes the player through its line. Show asks the
 * server for the state and starts followHours, which asks again whenever the hours begin or end;
 * each answer is stored and drawn by DoInvalidate. OnEnterPlay starts waitInLine, which calls
 * DoEnter when nobody is left before the player. line_ runs only while he waits, entering stays
 * visible until he is in or gives up, and turn_ tells answers of an earlier wait from those of the
 * present one.
 */
#include "client/modes/globalfield/GlobalFieldWindow.h"

#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/net/Replies.h"
#include "client/net/login/LoginStep.h"
#include "client/net/session/CurrentBattle.h"
#include "client/texts/FieldDescTool.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/time/UITimeUpdater.h"
#include "client/ui/windows/Window.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/GlobalFieldData.h"
#include "data/parameters/GameParameters.h"

namespace game {

using namespace NetMsg;

AUTHORED(GlobalFieldWindow, WidgetWindow, tmp_state, tmp_time, tmp_currentPlayers, refreshing, priceWidget,
         within(entering, tmp_waiting, m_cancel), m_enterPlay)

static void entered(TeamInfo& mine, const GlobalField_Enter&, const GlobalField_Enter::Result& reply) {
    // A success without a ticket item costs nothing. Otherwise one ticket is taken from the
    // client's own inventory, so it matches the reply.
    if (reply.resultCode == GlobalField_Enter::ResultCode::Success && reply.ticketItem != ItemType::None)
        mine.inventory.takeMaterial(static_cast<int32_t>(reply.ticketItem), 1);
}
static const Replies replies(entered);

void GlobalFieldWindow::onCreate() {
    onClick(m_enterPlay, [this] { OnEnterPlay(); });
    onClick(m_cancel, [this] { OnCancel(); });
}

// --- Open and closed ---

void GlobalFieldWindow::Show(bool show) {
    // Must come before openedFieldData_ is cleared below, because OnCancel needs its id to tell
    // the server which line the player leaves.
    if (line_) OnCancel();
    entering->setActive(false);
    if (show) {
        openedFieldData_ = nullptr;
        receivingState_ = true;
        askState();
    }
    WidgetWindow::Show(show);
    hours_.stop();
    if (show) hours_ = start(followHours());
}
bool GlobalFieldWindow::Close() {
    // Tests entering and not line_, since DoEnter has already stopped line_ while its request is
    // under way.
    if (entering->activeSelf()) OnCancel();
    return WidgetWindow::Close();
}

std::string GlobalFieldWindow::Build(const std::string& key) {
    const auto& fields = *Data::FieldTable()->globalFieldDatas;
    // While no field is open, the first one in the table is described. Without any the text is
    // empty.
    if (!openedFieldData_ && fields.empty()) return {};
    return FieldDescTool::buildDungeonDesc(key, openedFieldData_ ? openedFieldData_->id : fields.front()->id);
}

// --- The field ---

void GlobalFieldWindow::askState() {
    fetch(this, GlobalField_GetState(), [this](const auto& state) { OnGetStateResult(state); });
}

static bool isItsTime() {
    const auto& fields = *Data::FieldTable()->globalFieldDatas;
    const auto [seconds, day] = TimeUtil::getSecsOfDay();
    return !fields.empty() && Data::FieldInfoTable()->IsAvailableTime2(fields.front()->id, seconds, day);
}

void GlobalFieldWindow::showHours() {
    const auto& fields = *Data::FieldTable()->globalFieldDatas;
    const auto [seconds, day] = TimeUtil::getSecsOfDay();
    const auto times = fields.empty()
                           ? std::nullopt
                           : Data::FieldInfoTable()->GetRemainSecsToStart(fields.front()->id, seconds, day);
    tmp_time->object()->setActive(times.has_value());
    if (times)
        UITimeUpdater::SetBeforeEntryTime(tmp_time, times->inPeriod, times->secsToStart, times->secsToEnd,
                                          false);
}

// Asks for the state anew when the field opens or closes: some players wait for that.
Routine GlobalFieldWindow::followHours() {
    for (bool wasOpen = isItsTime();; co_await seconds(1)) {
        const bool isOpen = isItsTime();
        // Compares with the last second and remembers the new value in one step. Closed, closed,
        // open, open asks once, at the third.
        if (std::exchange(wasOpen, isOpen) != isOpen) askState();
    }
}

void GlobalFieldWindow::OnGetStateResult(const GlobalField_GetState::Result& state) {
    // Done before openedFieldData_ is replaced, as OnCancel still needs the old id.
    if (!state.globalFieldBattleParam && entering->activeSelf()) OnCancel(); // it has closed before his turn
    receivingState_ = false;
    hasEntered_ = state.hasEntered;
    currentPlayerNum_ = maxPlayerNum_ = 0;
    openedFieldData_ = nullptr;
    if (const auto& param = state.globalFieldBattleParam) {
        // An unknown field, or one of another kind, gives null here, and the window then shows the
        // field as closed.
        openedFieldData_ =
            dynamic_cast<const GlobalFieldData*>(Data::FieldTable()->Get(param->fieldId.get()));
        // Only the team of the player's own server is counted. If it has none yet, both numbers
        // stay 0.
        const auto* const own = param->teamsByServerIdx.find(LoginStep::User::selectedGameServerIdx());
        if (own && *own) {
            maxPlayerNum_ = param->maxClientPerTeam;
            currentPlayerNum_ = (*own)->playerNum;
        }
    }
    Invalidate();
}

void GlobalFieldWindow::DoInvalidate() {
    refreshing->setActive(receivingState_);
    // Who has already entered pays nothing, so the price is hidden and the check for a ticket
    // below is passed.
    const ItemType ticket = hasEntered_ ? ItemType::None : Data::GameParameters()->globalFieldTicketItem;
    const bool needsTicket = !receivingState_ && ticket != ItemType::None;
    priceWidget->object()->setActive(needsTicket);
    if (needsTicket) priceWidget->Set(ticket, 1, false);
    const bool isOpen = openedFieldData_ != nullptr;
    tmp_currentPlayers->setText(isOpen ? format("{0}/{1}", currentPlayerNum_, maxPlayerNum_) : "-");
    tmp_state->setText(receivingState_ ? "-"
                                       : textOf("GlobalFieldWindow", isOpen ? "state.open" : "state.close"));
    showHours();
    // Until the answer comes, openedFieldData_ may be null just because nothing is known, so no
    // reason for a refusal is given yet.
    if (receivingState_) return GUIHelper::SetInteractable(m_enterPlay, false, ToastKey());
    const bool hasTicket =
        ticket == ItemType::None || mine().inventory.hasMaterial(static_cast<int32_t>(ticket), 1);
    offer(m_enterPlay, true, need(isOpen, "globalfield.notopened"),
          need(hasTicket, "insufficientmaterial_automsg", {ItemDescTool::BuildName(ticket)}));
}

// --- The line ---

void GlobalFieldWindow::OnEnterPlay() {
    // A second click while the player is in line would start another turn, so it is ignored.
    if (!openedFieldData_ || line_) return;
    const FieldInfoData* const info = Data::FieldInfoTable()->Get(openedFieldData_->id);
    if ((info && info->isDevelopState()) || ContentLocks::get().isLock_Field(openedFieldData_->id, false))
        return Toast::ShowMsg(Toast::Key("contents.locked.develop"));
    entering->setActive(true);
    tmp_waiting->setText("-");
    // The new number makes late answers harmless: if he cancels turn 1 and starts turn 2, an
    // answer that carries 1 is dropped.
    line_ = start(waitInLine(openedFieldData_->id, ++turn_));
}

// Asks for the player's place in the line every three seconds. On a slow line several requests are under way
// at once, and each answer counts.
Routine GlobalFieldWindow::waitInLine(std::string fieldId, int32_t turn) {
    GlobalField_EnterWaitingLine request;
    request.dungeonId = fieldId;
    const auto answered = [=, self = Ref(this)](const GlobalField_EnterWaitingLine::Result& place) {
        if (!self || !self->line_ || self->turn_ != turn) return; // he has left it, or is on his way
        self->tmp_waiting->setText(textOf("GlobalFieldWindow", "waiting", {place.waitingNum}));
        // DoEnter stops line_, so further answers of this same turn fail the check above and he
        // enters only once.
        if (place.waitingNum == 0) self->DoEnter(fieldId);
    };
    for (;;) {
        NetMsgExtension::Request(request, NetMsgExtension::OnResult<GlobalField_EnterWaitingLine>(answered));
        co_await seconds(3);
    }
}

// Goes in. After a refusal the player stays in this window.
void GlobalFieldWindow::DoEnter(const std::string& fieldId) {
    line_.stop();
    GlobalField_Enter request;
    request.dungeonId = fieldId;
    const auto answered = [this](const GlobalField_Enter::Result& reply) {
        if (reply.resultCode != GlobalField_Enter::ResultCode::Success)
            return Toast::ShowMsg(Toast::Key("globalfield_enter_failed"));
        closeBehindHim();
    };
    ask(this, request, answered, [this, fieldId](const ReqError& error) {
        // After a timeout it is unknown whether the server has let him in, so this is settled once
        // the connection is back.
        if (error.errType == ReqError::Type::TimeOut) startForLife(goOnWhenBack(fieldId));
    });
}
void GlobalFieldWindow::closeBehindHim() {
    entering->setActive(false);
    Close();
}

// For who has lost the connection with that answer: he is led into the field if the server has let him in.
// Else he waits in line again.
Routine GlobalFieldWindow::goOnWhenBack(std::string fieldId) {
    co_await FieldBattleSceneParam::untilBack();
    // The player has cancelled or closed the window in the meantime, so he is not put back in
    // line.
    if (!entering->activeSelf()) co_return;
    if (CurrentBattle::getFieldId() == fieldId) co_return closeBehindHim();
    line_ = start(waitInLine(fieldId, ++turn_));
}

void GlobalFieldWindow::OnCancel() {
    line_.stop();
    entering->setActive(false);
    // Without a field there is no line on the server to leave, and only the display is reset.
    if (!openedFieldData_) return;
    GlobalField_LeaveWaitingLine request;
    request.dungeonId = openedFieldData_->id;
    NetMsgExtension::Request(request);
}

} // namespace game
