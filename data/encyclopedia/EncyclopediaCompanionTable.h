/*
 * Builds a book over another table, given as the template argument, whose rows have a grade. A row
 * here holds just the id and a copy of the grade, and finds the rest in that table through data().
 * Sub-categories are grade names, which BuildList turns back into grades to choose the rows.
 */
#pragma once

#include <string>
#include <vector>

#include "core/generic/EnumUtil.h"
#include "data/csv/CSVCells.h"
#include "data/csv/CSVTableDataMultiLine.h"
#include "data/encyclopedia/EncyclopediaTableBase.h"
#include "data/framework/CachedData.h"
#include "data/framework/Data.h"
#include "data/items/GradeType.h"
#include "sync/ISynchronizer.h"

namespace game {

// A pet or vehicle, a row of that table.
template <class Table>
class EncyclopediaCompanionData : public CSVTableDataMultiLine,
                                  public IData<std::string>,
                                  public IEncyclopediaData {
public:
    std::string id; // the same as there
    GradeType grade = GradeType::None;

    // Looked up by id through the cache; callers have to expect null.
    const typename Table::Row* data() const { return data_.Get(id, Data::GetTable<Table>()); }

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    bool cells(CSVCells& c) override {
        c(id);
        // That table has to be loaded before this one: without it no companion is found and the
        // row is refused.
        const Table* const companions = Data::GetTable<Table>();
        const auto* const companion = companions ? companions->Get(id) : nullptr;
        // Copied so that BuildList can compare grades without a lookup for each row.
        if (companion) grade = companion->grade;
        return companion != nullptr;
    }
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override {
        s.sync("id", id);
        s.syncenum("grade", grade);
    }

private:
    CachedData<std::string, typename Table::Row> data_;
};

// Pets or vehicles by grade.
template <class Table>
class EncyclopediaCompanionTable
    : public EncyclopediaTableBase<EncyclopediaCompanionData<Table>, std::string> {
public:
    using Entries = IEncyclopediaTable::Entries;

protected:
    std::vector<std::string> BuildSubCategories(bool) const override {
        std::vector<std::string> grades;
        if (const Table* const companions = Data::GetTable<Table>()) {
            // Keeps the order of that table's Grades; without the table the list is empty.
            for (const GradeType grade : companions->Grades) {
                grades.push_back(EnumUtil<GradeType>::ToString(grade));
            }
        }
        return grades;
    }
    Entries BuildList(const std::string& subCategory, const std::string&) const override {
        GradeType grade{};
        // A name that is no grade gives an empty list, not all rows.
        if (!EnumUtil<GradeType>::TryParse(subCategory, true, grade)) return {};
        // The base depends on the template's arguments, so select is only found through this.
        return this->select([&](const auto& row) { return row.grade == grade; });
    }
};

} // namespace game
