#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "client/upgrade/craft/FilterGridData.h"
#include "data/characters/JobType.h"

namespace game {

class CraftData;

// All recipes that make something, as the craft window lists them.
class RecipeList {
public:
    RecipeList();

    // The recipes of a job and a category that are open and let through, in the window's order.
    std::vector<const CraftData*> find(JobType job, std::string_view category, const FilterGridData& filter,
                                       bool descending) const;

private:
    // What the order and the filter ask for, looked up once.
    struct Entry {
        const CraftData* recipe;
        int32_t itemLevel;
        bool isMaterial;
        FilterGridData::Classes wearers;
    };
    using Entries = std::vector<const Entry*>;

    static void sortByLevel(Entries& found, std::string_view category, bool descending);
    static void sortMaterials(Entries& found, bool descending);

    std::vector<Entry> entries_;
};

} // namespace game
