// Draws the maps of the sample game, in itself: one for each field, and that of the world.

#include <algorithm>
#include <filesystem>
#include <iostream>

#include "client/field/FieldScenery.h"
#include "client/field/landscape/Chance.h"
#include "core/generic/Exception.h"
#include "core/json/JsonMembers.h"
#include "core/json/JsonSerialize.h"
#include "core/json/UnknownKeys.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileUtil.h"
#include "engine/device/Folders.h"
#include "engine/device/Screen.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/scene/Camera.h"
#include "engine/screen/Window.h"
#include "engine/templates/Templates.h"
#include "tools/RunTool.h"

namespace game {
namespace {

namespace fs = std::filesystem;

// Renders text drawings of ground through the engine's own scenes and saves the frames as JPEG
// files in FOLDER/minimap. The run reads the world's layout first, so a mistake in it stops the
// tool before a window opens, then draws the fields, the lands and at last the world. World
// composes one big drawing from wilderness, lines and the fields' drawings; Ground puts a drawing
// into a loaded scene and takes its picture. Scene, screen size and current camera are shared by
// the whole program, so the pictures are made strictly one after the other.
constexpr auto usage = R"(FieldMaps FOLDER
    Draws a map of each field in FOLDER/fields, which is the program's "assets", and of each land in
    templates/Scenes/Lands: small, and larger for the whole screen. Then the world, in which they lie side by side.
    It needs a display: xvfb-run FieldMaps assets
)";

// --- The world as one large drawing: see FieldDrawing ---

// What lies where in it, in metres from its south-western corner: sampledata/WorldDrawing.json.
struct WorldFile {
    struct Field {
        Text field;
        int32_t x = 0, z = 0; // of its own corner
        JSON_MEMBERS(field, x, z)
    };
    struct Line {          // a road or a river
        Text ground = "0"; // as in a drawing
        float halfWidth = 2.5f;
        std::vector<std::vector<float>> along; // [x, z] of each bend
        JSON_MEMBERS(ground, halfWidth, along)
    };
    struct Mountains {
        float x = 0, z = 0, radius = 0;
        JSON_MEMBERS(x, z, radius)
    };
    std::vector<Field> fields;
    std::vector<Line> lines;
    Mountains mountains;
    JSON_MEMBERS(fields, lines, mountains)
};

// Row 0 is the southern edge and comes first in the text. The constructor works in layers, and
// each one overwrites what lies below it: wilderness, then roads and rivers, then the fields, so a
// road never cuts through a field.
class World {
public:
    static constexpr int width = 226, height = 176; // metres, which the scene WorldMap shows

    World(const WorldFile& file, const fs::path& drawings) : mountains_(file.mountains) {
        for (int z = 0; z < height; ++z) {
            // Every row gets exactly width characters here. The later layers only replace
            // characters, so they can index any cell of the grid.
            for (int x = 0; x < width; ++x) rows_[z] += wilderness(x, z);
        }
        for (const WorldFile::Line& line : file.lines) {
            std::vector<Vector2> bends;
            // A bend with fewer than two numbers throws out_of_range here.
            for (const auto& bend : line.along) bends.emplace_back(bend.at(0), bend.at(1));
            draw(line.ground->at(0), line.halfWidth, bends);
        }
        for (const WorldFile::Field& each : file.fields)
            put(drawings / (each.field.get() + ".txt"), each.x, each.z);
    }

    std::string text() const {
        std::string all;
        for (const std::string& row : rows_) all += row + '\n';
        return all;
    }

private:
    // The sea in the south, the mountains, forest with glades between.
    char wilderness(int x, int z) const {
        const auto fx = static_cast<float>(x), fz = static_cast<float>(z);
        // The coast depends on x alone. Where both drifts are 0.5 it lies at 19 + 7 + 2 = 28, so
        // rows 0 to 27 of that column are sea.
        const float coast = 19 + 14 * drift(fx / 17, 0, 71) + 4 * drift(fx / 5, 0, 72);
        if (fz < coast) return '~';
        // Tested after the sea, so the water reaches both edges of the world and only the land
        // there is closed by trees.
        if (x == 0 || x == width - 1) return 'T'; // only the road leaves the world
        const float rough = 12 * drift(fx / 7, fz / 7, 73);
        const bool isMountain =
            std::hypot(fx - mountains_.x, (fz - mountains_.z) * 1.1f) + rough < mountains_.radius;
        if (isMountain && drift(fx / 5, fz / 5, 76) > 0.36f) return '^';
        // A strip three metres deep behind the coast stays open. The other two tests open larger
        // glades and single cells.
        const bool isGlade = fz < coast + 3 || drift(fx / 8, fz / 8, 74) > 0.74f || chance(x, z, 75) < 0.12f;
        return isGlade ? '0' : 'T';
    }

    // Stamps a disc every half metre, so that the discs overlap into a band. A stretch of 1.2
    // metres gets them at 0, 0.5 and 1; the next stretch begins with one at the bend itself. Two
    // equal bends have length 0 and skip the inner loop, so nothing is divided by zero, and a
    // single bend draws nothing.
    void draw(char kind, float halfWidth, const std::vector<Vector2>& line) {
        for (std::size_t i = 0; i + 1 < line.size(); ++i) {
            const float length = Vector2::Distance(line[i], line[i + 1]);
            for (float way = 0; way < length; way += 0.5f) {
                fill(kind, halfWidth, Vector2::Lerp(line[i], line[i + 1], way / length));
            }
        }
    }
    // Goes over the whole grid instead of a box around the middle, so a disc may hang over the
    // edge without a test for it. With a radius of 2.5 around the middle of a cell, the band is
    // five cells wide.
    void fill(char kind, float radius, Vector2 middle) {
        for (int z = 0; z < height; ++z) {
            for (int x = 0; x < width; ++x) {
                const Vector2 cell(static_cast<float>(x), static_cast<float>(z));
                if (Vector2::Distance(cell, middle) < radius) rows_[z][x] = kind;
            }
        }
    }

    // Empty rows are skipped without moving z, so they leave no gap. Each row is tested before it
    // is written: a row of 60 cells fits at x = 166, since 166 + 60 = 226, and throws at 167. The
    // test for a negative x has to come before the cast to an unsigned number.
    void put(const fs::path& file, int x, int z) {
        const std::string text = FileUtil::readText(file);
        for (const std::string_view row : split(text, '\n')) {
            if (row.empty()) continue;
            if (x < 0 || z < 0 || z >= height || static_cast<std::size_t>(x) + row.size() > width)
                throw ArgumentException(file.stem().string() + " lies beyond the world");
            rows_[z++].replace(static_cast<std::size_t>(x), row.size(), row);
        }
    }

    const WorldFile::Mountains mountains_;
    std::string rows_[height];
};

// --- Pictures ---

void save(const Picture& picture, const fs::path& target) {
    const auto bytes = picture.toJpeg(85);
    // The length is passed along with the pointer, because a JPEG has zero bytes within it.
    FileUtil::writeText(target, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
    std::cout << target.string() << '\n';
}

// A drawing as the scene's eye sees it, from over its middle.
class Ground {
public:
    Ground(const char* scene, std::string drawing, const Soil& soil = {}) : text_(std::move(drawing)) {
        Scenes::load(scene);
        FrameLoop::step(0); // then it is there
        // Made inactive and switched on last, so that the scenery has its drawing and soil when it
        // starts. It holds a pointer to text_, which is why this object has to live until the
        // picture is taken.
        auto* const ground = new SceneObject("ground", nullptr, false);
        auto* const scenery = ground->add<FieldScenery>();
        scenery->drawing = &text_;
        scenery->soil = soil;
        ground->setActive(true);
    }

    Picture look(int32_t width, int32_t height) {
        Screen::resize(2 * width, 2 * height); // the larger the window, the finer the edges
        // The frames run after the resize, so the picture shows the scene at its new size.
        for (int frame = 0; frame < 3; ++frame) FrameLoop::step(1 / 30.0f);
        return Window::picture().scaled(width, height);
    }

private:
    TextAsset text_;
};

// All maps have the same proportions, so some show what lies beside the field.
void drawField(const std::string& text, const std::string& name, const fs::path& folder,
               const Soil& soil = {}) {
    constexpr int32_t scale = 5, largeScale = 20; // pixels in a metre; FieldRecords knows the first one
    const FieldDrawing drawing(text);
    Ground ground("FieldMap", text, soil);
    // Ground has to be constructed before this line, because its scene brings the camera.
    Camera& eye = *Camera::current();
    eye.object()->setPosition({static_cast<float>(drawing.width()) / 2, eye.object()->position().y,
                               static_cast<float>(drawing.height()) / 2});
    // The picture is 4 to 3. A drawing of 60 by 30 gets a height of 45 and a width of 60; one of
    // 50 by 50 keeps its height and gets 200 / 3 = 66 as width. Multiplying first keeps the
    // integer division exact to a metre.
    const int32_t height = std::max(drawing.height(), drawing.width() * 3 / 4), width = height * 4 / 3;
    eye.orthographicSize = static_cast<float>(height) / 2;
    const Picture large = ground.look(largeScale * width, largeScale * height);
    save(large, folder / (name + "_large.jpg"));
    save(large.scaled(scale * width, scale * height), folder / (name + ".jpg"));
}

void drawLand(const fs::path& file, const fs::path& folder) {
    SceneObject* const land = Templates::make("Scenes/Lands/" + file.stem().string(), nullptr);
    const auto* const scenery = land->get<FieldScenery>();
    // Text and soil are copied before the land is destroyed, since its scenery goes with it.
    const std::string text(scenery->drawing->text());
    const Soil soil = scenery->soil;
    land->destroyNow();
    drawField(text, toLower(file.stem().string()), folder, soil);
}

WorldFile readWorld() {
    const fs::path file = Folders::program / "sampledata/WorldDrawing.json";
    const std::string text = FileUtil::readText(file);
    try {
        const WorldFile world = *JsonSerialize::parseJson<WorldFile>(text);
        const std::string unknown = unknownKeys(text, world);
        if (unknown.empty()) return world;
        // Thrown inside the try on purpose: the handler below puts the file's name before this
        // message too.
        throw Exception("nobody reads" + unknown);
    } catch (const std::exception& e) {
        throw Exception(format("{0}: {1}", file.string(), e.what()));
    }
}

int run(const std::vector<std::string>& arguments) {
    if (arguments.size() != 1) {
        std::cerr << usage;
        return 2;
    }
    const fs::path fields = fs::path(arguments[0]) / "fields", folder = fs::path(arguments[0]) / "minimap";
    const WorldFile world = readWorld();
    fs::create_directories(folder);
    Folders::useSystem("game-pictures");
    Window::open("maps");
    for (const auto& file : fs::directory_iterator(fields)) {
        if (file.path().extension() != ".txt") continue;
        // The name is in lower case: Village.txt gives village.jpg and village_large.jpg. A land
        // of the same name, drawn later, would replace them.
        drawField(FileUtil::readText(file.path()), toLower(file.path().stem().string()), folder);
    }
    // The entries are not filtered by extension: the stem of each one is taken as the name of a
    // template.
    for (const auto& file : fs::directory_iterator(Folders::program / "templates/Scenes/Lands"))
        drawLand(file.path(), folder);
    save(Ground("WorldMap", World(world, fields).text()).look(2048, 1152), folder / "world.jpg");
    Window::close();
    return 0;
}

} // namespace
} // namespace game

int main(int count, char** arguments) {
    return game::runTool(count, arguments, game::run);
}
