/*
 * Holds a character's items and materials in separate lists and moves rows between them. An item's
 * place follows from whether it is worn and then from isCostume, a material's from
 * isCraftMaterial, so additions and removals must decide alike. Wearing passes through equip and
 * takeOff, which keep equipedSlot and the lists in step. Work that does not depend on the kind of
 * bag is left to BagRows, which calls back into the methods here.
 */
#include "state/bag/Inventory.h"

#include "core/log/Logger.h"
#include "core/math/CappedSum.h"
#include "core/text/Format.h"
#include "data/collections/CollectionMaterial.h"
#include "data/framework/Data.h"
#include "data/items/ItemSlotTypeUtil.h"
#include "data/items/ItemTable.h"
#include "data/items/options/ItemOptionListTable.h"
#include "records/base/SyncRows.h"
#include "state/bag/BagRows.h"

namespace game {

namespace {

bool isCostume(const ItemSchema& item) {
    const ItemData* const data = item.data();
    // An item whose type has no row counts as no costume, and so belongs in items.
    return data && data->isCostume();
}

void setFlag(ItemSchema& item, ItemFlag flag, bool on) {
    on ? item.SetFlag(flag) : item.UnsetFlag(flag);
}

} // namespace

Inventory::Items& Inventory::unwornListOf(const ItemSchema& item) {
    return isCostume(item) ? costumes : items;
}

std::shared_ptr<ItemSchema> Inventory::findItem(uint64_t id) const {
    for (const Items* const list : {&items, worn(), &costumes}) {
        if (auto item = BagRows::find(*list, id)) return item;
    }
    return nullptr;
}

bool Inventory::addItem(const std::shared_ptr<ItemSchema>& newItem) {
    if (!newItem->data()) return false;
    // The row is shared, so the caller's object gets the new owner too.
    newItem->teamId = teamId;
    (newItem->equiped() ? *equips : unwornListOf(*newItem)).push_back(newItem);
    return true;
}

bool Inventory::removeItem(uint64_t id) {
    // Stops at the first list that had the id. A worn item removed this way does not reach
    // OnUnEquipItem, unlike one that goes through takeOff.
    return BagRows::remove(items, id) || BagRows::remove(*equips, id) || BagRows::remove(costumes, id);
}

bool Inventory::setItem(const ItemSchema& item) {
    return BagRows::set(*this, item);
}

bool Inventory::add(const std::shared_ptr<IBelongItem>& belongItem) {
    return BagRows::add(*this, belongItem);
}

void Inventory::remove(const IBelongItem& belongItem) {
    BagRows::remove(*this, belongItem);
}

void Inventory::lockItem(ItemSchema& item, bool isLocked) {
    setFlag(item, ItemFlag::Locked, isLocked);
}

void Inventory::hideCostume(ItemSchema& item, bool isHide) {
    setFlag(item, ItemFlag::HideCostume, isHide);
}

void Inventory::foreachEquipItems(const ItemAction& action) const {
    std::ranges::for_each(*equips, action);
}

void Inventory::foreachAllItems(const ItemAction& action) const {
    // The action must not add or remove items, since that would invalidate the iterators of the
    // list being walked.
    for (const Items* const list : {worn(), &items, &costumes}) std::ranges::for_each(*list, action);
}

Inventory::Items Inventory::FindAllItems(const ItemFilter& filterItem, bool includeEquips) const {
    Items found;
    if (includeEquips) BagRows::appendMatching(found, *equips, filterItem);
    BagRows::appendMatching(found, items, filterItem);
    BagRows::appendMatching(found, costumes, filterItem);
    return found;
}

void Inventory::removeInvalidItems() {
    // The worn list is changed in place, so whoever shares it sees the same items go.
    for (Items* const list : {equips.get(), &items, &costumes}) BagRows::removeInvalid(*list);
    for (Materials* const list : {&stackables, &craftMaterials}) BagRows::removeInvalid(*list);
}

bool Inventory::isEquiped(uint64_t itemId) const {
    return BagRows::find(*equips, itemId) != nullptr;
}

std::shared_ptr<ItemSchema> Inventory::getEquipItem(ItemSlotType slotType) const {
    const auto item = std::ranges::find(*equips, static_cast<int32_t>(slotType), &ItemSchema::equipedSlot);
    return item == equips->end() ? nullptr : *item;
}

void Inventory::equip(const std::shared_ptr<ItemSchema>& item, ItemSlotType slotType) {
    item->equipedSlot = static_cast<int32_t>(slotType);
    // An item that is worn already only gets the new slot; going on would put it into the list
    // twice.
    if (std::ranges::find(*equips, item) != equips->end()) return;
    equips->push_back(item);
    std::erase(unwornListOf(*item), item);
}

void Inventory::equip(const List<uint64_t>& ids, const List<int32_t>& slots) {
    // The distance from a costume slot to the one that only shows it. An item whose own slot is
    // Costume_Set may thus be asked into Costume_Set_Sub, and the same distance is used for the
    // other costume slots. Any other request falls back to the slot of the item's type.
    constexpr auto toAppearance =
        static_cast<int32_t>(ItemSlotType::Costume_Set_Sub) - static_cast<int32_t>(ItemSlotType::Costume_Set);
    const auto onlyShows = [](const ItemSchema& item, ItemSlotType asked) {
        const auto own = static_cast<int32_t>(item.data()->slot);
        return ItemSlotTypeUtil::IsCostumeSlotOnly(own) && static_cast<int32_t>(asked) == own + toAppearance;
    };
    for (std::size_t i = 0; i < ids.size(); ++i) {
        // The item's data row is used below without a check. addItem refuses items that lack one,
        // and after a read removeInvalidItems drops them.
        const auto item = findItem(ids[i]);
        if (!item) continue;
        const ItemSlotType asked = i < slots.size() ? ItemSlotType{slots[i]} : ItemSlotType::None;
        const ItemSlotType slot = onlyShows(*item, asked) ? asked : item->data()->slot;
        // Must come before equip, which does not clear the slot. If the item itself is there, it
        // is taken off and put on again, so the listener hears of it and it moves to the end of
        // the worn list.
        unequip(slot);
        equip(item, slot);
    }
}

std::shared_ptr<ItemSchema> Inventory::unequip(ItemSlotType slotType) {
    // This is a pointer of its own and not a reference into the worn list, so it stays good when
    // takeOff erases the entry.
    auto item = getEquipItem(slotType);
    if (item) takeOff(item);
    return item;
}

void Inventory::takeOff(const std::shared_ptr<ItemSchema>& item) {
    if (std::erase(*equips, item) == 0) return;
    item->equipedSlot = static_cast<int32_t>(ItemSlotType::None);
    unwornListOf(*item).push_back(item);
    // Called last, when the item is back in its unworn list and its slot is None, so a listener
    // that looks at the bag finds the change complete.
    if (const auto listener = OnUnEquipItem) listener(item->Id); // which may replace itself
}

bool Inventory::isBetterThanEquipped(ItemSchema& item, int32_t chrLevel) const {
    if (!item.data()) return false;
    const auto worn = getEquipItem(item.data()->slot);
    // An empty slot makes any item with a row better. Equal ratings give false, so a worn item is
    // not swapped for one just as good.
    return !worn || ItemTable::CalcRating(*worn, chrLevel) < ItemTable::CalcRating(item, chrLevel);
}

void Inventory::addTestEquip(ItemType itemType, ItemSlotType slot) {
    const auto item = ItemSchema::createTmp(static_cast<int32_t>(itemType));
    item->strengthen = 10;
    item->tier = 4;
    const auto* const options = Data::ItemOptionListTable();
    if (options && options->Count() > 0) {
        // The first option of the table goes into all four places, 0 to 3.
        const int32_t option = (*options->GetAll().begin())->id;
        for (int32_t i = 0; i < 4; ++i) item->setOption(i, option);
    }
    const ItemData* const data = item->data();
    // The item was never in the bag, so equip finds nothing to erase from the unworn lists. What
    // is already in the slot stays worn.
    equip(item, slot == ItemSlotType::None && data ? data->slot : slot);
}

bool Inventory::isCraftMaterial(int32_t type) {
    const auto* const table = Data::ItemTable();
    // Without the item table, or a row in it, the type counts as no craft material, and listOf
    // then chooses stackables.
    const ItemData* const data = table ? table->Get(ItemType{type}) : nullptr;
    return data && data->isMaterial();
}

std::shared_ptr<MaterialSchema> Inventory::findMaterial(int32_t type) const {
    auto stack = BagRows::find(stackables, type);
    return stack ? stack : BagRows::find(craftMaterials, type);
}

int32_t Inventory::countMaterial(int32_t type) const {
    return cappedSum(BagRows::count(stackables, type), BagRows::count(craftMaterials, type));
}

int32_t Inventory::countMaterial(const std::vector<int32_t>& types) const {
    int32_t sum = 0;
    // A type that is listed twice counts twice: with 3 in the bag, asking for it two times gives
    // 6.
    for (const int32_t type : types) sum = cappedSum(sum, countMaterial(type));
    return sum;
}

int32_t Inventory::countAllNumMaterials() const {
    return cappedSum(BagRows::countAll(stackables), BagRows::countAll(craftMaterials));
}

bool Inventory::hasMaterial(int32_t type, int32_t amt) const {
    return BagRows::has(*this, type, amt);
}

std::shared_ptr<MaterialSchema> Inventory::removeMaterial(int32_t type, int32_t amt) {
    for (Materials* const list : {&stackables, &craftMaterials}) {
        // Null means that this list has no such stack, and the next is tried. A stack that is too
        // small throws at once, without a look at the other list.
        if (auto stack = BagRows::take(*list, type, amt)) return stack;
    }
    throw Exception("[removeMaterial] insufficient material (no material)");
}

void Inventory::takeMaterial(int32_t type, int32_t amt) {
    const int32_t there = countMaterial(type);
    if (there < amt) Logger::Error(format("The bag has {0} of {1}, not {2}", there, ItemType{type}, amt));
    // With stacks of 3 and 4 and an amt of 5, the first round takes 3 and empties the first stack,
    // and the second takes 2 and leaves 2. Each part is at most what the found stack holds, so
    // removeMaterial does not throw for want of material. A negative amt takes nothing.
    for (int32_t left = std::min(there, amt); left > 0;) { // it may have several stacks
        const int32_t part = std::min(left, findMaterial(type)->num);
        removeMaterial(type, part);
        left -= part;
    }
}

std::shared_ptr<MaterialSchema> Inventory::addMaterial(const std::shared_ptr<MaterialSchema>& mat) {
    Materials& list = listOf(mat->subId);
    // With a stack there, only the number is taken over and the given row stays outside the bag.
    // Otherwise the given row itself joins the list, with the owner it came with, and is then
    // shared with the caller.
    if (BagRows::find(list, mat->subId)) return BagRows::add(list, teamId, mat->subId, mat->num);
    return list.emplace_back(mat);
}

std::shared_ptr<MaterialSchema> Inventory::addMaterial(int32_t type, int32_t num) {
    return BagRows::add(listOf(type), teamId, type, num);
}

std::shared_ptr<MaterialSchema> Inventory::setMaterial(int32_t type, int32_t num) {
    Materials& list = listOf(type);
    const auto stack = BagRows::find(list, type);
    if (num < 1) {
        std::erase(list, stack);
        return nullptr;
    }
    if (!stack) return BagRows::add(list, teamId, type, num);
    stack->num = num;
    return stack;
}

void Inventory::foreachAllMaterials(
    const std::function<void(const std::shared_ptr<MaterialSchema>&)>& action) const {
    for (const Materials* const list : {&stackables, &craftMaterials}) std::ranges::for_each(*list, action);
}

Inventory::Materials Inventory::FindAllMaterials(
    const std::function<bool(const MaterialSchema&)>& filter) const {
    Materials found;
    BagRows::appendMatching(found, stackables, filter);
    BagRows::appendMatching(found, craftMaterials, filter);
    return found;
}

int32_t Inventory::countCollectionMaterialItem(const CollectionData& data,
                                               const CollectionMaterial& mat) const {
    const auto serves = [&](const auto& item) { return mat.CheckItem(*item, data); };
    // Worn items do not count, so nobody gives away what the character has on.
    const auto found = std::ranges::count_if(items, serves) + std::ranges::count_if(costumes, serves);
    return cappedSum(countMaterial(static_cast<int32_t>(mat.getItemType())), static_cast<int32_t>(found));
}

Inventory::NeededPlaces Inventory::calcNeedEmptyInventory(
    const List<std::shared_ptr<ItemSchema>>& addedItems,
    const List<std::shared_ptr<MaterialSchema>>& addedMaterials, bool checkProbMaterials) const {
    NeededPlaces needed;
    // Each item that is no costume adds 1: two swords and a costume need 2 places.
    for (const auto& item : addedItems) needed.general += !isCostume(*item);
    for (const auto& stack : addedMaterials) {
        const bool craft = !checkProbMaterials && isCraftMaterial(stack->subId);
        // A type that has a stack already needs no place, as the addition joins it. Only the bag
        // is looked at, so two added stacks of the same new type count as 2. With
        // checkProbMaterials this is passed over, and three stacks need 3 general places whatever
        // the bag holds.
        if (!checkProbMaterials && BagRows::find(craft ? craftMaterials : stackables, stack->subId)) continue;
        ++(craft ? needed.craft : needed.general);
    }
    return needed;
}

void Inventory::sync(ISynchronizer& s) {
    s.sync("teamId", teamId);
    // Whoever is to share the worn list must be given the new pointer after a read.
    if (s.reading()) equips = std::make_shared<Items>(); // the old list may be a hero's
    syncRows(s, "equips", *equips);
    syncRows(s, "items", items);
    syncRows(s, "costumes", costumes);
    syncRows(s, "stackables", stackables);
    syncRows(s, "craftMaterials", craftMaterials);
}

} // namespace game
