#pragma once

#include <cstdint>
#include <vector>

#include "core/assets/AssetPath.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

class LicenseAttrData : public CSVTableData, public IData<int32_t> {
public:
    int32_t id = 0;
    TexturePath icon;

    int32_t GetId() const override { return id; }
    void SetId(int32_t value) override { id = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

// What players can say about themselves on their license cards.
class LicenseAttrTable : public DataTable<LicenseAttrData, int32_t> {
public:
    // By position in the table. Throws past its end.
    const LicenseAttrData& getAt(int32_t index) const { return *list.at(index); }

    void OnPostLoadData(bool loadFromTable) override;

private:
    std::vector<const LicenseAttrData*> list;
};

} // namespace game
