/*
 * Fills the cells of three lists: recipes, items to choose from and materials. Each Set writes the
 * icon and labels from what it is given and from the team's records, while taps on a recipe or an
 * item go back to the owner through a callback. Only the recipe cell remembers what it shows,
 * because its tap handler has to pass the recipe on.
 */
#include "client/upgrade/craft/SpecialCraftCells.h"

#include "client/texts/ItemDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/craft/SpecialCraftTable.h"
#include "records/team/items/ItemSchema.h"

namespace game {

AUTHORED(SpecialCraftDataWidget, Component, icon, tmp_name, tmp_reqLevel, selected)
AUTHORED(SpecialSelectItemWidget, Component, icon)
AUTHORED(SpecialCraftResWidget, Component, icon, tmp_name, enoughColor, notenoughColor)

void SpecialCraftDataWidget::onCreate() {
    // The tap belongs to the whole row, so the icon must not take it for itself.
    icon->clickable = false;
    onClick(object(), [this] {
        if (data_ && callback) callback(data_);
    });
}
void SpecialCraftDataWidget::Set(const SpecialCraftData* recipe, bool isSelected, bool force) {
    EngineHelper::setActive(selected, isSelected);
    // The mark is set before this return, so a row that keeps its recipe still follows the
    // selection.
    if (recipe && recipe == data_ && !force) return;
    data_ = recipe;
    if (!recipe) {
        icon->Clear(ItemIconWidget::State::Empty1);
        GUIHelper::setText(tmp_name, "");
        return GUIHelper::setText(tmp_reqLevel, "");
    }
    icon->Set(recipe->resultItemType, true);
    GUIHelper::setText(tmp_name, ItemDescTool::BuildName(recipe->resultItemType, true));
    GUIHelper::setText(tmp_reqLevel,
                       ItemDescTool::BuildNameWithStrengthen(recipe->resItemId, recipe->reqMin_strengthen));
}

void SpecialSelectItemWidget::onCreate() {
    icon->callback = [this](const ItemIconWidget& tapped) {
        if (onClickCurItem) onClickCurItem(tapped.ID());
    };
}
void SpecialSelectItemWidget::Set(uint64_t itemId, bool isSelected) {
    const TeamInfo* const team = Session::getTeamInfo();
    const auto item = team ? team->findItem(itemId) : nullptr;
    if (!item) return;
    icon->Set(item, true);
    icon->SetSelected(isSelected);
}

void SpecialCraftResWidget::Set(const CraftMaterial& material) {
    const TeamInfo* const team = Session::getTeamInfo();
    if (!team) return;
    const int32_t held = team->inventory.countMaterial(static_cast<int32_t>(material.type));
    icon->Set(material.type, false);
    GUIHelper::setText(tmp_name, format("{0} ({1}/{2})", ItemDescTool::BuildName(material.type, true), held,
                                        material.count));
    // With 3 held and 5 needed the name ends in (3/5) and takes notenoughColor; 5 of 5 is enough.
    if (tmp_name) tmp_name->color = held < material.count ? notenoughColor : enoughColor;
}

} // namespace game
