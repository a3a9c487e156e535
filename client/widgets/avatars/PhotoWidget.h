#pragma once

#include "client/net/stores/AvatarManager.h"
#include "client/ui/windows/WidgetBase.h"
#include "core/values/RaceType.h"
#include "engine/ui/Graphic.h"

namespace game {

class Picture;

// A player's photo, or the picture of his race while there is none. It follows the player: a new photo is
// there as soon as he has changed it.
class PhotoWidget : public WidgetBase, public IPhotoView {
public:
    static constexpr int32_t photoSize = 96; // pixels, each way

    Ref<Image> img;

    void Set(const AvatarGuildSchema* card) override; // null for nobody: it keeps its picture
    void SetRaceType(const RaceType& race);
    void SetTex(Texture* picture); // one of this device, null for none
    // The picture in the size of photos: stretched, not cut.
    static Picture scaleTexture(const Picture& picture);

    void onDisable() override { follow(0); }
    void onDestroy() override { follow(0); }
    COMPONENT

private:
    bool SetPhoto(const AvatarGuildSchema& card); // true when it is there at once
    void follow(uint64_t teamId);
    void forgetPhoto(); // also one that is on its way

    uint64_t teamId = 0;   // whose photo it follows, 0 for nobody's
    uint64_t photoUid = 0; // that it shows or waits for, 0 for none
    uint64_t owner_ = 0;   // whose that is
};

} // namespace game
