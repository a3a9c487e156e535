#pragma once

#include <functional>
#include <optional>
#include <string>

#include "core/generic/Enum.h"
#include "core/math/Vector3.h"
#include "engine/objects/Ref.h"

namespace game {

class FieldData;
class HeroController;
class Monster;
class SkillUseHandler;

// Something that the hero does by himself, step by step, until the player takes over: a way, a quest's task.
// HeroController::Behave begins it and tells onFinished how it has ended, but not when something else took
// its place.
class HeroBehaviour : public Object {
public:
    GAME_NESTED_ENUM(Status, Processing, Completed, Failed)

    std::function<void(bool completed)> onFinished;
    bool started() const { return started_; }

    // --- What it means for others ---

    virtual bool alertAutoMove() const { return false; } // the player sees how far the hero still has to go
    // Where he is going in this field, perhaps a portal; none while he goes nowhere.
    virtual std::optional<Vector3> wayTo(const Monster& /*hero*/) { return {}; }
    float GetAutoMoveRemainDist(const Monster& hero); // in metres
    // The field to which he could warp instead; empty for none.
    virtual std::string alertAutoWarpToField() const { return {}; }
    virtual bool canRideVehicle() const { return true; }
    virtual bool autoAttack() const { return true; } // he fights meanwhile

    // --- Its course ---

    // Whether he is free to begin, and for the next step.
    virtual bool checkIdle(const Monster& hero) const;
    virtual void start(Monster& hero, SkillUseHandler& useHandler, HeroController& controller);
    // A step, some of them each second.
    virtual Status action(Monster& hero, SkillUseHandler& useHandler, bool isIdle) = 0;
    virtual void stop(Monster* hero, SkillUseHandler& useHandler); // the hero may be gone
    virtual void OnSkillRun() {}                                   // the hero uses a skill

    Status update(Monster& hero, SkillUseHandler& useHandler) {
        return gaveUp_ ? Status::Failed : action(hero, useHandler, checkIdle(hero));
    }
    // Call it when the behaviour cannot go on: its next step then ends it as failed.
    void giveUp() { gaveUp_ = true; }

    // Finds the field that comes next on the way to the goal. False when no way leads there.
    static bool GetNextFieldId(const FieldData& start, const std::string& goalFieldId,
                               std::string& nextFieldId);

protected:
    // As GetNextFieldId. Each behaviour remembers the last answer, since it asks in every step.
    using GetNextFieldIdCache =
        std::function<bool(const FieldData& start, const std::string& goalFieldId, std::string& nextFieldId)>;
    static GetNextFieldIdCache CreateMemoizeNextFieldId();
    const GetNextFieldIdCache getNextFieldIdCache = CreateMemoizeNextFieldId();

    // Opens the window by which players enter that dungeon. False for a field without one.
    static bool opensMenu(const std::string& fieldId);

private:
    bool started_ = false, gaveUp_ = false;
};

} // namespace game
