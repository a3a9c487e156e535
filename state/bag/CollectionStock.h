#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

namespace game {

class CollectionData;
class CollectionMaterial;
class Inventory;
class ItemSchema;

// What a bag has for collections: gives the same answers as the bag, but looks through it only once. For
// lists of many collections. It must not outlive a change of the bag.
class CollectionStock {
public:
    explicit CollectionStock(const Inventory& bag);

    int32_t count(const CollectionData& data, const CollectionMaterial& mat) const;

private:
    std::unordered_map<int32_t, std::vector<const ItemSchema*>> items_; // by type, those that can be given
    std::unordered_map<int32_t, int32_t> materials_;
};

} // namespace game
