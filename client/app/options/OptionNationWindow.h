#pragma once

#include <functional>

#include "client/ui/lists/SmartGrid.h"
#include "client/ui/tabs/TabMenu.h"
#include "client/ui/windows/WidgetWindow.h"
#include "core/text/LanguageType.h"

namespace game {

class OptionNationWindowBtn : public TabMenu {
public:
    void Set(LanguageType language, bool selected, std::function<void(LanguageType)> onClicked);
    COMPONENT
};

// Offers the languages that the edition has for this player.
class OptionNationWindow : public WidgetWindow {
public:
    Ref<SmartGrid> grid;
    // Before a character is chosen: no question, and nobody is logged out.
    bool skipConfirmWindow = false;

    void DoInvalidate() override;
    void OnBtnClicked(LanguageType language);
    COMPONENT
};

} // namespace game
