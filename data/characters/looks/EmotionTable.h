#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/assets/AssetPath.h"
#include "core/generic/Enum.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

// An emote, which a player sends by its id: the character plays an animation, or a picture is shown.
class EmotionData : public CSVTableData, public IData<std::string> {
public:
    GAME_NESTED_ENUM(Type, Ani, Emoticon)

    std::string id;
    TexturePath icon;
    Type type = Type::Ani;
    Text ani; // only animations have it, and only pictures what follows
    List<TexturePath> path;
    float timePerFrame = 1; // seconds
    int32_t w = 0;
    int32_t h = 0;

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class EmotionTable : public DataTable<EmotionData, std::string> {
public:
    // Both in the table's order.
    std::vector<const EmotionData*> anis;
    std::vector<const EmotionData*> emoticons;

    void OnPostLoadData(bool loadFromTable) override;
};

} // namespace game
