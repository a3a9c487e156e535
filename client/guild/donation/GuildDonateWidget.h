#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "client/ui/windows/Parts.h"

namespace game {

class MaterialSchema;

// The player gives raid stones from his bag to the guild: a tap on those that he has chooses some, a tap on
// the chosen ones takes them back.
class GuildDonateWidget : public ModalWindow {
public:
    using Stacks = std::vector<std::shared_ptr<MaterialSchema>>; // one of each type

    Ref<SmartGrid> inventory, selected; // of ItemIconWidget
    Ref<Button> Btn_Reset, Btn_Confirm, Btn_Close;

    const Stacks& materials() const { return materials_; } // that are left to choose from
    const Stacks& chosen() const { return donating_; }
    void addDonating(int32_t type, int32_t num); // no more than there is
    void removeDonating(int32_t type);
    void OnReset();
    void OnConfirm();

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void refreshList();
    void choose(const std::shared_ptr<MaterialSchema>& material);

    Stacks materials_, donating_;
};

} // namespace game
