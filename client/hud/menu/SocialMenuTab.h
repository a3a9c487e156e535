#pragma once

#include <vector>

#include "client/ui/tabs/TabMenu.h"
#include "core/generic/Enum.h"
#include "engine/ui/Button.h"
#include "engine/ui/Rect.h"
#include "engine/ui/layout/LineGroup.h"

namespace game {

GAME_ENUM(SocialBtnType, SocialButton, ScreenShot, None)

// What a button of a SocialMenuTab is for.
class SocialMenuItem : public Component {
public:
    SocialBtnType btnType = SocialBtnType::SocialButton;

    bool CheckButton() const; // whether players may have it
    COMPONENT
};

// Folds and unfolds a row of buttons. That stays as it is until the next time.
class SocialMenuTab : public Component {
public:
    Ref<Rect> btnBackground; // as wide as all of them
    Ref<HorizontalGroup> horizontalLayoutGroup;
    Ref<Button> buttonMenu; // folds them; may be absent
    Ref<TabMenu> tabMenu;

    void SetButtons(bool active, bool save);
    // Unfolds them when the tab is not selected, else folds them.
    void SetButtons(bool save) { SetButtons(!tabMenu->selected(), save); }
    void OnClickButtonMenu() { SetButtons(true); }

    void onCreate() override;
    void onStart() override;
    COMPONENT

private:
    std::vector<Ref<SocialMenuItem>> buttons_; // that the player has
};

} // namespace game
