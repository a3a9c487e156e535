#pragma once

#include <map>
#include <optional>
#include <string>

#include "client/hud/tutorials/TutorialInfoMagnet.h"
#include "data/tutorials/TutorialInfoTable.h"

namespace game {

class TutorialMainWindow;

// Draws a tutorial page by page over the window that has asked for it.
class TutorialElement : public Component {
public:
    TutorialInfoType curType = TutorialInfoType::None;
    TutorialActionType actionType = TutorialActionType::Normal;
    bool isOverlay = false; // above everything else, too

    int32_t showPagePos = 0; // the next page; -1 when none is left
    bool waitAction = false; // for a tap on what the page points at: no other one turns it

    virtual void refreshShowPage() = 0; // shows the next page
    bool OnNext();                      // the same, unless it waits. True when no page is left
    void OnClick_Action();              // a tap on what it points at

    void onEnable() override;
    COMPONENT

protected:
    // Begins the tutorial, whose first page comes in the next frame.
    void begin(SceneObject* parentObj, TutorialMainWindow& mainWindow);
    virtual void processStep() = 0; // what the page teaches
    virtual void pointNow() = 0;    // at where everything is

    // What windows have marked, by its tag.
    std::map<std::string, Ref<TutorialInfoMagnet>> magnetsOfParent() const;
    // A place of another canvas on its own one, as the player sees them. None without a canvas there.
    std::optional<Vector3> placeOf(const Rect& target, Vector2 point) const;

    Ref<SceneObject> curParentObj;
    Ref<TutorialMainWindow> parentMainWindow;

private:
    Routine DelayedRefresh();
    Routine followScreen();
};

} // namespace game
