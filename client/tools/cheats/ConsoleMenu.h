#pragma once

#include <memory>

#include "client/ui/lists/SmartGrid.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"

namespace game {

class MenuStack;

// The commands that game masters choose from lists, beside the console's log. CheatTree.h has them.
class ConsoleMenu : public Component {
public:
    Ref<SmartGrid> commandGrid; // rows with a label
    Ref<Button> Btn_back;
    Ref<Label> menuName;
    Ref<TextInput> filter;

    // Makes the menu, each time the console is shown. Where a table is missing there is none, until the next
    // time.
    void Init();
    void Refresh();

    void onCreate() override;
    void onStart() override { Refresh(); }
    COMPONENT

private:
    void OnFilterChanged(const std::string& text);
    void OnBack();

    std::shared_ptr<MenuStack> stack_; // with all groups; none until they are whole
};

} // namespace game
