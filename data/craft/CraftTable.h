#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/containers/Dictionary.h"
#include "data/craft/CraftData.h"
#include "data/framework/DataTable.h"

namespace game {

// All recipes by the item that they make. The lists leave out those that the table switches off.
class CraftTable : public DataTable<CraftData, ItemType> {
public:
    const std::vector<const CraftData*>& GetList() const { return list_; }
    // Null for a group without recipes.
    const std::vector<const CraftData*>* GetListByGroup(int32_t group) const {
        return listByGroup_.find(group);
    }
    // In the order in which the job's recipes name them; null for a job without recipes.
    const std::vector<std::string>* GetCategories(JobType job) const { return categoriesByJob_.find(job); }

    void OnPostLoadData(bool loadFromTable) override;

private:
    std::vector<const CraftData*> list_;
    Dictionary<int32_t, std::vector<const CraftData*>> listByGroup_;
    Dictionary<JobType, std::vector<std::string>> categoriesByJob_;
};

} // namespace game
