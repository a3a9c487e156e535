#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/battle/control/PickingTarget.h"
#include "client/battle/control/huds/NpcChatBalloonTrigger.h"
#include "client/battle/presentation/pools/Pooled.h"
#include "client/battle/view/ClientProxy.h"
#include "data/field/points/NpcPointData.h"
#include "state/quests/QuestProgress.h"

namespace game {

class ChatBalloon;
class FieldSettingNpc;
class LobbyNpcMove;
class NpcHud;
class QuestTask;
class ResourceData;

// Somebody or something of a field that players meet, but never fight: a townsman, a shop, a herb. One that
// serves a quest is there only during its tasks.
class LobbyNpc : public ClientProxy, public PickingTarget::IHandler, public NpcChatBalloonTrigger::IHandler {
public:
    std::shared_ptr<const NpcPointData> npcPoint;
    Ref<FieldSettingNpc> setting;
    Ref<LobbyNpc> showingChild; // another one that stands in its place

    // Named after its point, and standing there.
    static LobbyNpc* create(const std::shared_ptr<const NpcPointData>& npcPoint, SceneObject* npcParent,
                            FieldSettingNpc& setting);
    void destroyHud();
    void Reset(); // another battle takes it over
    // The quests have changed. The showingChild of all NPCs has been cleared before.
    void updateQuest(const QuestProgress::Quests& quests);
    void fireTaskComplete(int32_t questId, int32_t taskIdx);
    void tell(std::vector<std::string> messages); // one after another, when it has time
    bool isShow() const { return showing_; }

    // --- What it does for a quest ---

    // A hero visits it, or somebody else of its field. Gives the seconds that this takes.
    float startVisit(int32_t questId, int32_t taskIdx, bool isMain);
    void stopVisit();
    void completeVisit();
    // It walks its path, as fast as the hero. None when it has none.
    LobbyNpcMove* followPath();

    // --- As any view ---
    float operateDist() const override;
    bool isOperatable() const override; // there may be nothing left to gather
    // He gathers what grows here, or leaves for the field behind a gate.
    void operate(Monster& heroMon, SkillUseHandler& useHandler, int32_t questId, int32_t taskIdx) override;
    uint64_t getUid() const override { return npcPoint->uid(); }
    Vector3 getPos() const override { return object()->position(); }
    std::string getName() const override;
    void destroy() override;

    // --- As something to touch ---
    std::string getTagName() const override { return getName(); }
    PickingTarget::TargetType getTargetType() const override;
    void onClick() override; // the hero goes there and uses it, or looks at him
    bool isValid() const override;
    Vector3 getTagPos() const override { return getPos(); }
    Vector3 getTagAddPos() const override; // over its head
    void onPicked(bool show) override;

    // --- What it says ---
    void onStay() override;
    void onQuestProcess(NpcChatType type) override;

    void onFrame() override;
    COMPONENT

protected:
    void init(const std::shared_ptr<const NpcPointData>& npcPoint, FieldSettingNpc& setting);

private:
    const ResourceData* resource() const; // null for whatever is none
    void createModel();
    void createHud();
    void say(const std::string& text);
    bool isTalking() const;
    void setStatus(bool show);
    void showWanted();
    const QuestTask* task() const; // that leads the hero to it, or null
    bool activateQuest();          // false when there is none, or the hero is at it
    void leave(int32_t questId) const;
    Routine speak(std::vector<std::string> messages);

    bool shouldShow_ = false, showing_ = false;
    Pooled model_, circle_;
    Ref<NpcHud> hud_;
    PooledPart<ChatBalloon> baloon_;   // once it has spoken
    std::shared_ptr<QuestInfo> quest_; // of the hero, which needs it now
};

} // namespace game
