/*
 * Shows the map of one field and turns clicks on it into orders for the hero. Set chooses the
 * field, and the minimap, the info, the texts and the buttons to the neighbouring fields follow
 * from it. A click on the map or on a mark goes through goTo to the HeroController, but a gate of
 * another field leads to warpTo, which asks before points are spent. Until Set has found a field,
 * fieldData_ is null, and the click handlers and refreshes return early.
 */
#include "client/field/maps/RegionMapWindow.h"

#include "battle/world/BattleWorld.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/control/PaidWarp.h"
#include "client/battle/view/WorldProxy.h"
#include "client/battle/view/stage/BattleScene.h"
#include "client/field/maps/FieldInfoWidget.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/stores/IStore.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/field/FieldTable.h"
#include "data/quests/QuestChapterTable.h"
#include "engine/animation/Tween.h"
#include "engine/device/Input.h"
#include "engine/ui/Canvas.h"

namespace game {

AUTHORED(RegionMapWindow, WidgetWindow, tmp_fieldName, tmp_movePoint, info, minimap, Btn_Prev, Btn_Next,
         Btn_MyPosition, Btn_WarpPoint, optional(pkMark), transitionDuration, transitionScaleFrom,
         transitionEaseType)

constinit Event<const std::string&, SceneObject*> RegionMapWindow::monsterChosen;

void RegionMapWindow::onCreate() {
    onClick(minimap->clicktarget, [this] { OnMinimapClicked(); });
    minimap->onMinimapMark = [this](const MinimapMark& mark) { OnMinimapMark(mark); };
    minimap->linkWidge = info;
    onClick(Btn_Prev, [this] { Set(prevField_, true); });
    onClick(Btn_Next, [this] { Set(nextField_, true); });
    onClick(Btn_MyPosition, [this] { Set(CurrentBattle::getFieldId(), true); });
    onClick(Btn_WarpPoint, [this] { OnWarpPoint(); });
}
void RegionMapWindow::onEnable() {
    shown = this;
    OnEntityList(); // some may have gone while it was hidden, as by a cut scene
    listen(MinimapListStore::changed, [this] { OnEntityList(); });
}
void RegionMapWindow::onDisable() {
    shown = nullptr;
}

// --- What it shows ---

void RegionMapWindow::Set(const std::string& fieldId, bool enforce) {
    // The buttons pass prevField_ and nextField_ by reference, and DoInvalidate below overwrites
    // both, so fieldId must not be read after this line. An unknown id leaves the former field in
    // place.
    const FieldData* const field = Data::FieldTable()->Get(fieldId);
    if (!field) return;
    fieldData_ = field;
    minimap->Show(true);
    minimap->init(*field, enforce);
    info->Set(*field);
    OnEntityList();
    DoInvalidate();
}

void RegionMapWindow::Show(bool show) {
    SceneObject* const parent = object()->parent();
    const WindowManager* const windows = WindowManager::instance();
    // The parent is switched along with the window, unless it is the root of all windows: hiding
    // that would hide the others too.
    const bool isAlone = windows && windows->root->object() == parent; // what is around it are all windows
    if (parent && !isAlone) parent->setActive(show);
    WidgetWindow::Show(show);
    info->Show(false);
    // Set shows the minimap again, so a caller that wants to see the map of such a field calls
    // Show first and Set after it.
    if (fieldData_ && fieldData_->isField()) minimap->Show(false);
}

void RegionMapWindow::OnEntityList() {
    const BattleScene* const scene = BattleScene::instance();
    if (!fieldData_) return;
    // Elsewhere nobody is known. Those of the hero's field would stay there when they are gone.
    if (!scene || CurrentBattle::getFieldId() != fieldData_->id) return minimap->setEntityList({});
    minimap->setEntityList(scene->minimapStore_Entity.list());
    info->setEntityList(scene->minimapStore_Entity.list());
}

void RegionMapWindow::DoInvalidate() {
    if (!fieldData_) return;
    tmp_fieldName->setText(FieldDescTool::buildFieldName(fieldData_->id));
    GUIHelper::setInt(tmp_movePoint, mine().team.warppoint, true);
    EngineHelper::setActive(pkMark, fieldData_->pkMode);
    const auto* const table = Data::QuestChapterTable();
    const auto chapters = table->getChaptersByField(fieldData_->id);
    // Only the first chapter of a field counts, and its neighbours are the chapters with the next
    // lower and higher id. From chapter 12 the buttons lead to the fields of 11 and 13. Where
    // there is no such chapter the id stays empty, which hides the button.
    const auto fieldOf = [&](int32_t way) -> std::string {
        const QuestChapterData* const chapter =
            chapters.empty() ? nullptr : table->Get(chapters[0]->id + way);
        return chapter ? chapter->fieldId.get() : "";
    };
    prevField_ = fieldOf(-1);
    nextField_ = fieldOf(1);
    Btn_Prev->object()->setActive(!prevField_.empty());
    Btn_Next->object()->setActive(!nextField_.empty());
}

void RegionMapWindow::Transition(const Vector3& from) {
    if (transitionDuration == 0) return;
    SceneObject* const map = minimap->object();
    // Kept from the first run only: a later one may start while the map is still on its way, and
    // would take a place in between for the place of rest.
    if (!minimapOriPos_) minimapOriPos_ = map->position();
    map->setPosition(from);
    map->setLocalScale(transitionScaleFrom);
    Tween::moveInWorld(map, *minimapOriPos_, transitionDuration, {.ease = transitionEaseType});
    Tween::scale(map, Vector3::one, transitionDuration, {.ease = transitionEaseType});
}

// --- The hero's way ---

void RegionMapWindow::showTarget(const Vector3& place) {
    minimap->ShowTmpMark(MinimapMark::MarkType::TmpTarget, place, 999);
}

void RegionMapWindow::goTo(const Vector3& place, float dist) {
    // The callers have checked that fieldData_ is not null. Its id goes along with the place, as
    // the field may be another than the hero's. The mark is set even if there is no hero to send.
    if (HeroController* const hero = HeroController::current()) {
        hero->ResetAutoAction();
        hero->moveTo(fieldData_->id, place, dist, false, {});
    }
    showTarget(place);
}

void RegionMapWindow::OnMinimapClicked() {
    if (!fieldData_ || !CurrentBattle::getFieldData()) return;
    const auto point = Canvas::toLocal(Input::pointer(), *minimap->clicktarget);
    if (!point) return;
    const Vector3 place = fieldData_->calcWorldPosition(*point, minimap->mapScale());
    const bool isHere = CurrentBattle::getFieldData() == fieldData_;
    // Only the world of the hero's own field is at hand to tell closed ground, so a click in
    // another field goes on without this test.
    if (isHere && !WorldProxy::instance()->world().Unclosed(place)) return;
    goTo(place, 0.1f);
}

void RegionMapWindow::OnMinimapMark(const MinimapMark& mark) {
    if (!mark.npc || !fieldData_) return;
    const bool isGate = mark.npc->npcType == NpcType::WarpPointIn;
    // A gate in the hero's own field is walked to, at the place its data give. For other NPCs the
    // place is calculated back from where the mark lies on the map.
    if (isGate && CurrentBattle::getFieldData() != fieldData_) return warpTo(*mark.npc);
    const Vector2 place(mark.object()->localPosition());
    goTo(isGate ? mark.npc->pos : fieldData_->calcWorldPosition(place, minimap->mapScale()), -1);
}

void RegionMapWindow::warpTo(const NpcPointData& gate) const {
    constexpr int32_t mostWarps = 99; // beyond that no way leads there
    const int32_t cost = Data::FieldTable()->getWarpCost(CurrentBattle::getFieldData(), fieldData_);
    if (cost > mostWarps) return Toast::ShowMsg(Toast::Key("inaccessable_field"));
    // With 2 points and a cost of 3 the shop is offered, with exactly 3 the question comes. A cost
    // of 99 still passes the test above, 100 does not.
    if (mine().team.warppoint < cost) {
        ButtonHandler::OnGoToShop_Point("insufficient_warppoint", RewardType::WarpPoint);
        return;
    }
    // Copied because the answer comes later, when the window may show another field. For the same
    // reason the handler does not capture this.
    const std::string field = fieldData_->id, portal = gate.id;
    const auto answered = [field, portal](MessageWindowResultType answer) {
        if (answer == MessageWindowResultType::Yes) warpForPoints(field, portal);
    };
    MessageWindow::ShowYesNo("confirmwarp", answered, {toText(cost), FieldDescTool::buildFieldName(field)});
}

// Opens the store where warp points are sold. Behind it the map stays as it is: see WorldMapWindow.
void RegionMapWindow::OnWarpPoint() {
    if (ContentLocks::get().isLock(ContentLockType::Store, true)) return;
    IStore::get().open(StoreMenuCategory::Consumption, nullptr);
}

} // namespace game
