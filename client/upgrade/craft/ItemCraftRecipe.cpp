// The chosen recipe in the craft window.
#include <algorithm>

#include "client/texts/ItemDescTool.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/craft/ItemCraftDataWidget.h"
#include "client/upgrade/craft/ItemCraftMaterial.h"
#include "client/upgrade/craft/ItemCraftWindow.h"
#include "data/abilities/AbilityCalcParameter.h"
#include "data/craft/CraftData.h"
#include "data/items/ItemData.h"
#include "state/craft/Crafting.h"

namespace game {

// Connects the controls of the chosen recipe. The callbacks read selected_ when they run, so
// another recipe needs a refresh but no new binding.
void ItemCraftWindow::bindRecipe() {
    onClick(Btn_Craft, [this] { OnCraftButton(); });
    onClick(noExp, [this] {
        if (selected_) ItemCraftDataWidget::tellNoExp(*selected_);
    });
    onClick(btnPrevCraftMaterial, [this] { OnClickPrevCraftMaterial(); });
    countSlider->onValueChanged = [this](int64_t count) { onCountChanged(count); };
    if (Session::IsManager()) {
        const auto cheat = [this](Component* control, TestClick& taps, bool forceCall) {
            // The tap counters are captured by reference and have to live as long as the controls'
            // handlers.
            onClick(
                control, [=, this, &taps] { taps.click([=, this] { CheatCraftItem(forceCall); }); }, "");
        };
        cheat(priceWidget, normalCheat_, false);
        cheat(tmp_resultName, callCheat_, true);
    }
    materialGrid->SetData3(
        [this] {
            const auto needed = selected_ ? static_cast<int32_t>(selected_->materials.size()) : 0;
            // At least six places, and above that an even number: 5 materials give 6 places, 7
            // give 8.
            return needed <= 5 ? 6 : (needed + 1) / 2 * 2;
        },
        [this](int32_t place, SceneObject& cell, bool) {
            auto* const material = cell.get<ItemCraftMaterial>();
            const auto count = selected_ ? static_cast<int32_t>(selected_->materials.size()) : 0;
            // Has to agree with the number of places above. With 7 materials the eighth place is
            // shown, but gets no material and so appears empty.
            cell.setActive(place >= 0 && place < std::max(6, (count + 1) / 2 * 2));
            if (material) material->Set(place < count ? &selected_->materials[place] : nullptr, this);
        });
}

// --- What it shows ---

void ItemCraftWindow::DoInvalidate() {
    // The list has to be rebuilt before craftGrid is refreshed from it. The exchange lowers the
    // flag at once, so one notice causes one rebuild at most.
    if (std::exchange(hasNewFestivals_, false) && selectedTab() == JobType::Event) buildFilteredCraftDatas();
    craftGrid->Refresh(true);
    materialGrid->Refresh(true);
    filterGrid->Refresh(true);
    EngineHelper::setActive(craftWnd, selected_ != nullptr);
    EngineHelper::setActive(empty, !selected_);
    if (selected_) {
        showRecipe(*selected_);
    } else {
        showNothing();
    }
    showWayBack();
    WidgetWindow::DoInvalidate();
}

void ItemCraftWindow::showNothing() {
    craftItem->Clear(ItemIconWidget::State::Empty1);
    GUIHelper::setText(tmp_resultName, "");
    GUIHelper::setText(tmp_type, "");
    grades->setActive(false);
    EngineHelper::setActive(gradeGrid, false);
    EngineHelper::setActive(ability, false);
    priceWidget->Set(PriceInfo(RewardType::Gold, 0), 1);
    GUIHelper::SetInteractable(Btn_Craft, false);
    // If the slider reports a change here, onCountChanged returns at once, as no recipe is chosen.
    countSlider->setRange(1, 1);
    countSlider->SetInteractive(false);
}

void ItemCraftWindow::showRecipe(const CraftData& recipe) {
    countSlider->SetInteractive(true);
    // The range never ends below 1, even when nothing can be made. The slider alone therefore does
    // not tell whether crafting is possible; the checkers of the button do.
    countSlider->setRange(1, std::max(CalcCraftableCount(), 1));
    craftItem->Set(recipe.id, true);
    GUIHelper::setGrayScale(craftItem->icon, !recipe.IsAvailable(Session::getTeamInfo()));
    GUIHelper::setText(tmp_resultName, ItemDescTool::BuildName(recipe.id, true));
    GUIHelper::setText(tmp_type, ItemDescTool::BuildType(recipe.id));
    priceWidget->Set(PriceInfo(recipe.priceType, recipe.price), 1);
    EngineHelper::setActive(noExp, ItemCraftDataWidget::givesNoExp(recipe));
    GUIHelper::setPercent(tmp_prob, AbilityCalcParameter::calcCraftProbability(recipe.prob), 1);
    EngineHelper::setActive(tmp_flags, !recipe.flags.empty());
    if (EngineHelper::setActive(tmp_flagsprob, !recipe.flags.empty()))
        GUIHelper::setPercent(tmp_flagsprob, std::clamp(1 - recipe.flagProb, 0.0f, 1.0f), 1);
    if (const ItemData* const item = Data::GetItemData(recipe.id)) showGrades(recipe, *item);
    // The button's checkers depend on the recipe as well as on the count, so they are renewed even
    // when the slider has not moved.
    onCountChanged(countSlider->value());
}

// Equipment may turn out in several grades.
void ItemCraftWindow::showGrades(const CraftData& recipe, const ItemData& item) {
    // Grades are gathered only when the recipe changes. OnSubGradeSelected invalidates the window
    // and so leads back here; without this test the player's choice would fall back to the lowest
    // grade each time.
    if (subGradeCraftData_ != &recipe) {
        subGradeCraftData_ = &recipe;
        // The list has at least the item itself, so front() below is valid. After sorting,
        // equipment starts with its lowest grade.
        subGradeDatas_ = item.isEquip() && !item.subGrades.empty() ? item.subGrades : std::vector{&item};
        std::ranges::stable_sort(subGradeDatas_, {}, &ItemData::grade);
        subGradeSelectedData_ = item.isEquip() ? subGradeDatas_.front() : &item;
    }
    grades->setActive(subGradeDatas_.size() > 1);
    if (EngineHelper::setActive(gradeGrid, item.isEquip())) {
        gradeGrid->SetData2<ItemGradeWidget>(
            subGradeDatas_, [this](const ItemData* each, ItemGradeWidget& cell, bool) {
                cell.Set(each->grade, false);
                EngineHelper::setActive(cell.selected, each == subGradeSelectedData_);
                cell.SetCallback([this](GradeType grade) { OnSubGradeSelected(grade); });
            });
    }
    const TeamInfo* const team = Session::getTeamInfo();
    // An item that exists only for this display, with nothing but its type set. Without a team,
    // level 1 and a fixed race stand in for the character's.
    ItemSchema plain;
    plain.type = subGradeSelectedData_ ? subGradeSelectedData_->GetIdNum() : 0;
    const RaceType race = team ? team->raceType() : RaceType("Babarian");
    EngineHelper::setActive(ability, ability && ability->SetItem(team ? team->level() : 1, plain, race));
}

void ItemCraftWindow::OnSubGradeSelected(GradeType grade) {
    const auto found = std::ranges::find(subGradeDatas_, grade, &ItemData::grade);
    // An unknown grade leaves no selection, and showGrades then uses type 0.
    subGradeSelectedData_ = found == subGradeDatas_.end() ? nullptr : *found;
    Invalidate();
}

// --- How often, and whether it can be done ---

int32_t ItemCraftWindow::CalcCraftableCount() const {
    const TeamInfo* const team = Session::getTeamInfo();
    // Gives 0 without a recipe or a team, which the checkers treat like missing materials.
    return selected_ && team ? Crafting::possibleCount(*team, *selected_, MaxEquipCraftableCount) : 0;
}

void ItemCraftWindow::onCountChanged(int64_t count) {
    if (!selected_) return;
    priceWidget->Set(PriceInfo(selected_->priceType, selected_->price), 1);
    if (count < 1) return GUIHelper::SetInteractable(Btn_Craft, false);
    GUIHelper::SetInteractable(Btn_Craft->object(), checkersFor(*selected_, static_cast<int32_t>(count)));
}

// Pairs each condition with the message for its failure; price and room can also offer a remedy.
// Availability, skill, materials and room are worked out here and now, so the checkers grow stale
// when the count or the inventory changes and have to be built anew.
ButtonHandler::Checkers ItemCraftWindow::checkersFor(const CraftData& recipe, int32_t count) const {
    using Checker = ButtonHandler::Checker;
    const TeamInfo* const team = Session::getTeamInfo();
    const Crafting work{recipe, count};
    const ItemData* const item = Data::GetItemData(recipe.id);
    const auto lacking = [&](const char* what) {
        return Toast::KeyWithParam(what, {MonsterDescTool::BuildJobName(recipe.job), recipe.reqJobLevel});
    };
    std::vector<Checker> all;
    all.emplace_back(recipe.IsAvailable(team), Toast::Key("craftitem.notavailable"));
    all.emplace_back(team && Crafting::isSkilled(*team, recipe), lacking("craftitem.needlevel"));
    all.emplace_back(CalcCraftableCount() > 0, Toast::Key("craftitem.needmaterials"));
    // The price is that of the whole count, unlike the price label, which gets the recipe's own
    // price.
    all.emplace_back(recipe.priceType, work.price(), Toast::Key("Insufficient" + toText(recipe.priceType)),
                     [type = recipe.priceType] { return ButtonHandler::OnGoToShop(type); });
    // More inventory space is offered only for items that are not materials. For a material, or a
    // type without an item row, the message stands alone.
    const bool canMakeRoom = item && !item->isMaterial();
    all.emplace_back(team && work.hasRoom(*team), Toast::Key("craftitem.needinventoryspace"),
                     canMakeRoom ? &ButtonHandler::OnExpandInventory : nullptr);
    ButtonHandler::Checkers checkers;
    for (Checker& each : all) checkers.push_back(std::make_shared<Checker>(std::move(each)));
    return checkers;
}

// --- The way back from a material ---

void ItemCraftWindow::AddCraftMaterialStack(const CraftData* recipe) {
    auto& stack = craftMaterialStackList_;
    // Each recipe is on the stack once and keeps its first place: adding A to A, B changes
    // nothing.
    if (recipe && std::ranges::find(stack, recipe) == stack.end()) stack.push_back(recipe);
}
void ItemCraftWindow::keepCraftMaterialStack() {
    // Both flags are raised before the window is led to another recipe, as
    // OnClickPrevCraftMaterial does.
    dontCraftMaterialStackClearTabs_ = dontCraftMaterialStackClearSubTabs_ = true;
}

// Shows the way to the last recipe before the one that is shown.
void ItemCraftWindow::showWayBack() {
    if (!btnPrevCraftMaterial || !tmpPrevCraftMaterial) return;
    const auto& stack = craftMaterialStackList_;
    // The shown recipe does not count when it is on top. With A, B on the stack and B shown, one
    // is left and A is named; with C shown, both count and B is named.
    const std::size_t before = stack.size() - (!stack.empty() && stack.back() == selected_ ? 1 : 0);
    // The name is read only when before is above 0, as before - 1 would wrap round otherwise.
    if (EngineHelper::setActive(btnPrevCraftMaterial, before > 0))
        tmpPrevCraftMaterial->setText(ItemDescTool::BuildName(stack[before - 1]->id, true));
}

void ItemCraftWindow::OnClickPrevCraftMaterial() {
    auto& stack = craftMaterialStackList_;
    // Follows the same rule as showWayBack, so that the button leads to the recipe it names.
    if (!stack.empty() && stack.back() == selected_) stack.pop_back();
    if (stack.empty()) return;
    const CraftData* const recipe = stack.back();
    // The target leaves the stack as well; a tap on one of its materials puts it back.
    stack.pop_back();
    keepCraftMaterialStack();
    leadTo({"ItemCraftWindow", ContentLockType::Craft, ContentType::Craft}, recipe);
}

} // namespace game
