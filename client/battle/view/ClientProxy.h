#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/math/Vector3.h"
#include "engine/loop/FrameOrder.h"
#include "engine/objects/SceneObject.h"

namespace game {

class Character;
class Combatant;
class DamageInfo;
class Monster;
class SkillUseHandler;

// The view of anything in a battle's world: whatever players see there, touch and use.
class ClientProxy : public Component {
public:
    ClientProxy();
    ~ClientProxy() override;

    // --- Whether the hero can use it, and from how far ---
    virtual float operateDist() const { return operateDist_; }
    virtual bool isOperatable() const { return false; }
    // Quest and task are those for which he does it, else 0.
    virtual void operate(Monster& heroMon, SkillUseHandler& useHandler, int32_t questId, int32_t taskIdx);

    // --- Who it is ---
    virtual uint64_t getUid() const = 0;
    virtual Vector3 getPos() const = 0;
    virtual std::string getName() const = 0;         // as players read it
    virtual bool isUser() const { return false; }    // the player's own character
    virtual uint64_t starterId() const { return 0; } // of the effects that it begins
    virtual bool isMyTeam() const { return isMyTeam_; }
    virtual Character* character() const { return character_.get(); } // its body, or none

    // One of its hits has landed.
    virtual void onHitEnemy(Combatant& /*defender*/, const DamageInfo&) {}

    // Ends the view. Its object is destroyed at the end of the frame. A second call does nothing.
    virtual void destroy() = 0;

    int frameOrder() const override { return FrameOrder::unitViews; }

protected:
    void setCharacter(std::unique_ptr<Character> character);
    void setMyTeam(bool isMyTeam) { isMyTeam_ = isMyTeam; }
    // Destroys the object, and stops this component at once. Otherwise it would still be updated until the
    // frame ends.
    void leaveScene();

    float operateDist_ = 0;

private:
    std::unique_ptr<Character> character_;
    bool isMyTeam_ = false;
};

} // namespace game
