// Who is in the battle besides the hero, as a minimap shows it.
#include "battle/monsters/Monster.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/maps/MinimapWidget.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/net/session/CurrentBattle.h"
#include "core/math/PlaneGeometry.h"
#include "data/field/FieldData.h"
#include "data/quests/QuestTask.h"
#include "state/quests/QuestInfo.h"

namespace game {

// --- Kinds ---

using MarkType = MinimapMark::MarkType;

// The hero is recognized first, before his relation to himself is asked. Pets, everybody who isn't
// an enemy, and all monsters while there is no world get None. An enemy boss is a DungeonBoss only
// in a boss dungeon, elsewhere an Enemy like others.
static MarkType markOf(Monster& monster) {
    const WorldProxy* const world = WorldProxy::instance();
    if (world && world->isHero(&monster)) return MarkType::Hero;
    if (monster.isPet() || !world || world->getRelationWithHero(monster) != Relation::Enemy) {
        return MarkType::None;
    }
    const bool isDungeonBoss = monster.boss() && CurrentBattle::getBattleType() == BattleType::BossDungeon;
    return isDungeonBoss ? MarkType::DungeonBoss : MarkType::Enemy;
}
// Chooses the mark by the kind of entity, and leaves monsters to the overload above. None means
// that the entity gets no mark.
static MarkType markOf(Entity& entity) {
    switch (entity.entityType()) {
        case EntityType::Monster:
            return markOf(*entity.asMonster());
        case EntityType::Chaos:
            return MarkType::Chaos;
        case EntityType::BossMark:
            return MarkType::FieldBoss;
        case EntityType::Flag:
            return MarkType::Flag;
        case EntityType::EventShop:
            return MarkType::EventShop;
        case EntityType::Storm:
            return MarkType::Storm;
        case EntityType::DropBox:
            return MarkType::DropBox;
        case EntityType::SkyLightTower:
            return MarkType::SkyLightTower;
        case EntityType::PartyMark:
            return MarkType::TeamMember;
        default:
            return MarkType::None;
    }
}

// Compares by the order of the enumerators, so a kind inserted between these two would count as a
// tower as well.
static bool isTower(MarkType type) {
    return type == MarkType::SkyLightTower ||
           (MarkType::GlobalMoba_MainTower_Red <= type && type <= MarkType::GlobalMoba_SubTower_Blue);
}

// --- Entities ---

MinimapWidget::Mark MinimapWidget::AddEntity(Entity& entity, MarkType setMarktype) {
    // None as an argument means that the entity decides; any other type overrides it.
    const MarkType type = setMarktype == MarkType::None ? markOf(entity) : setMarktype;
    const bool isBossShown = CurrentBattle::getBattleType() == BattleType::BossDungeon;
    if (type == MarkType::None || type == MarkType::Hero || (type == MarkType::FieldBoss && isBossShown)) {
        return {};
    }
    const auto known = entities_.find(entity.getUid());
    // An entity with a known uid takes over the mark that is there instead of getting a second
    // one. This also covers a new object that comes under an old uid.
    Mark mark = known == entities_.end() ? Mark() : known->second;
    if (!mark) mark = pool().take(type);
    if (!mark) return {};
    mark->object()->setActive(entity.ShowToMinimap());
    mark->setEntity(entity);
    mark->SetPos(fieldData_, entity.getPos(), mapScale_);
    entities_[entity.getUid()] = mark;
    // Towers are entered a second time, so that SetTowerState finds them by uid. removeEntity has
    // to clear both maps.
    if (isTower(type)) towers_[entity.getUid()] = mark;
    return mark;
}

// Makes a mark of its own that doesn't enter entities_. So removeEntity and applyEntities don't
// touch it, and refreshMarks doesn't move it.
MinimapWidget::Mark MinimapWidget::createEntityMark(Entity& entity) {
    const MarkType type = markOf(entity);
    Mark mark = type == MarkType::None ? Mark() : pool().make(type);
    if (!mark) return {};
    mark->setEntity(entity);
    mark->SetPos(fieldData_, entity.getPos(), mapScale_);
    if (mark->isClickable()) mark->callback = onMinimapMark;
    if (type == MarkType::SkyLightTower) towers_[entity.getUid()] = mark;
    return mark;
}

void MinimapWidget::RemoveEntity(const Entity& entity) {
    removeEntity(entity.getUid());
}
// The uid is taken by value, because dropEntities passes the key of the very entry that is erased
// here.
void MinimapWidget::removeEntity(uint64_t uid) {
    const auto found = entities_.find(uid);
    if (found == entities_.end()) return;
    // The type is read while the mark is still held, before the pool gets it back.
    if (found->second && isTower(found->second->markType)) towers_.erase(uid);
    pool_.giveBack(found->second);
    entities_.erase(found);
}
void MinimapWidget::dropEntities() {
    while (!entities_.empty()) removeEntity(entities_.begin()->first);
}

// Brings the marks up to date with a new list of entities. Those of entities that are still there stay.
void MinimapWidget::applyEntities() {
    if (!newEntityList_) return;
    // Takes the list out, so that each one is applied only once and later calls return at once.
    const MinimapListStore::List list = *std::exchange(newEntityList_, std::nullopt);
    std::unordered_map<uint64_t, Entity*> present;
    // If a uid occurs twice, emplace keeps the first entity.
    for (Entity* const each : list) present.emplace(each->getUid(), each);
    // Collected first, since removeEntity erases from the map that the loop is going through.
    std::vector<uint64_t> gone;
    for (const auto& [uid, mark] : entities_) {
        const auto found = present.find(uid);
        if (found == present.end()) {
            gone.push_back(uid);
        } else if (mark && mark->entity == found->second) {
            // What remains in present needs a mark. With marks for 1 and 2 and a new list of 2 and
            // 3, 1 goes to gone, 2 is struck out and 3 remains. If 2 is now another object or its
            // mark is lost, it remains too and AddEntity sets it anew.
            present.erase(found);
        }
    }
    for (const uint64_t uid : gone) removeEntity(uid);
    // Goes through the list and not through present, whose order is arbitrary, so marks are added
    // in the order of the list.
    for (Entity* const each : list) {
        if (present.contains(each->getUid())) AddEntity(*each);
    }
}

void MinimapWidget::SetTowerState(uint64_t towerId, int32_t teamFlag, float buildingRate) {
    const auto found = towers_.find(towerId);
    // A state for a tower without a mark is dropped.
    if (found != towers_.end() && found->second) found->second->SetTowerColor(teamFlag, buildingRate);
}

// --- The party ---

uint64_t MinimapWidget::battleStateId() {
    return CurrentBattle::getBattleStateId();
}

void MinimapWidget::listParty() {
    // The marks are rebuilt from nothing each time, so a member who has left needs no search.
    // Before the field is entered there are none.
    dropParty();
    if (!isEnteredField_) return;
    for (const auto party : {PartyManager::PartyType::Field, PartyManager::PartyType::Dungeon})
        addMembers(PartyManager::instance().GetMembers(party));
}
void MinimapWidget::addMembers(const Members& members) {
    const WorldProxy* const world = WorldProxy::instance();
    for (const auto& member : members) {
        // Only members in the same battle as the player get a mark; one without a state counts as
        // elsewhere. The hero is left out.
        const bool isHere = member->state && member->state->battleStateId == battleStateId();
        if (!isHere || (world && world->isHero(member->teamId))) continue;
        const Mark mark = pool().take(MarkType::TeamMember);
        // Without a mark from the pool, the remaining members are left out too.
        if (!mark) return;
        mark->object()->setActive(true);
        mark->SetPos(onMap(member->state->position()));
        // The mark keeps the member's state, which refreshParty reads later without a check.
        mark->setPartyMember(member->state);
        partyMarks_.push_back(mark);
    }
}
void MinimapWidget::dropParty() {
    for (const Mark& mark : partyMarks_) pool_.giveBack(mark);
    partyMarks_.clear();
}

// --- Now and then ---

void MinimapWidget::refreshMarks() {
    // Positions belong to the battle's field, so the marks are hidden while the map shows another
    // one. In a boss dungeon they stay visible whatever the field.
    const bool visible = CurrentBattle::getFieldData() == fieldData_ ||
                         CurrentBattle::getBattleType() == BattleType::BossDungeon;
    for (const auto& [uid, mark] : entities_) {
        MinimapMark* const shown = mark;
        if (!shown) continue;
        // Uses the entity without a check, so its mark has to be removed before the entity goes.
        shown->object()->setActive(visible && shown->entity->ShowToMinimap());
        shown->SetPos(fieldData_, shown->entity->getPos(), mapScale_);
    }
    refreshParty(visible);
    refreshQuestTarget();
    refreshPeople();
    constexpr float arrived = 5; // metres
    const Monster* const hero = hero_;
    // The temporary mark has served its purpose once the hero is within 5 metres. While another
    // field is shown, his position means nothing on this map, so nothing is dropped.
    if (tmpMark_ && visible && hero && MathHelper::IsNear2d(hero->getPos(), tmpMarkPos_, arrived)) {
        MinimapMarkPool::drop(tmpMark_);
    }
}

void MinimapWidget::refreshParty(bool visible) {
    for (const Mark& mark : partyMarks_) {
        if (!mark) continue;
        const auto& state = *mark->partyMemberState;
        mark->object()->setActive(visible && state.online() && state.battleStateId == battleStateId());
        const Combatant* const view = WorldProxy::instance()->findCombatant(state.teamId);
        // A combatant in the world gives the position if there is one for this member; otherwise
        // the one in the party's state has to do.
        mark->SetPos(fieldData_, view ? view->getPos() : state.position(), mapScale_);
    }
}

void MinimapWidget::refreshQuestTarget() {
    if (!questTarget_) return;
    const auto& quest = QuestManager::instance().activeQuest();
    const QuestTask* const task = quest ? quest->task() : nullptr;
    // The target is shown only if the active task's field is the one on the map and its NPC is
    // found there.
    const NpcPointData* const point =
        task && task->fieldId == fieldData_->id ? fieldData_->findNpc(task->npcId) : nullptr;
    questTarget_->object()->setActive(point);
    if (!point) return;
    const LobbyNpc* npc = WorldProxy::instance()->npcs().findNpc(point->id);
    // If another NPC is showing in place of this one, the mark follows that one. Without either it
    // stays at the point from the field's data.
    if (npc && npc->showingChild) npc = npc->showingChild;
    questTarget_->SetPos(fieldData_, npc ? npc->getPos() : point->pos, mapScale_);
}

void MinimapWidget::refreshPeople() {
    for (const Mark& mark : marks_) {
        if (!mark || mark->markType != MarkType::Npc) continue;
        // Searched again in each refresh until the NPC is found, then remembered in the mark.
        // Until then the mark is hidden.
        if (!mark->lobbyNpc) mark->lobbyNpc = WorldProxy::instance()->npcs().findNpc(mark->npc->id);
        const LobbyNpc* const npc = mark->lobbyNpc;
        mark->object()->setActive(npc && npc->isShow());
        if (npc) mark->SetPos(fieldData_, npc->getPos(), mapScale_);
    }
}

} // namespace game
