#pragma once

#include "client/social/family/FamilyTreePanelWidget.h"
#include "client/social/users/IInviteContext.h"
#include "client/ui/windows/Parts.h"

namespace game {

// How many belong to the player's families, and who they are.
class FamilyBasicWidget : public WidgetBase {
public:
    Ref<Label> familyCount_text;
    Ref<FamilyTreePanelWidget> panel;

    void DoInvalidate() override;
    COMPONENT
};

// The player's families. A tap on somebody tells more of him; at a free place beside the player or below him
// he chooses whom to marry or to adopt.
class FamilyWindow : public WidgetWindow, public IInviteContext {
public:
    Ref<FamilyBasicWidget> basic;
    Ref<TabMenu> Tab_Basic, Tab_Farm, Tab_House; // the last two are still to come

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    bool mayShow(const TabMenu& tab) const;
    void onPlaceChosen(const FamilyTreeIcon& place);

    bool allowSearch() const override { return true; }
    void onInvite(uint64_t teamId) override;

    TabMenuGroup tabs_;
    bool adopts_ = false; // he looks for a child
};

} // namespace game
