#pragma once

#include "battle/monsters/Monster.h"
#include "core/containers/ContainerAggregates.h"

namespace game {

// Scores units for a directed action: the nearer and the more straight ahead, the lower.
class DistDirEval : public ContainerExtention::IEval<Monster*> {
public:
    Vector3 dir;
    Vector3 basis;     // where one stands
    float maxDist = 0; // a unit straight ahead counts as so much nearer than one beside

    float eval(Monster* monster) const override {
        const Vector3 way = monster->getPos() - basis;
        return way.magnitude() - maxDist * (1 - Vector3::Angle(dir, way) / 90);
    }
};

} // namespace game
