/*
 * Offers switches for the kinds of targets that the target list can show. A switch reads its state
 * through TargetSelectWidget::CheckOption and writes it to ClientSaveData, then has the list look
 * around again, so the saved options are what both sides share.
 */
#include "client/hud/targets/TargetSelectOptionWindow.h"

#include "client/hud/MainMenuWindow.h"
#include "client/hud/targets/TargetSelectWidget.h"
#include "client/ui/windows/Window.h"

namespace game {

using Option = TargetSelectOption;

AUTHORED(TargetSelectOptionTabMenu, TabMenu, shadow)
AUTHORED(TargetSelectOptionWindow, WidgetWindow, rows<TargetSelectOptionTabMenu>(playerGrid),
         rows<TargetSelectOptionTabMenu>(monsterGrid), allyTab, enemyTab)

void TargetSelectOptionTabMenu::Set(Option option) {
    option_ = option;
    callback = [this](TabMenu&) { OnTab(); };
    setText(textOf("TargetSelectOptionWindow", "TargetSelectOption_" + toText(option)));
    setSelected(TargetSelectWidget::CheckOption(option));
    shadow->setActive(!selected());
}

void TargetSelectOptionTabMenu::OnTab() {
    setSelected(!selected());
    // Saved before the list refreshes, because Refresh copies the options from there; a list that
    // is not made yet picks them up at its first Refresh.
    ClientSaveData::SetTargetSelectOption(option_, selected());
    shadow->setActive(!selected());
    const auto* const menu = WindowManager::get<MainMenuWindow>(false);
    if (TargetSelectWidget* const list = menu ? menu->targetSelect.made() : nullptr) list->Refresh();
}

void TargetSelectOptionWindow::DoInvalidate() {
    const auto show = [](Option option, TargetSelectOptionTabMenu& tab) { tab.Set(option); };
    const std::vector<Option> allies = {Option::Party, Option::Family,     Option::Friend,
                                        Option::Guild, Option::UnionGuild, Option::OtherPlayer};
    const std::vector<Option> enemies = {Option::FieldBoss, Option::Monster, Option::EnemyPlayer};
    playerGrid->SetData<TargetSelectOptionTabMenu>(allies, show);
    monsterGrid->SetData<TargetSelectOptionTabMenu>(enemies, show);
    // These two act on top of the rows: with AllOfEnemy off no monster is listed, though the
    // Monster row keeps its own state.
    allyTab->Set(Option::AllOfAlly);
    enemyTab->Set(Option::AllOfEnemy);
}

} // namespace game
