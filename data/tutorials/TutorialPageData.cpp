/*
 * Syncs a tutorial page as a tree: the page passes its magnet, text box, point and arrow to the
 * synchronizer, and each of them lists its own fields under fixed keys. The three parts with an
 * image share syncTexture, which adds a path only for a custom one.
 */
#include "data/tutorials/TutorialPageData.h"

#include "sync/ISynchronizer.h"

namespace game {

namespace {

// The type has to come first, because on reading it decides whether a path follows. For a shared
// image no path is synced, and custom keeps what it held before.
void syncTexture(ISynchronizer& s, const char* key, TutorialTextureType& type, const char* customKey,
                 TexturePath& custom) {
    s.syncenum(key, type);
    if (type == TutorialTextureType::Custom) s.sync(customKey, custom);
}

} // namespace

void TutorialMagnetInfo::sync(ISynchronizer& s) {
    // The two positions are synced whether or not a tag is set.
    s.sync("nameTag", nameTag);
    s.sync("dynamicTransformIdx", dynamicTransformIdx);
    s.sync("linkPosX_noMagnet", linkPosX_noMagnet);
    s.sync("linkPosY_noMagnet", linkPosY_noMagnet);
}

void TutorialTextBoxInfo::sync(ISynchronizer& s) {
    s.sync("localString_Category", localString_Category);
    s.sync("localString_Key", localString_Key);
    syncTexture(s, "textBoxTexture", textBoxTexture, "customTextBoxTexture", customTextBoxTexture);
    s.syncenum("horizontalPos", horizontalPos);
    s.syncenum("verticalPos", verticalPos);
    s.sync("insidePoint", insidePoint);
    s.sync("textBoxWidth", textBoxWidth);
    s.sync("textBoxPosX", textBoxPosX);
    s.sync("textBoxPosY", textBoxPosY);
}

void TutorialPageCoverInfo::sync(ISynchronizer& s) {
    s.sync("correctionX", correctionX);
    s.sync("correctionY", correctionY);
}

void TutorialPointInfo::sync(ISynchronizer& s) {
    s.sync("useCover", useCover);
    // The cover's correction is synced even when useCover is false, so the set of fields does not
    // depend on the flag. The same goes for the two scales and useScaleTween.
    s.sync("coverInfo", coverInfo);
    syncTexture(s, "pointTexture", pointTexture, "customPointTexture", customPointTexture);
    // The key reads like a flag, but the value under it is the index.
    s.sync("useActionLinker", actionLinkerIdx);
    s.sync("longPress", longPress);
    s.sync("useScaleTween", useScaleTween);
    s.sync("scaleTween_s", scaleTween_s);
    s.sync("scaleTween_e", scaleTween_e);
    s.sync("imageWidth", imageWidth);
    s.sync("imageHeight", imageHeight);
}

void TutorialArrowInfo::sync(ISynchronizer& s) {
    syncTexture(s, "arrowTexture", arrowTexture, "customArrowTexture", customArrowTexture);
    s.sync("usePositionTween", usePositionTween);
    s.sync("fowardRight", fowardRight);
    s.sync("flipArrow", flipArrow);
    s.sync("arrowAngle", arrowAngle);
}

void TutorialPageData::sync(ISynchronizer& s) {
    s.sync("pageIdx", pageIdx);
    s.sync("disabled", disabled);
    s.sync("useBg", useBg);
    s.sync("magnet", magnet);
    s.sync("textBoxInfo", textBoxInfo);
    s.sync("pointInfo", pointInfo);
    s.sync("arrowInfo", arrowInfo);
}

} // namespace game
