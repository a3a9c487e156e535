/*
 * Builds the animation clips of a person as keys over time: angles for the bones and offsets for
 * the body. makePersonMoves constructs a PersonMoves, which hands the rest pose to Moves and then
 * calls one method after another, each passing its keys to add(). Keys made with from() begin and
 * end at rest, those from the local to() of the death only begin there, and beside() adds to the
 * rest instead of replacing it. The weight of the stance stretches the times of some clips, and
 * the height of the hips sets how far riding and dying move the body.
 */
#include "tools/SampleAssets/people/PersonMoves.h"

namespace game {

namespace {

// The clips of one person. The wind-up before a blow is what makes it strong.
class PersonMoves : public Moves {
public:
    // The rest pose goes to Moves first because from(), beside() and to() look it up by bone name
    // while the clips are made. A bone that a clip turns through them must have its row here.
    PersonMoves(const Stance& stance, const Vector3& hips)
        : Moves({{"Bip01", {}},
                 {"Bip01 Spine", {2, 0, 0}},
                 {"Bip01 Head", {}},
                 {"Bip01 L UpperArm", stance.leftUpperArm},
                 {"Bip01 L Forearm", stance.leftForearm},
                 {"Bip01 L Hand", {}},
                 {"Bip01 R UpperArm", stance.rightUpperArm},
                 {"Bip01 R Forearm", stance.rightForearm},
                 {"Bip01 R Hand", {}},
                 {"Bip01 L Thigh", {-6, 0, -7}},
                 {"Bip01 L Calf", {6, 0, 5}},
                 {"Bip01 R Thigh", {4, 0, 7}},
                 {"Bip01 R Calf", {4, 0, -5}}},
                hips),
          pace_(stance.weight),
          height_(hips.y),
          steps_(stance.steps) {
        addStanding();
        // A step takes 0.36 at weight 1 and 0.45 at weight 1.25, so the whole cycle grows from
        // 0.72 to 0.9. A stride of 0.7 swings the thighs by 18.2 instead of 26 and bends the knee
        // by 26.6 instead of 38, without changing the time.
        addGoing("Walk", 0.36f * pace_, 26 * stance.stride, 38 * stance.stride, 4, 0.02f);
        addGoing("Run", 0.24f * pace_, 46 * stance.stride, 85 * stance.stride, 14, 0.07f);
        addRiding();
        addWaving();
        addCheering();
        addBlow();
        addShot();
        addSpell();
        addHit();
        addDeath();
    }

private:
    // Turns a bone from rest and back to it, with something between.
    Turn from(std::string_view bone, Keys between, float end) const {
        // The keys between must already be in order and lie after 0 and before the end, for
        // nothing sorts them here. One key at 0.3 with an end of 1.5 gives rest at 0, that key,
        // and rest again at 1.5.
        between.insert(between.begin(), {0, rest(bone)});
        between.emplace_back(end, rest(bone));
        return {bone, std::move(between)};
    }
    // The same beside its rest.
    Keys beside(std::string_view bone, Keys keys) const {
        // The keys come by value, so the caller's stay as they were. With the default stance the
        // right upper arm rests at {4, 0, 14}, and {0, 0, 45} beside it becomes {4, 0, 59}.
        for (auto& [time, angles] : keys) angles += rest(bone);
        return keys;
    }

    void addStanding() {
        // One breath is out at pace_ and back at twice that. At weight 1 the spine goes from 2 to
        // 5 and is at 2 again when the clip ends, so it can repeat without a jump.
        const auto breathe = [this](std::string_view bone, const Vector3& by) {
            return from(bone, beside(bone, {{pace_, by}}), 2 * pace_);
        };
        // The knees bend at the same time as the body sinks. Change one without the other and the
        // feet leave the ground or go into it.
        add("Idle",
            {breathe("Bip01 Spine", {3, 0, 0}), breathe("Bip01 Head", {-4, 5, 0}),
             breathe("Bip01 L UpperArm", {3, 0, -5}), breathe("Bip01 R UpperArm", {3, 0, 5}),
             breathe("Bip01 L Thigh", {-5, 0, 0}), breathe("Bip01 R Thigh", {-5, 0, 0}),
             breathe("Bip01 L Calf", {8, 0, 0}), breathe("Bip01 R Calf", {8, 0, 0})},
            {{0, {}}, {pace_, {0, -0.018f * pace_, 0}}, {2 * pace_, {}}});
    }

    // Half of the time is a step of each foot.
    void addGoing(const char* name, float half, float stride, float knee, float lean, float hop) {
        // These angles replace the rest pose, while swingArm works beside it so that the arms keep
        // what the stance gives them. The third key equals the first to close the cycle.
        const auto swing = [&](std::string_view bone, const Vector3& one, const Vector3& other) {
            return Turn{bone, {{0, one}, {half, other}, {2 * half, one}}};
        };
        const auto swingArm = [&](std::string_view bone, float by) {
            return Turn{bone, beside(bone, {{0, {by, 0, 0}}, {half, {-by, 0, 0}}, {2 * half, {by, 0, 0}}})};
        };
        // The first flag marks the leg that goes backward in the first half, the left one, so its
        // knee bends in the second. Walking with a stride of 1, the left calf runs through 12, 8,
        // 12, 38 and 12, and the right one has 38 and 8 exchanged.
        const auto bend = [&](std::string_view bone, bool first) { // most while it comes forward
            const float early = first ? 8 : knee, late = first ? knee : 8;
            return Turn{bone,
                        {{0, {12, 0, 0}},
                         {half * 0.5f, {early, 0, 0}},
                         {half, {12, 0, 0}},
                         {half * 1.5f, {late, 0, 0}},
                         {2 * half, {12, 0, 0}}}};
        };
        // Each arm starts opposite to the thigh of its side, and the right one swings less, 0.6 of
        // the stride against 0.8. The head takes back 0.7 of the lean, 2.8 of 4 when walking. The
        // body rises in the middle of each step, so twice in a cycle.
        Motion& motion = add(
            name,
            {swing("Bip01 Spine", {lean, -10, 3}, {lean, 10, -3}),
             swing("Bip01 Head", {-lean * 0.7f, 8, 0}, {-lean * 0.7f, -8, 0}),
             swing("Bip01 L Thigh", {-stride, 0, 0}, {stride, 0, 0}),
             swing("Bip01 R Thigh", {stride, 0, 0}, {-stride, 0, 0}), bend("Bip01 L Calf", true),
             bend("Bip01 R Calf", false), swingArm("Bip01 L UpperArm", stride * 0.8f),
             swingArm("Bip01 R UpperArm", -stride * 0.6f)},
            {{0, {}}, {half * 0.5f, {0, hop, 0}}, {half, {}}, {half * 1.5f, {0, hop, 0}}, {2 * half, {}}});
        // The feet sound when the thighs are furthest apart: the left one is in front at 0, the
        // right one at half. There is no event at the end, which is the same footfall as the one
        // at 0.
        motion.events = {{0, "footsound", steps_}, {half, "footsound", steps_ + 1}};
    }

    void addRiding() {
        // Takes away the height of the hips and leaves 0.1, however long the legs are: with hips
        // at 0.5 the offset is -0.4.
        const float seat = 0.1f - height_; // who rides stands where the saddle is
        add("Ride",
            {{"Bip01 Spine", {{0, {4, 0, 0}}, {0.25f, {8, 0, 0}}, {0.5f, {4, 0, 0}}}},
             {"Bip01 L Thigh", {{0, {-72, 0, -34}}}},
             {"Bip01 R Thigh", {{0, {-72, 0, 34}}}},
             {"Bip01 L Calf", {{0, {70, 0, 0}}}},
             {"Bip01 R Calf", {{0, {70, 0, 0}}}},
             {"Bip01 L UpperArm", {{0, {-28, 0, -8}}}},
             {"Bip01 R UpperArm", {{0, {-28, 0, 8}}}}},
            {{0, {0, seat, 0}}, {0.25f, {0, seat + 0.03f, 0}}, {0.5f, {0, seat, 0}}});
    }

    void addWaving() {
        Keys forearm;
        // The keys fall at 0.4, 0.6, 0.8, 1.0 and 1.2, the last together with the end of the
        // raised upper arm. They must stay below the 1.5 given to from(); a seventh would come at
        // 1.6.
        for (int i = 1; i <= 5; ++i)
            forearm.push_back({0.2f + 0.2f * static_cast<float>(i), {-30, 0, i % 2 ? 40.0f : -10.0f}});
        add("Wave", {from("Bip01 R UpperArm", {{0.3f, {0, 0, 130}}, {1.2f, {0, 0, 130}}}, 1.5f),
                     from("Bip01 R Forearm", forearm, 1.5f),
                     from("Bip01 Head", {{0.3f, {0, 0, 8}}, {1.2f, {0, 0, 8}}}, 1.5f)});
    }

    // Up with what the right hand holds, twice, and a moment of rest.
    void addCheering() {
        // Every bone is back at rest at 1.7 and gets the same pose again at the end, which makes
        // 0.9 of standing still before the clip is over.
        constexpr float up = 0.3f, low = 0.55f, again = 0.8f, held = 1.3f, down = 1.7f, end = 2.6f;
        const Vector3 high(-118, 0, 14), lower(-84, 0, 18);
        add("Cheer",
            {from("Bip01 R UpperArm",
                  {{up, high}, {low, lower}, {again, high}, {held, high}, {down, rest("Bip01 R UpperArm")}},
                  end),
             from("Bip01 R Forearm",
                  {{up, {-8, 0, 0}},
                   {low, {-34, 0, 0}},
                   {again, {-8, 0, 0}},
                   {held, {-8, 0, 0}},
                   {down, rest("Bip01 R Forearm")}},
                  end),
             from("Bip01 L UpperArm",
                  beside("Bip01 L UpperArm", {{up, {0, 0, -30}}, {held, {0, 0, -30}}, {down, {}}}), end),
             from("Bip01 Head", {{up, {-14, 0, 0}}, {held, {-14, 0, 0}}, {down, {}}}, end)},
            {{0, {}},
             {up, {0, 0.12f, 0}},
             {low, {}},
             {again, {0, 0.12f, 0}},
             {again + 0.25f, {}},
             {end, {}}});
    }

    void addBlow() {
        // The wind-up takes 0.2 and the stroke only 0.12, and this ratio stays the same for all
        // weights. At weight 1.5 the times are 0.3, 0.48, 0.675 and 1.05.
        const float up = 0.2f * pace_, down = 0.32f * pace_, held = 0.45f * pace_, end = 0.7f * pace_;
        // The head turns against body and spine, so that he keeps his eyes more or less ahead: at
        // the stroke 34 against -28 and -26. The body goes back by 0.08 first and then forward by
        // 0.2.
        add("Slash",
            {from("Bip01", {{up, {0, 22, 0}}, {down, {0, -28, 0}}, {held, {0, -30, 0}}}, end),
             from("Bip01 Spine", {{up, {-14, 24, 0}}, {down, {24, -26, 0}}, {held, {26, -28, 0}}}, end),
             from("Bip01 Head", {{up, {6, -34, 0}}, {down, {-14, 34, 0}}, {held, {-14, 34, 0}}}, end),
             from("Bip01 R UpperArm", {{up, {-165, 0, 24}}, {down, {-62, 0, -22}}, {held, {-30, 0, -30}}},
                  end),
             from("Bip01 R Forearm", {{up, {-65, 0, 0}}, {down, {-4, 0, 0}}, {held, {-8, 0, 0}}}, end),
             from("Bip01 L UpperArm", beside("Bip01 L UpperArm", {{up, {-35, 0, 0}}, {down, {40, 0, -20}}}),
                  end),
             from("Bip01 L Thigh", {{up, {-14, 0, -5}}, {down, {-46, 0, 0}}, {held, {-46, 0, 0}}}, end),
             from("Bip01 L Calf", {{down, {40, 0, 0}}, {held, {42, 0, 0}}}, end),
             from("Bip01 R Thigh", {{up, {10, 0, 7}}, {down, {34, 0, 7}}, {held, {34, 0, 7}}}, end)},
            {{0, {}},
             {up, {0, 0.01f, -0.08f}},
             {down, {0, -0.07f, 0.2f}},
             {held, {0, -0.07f, 0.2f}},
             {end, {}}});
    }

    // The bow is in the left hand.
    void addShot() {
        // These times are fixed, so weight does not slow a shot.
        constexpr float end = 0.85f;
        // The body turns by 42 and the head by -42 at the same times, which leaves the face
        // looking ahead. The left arm stays stretched until 0.6, while the right one bends from
        // -20 to -120 between 0.2 and 0.42 to draw.
        add("Shoot",
            {from("Bip01", {{0.25f, {0, 42, 0}}, {0.6f, {0, 42, 0}}}, end),
             from("Bip01 Head", {{0.25f, {0, -42, 0}}, {0.6f, {0, -42, 0}}}, end),
             from("Bip01 L UpperArm", {{0.22f, {-88, -38, 0}}, {0.6f, {-88, -38, 0}}}, end),
             from("Bip01 L Forearm", {{0.22f, {-2, 0, 0}}, {0.6f, {-2, 0, 0}}}, end),
             from("Bip01 R UpperArm", {{0.2f, {-80, -50, 0}}, {0.42f, {-62, 30, 30}}, {0.5f, {-62, 36, 40}}},
                  end),
             from("Bip01 R Forearm", {{0.2f, {-20, 0, 0}}, {0.42f, {-120, -20, 0}}, {0.5f, {-100, 0, 0}}},
                  end),
             from("Bip01 L Thigh", {{0.25f, {-18, 0, -12}}, {0.6f, {-18, 0, -12}}}, end),
             from("Bip01 R Thigh", {{0.25f, {18, 0, 12}}, {0.6f, {18, 0, 12}}}, end)},
            {{0, {}}, {0.25f, {0, -0.03f, 0}}, {end, {}}});
    }

    void addSpell() {
        // The head and the left forearm have no key at held, so they start back to rest at thrown
        // while the other bones still wait.
        constexpr float raised = 0.35f, thrown = 0.5f, held = 0.7f, end = 0.95f;
        add("Cast",
            {from("Bip01 Spine", {{raised, {-16, 0, 0}}, {thrown, {20, 0, 0}}, {held, {18, 0, 0}}}, end),
             from("Bip01 Head", {{raised, {-8, 0, 0}}, {thrown, {-14, 0, 0}}}, end),
             from("Bip01 R UpperArm", {{raised, {-125, 0, 30}}, {thrown, {-78, 0, 4}}, {held, {-78, 0, 4}}},
                  end),
             from("Bip01 R Forearm", {{raised, {-30, 0, 0}}, {thrown, {-2, 0, 0}}, {held, {-2, 0, 0}}}, end),
             from("Bip01 L UpperArm",
                  {{raised, {-125, 0, -30}}, {thrown, {-70, 0, -12}}, {held, {-70, 0, -12}}}, end),
             from("Bip01 L Forearm", {{raised, {-30, 0, 0}}, {thrown, {-8, 0, 0}}}, end)},
            {{0, {}},
             {raised, {0, 0.05f, -0.05f}},
             {thrown, {0, -0.04f, 0.08f}},
             {held, {0, -0.04f, 0.08f}},
             {end, {}}});
    }

    void addHit() {
        constexpr float struck = 0.08f, end = 0.35f;
        // The arms fly outward beside their rest, so the stance still shows. The blow lands within
        // 0.08, and the way back takes the other 0.27.
        add("Hit",
            {from("Bip01 Spine", {{struck, {-24, 14, 0}}}, end),
             from("Bip01 Head", {{struck, {-22, 10, 0}}}, end),
             from("Bip01 L UpperArm", beside("Bip01 L UpperArm", {{struck, {0, 0, -45}}}), end),
             from("Bip01 R UpperArm", beside("Bip01 R UpperArm", {{struck, {0, 0, 45}}}), end)},
            {{0, {}}, {struck, {0, 0.03f, -0.1f}}, {end, {}}});
    }

    void addDeath() {
        // The body sinks by 0.68 of the height of the hips, which leaves about a third of it: hips
        // at 0.5 end at 0.16. The key at down + 0.1 must come before end, so the weight has to be
        // above 0.4.
        const float struck = 0.2f, down = 0.6f * pace_, end = 0.85f * pace_, fall = -0.68f * height_;
        // Unlike from() this adds no rest at the end, so the last key of each bone is the pose in
        // which he lies.
        const auto to = [this](std::string_view bone, Keys keys) {
            keys.insert(keys.begin(), {0, rest(bone)});
            return Turn{bone, std::move(keys)};
        };
        // A small bounce follows the fall: at down + 0.1 the body is 0.05 higher and tilts from
        // -92 to -84, then it settles at -88.
        add("Die",
            {to("Bip01", {{struck, {-14, 0, 0}},
                          {down, {-92, 20, 0}},
                          {down + 0.1f, {-84, 20, 0}},
                          {end, {-88, 20, 0}}}),
             to("Bip01 Spine", {{struck, {18, 0, 0}}, {down, {-4, 0, 0}}}),
             to("Bip01 Head", {{struck, {20, 0, 0}}, {down, {-14, 20, 0}}}),
             to("Bip01 L UpperArm", {{down, {-10, 0, -95}}}), to("Bip01 R UpperArm", {{down, {-10, 0, 80}}}),
             to("Bip01 L Forearm", {{down, {-20, 0, 0}}}), to("Bip01 R Forearm", {{down, {-10, 0, 0}}}),
             to("Bip01 L Thigh", {{struck, {-30, 0, 0}}, {down, {-35, 0, -16}}, {end, {-12, 0, -18}}}),
             to("Bip01 R Thigh", {{struck, {-20, 0, 0}}, {down, {-10, 0, 14}}}),
             to("Bip01 L Calf", {{struck, {55, 0, 0}}, {down, {40, 0, 0}}, {end, {24, 0, 0}}})},
            {{0, {}},
             {struck, {0, -0.08f, -0.04f}},
             {down, {0, fall, -0.4f}},
             {down + 0.1f, {0, fall + 0.05f, -0.42f}},
             {end, {0, fall, -0.42f}}});
    }

    const float pace_; // heavy ones need more time
    // The height of the hips at rest; riding and dying measure from it to fit any length of leg.
    const float height_;
    const int32_t steps_;
};

} // namespace

// All the work is done in the constructor, so the object lives for this one statement and only its
// clips go on.
std::vector<ModelContent::Clip> makePersonMoves(const Stance& stance, const Vector3& hips) {
    return PersonMoves(stance, hips).clips;
}

} // namespace game
