/*
 * Folds and unfolds a row of buttons and restores the saved state at the start. onStart first
 * sorts out the buttons the player cannot have; SetButtons then touches only the rest, so
 * unfolding never brings those back.
 */
#include "client/hud/menu/SocialMenuTab.h"

#include "client/app/storage/ClientSaveData.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(SocialMenuItem, Component, btnType)
AUTHORED(SocialMenuTab, Component, btnBackground, horizontalLayoutGroup, optional(buttonMenu), tabMenu)

bool SocialMenuItem::CheckButton() const {
    // The lock is asked for ScreenShot alone; other types pass.
    return btnType != SocialBtnType::ScreenShot ||
           !ContentLocks::get().isLock(ContentLockType::ScreenShot, false);
}

void SocialMenuTab::onCreate() {
    GUIHelper::AddButtonHandler(buttonMenu, [this] { OnClickButtonMenu(); });
}

void SocialMenuTab::onStart() {
    constexpr float margin = 13, buttonWidth = 40;
    const auto all = object()->allInTree<SocialMenuItem>(true);
    const float each = horizontalLayoutGroup->spacing + buttonWidth;
    // With a spacing of 5 and three items this gives 13 + 3 * 45 = 148.
    btnBackground->setSize({margin + each * static_cast<float>(all.size()), btnBackground->size().y});
    for (SocialMenuItem* const item : all) {
        // This must run before the first SetButtons, since a folded button would look like one
        // switched off in the scene.
        if (item->CheckButton() && item->object()->activeSelf()) {
            buttons_.emplace_back(item);
        } else {
            item->object()->setActive(false);
        }
    }
    const bool opened = ClientSaveData::SocialMenuTabOpened.get();
    tabMenu->setSelected(opened);
    // The state has just been read, so it is not saved again.
    SetButtons(opened, false);
}

void SocialMenuTab::SetButtons(bool active, bool save) {
    for (SocialMenuItem* const each : buttons_) each->object()->setActive(active);
    if (save) ClientSaveData::SocialMenuTabOpened.set(active);
}

} // namespace game
