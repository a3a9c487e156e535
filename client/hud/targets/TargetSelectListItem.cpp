/*
 * Shows one unit of the target list and, on a tap, makes it the hero's main target. Set fills the
 * row and keeps a link to the unit; OnClick later resolves that link and switches the hero's
 * controller to a targeted attack.
 */
#include "client/hud/targets/TargetSelectListItem.h"

#include "client/battle/control/HeroController.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/net/session/CurrentBattle.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/widgets/HeroPortraitWidget.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "core/math/PlaneGeometry.h"
#include "engine/templates/Authored.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(TargetSelectListItem, Component, monsterIcon, avt, monsterName, distance, enemy)

void TargetSelectListItem::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] { OnClick(); });
}

void TargetSelectListItem::Set(const Monster& hero, Monster& monster) {
    monster_ = &monster;
    monsterIcon->Set(monster.getInfo()->raceType, false);
    monsterName->setText(MonsterDescTool::BuildName(monster));
    // Switched both ways, since the row may have shown another unit before.
    avt->object()->setActive(monster.isPlayer());
    if (monster.isPlayer()) avt->Set(monster.getUid(), monster.teamName().get());
    enemy->setActive(hero.isEnemy(&monster));
    GUIHelper::setFloat(distance, MathHelper::CalcDist2D(hero.getPos(), monster.getPos()), 1);
}

void TargetSelectListItem::OnClick() {
    Monster* const hero = CurrentBattle::hero();
    IBattleUI* const ui = IBattleUI::instance;
    // Checked at the tap, as the unit may be gone or no longer an enemy since Set; a tap on an
    // ally does nothing.
    if (!hero || !monster_ || !ui || !ui->heroController() || !hero->isEnemy(monster_)) return;
    ui->skillUseHandler()->SetMainTarget(*hero, monster_);
    ui->heroController()->TargetedAttack = true;
}

} // namespace game
