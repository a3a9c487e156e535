#pragma once

#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "client/assets/text/LocalStringMgr.h"
#include "client/battle/view/UnitLink.h"
#include "client/field/maps/MinimapListStore.h"
#include "client/field/maps/MinimapMarkPool.h"
#include "client/net/stores/PartyManager.h"
#include "client/ui/windows/WidgetBase.h"

namespace game {

class EventObserverMinimapButton;
class FieldData;

// The map of a field, with the hero, his party, and whoever and whatever else is there. The battle's list of
// them comes from MinimapListStore:
//
//     minimap->onMinimapMark = [this](MinimapMark& mark) { walkTo(*mark.npc); }; // before the marks are made
//     minimap->init(field, false);
//     listen(MinimapListStore::changed, [this] {
//         minimap->setEntityList(BattleScene::instance()->minimapStore_Entity.list());
//     });
class MinimapWidget : public WidgetBase, public LocalStringMgr::IInvalidate {
public:
    using Mark = MinimapMarkPool::Mark;
    using MarkType = MinimapMark::MarkType;
    using Points = std::vector<std::shared_ptr<const NpcPointData>>;

    // --- Set by its template ---
    float UpdateInterval = 0.5f;  // seconds; only the hero is placed in each frame
    Ref<SceneObject> root;        // shown where the field wants a minimap by itself
    Ref<SceneObject> clicktarget; // its window knows what a click does
    Ref<Image> map;
    std::string mapDetail;       // which larger variant of the picture it shows, in the size of the plain one
    Ref<Rect> mapViewport;       // as wide as the map is shown; none for its own size
    Ref<SceneObject> resrc;      // has one mark of each kind, to copy
    Ref<Rect> iconPivot;         // has the marks
    bool heroPosCentered = true; // the map moves under the hero
    bool resizeViewport = false; // it becomes as large as the map
    Ref<Label> tmp_fieldName, channelNumber;
    Ref<WidgetBase> linkWidge;   // hidden with the map
    Ref<Rect> linkArea;          // makes room for the map while that is shown
    Ref<Rect> minimapGroundRect; // what a spectator sees of the field
    Ref<EventObserverMinimapButton> eventObserverMinimapBtn;

    std::function<void(MinimapMark&)> onMinimapMark; // a click on a point of the field

    // --- The field ---

    // `enforce` makes the same field's points anew. The picture is that of the field, or another one. Gives
    // whether the field has a picture.
    bool init(const FieldData& data, bool enforce, Texture* spMinimap = nullptr);
    void Clear();                                             // the battle is over
    const FieldData* fieldData() const { return fieldData_; } // or null
    float mapScale() const { return mapScale_; }
    // Shown only for a field that has a map.
    void setActiveByMinimapFieldData();
    // The points of a field that the map shows. For the hero's field they include the shops of events.
    static Points pointsOf(const FieldData& field);

    // --- Who is there ---

    void OnEnterHero(bool enterField);
    void refreshHeroInfo(); // he is to be seen, above all others
    // Shows this list from the next frame on.
    void setEntityList(const MinimapListStore::List& list) { newEntityList_ = list; }
    // One that is there keeps its mark. The kind follows from the entity unless it is given; none for whom
    // maps do not show.
    Mark AddEntity(Entity& entity, MarkType setMarktype = MarkType::None);
    void RemoveEntity(const Entity& entity);
    // A mark that is not in that list: whoever has asked for it moves it, and drops it before the entity
    // goes. A click on it reaches onMinimapMark, without a point.
    Mark createEntityMark(Entity& entity);
    void SetTowerState(uint64_t towerId, int32_t teamFlag, float buildingRate);
    static void ApplyShopTypeInfoToMark(const NpcPointData& npcPoint, MinimapMark& mark);

    // --- What else it shows ---

    // Shows a mark for so many seconds, or until the hero is near.
    void ShowTmpMark(MarkType markType, const Vector3& pos, float time);
    void ShowPath(const std::vector<Vector3>& path, float time, const Color& color);
    void ClearPath();
    void SetChannelText(bool enable, int32_t number);

    // --- For those who only watch: see MinimapObserver.cpp. The distance is that of their camera ---

    void InitGlobalMoba(bool watches);                              // before init, also for players
    void SelectHero_Observer(Entity* entity, MarkType setMarktype); // follows a unit, or nobody
    // Removes nothing. It tells whether the map follows this unit.
    bool RemoveEntity_Observer(const Entity& entity) const { return hero_.get() == &entity; }
    void MinimapFocusRect(const Vector3& pos, float dis);
    Vector3 OnClickObserverMinimap(float dis) const; // the place that he holds; only in a field
    // Keeps the view within the map: as a place of the world, and on the map.
    Vector3 CorrectObserverCameraPos(const Vector3& pos, float dis);
    Vector3 CorrectByGroundRect(const Vector3& localPos, float dis) const;

    bool isActive() const override { return WidgetBase::isActive(); }
    void Invalidate() override { WidgetBase::Invalidate(); }
    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    using Members = PartyManager::Members;

    MinimapMarkPool& pool();
    void showPicture(Texture* picture); // that of the field for none

    // --- The field's points: see MinimapPoints.cpp ---
    void makePoint(const std::shared_ptr<const NpcPointData>& point);
    void labelWarp(MinimapMark& mark);
    void dropPoints();

    // --- The hero ---
    void placeHero();
    void centerOn(const Vector3& place);

    // --- The others: see MinimapEntities.cpp ---
    void applyEntities();
    void removeEntity(uint64_t uid);
    void dropEntities();
    void listParty();
    void addMembers(const Members& members);
    void dropParty();
    void refreshMarks();
    void refreshParty(bool visible);
    void refreshQuestTarget();
    void refreshPeople();

    Vector3 onMap(const Vector3& pos) const;
    static uint64_t battleStateId();

    MinimapMarkPool pool_;
    const FieldData* fieldData_ = nullptr;
    float mapScale_ = 1;
    bool isEnteredField_ = false;
    float updateDelay_ = 0;
    Vector2 orgOffsetMin_; // of the link area

    std::vector<Mark> marks_; // of points
    std::unordered_map<uint64_t, Mark> entities_;
    std::unordered_map<uint64_t, Mark> towers_; // some of both, also by the uid of their point
    std::vector<Mark> partyMarks_;
    std::optional<MinimapListStore::List> newEntityList_;

    Mark heroMark_, questTarget_, tmpMark_;
    UnitLink hero_;                                 // whom it follows
    MarkType prevMonsterMarkType_ = MarkType::None; // his mark, before a spectator chose him
    float tmpMarkRemainTime_ = 0;
    Vector3 tmpMarkPos_;
    std::vector<Ref<SceneObject>> paths_;
};

} // namespace game
