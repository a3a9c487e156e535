#pragma once

#include <cstdint>
#include <vector>

#include "core/containers/Dictionary.h"
#include "data/craft/CraftMaterial.h"
#include "data/craft/ExtractType.h"

namespace game {

class ExtractData;
class IRebuyable;
class ItemSchema;
class MaterialSchema;
class TeamInfo;

// Things of one kind are taken apart for the materials in them. That costs gold.
//
//     Extraction work(ExtractType::Equipment);
//     for (const auto& item : items) work.add(*item);
class Extraction {
public:
    explicit Extraction(ExtractType type) : type_(type) {}

    // --- What can be taken apart. Stacks are of the kind Item ---
    bool suits(const ItemSchema& item) const; // not what is worn, locked or lent
    bool suits(const MaterialSchema& stack) const;
    // A pet or vehicle of the character, neither locked nor lent, nor the one that goes with him.
    bool suits(const TeamInfo& team, const IRebuyable& companion) const;

    // --- What all of them together bring and cost ---
    void add(const ItemSchema& item); // good equipment gives more
    void add(const IRebuyable& companion);
    void add(const MaterialSchema& stack); // its number counts, but its price only once
    const std::vector<CraftMaterial>& materials() const { return materials_; }
    int32_t price() const { return price_; } // in gold. Neither it nor a number of materials passes INT32_MAX

    // For client and server: things and stacks leave the character, and materials come. The gold is paid
    // apart.
    using Counts = Dictionary<int32_t, int32_t>; // by ItemType
    void settle(TeamInfo& team, const std::vector<uint64_t>& things, const Counts& stacks,
                const Counts& gained) const;

private:
    const ExtractData* rowOf(const ItemSchema& item) const; // or none
    void add(const ExtractData* row, int32_t times, float more);

    ExtractType type_;
    std::vector<CraftMaterial> materials_; // each once, in the order in which they came
    int32_t price_ = 0;
};

} // namespace game
