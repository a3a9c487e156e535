#pragma once

#include <cstdint>

#include "client/ui/windows/Parts.h"

namespace game {

class GuildMarkWidget;
class PriceLabel;

// Founds a guild: its name, its mark and what that costs.
class GuildCreateWidget : public WidgetBase {
public:
    Ref<TextInput> tmp_guildName;
    Ref<SmartGrid> guildMarkGrid; // of GuildMarkWidget
    Ref<GuildMarkWidget> selMark;
    Ref<PriceLabel> price;
    Ref<Button> Btn_Create, Btn_Cancel;

    uint64_t selectedMark() const { return selectedMark_; }

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void OnCreate();
    bool isAllowed(const std::string& name) const; // or a toast says why not

    uint64_t selectedMark_ = 1;
};

} // namespace game
