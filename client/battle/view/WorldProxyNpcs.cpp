// The NPCs of the field, and the shops of events among them.
#include <algorithm>

#include "client/battle/control/IBattleUI.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/view/BattleStage.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/npcs/EventShopProxy.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "core/log/Logger.h"
#include "core/math/PlaneGeometry.h"
#include "data/field/FieldData.h"

namespace game {

// --- They are made, unless the last battle has left them here ---

static bool isAlwaysShown(NpcType type) {
    // An NPC of one of these types is made as soon as the stage has a setting for it; one of
    // another type also needs a setting with extras.
    static constexpr NpcType types[] = {NpcType::Normal,       NpcType::WarpPointIn,
                                        NpcType::Resource,     NpcType::Operate,
                                        NpcType::NpcShop,      NpcType::CastleBattleTowerPoint,
                                        NpcType::FishingPoint, NpcType::Identify,
                                        NpcType::Sell,         NpcType::FamilyShop};
    return std::ranges::find(types, type) != std::end(types);
}

// Fills npcPoints_ from the field's data in order along the camera's default direction, then takes
// the waiting NPCs or makes new ones. The points are sorted before the cache is tried, so they are
// there in both cases.
void WorldProxy::loadNpc() {
    npcPoints_.assign(fieldData().npcs.begin(), fieldData().npcs.end());
    BattleCamera* const camera = BattleCamera::instance();
    // Without a camera the angle is 0, and the points are sorted along Vector3::right: one at x =
    // -2 comes before one at x = 5. Points that are level keep the order of the data.
    const float angle = camera ? camera->GetDafaultViewConfig().angle : 0;
    const Vector3 viewDir = MathHelper::RotateVector(Vector3::right, angle);
    std::ranges::stable_sort(npcPoints_, {},
                             [&](const auto& point) { return Vector3::Dot(viewDir, point->pos); });
    if (LoadFromCachedNpcs()) return;

    // Made before the stage is looked for, so that releaseNpcs finds a parent to keep even if no
    // NPC was made.
    npcParent_ = SceneObject::create("npcs", parent_);
    if (!battleStage_) return;
    const auto settings = battleStage_->object()->allInTree<FieldSettingNpc>(true);
    for (const auto& point : npcPoints_) {
        const auto setting =
            std::ranges::find(settings, point->id.get(), [](auto* each) { return each->object()->name; });
        // A point is matched to the stage by the name of the setting's object, and one without a
        // setting gets no NPC. Event shops come through AddEventShopProxy instead.
        if (setting == settings.end() || point->npcType == NpcType::EventShop) continue;
        if (!isAlwaysShown(point->npcType) && !(*setting)->hasExtras()) continue;
        try {
            // Looked up before create, so that a second point with the same id makes no object.
            // The exception ends in the catch below: the first NPC stays, the id is logged and the
            // loop goes on.
            if (npcs_.contains(point->id.get())) throw ArgumentException("The NPC is already there");
            npcs_.add(point->id, LobbyNpc::create(point, npcParent_, **setting));
        } catch (const std::exception&) {
            Logger::Error(format("[{0}] {1}", fieldData().id, point->id));
        }
    }
}

// --- They wait for the next battle in their field ---

void WorldProxy::ClearCachedNpcs() {
    // Destroys the waiting NPCs and then the object that held them. Entries may be empty by now,
    // hence the test of each one.
    CachedNpcParent* const cache = CachedNpcParent::instance;
    if (!cache) return;
    for (const auto& [id, npc] : cache->npcs()) {
        if (npc) npc->destroy();
    }
    cache->object()->destroyNow();
}

// Takes over the NPCs that SetCachedNpcs left, if they are of this field; false tells loadNpc to
// make its own. Say field 7 is left for dungeon 9: the ids differ, but a dungeon is no field, so
// the cache stays and serves field 7 on the return. Had field 8 come next, the cache would have
// been cleared.
bool WorldProxy::LoadFromCachedNpcs() {
    CachedNpcParent* const cache = CachedNpcParent::instance;
    if (!cache) return false;
    if (cache->fieldId() != fieldData().id) {
        if (fieldData().isField()) ClearCachedNpcs(); // after a dungeon he comes back
        return false;
    }
    npcParent_ = cache->object();
    npcs_ = cache->npcs();
    npcParent_->setParent(parent_);
    npcParent_->setActive(true);
    // From here on the NPCs belong to npcs_ alone. If instance were kept, a later ClearCachedNpcs
    // would destroy them while they are in use.
    CachedNpcParent::instance = nullptr;
    for (const auto& [id, npc] : npcs_) {
        if (npc) npc->Reset();
    }
    return true;
}

// Needs npcParent_, which releaseNpcs checks. The parent is taken out of the world's tree and
// switched off, so that it can outlast this world; LoadFromCachedNpcs undoes both.
void WorldProxy::SetCachedNpcs() {
    npcParent_->setParent(nullptr);
    npcParent_->setActive(false);
    for (const auto& [id, npc] : npcs_) {
        if (npc) npc->destroyHud();
    }
    CachedNpcParent& cache = npcParent_->need<CachedNpcParent>();
    // The exchange leaves npcs_ empty, so this world no longer holds what now waits in the cache.
    cache.SetDic(fieldData().id, std::exchange(npcs_, {}));
    CachedNpcParent::instance = &cache;
}

// Only a field that is left by a reboot keeps its NPCs. A field left otherwise also clears the
// cache, while a dungeon destroys just its own NPCs and leaves the waiting ones of the field
// alone.
void WorldProxy::releaseNpcs(bool rebooting) {
    const bool isField = fieldData().isField();
    if (rebooting && isField && npcParent_) return SetCachedNpcs();
    if (isField) ClearCachedNpcs();
    for (const auto& [id, npc] : std::exchange(npcs_, {})) {
        if (npc) npc->destroy();
    }
}

// --- Who is there ---

LobbyNpc* WorldProxy::findNpc(const std::string& npcId) const {
    // Null both for an unknown id and for an entry whose NPC is gone, so callers have one case to
    // test.
    const auto* const found = npcs_.find(npcId);
    return found ? found->get() : nullptr;
}

template <class Wanted>
static std::vector<LobbyNpc*> allOf(const WorldProxy::Npcs& npcs, Wanted wanted) {
    std::vector<LobbyNpc*> found;
    for (const auto& [id, npc] : npcs) {
        if (npc && wanted(*npc)) found.push_back(npc);
    }
    return found;
}
// An empty resourceId finds resources of every kind.
std::vector<LobbyNpc*> WorldProxy::findResources(const std::string& resourceId) const {
    return allOf(npcs_, [&](const LobbyNpc& npc) {
        return npc.npcPoint->npcType == NpcType::Resource &&
               (resourceId.empty() || npc.npcPoint->resourceId == resourceId);
    });
}
std::vector<LobbyNpc*> WorldProxy::getNpcsNearBy(const Vector3& pos, float dist) const {
    return allOf(npcs_, [&](const LobbyNpc& npc) {
        return npc.isOperatable() && MathHelper::IsNear2d(npc.getPos(), pos, dist);
    });
}

// --- Quests ---

void WorldProxy::updateQuestNpcs(const QuestProgress::Quests& quests) {
    // All are cleared before the first update. In a single loop, clearing a later NPC could wipe
    // what the update of an earlier one had set on it.
    for (const auto& [id, npc] : npcs_) {
        if (npc) npc->showingChild = nullptr;
    }
    for (const auto& [id, npc] : npcs_) {
        if (npc) npc->updateQuest(quests);
    }
}

// An Operate point belongs to the task it leads from and to the one it leads to: with quest 5,
// taskFrom 2 and taskTo 3, tasks 2 and 3 match and 4 does not. A Normal NPC needs an entry in its
// setting with exactly this quest and task. Other types never match.
static bool isInTask(const LobbyNpc& npc, int32_t questId, int32_t taskId) {
    const NpcPointData& point = *npc.npcPoint;
    if (point.npcType == NpcType::Operate) {
        return questId == point.questId && (taskId == point.taskTo || taskId == point.taskFrom);
    }
    return point.npcType == NpcType::Normal && npc.setting &&
           std::ranges::any_of(npc.setting->npcOperSeqs, [=](const auto& each) {
               return each.questId == questId && each.taskIdx == taskId;
           });
}
void WorldProxy::fireTaskComplete(int32_t questId, int32_t taskId) {
    for (const auto& [id, npc] : npcs_) {
        if (npc && isInTask(*npc, questId, taskId)) npc->fireTaskComplete(questId, taskId);
    }
}

void WorldProxy::onArrivedToNpc(const std::string& npcid) {
    LobbyNpc* const npc = findNpc(npcid);
    if (npc && IBattleUI::instance) IBattleUI::instance->OnOperateByWorldevent(*npc);
}

// --- Event shops ---

void WorldProxy::AddEventShopProxy(EventShopProxy& proxy) {
    // Added at the end, outside the order that loadNpc has sorted.
    npcPoints_.push_back(proxy.npcPoint);
    // An NPC that already has this id keeps its place in the map.
    if (!npcs_.contains(proxy.ShopID())) npcs_.add(proxy.ShopID(), &proxy);
    if (IBattleUI::instance) IBattleUI::instance->addToMinimap(*proxy.EventShop());
}
void WorldProxy::RemoveEventShopProxy(EventShopProxy& proxy) {
    std::erase(npcPoints_, proxy.npcPoint);
    // The entry goes only if it is this very proxy, since AddEventShopProxy may have found the id
    // taken by another NPC.
    if (findNpc(proxy.ShopID()) == &proxy) npcs_.remove(proxy.ShopID());
    if (IBattleUI::instance) IBattleUI::instance->removeFromMinimap(*proxy.EventShop());
}

} // namespace game
