#pragma once

#include "client/hud/control/areas/AreaWindow.h"

namespace game {

// Where, and so what, the hero shall gather by himself. He either gathers or fishes:
//
//     WindowManager::open<AutoCollectWindow>()->Set(fieldId, onConfirm, true);
class AutoCollectWindow : public AreaWindow {
public:
    GAME_NESTED_ENUM(CollectType, None, Resource, Fishing)
    using OnConfirmed = std::function<void(Points chosen)>;

    CollectType m_initSelectedType = CollectType::Resource; // what is ticked in a new list

    void Set(const std::string& fieldId, OnConfirmed onConfirm, bool reset);

    Points GetSelectedCollectItem() const { return GetSelected(); }

    void Set(int32_t idx, SceneObject& obj, bool force) override;
    COMPONENT

protected:
    bool mayTick(const NpcPointData& row) const override;
    bool untickOthers(const NpcPointData& ticked) override;
    void confirm(Points chosen) override;

private:
    OnConfirmed m_onConfirm;
};

} // namespace game
