/*
 * Lists the towns from the game parameters, each with the warp points it costs from where the
 * character is now. Set fills one row and decides whether its button can be used; a click closes
 * the window and starts the paid warp.
 */
#include "client/hud/menu/ReturnToTownWindow.h"

#include "client/assets/text/WithComma.h"
#include "client/battle/control/PaidWarp.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/stores/IStore.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/field/FieldTable.h"
#include "data/parameters/GameParameters.h"
#include "data/rewards/PriceInfo.h"

namespace game {

AUTHORED(ReturnToTownWindow, WidgetWindow, rows<ReturnToTownItem>(grid))
AUTHORED(ReturnToTownItem, Component, fieldName, price, Btn_Go)

void ReturnToTownWindow::DoInvalidate() {
    grid->SetData<ReturnToTownItem>(Data::GameParameters()->townIds,
                                    [](const std::string& town, ReturnToTownItem& row) { row.Set(town); });
}

void ReturnToTownItem::Set(const std::string& fieldId) {
    const FieldTable& fields = *Data::FieldTable();
    const WorldProxy* const world = WorldProxy::instance();
    // Stays null when there is no world; getWarpCost is then asked without a starting field.
    const FieldData* const here = world ? &world->fieldData() : nullptr;
    const FieldData* const town = fields.Get(fieldId);
    const int32_t cost = fields.getWarpCost(here, town);
    fieldName->setText(FieldDescTool::buildFieldName(fieldId));
    PriceInfo points;
    points.type = RewardType::WarpPoint;
    points.point = cost;
    price->Set(points, 1);
    // Written after price->Set, so that this text is the one that stays: a cost of 5 reads "x5".
    price->object()->getInTree<Label>(true)->setText(WithComma::ConvertWithPrefix("x", cost));
    // The id is captured as a copy, because the click comes long after Set has returned.
    onClick(Btn_Go, [this, fieldId] {
        object()->getInParents<ReturnToTownWindow>()->Close();
        warpForPoints(fieldId);
    });
    // The shop page is looked up when this is called, not when the row is filled.
    const auto toShop = [] {
        const auto page = IStore::get().FindMenuCategory(RewardType::WarpPoint, StoreMenuCategory::None);
        return ButtonHandler::OnGoToShop_Consumption(2, page);
    };
    // Two conditions apply: the town is not the present field, and the warp points pass the check
    // against the cost.
    offer(Btn_Go, true, need(here != town, "returntotown.samefield"),
          ButtonHandler::Checker(RewardType::WarpPoint, cost, toShop));
}

} // namespace game
