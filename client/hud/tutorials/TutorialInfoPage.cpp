/*
 * Fills the view of a tutorial page from its data. ResetPage has to run before SetData: it
 * remembers the base page and undoes what the last page has moved, sized or turned. SetData then
 * refreshes link, point, text and arrow in turn. It keeps a pointer to the data, which must live
 * as long as the view uses it. RefreshTextBox places the text by the size of the point, so it runs
 * again whenever the target or the screen changes.
 */
#include "client/hud/tutorials/TutorialInfoPage.h"

#include "client/assets/text/LocalStringMgr.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "data/tutorials/TutorialInfoTable.h"
#include "data/tutorials/TutorialTextureTable.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(TutorialInfoPage, Component, bg, linkRect, magnet, textBoxRt, text, textBoxImage,
         optional(textBoxMask), textBoxRegulater, point, pointImage, optional(pointMask), scaleTween, cover,
         actionLinker, lineRect, positionTween, arrowImage, optional(arrowMask))

void TutorialInfoPage::ResetPage(const TutorialInfoPage& basePage) {
    basePage_ = &basePage;
    // RefreshLink moves the link only for pages without a target, so the others would keep the
    // place of the page before.
    linkRect->object()->setLocalPosition(basePage.linkRect->object()->localPosition());
    point->setActive(true);
    point->setLocalScale(Vector3::one);
    point->setLocalPosition({});
    // Needed for pages with a cover, as RefreshPoint does not size their point.
    Rect::of(*point).setSize(Rect::of(*basePage.point).size());

    SceneObject &arrow = *lineRect->object(), &baseArrow = *basePage.lineRect->object();
    lineRect->setSize(basePage.lineRect->size());
    arrow.setLocalPosition(baseArrow.localPosition());
    arrow.setLocalRotation(baseArrow.localRotation());
    arrow.setLocalScale(Vector3::one);
    positionTween->s = basePage.positionTween->s;
    positionTween->e = basePage.positionTween->e;
    positionTween->resetStartPos();
}

void TutorialInfoPage::SetData(const TutorialPageData& data) {
    _data = &data;
    RefreshPage();
}
void TutorialInfoPage::RefreshPage() {
    object()->setActive(true);
    bg->setActive(_data->useBg);
    RefreshLink();
    RefreshPoint();
    RefreshText();
    RefreshArrow();
}

// --- Its parts ---

// Shows the picture of that kind. An unknown kind leaves the present one.
static void RefreshTextures(TutorialTextureType texType, const TexturePath& customTexture, Image* image,
                            Image* mask) {
    const auto show = [=](const TexturePath& texture) {
        image->object()->setActive(texType != TutorialTextureType::None);
        // The mask is optional and may be null.
        for (Image* const each : {image, mask}) {
            if (each) GUIHelper::setSprite(each, texture);
        }
    };
    if (texType == TutorialTextureType::None) {
        show({});
    } else if (texType == TutorialTextureType::Custom) {
        // Without a picture of its own, the present one stays, shown or hidden as it was.
        if (customTexture) show(customTexture);
    } else if (const TutorialTextureData* const row = Data::TutorialTextureTable()->Get(texType)) {
        show(row->texture);
    }
}

void TutorialInfoPage::RefreshLink() {
    const TutorialMagnetInfo& info = _data->magnet;
    magnet->nameTag = info.nameTag;
    magnet->magneticIdx = info.dynamicTransformIdx;
    // Above 0 the window names the target, at 0 the tag does, and below 0 the link stands at a
    // fixed place.
    magnet->fluidTransform = info.dynamicTransformIdx > 0;
    if (info.dynamicTransformIdx < 0) {
        linkRect->object()->setLocalPosition({info.linkPosX_noMagnet, info.linkPosY_noMagnet, 0});
    }
    actionLinker->longPress = _data->pointInfo.longPress;
}

void TutorialInfoPage::RefreshPoint() {
    const TutorialPointInfo& info = _data->pointInfo;
    scaleTween->setEnabled(info.useScaleTween);
    scaleTween->s = info.scaleTween_s;
    scaleTween->e = info.scaleTween_e;
    cover->setEnabled(info.useCover);
    cover->correctionX = info.coverInfo.correctionX;
    cover->correctionY = info.coverInfo.correctionY;
    // With a cover the size comes from the target instead, once the pointer is attached.
    if (!info.useCover) Rect::of(*point).setSize({info.imageWidth, info.imageHeight});
    point->setActive(true);
    RefreshTextures(info.pointTexture, info.customPointTexture, pointImage, pointMask);
}

void TutorialInfoPage::RefreshText() {
    const TutorialTextBoxInfo& info = _data->textBoxInfo;
    // The data give only the width; the height stays.
    textBoxRt->setSize({info.textBoxWidth, textBoxRt->size().y});
    std::string words = " ";
    if (!info.localString_Category.empty() && !info.localString_Key.empty()) {
        words = LocalStringMgr::getFormat(info.localString_Category.get(), info.localString_Key.get(), {});
        if (words.empty()) {
            Logger::Error(format("로컬스트링 데이터가 비어있습니다 pageIdx:{0}", _data->pageIdx));
            words = " ";
        }
    }
    text->setText(words);
    RefreshTextures(info.textBoxTexture, info.customTextBoxTexture, textBoxImage, textBoxMask);
}

// Shows the arrow as the data want it. A mirrored one stands at the other side.
void TutorialInfoPage::RefreshArrow() {
    const TutorialArrowInfo& info = _data->arrowInfo;
    const SceneObject& base = *basePage_->lineRect->object();
    SceneObject& arrow = *lineRect->object();
    RefreshTextures(info.arrowTexture, info.customArrowTexture, arrowImage, arrowMask);
    positionTween->setEnabled(info.usePositionTween);

    // Starts from the base page and not from the present arrow, so a second refresh does not
    // mirror it back.
    Vector3 angles = base.localRotation().eulerAngles(), scale = base.localScale();
    Vector3 from = base.localPosition();
    angles.z = info.flipArrow ? -info.arrowAngle : info.arrowAngle;
    if (info.flipArrow) {
        scale.x = -scale.x;
        from.x = -from.x;
    }
    // Comes after the mirroring and overrides it: a base x of 50 becomes -50 when flipped, but 0
    // whenever the angle in the data is below 0.
    if (info.arrowAngle < 0) from.x = 0;
    arrow.setLocalRotation(Quaternion::Euler(angles));
    arrow.setLocalScale(scale);
    positionTween->resetStartPos(from);
    // Turns the way of the base tween around: from 10 to 0 becomes from -10 to 0, which runs to
    // the right.
    const float way = info.fowardRight ? -1 : 1;
    positionTween->s.x = basePage_->positionTween->s.x * way;
    positionTween->e.x = basePage_->positionTween->e.x * way;
}

// --- The place of the text ---

Routine TutorialInfoPage::DelayedRefreshTextBox() {
    // The pointer waits for the same frame in DelayedAttachMagnet.
    co_await nextFrame();
    RefreshTextBox();
}

Vector2 TutorialInfoPage::awayFromPoint() const {
    const TutorialTextBoxInfo& info = _data->textBoxInfo;
    const Vector2 side(static_cast<float>(TutorialInfoTable::GetHorizontalDirection(info.horizontalPos)),
                       static_cast<float>(TutorialInfoTable::GetVerticalDirection(info.verticalPos)));
    // Outside, the edges touch: a point of 100 and a box of 60 are (100 + 60) / 2 = 80 apart.
    // Inside, the box lies against the inner edge, at (100 - 60) / 2 = 20. A side of 0 adds
    // nothing on its axis.
    const float outside = info.insidePoint ? -1 : 1;
    return (Rect::of(*point).size() + textBoxRt->size() * outside) * side * 0.5f;
}

void TutorialInfoPage::RefreshTextBox() {
    const TutorialTextBoxInfo& info = _data->textBoxInfo;
    // The width has to be set before awayFromPoint measures the box, and the clamping comes last,
    // as it needs the final place.
    textBoxRt->setSize({info.textBoxWidth, textBoxRt->size().y});
    textBoxRt->object()->setLocalPosition(awayFromPoint() + Vector2(info.textBoxPosX, info.textBoxPosY));
    textBoxRegulater->ClampInsideScreen();
}

} // namespace game
