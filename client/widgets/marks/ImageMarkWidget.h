#pragma once

#include <string>

#include "client/ui/tabs/TabMarks.h"
#include "core/assets/AssetPath.h"
#include "engine/ui/Graphic.h"

namespace game {

// A picture on a tab that follows its text. What is derived from this decides which.
class ImageMarkWidget : public IImageMark {
public:
    Ref<Image> sprite;     // none for that of its own object
    bool setNative = true; // the mark is as large as its picture

    // False without an image.
    bool SetSpriteTexture(const TexturePath& texPath) { return SetSpriteTexture(texPath, setNative); }
    bool SetSpriteTexture(const TexturePath& texPath, bool nativeSize);
    bool SetNativeSize(bool on);
    bool SetSpriteAlpha(float alpha);

    void onCreate() override;
    COMPONENT
};

// Shown on the tab of the field in which the player is.
class MyLocationWidget : public ImageMarkWidget {
public:
    void OnApply(const std::string& text) override;
    COMPONENT
};

} // namespace game
