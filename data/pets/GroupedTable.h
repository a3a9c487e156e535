#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "core/containers/Dictionary.h"
#include "data/framework/DataTable.h"
#include "data/items/GradeType.h"

namespace game {

// The base of the tables of pets and vehicles, whose rows have a grade and belong to groups.
template <class Row>
class GroupedTable : public DataTable<Row, std::string> {
public:
    // The grades in use: from C to the best one that is not above URS.
    std::vector<GradeType> Grades;

    // Null for a group without rows.
    const std::vector<const Row*>* getListsByGroup(std::string_view group) const {
        return groupList_.find(group);
    }
    // The rows of a grade, without `except` and, if so asked, without those that belong to no group.
    std::vector<const Row*> getListByGrade(GradeType grade, bool onlyInGroups, const Row* except) const {
        std::vector<const Row*> rows;
        for (const Row* row : this->GetAll()) {
            if (row->grade != grade || row == except || (onlyInGroups && row->groups.empty())) continue;
            rows.push_back(row);
        }
        return rows;
    }

    void OnPostLoadData(bool) override {
        groupList_.clear();
        auto best = GradeType::C;
        for (const Row* row : this->GetAll()) {
            if (row->grade <= GradeType::URS) best = std::max(best, row->grade);
            for (const std::string& group : row->groups) groupList_[group].push_back(row);
        }
        Grades.clear();
        for (auto grade = GradeType::C; grade <= best; grade = GradeType{static_cast<int32_t>(grade) + 1}) {
            Grades.push_back(grade);
        }
    }

protected:
    // Whether a row of the same grade is in some group. Not for no row.
    bool hasOtherOfGrade(const Row* row) const {
        return row && !getListByGrade(row->grade, true, row).empty();
    }

private:
    Dictionary<std::string, std::vector<const Row*>> groupList_;
};

} // namespace game
