#pragma once

#include <string>

#include "core/containers/Dictionary.h"
#include "core/values/RaceType.h"
#include "data/characters/looks/Seq.h"
#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/DataTable.h"

namespace game {

// The animation sequences of one race. A line below the first one holds each; of two with the same name the
// later one counts.
class SeqData : public CSVTableDataMultiLine, public IData<RaceType> {
public:
    RaceType raceType;
    Dictionary<std::string, Seq> dic; // by name

    RaceType GetId() const override { return raceType; }
    void SetId(RaceType value) override { raceType = std::move(value); }
    bool Set(CSVLineReader& reader) override;
    void Add(CSVLineReader& reader) override;
    void Write(CSVWriter& writer) const override;
    void sync(ISynchronizer& s) override;
};

// ChrData::GetSeqId tells whose sequences a race has.
class SeqTable : public DataTable<SeqData, RaceType> {
public:
    // Null for a race without a row.
    const Dictionary<std::string, Seq>* GetSeqs(const RaceType& raceType) const {
        const SeqData* const data = Get(raceType);
        return data ? &data->dic : nullptr;
    }
};

} // namespace game
