/*
 * Lets the player pick an attribute and sends it on confirmation. Set starts from the attribute in
 * force, taps move selected_ and redraw, and OnConfirm sends the request and closes the window.
 * The team's own value is not touched here: it changes when the reply is handled.
 */
#include "client/skills/learning/SkillDefaultAttackAttrWidget.h"

#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/points/InfoBar.h"
#include "data/parameters/GameParameters.h"
#include "data/presentation/ImgTable.h"
#include "data/skills/SkillTable.h"
#include "data/skills/operations/SkillOperation.h"
#include "messages/character/Settings.h"

namespace game {

AUTHORED(SkillDefaultAttackAttrListItem, Component, icon, text, selected, current)
AUTHORED(SkillDefaultAttackAttrWidget, WidgetWindow, rows<SkillDefaultAttackAttrListItem>(grid), price,
         Btn_Confirm)

void SkillDefaultAttackAttrListItem::Set(const AttributeType& type, bool) {
    // The picture is found by the name of the attribute; without an entry the icon gets an empty
    // path.
    const ImgData* const picture = Data::LoadedTable<ImgTable>().Get(EnumUtil<AttributeType>::ToString(type));
    GUIHelper::setSprite(icon, picture ? picture->img : TexturePath());
    text->setText(MonsterDescTool::BuildAttrName(type));
}

// The attribute of the plain attack: what the player has chosen, else that of his class.
static AttributeType currentType() {
    // None stands for no choice, so the search goes on with the class's skill 0.
    if (mine().team.defaultAttackAttrType != AttributeType::None) return mine().team.defaultAttackAttrType;
    const SkillData* const attack = Data::SkillTable()->GetSkill(mine().raceType(), 0);
    // Each link is tested before the next is followed, as the skill, its first operation or the
    // damage may be absent. In that case the result is None.
    const bool hits = attack && attack->oper0 && attack->oper0->damageOp.present();
    return hits ? attack->oper0->damageOp->attrType : AttributeType::None;
}

void SkillDefaultAttackAttrWidget::onCreate() {
    onClick(Btn_Confirm, [this] { OnConfirm(); });
}

void SkillDefaultAttackAttrWidget::Set() {
    // Starting from the present attribute keeps the button's last condition unmet until another
    // row is tapped.
    SetSelected(currentType());
}
void SkillDefaultAttackAttrWidget::SetSelected(AttributeType type) {
    selected_ = type;
    Invalidate();
}

void SkillDefaultAttackAttrWidget::DoInvalidate() {
    using enum AttributeType;
    // None is not in the list, so no row is marked while the present attribute is None.
    const std::vector attrTypes{Physical, Lightning, Ice, Poison, Fire};
    const AttributeType now = currentType();
    grid->SetData<SkillDefaultAttackAttrListItem>(
        attrTypes, [=, this](AttributeType type, SkillDefaultAttackAttrListItem& row) {
            // The two marks are independent: after opening they share a row, and a tap moves only
            // the first.
            row.selected->setActive(type == selected_);
            row.current->setActive(type == now);
            // The type is copied into the handler, which runs long after this loop.
            onClick(&row, [=, this] { SetSelected(type); });
        });
    const StorePriceInfo& cost = Data::LoadedTable<GameParameters>().setDefaultAttackAttrTypePrice;
    price->Set(cost, 1);
    offer(Btn_Confirm, true, ButtonHandler::Checker(cost, 1),
          need(now != selected_, "defaultattacktype.change"));
}

void SkillDefaultAttackAttrWidget::OnConfirm() {
    NetMsg::SetDefaultAttackAttrType request;
    request.attributeType = selected_;
    // The handler captures nothing of the window, which closes at once without waiting for the
    // reply.
    ask(this, request, [](const NetMsg::SetDefaultAttackAttrType::Result&) { InfoBar::Refresh(); });
    Close();
}

} // namespace game
