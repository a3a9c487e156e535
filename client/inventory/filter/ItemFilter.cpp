/*
 * Keeps a player's choices as lists of names by category and moves them to and from a text that is
 * stored by hero and purpose. saved() reads that text through deserialize(), which drops names
 * that are not offered, and then sorts the lists. Changes go through set() and last only once
 * save() is called. As names are stored and not numbers, enumeration members can be reordered, but
 * a renamed one loses its saved choices.
 */
#include "client/inventory/filter/ItemFilter.h"

#include <algorithm>
#include <limits>

#include "client/inventory/filter/ItemFilterDatas.h"
#include "client/net/session/Session.h"
#include "core/text/TextUtil.h"

namespace game {

using CategoryType = ItemFilter::CategoryType;

std::optional<CategoryType> ItemFilter::categoryOf(ItemKindType kind) {
    // Matches by name, so a category must be spelled exactly like its kind, GaurdDurable included.
    return find<CategoryType>(toText(kind));
}
std::optional<CategoryType> ItemFilter::categoryOf(MaterialType type) {
    return find<CategoryType>(toText(type));
}

// --- What is chosen ---

const ItemFilter::Values* ItemFilter::getCheckList(CategoryType category) const {
    const auto found = categories.find(category);
    return found == categories.end() ? nullptr : &found->second;
}

bool ItemFilter::has(CategoryType category, std::string_view value) const {
    const Values* const values = getCheckList(category);
    return values && std::ranges::find(*values, value) != values->end();
}

void ItemFilter::set(CategoryType category, const std::string& value, bool chosen) {
    // Leaving early keeps the lists free of duplicates, and clearing a value that is not there
    // adds no empty category.
    if (has(category, value) == chosen) return;
    Values& values = categories[category];
    if (chosen) {
        values.push_back(value);
    } else {
        std::erase(values, value);
    }
}

bool ItemFilter::empty() const {
    // Clearing the last value leaves its category in the map with an empty list, so the lists are
    // asked and not the map. A map without categories counts as empty too.
    return std::ranges::all_of(categories, [](const auto& each) { return each.second.empty(); });
}

// Sorts the names as the enumeration has them. Unknown ones come last.
template <class T>
static void sortAs(ItemFilter::Values& values) {
    // Unknown names share the largest key, and the stable sort keeps their order. Archer and C
    // become C (0), Archer (10).
    std::ranges::stable_sort(values, {}, [](const std::string& name) {
        const auto value = ItemFilter::find<T>(name);
        return value ? static_cast<int32_t>(*value) : std::numeric_limits<int32_t>::max();
    });
}

// Categories that hold item names or costume kinds keep the order in which their values were
// added.
void ItemFilter::sort() {
    for (auto& [category, values] : categories) {
        if (isEquip(category)) sortAs<EquipType>(values);
        if (category == CategoryType::Consumable) sortAs<PetVehicleConsumableType>(values);
        if (category == CategoryType::Pet || category == CategoryType::Vehicle)
            sortAs<PetVehicleType>(values);
    }
}

// --- What is saved ---

static constexpr std::string_view savedAs = "ItemFilterOptionWidget";

ItemFilter ItemFilter::saved(WidgetType purpose) {
    ItemFilter filter;
    if (const uint64_t hero = Session::teamId()) {
        filter.deserialize(ClientSaveData::HeroDependency::Get(hero, savedAs, toText(purpose)));
        filter.sort();
    }
    return filter;
}

void ItemFilter::save(WidgetType purpose) const {
    if (const uint64_t hero = Session::teamId())
        ClientSaveData::HeroDependency::Set(hero, savedAs, *this, toText(purpose));
}

// Nothing is escaped, so a value must not contain a slash, a semicolon or a line break.
std::string ItemFilter::serialize() const {
    std::string text;
    for (const auto& [category, values] : categories) {
        text += toText(category) + "/";
        for (const std::string& each : values) text += each + ";";
        text += "\n";
    }
    return text;
}

static bool isOffered(CategoryType category, std::string_view value) {
    if (ItemFilter::isEquip(category)) return ItemFilter::find<ItemFilter::EquipType>(value).has_value();
    // Item names pass without a look at whether such an item exists.
    if (ItemFilter::isItemKind(category) || ItemFilter::isMaterialType(category)) return true;
    switch (category) {
        case CategoryType::Consumable:
            return ItemFilter::find<ItemFilter::PetVehicleConsumableType>(value).has_value();
        case CategoryType::Pet:
        case CategoryType::Vehicle:
            return ItemFilter::find<ItemFilter::PetVehicleType>(value).has_value();
        case CategoryType::CostumeKindType: {
            const auto kind = ItemFilter::find<CostumeKindType>(value);
            // Being a member of the enumeration is not enough here: the kind must also be in the
            // list that filters offer.
            const auto& offered = ItemFilterDatas::Instance().CostumeKindTypeList();
            return kind && std::ranges::find(offered, *kind) != offered.end();
        }
        default:
            return false;
    }
}

static bool isDisabled(CategoryType category) {
    const auto kind = ItemFilter::find<ItemKindType>(toText(category));
    // A category that shares its name with no ItemKindType cannot be disabled.
    return kind && ItemFilterDatas::isDisabled(*kind);
}

void ItemFilter::deserialize(std::string_view text) {
    categories.clear();
    for (const std::string_view line : split(text, '\n')) {
        const auto parts = split(line, '/');
        // A line without a slash has fewer than two parts and is skipped, as is an unknown
        // category.
        const auto category = parts.size() < 2 ? std::nullopt : find<CategoryType>(parts[0]);
        if (!category || isDisabled(*category)) continue;
        for (const std::string_view value : split(parts[1], ';')) {
            // The empty part after the last semicolon is skipped, and set() drops repeats:
            // "Armor/C;C;X;" leaves just C, since X is no EquipType.
            if (!value.empty() && isOffered(*category, value)) set(*category, std::string(value), true);
        }
    }
}

} // namespace game
