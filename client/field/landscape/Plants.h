#pragma once

#include "client/field/landscape/FieldDrawing.h"
#include "client/field/landscape/FieldWay.h"
#include "engine/scene/Mesh.h"

namespace game {

// Adds what grows in a free cell and is in nobody's way: a tuft of grass, flowers, pebbles, mostly nothing.
void addPlants(Shape& shape, const FieldDrawing& drawing, const FieldWay& way, int x, int z);

} // namespace game
