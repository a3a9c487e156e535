#pragma once

#include <string>
#include <vector>

#include "client/battle/huds/HUDTextEntry.h"
#include "engine/animation/Curve.h"

namespace game {

// Lets numbers and words rise from one unit and fade. What comes while all of them are in use is not shown.
class HUDText : public Component {
public:
    // Over seconds since an entry began to move; distances in units of the interface.
    Curve yOffsetCurve = Curve::Parse("0 0, 3 40");
    Curve xOffsetCurve = Curve::Parse("0 0, 3 40");
    Curve alphaCurve = Curve::Parse("1 1, 3 0");
    Curve scaleCurve = Curve::Parse("0 0, 0.25 1"); // since it was made
    // Evaluated once for each entry, at a random point from 0 to 1: where the entry begins, and how much of
    // the common way it moves.
    Curve yOffsetRandomRateCurve = Curve::Parse("0 -0.2, 0.5 0.2, 1 -0.2");
    Curve xOffsetRandomRateCurve = Curve::Parse("0 -0.2, 0.5 0.2, 1 -0.2");
    Curve yOffsetRandomCurve = Curve::Parse("0 0, 0.5 10, 1 0");
    Curve xOffsetRandomCurve = Curve::Parse("0 0, 0.5 10, 1 0");
    float offsetY = 0;

    void init(bool isMyTeam) { isMyTeam_ = isMyTeam; } // whether it belongs to the player's side

    // A number stays where the blow was, in the world. All others rise from this component. Each begins to
    // move after so many seconds.
    void Add(const Vector3& pos, AttributeType attr, float val, const Color& color, bool isCritical,
             float stayDuration, bool sourceIsMyTeam);
    void Add(const std::string& text, float stayDuration, const Color& color, bool sourceIsMyTeam);
    void Add(const std::vector<HUDTextEntry::Line>& lines, float stayDuration);

    void Delete(HUDTextEntry& entry);
    void Clear();
    bool isVisible() const { return !list_.empty(); }

    void onFrame() override;
    void onDisable() override { Clear(); }
    COMPONENT

private:
    HUDTextEntry* Create(bool leaveToWorld, const Vector3& pos, bool sourceIsMyTeam);
    void sort();

    bool isMyTeam_ = false;
    std::vector<Ref<HUDTextEntry>> list_; // by the time at which they begin to move
};

} // namespace game
