#pragma once

#include <cstdint>
#include <string>

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

class VoiceClipVolumeData : public CSVTableData, public IData<std::string> {
public:
    std::string id;         // the asset name of the clip
    int32_t clipVolume = 0; // percent

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

// How loud voice clips play. One that is not in the table plays at full volume.
class VoiceClipVolumeTable : public DataTable<VoiceClipVolumeData, std::string> {};

} // namespace game
