#pragma once

#include <memory>
#include <string>

#include "engine/assets/Bundle.h"

namespace game {

// Knows where the file of one bundle is, and loads it.
class IAssetBundleFileSource {
public:
    virtual ~IAssetBundleFileSource() = default;

    virtual const std::string& BundleName() const = 0;
    virtual const std::string& Hash() const = 0;

    // The same one for as long as it is loaded. None, with a line in the log, for a damaged file.
    virtual Bundle* LoadBundle() = 0;
    virtual Task<Ref<Bundle>> LoadBundleAsync() = 0;
    virtual void Delete() = 0; // the file, if it is this source's own
    virtual void Release(bool unloadLoadedObject) = 0;
    // Something in these files cannot be read. If they are this bundle's, it looks whether it is damaged.
    virtual void Examine(const AssetFiles&) {}
};

} // namespace game
