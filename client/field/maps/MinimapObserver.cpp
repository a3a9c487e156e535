// The minimap of those who watch the battle of two guilds.
#include "battle/monsters/Monster.h"
#include "client/field/maps/EventObserverMinimapButton.h"
#include "client/field/maps/MinimapWidget.h"
#include "client/net/session/CurrentBattle.h"
#include "client/ui/helpers/EngineHelper.h"
#include "data/field/FieldData.h"

namespace game {

// A spectator sees the whole map, a player what is around his hero.
void MinimapWidget::InitGlobalMoba(bool watches) {
    // Has to be settled before the picture is shown: without a viewport, showPicture uses a scale
    // of 1.
    heroPosCentered = !watches;
    if (!watches) mapViewport = nullptr;
    EngineHelper::setActive(minimapGroundRect, watches);
    if (eventObserverMinimapBtn) eventObserverMinimapBtn->setEnabled(watches);
}

void MinimapWidget::SelectHero_Observer(Entity* entity, MarkType setMarktype) {
    // The unit followed until now goes back among the other marks, with the kind saved when it was
    // chosen. This has to happen before that kind is overwritten below.
    if (Monster* const last = hero_; last && last != CurrentBattle::hero()) {
        hero_ = nullptr;
        AddEntity(*last, prevMonsterMarkType_);
    }
    Monster* const next = entity ? entity->asMonster() : nullptr;
    if (!next) {
        // A hidden hero mark also stops placeHero, so the map no longer moves.
        if (heroMark_) heroMark_->object()->setActive(false);
        return;
    }
    // The hero's mark stands for this unit from now on; with its own mark it would be shown twice.
    RemoveEntity(*next);
    hero_ = next;
    prevMonsterMarkType_ = setMarktype;
    refreshHeroInfo();
}

// --- The camera's view on the map ---

// The size of the map's picture for each unit of the spectator's distance.
static constexpr Vector2 MINIMAP_GROUND_RECT_RATE{5 / 3.0f, 4 / 3.0f};

void MinimapWidget::MinimapFocusRect(const Vector3& pos, float dis) {
    if (!minimapGroundRect) return;
    // The rectangle lies where the camera looks. A distance of 30 makes it 50 wide and 40 high.
    minimapGroundRect->object()->setLocalPosition(onMap(pos));
    minimapGroundRect->setSize(MINIMAP_GROUND_RECT_RATE * dis);
}

Vector3 MinimapWidget::OnClickObserverMinimap(float dis) const {
    const Vector3 place = CorrectByGroundRect(eventObserverMinimapBtn->GetMinimapLocalPos(), dis);
    return fieldData_->calcWorldPosition(Vector2(place), mapScale_);
}

// Goes from the world to the map, limits the view there, and comes back. Without a field there is
// no map to limit it, and the position stays as it is.
Vector3 MinimapWidget::CorrectObserverCameraPos(const Vector3& pos, float dis) {
    if (!fieldData_) return pos;
    return fieldData_->calcWorldPosition(Vector2(CorrectByGroundRect(onMap(pos), dis)), mapScale_);
}

Vector3 MinimapWidget::CorrectByGroundRect(const Vector3& localPos, float dis) const {
    if (!minimapGroundRect || !eventObserverMinimapBtn) return localPos;
    const SceneObject& mask = *eventObserverMinimapBtn->object();
    const Vector2 half = MINIMAP_GROUND_RECT_RATE * (dis / 2);
    const Vector2 middle(mask.localPosition()), room = mask.get<Rect>()->size() / 2;
    Vector3 place = localPos;
    const auto correct = [&](float Vector3::*at, float Vector2::*x) {
        // With a distance of 30 the view reaches 25 to each side. In a mask 200 wide around 0, a
        // place at 90 would reach 115, so it moves to 75. When the view is wider than the mask,
        // the second check wins and the view ends at the right or upper edge.
        if (place.*at - half.*x < middle.*x - room.*x) place.*at = middle.*x - room.*x + half.*x;
        if (middle.*x + room.*x < place.*at + half.*x) place.*at = middle.*x + room.*x - half.*x;
    };
    correct(&Vector3::x, &Vector2::x);
    correct(&Vector3::y, &Vector2::y);
    return place;
}

} // namespace game
