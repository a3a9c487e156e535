/*
 * Shows name, health bar and rising numbers over a combatant. create takes a HUD from the pool,
 * binds it and subscribes it for visibility; destroy undoes this in reverse and gives it back.
 * Meanwhile onFrame sets the health bar from the monster's state, and hits restart a timer that
 * keeps the bar in view. The relation to the player is worked out on request and kept for whoever
 * decides about visibility.
 */
#include "client/battle/control/CombatantHud.h"

#include "client/app/options/OptionManager.h"
#include "client/battle/control/CombatantHudPool.h"
#include "client/battle/control/HUDVisibleManager.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/stores/PartyManager.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "core/text/Format.h"
#include "data/combat/DamageInfo.h"
#include "data/states/MonsterStateType.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(CombatantHud, UIFollowTargetHandlerBase, hp, tmp_name, damage, highlightDuration)

PooledPart<CombatantHud> CombatantHud::create(Combatant& combatant) {
    IBattleUI* const ui = IBattleUI::instance;
    if (!ui || !ui->hudRoot()) return {};
    // A boss takes its HUD from the monster pool too; just hudType tells them apart.
    const auto hud =
        CombatantHudPool::Get(combatant.monster()->isPlayer() ? HudType::Player : HudType::Monster);
    if (!hud) return {};
    hud->combatant_ = &combatant;
    // A HUD from the pool may still carry the timer of its last combatant.
    hud->highlightTimer_ = 0;
    hud->damage->init(combatant.isMyTeam());
    hud->activate(true);
    // The offset is asked for through a Ref, so a combatant that has gone yields zero instead of a
    // dangling access.
    UIFollowTarget::StartFollow(
        combatant.object(), [view = Ref(&combatant)] { return view ? view->getAddPos() : Vector3(); }, *hud);
    hud->Invalidate();
    if (HUDVisibleManager::Instance) HUDVisibleManager::Instance->subscribe(hud);
    return hud;
}

void CombatantHud::destroy() {
    // Unsubscribes before the release, so that the manager does not keep a HUD that lies in the
    // pool.
    if (HUDVisibleManager::Instance) HUDVisibleManager::Instance->unsubscribe(this);
    combatant_ = nullptr;
    CombatantHudPool::Release(*this);
}

void CombatantHud::Invalidate() {
    const Monster* const monster = combatant_ ? combatant_->monster() : nullptr;
    if (monster) tmp_name->setText(format("Lv {0} {1}", monster->Level(), combatant_->getName()));
}

// --- Whether it is seen ---

HudType CombatantHud::hudType() const {
    const Monster* const monster = combatant_ ? combatant_->monster() : nullptr;
    if (monster && monster->isPlayer()) return HudType::Player;
    return monster && monster->boss() ? HudType::Boss : HudType::Monster;
}

// The order of the checks is the priority: an answer from the world comes first, then observers,
// then what depends on the kind of HUD. Without a monster or a world it stays Default.
HudTypeSub CombatantHud::getRelation() const {
    const Monster* const monster = combatant_ ? combatant_->monster() : nullptr;
    const WorldProxy* const world = WorldProxy::instance();
    HudTypeSub found = HudTypeSub::Default;
    if (!monster || !world || world->GetHudTypeSub(*monster, found)) return found;
    if (monster->teamFlag == MonsterTeamFlagType::Observer) return HudTypeSub::Observer;
    if (hudType() == HudType::Monster) {
        if (world->IsCompany(*monster)) return HudTypeSub::Company;
        if (monster->teamFlag == MonsterTeamFlagType::Guard) return HudTypeSub::Guard;
        const Monster* const hero = WorldProxy::heroMonster();
        // With a hero of level 30, a monster of level 52 is StrongestMob, 51 or 42 StrongerMob, 41
        // or 31 NormalMob, and 30 or less WeakenMob. Without a hero the difference counts as 0,
        // hence WeakenMob.
        const int32_t above = hero ? monster->Level() - hero->Level() : 0;
        return above > 21   ? HudTypeSub::StrongestMob
               : above > 11 ? HudTypeSub::StrongerMob
               : above > 0  ? HudTypeSub::NormalMob
                            : HudTypeSub::WeakenMob;
    }
    // Leaves out bosses, which have no relation of their own here.
    if (hudType() != HudType::Player) return HudTypeSub::Default;
    if (combatant_->isUser()) return HudTypeSub::Me;
    if (monster->checkState(MonsterStateType::CheatHide)) return HudTypeSub::Observer;
    return PartyManager::isMember(monster->teamId()) ? HudTypeSub::Party : HudTypeSub::Other;
}

void CombatantHud::SetVisible(bool visible) {
    visible_ = visible;
    tmp_name->object()->setActive(visible);
    // Hiding takes effect at once. Showing leaves the health bar to onFrame, which knows whether
    // it is due.
    if (!visible) hp->object()->setActive(false);
}
void CombatantHud::activate(bool show) {
    if (show) { // also for those who have been dead
        setEnabled(true);
        setNameAlpha(1);
    }
    setShouldShow(show);
}
void CombatantHud::setNameAlpha(float alpha) {
    tmp_name->color.a = alpha;
    if (alpha < 1) hp->object()->setActive(false);
}

void CombatantHud::onFrame() {
    const Monster* const monster = combatant_ ? combatant_->monster() : nullptr;
    if (!monster) return;
    highlightTimer_ -= BattleTime::deltaTime();
    const float ratio = monster->getCurHpRatio();
    // A player's bar stays in view; a monster at full health shows one just for a while after a
    // hit.
    hp->object()->setActive(visible_ && (highlightTimer_ > 0 || ratio < 1 || monster->isPlayer()));
    hp->setQuietly(ratio);
}

// Whether the player wants to see the numbers.
static bool isShown(bool concernsMyTeam) {
    // 0 hides the numbers, 1 keeps those that concern the player's team, and 2 or more shows them
    // all. Without a manager it counts as 2.
    const int32_t whose = OptionManager::Instance ? OptionManager::Instance->options.dmgvisible.get() : 2;
    return whose >= 2 || (whose == 1 && concernsMyTeam);
}

void CombatantHud::showHitInfo(bool byMyTeam, const DamageInfo& dmgInfo) {
    if (!combatant_) return;
    // Set before the option is checked, so a hit brings up the health bar even when numbers are
    // switched off.
    highlightTimer_ = highlightDuration;
    if (!isShown(byMyTeam || combatant_->isMyTeam())) return;
    if (dmgInfo.miss) return damage->Add("miss", 0, {0.9f, 0.9f, 0.95f, 1}, byMyTeam);
    // The team's own colour goes before the critical one, so a critical hit on a teammate is not
    // gold.
    const Color color = combatant_->isMyTeam() ? Color{1, 0.45f, 0.38f, 1}
                        : dmgInfo.isCritical   ? Color{1, 0.82f, 0.25f, 1}
                                               : Color{1, 1, 1, 1};
    damage->Add(combatant_->getPos() + combatant_->getAddPos(), dmgInfo.attrType, dmgInfo.dmg, color,
                dmgInfo.isCritical, 0, byMyTeam);
}

void CombatantHud::showHeal(float amount) {
    // Less than one point shows nothing. Unlike hits, heals do not ask the option and leave the
    // timer alone.
    if (amount < 1 || !combatant_) return;
    damage->Add(combatant_->getPos() + combatant_->getAddPos(), AttributeType::None, amount,
                {0.55f, 1, 0.5f, 1}, false, 0, true);
}

} // namespace game
