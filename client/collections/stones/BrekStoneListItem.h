#pragma once

#include <functional>

#include "client/collections/stones/BrekStoneMaterialWidget.h"

namespace game {

// A stone in the list: what it takes, and what it gives at the level that it has reached.
class BrekStoneListItem : public WidgetBase {
public:
    using Callback = std::function<void(const BrekStoneData&)>;

    Ref<Label> tmp_name, buffValue;
    Ref<Label> period, remainTime; // see PeriodLabels
    Ref<SceneObject> selected, maxValue;
    Ref<Slider> progress;
    Ref<SceneObject> abilityWidget; // shown for complete ones
    Ref<Image> abilIcon, panelImg;
    // Of the panel: the stone is at its last level, its material is there, or neither.
    Color perfect{1, 1, 1, 1}, canComp{1, 1, 1, 1}, defaultColor{1, 1, 1, 1};
    Ref<BrekStoneMaterialWidget> materialWidget;

    // The same stone again needs `force`. The action may be none.
    void Set(const BrekStoneData& data, bool isSelected, bool force, Callback callback = {});
    const BrekStoneData* data() const { return data_; }

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void showLevel();

    const BrekStoneData* data_ = nullptr;
    bool isSelected_ = false;
    Callback callback_;
};

} // namespace game
