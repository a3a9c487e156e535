/*
 * Supplies the ability filter of the collection list with the abilities that the collection table
 * uses, and keeps each choice in the client's saved data, where the list reads it when it picks
 * its rows.
 */
#include "client/collections/sets/CollectionListFilterWidget.h"

#include "client/app/storage/ClientSaveData.h"
#include "client/ui/windows/Window.h"
#include "data/collections/CollectionTable.h"

namespace game {

AUTHORED(CollectionListFilterWidget, StatFilterWidget)

const std::vector<MonsterAbilityType>& CollectionListFilterWidget::abilities() const {
    return Data::LoadedTable<CollectionTable>().GetUsingAbilityList();
}
bool CollectionListFilterWidget::isSaved(MonsterAbilityType type) const {
    return ClientSaveData::GetCollectionStatFilterSelected(type);
}
void CollectionListFilterWidget::save(MonsterAbilityType type, bool selected) {
    ClientSaveData::SetCollectionStatFilterSelected(type, selected);
}

} // namespace game
