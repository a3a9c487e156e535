#pragma once

#include <string_view>

#include "core/assets/AssetPath.h"
#include "data/framework/DataTable.h"
#include "data/framework/SyncObjectData.h"
#include "data/tutorials/TutorialTextureType.h"

namespace game {

class TutorialTextureData : public SyncObjectData<TutorialTextureType> {
public:
    TutorialTextureType id{};
    TexturePath texture;

    TutorialTextureType GetId() const override { return id; }
    void SetId(TutorialTextureType value) override { id = value; }
    bool isValid() const override { return true; }
    void sync(ISynchronizer& s) override;
};

// The images that tutorials share.
class TutorialTextureTable : public DataTable<TutorialTextureData, TutorialTextureType> {
public:
    // Finds an image by its file's name without folder and extension, in the loaded table. Custom for one
    // that tutorials don't share.
    static TutorialTextureType GetId(std::string_view imageName);
};

} // namespace game
