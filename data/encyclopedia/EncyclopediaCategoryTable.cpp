/*
 * Reads rows of items whose id carries their category, and lists the rows by that category. Set
 * starts a row and Add appends the items of a further line to it; the table then offers each
 * category once and picks the rows that match the chosen one.
 */
#include "data/encyclopedia/EncyclopediaCategoryTable.h"

#include "core/containers/ContainerExtention.h"
#include "data/csv/CSVLineReader.h"
#include "sync/ISynchronizer.h"

namespace game {

bool EncyclopediaCategoryData::Set(CSVLineReader& reader) {
    id = reader.Next();
    const std::size_t dot = id.find('.');
    // Without a dot there is no category to file the row under, so it is refused before its items
    // are read.
    if (dot == std::string::npos) return false;
    category = id.substr(0, dot);
    EncyclopediaItem::ReadItems(reader, items);
    return true;
}

void EncyclopediaCategoryData::Add(CSVLineReader& reader) {
    // Steps over the id cell; otherwise ReadItems would take it for the first item, or stop there
    // if it is empty.
    reader.Next();
    EncyclopediaItem::ReadItems(reader, items);
}

void EncyclopediaCategoryData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("category", category);
    s.sync("items", items);
}

std::vector<std::string> EncyclopediaCategoryTable::BuildSubCategories(bool) const {
    std::vector<std::string> categories;
    for (const EncyclopediaCategoryData* row : GetAll()) {
        ContainerExtention::AddUnique(categories, row->category);
    }
    return categories;
}

IEncyclopediaTable::Entries EncyclopediaCategoryTable::BuildList(const std::string& subCategory,
                                                                 const std::string&) const {
    return select([&](const EncyclopediaCategoryData& row) { return row.category == subCategory; });
}

} // namespace game
