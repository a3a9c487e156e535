/*
 * Leads from the battle menu, or from a quest or link elsewhere, to the window of a battle. At
 * creation each ContentsButton gets a click action chosen by its content type; by default this
 * builds a window name and goes through DoOpen, which shows the window inside the main menu or, if
 * it is no BattleWindow, as a modal. The static Open functions reach the same windows by field,
 * battle type or content, the last by pressing the button itself so that its own checks apply.
 */
#include "client/modes/BattleMenu.h"

#include "client/battle/view/WorldProxy.h"
#include "client/hud/MainMenuWindow.h"
#include "client/news/badges/ContentNotifierWidget.h"
#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/buttons/ContentsButton.h"
#include "client/widgets/links/GuildWay.h"
#include "core/log/Logger.h"
#include "data/field/FieldTable.h"

namespace game {

// Btn_DATE alone is marked optional, so a menu may come without it.
AUTHORED(BattleMenu, WidgetWindow, Btn_PVP, Btn_ShowDownSingle, Btn_Reverse, Btn_INFINITE, Btn_GUILDRAID,
         Btn_GUILDBATTLE, Btn_BOSSDUNGEON, Btn_CASTLE, Btn_RESOURCE, Btn_WORLDBOSS, Btn_GuildBattleField,
         Btn_GlobalField, Btn_ShowDownSingleBounty, Btn_EXP, Btn_DAILY, optional(Btn_DATE))

// --- Its buttons ---

// "ExpDungeonWindow" for Battle_ExpDungeon.
static std::string windowOf(ContentType content) {
    // Cuts off the first seven characters, the length of "Battle_", without comparing them. A
    // content that reaches the default action in bind therefore needs that prefix in its name.
    return toText(content).substr(std::string_view("Battle_").size()) + "Window";
}

void BattleMenu::openShowDownSingleBounty() {
    leadTo({.window = "CompetitionWindow", .alone = true},
           static_cast<int32_t>(ContentType::Battle_ShowDownSingleBounty));
}

void BattleMenu::onCreate() {
    for (const auto& each : contentsBtns) {
        // Entries that are empty or not a ContentsButton give null here and stay unbound.
        if (auto* const button = dynamic_cast<ContentsButton*>(each.get())) bind(*button);
    }
}
void BattleMenu::bind(ContentsButton& button) {
    std::function<void()> action;
    switch (button.contentType) {
        case ContentType::Battle_GuildRaid:
            action = [] { leadToGuildPage("raid"); };
            break;
        case ContentType::Battle_Castle:
            action = [] { leadToGuildPage("castlebattle"); };
            break;
        case ContentType::Battle_GuildPvP:
            action = [] { leadToGuildPage("pvp"); };
            break;
        case ContentType::Battle_ShowDownSingleBounty:
            action = openShowDownSingleBounty;
            break;
        case ContentType::Battle_DatingDungeon: // one is invited there
            action = [] {};
            break;
        default:
            // The name is fixed when the button is bound, but the field is tested at each click,
            // since the player may have moved on by then.
            action = [window = windowOf(button.contentType)] {
                if (isInField()) DoOpen(window, {});
            };
            break;
    }
    if (auto* const badge = button.object()->getInTree<ContentNotifierWidget>(true))
        badge->content = button.contentType;
    button.Init();
    button.SetClickAction(std::move(action));
}

void BattleMenu::DoInvalidate() {
    for (const auto& each : contentsBtns) {
        // Entries may be empty, so each is tested before its state is refreshed.
        if (each) each->check();
    }
}

// --- The ways ---

bool BattleMenu::isInField() {
    // Shows a toast whenever it returns false, so call it only when the player is trying to open
    // something. Without a world the answer is false too.
    const WorldProxy* const world = WorldProxy::instance();
    const bool isField = world && world->fieldData().isField();
    if (!isField) Toast::ShowMsg(Toast::Key("battlemenu.onlyinfield"));
    return isField;
}

void BattleMenu::DoOpen(std::string_view name, const std::string& fieldId) {
    // Null both when there is no such window and when it is not a BattleWindow. Either case goes
    // on to OpenModalBattleWindow, which looks the name up again as a plain WidgetWindow.
    auto* const window = dynamic_cast<BattleWindow*>(WindowManager::get(name, true));
    MainMenuWindow* const menu = WindowManager::get<MainMenuWindow>(false);
    if (!menu) return;
    if (!window) return OpenModalBattleWindow(name);
    menu->ShowBattleWindow(*window);
    menu->CloseToggleMenu();
    // Comes after the window is shown; an empty id leaves the window's own choice alone.
    if (!fieldId.empty()) window->SelectField(fieldId);
}

void BattleMenu::OpenModalBattleWindow(std::string_view name) {
    // Tests the field itself, because it is public and can be called without passing through
    // DoOpen.
    WidgetWindow* const window = isInField() ? WindowManager::get(name, true) : nullptr;
    MainMenuWindow* const menu = WindowManager::get<MainMenuWindow>(false);
    if (!window || !menu || !Modal::instance()) return;
    Modal::instance()->Show(*window->object(), menu->object(), {}, true);
    menu->CloseToggleMenu();
}

bool BattleMenu::Open(const std::string& fieldId) {
    if (fieldId.empty()) {
        Logger::Warning("fieldId is null or empty");
        return false;
    }
    const FieldData* const field = Data::FieldTable()->Get(fieldId);
    // An unknown id becomes None, which is not among the types below, so the result is false.
    const BattleType type = field ? field->type : BattleType::None;
    const bool hasStages = type == BattleType::NormalDungeon || type == BattleType::DailyDungeon ||
                           type == BattleType::ResourceDungeon;
    return hasStages && Open(type, fieldId);
}

// Finds the window by the name of the battle type, which is that of the content in all cases but one.
bool BattleMenu::Open(BattleType type, const std::string& fieldId) {
    // NormalDungeon gives "NormalDungeonWindow", while InfTowerDungeon gives "InfTowerWindow".
    // Underscores are removed, as class names are written without them.
    std::string name = type == BattleType::InfTowerDungeon ? "InfTower" : toText(type);
    std::erase(name, '_');
    name += "Window";
    const bool hasWindow = ComponentTypes::find(name); // most kinds of quest battles have none
    // The name is tested first, so a battle type without a window fails quietly, and the toast
    // appears only when there was something to open.
    if (!hasWindow || !isInField()) return false;
    DoOpen(name, fieldId);
    return true;
}

bool BattleMenu::Open(ContentType content, const std::string& fieldId) {
    // The buttons belong to the battle menu inside the main menu, so without that menu, or outside
    // a field, there is nothing to press and the result is false.
    MainMenuWindow* const menu = isInField() ? WindowManager::get<MainMenuWindow>(false) : nullptr;
    BattleMenu* const panel = menu ? menu->battleMenu.get() : nullptr;
    if (!panel) return false;
    const auto found = std::ranges::find_if(panel->contentsBtns, [=](const auto& each) {
        const auto* const button = dynamic_cast<ContentsButton*>(each.get());
        return button && button->contentType == content;
    });
    if (found == panel->contentsBtns.end()) return false;
    // The static cast is sound because find_if accepted only entries that are a ContentsButton.
    auto& button = static_cast<ContentsButton&>(**found);
    // Tested before any window changes, so a refusal leaves the screen as it was.
    if (!button.Check(true)) return false; // he stays in his window
    // The entrance is a part of the menu, over which the bag and others lie.
    const WidgetWindow* const top = CloseBtn::getLastActive();
    // Brings the main menu to the front if it is closed or another window was the last active one.
    // If it is already on top, it is not opened again.
    if (!menu->isActive() || (top && top != menu)) WindowManager::open<MainMenuWindow>(true);
    // Runs the action that bind has set. Only afterwards can the menu be asked for its battle
    // window, and the cast gives null if that is none; the field id is then not used.
    button.InvokeButtonClick();
    auto* const window = dynamic_cast<BattleWindow*>(menu->GetBattleWindow());
    if (window && !fieldId.empty()) window->SelectField(fieldId);
    return true;
}

} // namespace game
