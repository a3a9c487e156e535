#include "client/inventory/details/ItemDetailWindow.h"

#include "client/ui/windows/Window.h"
#include "client/widgets/texts/ItemDescTool.h"
#include "core/log/Logger.h"
#include "data/items/ItemData.h"
#include "records/team/items/ItemSchema.h"

namespace game {

AUTHORED(ItemDetailWindow, WidgetWindow, icon, grade, tmp_name, tmp_type, tmp_level, tmp_equiplevel, tmp_desc,
         ability, Btn_Close, showGrade)

void ItemDetailWindow::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Close, [this] { Close(); });
}

ItemDetailWindow::Row ItemDetailWindow::selectedBelong() {
    return showingInstance && showingInstance->isActive() ? showingInstance->row_ : nullptr;
}

void ItemDetailWindow::Show(bool show) {
    if (show && !GetSelected()) Logger::Error("ItemDetailWindow.Show but param is null");
    row_ = show ? GetSelected() : nullptr;
    const bool known = row_ && Data::GetItemData(row_->itemType());
    showingInstance = known ? this : nullptr;
    WidgetWindow::Show(known);
}

void ItemDetailWindow::DoInvalidate() {
    const ItemData* const data = row_ ? Data::GetItemData(row_->itemType()) : nullptr;
    if (!data) return;
    const auto item = std::dynamic_pointer_cast<ItemSchema>(row_);
    icon->clickable = false;
    item && !showGrade ? icon->Set(data->id, false) : icon->Set(row_);
    tmp_name->setText(item ? ItemDescTool::BuildNameWithStrengthen(*item)
                           : ItemDescTool::BuildName(data->id, true));
    tmp_type->setText(ItemDescTool::BuildType(data->id));
    const std::string desc = ItemDescTool::BuildDesc(data->id);
    if (EngineHelper::setActive(tmp_desc, !desc.empty())) tmp_desc->setText(desc);
    if (EngineHelper::setActive(grade, showGrade && data->grade != GradeType::None && !data->isCostume())) {
        grade->Set(data->grade, false);
    }
    if (EngineHelper::setActive(tmp_level, data->NeedReqLvText())) tmp_level->setText(data->buildReqLvText());
    if (EngineHelper::setActive(tmp_equiplevel, data->equipLevel() > 0)) {
        GUIHelper::setInt(tmp_equiplevel, data->equipLevel());
    }
    const bool tells = item ? ability->SetItem(mine().level(), *item, mine().raceType())
                            : ability->SetItem(data->id, mine().raceType());
    EngineHelper::setActive(ability, tells);
}

} // namespace game
