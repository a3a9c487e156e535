#pragma once

#include <variant>
#include <vector>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"

namespace game {

// What crafting has brought.
class ItemCraftResultWindow : public WidgetWindow {
public:
    using Thing = std::variant<std::shared_ptr<ItemSchema>, std::shared_ptr<MaterialSchema>,
                               std::shared_ptr<PetSchema>, std::shared_ptr<VehicleSchema>>;

    Ref<Button> btnClose;
    Ref<SmartGrid> grid;
    Ref<Label> tmp_resultCount; // "3 of 5 turned out well"

    void clearPrevData(int64_t tryCount);
    void SetResults(int64_t tryCount, int32_t succeedCount, const std::vector<Thing>& things);

    // For effects of the template: a click during such a time closes the window at its end.
    void startEff(float delay);

    bool closeOthers() const override { return false; }
    void onCreate() override;
    void onMessage(std::string_view name, const std::any& argument) override; // "startEff" with the seconds
    COMPONENT

private:
    Routine waitForEffect(float delay);
    void OnClick();

    bool isEffecting_ = false, isClosing_ = false;
};

} // namespace game
