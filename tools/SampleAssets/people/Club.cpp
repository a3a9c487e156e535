/*
 * Hangs a club on the right hand and sets six spikes around its thick end, placed in the club's
 * own units.
 */
#include "tools/SampleAssets/people/Club.h"

#include <cmath>

namespace game {

void addClub(Person& p, float size) {
    p.on("Bip01 R Hand");
    p.at({0, -0.08f * size, 0}, {76, 0, 0}, size);
    p.loft({{-0.2f, 0.04f, 0.04f},
            {0.3f, 0.06f, 0.06f},
            {0.75f, 0.14f, 0.14f},
            {0.9f, 0.12f, 0.12f},
            {0.95f, 0.04f, 0.04f}},
           7, rgb(0x8A6038));
    p.isDetail = true;
    for (int i = 0; i < 6; ++i) {
        const float number = static_cast<float>(i);
        // Turns of 2.4 radians, about 137.5 degrees, wind the spikes around the club as they climb
        // by 0.06.
        const Vector3 out(std::sin(number * 2.4f), 0, std::cos(number * 2.4f)), up = Vector3::up * 0.04f;
        const Vector3 foot = out * 0.1f + Vector3(0, 0.5f + 0.06f * number, 0);
        const Vector3 side = Vector3::Cross(out, Vector3::up) * 0.035f;
        // Corner 3 is the tip; no face closes the foot.
        p.add({{foot - side - up, foot + up, foot + side - up, foot + out * 0.13f},
               {rgb(0xF4F0E0)},
               {0, 1, 3, 1, 2, 3, 2, 0, 3}});
    }
    p.isDetail = false;
}

} // namespace game
