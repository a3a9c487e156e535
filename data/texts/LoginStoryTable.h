#pragma once

#include "core/assets/AssetPath.h"
#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/LocalTable.h"
#include "data/texts/LocalStringSet.h"

namespace game {

// A card with a piece of the story, for players who wait for a download.
class LoginStoryData : public CSVTableDataMultiLine, public IData<int32_t> {
public:
    int32_t id = 0;
    ResourcePath templatePath;
    LocalStringSet msg;
    SoundPath voicefile;
    float voiceStartTime = 0; // seconds after which the voice begins

    void SetNation(LanguageType nation) { msg.SetNation(nation); }

    int32_t GetId() const override { return id; }
    void SetId(int32_t value) override { id = value; }
    bool checkError() const override { return id != 0; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class LoginStoryTable : public LocalTable<LoginStoryData, int32_t> {};

} // namespace game
