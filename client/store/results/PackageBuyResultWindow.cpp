/*
 * Lists the contents of a reward in two places: points in a layout of their own, the rest as icons
 * in a grid. DoInvalidate builds the list anew from the window's param, using addTo to merge
 * materials of one type. Without a reward the grid gets an empty list.
 */
#include "client/store/results/PackageBuyResultWindow.h"

#include <algorithm>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/inventory/rewards/RewardWidget.h"
#include "client/store/results/StoreResultItem.h"
#include "client/ui/windows/Window.h"
#include "records/team/items/MaterialSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game {

AUTHORED(PackageBuyResultWindow, ModalWindow, rows<ItemIconWidget>(itemGrid), pointGrid, Btn_Confirm)

using Elems = std::vector<StoreResultElem>;

void PackageBuyResultWindow::onCreate() {
    onClick(Btn_Confirm, [this] { Close(); });
}

// A material may be in a package several times.
static void addTo(Elems& things, StoreResultElem next) {
    const auto isSame = [&](const StoreResultElem& each) {
        return next.material && each.material && each.material->type() == next.material->type();
    };
    const auto same = std::ranges::find_if(things, isSame);
    if (same != things.end()) {
        same->material->num += next.material->num;
        return;
    }
    // The copy keeps the sums out of the RewardInfo, which shares its materials. With 5 and 3 of
    // one type, adding to the shared record would show 8 at first and 11 at the next DoInvalidate.
    if (next.material) next.material = std::make_shared<MaterialSchema>(*next.material);
    things.push_back(std::move(next));
}

void PackageBuyResultWindow::DoInvalidate() {
    const auto reward = getParam<std::shared_ptr<RewardInfo>>();
    Elems things;
    for (const StoreResultElem& each : reward ? StoreResultElem::of(*reward) : Elems()) {
        if (!each.point) addTo(things, each);
    }
    // Pets move to the front; the others keep the order of StoreResultElem::of, vehicles before
    // items before materials.
    std::ranges::stable_partition(things, [](const StoreResultElem& each) { return each.pet != nullptr; });
    const int32_t kinds =
        RewardWidget::Set(reward.get(), pointGrid, RewardWidget::GridOption::PointOnly, true);
    EngineHelper::setActive(pointGrid, kinds > 0);
    itemGrid->SetData<ItemIconWidget>(things, StoreResultItem::show);
}

} // namespace game
