/*
 * Builds the screen around a battle, ties its buttons to windows, and keeps what is shown in step
 * with the field, the events and the open windows. onCreate makes the parts and binds the tabs and
 * buttons once; init then fits them to each field and closes what the last one left open. After
 * that, visibility is worked out afresh from the current state by DoInvalidate, showEvents and
 * OnRightTabChanged rather than tracked change by change. Close undoes one step per call, and
 * onFrame reads the keyboard and hides some buttons behind windows. fieldData_ is a plain pointer,
 * so the field given to init has to outlive its use here.
 */
#include "client/hud/MainMenuWindow.h"

#include "client/app/options/ExitConfirmWindow.h"
#include "client/app/options/OptionInfoWindow.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/scenes/BattleSceneParam.h"
#include "client/battle/scenes/DungeonUI.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/scenes/LeaveQuestion.h"
#include "client/battle/view/BattleController.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/loading/LoadingUI.h"
#include "client/field/maps/MinimapWidget.h"
#include "client/hud/MainUI.h"
#include "client/hud/menu/MenuWindow.h"
#include "client/hud/notices/NoticeEventWindow.h"
#include "client/hud/popups/items/AlertEquipItemPopup.h"
#include "client/hud/pushes/IngamePushWidget.h"
#include "client/hud/shortcuts/ShortcutItemWidget.h"
#include "client/hud/targets/TargetSelectWidget.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/modes/matches/CompetitionManager.h"
#include "client/modes/rooms/DungeonWaitingRoom.h"
#include "client/modes/watching/ObserverManager.h"
#include "client/modes/watching/ObserverWindow.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/stores/DataStore.h"
#include "client/net/stores/MailStock.h"
#include "client/news/BattleStatusTimes.h"
#include "client/news/badges/NotifierWidget.h"
#include "client/news/events/EventDataManager.h"
#include "client/platform/BatterySaver.h"
#include "client/social/panels/SocialWidget.h"
#include "client/social/panels/UnionWidget.h"
#include "client/social/party/PartyWidget.h"
#include "client/social/screenshot/ScreenShotWidget.h"
#include "client/tools/console/Console.h"
#include "client/ui/drag/DragHandler.h"
#include "client/ui/drag/TestClick.h"
#include "client/ui/windows/Attention.h"
#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Window.h"
#include "core/log/Logger.h"
#include "data/field/FieldData.h"
#include "engine/device/Input.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Canvas.h"

namespace game {

AUTHORED(MainMenuWindow, WidgetWindow, hudRoot, chatBaloonRoot, heroControlWidget, mainTargetHud,
         bossTargetHud, dungeonUIPivot, underQuestList, battleWindowPivot, btnGrid, tabMainMenu,
         tabBattleMenu, tabInventory, tabNews, tabSocial, tabUnion, Btn_Store, Btn_Push, Btn_Exit,
         Btn_ReturnToTown, LeftTopMenu, LeftTopMenuSub, Btn_StarterPack, Btn_EventAchievement,
         Btn_EventPremiumPass, Btn_SpecialOffer, Btn_BattleStatus, tab_quest, tab_targetSelect,
         targetSelectUnavailableBattleTypes, offObjUIList_observer, offObjUIList_globalmoba,
         offObjUIList_bounty, offImgUIList_observer)

// --- Its buttons ---

void MainMenuWindow::onCreate() {
    HudPartBase* const shown[] = {&minimap,       &questlist,     &targetSelect,     &party,
                                  &chatMini,      &channelWidget, &globalDropStatus, &pkDeathWidget,
                                  &Btn_tempInven, &eventButtons,  &equipItemAlerts,  &screenShotWidget,
                                  &pushWidget};
    for (HudPartBase* const each : shown) each->bring();
    // These parts lie below the hero's controls: the settings of the quick slots open over the chat, and
    // windows of battles over the others.
    for (const HudPartBase* const each :
         std::initializer_list<const HudPartBase*>{&chatMini, &eventButtons, &globalDropStatus}) {
        // The hero's index is read again on each pass, because a part that moves in front of him
        // shifts it: with him at 4, the first part takes 4 and pushes him to 5, so the next one
        // goes to 5 and still lies below.
        if (each->object()) each->object()->setIndex(heroControlWidget->object()->index());
    }
    bossTargetHud->object()->setActive(false);
    bindMenus();
    bindButtons();
}

// The button of a menu tells what waits in there, also before it was ever open.
static void tellNews(TabMenu* tab, HudPartBase& menu) {
    // A tab without a notifier, or with one of another type, ends here without asking for the
    // menu. A menu that is no WidgetWindow gets no badge either.
    auto* const badge = tab ? dynamic_cast<MenuNotifierWidget*>(tab->notifier.get()) : nullptr;
    auto* const made = badge ? menu.as<WidgetWindow>() : nullptr;
    if (!made) return;
    // The parent has to be set before Register, so that the badge is registered with the menu it
    // reports on.
    badge->childParent = made->object();
    badge->Register();
}

void MainMenuWindow::bindMenus() {
    listen(OptionInfoWindow::pictureWanted, [this] { CloseToggleMenu(); });
    tellNews(tabMainMenu, mainMenu);
    tellNews(tabBattleMenu, battleMenu);
    menuTabs_.init({tabMainMenu, tabBattleMenu});
    menuTabs_.OnTabChanged = [this](TabMenu& tab) { onTabChange(tab); };

    // These panels drop down from their buttons, which they have to know.
    socialWidget.bring();
    unionWidget.bring();
    // made() is used without a check here and in the next line; that holds because bring() has
    // just run for both panels.
    socialWidget.made()->SetSocialBtn(*tabSocial);
    unionWidget.made()->SetUnionBtn(*tabUnion);
    for (TabMenu* const each : {tabSocial.get(), tabUnion.get()}) { // an open menu would lie over them
        // The callback that the tab has at this moment is kept as drop and wrapped. Whatever
        // installs that callback must run before this loop: set later, it would replace the
        // wrapper, and a menu could stay open over the panel.
        each->callback = [this, drop = each->callback](TabMenu& tab) {
            const bool wasOpen = tab.selected();
            // With no menu open, drop runs as usual. With a menu open over a closed panel, the
            // menu closes and the panel drops down. With a menu over an open panel, just the menu
            // closes, since drop would fold the panel away as well. selected() is read first,
            // before closing the menu can change anything.
            if (!CloseToggleMenu() || !wasOpen) drop(tab); // else it is in sight again
        };
    }

    rightTabs_.init({tab_quest, tab_targetSelect});
    rightTabs_.OnTabChanged = [this](TabMenu&) { OnRightTabChanged(); };
    // Quests are the list that is chosen at the start.
    rightTabs_.setSelected(tab_quest);
}

static bool closeIfOpen(std::string_view name) {
    // The false asks for an existing window without making one, so a window that was never opened
    // counts as closed.
    WidgetWindow* const window = WindowManager::get(name, false);
    const bool wasOpen = window && window->isOpened();
    if (wasOpen) window->Close();
    return wasOpen;
}
// The button opens the window, and closes it when it is open.
static void leadsAndBack(Button* button, const Way& way) {
    // The lambda keeps a copy of way, because it runs at a click, when the reference passed in may
    // be long gone.
    leads(button, way, [way] {
        if (!closeIfOpen(way.window)) leadTo(way);
    });
}

void MainMenuWindow::bindButtons() {
    tabInventory->callback = [this](TabMenu&) {
        CloseToggleMenu();
        WindowManager::toggle<CharacterWindow>();
    };
    tabNews->callback = [this](TabMenu&) {
        NoticeEventWindow::open(NoticeEventWindow::NoticeDataType::Notice, *this);
    };
    onClick(Btn_Push, [this] {
        IngamePushWidget& pushes = *pushWidget.get();
        // A second tap just hides the list. The town window is closed on the way to showing it, so
        // the two are not opened over each other from here.
        if (pushes.isOpen()) return pushes.Hide();
        closeIfOpen("ReturnToTownWindow");
        pushes.Show();
    });
    leads(Btn_Store, {.window = "StoreWindow", .lock = ContentLockType::Store, .alone = true});
    leadsAndBack(Btn_ReturnToTown, {"ReturnToTownWindow", ContentLockType::ReturnToTown});
    leads(Btn_StarterPack, {"StarterPackMainWindow"});
    leads(Btn_EventAchievement, {.window = "EventAchievementWindow", .alone = true});
    leads(Btn_EventPremiumPass, {.window = "EventPremiumPassWindow", .alone = true});
    leads(Btn_SpecialOffer, {"SpecialOfferWindow"});
    const Way timetable{"BattleStatusTimeWindow", ContentLockType::BattleStatusTime};
    leads(Btn_BattleStatus, timetable, [timetable] {
        // Closing is tried before the count is looked at, so a timetable that has run empty while
        // open can still be closed by its button. With a count of 0 and the window closed, a click
        // does nothing.
        if (!closeIfOpen(timetable.window) && BattleStatusTimes::GetCount() > 0) leadTo(timetable);
    });
    // Asked once, while the window is made: for other players the label gets no handler at all and
    // does not catch taps.
    if (Session::IsManager()) { // three quick taps on the hero's level
        Label* const level = heroControlWidget->tmp_level;
        level->catchesPointer = true;
        // The counter sits behind a shared_ptr because it has to survive between clicks, and
        // copies of the handler must go on counting together.
        onClick(level, [taps = std::make_shared<TestClick>(3, 1)] {
            if (taps->click()) Console::Show(true);
        });
    }
    heroControlWidget->groundTapped.add([this] { CloseToggleMenu(); });
    mainTargetHud->pickedPlayerHUD = heroControlWidget->pickHUD;
    onClick(Btn_Exit, OnExit);
    onClick(minimap->clicktarget, [this] { openWorldMap(); });
    onClick(mainTargetHud->root, [this] { OnMainTargetClicked(); });
    onClick(bossTargetHud, [this] {
        // The boss is looked up at the click, not when the handler is bound, so the bar shows the
        // one it holds now, or nothing when it has none.
        const Monster* const boss = bossTargetHud->target();
        if (boss) MainUI::instance->showMonsterInfo(*boss, bossTargetHud->object());
    });
}

// --- Shown and hidden ---

// The numbers that rise from units are hidden behind another window, but go on there.
static void showNumbers(bool show) {
    // Without an interface or a root for its texts this does nothing, so it may run while either
    // is absent. Just the canvas is switched, which leaves the objects below it active.
    SceneObject* const root = IMainUI::instance ? IMainUI::instance->hudTextRoot() : nullptr;
    Canvas* const canvas = root ? root->get<Canvas>() : nullptr;
    if (canvas) canvas->setEnabled(show);
}
void MainMenuWindow::onEnable() {
    showNumbers(true);
    showEntities();
    listen(MinimapListStore::changed, [this] { showEntities(); });
    LocalStringMgr::RegisterInvalidator(minimap.get());
    listen(MailStock::onMailListChanged, [this] { Invalidate(); });
    listen(Session::pkDeathStateChanged, [this] { Invalidate(); });
    listen(EventDataManager::changed, [this] { showEvents(); });
}
void MainMenuWindow::showEvents() {
    const EventDataManager* const events = EventDataManager::Instance;
    // Without an event manager all three conditions are false and the buttons vanish. The starter
    // pack also needs a field, so it disappears in a dungeon even while the pack is on offer.
    EngineHelper::setActive(Btn_EventAchievement, events && events->isAbleEventAchievement());
    EngineHelper::setActive(Btn_EventPremiumPass, events && events->isAbleEventPreminumPass());
    const bool hasPacks = battleType() == BattleType::Field && events && events->isHasStarterPack();
    EngineHelper::setActive(Btn_StarterPack, hasPacks);
}
void MainMenuWindow::onDisable() {
    showNumbers(false);
    // made() instead of get(): closing down must not create a minimap merely to unregister it.
    LocalStringMgr::UnregisterInvalidator(minimap.made());
}

// Without a MainUI nothing changes, not even the window itself. Lists and buttons are brought up
// to date before the base class shows the window, so it does not appear with old contents. Hiding
// forces the battle window shut but leaves a waiting room alone.
void MainMenuWindow::Show(bool show) {
    if (!MainUI::instance) return Logger::Warning("MainUI is null");
    if (show) {
        object()->toFirst(); // what is open stays over it
        OnRightTabChanged();
        InvalidateMenuBtns();
    } else {
        CloseBattleWindow(true);
    }
    MainUI::instance->SetChatWindowActive(show);
    WidgetWindow::Show(show);
}

void MainMenuWindow::init(const FieldData& fieldData) {
    // Kept first, because battleType() reads it and much of what follows depends on the type of
    // battle.
    fieldData_ = &fieldData;
    initMinimap(fieldData);
    // The two buttons exclude each other: a field shows the way to town, a dungeon with canExit()
    // shows the exit, and a dungeon without it shows neither.
    EngineHelper::setActive(Btn_Exit, !fieldData.isField() && fieldData.canExit());
    EngineHelper::setActive(Btn_ReturnToTown, fieldData.isField());
    showPartsFor(fieldData.type);
    screenShotWidget->SetLock(ContentLocks::get().isLock(ContentLockType::ScreenShot, false));
    // Forced, here and for the waiting room, so that neither can refuse and reach into the next
    // field.
    CloseBattleWindow(true);
    CloseDungeonWaitingRoom(true);
    CloseToggleMenu();
    InnerPanel::closeAll(*object()); // it would lie over the hero in a battle that begins
    setChannelNumber(IMainUI::instance->ChannelNumber());
}
BattleType MainMenuWindow::battleType() const {
    return fieldData_ ? fieldData_->type : BattleType::None;
}

void MainMenuWindow::DoInvalidate() {
    const HudPartBase* const parts[] = {&globalDropStatus, &pkDeathWidget, &questlist, &socialWidget,
                                        &unionWidget};
    for (const HudPartBase* const each : parts) {
        // isActive() is asked before object(), so parts that are hidden or not made are passed
        // over.
        auto* const widget = each->isActive() ? each->object()->get<WidgetBase>() : nullptr;
        if (widget) widget->Invalidate();
    }
    heroControlWidget->Invalidate();
    mainTargetHud->RefreshTargetInfo();
    showEvents();
    const bool isAllied = !DataStore::instance().GetUnionGuildUnionIdList(DataStore::myGuildId()).empty();
    // Three things must hold: the guild belongs to a union, the battle is not between guilds, and
    // the content is not locked. A member of an allied guild thus loses the tab during GuildPvP
    // and gets it back at the first refresh afterwards.
    EngineHelper::setActive(tabUnion, isAllied && battleType() != BattleType::GuildPvP &&
                                          !ContentLocks::get().isLock(ContentLockType::GuildUnion, false));
    InvalidateMenuBtns();
    if (EquipItemAlerts* const alerts = equipItemAlerts.made()) alerts->CheckEquipItemPopup();
}

// --- What is listed at the right ---

bool MainMenuWindow::IsTargetSelectUnAvailable() const {
    // The type comes from the running battle, not from fieldData_. An empty list makes the targets
    // available everywhere.
    return std::ranges::find(targetSelectUnavailableBattleTypes, CurrentBattle::getBattleType()) !=
           targetSelectUnavailableBattleTypes.end();
}

void MainMenuWindow::OnRightTabChanged() {
    // Where targets are unavailable, the choice jumps back to the quests with a message. The code
    // below asks the tabs again instead of keeping an earlier answer, so it already shows the
    // quests in this same call.
    if (IsTargetSelectUnAvailable() && tab_targetSelect && tab_targetSelect->selected()) {
        rightTabs_.setSelected(tab_quest);
        Toast::ShowMsg(Toast::Key("targetselect_notavailable"));
    }
    // Who watches has the players of both sides there.
    const ObserverWindow* const players =
        ObserverManager::Instance ? ObserverManager::Instance->observerWindow.get() : nullptr;
    // While the observer window is active both lists are hidden, whichever tab is chosen.
    const bool hasLists = !players || !players->isActive();
    EngineHelper::setActive(questlist.object(), hasLists && tab_quest && tab_quest->selected());
    const bool hasTargets = hasLists && tab_targetSelect && tab_targetSelect->selected();
    EngineHelper::setActive(targetSelect.object(), hasTargets);
    if (PartyWidget* const panel = party.made()) { // it stands where no list is
        const bool hasFacts =
            underQuestList &&
            std::ranges::any_of(underQuestList->children(), [](auto* each) { return each->active(); });
        // Beside the list of targets the party moves to the left edge. At 206 high it covers 144
        // to 350 there, or 384 to 590 when something under underQuestList is active. Hidden
        // children do not push it down. In all other cases, also for a spectator, it stands at the
        // right.
        Rect::of(*panel->object())
            .place(!hasTargets ? "right 70 top 260 width 214 height 206"
                   : hasFacts  ? "left 16 top 384 width 214 height 206" // below those of the battle
                               : "left 16 top 144 width 214 height 206");
        panel->Invalidate();
    }
}

TargetSelectWidget* MainMenuWindow::showTargets() {
    TargetSelectWidget* const list = targetSelect.made();
    if (!list || IsTargetSelectUnAvailable()) return nullptr;
    // Goes through the group as a tap on the tab would, so that the choice and the visible list
    // change together; the list is refreshed after that.
    rightTabs_.OnTabClicked(*tab_targetSelect);
    list->Refresh();
    return list;
}

// --- The way back ---

static bool isUnfolded(const WidgetWindow* waiting) {
    // A DungeonWaitingRoom counts as unfolded while its full view is active, or if it has none;
    // other waiting windows count while they are active. Null gives false, since the cast of null
    // is null and the next line tests waiting first.
    const auto* const room = dynamic_cast<const DungeonWaitingRoom*>(waiting);
    return waiting && waiting->isActive() && (!room || !room->full || room->full->active());
}

bool MainMenuWindow::Close() {
    if (BatterySaver::Instance) BatterySaver::Instance->resetBatterSaver();
    auto* const character = WindowManager::get<CharacterWindow>(false);
    if (character && character->isActive()) {
        character->Close();
        return false;
    }
    // A folded room is not asked to close. An unfolded one may refuse, as it is not forced; then
    // the step goes on to the battle window and the menu.
    const bool leavesRoom = isUnfolded(waitingRoom_) && CloseDungeonWaitingRoom(false); // folded it stays
    // The || stops at the first that closed something, so one press takes away one layer.
    if (leavesRoom || CloseBattleWindow(true) || CloseToggleMenu()) return false;
    if (Console::IsActive()) {
        Console::Show(false);
    } else if ((Btn_Exit && Btn_Exit->running()) ||
               (ObserverManager::Instance && ObserverManager::Instance->IsObserver)) {
        OnExit();
    } else if (auto* const exit = WindowManager::getOverlay<ExitConfirmWindow>(true)) {
        exit->Show(!exit->isActive());
    }
    return false;
}

// Asks a spectator whether he wants to leave, where the battle has no interface of its own for that.
static void askWatcher() {
    if (!ObserverManager::Instance || !ObserverManager::Instance->IsObserver) return;
    // The way back is worked out when the spectator agrees, not when the question appears.
    LeaveQuestion::ask("confirm_exit_dungeon",
                       [] { FieldBattleSceneParam::GoBackToField(CompetitionManager::wayBack()); });
}

void MainMenuWindow::OnExit() {
    const BattleController* const battle = BattleController::instance();
    DungeonUI* const ui = battle && battle->sceneParam ? battle->sceneParam->getUI() : nullptr;
    // No battle, no scene parameters or no interface all end up here. Past this line a battle
    // surely exists, which is why it is used unchecked below.
    if (!ui) return askWatcher();
    if (battle->worldProxy()->fieldData().isQuestDungeon()) QuestManager::instance().DeactivateQuest();
    ui->OnExit();
}

void MainMenuWindow::OnMainTargetClicked() {
    Monster* const target = mainTargetHud->target();
    // NPCs and units are held separately by the bar, so the kind is settled first. A player is
    // looked up by uid, while a monster is handed over itself; with neither, the click has no
    // effect.
    if (!mainTargetHud->isMonsterTarget()) {
        if (mainTargetHud->targetNpc()) MainUI::instance->showNpcInfo(*mainTargetHud->targetNpc());
    } else if (target && target->isPlayer()) {
        MainUI::instance->showOtherChrInfo(target->getUid());
    } else if (target) {
        MainUI::instance->showMonsterInfo(*target, mainTargetHud->root);
    }
}

// --- Keys of a desktop ---

static void click(Component* control) {
    // A hidden button ignores its key, so the keyboard cannot open what the screen does not offer.
    // Whatever is passed in must carry a ButtonHandler.
    if (control && control->object()->active()) control->object()->get<ButtonHandler>()->onClick();
}

// Hides the buttons that come and go while a window is open that leaves the battle in sight: it would cover
// half of them.
void MainMenuWindow::onFrame() {
    // Keys come first, so that a window opened by one can already hide the buttons in this frame.
    readKeys();
    const WidgetWindow* const top = CloseBtn::getLastActive();
    const bool isFree =
        (!top || top == this) && !(battleWindow_ && battleWindow_->isActive()) && !isUnfolded(waitingRoom_);
    for (SceneObject* const each : {LeftTopMenu.get(), eventButtons.object()}) {
        // Switches the canvas and not the object, because whether the object is active is decided
        // elsewhere, as in showEvents for its buttons.
        if (Canvas* const canvas = each ? each->get<Canvas>() : nullptr) canvas->setEnabled(isFree);
    }
    WidgetWindow::onFrame();
}
void MainMenuWindow::readKeys() {
    if (MainUI::instance && MainUI::instance->dialog()->isPlaying()) return; // it lies over all that
    ShortcutItemWidget* const slots = heroControlWidget->shortcutItemWidget;
    for (int32_t i = 0; slots && slots->isActive() && i < 6; ++i) {
        // Counts on the digits following one another in Key: i = 0 gives digit1 and i = 5 gives
        // digit6.
        const Key key{static_cast<uint8_t>(static_cast<int32_t>(Key::digit1) + i)};
        if (!Attention::wentDown(key)) continue;
        // The press is used up even if the slot turns out to be empty, so nothing else acts on it
        // later.
        Input::use(key);
        ShortcutItemBtn* const slot = slots->buttonAt(i);
        if (slot && DragHandler::dragMode()) { // where a tap would empty it
            slot->use();
        } else {
            slots->UseShortcutItem(i);
        }
    }
    // Stands below the loop over the slots, so quick items still work during a tutorial while the
    // keys for windows do not.
    if (TutorialMgr::isShowTutorial()) return; // windows would open under it
    if (Attention::wentDown(Key::m)) {
        Input::use(Key::m);
        // The key is already used up at this point: a press during loading is dropped, not kept
        // for later.
        if (!Scenes::find<LoadingUI>()) openWorldMap();
    }
    const std::pair<Key, Component*> keys[] = {
        {Key::u, Btn_Store}, {Key::i, tabInventory}, {Key::o, tabBattleMenu}, {Key::p, tabMainMenu}};
    for (const auto& [key, control] : keys) {
        if (!Attention::wentDown(key)) continue;
        Input::use(key);
        if (!Scenes::find<LoadingUI>()) click(control); // else it would open under the loading screen
    }
}

} // namespace game
