#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/battle/view/stage/CachedNpcParent.h"
#include "data/field/points/NpcPointData.h"
#include "engine/objects/SceneObject.h"
#include "state/quests/QuestProgress.h"

namespace game {

class EventShopProxy;
class FieldData;

// The NPCs of the field in which a battle takes place, with the shops of events, by the ids of their points.
// Only those are there for which the field's stage has settings.
class FieldNpcs {
public:
    using All = CachedNpcParent::Npcs; // an entry may read as none

    // Those that the last battle in this field has left, else new ones below the parent. The stage may be
    // none.
    FieldNpcs(const FieldData& field, SceneObject* stage, SceneObject* parent);
    // The battle ends. When the same field follows they stay for it.
    void release(bool rebooting);

    const All& all() const { return npcs_; }
    // From left to right as the camera looks. The field's own row has none of event shops.
    const std::vector<std::shared_ptr<const NpcPointData>>& points() const { return points_; }
    SceneObject* stage() const { return stage_; }
    SceneObject* parent() const { return npcParent_; }

    LobbyNpc* findNpc(const std::string& npcId) const;
    std::vector<LobbyNpc*> findResources(const std::string& resourceId) const;  // empty for all
    std::vector<LobbyNpc*> getNpcsNearBy(const Vector3& pos, float dist) const; // that can be used

    void updateQuestNpcs(const QuestProgress::Quests& quests, bool cheat); // those that the character has
    void fireTaskComplete(int32_t questId, int32_t taskId);
    // The hero is at that task now. Somebody may remind him of it, once in each battle.
    void remindOf(const QuestInfo& quest);

    void AddEventShopProxy(EventShopProxy& proxy);
    void RemoveEventShopProxy(EventShopProxy& proxy);

private:
    void loadNpc();
    bool LoadFromCachedNpcs(SceneObject* parent);
    void SetCachedNpcs();
    static void ClearCachedNpcs();

    const FieldData& field_;
    const Ref<SceneObject> stage_;
    Ref<SceneObject> npcParent_;
    All npcs_;
    std::vector<std::shared_ptr<const NpcPointData>> points_;
    int32_t lastReminder_ = 0; // its id
};

} // namespace game
