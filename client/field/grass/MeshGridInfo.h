#pragma once

#include <cstdint>
#include <filesystem>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/math/Vector2.h"
#include "core/math/Vector3.h"
#include "engine/loop/Task.h"
#include "engine/objects/Ref.h"

namespace game {

class CullingGroup;
class GrassMeshManager;
class Material;

// A cell of the ground.
struct VertInfo {
    bool isUse = false; // grass grows there
    float height = 0;   // at which
};

// Where grass grows in a field: a grid of sections, each a block of cells, and a blade for each cell that has
// grass. Each field has a file of it, and what is read becomes objects of the scene.
//
// A file is little-endian: "GMP", the version 1, i32 count of heights, the heights; f32 x, y and z of the
// grid, i32 count of sections, and for each one
//     f32 x, y, z from the grid on, i32 cells along x, i32 along z, f32 size of a cell along x, f32 along z,
//     i32 count of numbers, u16 numbers: the runs of cells, from row to row along x, each as the place of its
//     height, counted from 1, or 0 for no grass, and its length
// Older ones are ZIP archives of a file with a record for each cell. Both are named after the scene: "S.zip".
class MeshGridInfo : public Object {
public:
    static constexpr float NULL_HEIGHT = -100000; // of a cell without grass
    static constexpr uint16_t NULL_INDEX = 0;     // the same in a run
    static constexpr std::string_view FILE_SIGNATURE = "GMP";
    static constexpr uint8_t FILE_VERSION = 1;
    static constexpr int64_t maxCells = 1024 * 1024;      // of a section
    static constexpr int64_t maxBlades = 4 * 1024 * 1024; // of a file: a short one could ask for any number

    struct MeshInfo {
        Vector3 m_startPos;                // from the grid on
        int32_t m_width = 0, m_height = 0; // cells along x and z
        Vector2 m_cellSize;                // along x and z, in metres
        List<VertInfo> m_vertInfoList;     // only from an older file: each cell
        List<uint16_t> m_grassBuffer;      // only from a newer one: the runs

        MeshInfo() = default;
        explicit MeshInfo(std::vector<VertInfo> vertInfoList) : m_vertInfoList(std::move(vertInfoList)) {}
        explicit MeshInfo(std::vector<uint16_t> grassBuffer) : m_grassBuffer(std::move(grassBuffer)) {}
    };

    Vector3 m_startPos; // in the world
    std::vector<MeshInfo> m_meshInfoList;
    List<float> m_heightTable; // absent after an older file

    // --- Files: see MeshGridInfo.cpp ---

    // Reads the grass of a scene. A file in the folder "customassetbundles/grass", where the program runs,
    // goes before the game's own. False when there is none, or when an archive cannot be unpacked. What is
    // damaged throws.
    bool ReadFile(const std::string& sceneName);
    // Replaces a file once the new one is whole. The heights are those of the runs.
    void Save(const std::filesystem::path& filePath, bool legacyDataType,
              const std::vector<float>& heightTable) const;

    // What is new of an older file, in place of it.
    struct MigrationFilePath {
        std::filesystem::path ReadPath, WritePath;
    };
    // Unpacks all older files in a folder of the one where the program runs. Empty when one of the others has
    // an unknown version.
    static std::vector<MigrationFilePath> GetMigrationFilePaths(const std::string& dirPath);
    // Writes them all anew. A failure throws and leaves the rest as they were.
    static bool Migration(const std::string& dirPath);

    static bool IsEqualsValue(float a, float b) { return a - b <= 0.01f && b - a <= 0.01f; }
    // The place of a height in the table, counted from 1; a new one joins it.
    static int32_t GetHeightIndex(std::vector<float>& table, float height);
    // Throws for a place that the table does not have.
    static float GetHeightValue(std::span<const float> table, int32_t index);

    // --- Objects: see GrassObjects.cpp. The root stands at the top of the scene ---

    // Builds a part of the sections in each frame; nothing without a file.
    Routine LoadAsync(std::vector<Ref<Material>> grassMaterials, Ref<Material> grassNewMaterial,
                      std::string sceneName, bool realtimeWave);
    bool LoadSync(const std::vector<Ref<Material>>& grassMaterials, Material* grassNewMaterial,
                  const std::string& sceneName, bool realtimeWave);
    void Unload();
    // An empty grid with its root.
    void CreateGrassMeshs(const Vector3& startPos);
    // Distances count from the hero, and all sections are looked at anew.
    void ApplyDistanceReference();

    Ref<CullingGroup> localCullingGroup; // none before all sections are there
    GrassMeshManager* MeshManager() const;

private:
    void read(std::span<const uint8_t> file);
    void readLegacy(std::span<const uint8_t> file);
    void createRoot();
    void addSection(std::size_t i, const std::vector<Ref<Material>>& grassMaterials,
                    Material* grassNewMaterial, bool realtimeWave);
    void dropFile();
    void CreateCullingGroup();
    void OnCullingEvent(int32_t index, bool visible);

    Ref<GrassMeshManager> m_meshManager;
};

} // namespace game
