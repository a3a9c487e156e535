/*
 * Adds advice, shortcuts and a penalty rule to the choice of where to revive. Each time it is
 * shown it picks a random piece of advice and remembers which window was open; from then on it
 * checks every frame whether another window has come on top. The shortcut buttons open a window,
 * hide this pop-up and leave a callback on that window which shows it again. The penalty check
 * decides whether the base class offers revival on the spot.
 */
#include "client/hud/popups/deaths/DieHelpPopUp.h"

#include "battle/monsters/Monster.h"
#include "client/battle/scenes/BattleSceneParam.h"
#include "client/hud/MainMenuWindow.h"
#include "client/net/session/CurrentBattle.h"
#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/ItemTotalWorkType.h"
#include "core/containers/RandomPicks.h"
#include "core/random/MersenneTwister.h"
#include "core/text/TextUtil.h"
#include "data/characters/PkDeathPenaltyTable.h"
#include "data/field/FieldData.h"
#include "data/presentation/DieHelpInfoTable.h"
#include "engine/ui/Canvas.h"

namespace game {

AUTHORED(DieHelpPopUp, ReviveChoicePopUp, btnStrengthen, btnCollection, btnGotoPackage, mainImg, mainTitle,
         helpInfoBody)

void DieHelpPopUp::onCreate() {
    ReviveChoicePopUp::onCreate();
    constexpr auto tab = ItemTotalWorkType::MultiStrengthen;
    const Way collections{"CollectionWindow", ContentLockType::Collection};
    const Way works{"ItemTotalWorkWindow", lockOf(tab)};
    leads(btnGotoPackage, {"StoreWindow"}, [this] {
        ButtonHandler::DoGoToShop(StoreMenuCategory::Package, nullptr);
        // Looked up after the shop was asked to open. If it did not open, the call does nothing
        // and the pop-up stays.
        ShowWindowAndReopenOnClosed(WindowManager::get("StoreWindow", false));
    });
    leads(btnCollection, collections, [=, this] { ShowWindowAndReopenOnClosed(leadTo(collections)); });
    leads(btnStrengthen, works, [=, this] { ShowWindowAndReopenOnClosed(leadTo(works, {}, tab)); });
}

void DieHelpPopUp::ShowWindowAndReopenOnClosed(WidgetWindow* window) {
    if (!window || !window->isActive()) return;
    object()->setActive(false);
    window->onClosed = [self = Ref(this), window = Ref(window)] {
        if (window) window->onClosed = nullptr;
        const Monster* const hero = CurrentBattle::hero();
        // The hero may have been revived while this was hidden, so his state is asked now; one who
        // is already reviving does not bring it back either.
        if (self && hero && hero->IsDead() && !hero->isReviving()) self->Show();
    };
}

void DieHelpPopUp::Show() {
    refreshHelp();
    // Taken before giveWay, which would otherwise count the window that was already open as a new
    // one and hide this.
    behind_ = CloseBtn::getLastActive();
    giveWay();
    ReviveChoicePopUp::Show();
}

void DieHelpPopUp::onFrame() {
    giveWay();
    ReviveChoicePopUp::onFrame();
}

// Whoever has fallen and opens his bag or the store wants to see that.
void DieHelpPopUp::giveWay() {
    // Once closed it is forgotten, so opening the same window again hides this like any other
    // would.
    if (behind_ && !behind_->isActive()) behind_ = nullptr;
    const WidgetWindow* const top = CloseBtn::getLastActive();
    const bool isFree = !top || top == behind_.get() || dynamic_cast<const MainMenuWindow*>(top);
    // Only the canvas is switched off. The object stays active, so onFrame goes on and can switch
    // it on again when the other window is gone.
    object()->need<Canvas>().setEnabled(isFree);
}

void DieHelpPopUp::refreshHelp() {
    const auto* const table = Data::GetTable<DieHelpInfoTable>();
    if (!table) return;
    const auto rows = table->GetAll();
    const DieHelpInfoData* const advice =
        ContainerExtention::Pick(std::vector(rows.begin(), rows.end()), MersenneTwister::instance);
    if (!advice) return;
    GUIHelper::setSprite(mainImg, advice->mainimg);
    // A type whose text is "Abc" takes its texts from abc_title and abc_body.
    const std::string key = toLower(toText(advice->type));
    mainTitle->setText(textOf("diehelpinfo", key + "_title"));
    helpInfoBody->setText(textOf("diehelpinfo", key + "_body"));
}

// True only in a penalty area, with the penalty unlocked, when the current count of such deaths
// has a row in the table and that row names a field to revive in. Anything missing means no
// penalty.
bool DieHelpPopUp::IsPkPenaltyDie() {
    TeamInfo* const team = Session::getTeamInfo();
    const FieldData* const field = CurrentBattle::getFieldData();
    if (!team || !field || !field->isPKDeathPenaltyArea() ||
        ContentLocks::get().isLock(ContentLockType::PkDeathPenalty, true)) {
        return false;
    }
    const int32_t deaths = team->team.GetPkDeathCount(TimeUtil::GetCurrentUSec());
    const auto* const table = Data::GetTable<PkDeathPenaltyTable>();
    const PkDeathPenaltyData* const penalty = deaths > 0 && table ? table->Find(deaths) : nullptr;
    return penalty && !penalty->regenFieldId.empty();
}

void DieHelpPopUp::OnReviveAndMoveRecommendedField() {
    // Set before the base class sends the request. The countdown comes through this override too
    // when it chooses the recommended field.
    BattleSceneParam::moveToRecommendedFieldAfterRevive = true;
    ReviveChoicePopUp::OnReviveAndMoveRecommendedField();
}

} // namespace game
