/*
 * Feeds damaged files to the loaders of the engine and demands one of two outcomes: a usable asset
 * and a silent log, or none and exactly one log line. For each kind of file there is a Use, a
 * function that loads the bytes, works with the result as the game would and tells whether there
 * was one. The main test first passes the whole file through its Use, then files cut at many
 * places, then files with random bytes replaced. The engine and the test folder are shared by all
 * rounds, so each Use clears away what it made.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "core/random/MersenneTwister.h"
#include "engine/animation/Animation.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/DataAsset.h"
#include "engine/assets/SpriteAtlas.h"
#include "engine/assets/TextAsset.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/scene/Model.h"
#include "engine/scene/Renderer.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"
#include "tools/SampleAssets/ModelWriter.h"
#include "tools/SampleAssets/sounds/SoundFiles.h"

namespace game {
namespace {

using Bytes = std::vector<uint8_t>;

Bytes bytesOf(std::string_view text) {
    return {text.begin(), text.end()};
}

// A few files, of which one is damaged.
class FewFiles : public AssetFiles {
public:
    // Names and contents are filled in the same pass over the map, in sorted order, so the number
    // of a name is also the index of its bytes.
    explicit FewFiles(std::map<std::string, Bytes> files) {
        std::vector<std::string> names;
        for (auto& [name, bytes] : files) {
            names.push_back(name);
            contents_.push_back(std::move(bytes));
        }
        setNames(names);
    }

private:
    Bytes readFile(std::size_t number) const override { return contents_[number]; }
    std::vector<Bytes> contents_;
};

Picture chequered() {
    Picture picture(16, 16);
    // Squares leave 0, 1, 2 or 4 when divided by 7, so within every seven pixels those at 2 and 5
    // are blue and the others half-clear red. For i = 2 the rest is 4, so pixel (2, 0) is blue.
    for (int32_t i = 0; i < 256; ++i) {
        picture.setPixel(i % 16, i / 16, i * i % 7 < 3 ? Color{1, 0, 0, 0.5f} : Color{0, 0.3f, 1, 1});
    }
    return picture;
}

// A triangle that a bone moves, with a picture on it.
Bytes smallModel() {
    ModelContent model;
    // The body refers to the bone by its place in this list, so the bone has to stay at 0.
    model.nodes = {{.name = "bone"}, {.name = "body", .part = 0, .bones = {0}}};
    Shape shape{.name = "triangle"};
    shape.vertices = {{0, 0, 0}, {0, 1, 0}, {1, 0, 0}};
    shape.normals = {{0, 0, -1}, {0, 0, -1}, {0, 0, -1}};
    shape.textureCoordinates = {{0, 0}, {0, 1}, {1, 0}};
    // All three vertices hang on bone 0 with their full weight, which is why one bind pose is
    // enough.
    shape.weights.resize(3, {{}, {1, 0, 0, 0}});
    shape.triangles = {{0, 1, 2}};
    shape.bindPoses = {Matrix4()};
    // Has to come before the shape is moved into the model below.
    shape.updateBounds();
    model.parts = {{std::move(shape), {0}}};
    model.materials = {{.name = "paint", .values = {{Material::mainColor, Color{1, 0, 0, 1}}}}};
    // The bone is named as the node above and rises from 0 to 1 within 0.1 s.
    Motion motion{.length = 0.1f, .bones = {"bone"}, .times = {{0, 0.1f}}};
    motion.tracks = {{.values = {0, 0, 0, 0, 1, 0}}};
    motion.events = {{0, "step", 1}};
    // play() asks for this name when a model brings its own clips.
    model.clips = {{"hop", std::move(motion)}};
    return writeModel(model);
}

// A minimal settings type with a single value and a list, so that damage can hit either.
struct Fog : DataAsset {
    float density = 0.5f;
    std::vector<int32_t> heights;
    void authored(Authored& fields) override;
};
AUTHORED_RECORD(Fog, density, heights)

class DamagedAssetsTest : public testing::Test {
protected:
    // Makes what there is of a file, and does with it what the game does. False for none.
    using Use = std::function<bool(const Bytes& file)>;

    template <class T>
    Use load(std::string name, std::function<void(T&)> use) {
        return [this, name, use = std::move(use)](const Bytes& file) {
            // A new store for every file, so nothing is remembered from the round before. The
            // intact picture lies beside it because the material and the atlas refer to it by
            // name.
            AssetStore store(std::make_shared<FewFiles>(
                std::map<std::string, Bytes>{{name, file}, {"beside.png", beside_}}));
            const uint64_t before = Device::usedMemory();
            T* asset = store.load<T>(name);
            // A damaged size field must not make the loader claim huge amounts of memory. A file
            // of 100 bytes may use 409,600 bytes plus 8 MiB.
            EXPECT_LE(Device::usedMemory(), before + file.size() * 4096 + (8 << 20)) << name;
            // Loading again must give the same object, or none again. As the caller accepts just
            // one log line, the second failure must also be silent.
            EXPECT_EQ(store.load<T>(name), asset);
            if (asset) use(*asset);
            // A frame runs while the store still exists, so the engine meets the asset in use
            // before it goes.
            engine.frames(1);
            return asset != nullptr;
        };
    }

    void play(const Ref<AnimationClip>& clip, SceneObject* figure) {
        auto& animation = figure->need<Animation>();
        if (clip) animation.add(clip, "clip");
        // Without a clip the figure has to have its own "hop", which a damaged model may have
        // lost; asking for it must do no harm then. Three frames cover the 0.1 s of the motion.
        animation.play(clip ? "clip" : "hop", WrapMode::Loop);
        engine.frames(3);
        // The figure goes at once and a frame follows, so nothing of it is still playing when the
        // next file comes.
        figure->destroyNow();
        engine.frames(1);
    }

    TestEngine engine;

private:
    const Bytes beside_ = chequered().toPng();
};

TEST_F(DamagedAssetsTest, GiveNoneAndOneLogLineOrSomethingThatWorks) {
    const Use picture = load<Texture>("coin.png", [](Texture& coin) {
        coin.picture().sample(0.3f, 0.7f);
        EXPECT_FALSE(coin.picture().fitted(8).toPng().empty());
    });
    const Use model = load<Model>("hero.glb", [this](Model& hero) { play(nullptr, hero.make(nullptr)); });
    const Use clip = load<AnimationClip>("hop.glb", [this](AnimationClip& hop) {
        SceneObject* figure = SceneObject::create("figure");
        // Named like the bone in the clip, so that the motion has something to move.
        SceneObject::create("bone", figure);
        play(&hop, figure);
    });
    const Use sound =
        load<AudioClip>("step.wav", [](AudioClip& step) { EXPECT_TRUE(std::isfinite(step.length())); });
    const Use mixer = load<AudioMixer>("all.mixer", [](AudioMixer& all) { all.group("Bgm"); });
    const Use material = load<Material>("gold.mat", [](Material& gold) { gold.texture(); });
    const Use atlas = load<SpriteAtlas>("icons.atlas", [](SpriteAtlas& icons) { icons.part("coin"); });
    const Use settings = load<Fog>("fog.txt", [](Fog&) {});
    const Use window = [this](const Bytes& file) {
        Templates::addFile("Ui/Window", {file.begin(), file.end()});
        const Ref<SceneObject> made = Templates::make("Ui/Window", engine.canvas());
        engine.frames(2);
        // No early end before the frames: a template that gave nothing must also leave the engine
        // able to run.
        if (!made) return false;
        made->destroyNow();
        return true;
    };
    const Use bundle = [this](const Bytes& file) {
        engine.device.folder.write("bundle", std::string(file.begin(), file.end()));
        Bundle* opened = Bundle::open(engine.device.folder.path / "bundle");
        if (!opened) return false;
        const bool whole = opened->load<TextAsset>("coin.txt");
        // Also unloaded when the text inside was none, because the next round writes a new file to
        // the same path.
        opened->unload(true);
        return whole;
    };
    // Must be finished before the table of cases is built, as that reads the file back. The Use
    // for bundles later overwrites this very path, so the bytes are taken into memory first.
    BundleWriter writer(engine.device.folder.path / "bundle", BundleCompression::Lzma);
    writer.add("coin.txt", bytesOf(std::string(200, 'x') + "a coin"));
    writer.finish();

    const std::tuple<const char*, Use, Bytes> cases[] = {
        {"PNG", picture, chequered().toPng()},
        {"JPEG", picture, chequered().toJpeg(50)},
        {"model", model, smallModel()},
        {"clip", clip, smallModel()},
        {"sound", sound, toWave(Recording::play({{Voice::Bell, 0, 0.01f, 60}}))},
        {"mixer", mixer, bytesOf("group Bgm\ngroup Voice\nsnapshot Normal\nsnapshot Talk Bgm 0.2\n")},
        {"material", material,
         bytesOf("keyword glows\n_Alpha 0.5\n_Color 1 0.8 0\n_MainTex picture beside.png\n")},
        {"atlas", atlas, bytesOf("picture beside.png\ncoin 0 0 8 8\ngem 8 8 8 8\n")},
        {"settings", settings, bytesOf("Fog:\n  density 0.25\n  heights 3\n  heights 12\n")},
        {"template", window,
         bytesOf("window: Image\n  box width 400 height 50\n  color 1 0 0\n  title: Label\n    text hello\n"
                 "  Btn_Ok: Button\n    active false\n  ...:\n")},
        {"bundle", bundle, bytesOf(engine.device.folder.read("bundle"))},
    };
    // A fixed seed, so every run damages the same bytes and a failure can be repeated.
    MersenneTwister random(7);
    for (const auto& [name, use, whole] : cases) {
        // If the whole file did not work, the damaged ones would prove nothing.
        ASSERT_TRUE(use(whole)) << name;
        const auto check = [&](const Bytes& file, const std::string& damage) {
            const LogCapture log;
            const bool works = use(file);
            const auto lines = log.lines();
            // Also fails for a file that works but complains, and for one failure that is logged
            // twice.
            EXPECT_EQ(lines.size(), works ? 0u : 1u)
                << name << ", " << damage << testing::PrintToString(lines);
        };
        // At most 100 cuts for any size, the first of them an empty file.
        for (std::size_t i = 0; i < whole.size(); i += 1 + whole.size() / 100) {
            check({whole.begin(), whole.begin() + static_cast<std::ptrdiff_t>(i)},
                  "cut after " + std::to_string(i));
        }
        for (int i = 0; i < 300; ++i) {
            Bytes file = whole;
            std::string damage;
            // Changes one, two or three bytes in turn. A byte may happen to get its old value;
            // that is fine, since a file that works is accepted too.
            for (int j = 0; j <= i % 3; ++j) {
                const int at = random.Next(0, static_cast<int>(file.size()));
                file[at] = static_cast<uint8_t>(random.Next());
                // Place and new value go into the message, enough to rebuild the failing file by
                // hand.
                damage += std::to_string(at) + "=" + std::to_string(file[at]) + " ";
            }
            check(file, damage);
        }
    }
}

// A picture that was saved only in part looks whole to its reader.
TEST_F(DamagedAssetsTest, ACutPictureIsNone) {
    for (const Bytes& whole : {chequered().toPng(), chequered().toJpeg(50)}) {
        // Tries every length that lacks more than 12 bytes; of a file of 100 bytes these are 0 to
        // 87. Adding 12 on the left avoids a subtraction that would wrap around for tiny files.
        for (std::size_t size = 0; size + 12 < whole.size(); ++size) {
            EXPECT_THROW(Picture::read(std::span(whole).first(size)), Exception) << size;
        }
    }
}

} // namespace
} // namespace game
