#pragma once

#include <vector>

#include "data/texts/NpcChatBalloonTable.h"
#include "engine/objects/SceneObject.h"

namespace game {

// Tells an NPC when the hero is near and when he does something for a quest, so that the NPC can say
// something.
class NpcChatBalloonTrigger : public Component {
public:
    class IHandler {
    public:
        virtual void onStay() = 0; // the hero has stayed near: time for a greeting
        virtual void onQuestProcess(NpcChatType type) = 0;

    protected:
        ~IHandler() = default;
    };

    Ref<IHandler> handler;
    float radius = 5;
    float stayTriggerTime = 0.5f; // seconds until the greeting
    int32_t triggerTerm = 5;      // seconds from one greeting to the next
    bool triggerable = false;     // whether the NPC greets at all

    static NpcChatBalloonTrigger& AddTo(SceneObject& go, IHandler& handler, bool triggerable);
    static void UpdateTriggers(const Vector3& pos); // in each frame, where the hero is
    bool CheckIn(const Vector3& pos) const;

    void fireQuestAccept() { fire(NpcChatType::QuestAccept); }
    void fireQuestComplete() { fire(NpcChatType::QuestComplete); }
    void fireTaskComplete() { fire(NpcChatType::TaskComplete); }

    void onEnable() override;
    void onDisable() override;
    COMPONENT

private:
    void fire(NpcChatType type);
    void OnEnter();
    void OnExit();
    Routine stay();

    float stayElaps_ = 0;
    bool entered_ = false;
    inline static std::vector<NpcChatBalloonTrigger*> triggers_; // those that are enabled
};

} // namespace game
