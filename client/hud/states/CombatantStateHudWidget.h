#pragma once

#include <vector>

#include "client/battle/view/UnitLink.h"
#include "client/hud/states/StateViews.h"
#include "client/ui/lists/SmartGridExFreeSize.h"
#include "client/ui/windows/WidgetBase.h"
#include "engine/ui/Button.h"

namespace game {

class Monster;

// All that changes the hero's abilities: a row of icons, and a list that tells more.
class CombatantStateHudWidget : public WidgetBase {
public:
    std::vector<Ref<CombatantStateHud>> stateHuds; // as many as there is room for
    Ref<Button> showMore;
    Ref<Label> tmp_bufCount;
    Ref<SceneObject> listObj; // the list; a tap beside its cards closes it
    Ref<SceneObject> gridScrolls;
    Ref<SmartGridExFreeSize> detailGrid;
    float MaxDetailGridSize = 300; // the list is no higher

    void init(Monster& hero);
    void clear(); // he goes
    void invalidate();
    void OnShowMore();
    void CloseDetail();

    void DoInvalidate() override { invalidate(); }
    void onCreate() override;
    COMPONENT

private:
    void collect(const Monster& hero);
    void addCrowdBonus();
    void invalidateDetails();

    UnitLink monster_;
    StateViews stateViews_;
};

} // namespace game
