#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "client/ui/windows/Parts.h"

namespace game {

// Leads to what waits for room in the bag, and tells how long the first of it still does.
class TempInventoryButton : public Component {
public:
    Ref<Label> tmp_text;
    Ref<SceneObject> alertEffect;

    void Show(std::function<void()> onClicked);
    void Hide() { object()->setActive(false); }
    COMPONENT
};

// What waits for room in the bag, the first to expire in front.
class TempInventoryWidget : public WidgetBase {
public:
    Ref<SmartGrid> grid;
    Ref<Button> Btn_Close, Btn_MoveAll;

    void OnClickMoveAll(); // as much as there is room for
    // Those for each of which there is room now; together they may need more.
    static std::vector<uint64_t> getMoveableItems();

    void Show(bool show) override;
    bool Close() override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT
};

} // namespace game
