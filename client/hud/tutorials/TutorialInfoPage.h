#pragma once

#include "client/hud/tutorials/TutorialActionLinker.h"
#include "client/hud/tutorials/TutorialInfoMagnet.h"
#include "client/hud/tutorials/TutorialInfoPositionRegulater.h"
#include "client/ui/motion/PositionTween.h"
#include "client/ui/motion/ScaleTween.h"
#include "data/tutorials/TutorialPageData.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

// Shows a page of a tutorial. Its magnet moves to what the page points at, with pointer, text and arrow below
// it; the text stays within the page.
class TutorialInfoPage : public Component {
public:
    Ref<SceneObject> bg; // dims the screen
    Ref<Rect> linkRect;
    Ref<TutorialInfoMagnet> magnet;
    Ref<Rect> textBoxRt;
    Ref<Label> text;
    Ref<Image> textBoxImage, textBoxMask;
    Ref<TutorialInfoPositionRegulater> textBoxRegulater;
    Ref<SceneObject> point;
    Ref<Image> pointImage, pointMask;
    Ref<ScaleTween> scaleTween;
    Ref<TutorialInfoCover> cover;
    Ref<TutorialActionLinker> actionLinker;
    Ref<Rect> lineRect; // the arrow
    Ref<PositionTween> positionTween;
    Ref<Image> arrowImage, arrowMask;

    void ResetPage(const TutorialInfoPage& basePage); // to how that one is laid out
    void SetData(const TutorialPageData& data);
    void RefreshTextBox();           // puts the text beside the pointer
    Routine DelayedRefreshTextBox(); // once it is as high as its text

    // --- For authors (TutorialAuthoring.cpp) ---
    Routine RefreshPageAuto();                  // while TutorialMgr::DevMode is on, the page follows its data
    TutorialPageData GetEditedPageData() const; // as the page is on the screen
    COMPONENT

private:
    void RefreshPage();
    void RefreshLink();
    void RefreshPoint();
    void RefreshText();
    void RefreshArrow();
    // From the pointer to the text, where the data has no offset.
    Vector2 awayFromPoint() const;

    const TutorialPageData* _data = nullptr;
    Ref<const TutorialInfoPage> basePage_;
};

} // namespace game
