/*
 * Lets the player choose a difficulty of the experience dungeon, start it or buy more tickets.
 * Show pairs each difficulty with its field in stages_, and chosen finds the current pair by the
 * kept difficulty. The rows, the texts and the start all go through chosen, so what is entered is
 * what is shown. The difficulty is saved on the device only when the battle is started, not when a
 * row is pressed.
 */
#include "client/modes/dungeons/ExpDungeonWindow.h"

#include <algorithm>

#include "client/app/storage/ClientSaveData.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/inventory/rewards/RewardWidget.h"
#include "client/modes/dungeons/DungeonDifficultyBtn.h"
#include "client/modes/dungeons/ExpDungeonBattleSceneParam.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/Window.h"
#include "core/time/TimeStringUtil.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldRewardTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/field/points/AreaData.h"
#include "data/parameters/GameParameters.h"
#include "messages/tickets/Tickets.h"

namespace game {

AUTHORED(ExpDungeonWindow, BattleWindow, tmp_title, Btn_Rule, within(RuleObj, tmp_rule), tmp_desc, rewardIcon,
         tmp_rewardName, optional(tmp_rewardText), tmp_battlePower, tmp_limitTime,
         rows<DungeonDifficultyBtn>(stageList), Btn_Start, Btn_ResetTickets)

void ExpDungeonWindow::onCreate() {
    BattleWindow::onCreate();
    onClick(Btn_Start, [this] { OnStart(); });
    onClick(Btn_ResetTickets, [this] { OnResetTickets(); });
}

void ExpDungeonWindow::onShowRule(bool show) {
    BattleWindow::onShowRule(show);
    // The rule and the description take turns: one is shown while the other is hidden.
    tmp_desc->object()->setActive(!show);
}

// --- The difficulties ---

void ExpDungeonWindow::Show(bool show) {
    if (show) {
        stages_.clear();
        const auto& fields = *Data::FieldTable()->expDungeons;
        for (const DungeonDifficulty& each : *Data::GameParameters()->expDungeon.difficuties) {
            const auto at = static_cast<std::size_t>(each.idx);
            // The difficulty's idx is also the position of its field. With three fields, idx 3 is
            // left out; a negative idx becomes a huge unsigned number and is left out too.
            if (at < fields.size()) stages_.push_back({fields[at].get(), each});
        }
        // Negative means that nothing has been chosen yet. A choice made earlier in this window
        // goes before the saved one.
        if (difficulty_ < 0) difficulty_ = ClientSaveData::ExpDungeonDifficulty.get();
    }
    BattleWindow::Show(show);
}

const ExpDungeonWindow::Stage* ExpDungeonWindow::chosen() const {
    // Falls back to the first stage if none has the kept difficulty, and gives null only when
    // there are no stages. The pointer leads into stages_, so it must not be kept beyond the next
    // Show, which rebuilds that list.
    const auto found =
        std::ranges::find(stages_, difficulty_, [](const Stage& each) { return each.difficulty.idx; });
    if (found != stages_.end()) return &*found;
    return stages_.empty() ? nullptr : &stages_.front();
}

void ExpDungeonWindow::SelectField(const FieldData& field) {
    // Compares addresses, so the field must be the very object from the table. One that is not
    // among the stages changes nothing.
    const auto found = std::ranges::find(stages_, &field, &Stage::field);
    if (found == stages_.end()) return;
    difficulty_ = found->difficulty.idx;
    Invalidate();
}

void ExpDungeonWindow::showStages() {
    const Stage* const stage = chosen();
    stageList->SetData<DungeonDifficultyBtn>(
        stages_, [=, this](const Stage& each, DungeonDifficultyBtn& row) {
            row.Set(each.difficulty);
            // Here stage is not tested: it is null only if stages_ is empty, and then there is no
            // row to fill.
            row.setSelected(each.field == stage->field);
            // The callback takes the field pointer by value and not the Stage, whose place in
            // stages_ is lost when Show fills it again. The difficulty it is given is not needed,
            // as SelectField finds it from the field.
            row.callback = [this, field = each.field](int32_t) { SelectField(*field); };
        });
}

void ExpDungeonWindow::DoInvalidate() {
    const Stage* const stage = chosen();
    showStages();
    Btn_Start->object()->setActive(stage);
    // Without a stage the start button is hidden and the other parts keep what they had.
    if (!stage) return;
    const std::string& id = stage->field->id;
    RewardWidget::Set(Data::FieldRewardTable()->GetCommonReward(id, 0), rewardIcon, tmp_rewardName,
                      tmp_rewardText);
    setTitle(id);
    setRule(id);
    tmp_desc->setText(FieldDescTool::buildFieldDesc(id));
    GUIHelper::setInt(tmp_battlePower, stage->difficulty.recommendedBattlePower, true);
    const auto& areas = stage->field->areas;
    // The limit shown is that of the first area alone. With no areas, or a limit of 0, a dash is
    // shown.
    const float limit = areas->empty() ? 0 : areas->front()->limittime;
    tmp_limitTime->setText(limit > 0 ? TimeStringUtil::GetTimeString(limit, TimeStringUtil::fmtStr.plain)
                                     : "-");
}

// --- Into it ---

void ExpDungeonWindow::OnStart() {
    const Stage* const stage = chosen();
    if (!stage) return;
    // Takes the idx of the stage and not difficulty_, which may have no stage. If difficulty_ is 7
    // and the stages are 0 to 2, then 0 is shown, saved and started.
    ClientSaveData::ExpDungeonDifficulty.set(stage->difficulty.idx);
    ExpDungeonBattleSceneParam::GoToBattle(stage->field->id, stage->difficulty.idx);
}

void ExpDungeonWindow::OnResetTickets() {
    if (mustWait<NetMsg::AddPaidTickets>()) return; // the answer may come before his next yes
    const auto answered = [self = Ref(this)](MessageWindowResultType answer) {
        // The answer comes later, when the window may be gone, so self is tested before it is
        // used. Anything but a yes sends nothing.
        if (!self || answer != MessageWindowResultType::Yes) return;
        NetMsg::AddPaidTickets request;
        request.contentType = ContentType::Battle_ExpDungeon;
        ask(self, request);
    };
    const auto& offer = Data::LoadedTable<GameParameters>().expDungeon.tickets;
    const int32_t left = mine().GetTicketRemain(ContentType::Battle_ExpDungeon, TimeUtil::getGameDay());
    // The message is given the price and the tickets left on this game day, in that order. If the
    // parameters have no ticket entry, the price is 0.
    MessageWindow::ShowYesNo("notenoughtickets", answered, {offer.present() ? offer->resetPrice : 0, left});
}

} // namespace game
