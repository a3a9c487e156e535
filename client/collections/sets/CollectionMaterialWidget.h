#pragma once

#include <functional>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"

namespace game {

class CollectionData;
class CollectionMaterial;

// A place of a collection: what it takes, and how much of that it has.
class CollectionMaterialWidget : public WidgetBase {
public:
    using OnClick = std::function<void(const CollectionData&, int32_t matIdx)>;

    Ref<ItemIconWidget> icon; // lets the pointer through
    Ref<Label> tmp_name;      // may be absent
    Ref<Label> tmp_num;
    // Shown while the place can take something now; once it is full; and once the whole collection is
    // complete.
    Ref<SceneObject> canCompleted, completed, completedAll;
    Ref<SceneObject> fxObtain;
    bool handleEvent = true; // it can be tapped and held

    // Invalidate draws it. The action may be none.
    void Set(const CollectionData& data, int32_t matIdx, OnClick onClick = {});
    const CollectionData* data() const { return data_; } // none until it was set
    int32_t matIdx() const { return matIdx_; }

    // How many the character could give.
    static int32_t CalcHaveCount(const CollectionData& data, const CollectionMaterial& mat);

    void doObtain(); // shines for a moment

    void DoInvalidate() override;
    void onCreate() override;
    void onDisable() override;
    COMPONENT

private:
    void OnTap();
    void OnHold(); // tells what it takes

    const CollectionData* data_ = nullptr;
    int32_t matIdx_ = 0;
    OnClick onClick_;
};

} // namespace game
