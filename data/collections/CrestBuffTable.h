#pragma once

#include <cstdint>

#include "data/framework/DataTable.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

class MonsterInfo;

// A crest for the slots of the crest board.
class CrestBuffData : public IData<int32_t> {
public:
    int32_t id = 0;
    int32_t color = 0; // lines of the board need five equal ones
    SkillBuffUnit buff;

    int32_t GetId() const override { return id; }
    void sync(ISynchronizer& s) override;
};

class CrestBuffTable : public DataTable<CrestBuffData, int32_t> {
public:
    void ApplyStaticBuff(MonsterInfo& info, int32_t id) const;
};

} // namespace game
