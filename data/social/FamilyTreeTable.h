#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

// A kind of relation in a family.
class FamilyTreeData : public CSVTableData, public IData<std::string> {
public:
    std::string id;
    int32_t relationType = 0;

    // A row that has only the id.
    FamilyTreeData Clone() const;

    std::string GetId() const override { return id; }
    // Throws for a line without an id.
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class FamilyTreeTable : public DataTable<FamilyTreeData, std::string> {
public:
    std::vector<const FamilyTreeData*> familyTreeTable; // what Get by type finds; loading leaves it empty

    using DataTable::Get;
    // Null for a type that the list lacks.
    const FamilyTreeData* Get(int32_t relationType) const;
    static bool IsParentOf(int32_t parent, int32_t child) { return parent == child; }
};

} // namespace game
