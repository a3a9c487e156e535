/*
 * Draws one place of a collection from a stored pair of collection and index. Set only keeps that
 * pair and the tap action; DoInvalidate then looks the material up, compares what has been given
 * with what is asked, and switches the marks. A tap hands the same pair to the stored action, a
 * hold opens the tooltip of the icon. The collection is kept as a bare pointer, so it has to
 * outlive its use here.
 */
#include "client/collections/sets/CollectionMaterialWidget.h"

#include <algorithm>

#include "client/collections/CollectionDescTool.h"
#include "client/hud/MainUI.h"
#include "client/inventory/details/ItemTooltip.h"
#include "client/ui/windows/Window.h"
#include "data/collections/CollectionTable.h"

namespace game {

AUTHORED(CollectionMaterialWidget, WidgetBase, icon, optional(tmp_name), tmp_num, canCompleted, completed,
         completedAll, optional(fxObtain), handleEvent)

void CollectionMaterialWidget::onCreate() {
    EngineHelper::setActive(fxObtain, false);
    // handleEvent is read just here, so changing it after creation neither adds nor removes the
    // listeners.
    if (handleEvent)
        GUIHelper::AddLongButtonAndAddListener(
            object(), [this] { OnTap(); }, [this] { OnHold(); }, {});
}
// If the widget goes off while doObtain's effect is still on, this keeps the effect from being
// there when the widget comes back.
void CollectionMaterialWidget::onDisable() {
    EngineHelper::setActive(fxObtain, false);
}

void CollectionMaterialWidget::Set(const CollectionData& data, int32_t matIdx, OnClick onClick) {
    data_ = &data;
    matIdx_ = matIdx;
    onClick_ = std::move(onClick);
}

// Uses no state of the widget, so it also works for a collection that is not shown. Items are
// counted by the inventory; pets and vehicles are tested one by one, and each that passes counts
// as one.
int32_t CollectionMaterialWidget::CalcHaveCount(const CollectionData& data, const CollectionMaterial& mat) {
    const TeamInfo* const team = Session::getTeamInfo();
    if (!team) return 0;
    const auto count = [](const auto& companions, const auto& serves) {
        return static_cast<int32_t>(std::ranges::count_if(companions, serves));
    };
    switch (data.sourceType()) {
        case CollectionSourceType::Item:
            return team->inventory.countCollectionMaterialItem(data, mat);
        case CollectionSourceType::Pet:
            return count(team->petList, [&](const auto& pet) { return mat.CheckPet(*pet, *team); });
        case CollectionSourceType::Vehicle:
            return count(team->vehicleList, [&](const auto& each) { return mat.CheckVehicle(*each, *team); });
        case CollectionSourceType::None:
            break;
    }
    return 0;
}

void CollectionMaterialWidget::DoInvalidate() {
    const CollectionMaterial* const mat = data_ ? data_->getMaterial(matIdx_) : nullptr;
    // Without a material or a character the former drawing stays as it is.
    if (!mat || !Session::getTeamInfo()) return;
    const int32_t imprinted = mine().getCollectionImprinted(*data_, matIdx_);
    // With a count of 5 and 3 given, the label shows 3 of 5. At 5 the label goes and completed is
    // on, until the whole collection is complete and completedAll takes its place.
    const bool isMissing = imprinted < mat->count, isDone = mine().isCollectionCompleted(data_->id);
    CollectionDescTool::SetIconTex(*data_, *mat, *icon);
    GUIHelper::setText(tmp_name, CollectionDescTool::buildMaterialName(*data_, *mat));
    GUIHelper::setRate(tmp_num, imprinted, mat->count, false);
    EngineHelper::setActive(tmp_num, isMissing);
    // One fitting thing is enough, even if more are needed. The character's things are counted
    // just for a place that is not yet full.
    EngineHelper::setActive(canCompleted, isMissing && CalcHaveCount(*data_, *mat) > 0);
    EngineHelper::setActive(completed, !isMissing && !isDone);
    EngineHelper::setActive(completedAll, isDone);
}

// --- Touch ---

void CollectionMaterialWidget::OnTap() {
    if (data_ && onClick_) onClick_(*data_, matIdx_);
}

void CollectionMaterialWidget::OnHold() {
    if (MainUI::instance) MainUI::instance->itemTooltip->Show(*icon);
}

void CollectionMaterialWidget::doObtain() {
    constexpr float duration = 1.5f;
    EngineHelper::setActive(fxObtain, true);
    if (fxObtain) start(EngineHelper::HideAfter(fxObtain, duration));
}

} // namespace game
