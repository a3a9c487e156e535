/*
 * Checks models in the binary glTF format: that they come back as written, stand and move, and
 * that files which cannot be used are refused. The fixture builds one sample model, writes it to
 * bytes and keeps both, so tests can compare, load or damage them. Bytes go through ModelReader to
 * a ModelContent, from that to a Model, and its make puts objects into the engine. For the wrong
 * files, small ones are put together by hand from JSON text and a block of zeros.
 */
#include "engine/scene/Model.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/random/MersenneTwister.h"
#include "engine/animation/Animation.h"
#include "engine/scene/ModelReader.h"
#include "engine/scene/Renderer.h"
#include "tests/support/TestEngine.h"
#include "tools/SampleAssets/ModelWriter.h"
#include "tools/SampleAssets/SampleModel.h"

namespace game {
namespace {

using Bytes = std::vector<uint8_t>;

ModelContent makeCrusader() {
    // The path must be one of the sample models, as what find returns is used directly.
    return std::ranges::find(SampleModel::all(), "heroes/crusader/Crusader", &SampleModel::path)->make();
}

class ModelTest : public testing::Test {
protected:
    // The order of the members matters: the file is written from the content made just before it.
    TestEngine engine;
    const ModelContent made = makeCrusader();
    const Bytes file = writeModel(made);

    static std::unique_ptr<Model> load(std::span<const uint8_t> bytes) {
        return std::make_unique<Model>(ModelReader(bytes).read());
    }
    // Empty for a file that can be used.
    static std::string problemOf(std::span<const uint8_t> bytes) {
        try {
            // Building the Model is part of the trial, so a file that can be read but not used
            // counts as a problem too. An exception without a text would pass for a usable file.
            load(bytes);
            return {};
        } catch (const std::exception& e) {
            return e.what();
        }
    }
};

TEST_F(ModelTest, IsReadAsItWasMade) {
    const ModelContent read = ModelReader(file).read();
    // Stops the test on a mismatch, as the loop below reads both lists by the same index.
    ASSERT_EQ(read.nodes.size(), made.nodes.size());
    for (std::size_t i = 0; i < made.nodes.size(); ++i) {
        EXPECT_EQ(read.nodes[i].name, made.nodes[i].name);
        EXPECT_EQ(read.nodes[i].parent, made.nodes[i].parent);
        // Positions are compared exactly, as floats go through the file unchanged.
        EXPECT_EQ(read.nodes[i].position, made.nodes[i].position);
        EXPECT_EQ(read.nodes[i].bones, made.nodes[i].bones);
    }
    const Shape &shape = read.parts[0].shape, &madeShape = made.parts[0].shape;
    EXPECT_EQ(shape.vertices, madeShape.vertices);
    EXPECT_EQ(shape.triangles, madeShape.triangles);
    EXPECT_EQ(shape.coarse, madeShape.coarse);
    for (std::size_t i = 0; i < shape.colors.size(); ++i) {
        // Colours may differ by the rounding to a byte, which is at most half of 1/255, or about
        // 0.002.
        ASSERT_NEAR(shape.colors[i].r, madeShape.colors[i].r, 0.003) << i;
    }
    EXPECT_EQ(shape.bindPoses, madeShape.bindPoses);
    EXPECT_EQ(read.parts[0].materials, made.parts[0].materials);
    EXPECT_EQ(std::get<Color>(read.materials[0].values.at("_Color")), (Color{1, 1, 1, 1}));
    ASSERT_EQ(read.clips.size(), made.clips.size());
    const Motion &run = read.clips[2].motion, &madeRun = made.clips[2].motion;
    EXPECT_EQ(run.length, madeRun.length);
    ASSERT_EQ(run.tracks.size(), madeRun.tracks.size());
    for (std::size_t i = 0; i < run.tracks.size(); ++i) {
        EXPECT_EQ(run.tracks[i].values, madeRun.tracks[i].values);
    }
    ASSERT_EQ(run.events.size(), 2u);
    // The type must match exactly: any_cast throws if the reader stored another kind of integer.
    EXPECT_EQ(std::any_cast<int32_t>(run.events[1].argument), 3) << "the steps of plate";

    // Triangles face outwards: their corners run clockwise.
    for (const auto& triangles : shape.triangles) {
        for (std::size_t i = 0; i < triangles.size(); i += 3) {
            const Vector3 a = shape.vertices[triangles[i]];
            // The product of the two sides points to where the corners run clockwise. For (0, 0,
            // 0), (0, 0, 1), (1, 0, 1) it is (0, 1, 0), so that triangle faces up. It must agree
            // with the normal of the first corner.
            const Vector3 across =
                Vector3::Cross(shape.vertices[triangles[i + 1]] - a, shape.vertices[triangles[i + 2]] - a);
            ASSERT_GT(Vector3::Dot(across, shape.normals[triangles[i]]), 0);
        }
    }
}

TEST_F(ModelTest, StandsAndRuns) {
    // The model is held until the end of the test, as the figure made from it is in use that long.
    const auto model = load(file);
    SceneObject* figure = model->make(nullptr);
    auto* body = figure->getInTree<SkinnedRenderer>();
    // The figure stands on the ground, so the top of its bounds is its height, with room for a
    // tenth.
    EXPECT_NEAR(body->bounds().max().y, 1.9, 0.1);
    EXPECT_EQ(body->materials.size(), 1u);
    const SceneObject* knee = figure->find("Bip01 L Calf");
    EXPECT_NEAR(knee->position().y, 0.29, 1e-3);

    auto* animation = figure->get<Animation>();
    EXPECT_NEAR(animation->length("Run"), 0.48, 1e-5);
    // The clip loops, and after one frame the pose must already have reached the bones.
    animation->play("Run", WrapMode::Loop);
    engine.frames(1);
    EXPECT_GT(knee->position().z, 0.1) << "the left leg is in front";
    animation->play("Die", WrapMode::ClampForever);
    // Long enough for the fall to end. ClampForever holds the last pose, so the head stays near
    // the ground and the figure does not spring back up.
    engine.frames(60);
    EXPECT_LT(figure->find("Bip01 Head")->position().y, 0.4);
}

TEST_F(ModelTest, ClothesMoveWithTheirWearer) {
    const auto model = load(file);
    ModelContent armour = makeCrusader();
    // Armour has no clips of its own; it is to be moved by the bones of the figure that wears it.
    armour.clips.clear();
    const Model plate(armour);
    SceneObject* figure = model->make(nullptr);
    SceneObject* worn = plate.make(nullptr);
    auto* renderer = worn->getInTree<SkinnedRenderer>();
    // On its own the armour hangs on the bones that came with it.
    EXPECT_EQ(renderer->bones[0], worn->find("Bip01"));
    worn->setParent(figure);
    // The bones are looked up again when the figure is switched on, so it is switched off and on
    // after the armour was put on.
    figure->setActive(false);
    figure->setActive(true);
    EXPECT_EQ(renderer->bones[0], figure->find("Bip01"));
    // The armour is part of the figure's tree now, with a bone of the same name. This makes sure
    // that the search did not just find that one.
    EXPECT_NE(renderer->bones[0], worn->find("Bip01"));
}

// --- Files that cannot be used ---

Bytes glb(std::string json, std::size_t dataSize = 64) {
    while (json.size() % 4 != 0) json += ' ';
    Bytes file;
    const auto add = [&](uint32_t number) {
        // Numbers are written lowest byte first, whatever the machine: 0x004E4942 becomes 42 49 4E
        // 00.
        for (int i = 0; i < 4; ++i) file.push_back(static_cast<uint8_t>(number >> (8 * i)));
    };
    for (const uint32_t each : {0x46546C67u, 2u, 0u, static_cast<uint32_t>(json.size()), 0x4E4F534Au}) {
        add(each);
    }
    file.insert(file.end(), json.begin(), json.end());
    add(static_cast<uint32_t>(dataSize));
    add(0x004E4942);
    // New bytes are zero, so points read from this block all lie at the origin unless a test
    // writes something over it.
    file.resize(file.size() + dataSize);
    return file;
}

// Joins copies with commas, as for a JSON list. The text is there once even for a count below 1.
std::string repeated(const std::string& text, int count) {
    std::string all = text;
    while (--count > 0) all += "," + text;
    return all;
}

TEST_F(ModelTest, IsNoneForAFileThatIsWrong) {
    const std::string views =
        R"("buffers":[{"byteLength":64}],"bufferViews":[{"buffer":0,"byteLength":64}],)";
    // The first accessor gives the points. More text goes inside the primitive, so it has to begin
    // with a comma.
    const auto mesh = [&](const std::string& accessors, const std::string& more = "") {
        return "{" + views + "\"accessors\":[" + accessors +
               R"(],"meshes":[{"primitives":[{"attributes":{"POSITION":0})" + more + "}]}]}";
    };
    const std::string points = R"({"bufferView":0,"componentType":5126,"count":4,"type":"VEC3"})";
    // Shows that the frame around the cases is sound: 4 points of 12 bytes are 48 and fit into the
    // 64. Without this, the cases below might be refused for some other reason.
    EXPECT_EQ(ModelReader(glb(mesh(points))).read().parts[0].shape.vertices.size(), 4u);

    std::string chain = R"({"scenes":[{"nodes":[0]}],"nodes":[)";
    // A proper chain, but 100,000 levels deep. It is refused like a ring, since a walk that calls
    // itself for each level could run out of stack.
    for (int i = 1; i < 100'000; ++i) chain += "{\"children\":[" + std::to_string(i) + "]},";
    const std::pair<std::string, std::string> cases[] = {
        {"[]", "in place of an object"},
        {mesh(R"({"bufferView":0,"componentType":5126,"count":6,"type":"VEC3"})"), "cut off"},
        {mesh(R"({"bufferView":0,"componentType":5126,"count":4294967295,"type":"VEC3"})"), "cut off"},
        {mesh(
             R"({"bufferView":0,"byteOffset":18446744073709551600,"componentType":5126,"count":1,"type":"VEC3"})"),
         "cut off"},
        {mesh(R"({"bufferView":9,"componentType":5126,"count":4,"type":"VEC3"})"), "does not have"},
        {mesh(R"({"bufferView":0,"componentType":5126,"count":4,"type":"VEC2"})"), "wrong kind"},
        {mesh(points + R"(,{"bufferView":0,"componentType":5126,"count":3,"type":"SCALAR"})",
              ",\"indices\":1"),
         "wrong kind"},
        {mesh(R"({"bufferView":0,"componentType":5126,"count":1,"type":"VEC3"},
                 {"bufferView":0,"componentType":5125,"byteOffset":0,"count":3,"type":"SCALAR"})",
              ",\"indices\":1,\"material\":3"),
         "does not have"},
        {R"({"buffers":[{"byteLength":64,"uri":"../secret.bin"}],"bufferViews":[{"buffer":0,"byteLength":64}],
             "accessors":[)" +
             points + R"(],"meshes":[{"primitives":[{"attributes":{"POSITION":0}}]}]})",
         "another file"},
        {R"({"scenes":[{"nodes":[0]}],"nodes":[{"children":[1]},{"children":[0]}]})", "not a tree"},
        {chain + "{}]}", "not a tree"},
    };
    for (const auto& [json, problem] : cases) {
        // The words of the problem are checked as well, so that a file refused for the wrong
        // reason does not pass.
        EXPECT_THAT(problemOf(glb(json)), testing::HasSubstr(problem)) << json.substr(0, 300);
    }
}

TEST_F(ModelTest, AFileCannotTakeMoreMemoryThanItsSizeExplains) {
    // One block of 60,000 bytes is named by 1000 meshes. Copied for each, it would make 60 MB out
    // of a file of little more than 100 kB.
    const std::string json =
        R"({"buffers":[{"byteLength":60000}],"bufferViews":[{"buffer":0,"byteLength":60000}],"accessors":[
            {"bufferView":0,"componentType":5126,"count":5000,"type":"VEC3"}],"meshes":[)" +
        repeated(R"({"primitives":[{"attributes":{"POSITION":0}}]})", 1000) + "]}";
    EXPECT_THROW(ModelReader(glb(json, 60000)).read(), FormatException);
}

TEST_F(ModelTest, MaterialsShareTheirPicture) {
    const Bytes png = Picture(2, 2).toPng();
    const std::string size = std::to_string(png.size());
    const std::string material = R"({"pbrMetallicRoughness":{"baseColorTexture":{"index":0}}})";
    Bytes file =
        glb(R"({"buffers":[{"byteLength":)" + size + R"(}],"bufferViews":[{"buffer":0,"byteLength":)" + size +
                R"(}],"images":[{"bufferView":0}],"textures":[{"source":0}],"materials":[)" +
                repeated(material, 500) + "]}",
            png.size());
    // The data is the last part of the file and has exactly the size of the picture, so the
    // picture goes over its end.
    std::ranges::copy(png, file.end() - std::ssize(png));
    ModelContent content = ModelReader(file).read();
    ASSERT_EQ(content.materials.size(), 500u);
    const Material first(content.materials.front()), last(content.materials.back());
    EXPECT_EQ(first.texture().texture->width(), 2);
    // The same pointer shows that the picture was read once and not 500 times.
    EXPECT_EQ(first.texture().texture, last.texture().texture);
}

TEST_F(ModelTest, ADamagedFileDoesNoHarm) {
    // Cuts the file short at each multiple of 97 bytes. Even the longest piece lacks something and
    // must be refused with a message.
    for (std::size_t size = 0; size < file.size(); size += 97) {
        EXPECT_NE(problemOf(std::span(file).first(size)), "");
    }
    // The fixed seed gives the same damage in each run, so a failure can be repeated.
    MersenneTwister random(7);
    int usable = 0;
    for (int i = 0; i < 500; ++i) {
        Bytes spoilt = file;
        // The upper limit is not part of the range, which keeps the index inside the file.
        for (int j = 0; j < 3; ++j)
            spoilt[random.Next(0, static_cast<int32_t>(file.size()))] = static_cast<uint8_t>(random.Next());
        // Being refused is a good end too. What gets through has to work in the engine as well.
        if (!problemOf(spoilt).empty()) continue;
        const auto model = load(spoilt);
        ++usable;
        SceneObject* figure = model->make(nullptr);
        // The damage may have hit the clips or their names, so there may be no animation, or none
        // called "Run".
        if (auto* animation = figure->get<Animation>()) animation->play("Run");
        engine.frames(2);
        // The figure must go before the model it was made from, which ends with this round of the
        // loop.
        figure->destroyNow();
        engine.frames(1);
    }
    // If no file had got through, the part with the engine would have tested nothing.
    EXPECT_GT(usable, 0);
}

} // namespace
} // namespace game
