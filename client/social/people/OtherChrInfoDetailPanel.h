#pragma once

#include <memory>

#include "client/ui/windows/Parts.h"

namespace game {

class CharacterDescWidget;
class CostumePanelWidget;
class DetailTeamInfo;
class EquipPanelWidget;
class InfoWidget;
class ModelViewer;

// Another player's character: how it looks, what it wears, how strong it is.
class OtherChrInfoDetailPanel : public WidgetBase {
public:
    Ref<ModelViewer> modelViewer;
    Ref<CharacterDescWidget> ability_default; // in short; a tap tells more
    Ref<InfoWidget> info;
    Ref<Button> closeAbilityDetail;
    Ref<TabMenu> Tab_Equip, Tab_Costume;
    Ref<EquipPanelWidget> equip;
    Ref<CostumePanelWidget> costume;
    Ref<SceneObject> objAllowCheckStat; // he keeps to himself what his things are like

    void Set(std::shared_ptr<DetailTeamInfo> record);
    void setDetail(bool show); // all his abilities, over the rest
    void onCreate() override;
    void onDisable() override;
    COMPONENT

private:
    void showWorn();

    TabMenuGroup tabs_;
    std::shared_ptr<DetailTeamInfo> teamInfo_;
};

} // namespace game
