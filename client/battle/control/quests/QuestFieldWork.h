#pragma once

#include <memory>
#include <vector>

#include "client/battle/control/quests/QuestBehaviour.h"

namespace game {

class LobbyNpcMove;

// What the hero does in the field for a quest without fighting.

// The hero gathers what the task names.
class QuestBehaviour_Resource final : public QuestBehaviour {
public:
    explicit QuestBehaviour_Resource(std::shared_ptr<QuestInfo> quest);

protected:
    GetQuestPositionResult getQuestPosition(Monster& hero, Vector3& pos, float& dist) override;
    Status onAction(Monster& hero, SkillUseHandler& useHandler, bool isIdle) override;

private:
    float harvestDist() const;
    LobbyNpc* findNearest(const Monster& hero) const;

    std::vector<Ref<LobbyNpc>> resources_; // all of the field
};

// The hero escorts people until they are where they want to be. They wait when he stays behind.
class QuestBehaviour_Follow final : public QuestBehaviour {
public:
    using QuestBehaviour::QuestBehaviour;

    bool canRideVehicle() const override { return false; }
    void stop(Monster* hero, SkillUseHandler& useHandler) override;

protected:
    void onStart(Monster& hero, SkillUseHandler& useHandler) override;
    Status onAction(Monster& hero, SkillUseHandler& useHandler, bool isIdle) override;

private:
    void walkBehind(Monster& hero, SkillUseHandler& useHandler);
    void onArrived();

    std::vector<Ref<LobbyNpcMove>> moves_; // the one whom he follows comes first
    Vector3 heroMoveTarget_;
};

} // namespace game
