/*
 * Decides from an item and its data row whether it can be identified again, given a slot or
 * regraded, and what some of that costs; one function then swaps items in a bag. Nothing is stored
 * between calls. The checks say no to an item without a data row, but the search for a variant
 * reads that row untested, so a check such as canRegrade has to come before it.
 */
#include "state/growth/Improvement.h"

#include <algorithm>

#include "data/framework/Data.h"
#include "data/growth/IdentifyGradeCostTable.h"
#include "data/items/ItemTable.h"
#include "data/items/options/SlotAddProbTable.h"
#include "data/parameters/GameParameters.h"
#include "records/team/items/ItemSchema.h"

namespace game {

int32_t Improvement::identifyCost(const ItemSchema& item, bool highclass) {
    const ItemData* const data = item.data();
    if (!data || !item.unidentified()) return 0;
    return Data::IdentifyGradeCostTable()->GetIdentifyCostCount(data->rank, data->grade, highclass);
}

bool Improvement::canReidentify(const ItemSchema& item) {
    const ItemData* const data = item.data();
    return data && data->isEquip() && !data->isCashAccessory() && !item.unidentified() && !item.broken() &&
           !item.GetFlag(ItemFlag::Locked, false);
}

bool Improvement::canAddSlot(const ItemSchema& item) {
    const ItemData* const data = item.data();
    // The limit is exclusive: an item of slot grade 2 can still get one more, one of grade 3
    // cannot.
    return data && data->HasOptionSlot() && item.optionSlotGrade < MaxSlotGrade && !item.unidentified() &&
           !item.broken();
}

int32_t Improvement::slotPrice(const ItemSchema& item) {
    // The row is that of the grade to be reached, so an item of grade 1 pays by row 2. Without
    // such a row the price is 0, which does not mean that a slot is free: canAddSlot decides
    // whether there can be one.
    const SlotAddProbData* const next = Data::SlotAddProbTable()->Get(item.optionSlotGrade + 1);
    return next ? next->costGold : 0;
}

bool Improvement::canRegrade(const ItemSchema& item) {
    const ItemData* const data = item.data();
    if (!data || item.GetFlag(ItemFlag::Locked, false) || item.broken()) return false;
    // The representative id is what variantOf searches by, so an item without one has no family to
    // change its grade in.
    if (data->representativeId == ItemType::None || data->disabled || !data->isEquip()) return false;
    return !data->isCraft() || Data::LoadedTable<GameParameters>().craftItemRegradeable;
}

const ItemData* Improvement::variantOf(const ItemSchema& item, GradeType grade) {
    const ItemData& data = *item.data();
    // Its own row is returned even if it is disabled, which the search below would pass over.
    if (data.grade == grade) return &data; // its family may have another one
    const auto family = Data::ItemTable()->getItemsSameRepresentativeId(data.representativeId, data.kindType);
    const auto found = std::ranges::find_if(
        family, [&](const auto* each) { return each->grade == grade && !each->disabled; });
    return found == family.end() ? nullptr : *found;
}

void Improvement::replace(Inventory& bag, const List<uint64_t>& ids,
                          const List<std::shared_ptr<MaterialSchema>>& spent,
                          const List<std::shared_ptr<ItemSchema>>& now) {
    // The old items go first. In the other order, a new item that carries one of these ids would
    // be at risk of being removed again.
    for (const uint64_t id : *ids) bag.removeItem(id);
    for (const auto& each : *spent) {
        if (each) bag.takeMaterial(each->type(), each->num);
    }
    for (const auto& each : *now) {
        if (each) bag.addItem(std::make_shared<ItemSchema>(*each)); // the other one is the message's
    }
}

} // namespace game
