#pragma once

#include <vector>

#include "engine/animation/Ease.h"
#include "engine/animation/Path.h"

namespace game {

class Authored;

// The way that a body takes around its place while it uses a skill.
struct TweenData {
    float duration = 1; // seconds
    Ease easeType = Ease::Linear;
    PathType pathType = PathType::CatmullRom;
    std::vector<Vector3> wpsList; // from where the body is; then back to there

    void authored(Authored& fields);
};

} // namespace game
