/*
 * Holds the interface together across battles and gives the rest of the game one place to reach
 * the hero's controls, the target bars and the popups. setFieldData makes the window manager and
 * main menu the first time and fits the menu to each field; setWorld and then setHero connect a
 * battle, and clear with clearWorld takes it apart again. That order matters, because setHero uses
 * worldProxy_ and skillUseHandler_ without checks. Parts of the battle screen belong to the main
 * menu, so their accessors give null while there is none. autoPlay_ outlives the hero controllers
 * and carries the player's choice from one to the next.
 */
#include "client/hud/MainUI.h"

#include <initializer_list>
#include <utility>

#include "battle/simulation/BattleSimulation.h"
#include "client/app/options/OptionManager.h"
#include "client/app/options/OptionWindow.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/huds/CombatantHudPool.h"
#include "client/battle/view/PetProxy.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/loading/LoadingUI.h"
#include "client/field/maps/MinimapWidget.h"
#include "client/field/maps/RegionMapWindow.h"
#include "client/field/maps/WorldMapWindow.h"
#include "client/guild/window/GuildWindow.h"
#include "client/hud/ClosedContents.h"
#include "client/hud/FieldLessons.h"
#include "client/hud/PopupQueues.h"
#include "client/hud/control/HarvestWidget.h"
#include "client/hud/guides/GameGuidePopUp.h"
#include "client/hud/menu/PkDeathWidget.h"
#include "client/hud/popups/items/GetItemPopupController.h"
#include "client/hud/popups/news/EnterFieldPopUp.h"
#include "client/hud/popups/news/RewardPopUp.h"
#include "client/hud/states/CombatantStateHudWidget.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/inventory/rewards/RewardWidgetFactory.h"
#include "client/modes/BattleMenu.h"
#include "client/modes/rooms/DungeonWaitingRoom.h"
#include "client/modes/watching/ObserverManager.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/net/shortcuts/ShortcutSlotDataSource_Preset.h"
#include "client/net/shortcuts/ShortcutSlotDataSource_TeamInfo.h"
#include "client/social/chat/ChatUIHandler.h"
#include "client/social/chat/ChatWindow.h"
#include "client/social/chat/ChatWindowMini.h"
#include "client/social/party/PartyInviteListWidget.h"
#include "client/social/party/PartyWidget.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/text/TextLinks.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/TopPanel.h"
#include "client/ui/windows/WindowManager.h"
#include "client/widgets/layout/UprightChange.h"
#include "client/widgets/points/InfoBar.h"
#include "client/widgets/popups/ContentsUnlockPresent.h"
#include "client/widgets/popups/ReadyStart.h"
#include "client/widgets/popups/WarpFieldPopUp.h"
#include "core/log/Logger.h"
#include "data/characters/ChaoTable.h"
#include "data/characters/presets/MonsterPresetTable.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Canvas.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(MainUI, Component, hudTexts, popups)

// --- Its life ---

// The first of these windows that is shown, by the names of their classes.
static WidgetWindow* findShown(WidgetWindow& root, std::initializer_list<std::string_view> classes) {
    // The names form the outer loop, so their order decides and not the order of the windows. If
    // the second and third names are both shown, the second wins, even when its window was opened
    // earlier.
    for (const std::string_view each : classes) {
        for (const auto& window : root.windows()) {
            if (window->isActive() && window->type().name == each) return window;
        }
    }
    return nullptr;
}

MainUI::MainUI() = default;
MainUI::~MainUI() = default;

// What links in texts lead to.
class MainUI::Links : public TextLinks {
public:
    // Goes through instance, so a link works on the one interface that is alive.
    void showOtherChrInfo(uint64_t teamId) override { instance->showOtherChrInfo(teamId); }
    void showOtherChrInfoByName(const std::string& name) override { instance->showOtherChrInfoByName(name); }
    void showGuildByName(const std::string& name) override {
        // open() may give no window; then the link does nothing.
        if (GuildWindow* const window = GuildWindow::open()) window->showGuildByName(name);
    }
};

void MainUI::onCreate() {
    // A second copy is hidden at once and leaves before it subscribes to anything. onDestroy makes
    // the same test, so its end does not tear down the first one.
    if (instance && instance != this) { // there is only one
        object()->setActive(false);
        return object()->destroy();
    }
    // Set before the calls below, which are handed this object or start listening on its behalf.
    instance = this;
    IBattleUI::instance = this;
    getItemPopupController.bring();
    hearNews();
    tellOfFields(*this);
    leaveClosedContents(*this);
    listen(RegionMapWindow::monsterChosen,
           [this](const std::string& id, SceneObject* linked) { showMonsterInfo(id, linked); });
    auto& options = OptionManager::options; // the small box tells its texts at once
    // A stored value of 1 means on; any other turns automatic skipping off.
    listen(options.autoStoryProgress.changed, [this](int32_t value) { dialog()->SetAutoSkip(value == 1); });
    listen(options.storySpeed.changed,
           [this](int32_t value) { dialog()->SetDlgInterval(dialog()->intervalAt(value)); });
    listen(WorldMapWindow::toggled, [this] { EngineHelper::setActive(monsterTooltip.object(), false); });
    // Numbers over units lie outside the windows, so they have to be hidden separately when a
    // window covers the battle.
    listen(WindowManager::covered, [this](bool covered) { hudTexts->setActive(!covered); });
    textLinks_ = std::make_unique<Links>();
    // Replaces how message boxes draw points, so that they come from the factory for rewards. The
    // function captures nothing and so does not depend on this object; onDestroy puts the plain
    // text version back.
    MessageWindow::addPoint = [](SceneObject& grid, const PointElem& point, int32_t pointType) {
        RewardWidgetFactory::CreatePoint(grid, point.type, point.point,
                                         RewardWidgetFactory::PointType{pointType});
    };
}

// Makes the bar with the player's points, which is hidden until a window needs it.
void MainUI::init() {
    // get() is called for its effect of making the bar; the result is not needed here.
    infoBar.get();
}

// Gives up everything that belongs to the character: the next one begins anew.
void MainUI::onDestroy() {
    if (instance != this) return;
    MessageWindow::addPoint = MessageWindow::addPointText;
    textLinks_ = nullptr;
    HeroController::ClearBehaviour();
    QuestManager::instance().clear();
    // The manager was kept across scenes, so a change of scene does not remove it and it has to be
    // destroyed by hand.
    if (windows_) windows_->object()->destroy();
    CloseBtn::Show(); // he may have left in a cut scene
}

void MainUI::setFieldData(const FieldData& fieldData) {
    // Runs for the first field, and again after the windows were destroyed with a character. Later
    // fields find the manager and just go through the steps below.
    if (!WindowManager::instance()) {
        windows_ = Templates::make<WindowManager>("Ui/WindowManager", nullptr);
        windows_->object()->keepAcrossScenes();
        // windows_ has to be set before this call, because openMainMenu accepts it as proof that
        // the title screen is left, even when no world exists yet.
        openMainMenu();
        ChatWindow::load(); // it hears all that is said from now on
        if (CombatantHudPool::Instance) CombatantHudPool::Instance->Reserve();
    }
    // Also right after the menu was made, since it knows nothing of the field until init.
    if (MainMenuWindow* const menu = mainMenuWindow()) menu->init(fieldData);
    if (bossTargetHud()) bossTargetHud()->object()->setActive(false);
    closeDiePopups();
    hudTexts->setActive(true);
}

// Called between two battles. Windows that the player reads stay open, unless he travels by the world map or
// the operators want all of them closed.
void MainUI::clear() {
    // Stays true up to the last line, so an early return added in between would have to reset it.
    clearing_ = true;
    if (MainMenuWindow* const menu = mainMenuWindow()) { // later they would leave their rooms and queues
        menu->CloseBattleWindow(true);
        menu->CloseDungeonWaitingRoom(true);
    }
    // Comes after the battle window and waiting room are closed and before the world is cleared;
    // what survives here is what the test below looks at.
    WindowManager::DestroyWindowsOnClear();
    clearWorld();
    const WindowManager* const windows = WindowManager::instance();
    // Three cases lead back to the main menu: the operators' lock, an open world map, or no window
    // left on the list of open ones. A lock on KeepWindowsOnLoading means that windows are not
    // kept. Otherwise the window being read stays in front.
    if (ContentLocks::get().isLock(ContentLockType::KeepWindowsOnLoading, false) ||
        (windows && findShown(*windows->root, {"WorldMapWindow"})) || !CloseBtn::getLastActive()) {
        openMainMenu();
    }
    dialog()->ClearAndStop();
    popups->quest.Close();
    clearing_ = false;
}

// Whether nothing else is where guides are shown: the clocks of battles, what the player has to answer or has
// opened, and on an upright screen also things that he gets and emotions to choose from.
static bool hasRoomForGuide(const MainMenuWindow& menu, const GetItemPopupController* got) {
    // Without field data the test is passed; with it, only a field has room.
    if (CurrentBattle::getFieldData() && !CurrentBattle::isInField()) return false;
    // made() is used for all these parts, so that asking about room does not create any of them.
    const PartyWidget* const party = menu.party.made();
    const bool isInvited = party && party->inviteListWidget->object()->active(); // which has no time
    const bool isListed = menu.tabSocial->selected() || menu.tabUnion->selected();
    const PkDeathWidget* const deaths = menu.pkDeathWidget.made();
    if (isInvited || isListed || (deaths && deaths->detailObj->active())) return false;
    const ChatWindowMini* const chat = menu.chatMini.made();
    // A wide screen has room at this point. On an upright one, a shown item or an open choice in
    // the chat is enough to refuse.
    return !isScreenUpright() || !((got && got->isShown()) || (chat && chat->isChoosing()));
}

void MainUI::onFrame() {
    // Without team info no character is in play, and neither the hero nor the popups move.
    if (!Session::getTeamInfo()) return;
    if (heroController_) heroController_->Tick();
    showPopups();
    // Closed instead of left waiting, so that they do not turn up out of date when the main menu
    // returns.
    if (!isMainWndOpened()) { // where he is, which wave comes: nobody sees that now
        popups->enterField.Close();
        popups->battleWave.Close();
    }
    if (GameGuidePopUp* const guide = popups->gameGuide.made()) { // it comes and goes with the menu bar
        const MainMenuWindow* const menu = mainMenuWindow();
        const bool isSeen =
            menu && menu->object()->active() && hasRoomForGuide(*menu, getItemPopupController.made());
        // The parent is switched, not the guide, so the guide keeps its own state and reappears as
        // it was.
        guide->object()->parent()->setActive(isSeen);
    }
    if (QuestPopUp* const quest = popups->quest.made()) quest->UpdateAll();
    if (ContentsUnlockPresent* const news = unlockPresent.made()) // which a conversation covers
        news->isClosingDelayPlay = !dialog()->isPlaying();
}

// --- Windows ---

SceneObject* MainUI::windowRoot() {
    const WindowManager* const windows = WindowManager::instance();
    return windows ? windows->root->object() : nullptr;
}

void MainUI::enableUICamera(bool enable) {
    // The window manager was made without a parent and is not found in this tree, so its canvas is
    // switched separately below.
    for (Canvas* const each : object()->allInTree<Canvas>(true)) each->setEnabled(enable);
    const WindowManager* const windows = WindowManager::instance();
    if (windows) windows->object()->get<Canvas>()->setEnabled(enable);
}

void MainUI::enableBloomToUICamera(bool enable) {
    const WindowManager* const windows = WindowManager::instance();
    if (windows && windows->uiCameraBg) windows->uiCameraBg->effects.bloom = enable;
}

static void showAll(bool show, SceneObject& numbers) {
    if (const WindowManager* const windows = WindowManager::instance()) {
        // Before the first field there is no manager, and just the numbers are switched.
        windows->object()->setActive(show);
        if (windows->uiCameraBg) windows->uiCameraBg->setEnabled(show);
        show ? CloseBtn::Show() : CloseBtn::Hide();
    }
    numbers.setActive(show);
}
void MainUI::showUI() {
    showAll(true, *hudTexts);
}
void MainUI::hideUI() {
    showAll(false, *hudTexts);
}

MainMenuWindow* MainUI::mainMenuWindow() const {
    return WindowManager::get<MainMenuWindow>(false);
}
bool MainUI::isMainWndOpened() const {
    const MainMenuWindow* const menu = mainMenuWindow();
    return menu && menu->isOpened();
}
// Opens the main menu, but only in a field: the title screen has none.
void MainUI::openMainMenu() {
    // Either one is enough: windows_ covers the first call from setFieldData, which may come
    // before the world.
    if (WorldProxy::instance() || windows_) WindowManager::open<MainMenuWindow>(true);
}

void MainUI::hideMainMenu() {
    // Show(false) also forces an open battle window shut.
    if (MainMenuWindow* const menu = mainMenuWindow()) menu->Show(false);
}

static bool isSeen(const IPopupQueue* entry) {
    // A queue for one popup can exist while its popup is not in sight, so it is asked. Queues of
    // other types count as seen as soon as they are there, and null does not.
    const auto* const popUp = dynamic_cast<const OnePopUpQueue*>(entry);
    return popUp ? popUp->isSeen() : entry != nullptr;
}
static void goBack(WidgetWindow& window) {
    // An inner panel is closed first; the window itself goes at the next press, once no panel is
    // left.
    if (!InnerPanel::closeLast(*window.object())) window.Close();
}
// The tests run from what lies on top to what lies below, and one press acts on the first that
// matches. Moving a branch changes which layer reacts when several are open. The result is true
// throughout, so the key counts as handled even where nothing happens.
bool MainUI::OnBackButton() {
    const WindowManager* const windows = WindowManager::instance();
    if (!windows) return true;
    if (TutorialMgr::isShowTutorial()) {
        Toast::ShowMsg(Toast::Key("tutorialinfo.notclose"));
    } else if (Scenes::find<PopupWindow>()) {
        // Tested before the loading screen, so a popup that appears during loading can still be
        // closed.
        WindowManager::closeTop();
    } else if (Scenes::find<LoadingUI>()) {
        return true; // it covers whatever the key would open or close
    } else if (dialog()->isPlaying()) {
        dialog()->Stop(true, false);
    } else if (popups->quest.isActive()) {
        // Closing the quest popup with this key also puts the quest aside, unlike the plain
        // Close() in clear().
        popups->quest.Close();
        QuestManager::instance().DeactivateQuest();
    } else if (isSeen(showingQueue_.get())) {
        showingQueue_->hide(*this);
    } else if (ChatWindow::isFullOpened()) {
        ChatWindow::Hide();
    } else if (TopPanel* const above = TopPanel::shown();
               above && above->object()->parent() == windows->overlayRoot->object()) {
        above->goBack();
    } else if (auto* const overlay =
                   findShown(*windows->overlayRoot,
                             {"OtherChrInfoWindow", "NpcInfoWindow", "MonsterInfoWindow", "InviteWindow",
                              "OptionWindow", "TargetSelectOptionWindow", "ExitConfirmWindow"})) {
        goBack(*overlay);
    } else if (auto* const town = findShown(*windows->root, {"ReturnToTownWindow"})) {
        goBack(*town);
    } else if (modal()->isModalActive()) {
        modal()->Close();
    } else if (TopPanel* const panel = TopPanel::shown()) {
        panel->goBack();
    } else if (playerLocation.isActive()) { // it lies over windows
        playerLocation.Close();
    } else if (MainMenuWindow* const menu = mainMenuWindow();
               menu && !CloseBtn::windowList().empty() && CloseBtn::windowList().back() == menu) {
        // Taken when the menu is last on the list, with no other window opened after it. Then the
        // menu decides what one step back means; otherwise the last window gets the click on its
        // close button.
        menu->Close(); // the panels beside the battle have buttons of their own
    } else {
        CloseBtn::DoClick();
    }
    return true;
}

// --- The battle ---

bool MainUI::isFighting() const {
    return heroControlWidget() && heroControlWidget()->isFighting();
}

// A part of the main menu; none without one.
template <class Part>
static Part* partOf(const MainMenuWindow* menu, Ref<Part> MainMenuWindow::*part) {
    // Null comes back both for a missing menu and for a part that is not set, so callers can make
    // do with one test.
    return menu ? (menu->*part).get() : nullptr;
}
HeroControlWidget* MainUI::heroControlWidget() const {
    return partOf(mainMenuWindow(), &MainMenuWindow::heroControlWidget);
}
MainTargetHud* MainUI::mainTargetHud() const {
    return partOf(mainMenuWindow(), &MainMenuWindow::mainTargetHud);
}
BossTargetHud* MainUI::bossTargetHud() const {
    return partOf(mainMenuWindow(), &MainMenuWindow::bossTargetHud);
}
SceneObject* MainUI::hudRoot() {
    return partOf(mainMenuWindow(), &MainMenuWindow::hudRoot);
}
SceneObject* MainUI::chatBaloonRoot() {
    return partOf(mainMenuWindow(), &MainMenuWindow::chatBaloonRoot);
}
SceneObject* MainUI::dungeonUIRoot() {
    return partOf(mainMenuWindow(), &MainMenuWindow::dungeonUIPivot);
}
SceneObject* MainUI::underQuestList() {
    return partOf(mainMenuWindow(), &MainMenuWindow::underQuestList);
}
ReadyStart* MainUI::readyStart() {
    return popups->readyStart.get();
}
void MainUI::releaseStick() {
    if (heroControlWidget()) heroControlWidget()->joystick->Cancel();
}

void MainUI::setWorld(WorldProxy& worldProxy, BattleSimulation& simulation, bool) {
    // The world is not owned here, just pointed to. The skill handler belongs to one simulation
    // and is therefore made anew for each battle.
    worldProxy_ = &worldProxy;
    skillUseHandler_ = std::make_unique<SkillUseHandler>(simulation);
    auto* balloons = object()->get<ChatUIHandler>();
    // The handler for balloons is added the first time and afterwards reused with the new world,
    // so repeated battles do not pile up components.
    if (!balloons) balloons = object()->add<ChatUIHandler>();
    balloons->init(worldProxy);
}

// Gives the player the quick slots of the ready-made character that he plays, or else his own.
void MainUI::InitShortcut(const Monster& monster) {
    const PresetInfo* const preset = monster.getInfo()->presetInfo.get();
    // A missing preset, an empty id, an id without a row and a row without usePresetShortcut all
    // lead to the player's own slots.
    const MonsterPresetData* const data =
        preset && !preset->presetId.empty() ? Data::MonsterPresetTable()->Get(preset->presetId) : nullptr;
    if (data && data->usePresetShortcut) {
        ShortcutSlotDataMgr::init(ShortcutSlotDataSource_Preset::of(*data, worldProxy_->simul().id()));
    } else {
        const auto own = Session::GetShortcutSlotDataSourceTeamInfo();
        // Read again when another source was in use, as after playing a ready-made character. If
        // his own slots are already the source, they stay as they are.
        if (own && own != ShortcutSlotDataMgr::source()) own->read();
        ShortcutSlotDataMgr::init(own);
    }
}

// Sets how many players the hero has killed. Only the server counts them: his card and windows here show the
// count that belongs to his grade.
static void followCrimes(const MonsterInfo& hero) {
    const ChaoData* const step = Data::LoadedTable<ChaoTable>().Get(static_cast<int32_t>(hero.chaoGrade));
    TeamInfo* const team = Session::getTeamInfo();
    // A grade without a row in the table counts as 0.
    if (team) team->team.killedPlayerCount = step ? step->killCount : 0;
}

void MainUI::setHero(Monster& monster) {
    followCrimes(*monster.getInfo());
    // This runs for a new hero and also again for the one already controlled. The second case
    // keeps the controller and the quick slots, and so whatever the player was doing.
    const bool isNew = !heroController_ || !heroController_->controls(monster);
    if (isNew) InitShortcut(monster);
    const FieldData& field = worldProxy_->fieldData();
    if (field.shouldShowEnterField() && isMainWndOpened()) popups->enterField->Show(field.id);
    // A living hero needs no popups about his death, whether he is new or has come back to life.
    if (!monster.IsDead()) closeDiePopups();
    if (!heroControlWidget()) {
        Logger::Error("heroControlWidget is null");
    } else {
        if (isNew) {
            // Saves autoPlay_ from the old controller before the next line builds the new one with
            // it. Left out, the player's latest choice would be lost at this point.
            endControl();
            heroController_ =
                std::make_unique<HeroController>(monster, *worldProxy_, *skillUseHandler_, autoPlay_);
            showAutoMove(); // he may be on a way through several fields
        }
        QuestManager::instance().init(monster, *worldProxy_, *heroController_);
        heroControlWidget()->init(monster, *worldProxy_, *skillUseHandler_, *heroController_);
    }
    if (mainMenuWindow()) mainMenuWindow()->minimap->OnEnterHero(true);
    // Has to be read before setHUD(true), which turns the controls on. For the same hero, dead and
    // with controls hidden, they are hidden again; a new hero gets them in any case, unless the
    // player is a spectator.
    const bool hadControls = heroControlWidget() && heroControlWidget()->object()->activeSelf();
    setHUD(true);
    if (!isNew && monster.IsDead()) showControls(hadControls); // who has fallen and watches has none
    WindowManager::Invalidate();
    if (field.isField()) DungeonWaitingRoom::comeBack();
}

// What the player has chosen for auto play goes on with the next hero.
void MainUI::endControl() {
    if (!heroController_) return;
    // The choice is copied out before the controller that holds it is destroyed.
    autoPlay_ = heroController_->autoPlay();
    heroController_ = nullptr;
}

void MainUI::setMainTarget(Monster* target) {
    if (!mainTargetHud()) return;
    // The last argument is true when the target already stands in the bar for bosses. Without a
    // target that bar is not asked, and without a world the simulation is null.
    mainTargetHud()->Set(target, worldProxy_ ? &worldProxy_->simul() : nullptr,
                         target && bossTargetHud()->target() == target);
}
TargetSelectWidget* MainUI::showTargets() {
    return mainMenuWindow() ? mainMenuWindow()->showTargets() : nullptr;
}
void MainUI::refreshHero() {
    if (heroControlWidget()) heroControlWidget()->refresh();
    refreshPoints();
}
void MainUI::refreshPoints() {
    InfoBar::Refresh();
}
void MainUI::invalidateHero() {
    if (heroControlWidget()) heroControlWidget()->stateHud->invalidate();
}

void MainUI::clearWorld() {
    if (heroController_) autoPlay_ = heroController_->autoPlay(); // before the widget forgets it
    if (mainMenuWindow()) {
        setMainTarget(nullptr);
        mainTargetHud()->Set(nullptr); // an NPC may stand here again in the next battle
        bossTargetHud()->Set(nullptr);
        mainMenuWindow()->minimap->Clear();
        heroControlWidget()->clear();
        // What a mode of battle has put there belongs to that battle; left standing, it would show
        // in the next one.
        for (SceneObject* const each : dungeonUIRoot()->children()) each->destroy();
    }
    // The controller was built with a reference to the skill handler, so it goes first. The
    // control widget got references to both and was cleared above, before either disappears.
    heroController_ = nullptr;
    skillUseHandler_ = nullptr;
    closeDiePopups();
    setHUD(true); // a result has hidden both
    hudTexts->setActive(true);
}

bool MainUI::holdsHero() const {
    // The false keeps this question from creating the options window.
    const auto* const options = WindowManager::getOverlay<OptionWindow>(false);
    const WindowManager* const windows = WindowManager::instance();
    // These two stand among the ordinary windows, while the options are an overlay; hence the
    // separate search.
    if (windows && findShown(*windows->root, {"ItemStrengthenWindow", "ItemStrengthenResultEff"}))
        return true;
    return TutorialMgr::isShowTutorial() || popups->warpFieldPopUp.isActive() ||
           (options && options->isActive());
}

WarpFieldPopUp* MainUI::warpFieldPopUp() {
    return popups->warpFieldPopUp.get();
}

// --- His work ---

void MainUI::showHarvest(float seconds, const std::string& message) {
    heroControlWidget()->harvest->show(seconds, message);
}
void MainUI::endHarvest(Entity*, bool finished) {
    // The second value of hide tells of success, which this way of ending does not report, even
    // when the work was finished.
    if (heroControlWidget()) heroControlWidget()->harvest->hide(finished, false);
    findNextWork();
}
void MainUI::showHarvestResult(bool success, const RewardInfo* reward) {
    // The reward is handed over before hide, so that it is known when the bar closes.
    heroControlWidget()->harvest->SetItem(reward);
    heroControlWidget()->harvest->hide(true, success);
    popups->harvestResult->Show(success);
    findNextWork();
}
void MainUI::findNextWork() {
    if (heroController_) heroController_->CancelTaskFindNextTarget();
}

void MainUI::setHUD(bool active) {
    if (!mainMenuWindow()) return;
    hudRoot()->setActive(active);
    chatBaloonRoot()->setActive(active);
    // Goes through showControls instead of switching the controls here, so that the exception for
    // spectators holds as well.
    showControls(active);
}
void MainUI::showControls(bool show) {
    if (!heroControlWidget()) return;
    // A spectator has no hero to steer, so a request to show the controls is turned into hiding
    // them.
    if (ObserverManager::Instance && ObserverManager::Instance->IsObserver) show = false;
    heroControlWidget()->object()->setActive(show);
    // The joystick is switched on its own, because it stands apart from the other controls.
    heroControlWidget()->joystick->object()->setActive(show); // below all that stands over units
}
void MainUI::onBattleEnd(bool isField, bool isFieldDungeon) {
    if (heroControlWidget()) heroControlWidget()->onBattleEnd();
    // In a field or a field dungeon the hero plays on, so names and controls stay. Elsewhere they
    // are gone until clearWorld or setHero shows them again.
    if (!isField && !isFieldDungeon) setHUD(false);
}

bool MainUI::refreshPetTeamName() {
    const Monster* const hero = CurrentBattle::hero();
    PetProxy* const view = worldProxy_ ? worldProxy_->heroPet() : nullptr;
    // False tells the caller that there was no hero or no pet in view and nothing was renamed.
    if (!hero || !view || !view->monster()) return false;
    MonsterInfo& pet = *view->monster()->getInfo();
    // The owner's name is stored before the view is told, so that it finds the new one when it
    // updates.
    pet.teamName = hero->teamName();
    view->onNameChanged(std::string(pet.petName.get())); // its own, or none
    return true;
}

void MainUI::openBattle(BattleType type, const std::string& fieldId) {
    BattleMenu::Open(type, fieldId);
}

} // namespace game
