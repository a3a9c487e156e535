/*
 * Fills two grids with the share of each tier, one from the normal values and one from the
 * highclass ones. Both go through one lambda, which learns from a member pointer which field of
 * ItemTierData to read.
 */
#include "client/upgrade/identify/ItemIdentifyConfirmWindow.h"

#include "client/ui/windows/Window.h"
#include "data/growth/ItemTierTable.h"

namespace game {

AUTHORED(ItemIdentifyProbElem, Component, tmp_tier, tmp_prob)
AUTHORED(ItemIdentifyConfirmWindow, WidgetBase, rows<ItemIdentifyProbElem>(probGridNormal),
         rows<ItemIdentifyProbElem>(probGridHighclass))

static void SetProb(ItemIdentifyProbElem& elem, const ItemTierData& tier, float chance) {
    elem.tmp_tier->setText(textOf("itemtiers", tier.tier));
    GUIHelper::setPercent(elem.tmp_prob, chance, 2);
}

void ItemIdentifyConfirmWindow::DoInvalidate() {
    const auto& tiers = Data::LoadedTable<ItemTierTable>().GetAll();
    const auto fill = [&](SmartGrid& grid, float ItemTierData::*chance) {
        float sum = 0;
        for (const ItemTierData* each : tiers) sum += each->*chance;
        grid.SetData2<ItemIdentifyProbElem>(tiers,
                                            [=](const ItemTierData* tier, ItemIdentifyProbElem& elem, bool) {
                                                // The table's values are weights: 30, 50 and 120 add
                                                // up to 200 and give 0.15, 0.25 and 0.6. A sum of 0
                                                // gives 0 instead of a division by zero.
                                                SetProb(elem, *tier, sum > 0 ? tier->*chance / sum : 0);
                                            });
    };
    fill(*probGridNormal, &ItemTierData::probNormal);
    fill(*probGridHighclass, &ItemTierData::probHighclass);
}

} // namespace game
