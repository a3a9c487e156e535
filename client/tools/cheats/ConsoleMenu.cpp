/*
 * Shows the current group of the command tree in a grid, with a filter and a way back. Init builds
 * the tree once, and the tree calls Refresh when its stack changes. Until that has worked, the
 * other methods find no stack and leave the grid alone.
 */
#include "client/tools/cheats/ConsoleMenu.h"

#include "client/tools/cheats/CheatTree.h"
#include "client/tools/console/Console.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/log/Logger.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ConsoleMenu, Component, commandGrid, Btn_back, menuName, filter)

void ConsoleMenu::onCreate() {
    GUIHelper::AddButtonHandler(Btn_back, [this] { OnBack(); });
    listen(filter->changed, [this](const std::string& text) { OnFilterChanged(text); });
}

void ConsoleMenu::Init() {
    if (stack_) return;
    try {
        const auto tree = std::make_shared<CheatTree>([this] { Refresh(); });
        // This pointer leads to the stack but owns the whole tree. It is set before Enter, because
        // Refresh does nothing without it.
        stack_ = {tree, &tree->stack};
        tree->main->Enter();
    } catch (const std::exception& e) {
        stack_.reset();
        Logger::Error(format("The menu of commands is incomplete: {0}", e.what()));
    }
}

void ConsoleMenu::Refresh() {
    if (!stack_ || !stack_->cur()) return;
    menuName->setText("<< " + stack_->cur()->name);
    // The grid's pointer shares that ownership, so the tree lives as long as the grid shows it.
    commandGrid->SetData(std::shared_ptr<IMenuGroup>(stack_, stack_->cur()), true);
    commandGrid->setPos(0);
}

void ConsoleMenu::OnFilterChanged(const std::string& text) {
    if (!stack_) return;
    stack_->SetFilter(text);
    commandGrid->Refresh(true);
}

void ConsoleMenu::OnBack() {
    // With no group left to go back to, the button closes the console.
    if (!stack_ || !stack_->Pop()) return Console::Show(false);
    filter->setText("");
}

} // namespace game
