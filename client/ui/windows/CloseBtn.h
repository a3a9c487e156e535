#pragma once

#include <vector>

#include "client/ui/windows/WidgetWindow.h"
#include "engine/ui/Label.h"

namespace game {

// The close button that all windows of a scene share, and the stack of open windows behind it. It closes them
// from the top, as the back key does.
//
// A window that fills the screen hides those below it; when it closes they are shown again, down to the next
// one that fills the screen.
class CloseBtn : public WidgetBase {
public:
    Ref<Label> titleText;
    Ref<SceneObject> line;

    static CloseBtn* instance(); // none where the scene has none

    // In the order in which they were opened. One that is opened again keeps its place.
    static const std::vector<Ref<WidgetWindow>>& windowList();
    static const std::vector<Ref<WidgetWindow>>& getWindowList() { return windowList(); }
    static bool isInOpenedList(const WidgetWindow* window);
    // The topmost one that is not hidden.
    static WidgetWindow* getLastActive();

    // A window was opened or closed.
    static void OnShowWindow(WidgetWindow& window, bool show);
    // Closes the topmost window. False when there is none.
    static bool DoClick();
    static void Clear(); // closes all

    // The top window wants the button. It is seen unless the whole interface is hidden.
    static void SetShouldShow(bool show);
    static void Hide();
    static void Show();
    static void ActiveWindowTitle(bool active);

    void onStart() override;
    COMPONENT

private:
    static void refresh();
    static void uncover();

    static std::vector<Ref<WidgetWindow>> _windowList;
    inline static Ref<CloseBtn> _instance;
    inline static bool _shouldShow = false;
    inline static bool _hidden = false;
};

} // namespace game
