#pragma once

#include <functional>
#include <memory>

#include "battle/skills/SkillTarget.h"

namespace game {

class BattleSimulation;
class Cmd;
enum class OperateType : int32_t;

// The one road by which the player and what plays for him act on the battle. Moves take effect here at once,
// skills are predicted, and the server hears of both.
class SkillUseHandler {
public:
    explicit SkillUseHandler(BattleSimulation& simulation) : simulation_(simulation) {}

    std::function<void(bool autoBattle)> onMoveTo; // before every moveTo

    // What is not pre-executed takes effect when the server sends it back.
    void use(std::shared_ptr<Cmd> cmd, bool preExecute);
    void moveTo(Monster& hero, const Vector3& pos, float dist, bool autoBattle);
    // Until it is so near to the target. False when there is no way, or the unit must stand still.
    bool moveToTarget(Monster& monster, const SkillTarget& target, float dist);
    void stopMove(Monster& monster); // where it stands
    void operate(OperateType operateType, Monster& monster, uint64_t npcUid, int32_t questId,
                 int32_t taskIdx);
    // False when it cannot use the skill now; then the server is not asked.
    bool useSkill(Monster& monster, int32_t skillRunId, int32_t skillType, const SkillTarget& target);
    void SetMainTarget(Monster& hero, Monster* target); // none for no target
    // In each frame. Another one's blow may push the hero while his own is on its way, which tells the server
    // his place from before: once he rests it hears where he stands.
    void tellPlaceAfterFight(Monster& hero);

private:
    bool isAlone() const;

    bool hasStruck_ = false; // since it was told
    float resting_ = 0;      // seconds
    BattleSimulation& simulation_;
};

} // namespace game
