#pragma once

#include "client/field/landscape/FieldDrawing.h"
#include "engine/scene/Mesh.h"

namespace game {

// The ground around each well is paved, without a straight edge.
bool isPaved(const FieldDrawing& drawing, float x, float z);
// Adds that of a cell: flat stones with gaps between them, of which none is like its neighbour.
void addSlabs(Shape& shape, const FieldDrawing& drawing, int x, int z);

} // namespace game
