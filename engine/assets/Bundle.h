#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "engine/assets/AssetStore.h"
#include "engine/assets/BundleFiles.h"

namespace game {

// Assets that came in one file and go together.
class Bundle : public AssetStore {
public:
    // None for a missing or damaged file, with a log line.
    static Bundle* open(const std::filesystem::path& file);
    static Task<Ref<Bundle>> openLater(std::filesystem::path file); // reads it on another thread
    // Those that are there, the oldest first.
    static std::vector<Bundle*> all();

    // Its assets go with it, or stay for as long as the present scene does.
    void unload(bool withAssets);

    // The names of the scenes in it, in lower case: the templates in its folder "scenes".
    std::vector<std::string> scenes() const;

    // Writes the same files compressed in another way; the target may be the source. False after a failure,
    // with a log line: then the target is as it was.
    static Task<bool> recompress(std::filesystem::path source, std::filesystem::path target,
                                 BundleCompression compression);

private:
    using AssetStore::AssetStore;
    static Bundle* add(const std::shared_ptr<const AssetFiles>& files);
};

} // namespace game
