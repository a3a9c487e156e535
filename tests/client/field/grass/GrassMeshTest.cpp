/*
 * Builds small grass meshes and checks their corners, texture coordinates and triangles. The input
 * is mostly runs, pairs of a height number and a count of cells, where 0 means bare and 1 the
 * first entry of the height table. Each blade has 7 corners and 5 triangles, either all at its
 * root for a shader to spread or already in shape. The last test feeds one entry per cell instead
 * and gets a joined surface.
 */
#include <gmock/gmock.h>

#include "client/field/grass/GrassMeshManager.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

using namespace GrassMeshCreateUtil;
using testing::Each;

TEST(GrassMesh, HasRootsForTheShader) {
    MeshBuffer buffer(1);
    const std::vector<float> heights{0.5f};
    // A bare cell, then more grass than there is room for.
    const std::vector<uint16_t> runs{0, 1, 1, 9};
    // Of 2 x 2 cells the first is bare, so only 3 of the 9 in the second run have room. That makes
    // 21 corners and 15 triangles, the last index being 20. The first blade stands at column 1,
    // row 0, which is x 0.5, z 0; the last at column 1, row 1, which is z 2.
    const auto mesh = CreateMesh(2, 2, {0.5f, 2}, heights, runs, buffer, true);
    ASSERT_EQ(mesh->vertices.size(), 3u * 7);
    EXPECT_THAT(std::span(mesh->vertices).first(7), Each(Vector3(0.5f, 0.5f, 0)));
    EXPECT_THAT(std::span(mesh->vertices).last(7), Each(Vector3(0.5f, 0.5f, 2)));
    // All corners of a blade share one place, so only these coordinates tell them apart: the sixth
    // is on the side at two thirds of the height, the seventh is the tip.
    EXPECT_EQ(mesh->textureCoordinates[5], Vector2(1, 2 / 3.0f));
    EXPECT_EQ(mesh->textureCoordinates[6], Vector2(0.5f, 1));
    ASSERT_EQ(mesh->triangles[0].size(), 3u * 15);
    EXPECT_EQ(mesh->triangles[0].back(), 20u);
    EXPECT_TRUE(mesh->normals.empty());
    EXPECT_TRUE(IsNullMesh(std::vector<uint16_t>{0, 4}));
    EXPECT_FALSE(IsNullMesh(runs));
}

TEST(GrassMesh, HasWholeBladesWhereNoShaderMakesThem) {
    MeshBuffer buffer(1);
    const std::vector<float> heights{0};
    const std::vector<uint16_t> runs{1, 1};
    const auto mesh = CreateMesh(1, 1, {1, 1}, heights, runs, buffer, false);
    ASSERT_EQ(mesh->vertices.size(), 7u);
    // At 0, 0, 0 chance gives 0 everywhere: as low, narrow and straight as can be.
    EXPECT_NEAR(mesh->vertices[0].z, 0.03f, 1e-6);
    EXPECT_NEAR(mesh->vertices[1].z, -0.03f, 1e-6);
    EXPECT_NEAR(mesh->vertices[6].y, 0.2f, 1e-6);
    EXPECT_NEAR(mesh->vertices[6].z, 0, 1e-6);
    EXPECT_EQ(mesh->normals.size(), 7u);
}

TEST(GrassMesh, JoinsTheCellsOfOlderFiles) {
    TestEngine engine;
    auto* manager = SceneObject::create("grass")->add<GrassMeshManager>();
    const VertInfo grass{true, 1};
    MeshGridInfo::MeshInfo info(std::vector<VertInfo>{grass, grass, {}, grass, grass, grass});
    info.m_width = 3;
    info.m_height = 2;
    info.m_cellSize = {1, 1};
    auto* section = SceneObject::create("sub mesh00", manager->object())->add<GrassMeshComponent>();
    manager->Add({}, nullptr, *section, info, {}, true);
    ASSERT_TRUE(section->m_meshRenderer);
    // Entry 2, the last of the first row, is bare. The square of 0, 1, 3 and 4 is whole and gives
    // two triangles; the one of 1, 2, 4 and 5 lacks a corner and gives none.
    EXPECT_EQ(section->m_meshRenderer->mesh->triangles[0], (std::vector<uint32_t>{0, 3, 1, 1, 3, 4}));
    EXPECT_EQ(section->GetCenterPos(), Vector3(1.5f, 0, 1));
    EXPECT_FALSE(section->object()->active());
}

} // namespace
} // namespace game
