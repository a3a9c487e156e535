#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "client/ui/windows/Parts.h"

namespace game {

class IBelongItem;
class MaterialSchema;
class RewardInfo;

// A panel of the bag: the player puts several kinds of boxes into it and opens them together. The bag lists
// the boxes that are not in it. When it is hidden it forgets them.
class OpenAllItemBox : public WidgetWindow, public SmartGrid::IDataProvider {
public:
    static constexpr int32_t mostAtOnce = 50; // of a kind

    Ref<SmartGrid> grid;
    Ref<Button> btnOpenBox, btnReset, btnShowReward; // may be absent

    std::shared_ptr<IBelongItem> ClickBelongItemSave; // what was tapped last in the bag

    void Add(int32_t itemType);
    void Remove(int32_t itemType);
    bool FindBox(const MaterialSchema& mat) const; // whether its kind is in it
    const std::vector<int32_t>& openBoxItemTypeList() const { return openBoxItemTypeList_; }

    using WidgetWindow::Show;
    void Show();

    int32_t count() const override { return static_cast<int32_t>(openBoxItemTypeList_.size()); }
    void Set(int32_t idx, SceneObject& obj, bool force) override;
    void DoInvalidate() override;
    void onCreate() override;
    void onDisable() override { OnClickReset(); }
    COMPONENT

private:
    void OnClickOpenBox();
    void OnClickReset();
    void OnClickShowResult();

    std::vector<int32_t> openBoxItemTypeList_; // in the order in which the player chose them
    std::shared_ptr<RewardInfo> rewardInfo_;   // of the last time, until the choice changes
};

} // namespace game
