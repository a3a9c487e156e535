#pragma once

#include <memory>

#include "client/battle/control/HeroBehaviour.h"
#include "state/quests/QuestInfo.h"

namespace game {

class LobbyNpc;
class WorldProxy;

// The hero works on a task of a quest: he goes to its place, the player reads its dialogue, and then he does
// what its kind asks for, until the server has counted enough. This kind waits for the player to do it.
class QuestBehaviour : public HeroBehaviour {
public:
    explicit QuestBehaviour(std::shared_ptr<QuestInfo> quest); // in the present battle

    bool alertAutoMove() const override { return questPositionSet_ == GetQuestPositionResult::PositionSet; }
    std::optional<Vector3> wayTo(const Monster& hero) override;
    void start(Monster& hero, SkillUseHandler& useHandler, HeroController& controller) override;
    Status action(Monster& hero, SkillUseHandler& useHandler, bool isIdle) final;
    void stop(Monster* hero, SkillUseHandler& useHandler) override;

protected:
    GAME_NESTED_ENUM(GetQuestPositionResult, Failed, PositionSet, Arrived)
    // Where it takes place, and how near he must come: at the task's NPC, if it has one.
    virtual GetQuestPositionResult getQuestPosition(Monster& hero, Vector3& pos, float& dist);

    // The hero's work for the task: its begin, a step in each frame, its end.
    virtual void onStart(Monster&, SkillUseHandler&) {}
    virtual Status onAction(Monster&, SkillUseHandler&, bool /*isIdle*/) { return Status::Processing; }
    virtual void onStop(Monster* /*hero*/, SkillUseHandler&) {}

    QuestInfo& quest() const { return *quest_; }
    const std::shared_ptr<QuestInfo>& sharedQuest() const { return quest_; }
    const QuestTask& task() const { return *quest_->task(); }
    LobbyNpc* npc() const; // the task's, or none
    void setNpc(LobbyNpc* npc);
    float elapsed() const { return elapsed_; } // seconds of real time since he began

private:
    void followNpc(Monster& hero, SkillUseHandler& useHandler);
    void approach(Monster& hero, SkillUseHandler& useHandler);
    void playDialog();

    const std::shared_ptr<QuestInfo> quest_;
    Ref<LobbyNpc> npc_;
    const Ref<WorldProxy> battle_; // in which he works on it
    GetQuestPositionResult questPositionSet_ = GetQuestPositionResult::PositionSet;
    Vector3 questPosition_;
    float questPositionDist_ = 0;
    double lastTime_ = 0; // of the last step, in real time
    float elapsed_ = 0;
    bool dlgStarted_ = false, dlgEnded_ = false, questActionStarted_ = false;
};

} // namespace game
