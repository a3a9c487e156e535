#pragma once

#include <vector>

#include "core/assets/AssetPath.h"
#include "data/characters/JobType.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

class JobData : public CSVTableData, public IData<JobType> {
public:
    JobType type = JobType::None;
    TexturePath icon;
    Text reqPointType; // where SettingsTable has the points and the gold that its levels take

    JobType GetId() const override { return type; }
    void SetId(JobType value) override { type = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class JobTable : public DataTable<JobData, JobType> {
public:
    std::vector<JobType> list; // in the table's order

    const JobData* get(JobType type) const { return Get(type); }
    // Throws for an index outside the list.
    const JobData& getAt(int32_t idx) const { return *Get(list.at(idx)); }

    void OnPostLoadData(bool loadFromTable) override;
};

} // namespace game
