#pragma once

#include "client/hud/tutorials/TutorialInfoElement.h"
#include "client/hud/tutorials/TutorialInfoElementWithData.h"
#include "client/ui/windows/WidgetWindow.h"

namespace game {

// All tutorials are shown here. It covers the screen: a tap anywhere turns the page, unless the player has to
// tap what it points at. Skipping it counts as passing it.
class TutorialMainWindow : public WidgetWindow {
public:
    Ref<SceneObject> clickboard_Normal, clickboard_Overlay;
    Ref<SceneObject> obj_Normal, obj_Overlay; // the two layers
    Ref<SceneObject> skipButton;
    std::vector<Ref<TutorialInfoElement>> elementList; // those that are laid out here
    Ref<TutorialInfoElementWithData> dataElement, dataElementOverlay;

    void OnShow(SceneObject* parentObj, TutorialInfoType eType);
    void StartTutorialWithData(const TutorialInfoData& data);
    void OnClick_Next();
    void CloseTutorialWindow(); // it was passed
    void giveUp();              // it cannot go on, and may come again

    uint32_t getParentId() const { return curParentObj ? curParentObj->id : 0; }
    bool isCurTutorial(TutorialInfoType checkType) const;
    void changeParentObj(SceneObject* newParentObj); // one that is data stays where it is

    // For authors: what draws the data, none while something else is shown.
    TutorialInfoElementWithData* curDataElement() const;

    bool closeOthers() const override { return false; }
    void onCreate() override;
    void onFrame() override {}
    COMPONENT

private:
    TutorialInfoElement* curViewElement() const;

    Ref<TutorialElement> current_;
    Ref<SceneObject> curParentObj;
};

} // namespace game
