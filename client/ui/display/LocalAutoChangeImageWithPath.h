#pragma once

#include <string>

#include "core/assets/AssetPath.h"
#include "engine/ui/Graphic.h"

namespace game {

// Shows a picture in the player's language: of "title/logo.png" the file "title/logo_korean.png", where there
// is one.
class LocalAutoChangeImageWithPath : public Component {
public:
    std::string assetFolderPath = "Assets/Data/"; // a part of paths that is none of the asset's name
    Ref<Image> image;                             // none for that of its own object
    TexturePath texturePath;

    void SetTexturePath(const TexturePath& path);
    void ChangeLocalImageWithPath();
    void onStart() override;
    COMPONENT
};

} // namespace game
