/*
 * Reads categories of items and lists the items of one category singly, where other books list
 * rows. Set begins a category, and Add appends the items of its further lines.
 */
#include "data/encyclopedia/EncyclopediaCostumeTable.h"

#include "data/csv/CSVLineReader.h"
#include "sync/ISynchronizer.h"

namespace game {

bool EncyclopediaCostumeData::Set(CSVLineReader& reader) {
    id = reader.Next();
    EncyclopediaItem::ReadItems(reader, items);
    return !id.empty();
}

void EncyclopediaCostumeData::Add(CSVLineReader& reader) {
    // The id cell is skipped, so that the items begin at the next one.
    reader.Next();
    EncyclopediaItem::ReadItems(reader, items);
}

void EncyclopediaCostumeData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("items", items);
}

IEncyclopediaTable::Entries EncyclopediaCostumeTable::BuildList(const std::string& subCategory,
                                                                const std::string&) const {
    Entries entries;
    if (const EncyclopediaCostumeData* const row = Get(subCategory)) {
        // The entries point into the row's vector, so adding to items later would leave them
        // dangling.
        for (const EncyclopediaItem& item : row->items) entries.push_back(&item);
    }
    return entries;
}

} // namespace game
