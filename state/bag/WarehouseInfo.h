#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "core/containers/Maybe.h"
#include "sync/ISyncObject.h"

namespace game {

class IBelongItem;
class ItemSchema;
class MaterialSchema;

// A character's storage. The client asks for what is in it when the player first opens it. The rows are
// shared with whoever gave them. TeamInfo knows how much room there is: the storage itself takes everything.
class WarehouseInfo : public ISyncObjectNullable {
public:
    using Items = std::vector<std::shared_ptr<ItemSchema>>;
    using Materials = std::vector<std::shared_ptr<MaterialSchema>>;

    static constexpr int32_t MaxMaterialStackNum =
        10000; // meant to be the most in a stack; nothing checks it

    uint64_t teamId = 0; // the character, also the owner of all that is added
    Items items;         // without costumes
    Items costumes;
    Materials materials; // a stack for each type

    WarehouseInfo() = default;
    explicit WarehouseInfo(uint64_t teamId) : teamId(teamId) {}

    // Whether it was filled since the last Clear. Does not travel.
    bool IsLoaded() const { return loaded_; }
    void setLoadDone() { loaded_ = true; }
    void Clear();
    int32_t GetCountAll() const { return static_cast<int32_t>(items.size() + materials.size()); }

    // --- Items ---

    std::shared_ptr<ItemSchema> findItem(uint64_t id) const; // null for none, like all that find something
    // The item becomes the character's. One whose type has no row does not stay here, and gives false.
    bool addItem(const std::shared_ptr<ItemSchema>& newItem);
    bool removeItem(uint64_t id);
    // Updates the item with that id, which stays in its list. False when there is none.
    bool setItem(const ItemSchema& item);
    // An item or a stack; of a stack only the number counts.
    bool add(const std::shared_ptr<IBelongItem>& belongItem);
    void remove(const IBelongItem& belongItem);

    // As for an item in the bag.
    static void lockItem(ItemSchema& item, bool isLocked);
    static void hideCostume(ItemSchema& item, bool isHide);

    void foreachAllItems(const std::function<void(const std::shared_ptr<ItemSchema>&)>& action) const;
    // Asked like the bag, but nobody wears what is here.
    Items FindAllItems(const std::function<bool(const ItemSchema&)>& filterItem,
                       bool includeEquips = false) const;
    // Drops items and stacks whose type has no row.
    void removeInvalidItems();

    // --- Materials ---

    std::shared_ptr<MaterialSchema> findMaterial(int32_t type) const;
    int32_t countMaterial(int32_t type) const;
    int32_t countAllNumMaterials() const;
    // Even for 0 there must be a stack of the type.
    bool hasMaterial(int32_t type, int32_t amt) const;
    // Gives the stack, which has left the storage when it is empty. Throws when there are fewer.
    std::shared_ptr<MaterialSchema> removeMaterial(int32_t type, int32_t amt);
    // Gives the stack that the number joined.
    std::shared_ptr<MaterialSchema> addMaterial(int32_t type, int32_t num);
    // Of a type that is here. 0 removes it.
    void setCountMaterial(int32_t type, int32_t amt);
    Materials FindAllMaterials(const std::function<bool(const MaterialSchema&)>& filter) const;

    // The places that additions would take.
    int32_t calcNeedEmptyInventory(const List<std::shared_ptr<ItemSchema>>& addedItems,
                                   const List<std::shared_ptr<MaterialSchema>>& addedMaterials) const;

    void sync(ISynchronizer& s) override;

private:
    bool loaded_ = false;
};

} // namespace game
