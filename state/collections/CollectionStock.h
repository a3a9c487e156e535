#pragma once

#include <cstdint>
#include <string>
#include <unordered_map>
#include <vector>

namespace game {

class CollectionData;
class CollectionMaterial;
class ItemSchema;
class TeamInfo;

// What a character can give to collections. It looks through his bag, pets and vehicles only once, so that
// lists of many collections may ask it. It must not outlive a change of them.
class CollectionStock {
public:
    explicit CollectionStock(const TeamInfo& team);

    int32_t count(const CollectionData& data, const CollectionMaterial& mat) const;
    bool has(const CollectionData& data, const CollectionMaterial& mat) const; // any

    // Things by their ids, and so many of the material's stack.
    struct Units {
        std::vector<uint64_t> ids;
        int32_t matNum = 0;
        int32_t count() const { return static_cast<int32_t>(ids.size()) + matNum; }
    };
    // At most so many for one place: the weakest items first, then of the stack. With keepOne one unit stays
    // with the character, the first of the list.
    Units FindItems(const CollectionData& data, const CollectionMaterial& mat, int32_t count,
                    bool keepOne) const;
    // Takes the units from this stock, not from the character: to see what several gifts bring, one after the
    // other.
    void take(const CollectionMaterial& mat, const Units& units);

    // Whether it is not complete, and can be completed or take something now. With keepOne he needs two of
    // it.
    bool HasImprintableMaterial(const CollectionData& data, bool keepOne = false) const;
    // Whether he has all that it still lacks.
    bool canFill(const CollectionData& data) const;

private:
    struct Thing {
        uint64_t id;
        int32_t place;          // in the order in which things are given
        const ItemSchema* item; // null for pets and vehicles
    };
    using Things = std::vector<Thing>;

    template <class Accept>
    bool anyOf(const CollectionData& data, const CollectionMaterial& mat, Accept accept) const;
    template <class Use>
    void forEach(const CollectionData& data, const CollectionMaterial& mat, Use use) const;
    int32_t stackOf(const CollectionData& data, const CollectionMaterial& mat) const;

    const TeamInfo& team_;
    // By type.
    std::unordered_map<int32_t, Things> items_;
    std::unordered_map<int32_t, int32_t> stacks_;
    std::unordered_map<std::string, Things> pets_, vehicles_;
};

} // namespace game
