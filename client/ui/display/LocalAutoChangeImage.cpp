/*
 * Picks one picture at start by the build stage the program runs as, and puts it into the target
 * image. The stage is mapped to one of the template's regional pictures, with defSprite as the
 * fallback, and the image then takes its picture's own size.
 */
#include "client/ui/display/LocalAutoChangeImage.h"

#include "core/settings/BuildSetting.h"
#include "core/settings/BuildStage.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LocalAutoChangeImage, Component, targetImg, defSprite, thai, korean, philippine, singapore,
         malaysian, taiwanese, indonesian, indian, japanese, chinese)

// The picture for an edition's region; none for editions without one.
static Texture* ofRegion(const LocalAutoChangeImage& images, BuildStage stage) {
    using enum BuildStage;
    // Several stages may share a region: BIRCH and BIRCHONESTORE both get korean. A new stage
    // needs a case here, or it shows defSprite.
    switch (stage) {
        case ASPEN:
        case ASPENHUAWEI:
            return images.thai;
        case BIRCH:
        case BIRCHNEW:
        case BIRCH19:
        case BIRCHONESTORE:
        case BIRCHONESTORE19:
        case BIRCHGALAXYSTORE:
            return images.korean;
        case CEDAR:
            return images.philippine;
        case ELDER:
            return images.singapore;
        case FIR:
            return images.malaysian;
        case HOLLY:
        case HOLLYONESTORE:
        case HOLLYGALAXYSTORE:
        case HOLLYHUAWEI:
            return images.taiwanese;
        case JUNIPER:
            return images.indonesian;
        case LARCH:
            return images.indian;
        case MAPLE:
            return images.japanese;
        case POPLAR:
            return images.chinese;
        default:
            return nullptr;
    }
}

void LocalAutoChangeImage::refreshLocalImage() {
    if (!targetImg) return;
    Texture* const regional = ofRegion(*this, BuildSetting::runtimeStage());
    // A region whose picture the template leaves empty gives null as well, and so falls back to
    // defSprite. With neither, the image keeps the picture it has.
    if (regional || defSprite) targetImg->picture = regional ? regional : defSprite.get();
    targetImg->setNativeSize();
}

} // namespace game
