#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "sync/ISyncObject.h"

namespace game {

class IBelongItem;
class ItemSchema;
class MaterialSchema;

// A character's temporary bag: what waits for room in its bag until it expires. Times are in USec. An id is
// that of an item, or the type of a stack.
class TempInventory : public ISyncObjectNullable {
public:
    using Items = std::vector<std::shared_ptr<ItemSchema>>;
    using Materials = std::vector<std::shared_ptr<MaterialSchema>>;
    using Belongs = std::vector<std::shared_ptr<IBelongItem>>;

    static constexpr uint32_t ActiveLifeTime = 6; // hours that a reward waits here

    uint64_t teamId = 0; // the character. Does not travel
    Items items;
    Materials materials; // may have several stacks of a type
    Belongs belongs;     // all of both lists, what expires first in front

    TempInventory() = default;
    explicit TempInventory(uint64_t teamId) : teamId(teamId) {}
    TempInventory(Items items, Materials materials);

    // Keeps the time at which it expires, and a stack apart from others of its type.
    void add(const std::shared_ptr<IBelongItem>& belongItem);
    // These wait from now on, unless the item is here already or the number joins a stack, which keeps its
    // time. Gives that stack.
    void addItem(const std::shared_ptr<ItemSchema>& newItem);
    std::shared_ptr<MaterialSchema> addMaterial(int32_t type, int32_t num);

    // Null for none. Of several stacks of a type, the first finds what expires first, the second the oldest.
    std::shared_ptr<IBelongItem> findItem(uint64_t id) const;
    std::shared_ptr<MaterialSchema> findMaterial(int32_t type) const;
    // Only what expires first of that type counts.
    bool hasMaterial(int32_t type, int32_t amt) const;
    // Whether there are so many entries of the type, and at least one.
    bool hasItem(int32_t type, int32_t count) const;
    int32_t Count() const { return static_cast<int32_t>(items.size() + materials.size()); }

    // All with that id: items, or only when there is none stacks.
    bool removeItem(uint64_t id);
    // That one entry.
    bool remove(const IBelongItem& belongItem);
    // For each id the item and a stack, of several the one that expires first. So what getExpiredAll of one
    // side lists leaves the other side too, whatever its clock says.
    void removeItems(const std::vector<uint64_t>& ids);
    void Clear();
    void CopyFrom(const TempInventory& inven); // shares its entries

    static uint32_t getExpiredTick();   // of what begins to wait now
    uint32_t getExpirationTime() const; // of what expires first, 0 when the bag is empty
    uint64_t getExpiredBelong() const;  // the id of the first that has expired, 0 for none
    std::vector<uint64_t> getExpiredAll() const;
    // Gives what it removed.
    Belongs removeExpired();
    void refreshBelongs();

    void sync(ISynchronizer& s) override;

private:
    Belongs expiredOnes() const;
};

} // namespace game
