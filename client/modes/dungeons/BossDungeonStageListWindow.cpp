/*
 * Lists the boss dungeons of the field table and describes the selected one below. Show picks a
 * first selection, a click stores another through OnStageSelected, and DoInvalidate draws rows and
 * description from it. The selection is a plain pointer to an entry that the table owns.
 */
#include "client/modes/dungeons/BossDungeonStageListWindow.h"

#include "client/texts/FieldDescTool.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/presentation/ImgTable.h"

namespace game {

AUTHORED(BossDungeonStage, Component, img, tmp_name, tmp_desc, selected)
AUTHORED(BossDungeonStageListWindow, ModalWindow, rows<BossDungeonStage>(stageList), tmp_desc, Btn_Close)

void BossDungeonStage::Set(const BossDungeonData& data, bool isSelected, std::function<void()> callback) {
    const SpawnPointData* const boss = data.getBoss();
    GUIHelper::setSprite(img, Data::ImgTable()->getFieldImg(data.id));
    // A dungeon without a boss still gets its row, with an empty name.
    tmp_name->setText(boss ? MonsterDescTool::BuildName(boss->race()) : "");
    tmp_desc->setText(
        format("{0} · {1}", textOf("dayofweek", data.dayOfWeek), FieldDescTool::buildFieldName(data.id)));
    selected->setActive(isSelected);
    onClick(this, std::move(callback));
}

void BossDungeonStageListWindow::Show(bool show) {
    if (show && !selected_) { // it is also hidden where no tables are loaded
        // The selection is made before the base class shows the window, so a draw from there finds
        // it. A later opening keeps the earlier choice.
        const auto& all = *Data::FieldTable()->bossDungeons;
        if (!all.empty()) selected_ = all.front().get();
    }
    ModalWindow::Show(show);
    if (show) stageList->setPos(0);
}

void BossDungeonStageListWindow::OnStageSelected(const BossDungeonData& data) {
    selected_ = &data;
    InvalidateNow();
}

void BossDungeonStageListWindow::DoInvalidate() {
    stageList->SetData<BossDungeonStage>(
        *Data::FieldTable()->bossDungeons, [this](const auto& each, BossDungeonStage& row) {
            // Rows are matched by address. The click captures the raw pointer, since each is only
            // a reference passed in for this call.
            row.Set(*each, each.get() == selected_, [this, data = each.get()] { OnStageSelected(*data); });
        });
    tmp_desc->setText(selected_ ? FieldDescTool::buildFieldDesc(selected_->id) : "");
}

} // namespace game
