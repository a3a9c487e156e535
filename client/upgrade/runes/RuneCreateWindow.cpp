/*
 * Turns a chosen rune stone into a rune by a request to the server. The picked stone type leads to
 * a recipe, and DoInvalidate draws the window from that type and from made_, the rune of the last
 * reply. Picking a stone or opening the window again drops made_, so the result slot goes back to
 * the recipe's rune. Selection and reply change these fields and then invalidate, leaving the
 * widgets to the redraw.
 */
#include "client/upgrade/runes/RuneCreateWindow.h"

#include "client/hud/MainUI.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/Window.h"
#include "data/craft/CraftData.h"
#include "data/items/ItemData.h"
#include "messages/growth/OldGrowth.h"
#include "messages/inventory/Equipment.h"
#include "records/units/MonsterInfo.h"
#include "state/growth/RuneMaking.h"

namespace game {

AUTHORED(RuneCreateWindow, WidgetWindow, runes, stone, result, desc, ability, price, stones, btn, Btn_Equip)

using EngineHelper::setActive;

void RuneCreateWindow::onCreate() {
    onClick(btn, [this] { OnCreate(); });
    onClick(Btn_Equip, [this] { wear(); });
}

void RuneCreateWindow::Show(bool show) {
    // The bag list is fetched once and kept. Without a HUD it stays null, which is why the uses
    // below check it.
    if (!select && MainUI::instance) select = MainUI::instance->itemSelect.Get(show);
    if (show) {
        const auto chosen = getParam<std::shared_ptr<MaterialSchema>>();
        stoneType_ = chosen ? ItemType{chosen->type()} : ItemType::None;
        made_ = nullptr;
    }
    if (select) {
        // Switched back on when closing, because other windows use the same list.
        select->asksForCount = !show; // the recipe knows how many
        if (show) select->SetHandler(select->Tab_Consume, {}, this, false);
        select->Show(show);
    }
    WidgetWindow::Show(show);
}

// --- The stones ---

int32_t RuneCreateWindow::filter(const MaterialSchema& material) {
    // Offers the full stack of a rune stone, and 0 for other kinds or for a material without data.
    const ItemData* const data = material.data();
    return data && data->kindType == ItemKindType::RuneStone ? material.num : 0;
}
void RuneCreateWindow::onSelected(const std::shared_ptr<MaterialSchema>& material) {
    stoneType_ = ItemType{material->type()};
    made_ = nullptr;
    Invalidate();
}

// --- What it shows ---

void RuneCreateWindow::DoInvalidate() {
    if (!Session::getTeamInfo()) return;
    const auto hero = mine().CreateHero();
    runes->Set(*hero, 0, true, {});
    stone->Set(stoneType_, true);
    const CraftData* const recipe = RuneMaking::recipeOf(stoneType_);
    if (made_) {
        result->Set(made_, true);
    } else {
        result->Set(recipe ? recipe->id : ItemType::None, true);
    }
    showRecipe(recipe);
    // made_ outlives the wearing or loss of the rune, so the bag and the equipment are asked at
    // each redraw.
    const bool waits =
        made_ && mine().inventory.findItem(made_->Id) && !mine().inventory.isEquiped(made_->Id);
    setActive(Btn_Equip, waits);
    if (select) select->DoInvalidate();
}

void RuneCreateWindow::showRecipe(const CraftData* recipe) {
    setActive(price, recipe);
    setActive(stones, recipe);
    // The && keeps a null recipe from being read; the panel also hides when SetItem returns false.
    setActive(ability, recipe && ability->SetItem(recipe->id, mine().raceType()));
    if (!recipe) {
        GUIHelper::setText(desc, textOf("runes", "choosestone"));
        return GUIHelper::SetInteractable(btn, false, hint("runes.choosestone"));
    }
    // The first entry is read unchecked, so a recipe must have at least one material.
    const CraftMaterial& needed = recipe->materials.front();
    const int32_t owned = mine().inventory.countMaterial(static_cast<int32_t>(needed.type));
    const std::string name = ItemDescTool::BuildName(recipe->id, true);
    const auto worn = mine().inventory.getEquipItem(Data::GetItemData(recipe->id)->slot);
    // Wearing the same type already changes the text but does not block the button.
    const bool hasIt = worn && worn->type == static_cast<int32_t>(recipe->id);
    GUIHelper::setText(desc, hasIt ? textOf("runes", "wornalready", {name}) : name);
    GUIHelper::setInt(price, recipe->price, true);
    GUIHelper::setRate(stones, owned, needed.count);
    GUIHelper::SetInteractable(
        btn, ButtonHandler::Checker(needed.type, needed.count),
        ButtonHandler::Checker(recipe->priceType, recipe->price),
        need(mine().hasEmptyInventory(*Data::GetItemData(recipe->id), 1), "inventory.full_cantmove"));
}

// --- What it does ---

void RuneCreateWindow::OnCreate() {
    const CraftData* const recipe = RuneMaking::recipeOf(stoneType_);
    if (!recipe) return;
    NetMsg::CreateRune request;
    request.runeType = recipe->id;
    ask(this, request, [this](const NetMsg::CreateRune::Result& reply) {
        // The reply's rune is looked up by its Id, so that made_ refers to the bag's own item; it
        // becomes null when the reply has no rune.
        made_ = reply.rune ? mine().inventory.findItem(reply.rune->Id) : nullptr;
        Invalidate();
    });
}

void RuneCreateWindow::wear() {
    if (!made_) return;
    NetMsg::EquipItems request;
    request.ids = {made_->Id};
    request.slots = {static_cast<int32_t>(made_->data()->slot)};
    // No reply handler is needed: the next redraw finds the rune equipped and hides the button.
    ask(this, request);
}

} // namespace game
