#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "client/ui/lists/SmartGrid.h"
#include "client/ui/windows/WidgetWindow.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

class CreditsListItem : public WidgetBase {
public:
    struct CreditsData {
        std::string job, name; // both empty for an empty line
    };

    Ref<Label> job, nick;

    void Set(const CreditsData& data);
    COMPONENT
};

// Names those who have made the game.
class CreditsWindow : public WidgetWindow {
public:
    using CreditsDatas = std::vector<CreditsListItem::CreditsData>;

    Ref<SmartGrid> grid;
    Ref<Button> closeButton;

    // From the lines of a CSV file: a job and a name below a heading. With the line ends of Windows each
    // blank line gives an empty one.
    static CreditsDatas GetDatas(std::string_view csvList);

    void onClose() { object()->setActive(false); } // it is a part of the window that shows it
    void onCreate() override;
    void DoInvalidate() override;
    COMPONENT

private:
    CreditsDatas creditsDatas;
};

} // namespace game
