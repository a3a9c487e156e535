#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/scene/Material.h"

namespace game::Helper {

// The object or the first below it of that name.
SceneObject* FindChildByName(std::string_view ThisName, SceneObject* ThisGObj, bool ignorecase);
int32_t Find(const std::vector<std::string>& strs, std::string_view s); // its place, or -1
void SetAlpha(Material& mat, float alpha);                              // of its main colour
void AddY(SceneObject& tr, float y);                                    // in the world

// A file of the folder for downloads, which lies beside that for the player's data. Throws for a name that
// leads out of it.
std::filesystem::path PathForDocumentsFile(std::string_view filename);
// Writes a picture with its size. The file is replaced, or made with its folder.
void WriteTextureToFile(const Texture& tex, std::string_view filename);
// Reads such a file. None without a file. Throws for a damaged one.
std::unique_ptr<Texture> ReadTextureFromFile(std::string_view filename);

} // namespace game::Helper
