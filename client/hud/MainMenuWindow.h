#pragma once

#include <vector>

#include "client/hud/HudPart.h"
#include "client/hud/control/HeroControlWidget.h"
#include "client/hud/targets/BossTargetHud.h"
#include "client/hud/targets/MainTargetHud.h"
#include "client/ui/tabs/TabMenuGroup.h"
#include "client/ui/windows/WidgetWindow.h"
#include "data/field/BattleType.h"

namespace game {

class BattleMenu;
class ChannelWidget;
class ChatWindowMini;
class EquipItemAlerts;
class FieldData;
class GlobalDropStatusUI;
class IngamePushWidget;
class MainUIEventButtonGrid;
class MenuWindow;
class MinimapWidget;
class PartyWidget;
class PkDeathWidget;
class QuestWidgetList;
class ScreenShotWidget;
class SocialWidget;
class TargetSelectWidget;
class TempInventoryButton;
class UnionWidget;

// What surrounds the battle, open whenever no other window covers it. It never closes: going back from here
// leads out of the game.
class MainMenuWindow : public WidgetWindow {
public:
    Ref<SceneObject> hudRoot;        // names and bars over units
    Ref<SceneObject> chatBaloonRoot; // what they say
    Ref<HeroControlWidget> heroControlWidget;
    Ref<MainTargetHud> mainTargetHud;
    Ref<BossTargetHud> bossTargetHud;
    Ref<SceneObject> dungeonUIPivot;    // for what a mode of battle shows
    Ref<SceneObject> underQuestList;    // the same, below the quests
    Ref<SceneObject> battleWindowPivot; // for its windows: the room between all else

    // --- Its buttons ---
    Ref<SceneObject> btnGrid;
    Ref<TabMenu> tabMainMenu, tabBattleMenu, tabInventory, tabNews, tabSocial, tabUnion;
    Ref<Button> Btn_Store, Btn_Push, Btn_Exit, Btn_ReturnToTown;
    Ref<SceneObject> LeftTopMenu, LeftTopMenuSub; // the second one stands in the first
    Ref<Button> Btn_StarterPack, Btn_EventAchievement, Btn_EventPremiumPass, Btn_SpecialOffer,
        Btn_BattleStatus;
    Ref<TabMenu> tab_quest, tab_targetSelect; // what is listed at the right
    std::vector<BattleType> targetSelectUnavailableBattleTypes;

    // --- What some do without: those who watch a battle, and the players of two modes ---
    std::vector<Ref<SceneObject>> offObjUIList_observer, offObjUIList_globalmoba, offObjUIList_bounty;
    std::vector<Ref<Image>> offImgUIList_observer; // they turn transparent

    // Widgets with templates of their own, which also have their places.
    HudPart<MinimapWidget> minimap{this, "Ui/Hud/MinimapWidget"};
    HudPart<QuestWidgetList> questlist{this, "Ui/Hud/QuestWidgetList"};
    HudPart<TargetSelectWidget> targetSelect{this, "Ui/Hud/TargetSelectWidget"};
    HudPart<PartyWidget> party{this, "Ui/Hud/PartyWidget"};
    HudPart<ChatWindowMini> chatMini{this, "Ui/Hud/ChatWindowMini"};
    HudPart<ChannelWidget> channelWidget{this, "Ui/Hud/ChannelWidget"};
    HudPart<GlobalDropStatusUI> globalDropStatus{this, "Ui/Hud/GlobalDropStatusUI"};
    HudPart<PkDeathWidget> pkDeathWidget{this, "Ui/Hud/PkDeathWidget"};
    HudPart<TempInventoryButton> Btn_tempInven{this, "Ui/Hud/TempInventoryButton"};
    HudPart<MainUIEventButtonGrid> eventButtons{this, "Ui/Hud/MainUIEventButtonGrid"};
    HudPart<EquipItemAlerts> equipItemAlerts{this, "Ui/Hud/EquipItemAlerts"};
    HudPart<ScreenShotWidget> screenShotWidget{this, "Ui/Hud/ScreenShotWidget"};
    // These open with their buttons.
    HudPart<SocialWidget> socialWidget{this, "Ui/Hud/SocialWidget"};
    HudPart<UnionWidget> unionWidget{this, "Ui/Hud/UnionWidget"};
    HudPart<IngamePushWidget> pushWidget{this, "Ui/Hud/IngamePushWidget"};
    HudPart<MenuWindow> mainMenu{this, "Ui/Hud/MenuWindow"};
    HudPart<BattleMenu> battleMenu{this, "Ui/Hud/BattleMenu"};

    void init(const FieldData& fieldData); // for each field
    BattleType battleType() const;         // None before the first one
    void openWorldMap();                   // where the field allows it
    int32_t ChannelNumber() const;         // -1 for none
    void setChannelNumber(int32_t number);
    bool IsTargetSelectUnAvailable() const;
    TargetSelectWidget* showTargets(); // as they are now; none where it is unavailable

    // --- Menus: one at a time. Each says whether something has changed by it ---
    bool ShowToggleMenu(WidgetWindow& menu); // closes it when it is open. True when one is open now
    bool CloseToggleMenu();
    void OnShowTempInventory();
    static void OnExit(); // leaves the battle as its mode wants it
    void OnMainTargetClicked();

    // --- Windows of battles, which stand in this one. A waiting room hides the other, and keeps new ones out
    void ShowBattleWindow(WidgetWindow& wnd);
    WidgetWindow* GetBattleWindow() const { return battleWindow_; }
    bool CloseBattleWindow(bool forced); // unless forced, it may refuse
    void ShowDungeonWaitingRoom(WidgetWindow& wnd);
    bool CloseDungeonWaitingRoom(bool force);

    void ActiveUI_Observer(bool active);
    void ActiveUI_PlayerGlobalMoba(bool active);
    void ActiveUI_ShowdownSingleBounty(bool active);

    bool shouldBeOnCloseBtnList() const override { return true; }
    void Show(bool show) override;
    bool Close() override; // goes back one step: always false
    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    void onDisable() override;
    void onFrame() override;
    COMPONENT

private:
    void bindMenus();
    void bindButtons();
    void showPartsFor(BattleType type);
    void initMinimap(const FieldData& fieldData);
    void showEntities();
    void InvalidateMenuBtns();
    void showEvents(); // their buttons, while some run
    void onTabChange(TabMenu& tab);
    void OnRightTabChanged();
    void readKeys();
    void place(WidgetWindow& wnd);

    const FieldData* fieldData_ = nullptr;
    TabMenuGroup menuTabs_, rightTabs_;
    Ref<WidgetWindow> toggleMenu_, battleWindow_, waitingRoom_;
};

} // namespace game
