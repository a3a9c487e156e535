#pragma once

#include "client/ui/windows/Parts.h"

namespace game {

class AvatarWidget;
class CharacterDescWidget;
class CostumePanelWidget;
class DetailTeamInfo;
class EquipPanelWidget;
class GuildMemberInfo;
class ModelViewer;

// What a member of the player's guild looks like and wears.
class GuildMemberInfoWidget : public ModalWindow {
public:
    Ref<AvatarWidget> avatar;
    Ref<ModelViewer> modelViewer;
    Ref<EquipPanelWidget> equips;
    Ref<CostumePanelWidget> costumes;
    Ref<CharacterDescWidget> desc;
    Ref<TabMenu> ToggleCostume; // selected while the equipment is shown
    Ref<Button> Btn_Close;

    static void open(const GuildMemberInfo& member);

    void onCreate() override;
    void onDisable() override;
    COMPONENT

private:
    void Set(const GuildMemberInfo& member);
    void DoSet(const DetailTeamInfo& detail);
    void OnToggle();
};

} // namespace game
