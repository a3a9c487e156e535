#pragma once

#include <functional>
#include <memory>
#include <string>
#include <unordered_map>

#include "client/app/modules/ModuleBase.h"
#include "core/containers/Dictionary.h"
#include "engine/assets/SpriteAtlas.h"

namespace game {

class Bundle;

// Finds the atlases that are asked for, and keeps them until it is released. A list in the game's data tells
// the bundle of each, and its path there.
class SpriteAtlasModule : public ModuleBase<SpriteAtlasModule> {
public:
    // A loaded bundle by its name, null for none. Whoever loads the bundles sets it.
    inline static std::function<Bundle*(const std::string& name)> findBundle;

    // Fails when a tag is listed twice.
    Routine DoInit(TaskToken) override;
    void DoRelease() override {}

    // Where the atlas of that tag lies. Both are empty for one that is not listed.
    void getAssetbundleNameAndPath(const std::string& tag, std::string& bundleName, std::string& path) const;

private:
    struct TagInfo {
        std::string bundle;
        std::string path;
    };

    void OnAtlasRequested(const std::string& tag, const SpriteAtlas::Answer& callback);
    std::unique_ptr<SpriteAtlas> LoadAtlas(const std::string& tag) const; // null for none

    Dictionary<std::string, TagInfo> tagInfos_;
    // Whatever becomes of their bundles. Null for those that could not be loaded.
    std::unordered_map<std::string, std::unique_ptr<SpriteAtlas>> atlasTable_;
};

} // namespace game
