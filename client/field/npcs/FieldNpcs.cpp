/*
 * Holds the NPCs of one field, from its creation to its release, and answers who is there. The
 * constructor takes over the NPCs that wait in CachedNpcParent if they belong to the same field,
 * and otherwise creates them from the field's points and the settings on the stage. release puts
 * them back there for a reboot or destroys them. Entries in npcs_ may be null, so the loops test
 * each one. Event shops join and leave through their proxies.
 */
#include "client/field/npcs/FieldNpcs.h"

#include <algorithm>

#include "client/app/log/MYLOG.h"
#include "client/assets/text/LocalData.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/field/maps/MinimapWidget.h"
#include "client/field/npcs/EventShopProxy.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "core/log/Logger.h"
#include "core/math/PlaneGeometry.h"
#include "data/field/FieldData.h"
#include "data/texts/QuestChatBalloonTable.h"
#include "state/quests/QuestInfo.h"

namespace game {

FieldNpcs::FieldNpcs(const FieldData& field, SceneObject* stage, SceneObject* parent)
    : field_(field), stage_(stage), points_(field.npcs.begin(), field.npcs.end()) {
    BattleCamera* const camera = BattleCamera::instance();
    const float angle = camera ? camera->GetDafaultViewConfig().angle : 0;
    const Vector3 viewDir = MathHelper::RotateVector(Vector3::right, angle);
    // Orders the points from left to right as the camera sees them, by their length along its
    // right-hand direction. At angle 0, which also serves without a camera, that is x: points at
    // 5, -2 and 3 come as -2, 3, 5. Equal ones keep the order of the data.
    std::ranges::stable_sort(points_, {},
                             [&](const auto& point) { return Vector3::Dot(viewDir, point->pos); });
    if (LoadFromCachedNpcs(parent)) return;
    npcParent_ = SceneObject::create("npcs", parent);
    if (stage) loadNpc();
}

static bool isAlwaysShown(NpcType type) {
    using enum NpcType;
    // NPCs of other types are created only if their setting has extras.
    static constexpr NpcType types[] = {
        Normal,   WarpPointIn, Resource,  FishingPoint, Operate, NpcShop, CastleBattleTowerPoint,
        Identify, Sell,        FamilyShop};
    return std::ranges::find(types, type) != std::end(types);
}

void FieldNpcs::loadNpc() {
    const auto settings = stage_->allInTree<FieldSettingNpc>(true);
    for (const auto& point : points_) {
        const auto isIts = [&](const FieldSettingNpc* each) { return each->object()->name == point->id; };
        const auto setting = std::ranges::find_if(settings, isIts);
        // A point without a setting of its name on the stage gets no NPC. Event shops are left to
        // EventShopProxy::create, which makes its own setting.
        if (setting == settings.end() || point->npcType == NpcType::EventShop) continue;
        if (!isAlwaysShown(point->npcType) && !(*setting)->hasExtras()) continue;
        // The first NPC with an id stays, and a second one is only logged.
        if (npcs_.contains(point->id.get())) {
            Logger::Error(format("[{0}] {1}", field_.id, point->id));
        } else {
            npcs_.add(point->id, LobbyNpc::create(point, npcParent_, **setting));
        }
    }
}

// --- They wait for the next battle in their field ---

void FieldNpcs::ClearCachedNpcs() {
    CachedNpcParent* const cache = CachedNpcParent::instance;
    if (!cache) return;
    for (const auto& [id, npc] : cache->npcs()) {
        if (npc) npc->destroy();
    }
    cache->object()->destroyNow();
}

bool FieldNpcs::LoadFromCachedNpcs(SceneObject* parent) {
    CachedNpcParent* const cache = CachedNpcParent::instance;
    if (!cache) return false;
    if (cache->fieldId() != field_.id) {
        // An open field drops the NPCs of another one. A dungeon leaves them waiting, as the hero
        // may return to their field.
        if (field_.isField()) ClearCachedNpcs(); // after a dungeon he comes back
        return false;
    }
    npcParent_ = cache->object();
    npcs_ = cache->npcs();
    npcParent_->setParent(parent);
    npcParent_->setActive(true);
    // From here on the NPCs belong to this object. The cache must not be found any more, or
    // ClearCachedNpcs would destroy them while they are in use.
    CachedNpcParent::instance = nullptr;
    for (const auto& [id, npc] : npcs_) {
        if (npc) npc->Reset();
    }
    return true;
}

void FieldNpcs::SetCachedNpcs() {
    // Taken out of the scene's tree, so that they do not go down with their former parent.
    npcParent_->setParent(nullptr);
    npcParent_->setActive(false);
    for (const auto& [id, npc] : npcs_) {
        if (npc) npc->destroyHud();
    }
    CachedNpcParent& cache = npcParent_->need<CachedNpcParent>();
    // Leaves npcs_ empty, so that the waiting NPCs have one owner.
    cache.SetDic(field_.id, std::exchange(npcs_, {}));
    CachedNpcParent::instance = &cache;
}

void FieldNpcs::release(bool rebooting) {
    const bool isField = field_.isField();
    if (rebooting && isField && npcParent_) return SetCachedNpcs();
    if (isField) ClearCachedNpcs();
    // The map is emptied before the loop, because destroying an event shop calls
    // RemoveEventShopProxy, which would otherwise change npcs_ while it is being walked through.
    for (const auto& [id, npc] : std::exchange(npcs_, {})) {
        if (npc) npc->destroy();
    }
}

// --- Who is there ---

LobbyNpc* FieldNpcs::findNpc(const std::string& npcId) const {
    const auto* const found = npcs_.find(npcId);
    return found ? found->get() : nullptr;
}

template <class Wanted>
static std::vector<LobbyNpc*> allOf(const FieldNpcs::All& npcs, Wanted wanted) {
    std::vector<LobbyNpc*> found;
    for (const auto& [id, npc] : npcs) {
        if (npc && wanted(*npc)) found.push_back(npc);
    }
    return found;
}
std::vector<LobbyNpc*> FieldNpcs::findResources(const std::string& resourceId) const {
    return allOf(npcs_, [&](const LobbyNpc& npc) {
        // An empty resourceId finds the resources of every kind.
        return npc.npcPoint->npcType == NpcType::Resource &&
               (resourceId.empty() || npc.npcPoint->resourceId == resourceId);
    });
}
std::vector<LobbyNpc*> FieldNpcs::getNpcsNearBy(const Vector3& pos, float dist) const {
    return allOf(npcs_, [&](const LobbyNpc& npc) {
        return npc.isOperatable() && MathHelper::IsNear2d(npc.getPos(), pos, dist);
    });
}

// --- Quests ---

void FieldNpcs::updateQuestNpcs(const QuestProgress::Quests& quests, bool cheat) {
    // All are cleared before the first is updated, so that no update meets a value from the last
    // round or has its own wiped by this loop.
    for (const auto& [id, npc] : npcs_) {
        if (npc) npc->showingChild = nullptr;
    }
    for (const auto& [id, npc] : npcs_) {
        if (npc) npc->updateQuest(quests, field_.id, cheat);
    }
}

// An Operate point belongs to the two tasks it connects: with quest 7, taskFrom 2 and taskTo 3 it
// matches tasks 2 and 3 of quest 7, but not 4. A Normal NPC belongs to the tasks that its setting
// lists, and other types to none.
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
void FieldNpcs::fireTaskComplete(int32_t questId, int32_t taskId) {
    for (const auto& [id, npc] : npcs_) {
        if (npc && isInTask(*npc, questId, taskId)) npc->fireTaskComplete(questId, taskId);
    }
}

void FieldNpcs::remindOf(const QuestInfo& quest) {
    const auto* const table = LocalData::QuestChatBalloonTable();
    const auto* const reminder = table ? table->Find(quest.questId, quest.taskIdx) : nullptr;
    // The same reminder is not given twice in a row: of 5, 5, 6, 5 the second is left out. A task
    // without a reminder does not change lastReminder_. It is stored before the NPC is looked up,
    // so a missing target is not logged again at each call either.
    if (!reminder || std::exchange(lastReminder_, reminder->GetId()) == reminder->GetId()) return;
    LobbyNpc* const npc = findNpc(reminder->targetId);
    if (!npc) {
        return MYLOG::Log("QuestChatBalloon", "target is not exist {0}-{1} {2}", quest.questId, quest.taskIdx,
                          reminder->targetId);
    }
    std::vector<std::string> messages;
    for (const LocalStringSet& each : reminder->msgs) {
        messages.push_back(each.GetMsg(LocalData::CurLanguage()));
    }
    npc->tell(std::move(messages));
}

// --- Event shops ---

void FieldNpcs::AddEventShopProxy(EventShopProxy& proxy) {
    points_.push_back(proxy.npcPoint);
    // If the id is already taken, that NPC stays in the map, but the shop still gets its point and
    // its mark.
    if (!npcs_.contains(proxy.ShopID())) npcs_.add(proxy.ShopID(), &proxy);
    if (!IBattleUI::instance) return;
    IBattleUI::instance->RefreshMinimap(*proxy.EventShop(), true, true, [&](MinimapMark& mark) {
        MinimapWidget::ApplyShopTypeInfoToMark(*proxy.npcPoint, mark);
    });
}
void FieldNpcs::RemoveEventShopProxy(EventShopProxy& proxy) {
    std::erase(points_, proxy.npcPoint);
    // The id may belong to another NPC, which was there before the shop and must stay.
    if (findNpc(proxy.ShopID()) == &proxy) npcs_.remove(proxy.ShopID());
    if (IBattleUI::instance) IBattleUI::instance->RefreshMinimap(*proxy.EventShop(), false, true, {});
}

} // namespace game
