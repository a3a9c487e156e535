#pragma once

#include "client/inventory/bag/ItemSlotWidget.h"
#include "client/inventory/details/ItemAbilityWidget.h"
#include "client/inventory/picking/ItemSelectWidget.h"
#include "client/ui/windows/Parts.h"
#include "data/items/ItemType.h"

namespace game {

class CraftData;

// Makes a rune out of a stone that the player chooses from his bag, and shows the runes that he wears.
class RuneCreateWindow : public WidgetWindow, public ItemSelectWidget::Handler<MaterialSchema> {
public:
    Ref<ItemSelectWidget> select; // that of the HUD, which all such windows share
    Ref<RunePanelWidget> runes;   // what he wears
    Ref<ItemIconWidget> stone, result;
    Ref<Label> desc, price, stones; // its name and what it takes
    Ref<ItemAbilityWidget> ability;
    Ref<Button> btn, Btn_Equip; // the second one puts on what was made

    int32_t filter(const MaterialSchema& material) override;
    void onSelected(const std::shared_ptr<MaterialSchema>& material) override;
    void OnCreate();

    // Its param is a stack of stones to begin with, or none.
    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void showRecipe(const CraftData* recipe);
    void wear();

    ItemType stoneType_ = ItemType::None;
    std::shared_ptr<ItemSchema> made_; // the last rune, while it waits to be put on
};

} // namespace game
