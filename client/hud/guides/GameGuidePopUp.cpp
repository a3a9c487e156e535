/*
 * Pages through the texts of one guide and tells GameGuideMgr when the player is done. The number
 * of pages is stored nowhere: the first page without text is the end.
 */
#include "client/hud/guides/GameGuidePopUp.h"

#include <utility>

#include "client/assets/text/LocalStringMgr.h"
#include "client/hud/guides/GameGuideMgr.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/text/TextUtil.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(GameGuidePopUp, PopUpBase, textDesc, prevPage, closeBtn)

void GameGuidePopUp::onCreate() {
    GUIHelper::AddButtonHandler(closeBtn, [this] { close(); });
    GUIHelper::AddButtonHandler(prevPage, [this] { turn(-1); });
    GUIHelper::AddButtonHandler(object(), [this] { turn(1); });
}

// Showing the same type again keeps the page the player is on. The type is set before refresh,
// since textOf builds its key from it.
void GameGuidePopUp::Show(GameGuideType type, bool repeatable) {
    if (type == curType_) return;
    curType_ = type;
    curPageNumber_ = 0;
    repeatable_ = repeatable;
    refresh();
    DoShow();
}
void GameGuidePopUp::DoClose() {
    // Without this, Show would take the same guide for one still shown and return at once.
    curType_ = GameGuideType::None;
    PopUpBase::DoClose();
}

// The player has read it.
void GameGuidePopUp::close() {
    // With the module, processClose does the hiding itself.
    if (!GameGuideMgr::Instance) return Hide();
    GameGuideMgr::Instance->processClose(curType_, repeatable_);
}

// Page 1 of InfTower has the key "inftower_1"; pages count from 0.
Text GameGuidePopUp::textOf(int32_t page) const {
    return LocalStringMgr::getString("gameguide", format("{0}_{1}", toLower(toText(curType_)), page), true);
}

// With texts for pages 0 and 1, a step forward from page 1 finds page 2 empty and closes the guide
// as read. A step back from page 0 does nothing.
void GameGuidePopUp::turn(int32_t delta) {
    const int32_t page = curPageNumber_ + delta;
    if (page < 0) return;
    if (textOf(page).empty()) return close();
    curPageNumber_ = page;
    refresh();
}

void GameGuidePopUp::refresh() {
    prevPage->object()->setActive(curPageNumber_ > 0);
    GUIHelper::setText(textDesc, textOf(curPageNumber_));
}

} // namespace game
