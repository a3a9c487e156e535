#pragma once

#include <functional>
#include <vector>

#include "client/ui/windows/Parts.h"

namespace game {

class CollectionData;
class CollectionStock;

// Gives all that the character has to the collections that take it, and completes those that are full. It
// shows which collections gain by it and what that costs.
class CollectionAutoCompleteWidget : public WidgetBase, public SmartGrid::IDataProvider {
public:
    Ref<SmartGrid> grid; // CollectionListItem
    Ref<Button> Btn_Confirm;
    Ref<Label> price;
    Ref<SceneObject> block;             // over all else while it works
    Ref<TabMenu> Tab_IncludeEquip;      // also equipment. It is not offered
    Ref<TabMenu> Tab_RemainCheck;       // one of each thing stays with him
    Ref<SceneObject> nothing;           // shown in place of an empty list
    std::function<void()> OnInvalidate; // the character's collections have changed

    void Set(); // before it opens
    void RefreshList();
    int64_t totalPrice() const { return totalPrice_; }
    const std::vector<const CollectionData*>& list() const { return list_; }
    void OnConfirm();

    int32_t count() const override { return static_cast<int32_t>(list_.size()); }
    void Set(int32_t idx, SceneObject& cell, bool force) override;

    bool Close() override; // what has not been given yet stays with him
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    bool IsCompletable(const CollectionData& data, const CollectionStock& stock) const;
    int64_t CalcTotalPrice() const;
    Routine completeAll();
    Routine give(const CollectionData* row);

    std::vector<const CollectionData*> list_; // in the table's order
    int64_t totalPrice_ = 0;
    bool wasRefused_ = false; // something, by the server
};

} // namespace game
