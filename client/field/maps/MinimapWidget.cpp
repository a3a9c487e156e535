/*
 * Shows the picture of a field with marks for its points, the hero and others on it. init() sets
 * the field, then the picture, which decides mapScale_, and then places the points by that scale.
 * From then on onFrame() takes over a new list of entities and moves the hero in each frame, and
 * refreshes the rest at intervals. With no field set, as after Clear(), onFrame() leaves the marks
 * alone.
 */
#include "client/field/maps/MinimapWidget.h"

#include <utility>

#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/field/maps/EventObserverMinimapButton.h"
#include "client/field/maps/MapFrame.h"
#include "client/net/session/CurrentBattle.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/math/PlaneGeometry.h"
#include "data/field/FieldData.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(MinimapWidget, WidgetBase, UpdateInterval, optional(root), clicktarget, map, mapDetail,
         optional(mapViewport), resrc, iconPivot, heroPosCentered, resizeViewport, optional(tmp_fieldName),
         optional(channelNumber), optional(linkWidge), optional(linkArea), optional(minimapGroundRect),
         optional(eventObserverMinimapBtn))

// The distance of the lower left corner from its anchor.
static Vector2 offsetMin(const Rect& rect) {
    return rect.anchoredPosition - rect.sizeDelta * rect.pivot;
}
// The upper right corner stays where it is. With a size of 100, a pivot of 0.5 and a position of
// 0, the lower corner is at -50; moving it to 0 gives a size of 50 and a position of 25, and the
// other corner is still at 50.
static void setOffsetMin(Rect& rect, Vector2 offset) {
    const Vector2 high = offsetMin(rect) + rect.sizeDelta;
    rect.setSizeDelta(high - offset);
    rect.anchoredPosition = offset + rect.sizeDelta * rect.pivot;
}

void MinimapWidget::onCreate() {
    // Kept before Show(false) can set it to zero, as Show(true) brings it back from here.
    if (linkArea) orgOffsetMin_ = offsetMin(*linkArea);
    listen(PartyManager::onPartyStateChanged, [this] { listParty(); });
}

// Filled at first use. Without resrc or iconPivot it stays empty and gives no marks, so callers
// have to check what they get.
MinimapMarkPool& MinimapWidget::pool() {
    if (!pool_.inited() && resrc && iconPivot) {
        pool_.init(resrc->allInTree<MinimapMark>(true), iconPivot->object());
    }
    return pool_;
}

void MinimapWidget::Show(bool show) {
    // Showing the map again does not bring this widget back.
    if (!show && linkWidge) linkWidge->Show(false);
    if (linkArea) setOffsetMin(*linkArea, show ? orgOffsetMin_ : Vector2::zero);
    WidgetBase::Show(show);
}

// --- The field ---

bool MinimapWidget::init(const FieldData& data, bool enforce, Texture* spMinimap) {
    if (&data != fieldData_ || enforce) {
        // Making the same field anew keeps its entities; another field starts without them.
        if (&data != fieldData_) dropEntities();
        dropPoints();
        // Kept by address, so the data has to live until Clear or the next field. The steps below
        // read it.
        fieldData_ = &data;
        DoInvalidate();
        // Before the points, because their places depend on the scale that is found here.
        showPicture(spMinimap);
        for (const auto& point : pointsOf(data)) makePoint(point);
    }
    // Done in each call, even when the field is the same and nothing above was made anew.
    OnEnterHero(CurrentBattle::hero() && CurrentBattle::getFieldId() == data.id);
    if (!questTarget_) questTarget_ = pool().make(MarkType::QuestTarget);
    return static_cast<bool>(data.minimap);
}

void MinimapWidget::showPicture(Texture* picture) {
    if (picture) {
        GUIHelper::setTexture(map, picture);
    } else {
        GUIHelper::setSprite(map, fieldData_->minimap);
    }
    // Takes the size of the plain picture. The variant is set afterwards, so that it fills that
    // size instead of its own.
    map->setNativeSize();
    if (!picture && !mapDetail.empty()) {
        GUIHelper::setSpriteWithVarient(map, fieldData_->minimap, mapDetail);
    }
    Rect& mapRect = Rect::of(*map->object());
    if (mapViewport && resizeViewport) mapViewport->setSize(mapRect.size());
    const float width = mapRect.size().x;
    // A viewport 300 wide and a picture 600 wide give 0.5. If the viewport has just taken the
    // picture's size, the scale is 1, as it is without a viewport or for a picture without width.
    mapScale_ = mapViewport && width > 0 ? mapViewport->size().x / width : 1;
    map->object()->setLocalScale(Vector3::one * mapScale_);
    map->object()->setLocalRotation(Quaternion::Euler(0, 0, fieldData_->minimapRot));
    if (iconPivot) iconPivot->setSize(mapRect.size());
}

void MinimapWidget::Clear() {
    dropParty();
    dropEntities();
    dropPoints();
    // A list still waiting has plain pointers to entities of the battle that ends, and must not be
    // applied in the next field.
    newEntityList_.reset();
    fieldData_ = nullptr;
}

void MinimapWidget::setActiveByMinimapFieldData() {
    Show(fieldData_ && !fieldData_->minimap.path().empty());
    EngineHelper::setActive(root, fieldData_ && fieldData_->defaultMinimapEnabled());
}

void MinimapWidget::DoInvalidate() {
    if (fieldData_) GUIHelper::setText(tmp_fieldName, FieldDescTool::buildFieldName(fieldData_->id));
}

void MinimapWidget::SetChannelText(bool enable, int32_t number) {
    if (EngineHelper::setActive(channelNumber, enable)) GUIHelper::setFormat(channelNumber, number);
}

Vector3 MinimapWidget::onMap(const Vector3& pos) const {
    // Without a field there is no conversion, and places fall on the origin.
    return fieldData_ ? fieldData_->calcMinimapPosition(pos, mapScale_) : Vector3::zero;
}

// --- In each frame ---

void MinimapWidget::onFrame() {
    WidgetBase::onFrame();
    if (!fieldData_) return;
    applyEntities();
    placeHero();
    const float seconds = FrameLoop::deltaTime();
    // The time runs down just while there is such a mark.
    if (tmpMark_ && (tmpMarkRemainTime_ -= seconds) <= 0) MinimapMarkPool::drop(tmpMark_);
    // The delay starts at 0, so the first frame with a field refreshes at once. With 0.5 seconds
    // and 60 frames a second, the next refresh comes about 30 frames later.
    updateDelay_ -= seconds;
    if (updateDelay_ > 0) return;
    updateDelay_ = UpdateInterval;
    if (CurrentBattle::getFieldData()) refreshMarks();
}

// --- The hero ---

void MinimapWidget::OnEnterHero(bool enterField) {
    isEnteredField_ = enterField;
    // Back to the player's own hero, whomever a spectator has followed.
    hero_ = CurrentBattle::hero();
    refreshHeroInfo();
    // After refreshHeroInfo, which shows the mark in any case; for a field that he is not in, it
    // is hidden again here.
    if (heroMark_) heroMark_->object()->setActive(enterField);
    for (const auto& [uid, mark] : entities_) EngineHelper::setActive(mark.get(), enterField);
    if (enterField) listParty();
}

void MinimapWidget::refreshHeroInfo() {
    if (!heroMark_) heroMark_ = pool().make(MarkType::Hero);
    if (!heroMark_) return;
    heroMark_->object()->setActive(true);
    heroMark_->object()->toLast();
}

void MinimapWidget::placeHero() {
    if (!hero_ && isEnteredField_) hero_ = CurrentBattle::hero(); // the server has described him anew
    const Monster* const hero = hero_;
    if (!hero || !heroMark_ || !heroMark_->object()->activeSelf()) return;
    BattleCamera* const camera = BattleCamera::instance();
    const float viewAngle = camera ? camera->GetDafaultViewConfig().angle : 0;
    heroMark_->SetPos(onMap(hero->getPos()));
    // The camera's angle is taken out of the hero's own. An angle of 45 and a hero turned by 30
    // give -(90 - 45 + 30) = -75.
    heroMark_->object()->setLocalRotation(Quaternion::Euler(0, 0, -(90 - viewAngle + hero->getRot())));
    // Uses the place just set on the mark, so it has to follow SetPos.
    if (heroPosCentered) centerOn(heroMark_->object()->localPosition());
}

// Moves the map so that the place is in the middle, as far as its edges allow.
void MinimapWidget::centerOn(const Vector3& place) {
    Rect& mapRect = Rect::of(*map->object());
    const SceneObject* const frame = mapRect.object()->parent();
    if (!frame) return;
    // A hero at (30, -10) asks for an offset of (-30, 10), which is then limited by the sizes of
    // the map and its frame.
    const Vector2 offset = keepInFrame(-Vector2(place), mapRect.size(), frame->get<Rect>()->size());
    mapRect.anchoredPosition = offset;
    // The marks lie below iconPivot, so it gets the same offset as the picture; otherwise they
    // would slide off their places.
    iconPivot->anchoredPosition = offset;
}

// --- What else it shows ---

void MinimapWidget::ShowTmpMark(MarkType markType, const Vector3& pos, float time) {
    // One temporary mark at a time: the last one goes even when the new kind has no template.
    MinimapMarkPool::drop(tmpMark_);
    tmpMark_ = pool().make(markType);
    if (!tmpMark_) return;
    tmpMark_->SetPos(onMap(pos));
    tmpMarkPos_ = pos;
    tmpMarkRemainTime_ = time;
}

void MinimapWidget::ShowPath(const std::vector<Vector3>& path, float time, const Color& color) {
    if (!iconPivot) return;
    auto* const line = SceneObject::create("LineRenderer", iconPivot->object())->add<Polyline>();
    line->color = color;
    // Clicks go through the line to the marks.
    line->catchesPointer = false;
    // Converted once, with the present field and scale; a path does not follow later changes of
    // them.
    for (const Vector3& place : path) line->points.emplace_back(onMap(place));
    paths_.emplace_back(line->object());
    // Either this timer or ClearPath may come first. Both look at their Ref before they destroy
    // the line, so the later one finds nothing to do.
    startForLife(EngineHelper::delayed(time, [line = Ref(line->object())] {
        if (line) line->destroy();
    }));
}
void MinimapWidget::ClearPath() {
    for (const auto& line : std::exchange(paths_, {})) {
        if (line) line->destroy();
    }
}

} // namespace game
