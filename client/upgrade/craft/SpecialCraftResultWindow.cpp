/*
 * Takes one grid of cells through two phases. prepareSpecialCraft fills it with the chosen items
 * and offers the craft button; resultSpecialCraft then matches the units of the reply to the same
 * cells by the uid that each has kept, and starts an effect in them. The preparation has to come
 * first, since a result that fits no active cell is dropped.
 */
#include "client/upgrade/craft/SpecialCraftResultWindow.h"

#include <algorithm>

#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Window.h"
#include "messages/craft/CraftItem.h"

namespace game {

AUTHORED(SpecialCraftResultWindow, WidgetWindow, btnCraft, btnClose, optional(objBG),
         rows<SpecialCraftResultElem>(grid), within(objResultMsg, tmp_resultCount))
AUTHORED(SpecialCraftResultElem, Component, body, icon, failEffect, successEffect, notNegative(effectDelay))

using Units = std::vector<std::shared_ptr<NetMsg::SpecialCraftResultUidUnit>>;

void SpecialCraftResultWindow::onCreate() {
    onClick(btnCraft, [this] {
        if (OnSpecialCraft) OnSpecialCraft();
    });
    onClick(btnClose, [this] { Close(); });
    onClick(objBG, [this] { Close(); });
    InnerPanel::on(this, [this] { Close(); });
}

void SpecialCraftResultWindow::prepareSpecialCraft(std::vector<uint64_t> selectItemuIds) {
    prepareItemuIds_ = std::move(selectItemuIds);
    grid->SetData2<SpecialCraftResultElem>(prepareItemuIds_,
                                           [](uint64_t id, SpecialCraftResultElem& cell, bool force) {
                                               // A refresh without force leaves the cell alone;
                                               // otherwise it would stop a running effect and put
                                               // the old item's icon back over the result.
                                               if (force) cell.setPrepareItem(id);
                                           });
    EngineHelper::setActive(btnCraft, true);
    EngineHelper::setActive(btnClose, false);
    EngineHelper::setActive(objResultMsg, false);
    Show(true);
}

void SpecialCraftResultWindow::resultSpecialCraft(const Units& results) {
    const auto isOf = [&](SceneObject* cell) {
        // An inactive cell counts as no match, whatever uid it still holds.
        auto* const element = cell->activeSelf() ? cell->get<SpecialCraftResultElem>() : nullptr;
        return element && std::ranges::any_of(results, [&](const auto& each) {
                   return each && each->orguid == element->getCurItemUid();
               });
    };
    if (std::ranges::none_of(grid->Objs(), isOf)) return; // others are prepared by now
    int32_t successes = 0;
    for (SceneObject* const cell : grid->Objs()) {
        auto* const element = cell->get<SpecialCraftResultElem>();
        if (!element || !cell->activeSelf()) continue;
        const auto unit = std::ranges::find_if(
            results, [&](const auto& each) { return each && each->orguid == element->getCurItemUid(); });
        // Units are found by uid, so their order doesn't matter. A cell without a unit gets 0 and
        // is shown as failed.
        element->setResultItem(unit == results.end() ? 0 : (*unit)->newuid);
    }
    // Each comparison adds 0 or 1: newuids of 71, 0 and 72 make 2 successes out of 3.
    for (const auto& each : results) successes += each && each->newuid != 0;
    EngineHelper::setActive(btnCraft, false);
    EngineHelper::setActive(btnClose, true);
    EngineHelper::setActive(objResultMsg, true);
    GUIHelper::setFormat(tmp_resultCount, static_cast<int32_t>(results.size()), successes);
}

// --- One item ---

void SpecialCraftResultElem::setPrepareItem(uint64_t itemId) {
    const auto item = mine().findItem(itemId);
    if (!item) return;
    // The effect of an earlier failure would hide the body once its delay is over, so it has to
    // end before the cell is used again.
    effect_.stop();
    curItemUid_ = itemId;
    EngineHelper::setActive(body, true);
    EngineHelper::setActive(successEffect, false);
    EngineHelper::setActive(failEffect, false);
    icon->Set(item, true);
}

void SpecialCraftResultElem::setResultItem(uint64_t resultId) {
    const auto item = resultId != 0 ? mine().findItem(resultId) : nullptr;
    // After a failure the former icon stays, so the player can see which item it was until
    // showEffect hides the body.
    if (item) icon->Set(item, true);
    effect_.stop();
    effect_ = start(showEffect(item != nullptr));
}

Routine SpecialCraftResultElem::showEffect(bool success) {
    EngineHelper::setActive(success ? successEffect : failEffect, true);
    // The routine is suspended here without holding up the window. With effectDelay at 2 the
    // effect is seen for two seconds; after a failure the body then goes as well, until
    // setPrepareItem brings it back.
    co_await seconds(effectDelay);
    EngineHelper::setActive(successEffect, false);
    EngineHelper::setActive(failEffect, false);
    if (!success) EngineHelper::setActive(body, false);
}

} // namespace game
