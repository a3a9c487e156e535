#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/Model.h"

namespace game {

// The binary glTF file (.glb) that a model is read from.
std::vector<uint8_t> writeModel(const ModelContent& model);

} // namespace game
