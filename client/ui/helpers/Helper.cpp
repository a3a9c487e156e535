/*
 * Tools for scene objects, materials and string lists, and textures kept on disk.
 * WriteTextureToFile and ReadTextureFromFile share one layout: width, height and the PNG's byte
 * count, then the PNG itself, so a change to one needs the same change in the other. Both get
 * their path from PathForDocumentsFile, so a name that was written is found again.
 */
#include "client/ui/helpers/Helper.h"

#include <algorithm>

#include "client/ui/helpers/EngineHelper.h"
#include "core/tools/FileUtil.h"
#include "engine/device/Folders.h"
#include "sync/BinaryReader.h"
#include "sync/BinaryWriter.h"

namespace game {

namespace fs = std::filesystem;

SceneObject* Helper::FindChildByName(std::string_view ThisName, SceneObject* ThisGObj, bool ignorecase) {
    return ignorecase ? EngineHelper::findChild(ThisGObj, ThisName)
                      : EngineHelper::findTransform(ThisGObj, ThisName);
}
// Of equal strings the first one counts, and an empty list gives -1.
int32_t Helper::Find(const std::vector<std::string>& strs, std::string_view s) {
    const auto found = std::ranges::find(strs, s);
    return found == strs.end() ? -1 : static_cast<int32_t>(found - strs.begin());
}
void Helper::SetAlpha(Material& mat, float alpha) {
    // The change is made on a copy and set as a whole, so red, green and blue stay as they were.
    Color color = mat.color();
    color.a = alpha;
    mat.set(Material::mainColor, color);
}

void Helper::AddY(SceneObject& tr, float y) {
    tr.setPosition(tr.position() + Vector3(0, y, 0));
}

fs::path Helper::PathForDocumentsFile(std::string_view filename) {
    return FileUtil::within(Folders::data.parent_path() / "DownTextures", filename);
}

void Helper::WriteTextureToFile(const Texture& tex, std::string_view filename) {
    const std::vector<uint8_t> png = tex.picture().toPng();
    BinaryWriter writer;
    writer.Write(tex.width());
    writer.Write(tex.height());
    writer.Write(static_cast<int32_t>(png.size()));
    const std::vector<uint8_t> head = writer.release();
    // A std::string can hold zero bytes too, so the binary head and the PNG fit into it together.
    std::string file(head.begin(), head.end());
    file.append(png.begin(), png.end());

    const fs::path path = PathForDocumentsFile(filename);
    fs::create_directories(path.parent_path());
    FileUtil::writeText(path, file);
}

std::unique_ptr<Texture> Helper::ReadTextureFromFile(std::string_view filename) {
    const fs::path path = PathForDocumentsFile(filename);
    if (!fs::exists(path)) return nullptr;
    const std::vector<uint8_t> file = FileUtil::readBytes(path);
    BinaryReader reader(file);
    const auto width = reader.Read<int32_t>();
    const auto height = reader.Read<int32_t>();
    // The count is read before the bytes that it measures, as the inner call has to finish first.
    Picture picture = Picture::read(reader.ReadBytes(static_cast<uint32_t>(reader.Read<int32_t>())));
    // The PNG carries a size of its own, so the one in the head serves as a check on it.
    if (picture.width() != width || picture.height() != height) {
        throw FormatException("The picture has another size than " + path.string() + " says");
    }
    return std::make_unique<Texture>(std::move(picture));
}

} // namespace game
