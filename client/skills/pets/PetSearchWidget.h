#pragma once

#include <memory>
#include <vector>

#include "client/skills/pets/CompanionWindow.h"

namespace game {

class PetSchema;

// Chooses pets that search for things. They are away for some time, and bring them when they are back.
class PetSearchWidget : public WidgetWindow, public CompanionWindowBase::ISelectedFilter {
public:
    Ref<Button> Btn_Clear, Btn_Search;
    Ref<Label> tmp_price; // it costs nothing
    Ref<SmartGrid> grid;

    const std::vector<std::shared_ptr<PetSchema>>& selecteds() const { return selecteds_; }

    bool IsActive() const override { return isActive(); }
    bool IsSelected(const IRebuyable& entry) const override;
    bool RemoveIfSelected() const override { return false; }
    void AddSelected(const std::shared_ptr<IRebuyable>& entry) override;
    void releaseUnfit() override;

    void Show(bool show) override; // it begins empty
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void RemoveSelected(const std::shared_ptr<PetSchema>& pet);
    void OnClear();
    void onChanged();
    void OnSearch();

    std::vector<std::shared_ptr<PetSchema>> selecteds_;
};

} // namespace game
