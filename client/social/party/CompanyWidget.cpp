/*
 * Shows portrait, level and health of each monster that fights on the hero's side. SetMembers
 * picks them out of the battle's entities and fills the grid, and each row then reads the health
 * anew in every frame through its link.
 */
#include "client/social/party/CompanyWidget.h"

#include "battle/monsters/Monster.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/session/CurrentBattle.h"
#include "client/ui/windows/Window.h"
#include "data/field/FieldData.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(CompanyMemberWidget, Component, icon, hp, lv, vip)
AUTHORED(CompanyWidget, Component, rows<CompanyMemberWidget>(grid))

void CompanyMemberWidget::Set(const UnitLink& unit) {
    unit_ = unit;
    if (!unit_) return;
    icon->SetFullWithIconType(unit_->getInfo()->raceType, HeroPortraitWidget::IconType::Normal);
    GUIHelper::setInt(lv, unit_->Level());
    const FieldData* const field = CurrentBattle::getFieldData();
    vip->setActive(field && field->isVip(unit_->getUid()));
}

void CompanyMemberWidget::onFrame() {
    // A link that leads to no unit gives an empty bar.
    hp->setQuietly(unit_ ? unit_->getCurHpRatio() : 0);
}

void CompanyWidget::SetMembers(const std::vector<Entity*>& entities) {
    const WorldProxy* const world = WorldProxy::instance();
    members_.clear();
    for (Entity* const each : entities) {
        // Null entries and entities other than a Monster both come out as null here and are passed
        // over. Without a world nobody qualifies, so the list ends up empty and IsActivated turns
        // false.
        auto* const unit = dynamic_cast<Monster*>(each);
        if (unit && world && world->IsCompany(*unit)) members_.emplace_back(unit);
    }
    grid->SetData<CompanyMemberWidget>(members_,
                                       [](const UnitLink& unit, CompanyMemberWidget& row) { row.Set(unit); });
}

} // namespace game
