/*
 * Draws one field as a point on the map of the world and passes its clicks on. The name of the
 * object is the field's id, by which Invalidate finds the name to show and the PK mark.
 * WorldMapWidget calls SetState to show the hero and the choice, and gets the clicks through
 * OnClick.
 */
#include "client/field/maps/WorldMapPointWidget.h"

#include "client/field/maps/WorldMapWidget.h"
#include "client/net/session/Session.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/helpers/GUIHelper.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(WorldMapPointWidget, Component, open, closed, quest, selected, tmp_areaname, pkMark, unselectedColor,
         selectedColor)

void WorldMapPointWidget::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] { OnClick(); });
}

// The field plays no part in this: the points are open or closed together, by whether the session
// has a team.
WorldMapPointWidget::StateType WorldMapPointWidget::GetCurrentState() const {
    return Session::getTeamInfo() ? StateType::Open : StateType::Closed;
}

void WorldMapPointWidget::Invalidate() {
    const auto* const fields = Data::FieldTable();
    const FieldData* const field = fields ? fields->Get(fieldId()) : nullptr;
    tmp_areaname->setText(field ? FieldDescTool::buildFieldName(fieldId()) : "");
    open->setActive(GetCurrentState() == StateType::Open);
    closed->setActive(GetCurrentState() == StateType::Closed);
    quest->setActive(false);
    InvalidatePkMark(field);
}

void WorldMapPointWidget::InvalidatePkMark(const FieldData* field) {
    TexturePath picture;
    if (field) {
        const auto& parameters = *Data::GameParameters();
        picture = field->isPKArea() ? parameters.worldMapPointPkMark : parameters.worldMapPointNonPkMark;
    }
    // Without a field the path stays empty and the mark is hidden. The size follows the picture
    // only if the sprite could be set.
    pkMark->object()->setActive(static_cast<bool>(picture));
    if (picture && GUIHelper::setSprite(pkMark, picture)) pkMark->setNativeSize();
}

void WorldMapPointWidget::SetState(bool hero, bool isSelected) {
    // These two are independent: with the hero in A and B chosen, A has the marker and B the
    // coloured name.
    selected->setActive(hero);
    tmp_areaname->color = isSelected ? selectedColor : unselectedColor;
}

void WorldMapPointWidget::OnClick() {
    if (GetCurrentState() == StateType::Closed) return;
    if (auto* const world = object()->getInParents<WorldMapWidget>()) world->OnPointClicked(*this);
}

} // namespace game
