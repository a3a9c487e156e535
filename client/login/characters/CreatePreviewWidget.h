#pragma once

#include <functional>
#include <vector>

#include "client/ui/windows/Parts.h"
#include "core/values/RaceType.h"

namespace game {

class ItemData;

// The costumes of which a new character may choose, one for each place where they are worn.
class CreatePreviewWidget : public WidgetBase {
public:
    Ref<Button> Btn_ResetCostume;
    Ref<SmartGrid> previewGrid;
    std::function<void()> callback; // the choice has changed

    void init(const RaceType& newRace); // a new choice
    bool IsEmpty() const { return costumeList_.empty(); }
    const std::vector<const ItemData*>& Selecteds() const { return selecteds_; }

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void OnSelected(const ItemData& costume);
    void OnResetCostume();
    void change();

    RaceType raceType_;
    std::vector<const ItemData*> costumeList_;
    std::vector<const ItemData*> selecteds_;
};

} // namespace game
