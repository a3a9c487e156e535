/*
 * Numbers assets from 1 up and reads files that lie beside an asset's own.
 */
#include "engine/assets/Asset.h"

#include <filesystem>

namespace game {

static int32_t lastId = 0;

Asset::Asset() : id_(++lastId) {}

std::vector<uint8_t> AssetFile::readBeside(std::string_view name) const {
    const std::filesystem::path beside = std::filesystem::path(path).parent_path() / name;
    // Beside models/a.obj, ../b.png becomes b.png, the form in which names are compared.
    return among.read(beside.lexically_normal().generic_string());
}

} // namespace game
