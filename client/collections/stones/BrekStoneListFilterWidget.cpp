/*
 * Ties the shared ability filter to stones: it offers the abilities that the stone table uses and
 * keeps each choice in ClientSaveData, where BrekStoneListWidget looks it up when it builds its
 * list.
 */
#include "client/collections/stones/BrekStoneListFilterWidget.h"

#include "client/app/storage/ClientSaveData.h"
#include "client/ui/windows/Window.h"
#include "data/collections/BrekStoneTable.h"

namespace game {

AUTHORED(BrekStoneListFilterWidget, StatFilterWidget)

const std::vector<MonsterAbilityType>& BrekStoneListFilterWidget::abilities() const {
    return Data::LoadedTable<BrekStoneTable>().GetUsingAbilityList();
}
bool BrekStoneListFilterWidget::isSaved(MonsterAbilityType type) const {
    return ClientSaveData::GetBrekStoneStatFilterSelected(type);
}
void BrekStoneListFilterWidget::save(MonsterAbilityType type, bool selected) {
    ClientSaveData::SetBrekStoneStatFilterSelected(type, selected);
}

} // namespace game
