/*
 * Fills the two windows that show the fighters before a match, one for a duel and one for a
 * showdown. Each reads its battle param in DoInvalidate and passes what it finds to its widgets,
 * with a team id of 0 where nobody is known. The showdown window also compares the number of
 * combatants in the world on each frame and invalidates itself when that number changes.
 */
#include "client/modes/competitions/VersusWindows.h"

#include "battle/params/ArenaBattleParam.h"
#include "battle/params/ShowDownSingleBattleParam.h"
#include "client/battle/view/WorldProxy.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/ModelViewer.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "records/competition/ArenaOpponentInfo.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(ArenaVSWidget, Component, modelViewer, avatar)
AUTHORED(ArenaVSWindow, WidgetWindow, vs_me, vs_other)
AUTHORED(ShowDownSingleVSWidget, Component, avatar)
AUTHORED(ShowDownSingleVSWindow, WidgetWindow, slots)

// Keeps the window open until the match begins.
static void stayOpen(WidgetWindow& window) {
    window.destroyOnClear = true;
    window.showCloseBtn = false;
}

ArenaVSWindow::ArenaVSWindow() {
    stayOpen(*this);
}
ShowDownSingleVSWindow::ShowDownSingleVSWindow() {
    stayOpen(*this);
}

// --- A duel ---

void ArenaVSWidget::Set(uint64_t teamId, const MonsterInfo* monster) {
    // Null hides this whole side, and the model and avatar behind it keep what they last had.
    object()->setActive(monster);
    if (!monster) return;
    modelViewer->LoadCharacter(*monster, "idle");
    avatar->SetFighter(teamId);
}

void ArenaVSWindow::DoInvalidate() {
    const auto param = getParam<std::shared_ptr<ArenaBattleParam>>();
    for (const bool isMe : {true, false}) {
        // Both passes ask with the player's own team id, and only isMe picks the side. Without a
        // param or an info, that side gets id 0 and no monster.
        const auto info = param ? param->getInfo(Session::teamId(), isMe) : nullptr;
        const auto monster = info ? param->getMonster(Session::teamId(), isMe) : nullptr;
        (isMe ? vs_me : vs_other)->Set(info ? info->teamId : 0, monster.get());
    }
}

// --- A showdown ---

void ShowDownSingleVSWindow::DoInvalidate() {
    const auto param = getParam<std::shared_ptr<ShowDownSingleBattleParam>>();
    if (!param) return slots->Clear();
    slots->SetData<ShowDownSingleVSWidget>(
        param->members, [](const auto& member, ShowDownSingleVSWidget& slot) {
            // An entry can be null or lack its showdown part. It still takes a slot, drawn with id
            // 0.
            const bool isKnown = member && member->showdown;
            slot.avatar->SetFighter(isKnown ? member->showdown->teamId : 0);
        });
}

// Draws the list anew when a player arrives, as more is known of him then.
void ShowDownSingleVSWindow::onFrame() {
    const WorldProxy* const world = WorldProxy::instance();
    const std::size_t there = world ? world->combatants().size() : 0;
    // The new count is stored while the old one is compared, so going from 2 to 3 invalidates once
    // and the next frame finds 3 and 3. A player who leaves counts as a change too.
    if (std::exchange(shown_, there) != there) Invalidate();
    WidgetWindow::onFrame();
}

} // namespace game
