#pragma once

#include "client/hud/tutorials/TutorialElement.h"

namespace game {

// A tutorial that a template lays out: each page is an object, with magnets that move to what it points at
// and a TutorialActionLinker where the player has to tap. Steps and moving targets are counted as they come.
class TutorialInfoElement : public TutorialElement {
public:
    std::vector<Ref<SceneObject>> infoList; // the pages

    // Shows it, or hides it when it is not of that type. True when it is.
    bool SetShow(SceneObject* parentObj, TutorialMainWindow& mainWindow, TutorialInfoType checkType);
    void refreshShowPage() override;
    void changeParentObj(SceneObject* newParentObj); // goes on over another window

    // For authors: puts it into TutorialInfoTable and its files, as data.
    void ConvertToData() const;
    COMPONENT

protected:
    void processStep() override;
    void pointNow() override;

private:
    struct Pointed {
        TutorialInfoMagnet* magnet;
        Rect* target;
    };
    std::vector<Pointed> findTargets() const;
    void refreshSub_PageUpdate();
    Routine DelayedPageUpdate();
    Routine DelayedAttachMagnet(Ref<Rect> target, Ref<TutorialInfoMagnet> magnet);
    void AttachMagnet(const Rect& target, const TutorialInfoMagnet& magnet) const;

    Ref<SceneObject> curPageObj;
};

} // namespace game
