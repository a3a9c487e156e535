/*
 * Adds a random piece of advice to the revive choice, and buttons that lead to other windows.
 * onCreate ties each button to its window; once that is open, ShowWindowAndReopenOnClosed hides
 * this popup and has the window's onClosed call Show if the hero is still dead. Each Show picks
 * advice anew, also after such a return. IsPkPenaltyDie tells mayReviveImmediately whether the
 * penalty for deaths by players applies.
 */
#include "client/widgets/popups/deaths/DieHelpPopUp.h"

#include "battle/monsters/Monster.h"
#include "client/battle/scenes/BattleSceneParam.h"
#include "client/battle/view/WorldProxy.h"
#include "client/hud/menu/MenuWindow.h"
#include "client/inventory/details/LeadTo.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/ItemTotalWorkType.h"
#include "core/containers/RandomPicks.h"
#include "core/random/MersenneTwister.h"
#include "core/text/TextUtil.h"
#include "data/characters/PkDeathPenaltyTable.h"
#include "data/field/FieldData.h"
#include "data/presentation/DieHelpInfoTable.h"

namespace game {

AUTHORED(DieHelpPopUp, ReviveChoicePopUp, btnStrengthen, btnCollection, btnGotoPackage, mainImg, mainTitle,
         helpInfoBody)

void DieHelpPopUp::onCreate() {
    ReviveChoicePopUp::onCreate();
    // Where keep says no, the button gets no handler. The handler copies open and the pointer to
    // the window's name, so the name must outlive the button, as the literals below do.
    const auto lead = [this](Button* button, const char* window, std::function<void()> open) {
        if (!MenuWindow::keep(button, WindowManager::isBuilt(window))) return;
        onClick(button, [=, this] {
            open();
            ShowWindowAndReopenOnClosed(window);
        });
    };
    lead(btnGotoPackage, "StoreWindow",
         [] { ButtonHandler::DoGoToShop(StoreMenuCategory::Package, nullptr); });
    lead(btnCollection, "CollectionWindow", [] { leadTo("CollectionWindow", ContentLockType::Collection); });
    lead(btnStrengthen, "ItemTotalWorkWindow", [] {
        constexpr auto tab = ItemTotalWorkType::MultiStrengthen;
        leadTo("ItemTotalWorkWindow", lockOf(tab), {}, tab);
    });
}

void DieHelpPopUp::ShowWindowAndReopenOnClosed(std::string_view name) {
    WidgetWindow* const window = WindowManager::get(name, false);
    // The window may not have opened. Then this popup stays, or the player would lose his choice
    // of how to revive.
    if (!window || !window->isActive()) return;
    object()->setActive(false);
    // Popup, window and hero are looked at only when the window closes, since each may be gone by
    // then.
    window->onClosed = [self = Ref(this), window = Ref(window)] {
        if (window) window->onClosed = nullptr;
        const Monster* const hero = WorldProxy::heroMonster();
        if (self && hero && hero->IsDead()) self->Show();
    };
}

void DieHelpPopUp::Show() {
    refreshHelp();
    ReviveChoicePopUp::Show();
}

void DieHelpPopUp::refreshHelp() {
    const auto* const table = Data::GetTable<DieHelpInfoTable>();
    if (!table) return;
    const auto rows = table->GetAll();
    // Without a table or a pick, the picture and texts of the last time stay.
    const DieHelpInfoData* const advice =
        ContainerExtention::Pick(std::vector(rows.begin(), rows.end()), MersenneTwister::instance);
    if (!advice) return;
    GUIHelper::setSprite(mainImg, advice->mainimg);
    // The type's name in lower case begins both text keys: a type named Abc would give abc_title
    // and abc_body.
    const std::string key = toLower(toText(advice->type));
    mainTitle->setText(textOf("diehelpinfo", key + "_title"));
    helpInfoBody->setText(textOf("diehelpinfo", key + "_body"));
}

// The penalty needs all of these: a team, a field that has it, a lock that is open, at least one
// counted death and a row that names a field for the revival. If one is lacking the answer is
// false, and the hero may revive at once.
bool DieHelpPopUp::IsPkPenaltyDie() {
    TeamInfo* const team = Session::getTeamInfo();
    const FieldData* const field = WorldProxy::getFieldData();
    if (!team || !field || !field->isPKDeathPenaltyArea() ||
        ContentLocks::get().isLock(ContentLockType::PkDeathPenalty, true)) {
        return false;
    }
    const int32_t deaths = team->team.GetPkDeathCount(TimeUtil::GetCurrentUSec());
    const auto* const table = Data::GetTable<PkDeathPenaltyTable>();
    // With 0 deaths the table is not asked at all.
    const PkDeathPenaltyData* const penalty = deaths > 0 && table ? table->Find(deaths) : nullptr;
    return penalty && !penalty->regenFieldId.empty();
}

void DieHelpPopUp::OnReviveAndMoveRecommendedField() {
    // Set before the base acts, so that it already holds whenever the revival starts the move.
    BattleSceneParam::moveToRecommendedFieldAfterRevive = true;
    ReviveChoicePopUp::OnReviveAndMoveRecommendedField();
}

} // namespace game
