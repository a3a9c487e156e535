#include "client/hud/MainUI.h"

#include <initializer_list>
#include <utility>

#include "client/app/options/OptionWindow.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/battle/control/CombatantHudPool.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/control/work/HarvestWidget.h"
#include "client/battle/view/WorldProxy.h"
#include "client/hud/shortcuts/ShortcutSlotDataMgr.h"
#include "client/hud/states/CombatantStateHudWidget.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/messages/PopupWindow.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/WindowManager.h"
#include "client/widgets/popups/WarpFieldPopUp.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Canvas.h"
#include "messages/battle/Deaths.h"

namespace game {

AUTHORED(MainUI, Component, hudTexts, popups, loot, dieHelp, Btn_Revive)

// --- Its life ---

void MainUI::onCreate() {
    if (instance && instance != this) { // there is only one
        object()->setActive(false);
        return object()->destroy();
    }
    instance = this;
    IBattleUI::instance = this;
    GUIHelper::AddButtonHandler(Btn_Revive, [this] {
        showDieHelp(false);
        NetMsgExtension::Request(NetMsg::Revive());
    });
    showDieHelp(false);
}

// The next character begins anew.
void MainUI::onDestroy() {
    if (instance != this) return;
    HeroController::ClearBehaviour();
    QuestManager::instance().clear();
    chatWindow.Release();
    if (windows_) windows_->object()->destroy();
}

void MainUI::setFieldData(const FieldData& fieldData) {
    if (!WindowManager::instance()) {
        windows_ = Templates::make<WindowManager>("Ui/WindowManager", nullptr);
        windows_->object()->keepAcrossScenes();
        openMainMenu();
        if (CombatantHudPool::Instance) CombatantHudPool::Instance->Reserve();
    }
    if (MainMenuWindow* const menu = mainMenuWindow()) menu->init(fieldData);
}

void MainUI::clear() {
    clearing_ = true;
    WindowManager::DestroyWindowsOnClear();
    clearWorld();
    dialog()->ClearAndStop();
    popups->quest.Close();
    clearing_ = false;
}

void MainUI::onFrame() {
    if (!Session::getTeamInfo()) return;
    if (heroController_) heroController_->Tick();
    showPopups();
    if (lootTime_ > 0 && (lootTime_ -= FrameLoop::deltaTime()) <= 0) loot->setText("");
}

// --- Windows ---

SceneObject* MainUI::windowRoot() {
    const WindowManager* const windows = WindowManager::instance();
    return windows ? windows->root->object() : nullptr;
}
SceneObject* MainUI::overlayRoot() {
    const WindowManager* const windows = WindowManager::instance();
    return windows ? windows->overlayRoot->object() : nullptr;
}

void MainUI::enableUICamera(bool enable) {
    for (Canvas* const each : object()->allInTree<Canvas>(true)) each->setEnabled(enable);
    const WindowManager* const windows = WindowManager::instance();
    if (windows) windows->object()->get<Canvas>()->setEnabled(enable);
}

MainMenuWindow* MainUI::mainMenuWindow() const {
    return WindowManager::get<MainMenuWindow>(false);
}
bool MainUI::isMainWndOpened() const {
    const MainMenuWindow* const menu = mainMenuWindow();
    return menu && menu->isOpened();
}
// Only the fields have it.
void MainUI::openMainMenu() {
    if (WorldProxy::instance() || windows_) WindowManager::open<MainMenuWindow>(true);
}

static void showOverlay(WidgetWindow* window) {
    if (window) window->Show(true);
}
void MainUI::showOptionWindow() {
    showOverlay(WindowManager::getOverlay<OptionWindow>(true));
}

// The first of these windows that is shown, by the names of their classes.
static WidgetWindow* findShown(WidgetWindow& root, std::initializer_list<std::string_view> classes) {
    for (const std::string_view each : classes) {
        for (const auto& window : root.windows()) {
            if (window->isActive() && window->type().name == each) return window;
        }
    }
    return nullptr;
}

bool MainUI::OnBackButton() {
    const WindowManager* const windows = WindowManager::instance();
    if (!windows) return true;
    if (TutorialMgr::isShowTutorial()) {
        Toast::ShowMsg(Toast::Key("tutorialinfo.notclose"));
    } else if (Scenes::find<PopupWindow>()) {
        WindowManager::closeTop();
    } else if (dialog()->isPlaying()) {
        dialog()->Stop(true, false);
    } else if (popups->quest.isActive()) {
        popups->quest.Close();
        QuestManager::instance().DeactivateQuest();
    } else if (showingQueue_) {
        showingQueue_->hide(*this);
    } else if (auto* const overlay = findShown(
                   *windows->overlayRoot,
                   {"OtherChrInfoWindow", "OptionWindow", "TargetSelectOptionWindow", "ExitConfirmWindow"})) {
        overlay->Close();
    } else if (auto* const town = findShown(*windows->root, {"ReturnToTownWindow"})) {
        town->Close();
    } else if (modal()->isModalActive()) {
        modal()->Close();
    } else if (auto* const purchase = findShown(*windows->root, {"PurchaseInfoWindow"})) {
        purchase->Close();
    } else {
        CloseBtn::DoClick();
    }
    return true;
}

// --- Popups, one after the other ---

std::shared_ptr<IPopupQueue> MainUI::enqueue(std::shared_ptr<IPopupQueue> entry) {
    popupQueue_.push_back(entry);
    return entry;
}

void MainUI::clearPopupQueue() {
    popupQueue_.clear();
    if (const auto shown = std::exchange(showingQueue_, nullptr)) shown->hide(*this);
}

bool MainUI::isIdle() {
    return !dialog()->isPlaying() && !popups->quest.isActive() && !showingQueue_ && popupQueue_.empty() &&
           isMainWndOpened();
}

// One that fails is over: those behind it still come.
void MainUI::showPopups() {
    if (const auto shown = showingQueue_) {
        bool isOver = true;
        FrameLoop::guarded("popup", [&] { isOver = shown->isCompleted(*this); });
        if (isOver && showingQueue_ == shown) showingQueue_ = nullptr;
    }
    if (showingQueue_ || popupQueue_.empty()) return;
    const auto next = popupQueue_.front();
    bool isShown = false, failed = true;
    FrameLoop::guarded("popup", [&] {
        isShown = next->show(*this);
        failed = false;
    });
    const bool isStillNext = !popupQueue_.empty() && popupQueue_.front() == next; // it may clear the queue
    if (!isStillNext || !(isShown || failed)) return;
    popupQueue_.pop_front();
    if (isShown) showingQueue_ = next;
}

// --- The battle ---

HeroControlWidget* MainUI::heroControlWidget() const {
    const MainMenuWindow* const menu = mainMenuWindow();
    return menu ? menu->heroControlWidget.get() : nullptr;
}
MainTargetHud* MainUI::mainTargetHud() const {
    const MainMenuWindow* const menu = mainMenuWindow();
    return menu ? menu->mainTargetHud.get() : nullptr;
}
BossTargetHud* MainUI::bossTargetHud() const {
    const MainMenuWindow* const menu = mainMenuWindow();
    return menu ? menu->bossTargetHud.get() : nullptr;
}
SceneObject* MainUI::hudRoot() {
    const MainMenuWindow* const menu = mainMenuWindow();
    return menu ? menu->hudRoot.get() : nullptr;
}
SceneObject* MainUI::chatBaloonRoot() {
    const MainMenuWindow* const menu = mainMenuWindow();
    return menu ? menu->chatBaloonRoot.get() : nullptr;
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
    heroControlWidget()->init(monster, *worldProxy_, *skillUseHandler_, *heroController_);
}

void MainUI::setMainTarget(Monster* target) {
    if (!mainTargetHud()) return;
    mainTargetHud()->Set(target, worldProxy_ ? &worldProxy_->simul() : nullptr,
                         target && bossTargetHud()->target() == target);
}
void MainUI::refreshHero() {
    if (heroControlWidget()) heroControlWidget()->refresh();
}
void MainUI::invalidateHero() {
    if (heroControlWidget()) heroControlWidget()->stateHud->invalidate();
}

void MainUI::clearWorld() {
    if (mainMenuWindow()) {
        setMainTarget(nullptr);
        bossTargetHud()->Set(nullptr);
        heroControlWidget()->clear();
    }
    heroController_ = nullptr;
    skillUseHandler_ = nullptr;
    showDieHelp(false);
}

bool MainUI::holdsHero() const {
    const auto* const options = WindowManager::getOverlay<OptionWindow>(false);
    return popups->warpFieldPopUp.isActive() || (options && options->isActive());
}

WarpFieldPopUp* MainUI::warpFieldPopUp() {
    return popups->warpFieldPopUp.get();
}

// --- His work ---

void MainUI::showHarvest(float seconds, const std::string& message) {
    heroControlWidget()->harvest->show(seconds, message);
}
void MainUI::endHarvest(Entity*, bool finished) {
    heroControlWidget()->harvest->hide(finished, false);
    findNextWork();
}
void MainUI::showHarvestResult(bool success, const RewardInfo* reward) {
    heroControlWidget()->harvest->SetItem(reward);
    heroControlWidget()->harvest->hide(true, success);
    findNextWork();
}
void MainUI::finishedQuest() {
    if (heroControlWidget()) heroControlWidget()->harvest->FinishedQuest();
}
void MainUI::findNextWork() {
    if (heroController_) heroController_->CancelTaskFindNextTarget();
}

void MainUI::setHUD(bool active) {
    if (!mainMenuWindow()) return;
    hudRoot()->setActive(active);
    heroControlWidget()->object()->setActive(active);
    heroControlWidget()->joystick->object()->setActive(active); // below all that stands over units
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
