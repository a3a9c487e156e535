#include "core/text/TextUtil.h"
#include "core/tools/FileUtil.h"
#include "data/characters/ChrTable.h"
#include "data/characters/looks/ChrModelTable.h"
#include "data/characters/looks/SeqTable.h"
#include "data/craft/ResourceTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemTempObjectTable.h"
#include "data/items/models/ItemModelTable.h"
#include "data/pets/VehicleTable.h"
#include "engine/animation/Animation.h"
#include "engine/scene/ModelReader.h"
#include "engine/scene/Renderer.h"
#include "engine/sculpt/Colors.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"
#include "tools/SampleAssets/SampleModel.h"

namespace game {
namespace {

class SampleModels : public testing::Test {
protected:
    TestEngine engine;
    const SampleData data;

    SampleModels() { Folders::program = sampleDataDir().parent_path(); }
};

TEST_F(SampleModels, AreThereForEveryPathInTheTables) {
    // The capture starts before the first load. A missing model leaves a line in the log, so the
    // calls below whose result is dropped are still judged by the last line of the test.
    const LogCapture log(Logger::levelWarning);
    for (const ChrModelData* body : Data::ChrModelTable()->GetAll()) {
        SceneObject* figure = Model::at(body->defaultbody.path())->make(nullptr);
        EXPECT_TRUE(body->centerBone.empty() || figure->find(body->centerBone.get())) << body->id.ToString();
        for (const char* clip : {"Idle", "Walk", "Run", "Hit", "Die"}) {
            EXPECT_GT(figure->get<Animation>()->length(clip), 0) << body->id.ToString() << ' ' << clip;
        }
        if (body->defaultWeapon.present()) Model::at(body->defaultWeapon->resrcPath.path());
        // The path is put in lower case, so on a file system that tells case apart the picture
        // must be stored under a lower-case name.
        EXPECT_TRUE(exists(Folders::program / "assets" / toLower(body->chricon.path())))
            << body->id.ToString() << " has no picture " << body->chricon.path();
    }
    for (const ChrData* race : Data::ChrTable()->GetAll()) {
        const auto* sequences = Data::SeqTable()->GetSeqs(race->GetSeqId());
        // This is an assertion rather than an expectation because the loop below dereferences the
        // pointer.
        ASSERT_TRUE(sequences) << race->id.ToString() << " has no rows in SeqTable";
        const SceneObject* figure = Model::at(race->defaultbody().path())->make(nullptr);
        for (const auto& [name, sequence] : *sequences) {
            EXPECT_TRUE(figure->get<Animation>()->has(sequence.ani.get()))
                << race->id.ToString() << ' ' << name;
        }
    }
    for (const VehicleData* vehicle : Data::VehicleTable()->GetAll()) {
        SceneObject* figure = Model::at(vehicle->model.path())->make(nullptr);
        EXPECT_TRUE(figure->find(vehicle->linkbone.get())) << "a seat";
        for (const char* clip : {"Stand", "Idle_1", "Run"}) EXPECT_TRUE(figure->get<Animation>()->has(clip));
    }
    for (const ItemModelData* item : Data::ItemModelTable()->GetAll()) {
        for (const ItemEquipInfo& look : item->equipInfos) {
            for (const EquipInfo& part : look.equips) Model::at(part.resrcPath.path());
        }
    }
    for (const ResourceData* resource : Data::ResourceTable()->GetAll()) Model::at(resource->model.path());
    for (const ItemTempObjectData* object : Data::ItemTempObjectTable()->GetAll()) {
        Model::at(object->resourcePath.get());
    }
    EXPECT_EQ(log.lines(), std::vector<std::string>()) << "none is missing";
}

// Run `SampleAssets assets` after a change to one of them.
TEST_F(SampleModels, AreTheFilesThatTheToolMakes) {
    for (const SampleModel& each : SampleModel::all()) {
        const ModelContent made = each.make();
        const ModelContent file =
            ModelReader(FileUtil::readBytes(Folders::program / "assets" / (each.path + ".glb"))).read();
        EXPECT_EQ(file.parts[0].shape.vertices, made.parts[0].shape.vertices) << each.path;
        EXPECT_EQ(file.clips.size(), made.clips.size()) << each.path;
        // Unequal counts fail above without ending the test, so the smaller one keeps the index
        // inside both lists.
        for (std::size_t i = 0; i < std::min(file.clips.size(), made.clips.size()); ++i) {
            EXPECT_EQ(file.clips[i].name, made.clips[i].name) << each.path;
            EXPECT_EQ(file.clips[i].motion.tracks.size(), made.clips[i].motion.tracks.size()) << each.path;
        }
    }
}

// The highest surface at a place.
Color seenFromAbove(const Shape& shape, float x, float z) {
    // Each triangle is flattened onto x and z, and the place is written as shares of its two edges
    // from corner a. With a = (0, 1, 0) and edges b = (2, 0, 0) and c = (0, 2, 2), the area is 4;
    // the place (0.5, 0.5) has shares 0.25 and 0.25, lies inside, and has height 1 + 0.25 * 2 =
    // 1.5.
    Color seen;
    // Surfaces at or below height 0 do not count, and a place with nothing above it keeps the
    // default colour.
    float top = 0;
    for (std::size_t i = 0; i < shape.triangles[0].size(); i += 3) {
        const uint32_t* const corners = &shape.triangles[0][i];
        const Vector3 a = shape.vertices[corners[0]], b = shape.vertices[corners[1]] - a,
                      c = shape.vertices[corners[2]] - a, at = Vector3(x, 0, z) - a;
        const float area = b.x * c.z - b.z * c.x;
        // Such a triangle stands on edge when seen from above, and the shares would be divided by
        // zero. A negative area is fine, since its sign cancels out in the division.
        if (area == 0) continue;
        const float alongB = (at.x * c.z - at.z * c.x) / area, alongC = (b.x * at.z - b.z * at.x) / area;
        const float height = a.y + alongB * b.y + alongC * c.y;
        if (alongB < 0 || alongC < 0 || alongB + alongC > 1 || height <= top) continue;
        top = height;
        seen = shape.colors[corners[0]];
    }
    return seen;
}

TEST_F(SampleModels, NoHairGrowsThroughAHat) {
    const std::pair<const char*, Color> wearers[] = {{"heroes/darkwizard/DarkWizard", rgb(0xE9E4F0)},
                                                     {"npcs/farmer/Farmer", rgb(0x8A4B2A)},
                                                     {"npcs/pedlar/Pedlar", rgb(0x3A2A22)}};
    for (const auto& [path, hair] : wearers) {
        const ModelContent made = std::ranges::find(SampleModel::all(), path, &SampleModel::path)->make();
        int32_t seen = 0;
        for (int32_t place = 0; place < 40 * 40; ++place) {
            // The 40 by 40 places run from -20 to 19, which is -0.5 to 0.475 after scaling.
            const float x = static_cast<float>(place % 40 - 20), z = static_cast<float>(place / 40 - 20);
            const Color color = seenFromAbove(made.parts[0].shape, x * 0.025f, z * 0.025f);
            const float light = color.r / hair.r; // it is darker below
            // Shaded hair keeps its proportions: at half the red, green and blue must be half as
            // well, within 0.02 in sum. Without the test for light above 0, black would match
            // every hair colour.
            seen +=
                light > 0 && std::abs(color.g - hair.g * light) + std::abs(color.b - hair.b * light) < 0.02f;
        }
        EXPECT_EQ(seen, 0) << path;
    }
}

TEST_F(SampleModels, AStandInTakesThePlaceOfAMissingOne) {
    const LogCapture log;
    Model* standIn = Model::at("monsters/dragon/Dragon");
    ASSERT_TRUE(standIn);
    EXPECT_EQ(Model::at("monsters/dragon/Dragon"), standIn);
    EXPECT_EQ(log.lines(), std::vector<std::string>{"No model: monsters/dragon/Dragon"}) << "once";
    SceneObject* figure = standIn->make(nullptr);
    EXPECT_GT(figure->getInTree<SkinnedRenderer>()->bounds().max().y, 1);
    EXPECT_GT(figure->get<Animation>()->length("Run"), 0);
    EXPECT_FALSE(Model::at(""));
}

} // namespace
} // namespace game
