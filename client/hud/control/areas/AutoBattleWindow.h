#pragma once

#include "client/hud/control/areas/AreaWindow.h"

namespace game {

class AutoFeedingWidget;
struct AutoFeedSetting;

// Where, and so whom, the hero shall fight by himself:
//
//     WindowManager::open<AutoBattleWindow>()->Set(fieldId, hero.getPos(), onConfirm, true);
class AutoBattleWindow : public AreaWindow {
public:
    // With `near` he stays where he is, or at the nearest of the areas.
    using OnConfirmed = std::function<void(Points chosen, const AutoFeedSetting& feeding, bool near)>;

    bool m_selectAll = true; // a new list begins with all ticked, else with the nearest
    Ref<TabMenu> m_btnNear, m_btnUnlimit;
    Ref<AutoFeedingWidget> m_autoFeedingWidget;

    void Set(const std::string& fieldId, const Vector3& heroPos, OnConfirmed onConfirm, bool reset);

    Points GetSelectedBattleItem() const { return GetSelected(); }

    void Set(int32_t idx, SceneObject& obj, bool force) override;
    void DoInvalidate() override;
    COMPONENT

protected:
    void confirm(Points chosen) override;

private:
    void tickNearest(const Vector3& heroPos);

    TabMenuGroup tabs_;
    OnConfirmed m_onConfirm;
};

} // namespace game
