/*
 * Fills labels about levels and the yield of lottery items, hiding each one that has nothing to
 * tell.
 */
#include "client/inventory/details/ItemFacts.h"

#include "client/ui/windows/Window.h"
#include "data/items/GotchaEfficiencyTable.h"
#include "data/items/ItemData.h"

namespace game {

void ItemFacts::showLevels(Label* required, Label* equipLevel, const ItemData& data, bool gotcha) {
    if (EngineHelper::setActive(required, data.NeedReqLvText())) {
        // A lottery item with reqLvMin 30 reads "30 > 1"; other things get the text built from
        // their data.
        required->setText(gotcha ? format("{0} > 1", data.reqLvMin) : data.buildReqLvText());
    }
    if (EngineHelper::setActive(equipLevel, data.equipLevel() > 0)) {
        GUIHelper::setInt(equipLevel, data.equipLevel());
    }
}

void ItemFacts::showEfficiency(Label* efficiency, const ItemData& data, bool gotcha, int32_t chrLevel) {
    // The penalty does two jobs: only above 0 is the label shown, and it then picks the efficiency
    // from the table.
    const int32_t penalty = ItemData::CalcLevelPenalty(gotcha, data, chrLevel);
    if (!EngineHelper::setActive(efficiency, penalty > 0)) return;
    const auto& table = Data::LoadedTable<GotchaEfficiencyTable>();
    GUIHelper::setPercentWithAutoPlaces(efficiency, table.GetEfficiency(MonsterAbilityType{-1}, penalty));
}

} // namespace game
