#pragma once

#include <functional>
#include <memory>

#include "client/ui/windows/WidgetBase.h"
#include "client/widgets/HeroPortraitWidget.h"
#include "client/widgets/MonsterClassWidget.h"
#include "engine/ui/Label.h"

namespace game {

class SimpleTeamInfo;

// A place for one of the player's characters. Each of its parts may be absent.
class SelectChrSlot : public WidgetBase {
public:
    using ICON_TYPE = HeroPortraitWidget::IconType;

    std::shared_ptr<SimpleTeamInfo> teamInfo; // null for an empty place
    int32_t idx = 0;
    bool isSelected = false;
    std::function<void(const SelectChrSlot& slot)> OnClicked;

    Ref<SceneObject> chr, empty;
    Ref<SceneObject> update; // there are more places than the account may use
    Ref<SceneObject> selected;
    Ref<HeroPortraitWidget> portrait;
    Ref<MonsterClassWidget> classtype;
    Ref<Label> tmp_race, tmp_lv, tmp_chrname;
    Ref<Label> deletetime; // until a deleted character is gone
    ICON_TYPE icon_type = ICON_TYPE::Full;

    void Set(int32_t newIdx, std::shared_ptr<SimpleTeamInfo> newTeamInfo, bool select);
    static bool isOpen(int32_t idx); // the account may have that many characters

    void onCreate() override;
    void DoInvalidate() override;
    COMPONENT
};

} // namespace game
