/*
 * Places a mark on a minimap, moves its label away from neighbours or the map's edge, and colours
 * it when it stands for a tower. Marks are reused, so reset() takes away what a mark stood for and
 * brings its label back to the top. Placement by world position remembers its last input and skips
 * the conversion when nothing has changed.
 */
#include "client/field/maps/MinimapMark.h"

#include <cmath>

#include "battle/entities/BossMark.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/time/UITimeUpdater.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "data/field/FieldData.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(MinimapMark, Component, markType, img, optional(buildSlider), optional(tmp_label),
         optional(alignTarget), optional(farArrow))

void MinimapMark::onCreate() {
    if (!isClickable()) return;
    GUIHelper::AddButtonHandler(img->object(), [this] {
        if (callback) callback(*this);
    });
}

void MinimapMark::reset() {
    npc = nullptr;
    entity = nullptr;
    partyMemberState = nullptr;
    callback = nullptr;
    lobbyNpc = nullptr;
    if (align_ != Top) setAlignment(Top);
}

void MinimapMark::setEntity(Entity& shown) {
    entity = &shown;
    const auto* const boss = dynamic_cast<BossMark*>(entity);
    if (boss && object()->active()) {
        UITimeUpdater::SetRemainTime(tmp_label, boss->despawnTime, true, false);
    }
}

// --- Its place ---

void MinimapMark::SetPos(const FieldData* fieldData, const Vector3& worldPos, float mapScale) {
    // The limit for the squared length, so a move of less than 0.00001 units counts as none.
    constexpr float sameDistance = 1e-10f; // squared
    if (placed_ && fieldData == fieldData_ && mapScale == mapScale_ &&
        (worldPos - worldPos_).sqrMagnitude() < sameDistance) {
        return;
    }
    SetPos(fieldData ? fieldData->calcMinimapPosition(worldPos, mapScale) : Vector3::zero);
    fieldData_ = fieldData;
    worldPos_ = worldPos;
    mapScale_ = mapScale;
    // Has to come last, because the overload called above clears it.
    placed_ = true;
}
void MinimapMark::SetPos(const Vector3& pos) {
    object()->setLocalPosition(pos);
    // A place given directly on the map has no world position, so the next placement by world
    // position must not be skipped as unchanged.
    placed_ = false;
}

// --- Its label ---

// The arrow of a mark points up or down.
static float turnArrow(SceneObject* arrow, float direction) {
    if (!arrow) return 0;
    Vector3 place = arrow->localPosition();
    // The distance stays and the side changes: an arrow at 12 goes to -12 for direction -1, and
    // back to 12 for 1.
    place.y = direction * std::abs(place.y);
    arrow->setLocalPosition(place);
    arrow->setLocalScale({1, direction, 1});
    return place.y;
}

void MinimapMark::setAlignment(int32_t align) {
    align_ = align;
    if (!alignTarget) return;
    // Read before the label is moved. As 0 means not yet known, the first label aligned sets the
    // distance for the others.
    if (initPos == 0) initPos = alignTarget->anchoredPosition.y;
    EngineHelper::setActive(farArrow, false);
    float& y = alignTarget->anchoredPosition.y;
    float arrowY = 0;
    if (align & Top) {
        y = initPos;
        arrowY = turnArrow(farArrow, 1);
    }
    if (align & Bottom) {
        y = -initPos;
        arrowY = turnArrow(farArrow, -1);
    }
    if (align & Far) {
        if (farArrow) {
            // From the middle of the arrow to the middle of the label, with a gap of 5. An arrow
            // at 20 that is 10 high and a label 16 high give 5 + 5 + 8 = 18, so the label stands
            // at 38, or at -38 below the mark.
            const float way = Rect::of(*farArrow).size().y / 2 + 5 + alignTarget->size().y / 2;
            arrowY += arrowY < 0 ? -way : way;
        }
        y = arrowY;
        EngineHelper::setActive(farArrow, true);
    }
}

void MinimapMark::ClipLabel(Vector2 size) {
    if (!tmp_label || tmp_label->alignment.x != 0.5f) return;
    const float half = tmp_label->preferredWidth() / 2, edge = size.x / 2, x = object()->localPosition().x;
    Vector3 place = tmp_label->object()->localPosition();
    // Kept before the first shift, so that clipping again starts from the label's own place and
    // shifts do not add up.
    if (!labelX_) labelX_ = place.x;
    place.x = *labelX_;
    // On a map 200 wide, a label 60 wide at a mark at -90 would reach to -120. It moves by 30 -
    // 100 + 90 = 20, and then ends at the edge, -100.
    if (x < 0 && x < half - edge) place.x = half - edge - x;
    if (x > 0 && x > edge - half) place.x = edge - x - half;
    tmp_label->object()->setLocalPosition({place.x, place.y, 0});
}

// --- As a tower ---

void MinimapMark::SetTowerColor(int32_t teamFlag, float buildingRate) {
    const Color side = MonsterTeamFlagType::getColor(teamFlag);
    // Until the tower is complete the icon has the Observer colour, and the bar's fill tells the
    // side. At 0.4 the bar is seen; at 0 and at 1 it is hidden.
    img->color = buildingRate == 1 ? side : MonsterTeamFlagType::getColor(MonsterTeamFlagType::Observer);
    Image* const fill =
        buildSlider && buildSlider->fill ? buildSlider->fill->object()->get<Image>() : nullptr;
    if (!fill) return;
    fill->color = side;
    buildSlider->object()->setActive(0 < buildingRate && buildingRate < 1);
    buildSlider->setValue(buildingRate);
}

} // namespace game
