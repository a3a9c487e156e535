/*
 * Keeps one chosen dungeon for the windows built on it and fills what they share around that
 * choice. Show settles the choice before the base window is shown, from the saved id, the earlier
 * choice or the first dungeon offered. OnSelect and SelectField change it later, and DoInvalidate
 * redraws from it. Derived windows supply the list, the place where the choice is saved and the
 * drawing of the rows.
 */
#include "client/modes/dungeons/DungeonListWindow.h"

#include <algorithm>

#include "client/inventory/bag/CharacterWindow.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/timers/MoreTime.h"
#include "data/field/FieldTable.h"
#include "data/presentation/ImgTable.h"

namespace game {

AUTHORED(DungeonListWindow, BattleWindow, tmp_title, Btn_Rule, within(RuleObj, tmp_rule), remainTime,
         tmp_remain_moreTimeItem, m_viewReward, btnMoreTime, Btn_Start, objRewardInfo)
AUTHORED(DungeonStage, Component, img, tmp_title, selected)

void DungeonListWindow::onCreate() {
    BattleWindow::onCreate();
    onClick(Btn_Start, [this] { OnStart(); });
    onClick(btnMoreTime, [this] { OnMoreTime(); });
    // The offer is built inside the callback, so it follows the choice of that moment; with none
    // chosen the name is empty.
    objRewardInfo->openBy(m_viewReward, [this] {
        return RewardInfoWidget::Offer{selected_ ? FieldDescTool::buildFieldName(selected_->id) : "",
                                       rewardIds()};
    });
    objRewardInfo->object()->toLast();
}

// --- The choice ---

void DungeonListWindow::Show(bool show) {
    if (show) {
        const auto all = dungeons();
        const std::string id = saved().get();
        const FieldData* const last = Data::FieldTable()->Get(id);
        // A saved dungeon that exists but is not offered now changes nothing here: an earlier
        // choice stays, otherwise the first in the list is taken below.
        if (std::ranges::count(all, last)) selected_ = last;
        if (!last && !id.empty()) selected_ = nullptr; // the game no longer has it
        if (!selected_ && !all.empty()) selected_ = all.front();
        if (stageList) stageList->setPos(0);
    }
    BattleWindow::Show(show);
}

void DungeonListWindow::SelectField(const FieldData& field) {
    // A field from another list is ignored. Unlike OnSelect, this does not write the saved choice.
    if (!std::ranges::count(dungeons(), &field)) return;
    selected_ = &field;
    DoInvalidate();
}

void DungeonListWindow::OnSelect(const FieldData& field) {
    selected_ = &field;
    saved().set(field.id);
    Invalidate();
}

// --- What it shows ---

void DungeonListWindow::DoInvalidate() {
    showStages();
    Btn_Start->object()->setActive(selected_);
    MoreTime::showLeft(tmp_remain_moreTimeItem, content());
    if (selected_) {
        setTitle(selected_->id);
        setRule(selected_->id);
    }
    auto* const bag = WindowManager::get<CharacterWindow>(false); // it may have paid for more time
    if (bag && bag->isOpened()) bag->InvalidateNow();
}

void DungeonListWindow::showStatus(Label* tickets) {
    // Needs a chosen dungeon, since selected_ is dereferenced without a test; an override of
    // showStages can run while there is none.
    InvalidateContentStatus(content(), selected_->id, remainTime, tickets, {Btn_Start});
}

void DungeonListWindow::OnMoreTime() {
    MoreTime::offer(*this, content());
}

void DungeonStage::Set(const FieldData& field, bool isChosen) {
    tmp_title->setText(FieldDescTool::buildFieldName(field.id));
    GUIHelper::setSprite(img, Data::ImgTable()->getFieldImg(field.id));
    selected->setActive(isChosen);
}

} // namespace game
