#pragma once

#include "client/field/landscape/FieldDrawing.h"
#include "client/field/landscape/FieldWay.h"
#include "client/field/landscape/Soil.h"
#include "engine/scene/Mesh.h"

namespace game {

// How thick the grass is at a place, from 0 to 1: none in the way or near water, the rest in patches.
float grassAt(const FieldDrawing& drawing, const FieldWay& way, float x, float z);

// Adds what is in a free cell and in nobody's way: paving around a well, else flowers, pebbles, mostly
// nothing, and tufts of grass on request.
void addPlants(Shape& shape, const FieldDrawing& drawing, const FieldWay& way, int x, int z, bool hasTufts);

// Adds what lies there where nothing grows: stones, flagstones between walls, and here and there something
// that shines.
void addRubble(Shape& shape, const FieldDrawing& drawing, const FieldWay& way, int x, int z,
               const Soil& soil);

} // namespace game
