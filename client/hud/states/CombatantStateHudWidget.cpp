/*
 * Gathers what changes the hero's abilities into one list of views, and shows it as a row of
 * icons, a count and a list of cards. init sets the hero, and invalidate then rebuilds everything:
 * it empties stateViews_, has collect fill it again, and draws the icons and, if the list is open,
 * the cards. The cards read the same stateViews_, so opening the list collects nothing anew.
 */
#include "client/hud/states/CombatantStateHudWidget.h"

#include <algorithm>
#include <set>

#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/hud/states/ClientStates.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/net/stores/PartyManager.h"
#include "client/net/stores/SystemBuffStore.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/windows/InnerPanel.h"
#include "engine/templates/Authored.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(CombatantStateHudWidget, WidgetBase, several(5, stateHuds), showMore, tmp_bufCount, listObj,
         gridScrolls, detailGrid, MaxDetailGridSize)

void CombatantStateHudWidget::onCreate() {
    GUIHelper::AddButtonHandler(showMore, [this] { OnShowMore(); });
    for (const auto& each : stateHuds) GUIHelper::AddButtonHandler(each->object(), [this] { OnShowMore(); });
    GUIHelper::AddButtonHandler(listObj, [this] { CloseDetail(); });
    InnerPanel::on(*listObj, [this] { CloseDetail(); });
    listen(SystemBuffStore::changed, [this] { Invalidate(); });
    CloseDetail();
    // The list is closed by now, so this first pass leaves the cards alone.
    invalidate();
}

void CombatantStateHudWidget::init(Monster& hero) {
    monster_ = &hero;
    invalidate();
}
void CombatantStateHudWidget::clear() {
    monster_ = {};
    stateViews_.clear();
    CloseDetail();
}

// --- What there is ---

void CombatantStateHudWidget::addCrowdBonus() {
    if (CurrentBattle::getBattleType() != BattleType::ChaosDungeon) return;
    int32_t players = 0;
    // Counts players and their different races: three players, two of them of one race, give 3 and
    // 2. Entries without a view or a unit are skipped, as are units that are no players.
    std::set<std::string> races;
    for (const auto& [uid, view] : WorldProxy::instance()->combatants()) {
        const Monster* const unit = view ? view->monster() : nullptr;
        if (!unit || !unit->isPlayer()) continue;
        ++players;
        races.insert(unit->getInfo()->raceType.ToString());
    }
    stateViews_.push_back(
        std::make_shared<ChaosDungeonExpBonusState>(players, static_cast<int32_t>(races.size())));
}

// The order here is the order on screen. Icons go to the first views only, so what is added last
// is the first to be left without one.
void CombatantStateHudWidget::collect(const Monster& hero) {
    stateViews_.addSetBonuses(hero);
    if (const float bonus = PartyManager::instance().getPartyExpBonus(); bonus != 0) {
        stateViews_.add(MonsterStateType::PartyExpBonus,
                        {{MonsterAbilityType::ExpBonus, Amount::Rate(bonus)}});
    }
    stateViews_.addFamilyBuffs(hero);
    if (Session::instance()) {
        Session::GetSystemBuffStore()->ForEachBuffs([this](MonsterStateType type, const auto& units) {
            stateViews_.push_back(std::make_shared<SystemBuffState>(type, units));
        });
    }
    addCrowdBonus();
    stateViews_.addStates(hero);
}

// --- What is shown ---

void CombatantStateHudWidget::invalidate() {
    stateViews_.clear();
    if (Monster* const hero = monster_) collect(*hero);
    // With five icons and eight views, the first five are drawn and the count says 8. With two
    // views, the other three icons are hidden.
    for (std::size_t i = 0; i < stateHuds.size(); ++i) {
        const bool isThere = i < stateViews_.size();
        stateHuds[i]->object()->setActive(isThere);
        if (isThere) stateHuds[i]->Set(*stateViews_[i]);
    }
    showMore->object()->setActive(!stateViews_.empty());
    GUIHelper::setInt(tmp_bufCount, std::ssize(stateViews_));
    // An open list would have no cards left, so it is closed. A closed one is not filled until
    // OnShowMore opens it.
    if (stateViews_.empty()) {
        CloseDetail();
    } else if (listObj->activeSelf()) {
        invalidateDetails();
    }
}

void CombatantStateHudWidget::OnShowMore() {
    listObj->setActive(!listObj->activeSelf());
    if (listObj->activeSelf()) invalidateDetails();
}
void CombatantStateHudWidget::CloseDetail() {
    listObj->setActive(false);
}

void CombatantStateHudWidget::invalidateDetails() {
    const Monster* const hero = monster_;
    if (!hero) return;
    detailGrid->SetData<CombatantStateDetail>(
        stateViews_, [race = hero->getInfo()->raceType](const StateView& state, CombatantStateDetail& card) {
            card.Set(race, state);
        });
    // The panel grows or shrinks by as much as the view does, so the old height of the view must
    // be read before it is set. With cards 500 high, a limit of 300 and a view of 200, the view
    // becomes 300 and the panel grows by 100.
    Rect &view = Rect::of(*gridScrolls), &panel = Rect::of(*listObj);
    const float height = std::min(detailGrid->tempGetSize(), MaxDetailGridSize);
    panel.setSize(panel.size() + Vector2(0, height - view.size().y));
    view.setSize({view.size().x, height});
    detailGrid->Refresh(true);
}

} // namespace game
