#pragma once

#include <functional>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace game {

// On a panel that opens within a window. The back key closes it before the window, the one that was opened
// last first:
//
//     InnerPanel::on(*list, [this] { closeList(); }); // once; it counts while the list is shown
class InnerPanel : public Component {
public:
    static void on(SceneObject& panel, std::function<void()> close);
    static void on(Component* panel, std::function<void()> close) { on(*panel->object(), std::move(close)); }

    // False when none is open within the window.
    static bool closeLast(const SceneObject& window);
    static void closeAll(const SceneObject& window);

    void onEnable() override;
    void onDisable() override;
    COMPONENT

private:
    std::function<void()> close_;
    inline static std::vector<InnerPanel*> shown_;
};

} // namespace game
