// Makes grass files.
#include <cmath>

#include "client/assets/packs/ZipUtil2.h"
#include "client/field/grass/GrassMeshManager.h"
#include "client/field/grass/GrassRuns.h"
#include "client/field/grass/MakeTerrainMesh.h"
#include "core/log/Logger.h"
#include "core/math/ToInteger.h"
#include "core/text/Format.h"
#include "engine/device/Folders.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/Tag.h"

namespace game {

namespace fs = std::filesystem;

// Halves to even.
static int32_t toNearest(float value) {
    // In the default rounding mode 2.5 gives 2 and 3.5 gives 4.
    return toInteger<int32_t>(std::nearbyint(value));
}

// --- Sections ---

int32_t MakeTerrainMesh::GetGridWidth() const {
    // Counts the sections along x, rounded to the nearest whole number: 130 cells in sections of
    // 50 are 2.6, so 3.
    return toNearest(static_cast<float>(CellCountX) / static_cast<float>(SubCellCountX));
}

int32_t MakeTerrainMesh::GetGridHeight() const {
    return toNearest(static_cast<float>(CellCountY) / static_cast<float>(SubCellCountY));
}

Vector2 MakeTerrainMesh::SectionMoveStep() const {
    return {CellSizeX * static_cast<float>(SubCellCountX), CellSizeY * static_cast<float>(SubCellCountY)};
}

// The first corner of the current section, relative to this object. With sections 10 long in x,
// index 2 gives 20.
Vector3 MakeTerrainMesh::GetStepOffset() const {
    const Vector2 step = SectionMoveStep();
    return {step.x * static_cast<float>(sectionIndexX), 0, step.y * static_cast<float>(sectionIndexY)};
}

// Starts a new bake: the old grid goes, the new one is anchored at this object's position, and the
// section counters return to the first corner. Call it before the first CreateMeshInfo.
void MakeTerrainMesh::Init() {
    Unload();
    m_meshGridInfo.CreateGrassMeshs(object()->position());
    sectionIndex = sectionIndexX = sectionIndexY = 0;
}

void MakeTerrainMesh::MoveStep() {
    // At the last section the counters stay where they are, so a further call has no effect.
    if (sectionIndex + 1 >= GetMaxSectionNum()) return;
    // Goes along x first, then to the next row: in a grid 3 wide, index 2 at (2, 0) is followed by
    // index 3 at (0, 1).
    if (++sectionIndexX >= GetGridWidth()) {
        sectionIndexX = 0;
        ++sectionIndexY;
    }
    ++sectionIndex;
    Logger::Log(format("MoveStep X:{0}, Y:{1}, index:{2}", sectionIndexX, sectionIndexY, sectionIndex));
}

// --- What grows there ---

void MakeTerrainMesh::CheckComponent() {
    object()->need<MeshRenderer>();
    CheckBottomObject();
}
void MakeTerrainMesh::ClearMesh() {
    CheckComponent();
    object()->get<MeshRenderer>()->mesh = nullptr;
}

// hasGrass finds the ground by a ray, which needs colliders. Each tagged object on the right layer
// that shows a mesh gets one with that same mesh; those that have one already are skipped, so
// calling this again adds no second one.
void MakeTerrainMesh::CheckBottomObject() {
    const int32_t layer = Layers::number(LayerName);
    for (const Tag* each : Scenes::all<Tag>()) {
        SceneObject& ground = *each->object();
        if (each->tag != MeshTagFilter || ground.layer != layer || ground.get<MeshCollider>()) continue;
        if (const auto* shown = ground.get<MeshRenderer>()) ground.add<MeshCollider>()->mesh = shown->mesh;
    }
}

// Looks straight down from the given place, which therefore has to lie above the ground. The
// height is relative to this object and is set even where the picture denies grass; the earlier
// returns leave it untouched.
bool MakeTerrainMesh::hasGrass(const Vector3& above, float& height) const {
    const auto hit = Collider::hit({above, Vector3::down}, Layers(Layers::number(LayerName)));
    if (!hit) return false;
    const SceneObject& ground = *hit->collider->object();
    const auto* const shown = ground.get<MeshRenderer>();
    if (!shown) Logger::Log("not found Renderer");
    const bool isMesh = dynamic_cast<MeshCollider*>(hit->collider);
    if (!isMesh) Logger::Log("not found MeshCollider");
    if (!shown || !isMesh || !Tag::has(ground, MeshTagFilter)) return false;

    const TextureSlot slot = shown->materials.at(0)->texture();
    const Picture& picture = slot.texture->picture();
    // Turns a texture coordinate into a pixel index, repeating the picture in both directions.
    // With 256 pixels, 0.75 at scale 2 gives 384 and wraps to 128; -0.25 at scale 1 gives -64, and
    // since % keeps the sign, 256 is added to reach 192.
    const auto place = [](float part, int32_t pixels, float scale) {
        const int32_t at = toNearest(part * static_cast<float>(pixels) * scale) % pixels;
        return at < 0 ? at + pixels : at;
    };
    const Vector2& at = hit->textureCoordinate;
    height = hit->point.y - object()->position().y;
    // Only a fully white, opaque pixel means grass; the comparison is exact, so a slightly darker
    // one doesn't count.
    return picture.pixel(place(at.x, picture.width(), slot.scale.x),
                         place(at.y, picture.height(), slot.scale.y)) == Color{1, 1, 1, 1};
}

// Samples one section, row by row and column by column within each, and appends it to the grid.
// The older format keeps each cell, the newer one passes them through GrassRuns, which also works
// on heightTable.
void MakeTerrainMesh::CreateMeshInfo(const Vector3& origin, int32_t width, int32_t height,
                                     bool legacyDataType, std::vector<float>& heightTable) {
    if (width <= 0 || height <= 0) return Logger::Log("NumGrass is 0");
    // Makes sure that the ground has its colliders before the first ray is cast.
    CheckComponent();
    GrassRuns runs(heightTable);
    std::vector<VertInfo> cells;
    for (int32_t row = 0; row < height; ++row) {
        for (int32_t column = 0; column < width; ++column) {
            const Vector3 above = origin + Vector3(CellSizeX * static_cast<float>(column), 0,
                                                   CellSizeY * static_cast<float>(row));
            VertInfo cell;
            cell.isUse = hasGrass(above, cell.height);
            legacyDataType ? cells.push_back(cell) : runs.add(cell);
        }
    }
    MeshGridInfo::MeshInfo info =
        legacyDataType ? MeshGridInfo::MeshInfo(std::move(cells)) : MeshGridInfo::MeshInfo(runs.finish());
    // The position comes from the current section counters, so this must run before MoveStep goes
    // on to the next section.
    info.m_startPos = GetStepOffset();
    info.m_cellSize = {CellSizeX, CellSizeY};
    info.m_width = width;
    info.m_height = height;
    m_meshGridInfo.m_meshInfoList.push_back(std::move(info));
}

// --- Files ---

fs::path MakeTerrainMesh::grassFolder() {
    return Folders::working / "customassetbundles/grass";
}

void MakeTerrainMesh::SaveMeshInfo(bool legacyDataType, const std::vector<float>& heightTable) {
    const std::string scene = Scenes::active().name;
    Logger::Log("active sceneName is " + scene);
    const fs::path folder = grassFolder(), archive = folder / (scene + ".zip");
    // The newer format is written straight to the archive's path and ends here. The older one
    // first writes a .dat file, which a routine then packs over the following frames.
    if (!legacyDataType) {
        fs::create_directories(folder);
        if (IsSaveGridInfo) m_meshGridInfo.Save(archive, false, heightTable);
        return;
    }
    const fs::path bin = folder / "out/bin", file = bin / (scene + ".dat");
    // The whole folder goes into the archive, so files left from another scene must be removed
    // first.
    fs::remove_all(bin);
    fs::create_directories(bin);
    if (IsSaveGridInfo) m_meshGridInfo.Save(file, true, heightTable);
    start(ArchiveZipFile({file, bin, folder, archive}));
}

// Takes its parameters by value: the routine lives on over several frames, when the temporary
// given to it is long gone.
Routine MakeTerrainMesh::ArchiveZipFile(ZipParam zipParam) {
    const std::string file = zipParam._binFilePath.string(), folder = zipParam._binFolderPath.string();
    Logger::Log("start read wait bin file:" + file);
    while (!ZipUtil2::IsFileReady(file)) co_await nextFrame();
    Logger::Log("complete read wait bin file:" + file);
    fs::create_directories(zipParam._zipFolderPath);
    const bool done = ZipUtil2::ZipFiles(folder, zipParam._zipFilePath.string());
    Logger::Log((done ? "success create zip file:" : "failed create zip file:") + folder);
    co_await nextFrame();
}

bool MakeTerrainMesh::UnzipFile(const fs::path& zipFilePath, const fs::path& unzipDirPath) {
    fs::create_directories(unzipDirPath / "bin");
    const bool done = ZipUtil2::UnZipFiles(zipFilePath.string(), unzipDirPath.string() + "/");
    if (done) {
        Logger::Log("success unzip file:" + zipFilePath.string());
    } else {
        Logger::Error("failed unzip file:" + zipFilePath.string());
    }
    return done;
}

} // namespace game
