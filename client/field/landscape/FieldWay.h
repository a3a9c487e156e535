#pragma once

#include <vector>

#include "client/field/landscape/FieldDrawing.h"
#include "core/math/Vector2.h"

namespace game {

// The trodden path from the western exit of a field to the eastern one. None where one of them is closed.
class FieldWay {
public:
    explicit FieldWay(const FieldDrawing& drawing);

    float distance(float x, float z) const; // metres from its middle, at most `far`
    static constexpr float far = 100;

    const std::vector<Vector2>& points() const { return points_; }

private:
    std::vector<Vector2> points_;
};

} // namespace game
