#include "client/modes/competitions/VersusWindows.h"

#include "battle/params/ArenaBattleParam.h"
#include "battle/params/ShowDownSingleBattleParam.h"
#include "client/battle/view/WorldProxy.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/ModelViewer.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(ArenaVSWidget, Component, modelViewer, tmp_name, tmp_level)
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

void ArenaVSWidget::Set(const MonsterInfo* monster) {
    object()->setActive(monster);
    if (!monster) return;
    modelViewer->LoadCharacter(*monster, "idle");
    tmp_name->setText(monster->teamName);
    GUIHelper::setFormat(tmp_level, monster->level);
}

void ArenaVSWindow::DoInvalidate() {
    const auto param = getParam<std::shared_ptr<ArenaBattleParam>>();
    const uint64_t me = Session::teamId();
    vs_me->Set(param ? param->getMonster(me, true).get() : nullptr);
    vs_other->Set(param ? param->getMonster(me, false).get() : nullptr);
}

// --- A showdown ---

void ShowDownSingleVSWindow::DoInvalidate() {
    const auto param = getParam<std::shared_ptr<ShowDownSingleBattleParam>>();
    if (!param) return slots->Clear();
    slots->SetData<ShowDownSingleVSWidget>(
        param->members, [](const auto& member, ShowDownSingleVSWidget& slot) {
            const bool isKnown = member && member->showdown;
            slot.avatar->SetFighter(isKnown ? member->showdown->teamId : 0);
        });
}

// Draws the list anew when a player arrives, as more is known of him then.
void ShowDownSingleVSWindow::onFrame() {
    const WorldProxy* const world = WorldProxy::instance();
    const std::size_t there = world ? world->combatants().size() : 0;
    if (std::exchange(shown_, there) != there) Invalidate();
    WidgetWindow::onFrame();
}

} // namespace game
