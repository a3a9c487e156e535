#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace game {

class ItemSchema;
class MaterialSchema;

// What waits on a server for a character whose inventory was full.
class TempInventoryScheme {
public:
    using Items = std::vector<std::shared_ptr<ItemSchema>>;
    using Materials = std::vector<std::shared_ptr<MaterialSchema>>;

    static constexpr int32_t MaxMaterialStackNum = 10000; // up to which addMaterial fills a stack

    Items items;
    Materials materials; // may have several stacks of a type

    std::shared_ptr<ItemSchema> findItem(uint64_t id) const; // null for none
    bool removeItem(uint64_t id);
    void addItem(std::shared_ptr<ItemSchema> item) { items.push_back(std::move(item)); }
    // Updates the item with that id. False when there is none.
    bool setItem(const ItemSchema& item);

    int32_t countMaterial(int32_t type) const;
    int32_t countAllNumMaterials() const;
    bool hasMaterial(int32_t type, int32_t amt) const; // in all stacks together
    // Takes from the first stack of that type alone. False, and nothing taken, when that holds less.
    bool removeMaterial(int32_t type, int32_t amt);
    // Fills the stacks of that type. What they cannot take becomes one new stack, however large.
    void addMaterial(int32_t type, int32_t num);

    // How many places of the inventory these would need.
    int32_t calcNeedEmptyInventory(const Items& addedItems, const Materials& addedMaterials) const;
};

} // namespace game
