#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "client/field/grass/MeshGridInfo.h"
#include "engine/objects/SceneObject.h"
#include "engine/scene/Collider.h"
#include "engine/scene/Material.h"

namespace game {

// The grass of a field. It comes from the scene's file once the hero is there, and is shown where the
// battle's camera looks. Tools make that file from the scene itself: see the second half.
class MakeTerrainMesh : public Component {
public:
    using MeshGridInfo = game::MeshGridInfo;
    using VertInfo = game::VertInfo;

    inline static Ref<MakeTerrainMesh> instance; // the one that was made last

    // --- Set by the scene ---
    std::vector<Ref<Material>> GrassMaterials; // the first one is what the next one comes from
    Ref<Material> GrassNewMaterial;            // none: a copy of that one, with the shader for grass
    bool enableGrass = true;                   // afterwards what the player's option says

    // Loads the grass anew, unless it is off or the device cannot draw it.
    void LoadAsync();
    // Loads the grass at once, whoever is there: for tools.
    bool LoadSync(const std::string& sceneName, bool realtimeWave);
    void Unload();
    static void OnChangeOption(bool enable); // whether the player wants to see grass
    // Called when the hero has come.
    void ApplyDistanceReference() { m_meshGridInfo.ApplyDistanceReference(); }
    MeshGridInfo& GetMeshGridInfo() { return m_meshGridInfo; }

    void onCreate() override;
    void onStart() override;
    void onDestroy() override;
    COMPONENT

    // --- The making of the file: see GrassBake.cpp. Grass grows where a ray from above hits a white point on
    // the picture of tagged ground. In this order: Init; for each section CreateMeshInfo and MoveStep;
    // SaveMeshInfo. All sections share one table of heights ---

    std::string MeshTagFilter = "AddGround", LayerName = "map";     // which ground
    bool IsSaveGridInfo = false;                                    // else no file is written
    float CellSizeX = 1, CellSizeY = 1;                             // metres along x and z
    int32_t SubCellCountX = 128, SubCellCountY = 128;               // cells of a section
    int32_t CellCountX = 1024, CellCountY = 1024;                   // of all of it
    int32_t sectionIndex = 0, sectionIndexX = 0, sectionIndexY = 0; // the current one, its column and row

    void Init();
    // The origin is the section's first corner, above all ground.
    void CreateMeshInfo(const Vector3& origin, int32_t width, int32_t height, bool legacyDataType,
                        std::vector<float>& heightTable);
    void MoveStep(); // columns first; stays at the last one
    // Saves the section under the name of the active scene, where ReadFile looks for it.
    void SaveMeshInfo(bool legacyDataType, const std::vector<float>& heightTable);

    int32_t GetGridWidth() const; // sections
    int32_t GetGridHeight() const;
    int32_t GetMaxSectionNum() const { return GetGridWidth() * GetGridHeight(); }
    Vector2 SectionMoveStep() const;
    Vector3 GetStepOffset() const; // of the current section from the grid on
    void CheckComponent();         // its object can show something; calls CheckBottomObject, too
    void CheckBottomObject();      // rays hit what is tagged from here on
    void ClearMesh();              // its own object shows nothing

    // --- Outlines that tools may go by, in x and z: see GrassMasks.cpp ---
    struct Triangle {
        Vector2 v1, v2, v3;
    };
    static std::vector<Triangle> MakeTraianglesFromMaskPoly(); // of all convex outlines in the scene
    static std::vector<Triangle> TriangulateConvexPolygon(const std::vector<Vector2>& convexHullpoints);
    // Whether the point lies in the triangle or on its edge. The corners may run either way round.
    static bool PointInTriangle(const Vector2& pt, const Vector2& v1, const Vector2& v2, const Vector2& v3);
    // On which side of a line from p3 to p2 the point p1 lies; 0 on it.
    static float sign(const Vector2& p1, const Vector2& p2, const Vector2& p3);
    // The corners of the ground that the box covers, with the first one again at the end.
    static std::vector<Vector2> GetColliderVertexPositions(const BoxCollider& col);

    // --- Files ---
    static std::filesystem::path grassFolder();
    static bool UnzipFile(const std::filesystem::path& zipFilePath,
                          const std::filesystem::path& unzipDirPath);
    struct ZipParam {
        std::filesystem::path _binFilePath, _binFolderPath, _zipFolderPath, _zipFilePath;
    };
    // Packs the folder once the file is there.
    static Routine ArchiveZipFile(ZipParam zipParam);
    static bool MigrationMeshInfo(const std::string& dirPath) { return MeshGridInfo::Migration(dirPath); }

private:
    Routine DoLoadAsync(bool realtimeWave);
    bool hasGrass(const Vector3& above, float& height) const;

    MeshGridInfo m_meshGridInfo;
    std::unique_ptr<Material> ownMaterial_;
    Running loading_;
};

} // namespace game
