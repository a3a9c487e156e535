// What the authors of tutorials use beside the game: to turn pages, to change them on the screen and to read
// them back as data.
#include "client/hud/tutorials/TutorialAuthoring.h"

#include <algorithm>

#include "client/hud/tutorials/TutorialInfoElementWithData.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "core/text/Format.h"

namespace game {

using namespace TutorialAuthoring;

// --- Turning pages ---

bool TutorialInfoElementWithData::GoFirst() {
    // showPagePos runs one ahead: it names the page that refreshShowPage is to show next, and once
    // that is done the shown page is showPagePos - 1.
    showPagePos = 0;
    waitAction = false;
    refreshShowPage();
    return showPagePos < 0;
}

bool TutorialInfoElementWithData::GoBack(int32_t count) {
    waitAction = false;
    // The extra 1 makes up for that lead. With page 4 shown, showPagePos is 5 and a count of 1
    // gives 5 - 2 = 3; if page 3 is disabled, the loop goes on to 2. It stops at page 0, disabled
    // or not.
    showPagePos -= count + 1;
    while (showPagePos >= 1 && _data->pages[showPagePos].disabled) --showPagePos;
    showPagePos = std::max(showPagePos, 0);
    refreshShowPage();
    return showPagePos < 0;
}

std::string TutorialInfoElementWithData::GetPageInfo() const {
    const int32_t shown = showPagePos - 1;
    return format("{0} ({1}/{2})", GetEnabledPageInfo(shown), shown, _data->pages.size() - 1);
}
// Both numbers leave out disabled pages and count from 0. With 8 pages, of which 1 and 3 are
// disabled, page 4 gives 4 - 2 = 2 and 6 - 1 = 5, so GetPageInfo reads "2/5 (4/7)".
std::string TutorialInfoElementWithData::GetEnabledPageInfo(int32_t showPageIdx) const {
    const auto& pages = _data->pages;
    const auto isOff = &TutorialPageData::disabled;
    const auto before =
        pages.begin() + std::clamp<int32_t>(showPageIdx, 0, static_cast<int32_t>(pages.size()));
    return format("{0}/{1}", showPageIdx - std::ranges::count(pages.begin(), before, true, isOff),
                  std::ranges::count(pages, false, isOff) - 1);
}

// --- Reading them back ---

TutorialInfoData TutorialInfoElementWithData::GetEditedData() const {
    TutorialInfoData edited = *_data;
    const int32_t shown = showPagePos - 1;
    // The page on the screen is read back, while the others keep their stored data. With no page
    // shown, the copy is returned unchanged.
    if (shown >= 0 && curPage) edited.pages[shown] = curPage->GetEditedPageData();
    return edited;
}

TutorialPageData TutorialInfoPage::GetEditedPageData() const {
    // Starts from a copy, so that fields not read back below keep their values.
    TutorialPageData page = *_data;
    page.useBg = bg->activeSelf();
    page.magnet.nameTag = magnet->nameTag;
    if (page.magnet.dynamicTransformIdx == -1) {
        const Vector3 place = linkRect->object()->localPosition();
        page.magnet.linkPosX_noMagnet = place.x;
        page.magnet.linkPosY_noMagnet = place.y;
    }
    // The offset is stored relative to awayFromPoint: a box at 130 where that gives 100 is stored
    // as 30.
    const Vector2 offset = Vector2(textBoxRt->object()->localPosition()) - awayFromPoint();
    page.textBoxInfo.textBoxWidth = textBoxRt->size().x;
    page.textBoxInfo.textBoxPosX = withTwoPlaces(offset.x);
    page.textBoxInfo.textBoxPosY = withTwoPlaces(offset.y);

    TutorialPointInfo& pointer = page.pointInfo;
    pointer.useCover = cover->enabled();
    pointer.coverInfo.correctionX = cover->correctionX;
    pointer.coverInfo.correctionY = cover->correctionY;
    pointer.useScaleTween = scaleTween->enabled();
    pointer.scaleTween_s = scaleTween->s;
    pointer.scaleTween_e = scaleTween->e;
    if (!pointer.useCover) {
        pointer.imageWidth = Rect::of(*point).size().x;
        pointer.imageHeight = Rect::of(*point).size().y;
    }

    TutorialArrowInfo& arrow = page.arrowInfo;
    const SceneObject& line = *lineRect->object();
    arrow.usePositionTween = positionTween->enabled();
    // A tween whose x goes from 0 to 20 counts as forward right; equal ends do not.
    arrow.fowardRight = positionTween->s.x < positionTween->e.x;
    arrow.flipArrow = line.localScale().x < 0;
    const float angle = signedAngle(line.localRotation().eulerAngles().z);
    // On a mirrored line the sign is reversed: a signed angle of -30 is stored as 30.
    arrow.arrowAngle = withTwoPlaces(arrow.flipArrow ? -angle : angle);
    return page;
}

// --- Following changes ---

Routine TutorialInfoPage::RefreshPageAuto() {
    // The loop goes on while DevMode is off, so turning it on takes effect within about half a
    // second.
    while (true) {
        if (TutorialMgr::DevMode && _data && basePage_) {
            // A tween that was switched off midway may have left another scale.
            if (!_data->pointInfo.useScaleTween) point->setLocalScale(Vector3::one);
            // Put back before RefreshPage, so that a round starts from the base page's values and
            // not from what the last round left.
            positionTween->s = basePage_->positionTween->s;
            positionTween->e = basePage_->positionTween->e;
            RefreshPage();
            start(DelayedRefreshTextBox());
        }
        co_await seconds(0.5f);
    }
}

} // namespace game
