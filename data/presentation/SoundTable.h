#pragma once

#include <cstdint>
#include <string>

#include "core/assets/AssetPath.h"
#include "core/generic/Enum.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

GAME_ENUM(SoundCategory, Bgm, Sfx)

class SoundData : public CSVTableData, public IData<std::string> {
public:
    std::string id;
    SoundCategory category = SoundCategory::Sfx;
    SoundPath path;
    float delay = 0;  // seconds before it plays
    float volume = 0; // a factor, for effects that have a place in the world
    // For those without one: when so many play already, the latest ends as a new one begins.
    bool checkplaycount = false;
    int32_t count = 0;

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

// Sound effects and music.
class SoundTable : public DataTable<SoundData, std::string> {};

} // namespace game
