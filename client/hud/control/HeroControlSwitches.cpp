// What the player switches on and off beside the stick: what the hero does by himself, his vehicle, war and
// peace, his two sets of skills.
#include <algorithm>

#include "battle/skills/SkillManager.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/view/BattleHooks.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/hud/control/HarvestWidget.h"
#include "client/hud/control/HeroControlWidget.h"
#include "client/hud/control/areas/AutoBattleWindow.h"
#include "client/hud/control/areas/AutoCollectWindow.h"
#include "client/inventory/feeding/AutoFeedingWidget.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/loot/AutoFeedManager.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/WindowManager.h"
#include "core/time/GameTime.h"
#include "data/field/FieldData.h"
#include "data/states/MonsterStateType.h"
#include "messages/battle/FighterModes.h"
#include "state/companions/MountStrength.h"

namespace game {

// --- What the hero does by himself ---

void HeroControlWidget::OnAutoActionStateChanged(Action action) {
    // The tabs follow the controller's notice, so they stay right whoever changed the action. The
    // toggles below read selected() as the present state, and begin() calls this once by hand for
    // an action that was already running.
    autoBattle->setSelected(action == Action::Battle);
    if (autoCollect) autoCollect->setSelected(action == Action::Collect);
    // Collecting ends the feeding too, since it belongs to auto battle alone: each action but
    // Battle takes the second way.
    action == Action::Battle ? UpdateAutoFeed() : stopAutoChores();
}

// UpdateAutoFeed comes last, because it shows or hides the feeding widget by the setting that the
// feeder holds after the stop.
void HeroControlWidget::stopAutoChores() {
    if (AutoFeedManager* const feeder = AutoFeedManager::Instance) feeder->StopAutoFeed();
    HeroController::autoBattleOver();
    UpdateAutoFeed();
}

// With neither a pet nor a vehicle chosen nothing is started, but the widget is still brought in
// line with the feeder.
void HeroControlWidget::applyAutoFeed(const AutoFeedSetting& setting) {
    AutoFeedManager* const feeder = AutoFeedManager::Instance;
    if (feeder && (setting.petId || setting.vehicleId)) feeder->StartAutoFeed(setting);
    UpdateAutoFeed();
}
void HeroControlWidget::UpdateAutoFeed() {
    const AutoFeedManager* const feeder = AutoFeedManager::Instance;
    const bool feeds = feeder && feeder->GetSetting();
    // The body reads the feeder and its setting without a test of its own, so it relies on
    // setActive giving true only when `feeds` is true.
    if (EngineHelper::setActive(autoFeed, feeds)) autoFeed->Set(*feeder->GetSetting());
}

// A press of the auto battle tab ends in one of three ways: a message where the field forbids it,
// a direct toggle where no window is wanted or the tab is on, or a window whose confirmation does
// the rest.
void HeroControlWidget::confirmAutoBattle() {
    const Monster* const hero = monster_;
    if (!heroController_ || !hero) return;
    // This happens at each press, before it is known what follows. Closing the window without
    // confirming therefore leaves neither the old areas nor the old feeding in force.
    heroController_->ClearAutoBattleMonsterSpawns();
    stopAutoChores();
    const FieldData& field = worldProxy_->fieldData();
    if (!field.IsAutoAttackEnabled()) return Toast::ShowMsg(Toast::Key("autobattle.disabled"));
    if (!field.shouldShowAutoBattleWindow() || autoBattle->selected()) {
        heroController_->ApplyAutoBattleMonsterSpawns({}, false);
        return toggleAutoBattle();
    }
    auto* const window = WindowManager::open<AutoBattleWindow>();
    if (!window) return;
    // The player may confirm much later. By then the widget can be gone, or clear() can have taken
    // its controller, so both are tested first.
    const auto confirmed = [self = Ref(this)](const AreaWindow::Points& chosen,
                                              const AutoFeedSetting& feeding, bool near) {
        if (!self || !self->heroController_) return;
        PelandroMgr::EventCheck(PelandroMgr::AddEventType::CK_ActiveAuto);
        QuestManager::instance().DeactivateQuest();
        self->applyAutoFeed(feeding);
        // The areas are handed over before the switch goes on, so that auto battle starts with
        // them in place.
        self->heroController_->ApplyAutoBattleMonsterSpawns(chosen, near);
        // He may be back at his place by now, and fight again by himself.
        if (!self->autoBattle->selected()) self->toggleAutoBattle();
    };
    window->Set(CurrentBattle::getFieldId(), hero->getPos(), confirmed, false);
}

void HeroControlWidget::toggleAutoBattle() {
    if (!heroController_) return;
    const bool on = !autoBattle->selected();
    QuestManager::instance().DeactivateQuest(); // it would take over again, perhaps by auto battle
    if (on) heroController_->stopOperateAction();
    ApplyAutoBattle(on);
}

// Confirms the window for the player if it is still open after a second. If he has closed or
// confirmed it by then, or if none was opened, nothing happens.
static Routine confirmSuggestion() {
    co_await seconds(1);
    auto* const window = WindowManager::get<AutoBattleWindow>(false);
    if (window && window->isActive()) window->OnConfirm();
}
// Takes the same way as a press of the tab, but does not wait for the player: what the window
// proposes is confirmed by itself. While auto battle is on it does nothing, as a press would
// switch it off.
void HeroControlWidget::startAutoBattle() {
    if (autoBattle->selected()) return;
    confirmAutoBattle();
    startForLife(confirmSuggestion());
}

// A call for the state that the tab already shows does nothing. Otherwise heroController_ must be
// set, which the callers test. The tab is not touched here; OnAutoActionStateChanged does that.
void HeroControlWidget::ApplyAutoBattle(bool on) {
    if (autoBattle->selected() == on) return;
    heroController_->Behave(nullptr);
    const TeamInfo* const team = Session::getTeamInfo();
    // Without team info the hero may use his skills, as if the option were on.
    heroController_->setAutoAction(on ? Action::Battle : Action::None, !team || team->options.autoSkill);
    refreshSkillBtns();
}

// Closes the window after a change of fields. Its list belongs to the last one, and is made anew when it is
// opened again.
static void reset(AreaWindow* window) {
    if (!window) return;
    // The mark is set on a closed window too, as that one also keeps its list until it is opened
    // again.
    window->shouldBeReset = true;
    if (window->isActive()) window->Close();
}

// clear() and onHeroDied() call this while heroController_ is still set; after that the chosen
// areas could no longer be cleared.
void HeroControlWidget::resetAutoBattle() {
    reset(WindowManager::get<AutoBattleWindow>(false));
    if (heroController_) heroController_->ClearAutoBattleMonsterSpawns();
    stopAutoChores();
}

void HeroControlWidget::confirmAutoCollect() {
    if (!heroController_ || !autoCollect) return;
    if (autoCollect->selected()) return toggleAutoCollect();
    auto* const window = WindowManager::open<AutoCollectWindow>();
    if (!window) return;
    const auto confirmed = [self = Ref(this)](const AreaWindow::Points& chosen) {
        if (!self || !self->heroController_) return;
        QuestManager::instance().DeactivateQuest();
        // The filter has to be there before collecting starts, since resetAutoCollect leaves one
        // that refuses each target.
        self->filterAutoCollect(chosen);
        self->toggleAutoCollect();
    };
    window->Set(CurrentBattle::getFieldId(), confirmed, false);
}

void HeroControlWidget::toggleAutoCollect() {
    if (autoCollect) ApplyAutoCollect(!autoCollect->selected());
}
void HeroControlWidget::ApplyAutoCollect(bool on) {
    if (!heroController_ || !autoCollect || autoCollect->selected() == on) return;
    heroController_->Behave(nullptr);
    heroController_->setAutoAction(on ? Action::Collect : Action::None);
    refreshSkillBtns();
}

void HeroControlWidget::filterAutoCollect(const HeroController::MonsterSpawns& chosen) {
    constexpr float reach = 20;
    if (!heroController_) return;
    // The list is captured by value, because the filter is kept by the controller after this call.
    // With an area at x = 100, a target at x = 115 is 15 away and passes, while one at x = 120 is
    // exactly 20 away and does not. An empty list lets nothing pass.
    heroController_->filterAutoCollect([chosen](const ClientProxy& target) {
        // Only a LobbyNpc has a resource to compare; other targets pass by distance alone.
        const auto* const npc = dynamic_cast<const LobbyNpc*>(&target);
        return std::ranges::any_of(chosen, [&](const auto& area) {
            return Vector3::Distance(area->pos, target.getPos()) < reach &&
                   (!npc || npc->npcPoint->resourceId == area->resourceId);
        });
    });
}

void HeroControlWidget::resetAutoCollect() {
    reset(WindowManager::get<AutoCollectWindow>(false));
    if (heroController_) heroController_->filterAutoCollect([](const ClientProxy&) { return false; });
}

// --- His vehicle ---

void HeroControlWidget::toggleVehicle() {
    const TeamInfo* const team = Session::getTeamInfo();
    if (!team) return;
    const Monster* const hero = monster_;
    const auto refuse = [](const char* why) { Toast::ShowMsg(Toast::Key(why)); };
    // Getting off comes before the checks below, so that neither work nor war can keep him in the
    // saddle.
    if (vehicle->selected()) return rideVehicle(false);
    if (harvest->object()->activeSelf()) return refuse("not_harvest_mode_only");
    // Without a hero this is true, and rideVehicle then returns without doing anything.
    const bool mayRide = !hero || BattleHooks::ridesAtWar || hero->checkState(MonsterStateType::Peace);
    if (!mayRide) return refuse("peace_mode_only");
    const auto mount = team->findVehicle(team->team.selectedVehicleId);
    if (mount && !MountStrength::mayBeRidden(*mount)) return Toast::ShowMsg(hint("vehicle.tired"));
    if (mount) return rideVehicle(true);
    refuse(team->hasVehicle() ? "equipvehicle" : "novehicle");
}

void HeroControlWidget::rideVehicle(bool on) {
    const Monster* const hero = monster_;
    if (!hero || !heroController_ || hero->IsDead() || !hero->canMove()) return;
    heroController_->rideVehicle(on);
    // The tab takes what the hero reports and not `on`, so it stays right when the ride did not
    // come about.
    vehicle->setSelected(hero->isRiding());
}

// --- War and peace ---

void HeroControlWidget::OnPKMode() {
    const Monster* const hero = monster_;
    if (!hero) return;
    NetMsg::SetPKState request;
    request.pkState = !tabPK->selected();
    // Only switching off is bound to the peace state; switching on is asked of the server at any
    // time.
    if (!request.pkState && !hero->checkState(MonsterStateType::Peace))
        return Toast::ShowMsg(Toast::Key("pkmode.offinpeace"));
    NetMsgExtension::Request(request); // the switch follows what the server says
    if (!request.pkState) return;
    PelandroMgr::EventCheck(PelandroMgr::AddEventType::PKJoin);
    if (IBattleUI::instance) IBattleUI::instance->showTargets();
}

// --- His skills ---

static bool isSkillSetEmpty() {
    // Both ends count, so six slots are looked at if their values follow one another, and a single
    // filled one is enough for false.
    for (auto slot = static_cast<int32_t>(ShortcutSlotIdx::SkillSlot_1_0);
         slot <= static_cast<int32_t>(ShortcutSlotIdx::SkillSlot_1_5); ++slot) {
        const ShortcutSlotIdx place = ShortcutSlotDataMgr::GetSlotDataIndex(ShortcutSlotIdx{slot});
        if (ShortcutSlotDataMgr::getDataUnit(place)) return false;
    }
    return true;
}

void HeroControlWidget::toggleChangeSkillPreset() {
    if (GameTime::GetGameTick() < skillPresetChangeCooltimeEndTime_)
        return Toast::ShowMsg(Toast::Key("waitskillchangecooltime"));
    // The wait starts when the change is reported back, not at the press. If it comes at tick 1000
    // and the wait is 200 ticks, presses are refused up to tick 1199 and pass from 1200 on.
    ShortcutSlotDataMgr::ChangeSkillPreset([self = Ref(this)] {
        if (!self) return;
        self->skillPresetChangeCooltimeEndTime_ =
            GameTime::GetGameTick() +
            GameTime::SecondToTicks(static_cast<int64_t>(SkillManager::skillPresetChangeCoolTime));
        // The buttons get their new skills first; the effect then plays on what they now hold.
        self->refresh();
        for (const auto& button : self->heroSkillBtns) button->PlayEffectSkillEquip();
        if (isSkillSetEmpty()) Toast::ShowMsg(hint("skillset.empty"));
    });
}

} // namespace game
