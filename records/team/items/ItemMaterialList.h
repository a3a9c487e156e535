#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

namespace game {

class ItemSchema;
class MaterialSchema;

// The items and amounts of material that a player has picked, to sell them or to feed them to a pet.
class ItemMaterialList {
public:
    // An item, or a number of pieces of a material.
    struct Element {
        std::shared_ptr<ItemSchema> item;
        std::shared_ptr<MaterialSchema> mat;
        int32_t matNum = 0;

        int32_t itemType() const;
        int32_t num() const { return mat ? matNum : 1; }
        void addNum(int32_t n) { matNum += n; }
    };

    std::vector<Element> elements;

    int32_t Count() const { return static_cast<int32_t>(elements.size()); }
    const Element* Get(int32_t idx) const; // null outside the list

    // False when the list is full: it holds maxCount elements, of 1 or more.
    bool AddItem(std::shared_ptr<ItemSchema> item, int32_t maxCount);
    // With `stack`, more of a material that is there joins its element, even when the list is full.
    bool AddMaterial(std::shared_ptr<MaterialSchema> mat, int32_t num, bool stack, int32_t maxCount);
    void Remove(int32_t itemType); // the first element of that type
    void Clear() { elements.clear(); }

    void forEach(const std::function<void(int32_t itemType, int32_t num)>& callback) const;
    void forEachItems(const std::function<void(const std::shared_ptr<ItemSchema>& item)>& callback) const;

    // How much is picked of this very stack.
    int32_t getNumOfItem(const MaterialSchema& mat) const;
    bool hasItem(const ItemSchema& item) const;
    // Whether an element has at least that many of the stack's type.
    bool hasMaterial(const MaterialSchema& mat, int32_t count) const;

    // Adds the elements of one request, those from firstIndex on and at most maxSellItemCount, to the lists
    // that are given: items as ids, materials as one row for each type. Gives the firstIndex of the next
    // request, or -1 when firstIndex is outside the list.
    int32_t pack(std::vector<uint64_t>* itemIds, std::vector<std::shared_ptr<MaterialSchema>>* mats,
                 int32_t firstIndex, int32_t maxSellItemCount) const;

private:
    bool add(Element element, int32_t maxCount);
};

} // namespace game
