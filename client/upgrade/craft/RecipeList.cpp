/*
 * Finds and orders the recipes that the craft window lists. The constructor looks up once what
 * does not change with the player, and find then picks entries by job, category and filter and
 * hands them to one of two orders. What can change in the meantime, such as locks and events, is
 * asked anew at each call.
 */
#include "client/upgrade/craft/RecipeList.h"

#include <algorithm>
#include <tuple>

#include "client/net/session/Session.h"
#include "client/news/events/SpecialInfoManager.h"
#include "data/craft/CraftTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"

namespace game {

RecipeList::RecipeList() {
    for (const CraftData* const recipe : Data::LoadedTable<CraftTable>().GetList()) {
        const ItemData* const item = Data::GetItemData(recipe->id);
        // A recipe whose product has no item data is left out for good, so the entries below can
        // rely on the item.
        if (!item) continue;
        entries_.push_back({recipe, item->reqLvMin, item->isMaterial(), FilterGridData::wearers(*item)});
    }
}

std::vector<const CraftData*> RecipeList::find(JobType job, std::string_view category,
                                               const FilterGridData& filter, bool descending) const {
    Entries found;
    for (const Entry& each : entries_) {
        const CraftData& recipe = *each.recipe;
        const bool isListed = recipe.job == job && !recipe.IsContentLocked() &&
                              recipe.category.get() == category && filter.letsThrough(each.wearers);
        const bool isOver = job == JobType::Event && !SpecialInfoManager::isAbleSpecialCraft(recipe.id);
        if (isListed && !isOver) found.push_back(&each);
    }
    // The first entry decides for the whole category, which is taken to hold either materials or
    // none.
    if (!found.empty() && found.front()->isMaterial) {
        sortMaterials(found, descending);
    } else {
        sortByLevel(found, category, descending);
    }
    std::vector<const CraftData*> recipes;
    recipes.reserve(found.size());
    for (const Entry* const each : found) recipes.push_back(each->recipe);
    return recipes;
}

// The entries lie in the order of the table, which decides between equals. From the lowest level on it is
// turned around, but for one category.
void RecipeList::sortByLevel(Entries& found, std::string_view category, bool descending) {
    const auto levels = [](const Entry* each) {
        return std::pair(each->recipe->reqJobLevel, each->itemLevel);
    };
    const bool isTurned = !descending && category != "401";
    std::ranges::sort(found, [=](const Entry* a, const Entry* b) {
        const auto x = levels(a), y = levels(b);
        if (x != y) return descending ? x > y : x < y;
        // Comparing addresses gives the table's order, because all entries lie in one vector. It
        // also leaves no two entries equal, which matters as this sort is not stable. With A
        // before B in the table and equal levels, descending gives A, B and ascending gives B, A.
        return isTurned ? a > b : a < b;
    });
}

void RecipeList::sortMaterials(Entries& found, bool descending) {
    const TeamInfo* const team = Session::getTeamInfo();
    const auto key = [=](const Entry* each) {
        return std::pair(each->recipe->IsAvailable(team), each->recipe->id);
    };
    std::ranges::sort(found, [=](const Entry* a, const Entry* b) {
        const auto x = key(a), y = key(b);
        // Both parts of the key turn around together. With 3 and 7 available and 5 not, the order
        // is 3, 7, 5, and descending 5, 7, 3.
        if (x.first != y.first) return descending ? !x.first : x.first;
        return descending ? x.second > y.second : x.second < y.second;
    });
}

} // namespace game
