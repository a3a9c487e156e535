#pragma once

#include <array>
#include <deque>
#include <memory>

#include "client/battle/control/HeroController.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/hud/HudPart.h"
#include "client/hud/MainMenuWindow.h"
#include "client/hud/PopUps.h"
#include "client/hud/dialogs/Dialog.h"
#include "client/hud/quests/QuestPopUp.h"
#include "client/ui/windows/DelayedUILoader.h"
#include "client/ui/windows/IMainUI.h"
#include "client/ui/windows/Modal.h"
#include "client/widgets/popups/IPopupQueue.h"
#include "data/tutorials/TutorialInfoType.h"
#include "engine/loop/FrameOrder.h"

namespace game {

class CastleBattleResultPopUp;
class ContentsUnlockPresent;
class GetItemPopupController;
class GlobalFieldResultPopUp;
class IGetItemInfo;
class InfoBar;
class IngamePushItem;
class ItemSelectWidget;
class ItemTooltip;
class MonsterToolTip;
class PlayerLocationWidget;
class RegionMapWindow;
class TextLinks;
class WindowManager;
namespace NetMsg {
class GlobalField_BossKilledNotify;
}
struct GetItemInfo;

// The root of the interface while a character is in the game. It outlives the battles, whose hero it steers,
// and has all windows, popups and conversations. Windows are found by their class, as everywhere:
//
//     WindowManager::open<GuildWindow>(true);     // over the main menu
//     MainUI::instance->modal()->Show(*window.object(), object()); // over another window
//     MainUI::instance->popups->levelUp->Show(12); // at once
//     MainUI::instance->enqueue(std::make_shared<RewardPopUpQueue>(reward)); // after what is shown now
class MainUI : public Component, public IMainUI, public IBattleUI {
public:
    MainUI();
    ~MainUI() override;
    inline static Ref<MainUI> instance;

    // --- Set by its template ---
    Ref<SceneObject> hudTexts; // the texts that rise from units
    Ref<PopUps> popups;

    // --- Made when they are first used ---
    HudPart<InfoBar> infoBar{this, "Ui/Hud/InfoBar"};
    HudPart<ContentsUnlockPresent> unlockPresent{this, "Ui/Hud/ContentsUnlockPresent"};
    HudPart<IngamePushItem> onTimePush{this, "Ui/Hud/IngamePushItem"};
    HudPart<PlayerLocationWidget> playerLocation{this, "Ui/Hud/PlayerLocationWidget"};
    HudPart<GetItemPopupController> getItemPopupController{this, "Ui/Hud/GetItemPopupController"};
    DelayedUILoader<ItemSelectWidget> itemSelect{windowRoot, "Ui/Windows/ItemSelectWidget"};
    DelayedUILoader<MonsterToolTip> monsterTooltip{windowRoot, "Ui/MonsterTooltip"};
    DelayedUILoader<ItemTooltip> itemTooltip{windowRoot, "Ui/ItemTooltip"};
    DelayedUILoader<CastleBattleResultPopUp> castleBattleResultNotifyWidget{
        [this] { return hudRoot(); }, "Ui/PopUps/CastleBattleResultPopUp"};
    DelayedUILoader<GlobalFieldResultPopUp> globalFieldResultNotifyWidget{[this] { return hudRoot(); },
                                                                          "Ui/PopUps/GlobalFieldResultPopUp"};

    // --- Its windows ---
    MainMenuWindow* mainMenuWindow() const; // none outside a field
    bool isMainWndOpened() const;           // no other window covers the battle
    Modal* modal() const { return Modal::instance(); }
    Dialog* dialog() override { return dialog_.get(); } // it fills the screen
    Dialog* dialogRightTop() { return dialogRightTop_.get(); }

    // --- Popups one after the other: see IPopupQueue ---
    using Queued = std::shared_ptr<IPopupQueue>;
    Queued enqueue(Queued entry);
    Queued playDialog(std::vector<std::string> dlgs, std::function<void()> onDlgEnded,
                      bool onlyInMain) override;
    Queued showQuestPopUp(std::shared_ptr<QuestInfo> quest, QuestPopUp::PopUpType popupType);
    Queued showRewardPopUp(std::shared_ptr<RewardInfo> reward);
    Queued showBeginnerTutorialPopUp(TutorialInfoType type, std::shared_ptr<RewardInfo> reward);
    void clearPopupQueue(); // with the one that is shown
    bool isIdle();          // nothing is told, shown or waits
    // At once, in the small box, in place of what is told there.
    void playRightTopDialog(const std::vector<std::string>& dlgs, std::function<void()> onDlgEnded);
    void closeDiePopups();

    // --- Its life ---
    void onCreate() override;
    void onDestroy() override;
    int frameOrder() const override { return FrameOrder::mainUI; }
    void onFrame() override;

    // --- Of IMainUI ---
    void init() override;
    void setFieldData(const FieldData&) override;
    void clear() override;
    SceneObject* hudTextRoot() override { return hudTexts; }
    bool isClearing() const override { return clearing_; }
    void openMainMenu() override;
    void hideMainMenu() override;
    void enableUICamera(bool enable) override;
    void enableBloomToUICamera(bool enable) override;
    bool isFighting() const override;
    // Goes back one step: what is on top closes. It never leaves that to others.
    bool OnBackButton() override;
    void refreshHero() override;
    void refreshPoints() override;
    void invalidateHero() override;
    void setChannelNumber(int32_t number) override;
    void SetChatWindowActive(bool val) override;
    void InvalidateChatWindow() override;
    void invalidateMainMenu() override;
    void OnTempInventoryActivated() { invalidateMainMenu(); }

    // News: see MainUINews.cpp
    void popUpGetItem(const GetItemInfo& item);
    void popUpMessage(const TexturePath& icon, const std::string& message) override;
    void showQuestStartPopUp(const QuestInfo& quest) override;
    void showDungeonRoomInvite(const std::string& dungeonId, uint64_t roomId, int32_t difficulty,
                               const AvatarGuildSchema& invitor) override;

    void openBattle(BattleType type, const std::string& fieldId) override;
    void offerQuestReward(const QuestInfo& quest) override;
    void showInBag(const MaterialSchema& stack) override;

    // --- Of IBattleUI. What the main menu has is none without one ---
    void setWorld(WorldProxy& worldProxy, BattleSimulation& simulation, bool testMode) override;
    void setHero(Monster& monster) override;
    void clearWorld() override;
    SkillUseHandler* skillUseHandler() override { return skillUseHandler_.get(); }
    HeroController* heroController() override { return heroController_.get(); }
    HeroControlWidget* heroControlWidget() const;
    MainTargetHud* mainTargetHud() const;
    BossTargetHud* bossTargetHud() const;
    SceneObject* hudRoot() override;
    SceneObject* chatBaloonRoot() override;
    void setHUD(bool active) override;
    void onBattleEnd(bool isField, bool isFieldDungeon) override;
    bool refreshPetTeamName(); // the hero has another name; false without a pet
    void showControls(bool show) override;
    void showUI() override;
    void hideUI() override;
    void hideQuestStartPopUp() override { popups->questTaskStart.Close(); }
    bool holdsHero() const override;
    WarpFieldPopUp* warpFieldPopUp() override;
    void dismount() override { heroControlWidget()->rideVehicle(false); }
    void startAutoBattle() override { heroControlWidget()->startAutoBattle(); }
    void showHarvest(float seconds, Entity& target, int32_t questId, int32_t taskIdx) override {
        heroControlWidget()->showHarvest(seconds, target, questId, taskIdx);
    }
    void showHarvest(float seconds, const std::string& message) override;
    void endHarvest(Entity* target, bool finished) override;
    void showHarvestResult(bool success, const RewardInfo* reward) override;
    void setMainTarget(Monster* target) override;
    void setMainTarget(LobbyNpc& npc) override { mainTargetHud()->Set(&npc); }
    void setBossTarget(Monster& boss) override { bossTargetHud()->Set(&boss); }
    TargetSelectWidget* showTargets() override;
    void addToMinimap(Entity& entity) override;
    void removeFromMinimap(Entity& entity) override;
    void RefreshMinimap(Entity& entity, bool add, bool enforce,
                        const std::function<void(MinimapMark&)>& onAdded) override;
    void moveToNpc(ClientProxy& proxy) override { heroControlWidget()->moveToNpc(proxy); }
    void OnOperateByWorldevent(ClientProxy& proxy) override {
        heroControlWidget()->OnOperateByWorldevent(proxy);
    }
    void showDeath(DeathPopUp kind, Monster& dead) override;
    void hideDeath() override { closeDiePopups(); }
    bool isDeathShown() const override;
    void showAutoMove() override;
    void OnGlobalFieldBossKilledNotify(const NetMsg::GlobalField_BossKilledNotify& notify);
    SceneObject* dungeonUIRoot() override;
    SceneObject* underQuestList() override;
    ReadyStart* readyStart() override;
    void releaseStick() override;

    // --- What many windows open: see MainUIWindows.cpp ---
    void showOptionWindow();
    bool isShowAbleOtherChar() const;       // one mode of battle keeps its players apart
    void showOtherChrInfo(uint64_t teamId); // another character
    void showOtherChrInfoByName(const std::string& name);
    void showMonsterInfo(const Monster& target, SceneObject* linked);          // it closes with that one
    void showMonsterInfo(const std::string& spawnInfoId, SceneObject* linked); // of a kind
    void showNpcInfo(LobbyNpc& targetNpc);
    void showPlayerLocation(uint64_t teamId);
    void showDungeonWaitingRoom_Normal(uint64_t roomId, const std::string& fieldId, bool isPublic,
                                       bool isAutoStart);
    COMPONENT

private:
    class Links;

    static SceneObject* windowRoot();
    void showPopups();
    void hearNews();
    void reserveGetItem(std::shared_ptr<IGetItemInfo> item);
    Routine popSavedGetItems();
    std::array<HudPartBase*, 4> diePopups() const;
    void InitShortcut(const Monster& monster);
    void endControl();
    void findNextWork();

    HudPart<Dialog> dialog_{this, "Ui/Hud/Dialog"};
    HudPart<Dialog> dialogRightTop_{this, "Ui/Hud/DialogRightTop"};

    std::unique_ptr<TextLinks> textLinks_;
    Ref<WindowManager> windows_; // its own, unless the scene has one
    std::deque<Queued> popupQueue_;
    Queued showingQueue_;
    std::weak_ptr<IPopupQueue> offeredReward_; // until the player has answered
    bool clearing_ = false;
    std::deque<std::shared_ptr<IGetItemInfo>> reserveGetItem_; // got, and still to be shown
    Running popGetItems_;

    Ref<WorldProxy> worldProxy_;
    std::unique_ptr<SkillUseHandler> skillUseHandler_;
    std::unique_ptr<HeroController> heroController_; // goes first
    HeroController::AutoPlay autoPlay_;              // of the last one
};

} // namespace game
