#pragma once

#include <cstdint>
#include <vector>

#include "core/assets/AssetPath.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

class MersenneTwister;
class MonsterInfo;

// A crest for the slots of the crest board.
class CrestBuffData : public CSVTableData, public IData<int32_t> {
public:
    int32_t id = 0;
    TexturePath texture;
    int32_t color = 0;     // lines of the board need five equal ones
    float probability = 0; // among all crests, of any sum
    SkillBuffUnit buff;

    int32_t GetId() const override { return id; }
    void SetId(int32_t value) override { id = value; }
    bool cells(CSVCells& c) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;
};

class CrestBuffTable : public DataTable<CrestBuffData, int32_t> {
public:
    // The crests of one colour.
    class ListByColor {
    public:
        int32_t color = 0;
        float probabilty = 0; // the sum of theirs
        std::vector<const CrestBuffData*> list;

        void Add(const CrestBuffData& crest);
        const CrestBuffData* PickRandom(MersenneTwister& random) const;
    };

    // A crest's id, drawn in two steps, its colour first; 0 when none has a probability.
    int32_t GetRandomBuff(MersenneTwister& random) const;
    const ListByColor* PickRandomColor(MersenneTwister& random) const; // null for none

    void ApplyStaticBuff(MonsterInfo& info, int32_t id) const;

    void OnPostLoadData(bool loadFromTable) override;

private:
    std::vector<ListByColor> listsByColor_;
    float totalProbabilty_ = 0;
};

} // namespace game
