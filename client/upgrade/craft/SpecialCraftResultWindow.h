#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"

namespace game {

namespace NetMsg {
class SpecialCraftResultUidUnit;
}

// Asks once more before items are remade, and then shows what has become of them.
class SpecialCraftResultWindow : public WidgetWindow {
public:
    Ref<Button> btnCraft, btnClose;
    Ref<SceneObject> objBG; // around it: closes it, too
    Ref<SmartGrid> grid;
    Ref<SceneObject> objResultMsg;
    Ref<Label> tmp_resultCount;
    std::function<void()> OnSpecialCraft; // what the player confirms

    void prepareSpecialCraft(std::vector<uint64_t> selectItemuIds);
    void resultSpecialCraft(const std::vector<std::shared_ptr<NetMsg::SpecialCraftResultUidUnit>>& results);

    bool closeOthers() const override { return false; }
    void onCreate() override;
    COMPONENT

private:
    std::vector<uint64_t> prepareItemuIds_;
};

// An item in SpecialCraftResultWindow.
class SpecialCraftResultElem : public Component {
public:
    Ref<ItemIconWidget> icon;
    Ref<SceneObject> body, failEffect, successEffect;
    float effectDelay = 2; // seconds

    void setPrepareItem(uint64_t itemId);
    void setResultItem(uint64_t resultId); // 0 when it has failed
    uint64_t getCurItemUid() const { return curItemUid_; }
    COMPONENT

private:
    Routine showEffect(bool success);

    uint64_t curItemUid_ = 0;
    Running effect_;
};

} // namespace game
