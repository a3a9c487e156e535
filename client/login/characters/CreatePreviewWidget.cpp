/*
 * Offers the costumes that suit a class and keeps what the player picks, at most one for a slot. A
 * call of init starts over with a new class and fills the grid. Taps change the choice, tell the
 * owner through the callback and redraw the marks, and the owner reads the result from Selecteds.
 */
#include "client/login/characters/CreatePreviewWidget.h"

#include <algorithm>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/characters/presets/MonsterInitialCostumeTable.h"
#include "data/items/ApplyResult.h"
#include "data/items/ItemData.h"

namespace game {

AUTHORED(CreatePreviewWidget, WidgetBase, Btn_ResetCostume, rows<ItemIconWidget>(previewGrid))

constexpr int32_t highestLevel = 999;

static bool fits(const ItemData* costume, const RaceType& race) {
    if (!costume) return false;
    const ApplyResult result = costume->canApply(race, highestLevel, false);
    // A costume that just needs a higher level is offered as well; other refusals drop it.
    return result == ApplyResult::Success || result == ApplyResult::Err_NeedMoreLevel;
}

void CreatePreviewWidget::onCreate() {
    GUIHelper::AddButtonHandler(Btn_ResetCostume, [this] { OnResetCostume(); });
}

void CreatePreviewWidget::init(const RaceType& newRace) {
    raceType_ = newRace;
    selecteds_.clear();
    // Cleared before the lookup, so a class without an entry ends with an empty list and IsEmpty
    // tells the owner so.
    costumeList_.clear();
    if (const auto* const offered = Data::LoadedTable<MonsterInitialCostumeTable>().getItems(newRace)) {
        for (const ItemType type : *offered) {
            const ItemData* const costume = Data::GetItemData(type);
            if (fits(costume, newRace)) costumeList_.push_back(costume);
        }
    }
    DoInvalidate();
}

void CreatePreviewWidget::DoInvalidate() {
    previewGrid->SetData<ItemIconWidget>(costumeList_, [this](const ItemData* costume, ItemIconWidget& icon) {
        icon.SetCustom(costume->id, ItemDescTool::getIcon(*costume, raceType_).get());
        ItemIconWidget::UpdateBgImage(icon.bg, costume->rank);
        // Looks up the choice whenever a row is filled, so a refresh is enough to move the marks.
        icon.SetSelected(std::ranges::find(selecteds_, costume) != selecteds_.end());
        icon.SetDisableHoldEvent();
        icon.callback = [this, costume](ItemIconWidget&) { OnSelected(*costume); };
    });
    // A new list starts at the top, unlike the refresh after a tap.
    previewGrid->setPos(0);
}

void CreatePreviewWidget::OnSelected(const ItemData& costume) {
    // Picking hat C while hat A and coat B are chosen leaves B and C. Tapping a chosen costume
    // takes it out and puts it back, so it stays chosen; the reset button clears the choice.
    std::erase_if(selecteds_, [&](const ItemData* each) { return each->slot == costume.slot; });
    selecteds_.push_back(&costume);
    change();
}
void CreatePreviewWidget::OnResetCostume() {
    selecteds_.clear();
    change();
}
void CreatePreviewWidget::change() {
    if (callback) callback();
    previewGrid->Refresh(true); // where the player has scrolled
}

} // namespace game
