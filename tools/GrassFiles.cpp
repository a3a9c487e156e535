// Makes the grass files of fields from drawings of their ground.

#include <cmath>
#include <filesystem>
#include <iostream>

#include "client/field/grass/MakeTerrainMesh.h"
#include "client/field/landscape/Chance.h"
#include "client/field/landscape/Land.h"
#include "client/field/landscape/Plants.h"
#include "core/log/Logger.h"
#include "core/tools/FileUtil.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/Tag.h"
#include "engine/scene/Renderer.h"

namespace game {
namespace {

// Builds the ground of each field as meshes with a painted texture, white where grass grows, lets
// MakeTerrainMesh go over them section by section, and saves the grid that comes of it.
// GrassGround puts the tiles into the scene but keeps their meshes, texture and material itself,
// so it has to live as long as they are in use. Texture and grass grid share the same fineness, so
// a pixel answers to a cell. The scene is cleared after each field, before the next one is built.
constexpr auto usage = R"(GrassFiles DRAWINGS FOLDER
    Reads each drawing (Village.txt) in the folder DRAWINGS and writes FOLDER/Village.bytes, which says where
    grass grows.
)";

constexpr int32_t cellsInAMetre = 3, sectionSize = 16; // metres

// The ground of a field, white where grass grows.
class GrassGround {
public:
    // way_ is made from drawing_, so drawing_ has to stay the first of the two members: they are
    // initialized in the order of their declaration.
    explicit GrassGround(const std::string& text) : drawing_(text), way_(drawing_) {
        Picture picture(drawing_.width() * cellsInAMetre, drawing_.height() * cellsInAMetre);
        for (int32_t y = 0; y < picture.height(); ++y) {
            for (int32_t x = 0; x < picture.width(); ++x) {
                const float thickness = grassAt(drawing_, way_, toMetres(x), toMetres(y));
                // This sharpens the borders of the grass. A thickness of 0.5 gives a bar of 0.95 -
                // 0.45 = 0.5; below about 0.24 the bar is negative, and above about 0.76 it is
                // over 1.
                if (chance(x, y, 29) < thickness * 1.9f - 0.45f) picture.setPixel(x, y, {1, 1, 1, 1});
            }
        }
        picture_.setPicture(std::move(picture));
        // The material points to a member, and the tiles point to the material, so this object
        // must not be moved or copied.
        material_.set(Material::mainTexture, TextureSlot{&picture_});
        const Land land(drawing_, way_);
        // Whole sections are built even at the edges: a width of 40 gives tiles at 0, 16 and 32,
        // and the last one reaches to 48. That is the same area that make goes over.
        for (int32_t z = 0; z < drawing_.height(); z += sectionSize) {
            for (int32_t x = 0; x < drawing_.width(); x += sectionSize) addTile(land, x, z);
        }
    }

    int32_t width() const { return drawing_.width(); }
    int32_t height() const { return drawing_.height(); }

private:
    static float toMetres(int32_t pixels) { return static_cast<float>(pixels) / cellsInAMetre; }

    void addTile(const Land& land, int32_t x, int32_t z) {
        Shape shape;
        for (int32_t i = 0; i < sectionSize * sectionSize; ++i) {
            // Runs along x first: i = 18 is the cell two to the right in the second row.
            land.addCell(shape, x + i % sectionSize, z + i / sectionSize);
        }
        for (const Vector3& each : shape.vertices) {
            // All tiles share the one texture of the whole field, so the coordinates are measured
            // from the field's corner: in a width of 40, x = 20 is 0.5.
            shape.textureCoordinates.push_back(
                {each.x / static_cast<float>(width()), each.z / static_cast<float>(height())});
        }
        shape.updateBounds();
        // Held by pointer, so that a mesh keeps its address for the renderer when the list grows.
        tiles_.push_back(std::make_unique<Mesh>(std::move(shape)));
        SceneObject* const object = SceneObject::create("ground");
        object->layer = Layers::number("map");
        object->add<Tag>()->tag = "AddGround";
        auto* const shown = object->add<MeshRenderer>();
        shown->mesh = tiles_.back().get();
        shown->materials = {&material_};
    }

    const FieldDrawing drawing_;
    const FieldWay way_;
    Texture picture_;
    Material material_;
    std::vector<std::unique_ptr<Mesh>> tiles_;
};

void make(const std::filesystem::path& drawing, const std::filesystem::path& file) {
    const std::string text = FileUtil::readText(drawing);
    const GrassGround ground(text);
    auto& grass = *SceneObject::create("grass")->add<MakeTerrainMesh>();
    grass.CellSizeX = grass.CellSizeY = 1.0f / cellsInAMetre;
    // A section has 16 * 3 = 48 cells along each side.
    grass.SubCellCountX = grass.SubCellCountY = sectionSize * cellsInAMetre;
    // Rounds up: 40 metres need (40 + 15) / 16 = 3 sections, 32 need 2.
    const auto sections = [](int32_t metres) { return (metres + sectionSize - 1) / sectionSize; };
    grass.CellCountX = sections(ground.width()) * grass.SubCellCountX;
    grass.CellCountY = sections(ground.height()) * grass.SubCellCountY;
    grass.Init();
    std::vector<float> heights;
    for (int32_t i = 0; i < grass.GetMaxSectionNum(); ++i) {
        // Each section is looked at from 100 metres above the current offset. The step to the next
        // one comes afterwards, otherwise the first would be left out.
        grass.CreateMeshInfo(grass.GetStepOffset() + Vector3(0, 100, 0), grass.SubCellCountX,
                             grass.SubCellCountY, false, heights);
        grass.MoveStep();
    }
    grass.GetMeshGridInfo().Save(file, false, heights);
    // Done while ground is still alive, since the objects in the scene point to its meshes and
    // material.
    Scenes::clear();
}

int run(const std::filesystem::path& drawings, const std::filesystem::path& folder) {
    EngineConsoleOutput::showLog = false;
    std::filesystem::create_directories(folder);
    for (const auto& entry : std::filesystem::directory_iterator(drawings)) {
        if (entry.path().extension() != ".txt") continue;
        make(entry.path(), folder / (entry.path().stem().string() + ".bytes"));
    }
    return 0;
}

} // namespace
} // namespace game

int main(int argc, char** argv) {
    if (argc != 3) {
        std::cerr << game::usage;
        return 2;
    }
    // The first drawing that fails ends the whole run with 1. The files written before it stay.
    try {
        return game::run(argv[1], argv[2]);
    } catch (const std::exception& e) {
        std::cerr << e.what() << '\n';
        return 1;
    }
}
