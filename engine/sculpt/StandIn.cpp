/*
 * Builds a pawn on a single bone, a lofted body with a ball as its head, and gives it clips made
 * of that bone's turns and moves.
 */
#include "engine/sculpt/StandIn.h"

#include "engine/sculpt/Moves.h"
#include "engine/sculpt/Sculptor.h"

namespace game {

ModelContent makeStandIn() {
    constexpr Color wood = rgb(0xC9B8DC);
    Sculptor s;
    s.addBone("Bip01", "", {});
    s.on("Bip01");
    s.loft({{0, 0.36f, 0.36f},
            {0.12f, 0.36f, 0.36f},
            {0.2f, 0.26f, 0.26f},
            {1.0f, 0.14f, 0.14f},
            {1.06f, 0.24f, 0.24f}},
           10, wood);
    // Reaches from 1.04 to 1.6, so it sinks slightly into the body, which ends at 1.06.
    s.ball({0, 1.32f, 0}, Vector3::one * 0.56f, wood, 10, 6);
    ModelContent pawn = s.model("Body");

    Moves moves({{"Bip01", {}}}, {});
    // Ends as it starts, so it can repeat without a jump: "Walk" is 0.1 up and leans by 6 degrees
    // at 0.25 seconds.
    const auto hop = [&](const char* name, float height, float forwards, float lean, float length) {
        const float half = length / 2;
        moves.add(name, {{"Bip01", {{0, {}}, {half, {lean, 0, 0}}, {length, {}}}}},
                  {{0, {}}, {half, {0, height, forwards}}, {length, {}}});
    };
    hop("Idle", 0, 0, 2, 2);
    hop("Walk", 0.1f, 0, 6, 0.5f);
    hop("Run", 0.2f, 0, 12, 0.4f);
    for (const char* attack : {"Slash", "Shoot", "Cast", "Bite"}) hop(attack, 0.1f, 0.4f, 30, 0.7f);
    hop("Hit", 0.05f, -0.1f, -20, 0.35f);
    // Has no third key, so it ends lying down.
    moves.add("Die", {{"Bip01", {{0, {}}, {0.6f, {-90, 0, 0}}}}}, {{0, {}}, {0.6f, {0, 0.3f, 0}}});
    pawn.clips = std::move(moves.clips);
    return pawn;
}

} // namespace game
