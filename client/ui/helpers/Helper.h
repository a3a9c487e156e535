#pragma once

#include <filesystem>
#include <memory>
#include <string_view>

#include "engine/objects/SceneObject.h"
#include "engine/scene/Material.h"

namespace game::Helper {

void SetAlpha(Material& mat, float alpha); // of its main colour
void AddY(SceneObject& tr, float y);       // in the world

// A file of the folder for downloads, which lies beside that for the player's data. Throws for a name that
// leads out of it.
std::filesystem::path PathForDocumentsFile(std::string_view filename);
// There, a picture with its size. The file is replaced, or made with its folder.
void WriteTextureToFile(const Texture& tex, std::string_view filename);
// None without a file. Throws for a damaged one.
std::unique_ptr<Texture> ReadTextureFromFile(std::string_view filename);

} // namespace game::Helper
