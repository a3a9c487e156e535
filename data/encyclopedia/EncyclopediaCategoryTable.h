/*
 * Declares a row that gathers items over several lines, and a table that groups such rows by
 * category. An entry of a list is a whole row, and GetItems gives access to the items in it. The
 * sub-filter plays no part in the choice.
 */
#pragma once

#include <string>
#include <vector>

#include "data/csv/CSVTableDataMultiLine.h"
#include "data/encyclopedia/EncyclopediaItem.h"
#include "data/encyclopedia/EncyclopediaTableBase.h"

namespace game {

// Items that belong together.
class EncyclopediaCategoryData : public CSVTableDataMultiLine,
                                 public IData<std::string>,
                                 public IEncyclopediaData {
public:
    std::string id;       // "potion.red"
    // Set derives it from the id; SetId does not update it.
    std::string category; // "potion"
    std::vector<EncyclopediaItem> items;

    // Points to the row's own vector, so it is valid no longer than the row.
    const std::vector<EncyclopediaItem>* GetItems() const override { return &items; }

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    bool Set(CSVLineReader& reader) override;
    // Leaves id and category as Set made them.
    void Add(CSVLineReader& reader) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;
};

// The base of the books of items that stack.
class EncyclopediaCategoryTable : public EncyclopediaTableBase<EncyclopediaCategoryData, std::string> {
protected:
    std::vector<std::string> BuildSubCategories(bool isManager) const override;
    Entries BuildList(const std::string& subCategory, const std::string& subFilter) const override;
};

} // namespace game
