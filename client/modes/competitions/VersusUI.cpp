/*
 * Holds the interfaces of duels and showdowns, which share one switch: setPlaying(false) opens the
 * window of the kind through openVsWindow, and setPlaying(true) closes it and shows the playing
 * part. init of the base starts in the waiting state, and whoever drives the battle makes the
 * switch. Each kind takes its data from the battle's parameters, cast to its own type, so a battle
 * of another kind yields null and the counts fall back to 0.
 */
#include "client/modes/competitions/VersusUI.h"

#include "battle/params/ArenaBattleParam.h"
#include "battle/params/ShowDownSingleBattleParam.h"
#include "battle/params/ShowDownSingleBountyBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "client/battle/scenes/LeaveQuestion.h"
#include "client/hud/MainMenuWindow.h"
#include "client/modes/competitions/KillNotices.h"
#include "client/modes/competitions/VersusWindows.h"
#include "client/modes/watching/ObserverManager.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/WindowManager.h"
#include "core/time/GameTime.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(VersusUI, DungeonUI, readyDuration, playing)
AUTHORED(ArenaUI, VersusUI, timer)
AUTHORED(ShowDownUI, VersusUI, remainPlayer, stormNotify, killPopUp)
AUTHORED(ShowDownSingleUI, ShowDownUI)
AUTHORED(ShowDownSingleBountyUI, ShowDownUI)

void VersusUI::init(BattleSimulation& simulation) {
    DungeonUI::init(simulation);
    // This already calls the openVsWindow of the derived class, which reads simul(), so the base
    // init has to come first.
    setPlaying(false);
}

void VersusUI::setPlaying(bool v) {
    playing->setActive(v);
    if (!v) {
        // A kind that does not override openVsWindow stores null here, and vsWindowOpened() then
        // stays false.
        vsWindow_ = openVsWindow();
        return;
    }
    if (vsWindow_) vsWindow_->Close();
    // A question about leaving that is still open belongs to the waiting time, so it goes when
    // play begins.
    LeaveQuestion::close();
    if (ObserverManager::Instance && ObserverManager::Instance->IsObserver)
        ObserverManager::Instance->ShowObserverWindow(true);
}

bool VersusUI::vsWindowOpened() const {
    return vsWindow_ && vsWindow_->isOpened();
}

void VersusUI::offerToLeave() {
    // A second question is not put on top of an open message. VersusBattleSceneParam has reset its
    // waiting time by then, so a skipped offer comes again only after the next full wait.
    if (MessageWindow::isMessageWindowActive()) return;
    askToLeave({}, "confirm_exit_notbegun");
}

std::function<void()> VersusUI::wayBack(BattleType type, bool isCustomMatch) {
    if (!isCustomMatch) return entrance(type);
    return [] { leadTo({.window = "CompetitionWindow", .alone = true}); };
}

// --- The parameters of its battle, null for those of another kind ---

template <class Param>
static std::shared_ptr<Param> paramOf(const BattleSimulation* simulation) {
    // The result shares ownership with the simulation, so a window that keeps it also keeps the
    // parameters alive.
    return simulation ? std::dynamic_pointer_cast<Param>(simulation->param) : nullptr;
}

// --- Arena ---

WidgetWindow* ArenaUI::openVsWindow() {
    return WindowManager::open<ArenaVSWindow>(true, paramOf<ArenaBattleParam>(simul()));
}
void ArenaUI::onFrame() {
    showTimeLeft(*timer, GameTime::secToTicks(duration));
}

// --- Showdown ---

void ShowDownUI::init(BattleSimulation& simulation) {
    VersusUI::init(simulation);
    // Hidden after the base init and shown again by ShowStorm; nothing in this class hides it
    // later.
    stormNotify->setActive(false);
}
void ShowDownUI::onFrame() {
    // The count is asked for on each frame, so no message is needed when a team drops out.
    if (simul()) GUIHelper::setFormat(remainPlayer, remainTeamCount());
}
void ShowDownUI::ShowKill(uint64_t killer, uint64_t target) {
    killPopUp->Show(killer, target);
}
void ShowDownUI::askToLeave(bool isCustomMatch) {
    // The base must be named, because this askToLeave(bool) hides the overload that takes an
    // action and a text.
    DungeonUI::askToLeave(wayBack(BattleType::ShowDown_Single, isCustomMatch), "confirm_exit_showdownsingle");
}

WidgetWindow* ShowDownSingleUI::openVsWindow() {
    return WindowManager::open<ShowDownSingleVSWindow>(true, paramOf<ShowDownSingleBattleParam>(simul()));
}
void ShowDownSingleUI::OnExit() {
    const auto param = paramOf<ShowDownSingleBattleParam>(simul());
    // Without parameters of this kind the match counts as not custom, and the way back leads to
    // the normal entrance.
    askToLeave(param && param->isCompetitionMode());
}
int32_t ShowDownSingleUI::remainTeamCount() const {
    const auto param = paramOf<ShowDownSingleBattleParam>(simul());
    return param ? param->GetRemainTeamCount() : 0;
}

// The main menu does without some of its parts.
void ShowDownSingleBountyUI::onEnable() {
    // This and onDisable form a pair: what is switched off here comes back when the interface
    // goes. The menu is looked up each time, as it may be absent.
    if (MainMenuWindow* const menu = WindowManager::get<MainMenuWindow>(false))
        menu->ActiveUI_ShowdownSingleBounty(false);
}
void ShowDownSingleBountyUI::onDisable() {
    if (MainMenuWindow* const menu = WindowManager::get<MainMenuWindow>(false))
        menu->ActiveUI_ShowdownSingleBounty(true);
}
int32_t ShowDownSingleBountyUI::remainTeamCount() const {
    const auto param = paramOf<ShowDownSingleBountyBattleParam>(simul());
    return param ? param->GetRemainTeamCount() : 0;
}

} // namespace game
