/*
 * Fills the window for the guild battle field on top of LineWindow, which asks chosen() for the
 * field. Show picks the field, and DoInvalidate then draws title, rule, team state and tickets for
 * it. Without a field nothing is drawn or selected.
 */
#include "client/guild/battles/GuildBattleFieldWindow.h"

#include "client/modes/TeamStatsWidget.h"
#include "client/net/session/CurrentBattle.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/GuildFieldData.h"

namespace game {

AUTHORED(GuildBattleFieldStateWidget, WidgetBase, teamStats, newWeek)
AUTHORED(GuildBattleFieldWindow, BattleWindow, tmp_title, Btn_Rule, within(RuleObj, tmp_rule), dungeonStatus,
         remainTickets, dungeonQueueTicket, state, waiting, within(starting, startTimeLabel, startCountImg),
         startCountSprites, Btn_Leave, Btn_Start)

void GuildBattleFieldStateWidget::DoInvalidate() {
    teamStats->Set(CurrentBattle::hero());
    UITimeUpdater::SetRemainTime(newWeek, TimeUtil::getNextGameWeekUSec(), false, false);
}

void GuildBattleFieldWindow::onCreate() {
    LineWindow::onCreate();
    onClick(Btn_Start, [this] { DoEnter(); });
}

void GuildBattleFieldWindow::Show(bool show) {
    if (show) {
        const auto& fields = *Data::FieldTable()->guildBattleFields;
        field_ = fields.empty() ? nullptr : fields.front().get();
    }
    // field_ is set before this call, so that chosen() already answers with it in the base class.
    LineWindow::Show(show);
    if (show && field_) DoSelect();
}

void GuildBattleFieldWindow::DoInvalidate() {
    if (!field_) return;
    LineWindow::DoInvalidate();
    setTitle(field_->id);
    setRule(field_->id);
    state->Invalidate();
    InvalidateContentStatus(ContentType::Battle_GuildBattleField, field_->id, remainTickets, remainTickets,
                            {Btn_Start});
    // Comes after InvalidateContentStatus, which is given the same button. It shows only while the
    // line state is None.
    Btn_Start->object()->setActive(lineState() == State::None);
}

} // namespace game
