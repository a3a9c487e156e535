#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/app/status/DataStatus.h"
#include "client/assets/bundles/IAssetBundleFileSource.h"
#include "core/generic/Enum.h"
#include "core/generic/Event.h"

namespace game {

GAME_ENUM(AssetBundleKeepLevel, None, KeepAlways)

// A bundle that is on this device. It is loaded when somebody needs it.
class AssetBundleDB {
public:
    // Scenes ("map_") and data files ("cab_") go as soon as nobody needs them, all others stay.
    const AssetBundleKeepLevel keepLevel;
    int64_t loadFromFileTime = 0; // milliseconds that the last load took
    inline static Event<const std::string& /*bundleName*/> loaded;

    // The entry belongs to the data status.
    AssetBundleDB(const AssetUrl& assetUrl, std::shared_ptr<IAssetBundleFileSource> fileSource);

    const std::string& assetBundleName() const { return assetUrl_.name; }
    const std::string& Hash() const { return assetUrl_.hash; }
    const std::vector<std::string>& dependencies() const { return assetUrl_.dependencies; }

    Bundle* Get() const { return bundle_; } // none unless it is loaded
    // A file that cannot be loaded is reported.
    void Load();
    // Unloads the bundle, with the objects that were loaded from it or without. One that is to stay needs
    // `force`.
    void Unload(bool force, bool unloadAllLoadedObject);

private:
    const AssetUrl& assetUrl_;
    const std::shared_ptr<IAssetBundleFileSource> fileSource_;
    Ref<Bundle> bundle_;
};

} // namespace game
