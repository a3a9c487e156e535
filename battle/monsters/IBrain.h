#pragma once

#include <string>

namespace game {

class Monster;

// What an AI tells about itself.
struct BrainDebugInfo {
    std::string name = "None";
    std::string curNode = "None";
    std::string DebugMsg = "None";
};

// The AI of one unit. The server gives one to the units that it moves; on a client there is none.
class IBrain {
public:
    virtual ~IBrain() = default;

    virtual void onDead(Monster* killer) = 0;
    virtual void onAreaPrepared() = 0;
    virtual void think(float deltaTime) = 0; // each frame, in seconds of the unit's own pace
    // How far the unit goes to help others. Below 0 its race decides.
    virtual float getHelpRange() const = 0;
    virtual void setPartyFollow(Monster* target) = 0;
    virtual void stopPartyFollow() = 0;
    virtual bool isPartyFollowing() const = 0; // such a unit does not react to hits
    virtual void ClearSkipCount() = 0;         // the unit has a new main target
    virtual bool isRotatable() const = 0;
    virtual BrainDebugInfo GetDebugInfo() const = 0;
};

} // namespace game
