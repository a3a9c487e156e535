#pragma once

#include "client/battle/control/HeroControlWidget.h"
#include "client/hud/HudPart.h"
#include "client/hud/targets/BossTargetHud.h"
#include "client/hud/targets/MainTargetHud.h"
#include "client/ui/windows/WidgetWindow.h"

namespace game {

class BattleMenu;
class ChannelWidget;
class ChatWindowMini;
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
    Ref<SceneObject> dungeonUIPivot; // for what a mode of battle shows
    Ref<Button> Btn_Option;
    Ref<Button> Btn_Exit; // out of a battle that is no open field

    // Widgets with templates of their own, which also have their places. They are there as soon as these
    // files are.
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
    HudPart<ScreenShotWidget> screenShotWidget{this, "Ui/Hud/ScreenShotWidget"};
    // These open with their buttons.
    HudPart<SocialWidget> socialWidget{this, "Ui/Hud/SocialWidget"};
    HudPart<UnionWidget> unionWidget{this, "Ui/Hud/UnionWidget"};
    HudPart<IngamePushWidget> pushWidget{this, "Ui/Hud/IngamePushWidget"};
    HudPart<MenuWindow> mainMenu{this, "Ui/Hud/MenuWindow"};
    HudPart<BattleMenu> battleMenu{this, "Ui/Hud/BattleMenu"};

    void init(const FieldData& fieldData); // for each field
    void openWorldMap();                   // where the field allows it
    static void OnExit();                  // its player wants to leave
    int32_t ChannelNumber() const;         // -1 for none

    bool shouldBeOnCloseBtnList() const override { return true; }
    bool Close() override; // goes back one step: always false
    void onCreate() override;
    void onEnable() override;
    void onDisable() override;
    void onFrame() override;
    COMPONENT

private:
    void initMinimap(const FieldData& fieldData);
    void hearEntities(bool hears);
};

} // namespace game
