#pragma once

#include <deque>

#include "client/news/IngamePushManager.h"
#include "client/ui/lists/SmartGrid.h"
#include "core/assets/AssetPath.h"
#include "engine/ui/Button.h"

namespace game {

// The notices about the player's character. A new one pops up as a banner, all are in a list that he opens.
class IngamePushWidget : public Component {
public:
    using PushData = IngamePushManager::PushData;

    Ref<SceneObject> pushListPanel; // the list; a click beside it closes it
    Ref<Button> btn_removeAll;
    Ref<SmartGrid> grid;
    Ref<Rect> resizablePanel; // as high as the notices, up to the list's own height
    Ref<SceneObject> eff;     // while the list is open

    static TexturePath getIcon(PushType type); // none for some
    bool isOpen() const { return pushListPanel->activeSelf(); }
    void Show(); // a toast tells when there is nothing
    void Hide();

    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    static bool popsUp(); // the banner is shown
    void onPushed(const PushData& data);
    void popUp(const PushData& data);
    void onClickItem(const std::string& id, bool justClose);
    void refresh(); // while it is open
    void DoInvalidate();
    void calcPanel();
    Routine startRemoveAllAction();

    std::deque<PushData> queue_; // that will pop up
    Running clearing_;           // while all of the list fade
};

} // namespace game
