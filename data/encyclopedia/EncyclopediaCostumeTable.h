/*
 * Declares a row that is a category by itself, with its id as the sub-category's name. The table
 * thus needs no grouping: it offers its ids and looks the chosen one up as a key.
 */
#pragma once

#include <string>
#include <vector>

#include "data/csv/CSVTableDataMultiLine.h"
#include "data/encyclopedia/EncyclopediaItem.h"
#include "data/encyclopedia/EncyclopediaTableBase.h"

namespace game {

// A category of costumes, each of which is an entry.
class EncyclopediaCostumeData : public CSVTableDataMultiLine,
                                public IData<std::string>,
                                public IEncyclopediaData {
public:
    std::string id;
    // Stored by value; lists handed out by the table point at these elements.
    std::vector<EncyclopediaItem> items;

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    bool Set(CSVLineReader& reader) override;
    void Add(CSVLineReader& reader) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;
};

class EncyclopediaCostumeTable : public EncyclopediaTableBase<EncyclopediaCostumeData, std::string> {
protected:
    // The same for managers and others, as the flag is ignored.
    std::vector<std::string> BuildSubCategories(bool) const override { return getIds(); }
    Entries BuildList(const std::string& subCategory, const std::string& subFilter) const override;
};

} // namespace game
