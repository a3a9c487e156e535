/*
 * Shows the boss with portrait, name and health, and follows him frame by frame until he is no
 * longer a valid target. Set and TargetClear keep the selection mark in step with target_.
 */
#include "client/hud/targets/BossTargetHud.h"

#include "client/battle/huds/HPBarWidget.h"
#include "client/hud/targets/TargetTexts.h"
#include "client/ui/display/MonsterAttributeIcon.h"
#include "client/widgets/HeroPortraitWidget.h"
#include "core/text/Format.h"
#include "engine/templates/Authored.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(BossTargetHud, Component, portrait, tmp_name, hpGauge, monsterAttributeIcon, optional(tmp_Gauge))

void BossTargetHud::Set(Monster* monster) {
    // Must come before target_ changes, since it takes the mark off the old target. It also hides
    // the panel, which stays hidden if monster is null.
    TargetClear();
    target_ = monster;
    if (!monster) return;
    portrait->Set(monster->getInfo()->raceType, false);
    monsterAttributeIcon->Set(monster->getInfo()->raceType);
    tmp_name->setText(TargetTexts::buildName(*monster));
    TargetTexts::select(monster, true);
    showHealth(*monster);
    object()->setActive(true);
}

void BossTargetHud::TargetClear() {
    TargetTexts::select(target_, false);
    target_ = nullptr;
    object()->setActive(false);
}

void BossTargetHud::showHealth(const Monster& monster) {
    hpGauge->Set(&monster);
    if (tmp_Gauge) tmp_Gauge->setText(format("x{0}", hpGauge->getCurGauge() + 1));
}

void BossTargetHud::onFrame() {
    const Monster* const monster = target_;
    // A dead boss is drawn once more before the panel goes, so his gauge gets its last value.
    if (monster && (!monster->isInvalidTarget() || monster->IsDead())) showHealth(*monster);
    if (!monster || monster->isInvalidTarget()) TargetClear();
}

} // namespace game
