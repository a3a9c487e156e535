#pragma once

#include <functional>
#include <vector>

#include "engine/ui/Button.h"

namespace game {

// Windows over windows, on a shade that keeps clicks from all below. The one on top is seen, those under it
// are parked. Each goes with the window that it belongs to:
//
//     Modal::instance()->Show(*detail->object(), object());
class Modal : public Component {
public:
    // --- Set by its template ---
    Ref<Button> bg; // closes the one on top
    Ref<SceneObject> inactivePivot, activePivot;

    static Modal* instance(); // that of the scene's windows, or none

    // The window leaves its place until it closes. Linked is what keeps it open by being shown: without one
    // it closes in the next frame.
    void Show(SceneObject& wnd, SceneObject* linked, std::function<void()> onClose = {},
              bool resetPosition = false);
    void Close(); // the one on top
    void ShowLast();
    void AllClose();
    bool isModalActive() const { return !wnds_.empty(); }
    void RemoveInvalids(); // windows that are gone; nobody is called back

    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    struct ModalWnd {
        Ref<SceneObject> wnd, parentBackup;
        bool wasAtTop; // of the scene, without a parent
        Ref<SceneObject> linked;
        std::function<void()> onClose;
    };
    static void DoClose(const ModalWnd& entry);

    std::vector<ModalWnd> wnds_; // the last one is on top
};

} // namespace game
