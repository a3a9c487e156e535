#include "client/hud/MainUI.h"

#include "client/app/options/ExitConfirmWindow.h"
#include "client/app/options/OptionWindow.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/control/work/HarvestWidget.h"
#include "client/battle/view/WorldProxy.h"
#include "client/hud/states/CombatantStateHudWidget.h"
#include "client/net/NetMsgExtension.h"
#include "client/platform/BatterySaver.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/messages/PopupWindow.h"
#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/WindowManager.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Canvas.h"
#include "messages/battle/Deaths.h"

namespace game {

AUTHORED(MainUI, Component, hud, balloons, hudTexts, heroControlWidget, mainTargetHud, bossTargetHud, loot,
         dieHelp, Btn_Revive, Btn_Option, warpField)

void MainUI::onCreate() {
    IBattleUI::instance = this;
    GUIHelper::AddButtonHandler(Btn_Revive, [this] {
        showDieHelp(false);
        NetMsgExtension::Request(NetMsg::Revive());
    });
    GUIHelper::AddButtonHandler(Btn_Option, [this] { showOptionWindow(); });
    showDieHelp(false);
    warpField->object()->setActive(false);
    bossTargetHud->object()->setActive(false);
}

// The next character begins anew.
void MainUI::onDestroy() {
    HeroController::ClearBehaviour();
    QuestManager::instance().clear();
    if (windows_) windows_->object()->destroy();
}

void MainUI::enableUICamera(bool enable) {
    object()->get<Canvas>()->setEnabled(enable);
    const WindowManager* const windows = WindowManager::instance();
    if (windows) windows->object()->get<Canvas>()->setEnabled(enable);
}

// --- Windows ---

void MainUI::setFieldData(const FieldData&) {
    if (WindowManager::instance()) return;
    windows_ = Templates::make<WindowManager>("Ui/WindowManager", nullptr);
    windows_->object()->keepAcrossScenes();
}

static void showOverlay(WidgetWindow* window) {
    if (window) window->Show(true);
}
void MainUI::showOptionWindow() {
    showOverlay(WindowManager::getOverlay<OptionWindow>(true));
}

// When nothing else is open, the player may want to leave.
bool MainUI::OnBackButton() {
    if (Scenes::find<PopupWindow>()) return false;
    WidgetWindow* const overlays[] = {WindowManager::getOverlay<OptionWindow>(false),
                                      WindowManager::getOverlay<ExitConfirmWindow>(false)};
    for (WidgetWindow* const each : overlays) {
        if (each && each->isActive()) return each->Close();
    }
    if (!CloseBtn::windowList().empty()) return false;
    if (BatterySaver::Instance) BatterySaver::Instance->resetBatterSaver();
    showOverlay(WindowManager::getOverlay<ExitConfirmWindow>(true));
    return true;
}

// --- The battle ---

void MainUI::onFrame() {
    if (heroController_) heroController_->Tick();
    if (lootTime_ > 0 && (lootTime_ -= FrameLoop::deltaTime()) <= 0) loot->setText("");
}

void MainUI::setWorld(WorldProxy& worldProxy, BattleSimulation& simulation, bool) {
    worldProxy_ = &worldProxy;
    skillUseHandler_ = std::make_unique<SkillUseHandler>(simulation);
}

void MainUI::setHero(Monster& monster) {
    if (!heroController_ || !heroController_->controls(monster)) {
        const auto last = std::move(heroController_);
        heroController_ =
            std::make_unique<HeroController>(monster, *worldProxy_, *skillUseHandler_, last.get());
    }
    QuestManager::instance().init(monster, *worldProxy_, *heroController_);
    heroControlWidget->init(monster, *worldProxy_, *skillUseHandler_, *heroController_);
}

void MainUI::setMainTarget(Monster* target) {
    mainTargetHud->Set(target, worldProxy_ ? &worldProxy_->simul() : nullptr,
                       target && bossTargetHud->target() == target);
}
void MainUI::invalidateHero() {
    heroControlWidget->stateHud->invalidate();
}

void MainUI::clearWorld() {
    setMainTarget(nullptr);
    bossTargetHud->Set(nullptr);
    heroControlWidget->clear();
    heroController_ = nullptr;
    skillUseHandler_ = nullptr;
    showDieHelp(false);
}

bool MainUI::holdsHero() const {
    const auto* const options = WindowManager::getOverlay<OptionWindow>(false);
    return warpField->isActive() || (options && options->isActive());
}

// --- His work ---

void MainUI::showHarvest(float seconds, const std::string& message) {
    heroControlWidget->harvest->show(seconds, message);
}
void MainUI::endHarvest(Entity*, bool finished) {
    heroControlWidget->harvest->hide(finished, false);
    findNextWork();
}
void MainUI::showHarvestResult(bool success, const RewardInfo* reward) {
    heroControlWidget->harvest->SetItem(reward);
    heroControlWidget->harvest->hide(true, success);
    findNextWork();
}
void MainUI::finishedQuest() {
    heroControlWidget->harvest->FinishedQuest();
}
void MainUI::findNextWork() {
    if (heroController_) heroController_->CancelTaskFindNextTarget();
}

void MainUI::setHUD(bool active) {
    hud->setActive(active);
    heroControlWidget->object()->setActive(active);
    heroControlWidget->joystick->object()->setActive(active); // below all that stands over units
}

// --- What he gets ---

constexpr float lootSeconds = 3;

void MainUI::addExp(int64_t gainExp, float) {
    if (gainExp > 0) showLoot(format("+{0} {1}", gainExp, LocalStringMgr::getString("pointnames", "exp")));
}
void MainUI::addPoint(RewardType type, int64_t amount) {
    if (amount > 0) {
        showLoot(format("+{0} {1}", amount, LocalStringMgr::getString("pointnames", toText(type))));
    };
}
// What comes in one frame stands side by side.
void MainUI::showLoot(const std::string& text) {
    loot->setText(lootTime_ == lootSeconds ? loot->text + "   " + text : text);
    lootTime_ = lootSeconds;
}

} // namespace game
