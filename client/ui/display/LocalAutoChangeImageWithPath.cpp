/*
 * Turns the authored path into an asset name, tries it with the current language added, then
 * without, and shows the first picture found. This happens at start and again with each new path.
 */
#include "client/ui/display/LocalAutoChangeImageWithPath.h"

#include <filesystem>

#include "client/assets/text/LocalStringMgr.h"
#include "core/log/Logger.h"
#include "core/text/TextUtil.h"
#include "engine/assets/Assets.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LocalAutoChangeImageWithPath, Component, assetFolderPath, optional(image), texturePath)

void LocalAutoChangeImageWithPath::onStart() {
    if (!image) image = object()->get<Image>();
    if (!image) return Logger::Log("Image Component Not Found");
    ChangeLocalImageWithPath();
}

void LocalAutoChangeImageWithPath::SetTexturePath(const TexturePath& path) {
    texturePath = path;
    // Without an image yet this only keeps the path, and onStart() applies it later.
    ChangeLocalImageWithPath();
}

void LocalAutoChangeImageWithPath::ChangeLocalImageWithPath() {
    if (texturePath.isEmpty() || !image) return;
    // "Assets/Data/title/logo.png" becomes "title/logo.png". The folder is taken out wherever it
    // occurs, not just in front.
    const std::filesystem::path plain = replaceAll(texturePath.path(), assetFolderPath, "");
    const std::string name = plain.stem(), language = toLower(toText(LocalStringMgr::CurLang()));
    const auto local = plain.parent_path() / (name + "_" + language + plain.extension().string());
    for (const auto& path : {local, plain}) {
        Texture* const picture = Assets::find<Texture>(path.string());
        if (!picture) continue;
        image->picture = picture;
        return;
    }
    // The image keeps its former picture in this case.
    Logger::Warning(format("[{0}]:DefaultTexture Not Found", name));
}

} // namespace game
