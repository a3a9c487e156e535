/*
 * Answers requests for sprite atlases by their tag. DoInit reads the list of tags and then starts
 * to listen; a request loads its atlas through findBundle the first time and is served from
 * atlasTable_ afterwards.
 */
#include "client/assets/data/SpriteAtlasModule.h"

#include "core/log/Logger.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileSystemDataProvider.h"
#include "engine/assets/Bundle.h"

namespace game {

Routine SpriteAtlasModule::DoInit(TaskToken) {
    tagInfos_.clear(); // of a start that has failed
    const std::string list = FileSystemDataProvider::loadCSV("cab_etclist", "spriteatlaslist.txt");
    for (const std::string_view line : split(list, '\n')) {
        const std::vector<std::string_view> fields = split(line, ',');
        // A line holds tag, bundle and path, as in "icons, ui_icons, atlas/icons"; spaces around
        // them are dropped. Lines with another number of fields are skipped, empty ones among
        // them.
        if (fields.size() != 3) continue;
        tagInfos_.add(std::string(trim(fields[0])),
                      {std::string(trim(fields[1])), std::string(trim(fields[2]))});
    }
    listen(SpriteAtlas::requested, [this](const std::string& tag, const SpriteAtlas::Answer& callback) {
        OnAtlasRequested(tag, callback);
    });
    co_return;
}

void SpriteAtlasModule::getAssetbundleNameAndPath(const std::string& tag, std::string& bundleName,
                                                  std::string& path) const {
    const TagInfo* const info = tagInfos_.find(tag);
    bundleName = info ? info->bundle : "";
    path = info ? info->path : "";
}

std::unique_ptr<SpriteAtlas> SpriteAtlasModule::LoadAtlas(const std::string& tag) const {
    std::string bundleName, path;
    getAssetbundleNameAndPath(tag, bundleName, path);
    // An unlisted tag arrives here with empty strings, and findBundle may not have been set yet.
    if (bundleName.empty() || path.empty() || !findBundle) return nullptr;
    Bundle* const bundle = findBundle(bundleName);
    return bundle ? bundle->loadOwn<SpriteAtlas>(path) : nullptr;
}

void SpriteAtlasModule::OnAtlasRequested(const std::string& tag, const SpriteAtlas::Answer& callback) {
    if (tag.empty()) return Logger::Error("[OnAtlasRequested]tag is null");
    if (!atlasTable_.contains(tag)) {
        Logger::Debug("[OnAtlasRequested]Atlas is loaded: " + tag);
        // A failure is stored as null, so this tag is not tried again: later requests end at the
        // error below, without a callback.
        atlasTable_[tag] = LoadAtlas(tag);
    }
    SpriteAtlas* const atlas = atlasTable_[tag].get();
    if (!atlas) return Logger::Error("[OnAtlasRequested]Atlas load failed: " + tag);
    // The table keeps the ownership; the receiver gets a reference.
    callback(*atlas);
}

} // namespace game
