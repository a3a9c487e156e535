/*
 * Fills a row of the recipe list and reports taps on it. Set remembers the recipe that both click
 * handlers use, and skips the costly part when the same one comes again. The two static functions
 * hold the rule and the message about missing experience, which the view of the chosen recipe uses
 * too.
 */
#include "client/upgrade/craft/ItemCraftDataWidget.h"

#include "client/news/badges/LocalSavedNotifier.h"
#include "client/texts/ItemDescTool.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/craft/CraftData.h"
#include "data/items/ItemData.h"
#include "state/craft/Crafting.h"

namespace game {

AUTHORED(ItemCraftDataWidget, Component, icon, tmp_name, tmp_job, tmp_reqLevel, noExp, enoughColor,
         notenoughColor, optional(availableClass), selected, optional(notifier))

void ItemCraftDataWidget::onCreate() {
    onClick(object(), [this] { OnClick(); });
    onClick(noExp, [this] { OnNoExp(); });
    icon->clickable = false; // it belongs to the row
}

void ItemCraftDataWidget::Set(const CraftData* recipe, bool isSelected, bool force) {
    // The selection and the notifier can change while the recipe stays, so they are set before the
    // early return below.
    EngineHelper::setActive(selected, isSelected);
    if (notifier) notifier->Set(recipe);
    const TeamInfo* const team = Session::getTeamInfo();
    if (!recipe) {
        // Without a recipe both click handlers do nothing, and the next one fills the row even
        // without force.
        data_ = nullptr;
        icon->Clear(ItemIconWidget::State::Empty1);
        for (Label* each : {tmp_name.get(), tmp_job.get(), tmp_reqLevel.get()}) GUIHelper::setText(each, "");
        return;
    }
    // With no team yet, data_ stays as it was, so a later call with this recipe still fills the
    // row.
    if ((recipe == data_ && !force) || !team) return;
    data_ = recipe;
    icon->Set(recipe->id, true);
    GUIHelper::setText(tmp_name, ItemDescTool::BuildName(recipe->id, true));
    GUIHelper::setText(tmp_job, MonsterDescTool::BuildJobName(recipe->job));
    GUIHelper::setInt(tmp_reqLevel, recipe->reqJobLevel);
    EngineHelper::setActive(noExp, givesNoExp(*recipe));
    const Color& color = Crafting::isSkilled(*team, *recipe) ? enoughColor : notenoughColor;
    for (Label* each : {tmp_job.get(), tmp_reqLevel.get()}) {
        if (each) each->color = color;
    }
    const ItemData* const made = Data::GetItemData(recipe->id);
    if (availableClass && made) availableClass->Show(*made);
    GUIHelper::setGrayScale(icon->icon, !recipe->IsAvailable(team));
}

bool ItemCraftDataWidget::givesNoExp(const CraftData& recipe) {
    const TeamInfo* const team = Session::getTeamInfo();
    // A recipe with exp 0 teaches nobody and does not count. One with exp 50 counts once the
    // character's gain from making one has come down to 0.
    return team && recipe.exp > 0 && team->calcGainJobExp(recipe, 1) == 0;
}
void ItemCraftDataWidget::tellNoExp(const CraftData& recipe) {
    Toast::ShowMsg(Toast::KeyWithParam(
        "craftitem.noexp", {MonsterDescTool::BuildJobName(recipe.job), recipe.limitedJobLevelForExp}));
}

void ItemCraftDataWidget::OnClick() {
    if (data_ && callback) callback(data_);
}
void ItemCraftDataWidget::OnNoExp() {
    if (data_) tellNoExp(*data_);
}

} // namespace game
