#pragma once

#include <vector>

#include "client/field/landscape/FieldDrawing.h"
#include "client/field/landscape/FieldWay.h"
#include "client/field/landscape/Soil.h"
#include "core/math/Vector3.h"
#include "core/values/Color.h"
#include "engine/scene/Mesh.h"

namespace game {

// The ground of a field in facets: meadows with slow hills, the path, water with its shores, and rising land
// all around, so that nobody sees an edge.
class Land {
public:
    Land(const FieldDrawing& drawing, const FieldWay& way, const Soil& soil = {});

    // How high the meadow is. All fields have the same hills.
    static float heightAt(float x, float z);
    static Vector3 placeAt(float x, float z) { return {x, heightAt(x, z), z}; }
    // A corner between the cells, also outside of the field.
    Vector3 corner(int x, int z) const;

    // The ground of one cell, and the water over it.
    void addCell(Shape& shape, int x, int z) const;

private:
    Color colorAt(const Vector3& place, int x, int z, int face) const;
    void addWater(Shape& shape, int x, int z) const;
    static float nearness(const std::vector<FieldDrawing::Block>& things, const Vector3& place, float reach);

    const FieldDrawing& drawing_;
    const FieldWay& way_;
    const Soil soil_;
    std::vector<FieldDrawing::Block> stones_; // whose signs shine
    std::vector<FieldDrawing::Block> camp_;   // around which goblins have trodden the grass
};

// One more triangle with a colour and corners of its own. Seen from the front they run clockwise.
void addFacet(Shape& shape, const Vector3& a, const Vector3& b, const Vector3& c, const Color& color);

} // namespace game
