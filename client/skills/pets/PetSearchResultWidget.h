#pragma once

#include <memory>

#include "client/ui/windows/Parts.h"

namespace game {

class PetSchema;
class RewardInfo;

// What a pet has brought home. A tap closes it.
class PetSearchResultWidget : public WidgetWindow, public SmartGrid::IDataProvider {
public:
    Ref<Image> imgPetIcon; // may be absent
    Ref<SceneObject> goldReward;
    Ref<Label> gold;
    Ref<SmartGrid> itemGrid;
    Ref<SceneObject> success, empty; // whether it has found things

    void Set(std::shared_ptr<RewardInfo> reward, const PetSchema& pet); // shows it

    int32_t count() const override;
    void Set(int32_t idx, SceneObject& obj, bool force) override;
    void onCreate() override;
    COMPONENT

private:
    std::shared_ptr<RewardInfo> _reward;
};

} // namespace game
