#pragma once

#include <cstdint>
#include <vector>

#include "core/settings/BuildStage.h"
#include "engine/loop/Task.h"

namespace game {

// A picture that the player shows of himself or of his guild:
//
//     const std::vector<uint8_t> file = co_await PhotoPicker::fromAlbum();
//     if (!file.empty()) uid = co_await PhotoPicker::send(file, BuildSetting::runtimeStage());
namespace PhotoPicker {

// A PNG file in the size of photos. Empty when he gave up, or when there is no such picture: then a toast has
// said why.
Task<std::vector<uint8_t>> fromCamera();
Task<std::vector<uint8_t>> fromAlbum();
// The number under which the server gives it from now on; 0 when it did not get there. Photos belong to the
// edition's servers, marks of guilds to the edition.
Task<uint64_t> send(std::vector<uint8_t> file, BuildStage stage);

} // namespace PhotoPicker
} // namespace game
