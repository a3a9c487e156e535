#pragma once

#include <memory>

#include "client/inventory/bag/UpbringingWidget.h"
#include "client/social/cards/LicenseWidget.h"
#include "client/ui/windows/Parts.h"
#include "client/widgets/InfoWidget.h"
#include "client/widgets/ModelViewer.h"

namespace game {

// All about the player's own character: who he is, the card that others see, his jobs.
class CharacterInfoWindow : public WidgetWindow {
public:
    Ref<TabMenu> Tab_Info, Tab_License, Tab_Upbringing;
    Ref<CharacterDescWidget> info;
    Ref<LicenseWidget> license;
    Ref<UpbringingWidget> upbringing;
    Ref<ModelViewer> modelViewer;
    Ref<CharacterDescWidget> ability_default; // in short; a tap tells more
    Ref<InfoWidget> info_widget;
    Ref<Button> closeAbilityDetail;

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void toggleAbilities();
    void Set(const std::shared_ptr<TeamInfo>& team);

    TabMenuGroup tabs_;
    std::weak_ptr<TeamInfo> shown_;
    std::shared_ptr<MonsterInfo> hero_;
};

} // namespace game
