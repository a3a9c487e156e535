/*
 * Follows the grass from both ends: first as a player meets it in a field, then built from an
 * archive over several frames, and last made from the ground into such an archive. The fixture
 * loads an empty scene named GrassTest, and that name also picks the archive, so the files written
 * and read here bear it too. It adds the component only after the scene is loaded. The tests of
 * file making call its steps directly and run frames only to let the archive be finished.
 */
#include "client/field/grass/MakeTerrainMesh.h"

#include <gmock/gmock.h>

#include "client/app/options/OptionManager.h"
#include "client/field/grass/GrassMeshManager.h"
#include "client/field/grass/SplinePath.h"
#include "client/field/grass/TestGrassUI.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/Tag.h"
#include "engine/scene/Renderer.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

using testing::ElementsAre;

// --- In the game ---

TEST(MakeTerrainMesh, ShowsGrassWhereTheHeroIs) {
    PlayedField play("WolfMeadow");
    OptionManager::Options& options = OptionManager::options;
    const auto count = [&] { return Scenes::all<GrassMeshComponent>().size(); };
    const auto comes = [&] { return play.client.until([&] { return count() > 0; }, 3); };
    EXPECT_TRUE(comes());
    // The count with true includes inactive sections, so it has to be the larger one as long as
    // some are out of sight.
    EXPECT_LT(count(), Scenes::all<GrassMeshComponent>(true).size()) << "what nobody sees is hidden";
    const MeshRenderer* const blades = Scenes::find<GrassMeshComponent>()->m_meshRenderer;
    TestGrassUI().ToggleGrass();
    // The toggle only switches off the renderer; the sections remain. The option below goes
    // further and removes the whole object.
    EXPECT_FALSE(blades->enabled());

    // The sections go with their parent within this frame, so blades must not be used from here
    // on.
    options.grassVisible.set(0);
    play.client.frames(1);
    EXPECT_FALSE(Scenes::findObject("GrassMesh"));
    options.grassVisible.set(1);
    EXPECT_TRUE(comes());

    // Switched off before the journey, to see that the next field does not bring the grass back by
    // itself.
    options.grassVisible.set(0);
    play.travel("Village");
    EXPECT_FALSE(play.client.until([&] { return Scenes::findObject("GrassMesh"); }, 3)) << "it stays off";
    options.grassVisible.set(1);
    EXPECT_TRUE(comes());
}

class MakeTerrainMeshTest : public testing::Test {
protected:
    // A scene of this name has grass without a hero.
    MakeTerrainMeshTest() {
        struct Nothing : SceneSource {
            void make() override {}
        };
        // Must be set before the load below, which asks it for the scene.
        Scenes::source = [](const std::string&) { return std::make_unique<Nothing>(); };
        Scenes::load("GrassTest");
        engine.frames(2);
        grass = SceneObject::create("grass")->add<MakeTerrainMesh>();
    }

    TestEngine engine;
    MakeTerrainMesh* grass;
    // The table of heights, which CreateMeshInfo fills and SaveMeshInfo writes. Both get the same
    // one.
    std::vector<float> heights;
};

TEST_F(MakeTerrainMeshTest, BuildsAPartOfItInEachFrame) {
    MeshGridInfo grid;
    MeshGridInfo::MeshInfo section(std::vector<uint16_t>{1, 1});
    section.m_width = section.m_height = 1;
    // Twenty-five sections of one cell each, one more than a single frame builds.
    grid.m_meshInfoList.assign(25, section);
    std::filesystem::create_directories(MakeTerrainMesh::grassFolder());
    // Saved before the first frame runs, so that the component finds the file when it begins.
    grid.Save(MakeTerrainMesh::grassFolder() / "GrassTest.zip", false, {0.5f});
    std::vector<int32_t> counts;
    for (int i = 0; i < 5; ++i) {
        engine.frames(1);
        const auto* const all = grass->GetMeshGridInfo().MeshManager();
        counts.push_back(all ? all->SubMeshCount() : 0);
    }
    // Nothing in the first frame, 24 sections in the second and the remaining one in the third.
    // After that the count stays, so none is built twice.
    EXPECT_THAT(counts, ElementsAre(0, 24, 25, 25, 25));
    EXPECT_TRUE(grass->GetMeshGridInfo().localCullingGroup);
    EXPECT_TRUE(grass->GetMeshGridInfo().MeshManager()->object()->child("sub mesh24"));
    // The mesh is an object of its own, not a child to be removed along with this one, so the
    // component has to take it away.
    grass->object()->destroy();
    engine.frames(1);
    EXPECT_FALSE(Scenes::findObject("GrassMesh"));
}

// --- The making of files ---

TEST_F(MakeTerrainMeshTest, GoesThroughAllSections) {
    EXPECT_EQ(grass->GetMaxSectionNum(), 64);
    // 19 steps through rows of 8 sections lead to column 3 of row 2. A section is 128 wide, hence
    // 384 and 256.
    for (int i = 0; i < 2 * 8 + 3; ++i) grass->MoveStep();
    EXPECT_EQ(grass->GetStepOffset(), Vector3(384, 0, 256));
    // Far more steps than sections: the index stops at the last one, column 7 of row 7, and 7 *
    // 128 is 896.
    for (int i = 0; i < 100; ++i) grass->MoveStep();
    EXPECT_EQ(grass->sectionIndex, 63);
    EXPECT_EQ(grass->GetStepOffset(), Vector3(896, 0, 896));
    // The widths fit cells / 128 rounded, with halves going to the even number: 7.8 gives 8, 2.5
    // gives 2 and 0.5 gives 0.
    for (const auto& [cells, width] : {std::pair{1000, 8}, {320, 2}, {64, 0}}) {
        grass->CellCountX = cells;
        EXPECT_EQ(grass->GetGridWidth(), width) << cells;
    }
}

TEST_F(MakeTerrainMeshTest, FindsGrassOnWhiteGround) {
    Mesh ground;
    // A flat square of 4 x 4 at height 2. With a picture of 4 x 4 stretched over it, each pixel
    // covers one cell.
    ground.vertices = {{0, 2, 0}, {0, 2, 4}, {4, 2, 4}, {4, 2, 0}};
    ground.textureCoordinates = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    ground.triangles = {{0, 1, 2, 0, 2, 3}};
    ground.updateBounds();
    Picture picture(4, 4);
    picture.setPixel(1, 1, {1, 1, 1, 1});
    picture.setPixel(2, 1, {1, 1, 1, 0.99f}); // hardly seen, but not white
    picture.setPixel(3, 1, {1, 1, 1, 1});
    Texture texture(picture);
    Material material;
    material.set(Material::mainTexture, TextureSlot{&texture});
    SceneObject* const object = SceneObject::create("ground");
    object->layer = Layers::number("map");
    object->add<Tag>()->tag = "AddGround";
    auto* const shown = object->add<MeshRenderer>();
    shown->mesh = &ground;
    shown->materials = {&material};

    grass->IsSaveGridInfo = true;
    MeshGridInfo file;
    for (const bool legacy : {false, true}) {
        grass->Init();
        // Starts at height 9, above the ground, and covers 4 x 2 cells, so only the lower two rows
        // of the picture matter.
        grass->CreateMeshInfo({0, 9, 0}, 4, 2, legacy, heights);
        grass->SaveMeshInfo(legacy, heights);
        engine.frames(3); // in which the archive is made
        ASSERT_TRUE(file.ReadFile("GrassTest"));
        ASSERT_EQ(file.m_meshInfoList.size(), 1u);
        const MeshGridInfo::MeshInfo& section = file.m_meshInfoList[0];
        // White pixels are at columns 1 and 3 of row 1, which are cells 5 and 7. So there are five
        // bare cells, one with grass, one bare and one with grass, 8 in all.
        if (!legacy) EXPECT_THAT(section.m_grassBuffer.get(), ElementsAre(0, 5, 1, 1, 0, 1, 1, 1));
        // The older form has one entry for each cell with the height itself, so cell 5 is looked
        // up directly.
        if (legacy) EXPECT_EQ(section.m_vertInfoList.get().at(5).height, 2);
    }
    EXPECT_THAT(heights, ElementsAre(2));
    // The mesh is a local and dies before the fixture's engine, which still holds the renderer.
    shown->mesh = nullptr;
}

TEST_F(MakeTerrainMeshTest, CutsOutlinesIntoTriangles) {
    auto* const path = SceneObject::create("outline")->add<SplinePath>();
    path->splineRoot = path->object();
    // Created out of order on purpose: the names, not the order of creation, must give the outline
    // a, b, c, d. The heights differ as well and have to be ignored.
    const std::pair<const char*, Vector3> points[] = {
        {"c", {4, 1, 4}}, {"a", {0, 0, 0}}, {"d", {4, 2, 0}}, {"b", {0, 3, 4}}};
    for (const auto& [name, place] : points) {
        SceneObject::create(name, path->object())->setPosition(place);
    }
    const auto triangles = MakeTerrainMesh::MakeTraianglesFromMaskPoly();
    ASSERT_EQ(triangles.size(), 2u);
    // Both triangles start at a: a, b, c and a, c, d. The second therefore ends at d, which is 4,
    // 0 seen from above.
    EXPECT_EQ(triangles[0].v1, triangles[1].v1);
    EXPECT_EQ(triangles[1].v3, Vector2(4, 0));
    const auto isIn = [&](const Vector2& at) {
        const auto& [v1, v2, v3] = triangles[0];
        return MakeTerrainMesh::PointInTriangle(at, v1, v2, v3);
    };
    EXPECT_TRUE(isIn({1, 3}));
    EXPECT_TRUE(isIn({2, 2})) << "on the edge";
    // The first triangle holds what is on or above the diagonal from 0, 0 to 4, 4. This point is
    // below it, in the second one.
    EXPECT_FALSE(isIn({3, 1}));
}

} // namespace
} // namespace game
