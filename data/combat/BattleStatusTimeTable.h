#pragma once

#include <string>

#include "core/assets/AssetPath.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

// How a battle that is held at fixed times is shown in the schedule.
class BattleStatusTimeData : public CSVTableData, public IData<std::string> {
public:
    Text desc;
    std::string id; // the name of its ContentType
    TexturePath icon;

    std::string GetId() const override { return id; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class BattleStatusTimeTable : public DataTable<BattleStatusTimeData, std::string> {};

} // namespace game
