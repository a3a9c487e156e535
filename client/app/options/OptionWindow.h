#pragma once

#include "client/app/options/FandomBoxWindow.h"
#include "client/app/options/OptionAccountWindow.h"
#include "client/app/options/OptionGameFuncWindow.h"
#include "client/app/options/OptionInfoWindow.h"
#include "client/app/options/OptionNationWindow.h"
#include "client/app/options/OptionSystemWindow.h"

namespace game {

// The player's settings, on pages behind tabs. It lies over all other windows:
//
//     WindowManager::getOverlay<OptionWindow>(true)->Show(true);
class OptionWindow : public WidgetWindow {
public:
    Ref<SceneObject> bg; // around it: a click there closes it
    Ref<TabMenu> Tab_Info, Tab_System, Tab_Game, Tab_Nation, Tab_FandomBox;
    Ref<Button> Btn_Close;
    Ref<OptionInfoWindow> info;
    Ref<OptionSystemWindow> system;
    Ref<OptionGameFuncWindow> gamefunc;
    Ref<OptionNationWindow> nation;
    Ref<OptionAccountWindow> account; // no tab leads there
    Ref<FandomBoxWindow> fandom;

    void onCreate() override;
    // Opens at the page of the account the first time, then at the page that was shown last.
    void Show(bool show) override;
    bool Close() override; // the credits come first, when they are open
    COMPONENT

private:
    void makeTabs();
    void OnTabChanged(const TabMenu* tab);

    TabMenuGroup tabs; // empty before it is first shown
};

} // namespace game
