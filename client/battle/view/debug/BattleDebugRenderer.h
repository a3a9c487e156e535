#pragma once

#include <map>

#include "engine/scene/Line.h"

namespace game {

// Lines on the ground that developers see for three seconds. Angles are in degrees.
class BattleDebugPrimitive : public Component {
public:
    int32_t id = 0; // 1 for the first one of all

    static BattleDebugPrimitive& CreateLine(const Vector3& org, const Vector3& end);
    static BattleDebugPrimitive& CreateCircle(float x, float z, float range);
    // Draws a box. With alignLongBox it is that of a long strike, which reaches farther ahead than behind.
    static BattleDebugPrimitive& CreateBox(float x, float z, float width, float height, float angle,
                                           bool alignLongBox);

    void onFrame() override;

private:
    static BattleDebugPrimitive& create(const char* name, std::vector<Vector3> points);

    float duration_ = 3;
};

// Draws them and knows those that are there.
class BattleDebugRenderer : public Component {
public:
    static BattleDebugRenderer& instance(); // goes with its scene

    void DrawLine(const Vector3& org, const Vector3& end, const Color& color = {1, 1, 1, 1});
    void DrawCircle(float x, float z, float range) { add(BattleDebugPrimitive::CreateCircle(x, z, range)); }
    void DrawBox(float x, float z, float width, float height, float angle, bool alignLongBox) {
        add(BattleDebugPrimitive::CreateBox(x, z, width, height, angle, alignLongBox));
    }
    void Remove(int32_t id) { dictPrimitive_.erase(id); } // it is seen to its end
    std::vector<BattleDebugPrimitive*> primitives() const;

private:
    void add(BattleDebugPrimitive& primitive);

    std::map<int32_t, Ref<BattleDebugPrimitive>> dictPrimitive_;
};

} // namespace game
