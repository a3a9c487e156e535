/*
 * Keeps a list of picked items and material amounts and cuts it into requests. An element has
 * either item or mat set, and the methods tell the two kinds apart by which pointer is there. Both
 * ways of adding end in add, which alone enforces the limit. To send everything, call pack with 0
 * and then with each index that it returns, until it gives -1.
 */
#include "records/team/items/ItemMaterialList.h"

#include <algorithm>

#include "core/math/CappedSum.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"

namespace game {

int32_t ItemMaterialList::Element::itemType() const {
    return mat ? mat->subId : item->type;
}

// The pointer leads into the vector, so adding or removing elements can invalidate it.
const ItemMaterialList::Element* ItemMaterialList::Get(int32_t idx) const {
    return idx >= 0 && idx < Count() ? &elements[idx] : nullptr;
}

bool ItemMaterialList::add(Element element, int32_t maxCount) {
    // A maxCount of 0 or less means no limit.
    if (maxCount > 0 && Count() >= maxCount) return false;
    elements.push_back(std::move(element));
    return true;
}

bool ItemMaterialList::AddItem(std::shared_ptr<ItemSchema> item, int32_t maxCount) {
    return add({.item = std::move(item)}, maxCount);
}

bool ItemMaterialList::AddMaterial(std::shared_ptr<MaterialSchema> mat, int32_t num, bool stack,
                                   int32_t maxCount) {
    // Compares pointers, so two stacks of the same type stay separate elements.
    const auto same = std::ranges::find(elements, mat, &Element::mat);
    if (!stack || same == elements.end()) return add({.mat = std::move(mat), .matNum = num}, maxCount);
    same->addNum(num);
    return true;
}

void ItemMaterialList::Remove(int32_t itemType) {
    const auto found = std::ranges::find(elements, itemType, &Element::itemType);
    if (found != elements.end()) elements.erase(found);
}

void ItemMaterialList::forEach(const std::function<void(int32_t, int32_t)>& callback) const {
    for (const Element& element : elements) callback(element.itemType(), element.num());
}

void ItemMaterialList::forEachItems(
    const std::function<void(const std::shared_ptr<ItemSchema>&)>& callback) const {
    for (const Element& element : elements) {
        if (element.item) callback(element.item);
    }
}

int32_t ItemMaterialList::getNumOfItem(const MaterialSchema& mat) const {
    int32_t sum = 0;
    // Without stacking, one stack can fill several elements, hence the sum.
    for (const Element& element : elements) sum += element.mat.get() == &mat ? element.num() : 0;
    return sum;
}

bool ItemMaterialList::hasItem(const ItemSchema& item) const {
    return std::ranges::any_of(elements, [&](const Element& e) { return e.item && e.item->Id == item.Id; });
}

// One element must reach the count alone: two of 3 pieces do not satisfy 5.
bool ItemMaterialList::hasMaterial(const MaterialSchema& mat, int32_t count) const {
    return std::ranges::any_of(elements, [&](const Element& element) {
        return element.mat && element.mat->subId == mat.subId && element.num() >= count;
    });
}

int32_t ItemMaterialList::pack(std::vector<uint64_t>* itemIds,
                               std::vector<std::shared_ptr<MaterialSchema>>* mats, int32_t firstIndex,
                               int32_t maxSellItemCount) const {
    if (firstIndex < 0 || firstIndex >= Count()) return -1;
    // With 25 elements and 10 a request, the calls end at 10, 20 and 25. maxSellItemCount must be
    // positive, or the index never advances.
    const int32_t end = firstIndex + std::min(maxSellItemCount, Count() - firstIndex);
    for (int32_t i = firstIndex; i < end; ++i) {
        const Element& element = elements[i];
        if (element.item) {
            if (itemIds) itemIds->push_back(element.item->Id);
        } else if (mats) {
            const auto same = std::ranges::find(*mats, element.mat->subId, &MaterialSchema::type);
            if (same == mats->end()) {
                // A new row, so that later sums leave the player's own stack unchanged.
                mats->push_back(std::make_shared<MaterialSchema>(0, element.mat->subId, element.num()));
            } else {
                (*same)->num = cappedSum((*same)->num, element.num());
            }
        }
    }
    return end;
}

} // namespace game
