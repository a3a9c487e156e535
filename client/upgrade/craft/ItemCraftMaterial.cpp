/*
 * Shows a material of the chosen recipe, with the number held against the number needed. A tap
 * first notes the window's recipe for the way back and then opens the details of the material.
 */
#include "client/upgrade/craft/ItemCraftMaterial.h"

#include "client/hud/MainUI.h"
#include "client/inventory/details/ItemTooltip.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/craft/ItemCraftWindow.h"

namespace game {

AUTHORED(ItemCraftMaterial, Component, icon, tmp_count, tmp_itemname, enoughColor, notenoughColor, empty)

void ItemCraftMaterial::onCreate() {
    onClick(object(), [this] { OnClick(); });
    // The icon takes taps of its own, so it needs the same handler as the cell around it.
    icon->callback = [this](ItemIconWidget&) { OnClick(); };
}

void ItemCraftMaterial::Set(const CraftMaterial* material, ItemCraftWindow* window) {
    // A copy, so that a tap does not depend on the pointer passed in.
    mainmat_ = material ? *material : CraftMaterial();
    wnd_ = window;
    EngineHelper::setActive(empty, !material);
    for (Component* each : {static_cast<Component*>(icon), static_cast<Component*>(tmp_count),
                            static_cast<Component*>(tmp_itemname)}) {
        EngineHelper::setActive(each, material != nullptr);
    }
    const TeamInfo* const team = Session::getTeamInfo();
    if (!material || !team) return;
    const int32_t held = team->inventory.countMaterial(static_cast<int32_t>(material->type));
    icon->Set(material->type, false);
    GUIHelper::setRate(tmp_count, held, material->count);
    // Just enough is enough: 5 held of 5 needed keeps the normal colour, 4 of 5 gets the other one
    // and a grey icon.
    if (tmp_count) tmp_count->color = held < material->count ? notenoughColor : enoughColor;
    GUIHelper::setText(tmp_itemname, ItemDescTool::BuildName(material->type, true));
    GUIHelper::setGrayScale(icon->icon, held < material->count);
}

void ItemCraftMaterial::OnClick() {
    if (mainmat_.type == ItemType::None) return;
    // Noted before the details open, while the window still shows the recipe to come back to.
    if (wnd_) wnd_->AddCraftMaterialStack(wnd_->selected());
    ItemTooltip* const details = MainUI::instance ? MainUI::instance->itemTooltip.Get(true) : nullptr;
    if (details) details->Show(*icon);
}

} // namespace game
