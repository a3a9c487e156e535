/*
 * Draws wear as a bar with a label, and a second slider for a change.
 */
#include "client/widgets/ItemDurabilityWidget.h"

#include <algorithm>

#include "client/ui/windows/Window.h"
#include "data/growth/ItemUpgradeTable.h"
#include "records/team/items/ItemSchemaBase.h"

namespace game {

AUTHORED(ItemDurabilityWidget, Component, gauge, changed)

void ItemDurabilityWidget::Set(const ItemSchemaBase& item, int32_t delta) {
    const int32_t max = Data::LoadedTable<ItemUpgradeTable>().maxDurability;
    const int32_t now = item.broken() ? 0 : max - item.durabilityDamaged;
    const int32_t next = std::clamp(now + delta, 0, max);
    // Of 100 with 30 lost, a repair by 20 gives a bar of 70, the label 90 and changed at 0.9; a
    // loss of 20 gives 50, 50 and 0.7.
    gauge->Set(std::min(now, next), max);
    gauge->SetLabel(next, max);
    if (!EngineHelper::setActive(changed, delta != 0)) return;
    const float most = static_cast<float>(std::max(now, next));
    GUIHelper::setValue(changed, max > 0 ? std::clamp(most / static_cast<float>(max), 0.f, 1.f) : 1);
}

} // namespace game
