#pragma once

#include <functional>
#include <map>
#include <vector>

#include "client/ui/windows/Parts.h"
#include "data/abilities/MonsterAbilityType.h"

namespace game {

// An ability that the player may choose.
class StatFilterOptionTabMenu : public TabMenu {
public:
    using Action = std::function<void(MonsterAbilityType type, bool selected)>;

    Ref<Image> icon;
    Ref<Label> tmp_type;

    // The action hears of each click.
    void Set(MonsterAbilityType type, bool selected, Action action);
    COMPONENT
};

// A panel in which players choose what a list shall bring them. What they choose counts once they save it,
// and is kept on the device.
class StatFilterWidget : public WidgetBase {
public:
    Ref<Button> btn_close, btn_bgclose, btn_reset, btn_saveClose;
    Ref<SmartGrid> filiterGrid; // StatFilterOptionTabMenu

    void SetTempOption(MonsterAbilityType type, bool selected);
    void SaveChangedOptions();
    void FilterReset(); // is saved at once
    // Asks before it drops anything.
    void PressCloseBtn();

    void Show(bool show) override; // nothing is chosen anew
    bool Close() override;         // as PressCloseBtn
    void DoInvalidate() override;  // also saves
    void onCreate() override;
    COMPONENT

protected:
    virtual const std::vector<MonsterAbilityType>& abilities() const = 0; // that are offered
    virtual bool isSaved(MonsterAbilityType type) const = 0;
    virtual void save(MonsterAbilityType type, bool selected) = 0;

private:
    std::map<MonsterAbilityType, bool> changedOptions_; // not saved yet
    bool optionChanged_ = false;                        // since it was shown
};

} // namespace game
