/*
 * Makes the clips of a four-legged animal out of turns of its bones and a path of its hips. The
 * constructor adds them one after the other, and makeBeastMoves() hands over the finished list.
 * Times are in seconds, angles in degrees and the path is relative to the hips at rest. A positive
 * turn about x swings a hanging leg backwards and tips the head down. Each clip but Die ends in
 * the pose it begins with, so that it can repeat or give way to another without a jump.
 */
#include "tools/SampleAssets/beasts/BeastMoves.h"

namespace game {

namespace {

class BeastMoves : public Moves {
public:
    BeastMoves(const Breed& breed, const Vector3& hips) : Moves(makeRest(), hips), steps_(breed.steps) {
        const float pace = breed.pace;
        addStanding(pace);
        addGoing("Walk", 0.34f * pace, 24, 0.015f, false);
        addGoing("Run", 0.2f * pace, 46, 0.09f, true);
        addBite();
        addHit();
        // Brings the hips down to one girth above the ground, where the body lies on its side. For
        // the default breed that is 0.2 - 0.54 = -0.34.
        addDeath(breed.girth - hips.y);
    }

private:
    static std::map<std::string_view, Vector3> makeRest() {
        std::map<std::string_view, Vector3> rest{
            {"Bip01", {}}, {"Bip01 Spine", {}}, {"Bip01 Head", {}}, {"Bip01 Tail", {}}};
        // Both bones of each leg start without a turn, like the rest of the body.
        for (const Leg& each : legs) rest[each.upper] = rest[each.lower] = {};
        return rest;
    }
    // Turns a bone from rest and back to it.
    static Turn from(std::string_view bone, Keys between, float end) {
        // Callers give only the keys in between, in order of time and before the end.
        between.insert(between.begin(), {0, {}});
        between.push_back({end, {}});
        return {bone, std::move(between)};
    }

    void addStanding(float pace) {
        // Five keys make two wags in 1.6 paces, the length of the head's turn. The first and the
        // last are both -14, so the tail meets its own start.
        Keys wag;
        for (int i = 0; i < 5; ++i)
            wag.push_back({0.4f * pace * static_cast<float>(i), {0, i % 2 ? 14.0f : -14.0f, 0}});
        add("Idle",
            {{"Bip01 Head", {{0, {4, 0, 0}}, {0.8f * pace, {-4, 10, 0}}, {1.6f * pace, {4, 0, 0}}}},
             {"Bip01 Tail", wag}},
            {{0, {}}, {0.8f * pace, {0, -0.012f, 0}}, {1.6f * pace, {}}});
    }

    // A galloping animal moves its hind legs together, a walking one those across.
    void addGoing(const char* name, float half, float stride, float hop, bool gallops) {
        std::vector<Turn> turns;
        // One step there and one back: a full cycle lasts two halves.
        const auto swing = [&](std::string_view bone, float one, float other) {
            turns.push_back({bone, {{0, {one, 0, 0}}, {half, {other, 0, 0}}, {2 * half, {one, 0, 0}}}});
        };
        for (const Leg& leg : legs) {
            // When walking, the left hind and right front leg are early, and the other two are
            // half a cycle behind. When galloping, both hind legs are early.
            const bool isEarly = gallops ? leg.isHind : leg.isHind == leg.isLeft;
            const float way = isEarly ? stride : -stride, lifted = stride * 1.4f;
            swing(leg.upper, way, -way);
            // The lower leg bends most while its upper leg comes forward, which keeps the foot off
            // the ground: the early ones in the first half, the others in the second. At a run
            // that is 46 * 1.4 = 64.4 degrees, against 6 while the leg pushes back.
            turns.push_back({leg.lower,
                             {{0, {8, 0, 0}},
                              {half * 0.5f, {isEarly ? lifted : 6, 0, 0}},
                              {half, {8, 0, 0}},
                              {half * 1.5f, {isEarly ? 6 : lifted, 0, 0}},
                              {2 * half, {8, 0, 0}}}});
        }
        const float pitch = gallops ? 9 : 2;
        swing("Bip01", pitch, -pitch);
        // Turns against the body, so the head stays level while the hips pitch.
        swing("Bip01 Head", -pitch, pitch);
        swing("Bip01 Tail", 20, -14);
        Motion& motion = add(
            name, turns,
            {{0, {}}, {half * 0.5f, {0, hop, 0}}, {half, {}}, {half * 1.5f, {0, hop, 0}}, {2 * half, {}}});
        // The steps sound when the hop is back at 0. With the default breed these are the sounds 4
        // and 5.
        motion.events = {{0, "footsound", steps_}, {half, "footsound", steps_ + 1}};
    }

    void addBite() { // it crouches, then jumps
        constexpr float end = 0.6f;
        // The front legs reach out at 0.3, the hips are furthest ahead at 0.32 and the head snaps
        // down at 0.38, so the bite lands at the end of the leap.
        add("Bite",
            {from("Bip01", {{0.18f, {8, 0, 0}}, {0.3f, {-26, 0, 0}}, {0.42f, {4, 0, 0}}}, end),
             from("Bip01 Head", {{0.18f, {-10, 0, 0}}, {0.3f, {-14, 0, 0}}, {0.38f, {38, 0, 12}}}, end),
             from("Bip01 L UpperArm", {{0.3f, {-64, 0, 0}}, {0.42f, {-14, 0, 0}}}, end),
             from("Bip01 R UpperArm", {{0.3f, {-52, 0, 0}}, {0.42f, {-14, 0, 0}}}, end),
             from("Bip01 L Thigh", {{0.3f, {38, 0, 0}}}, end),
             from("Bip01 R Thigh", {{0.3f, {38, 0, 0}}}, end)},
            {{0, {}},
             {0.18f, {0, -0.08f, -0.14f}},
             {0.32f, {0, 0.16f, 0.34f}},
             {0.42f, {0, 0, 0.28f}},
             {end, {}}});
    }

    void addHit() {
        constexpr float struck = 0.08f, end = 0.35f;
        add("Hit",
            {from("Bip01", {{struck, {-10, 10, 8}}}, end), from("Bip01 Head", {{struck, {-24, 24, 0}}}, end)},
            {{0, {}}, {struck, {0, 0.05f, -0.14f}}, {end, {}}});
    }

    void addDeath(float fall) { // onto its side
        // It tips a little too far, to 92 degrees, rebounds to 84 and settles at 90, while the
        // hips bounce by 0.04 at the same moments. No key leads back to rest, so the last pose is
        // the dead one.
        add("Die",
            {{"Bip01",
              {{0, {}}, {0.15f, {-12, 0, 10}}, {0.5f, {0, 0, 92}}, {0.6f, {0, 0, 84}}, {0.72f, {0, 0, 90}}}},
             {"Bip01 Head", {{0, {}}, {0.15f, {-30, 0, 0}}, {0.5f, {16, 0, 0}}}},
             {"Bip01 L Thigh", {{0, {}}, {0.5f, {24, 0, 0}}}},
             {"Bip01 L UpperArm", {{0, {}}, {0.5f, {-30, 0, 0}}}},
             {"Bip01 R UpperArm", {{0, {}}, {0.5f, {-14, 0, 0}}}}},
            {{0, {}},
             {0.15f, {0, 0.12f, -0.05f}},
             {0.5f, {0, fall, 0}},
             {0.6f, {0, fall + 0.04f, 0}},
             {0.72f, {0, fall, 0}}});
    }

    const int32_t steps_;
};

} // namespace

std::vector<ModelContent::Clip> makeBeastMoves(const Breed& breed, const Vector3& hips) {
    // The clips are moved out of the temporary, not copied.
    return BeastMoves(breed, hips).clips;
}

} // namespace game
