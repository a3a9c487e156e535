#pragma once

#include "client/battle/control/quests/QuestBehaviour.h"

namespace game {

// What the hero does with people for a quest, once he has come to them.

// The hero accepts the quest.
class QuestBehaviour_StartQuest final : public QuestBehaviour {
public:
    using QuestBehaviour::QuestBehaviour;
    static void SendStartQuest(const std::shared_ptr<QuestInfo>& quest);

protected:
    void onStart(Monster& hero, SkillUseHandler& useHandler) override;
};

// The player is offered the quest's reward until he takes it.
class QuestBehaviour_Reward final : public QuestBehaviour {
public:
    using QuestBehaviour::QuestBehaviour;

protected:
    Status onAction(Monster& hero, SkillUseHandler& useHandler, bool isIdle) override;
};

// The hero has listened to a conversation.
class QuestBehaviour_Dialog final : public QuestBehaviour {
public:
    using QuestBehaviour::QuestBehaviour;

protected:
    void onStart(Monster& hero, SkillUseHandler& useHandler) override;
};

// The hero stays with somebody, or works on a thing, for as long as it takes. A gate then lets him through.
class QuestBehaviour_VisitNpc final : public QuestBehaviour {
public:
    using QuestBehaviour::QuestBehaviour;

protected:
    void onStart(Monster& hero, SkillUseHandler& useHandler) override;
    Status onAction(Monster& hero, SkillUseHandler& useHandler, bool isIdle) override;
    void onStop(Monster* hero, SkillUseHandler& useHandler) override;

private:
    float startVisits(LobbyNpc& visited) const;

    float needTime_ = 0; // seconds
    bool sent_ = false;
};

// The hero has reached the level for which the task asks.
class QuestBehaviour_CharacterLevelUp final : public QuestBehaviour {
public:
    using QuestBehaviour::QuestBehaviour;

protected:
    Status onAction(Monster& hero, SkillUseHandler& useHandler, bool isIdle) override;

private:
    bool sendMsg_ = false;
};

} // namespace game
