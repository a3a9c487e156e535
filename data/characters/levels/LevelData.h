#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/IData.h"
#include "data/items/GradeType.h"

namespace game {

// The experience that leads from one level to the next, which may differ by grade.
class ExpLine {
public:
    std::vector<int64_t> exps; // from grade C on

    // No grade counts as C. 0 for a grade beyond the list.
    int64_t Get(GradeType grade) const;

    void sync(ISynchronizer& s);
};

// An experience curve: what each level takes. Levels count from 1.
class LevelData : public CSVTableDataMultiLine, public IData<std::string> {
public:
    std::string id;
    std::vector<ExpLine> expLines;

    int32_t GetMaxLevel() const { return static_cast<int32_t>(expLines.size()); }
    // Levels outside the curve take the one at that end.
    int64_t GetReqExp(int32_t level, GradeType grade) const;
    // The total at which the level is completed. 0 for level 0.
    int64_t GetTotalExp(int32_t level, GradeType grade) const;

    // How far a total leads: the levels that it completes, and what is left of it.
    struct Progress {
        int32_t completed = 0;
        int64_t rest = 0;
    };
    Progress GetProgress(int64_t totalexp, GradeType grade) const;

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    bool Set(CSVLineReader& reader) override;
    void Add(CSVLineReader& reader) override;
    void Write(CSVWriter& writer) const override;
    void sync(ISynchronizer& s) override;
};

} // namespace game
