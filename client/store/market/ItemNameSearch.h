#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

namespace game {

class ItemData;

// Finds items by a part of what players call them, in any letter case, fast enough for each key that is
// typed.
class ItemNameSearch {
public:
    void add(const ItemData& item, std::string_view name); // one without a name is never found
    // The items whose names have that part, in the order in which they were added.
    std::vector<const ItemData*> find(std::string_view part) const;

private:
    struct Entry {
        std::size_t end; // of its name
        const ItemData* item;
    };
    std::string names_; // of all, each with a zero behind it
    std::vector<Entry> entries_;
};

} // namespace game
