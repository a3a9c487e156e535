#pragma once

#include <vector>

#include "data/texts/NpcChatBalloonTable.h"
#include "engine/objects/SceneObject.h"

namespace game {

// Tells somebody in a field that the hero has come near, and what he does with quests.
class NpcChatBalloonTrigger : public Component {
public:
    class IHandler {
    public:
        virtual void onStay() = 0; // he greets him
        virtual void onQuestProcess(NpcChatType type) = 0;

    protected:
        ~IHandler() = default;
    };

    Ref<IHandler> handler;
    float radius = 5;
    float stayTriggerTime = 0.5f; // seconds until the greeting
    int32_t triggerTerm = 5;      // and from there until the next one may come
    bool triggerable = false;     // he does greet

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
