/*
 * Builds a whole field in the constructor from its drawing. It walks over the drawing and the land
 * around it in square tiles, and addTile fills two shapes for each: the ground with its plants,
 * and the things that are merged into the tile. addThing chooses by the character of a cell what
 * stands there. Hedges, forest and cliffs are copied into the tile's shape, while trees, posts and
 * buildings become objects with a CameraObstacle. keep owns the meshes that show hands to the
 * objects, and heightBeforeWays limits how high forest and cliffs grow near the ways.
 */
#include "client/field/landscape/Landscape.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "client/battle/view/stage/CameraObstacle.h"
#include "client/field/landscape/Buildings.h"
#include "client/field/landscape/Chance.h"
#include "client/field/landscape/Plants.h"
#include "client/field/landscape/Woods.h"
#include "engine/scene/Renderer.h"

namespace game {

constexpr int tileSize = 8;                         // metres: what lies outside of the picture is not drawn
constexpr int around = 16;                          // metres of land around the field
constexpr float rockHeight = 0.62f, treeHeight = 5; // metres, of the largest tree

// Adds a turned copy of a shape. How large it is, and how much higher than that.
static void addCopy(Shape& to, const Shape& from, const Vector3& at, float turn, float size, float height = 1,
                    const Color& tint = {1, 1, 1, 1}) {
    const float sin = std::sin(turn), cos = std::cos(turn);
    const auto turned = [&](const Vector3& v) {
        return Vector3(v.x * cos + v.z * sin, v.y, v.z * cos - v.x * sin);
    };
    // Taken before the corners are added, because the indices of the copy count from here: with 30
    // corners present, index 2 becomes 32. A shape must not be copied into itself, as the loops
    // read one list while the other grows.
    const auto first = static_cast<uint32_t>(to.vertices.size());
    for (const Vector3& each : from.vertices) {
        to.vertices.push_back(at + Vector3::Scale(turned(each), {size, size * height, size}));
    }
    for (const Vector3& each : from.normals) to.normals.push_back(turned(each));
    for (const Color& each : from.colors)
        to.colors.emplace_back(each.r * tint.r, each.g * tint.g, each.b * tint.b, each.a);
    if (to.triangles.empty()) to.triangles.resize(1);
    // Only the first list of triangles is copied, and the source must have one.
    for (const uint32_t each : from.triangles[0]) to.triangles[0].push_back(first + each);
    for (const uint32_t each : from.coarse) to.coarse.push_back(first + each);
}

template <class List>
static const auto& pick(const List& kinds, int x, int z) {
    // chance must lie between 0 and 1. The 0.999 keeps even a 1 inside the list: 4 kinds give at
    // most 3.996 and so index 3. The list must not be empty.
    return kinds[static_cast<std::size_t>(chance(x, z, 54) * 0.999f * static_cast<float>(kinds.size()))];
}

static float turnAt(int x, int z) {
    return chance(x, z, 51) * 6.2832f;
}

// Firs and leaf trees keep together.
static bool isFir(int x, int z) {
    // The slow drift makes the groups and chance frays their edges: at a drift of 0.4 a cell needs
    // a chance above 0.63 to be a fir, while a drift above 0.62 is enough by itself.
    return drift(static_cast<float>(x) / 9, static_cast<float>(z) / 9, 52) + 0.35f * chance(x, z, 53) > 0.62f;
}

// The order of the members in the class matters here: way_ and land_ are built from drawing_, and
// posts_ calls keep, which needs meshes_ to exist already. The paint and the tree meshes are
// prepared before the tiles, since addTree picks from them.
Landscape::Landscape(std::string_view drawing, SceneObject* parent, const Soil& soil, bool hasTufts)
    : soil_(soil),
      drawing_(drawing),
      way_(drawing_),
      land_(drawing_, way_, soil),
      parent_(parent),
      hasTufts_(hasTufts),
      posts_(keep(Buildings::makePosts())),
      wall_(Buildings::makeWall()) {
    paint_.set(Material::mainColor, Color{1, 1, 1, 1});
    for (const Shape& each : Woods::instance().firs) firs_.push_back(keep(each));
    for (const Shape& each : Woods::instance().leafTrees) leafTrees_.push_back(keep(each));
    // Whole tiles are laid, so the land may reach further than the 16 m around: for a field 20 m
    // long it ends at 40 instead of 36.
    for (int z = -around; z < drawing_.height() + around; z += tileSize) {
        for (int x = -around; x < drawing_.width() + around; x += tileSize) addTile(x, z);
    }
}

Mesh* Landscape::keep(Shape shape) {
    // Each mesh has an allocation of its own, so the pointers given out stay valid while the
    // vector grows.
    meshes_.push_back(std::make_unique<Mesh>(std::move(shape)));
    meshes_.back()->updateBounds();
    return meshes_.back().get();
}

SceneObject* Landscape::show(const char* name, Mesh* mesh, const Vector3& place) {
    SceneObject* object = SceneObject::create(name, parent_);
    object->setLocalPosition(place);
    auto* renderer = object->add<MeshRenderer>();
    renderer->mesh = mesh;
    // The paint is shared by pointer, so a change to it shows on each object of the field.
    renderer->materials = {&paint_};
    return object;
}

void Landscape::addTile(int x, int z) {
    Shape ground, things;
    for (int dz = 0; dz < tileSize; ++dz) {
        for (int dx = 0; dx < tileSize; ++dx) {
            land_.addCell(ground, x + dx, z + dz);
            if (soil_.isBare) {
                addRubble(ground, drawing_, way_, x + dx, z + dz, soil_);
            } else {
                addPlants(ground, drawing_, way_, x + dx, z + dz, hasTufts_);
            }
            addThing(things, x + dx, z + dz);
        }
    }
    show("Ground", keep(std::move(ground)), {})->get<MeshRenderer>()->isGround = true;
    if (things.vertices.empty()) return;
    const auto middleX = static_cast<float>(x + tileSize / 2), middleZ = static_cast<float>(z + tileSize / 2);
    const Vector3 middle = Land::placeAt(middleX, middleZ); // its shadows lie as high as that
    for (Vector3& each : things.vertices) each -= middle;
    // A tile whose middle lies 8 m or more outside casts none. Beside the field, the tile starting
    // at x = -8 has its middle at -4 and still does; the one at -16 has it at -12 and does not.
    show("Things", keep(std::move(things)), middle)->get<MeshRenderer>()->castsShadows =
        drawing_.beyond(middleX, middleZ) < tileSize;
}

// --- What is in the way ---

void Landscape::addThing(Shape& tile, int x, int z) {
    // Also asked for cells outside of the field. Ways and water stay empty, and a character
    // without a branch of its own ends up in addBuilding.
    const char kind = drawing_.at(x, z);
    const bool atEdge = x == 0 || z == 0 || x == drawing_.width() - 1 || z == drawing_.height() - 1;
    if (kind == ' ') {
        addForest(tile, x, z);
    } else if (kind == 'T') {
        atEdge ? addEdge(tile, x, z) : addTree(x, z);
    } else if (kind == '^') {
        addCliff(tile, x, z);
    } else if (kind == '#') {
        addPosts(x, z);
    } else if (kind != '0' && kind != '~') {
        addBuilding(x, z);
    }
}

// How high things may be so that the camera, which looks from the south, sees at least the upper half of
// whoever stands behind them or, after a leap, in their midst. Beyond the edges nobody does.
static float heightBeforeWays(const FieldDrawing& drawing, int x, int z) {
    constexpr float low = 0.75f, slope = 0.85f; // metres, and at which the camera looks down
    constexpr int leap = 6, highest = 6;        // metres
    const bool isBeside = z >= 0 && (x < -3 || x > drawing.width() + 2);
    if (isBeside || z > drawing.height() + 1) return highest;
    // Searches square rings outwards, so the first way found is the nearest. Up to 6 cells away
    // the limit is 0.75 m; at 9 it is 0.75 + 0.85 * 3 = 3.3 m, and at 11 it is 5 m. With no way in
    // reach it is 6 m.
    for (int away = 1; away < leap + highest; ++away) {
        for (int side = -away; side <= away; ++side) {
            if (drawing.at(x + side, z + away) == '0' || drawing.at(x + side, z - away) == '0' ||
                drawing.at(x + away, z + side) == '0' || drawing.at(x - away, z + side) == '0') {
                return low + slope * static_cast<float>(std::max(away - leap, 0));
            }
        }
    }
    return highest;
}

// Plants the forest that hides the edge of the land.
void Landscape::addForest(Shape& tile, int x, int z) const {
    const float away = drawing_.beyond(static_cast<float>(x) + 0.5f, static_cast<float>(z) + 0.5f);
    // Uses the cells of one colour on a chessboard, and leaves some of those out. A negative odd
    // sum has the remainder -1, so comparing with 0 also works left of and above the field.
    if (away > 13 || (x + z) % 2 != 0 || chance(x, z, 41) < 0.45f) return;
    const Woods& woods = Woods::instance();
    const float height = heightBeforeWays(drawing_, x, z);
    if (soil_.isBare) {
        const float size = 0.9f + height / 3 + 0.5f * chance(x, z, 42);
        // corner is used here because the land rises outside, which placeAt leaves out. The
        // stretch fits the rock to the limit: at a size of 1.15 it is 0.713 m high, so a limit of
        // 0.75 m stretches it by 1.05. It is never stretched by more than 2.
        addCopy(tile, pick(woods.rocks, x, z), land_.corner(x, z) - Vector3(0, 0.2f, 0), turnAt(x, z), size,
                std::min(2.0f, height / (size * rockHeight)), soil_.rock);
        return;
    }
    if (height < treeHeight) {
        addCopy(tile, pick(woods.bushes, x, z), land_.corner(x, z) - Vector3(0, 0.1f, 0), turnAt(x, z),
                1 + chance(x, z, 42) * 0.4f);
        return;
    }
    const bool isFar = away > 3;
    const auto& kinds =
        isFir(x, z) ? (isFar ? woods.farFirs : woods.firs) : (isFar ? woods.farLeaves : woods.leafTrees);
    addCopy(tile, pick(kinds, x, z), land_.corner(x, z) - Vector3(0, 0.1f, 0), turnAt(x, z),
            1.35f + chance(x, z, 42) * 0.7f);
}

// A hedge.
void Landscape::addEdge(Shape& tile, int x, int z) const {
    const Vector3 foot = Land::placeAt(static_cast<float>(x) + 0.5f, static_cast<float>(z) + 0.5f);
    addCopy(tile, pick(Woods::instance().bushes, x, z), foot - Vector3(0, 0.1f, 0), turnAt(x, z),
            0.9f + 0.4f * chance(x, z, 42));
}

// Where four cells of a kind lie together, one large thing stands on all of them: 2 in their first cell, 0 in
// the others. 1 for a cell by itself.
static int sizeAt(const FieldDrawing& drawing, int x, int z) {
    const char kind = drawing.at(x, z);
    const auto isSquare = [&](int x, int z) {
        return drawing.at(x, z) == kind && drawing.at(x + 1, z) == kind && drawing.at(x, z + 1) == kind &&
               drawing.at(x + 1, z + 1) == kind;
    };
    if (isSquare(x, z)) return 2;
    // Another square may start to the left of this cell, above it or diagonally before it; then
    // the large thing there already covers this one.
    return isSquare(x - 1, z) || isSquare(x, z - 1) || isSquare(x - 1, z - 1) ? 0 : 1;
}

void Landscape::addTree(int x, int z) {
    const int size = sizeAt(drawing_, x, z);
    if (size == 0) return;
    const float half = static_cast<float>(size) / 2;
    const Vector3 foot = Land::placeAt(static_cast<float>(x) + half, static_cast<float>(z) + half);
    SceneObject* tree =
        show("Tree", pick(isFir(x, z) ? firs_ : leafTrees_, x, z), foot - Vector3(0, 0.07f, 0));
    tree->setLocalRotation(Quaternion::Euler(0, chance(x, z, 51) * 360, 0));
    const float scale = size == 2 ? 1.55f : 0.95f + 0.2f * chance(x, z, 42);
    tree->setLocalScale(Vector3::one * scale);
    // The obstacle is given in metres and so has to grow with the tree: a scale of 1.55 makes a
    // radius of 1.085 and a height of 2.48.
    mayHide(*tree, 0.7f * scale, 1.6f * scale);
}

void Landscape::addPosts(int x, int z) {
    const float height = 0.9f + 0.25f * chance(x, z, 63);
    SceneObject* posts =
        show("Posts", posts_, Land::placeAt(static_cast<float>(x) + 0.5f, static_cast<float>(z) + 0.5f));
    posts->setLocalRotation(Quaternion::Euler(0, chance(x, z, 61) * 29, 0));
    posts->setLocalScale({1, height, 1});
    mayHide(*posts, 0.5f, 2 * height);
}

void Landscape::addCliff(Shape& tile, int x, int z) const {
    switch (soil_.cliffs) {
        case Cliffs::Rocks:
            return addRock(tile, x, z);
        case Cliffs::Walls:
            return addWall(tile, x, z);
        case Cliffs::Trees:
            return addWood(tile, x, z);
    }
}

// Ruins, higher away from the ways.
void Landscape::addWall(Shape& tile, int x, int z) const {
    const Vector3 foot = Land::placeAt(static_cast<float>(x) + 0.5f, static_cast<float>(z) + 0.5f);
    // Dividing by 3 gives 3 by 3 cells one common height, as for x from 3 to 5, so the ruins look
    // connected. Close to a way the second term wins: 0.75 m times 0.4 to 1.
    const float height = std::min(1.5f + 1.5f * chance(x / 3, z / 3, 65),
                                  heightBeforeWays(drawing_, x, z) * (0.4f + 0.6f * chance(x, z, 65)));
    const float turn = chance(x, z, 67) < 0.5f ? 0 : 1.5708f;
    addCopy(tile, wall_, foot - Vector3(0, 0.12f, 0), turn, 1, height,
            shade(soil_.rock, 0.9f + 0.2f * chance(x, z, 66)));
}

// Bushes before the ways, trees behind them.
void Landscape::addWood(Shape& tile, int x, int z) const {
    const Woods& woods = Woods::instance();
    const bool isHigh = heightBeforeWays(drawing_, x, z) > treeHeight;
    if (isHigh && (x + z) % 2 != 0) return;
    const Vector3 foot = Land::placeAt(static_cast<float>(x) + 0.5f, static_cast<float>(z) + 0.5f);
    addCopy(tile,
            pick(!isHigh       ? woods.bushes
                 : isFir(x, z) ? woods.firs
                               : woods.leafTrees,
                 x, z),
            foot - Vector3(0, 0.1f, 0), turnAt(x, z), (isHigh ? 1.1f : 0.7f) + 0.4f * chance(x, z, 42));
}

static bool isBesideWay(const FieldDrawing& drawing, int x, int z) {
    for (int side = -1; side <= 1; ++side) {
        for (int away = -1; away <= 1; ++away) {
            if (drawing.at(x + side, z + away) == '0') return true;
        }
    }
    return false;
}

// Many together are a cliff. Its rocks are wider than their cells, but for those that heroes walk along.
void Landscape::addRock(Shape& tile, int x, int z) const {
    const float others = drawing_.share(x, z, "^", 3);
    const bool isCliff = others > 0.25f;
    const int size = sizeAt(drawing_, x, z);
    // In a cliff each cell has a rock of its own. Elsewhere a square of four cells shares one, and
    // the cells it covers add nothing.
    if (!isCliff && size == 0) return;
    const float half = isCliff ? 0.5f : static_cast<float>(size) / 2;
    const Vector3 foot = Land::placeAt(static_cast<float>(x) + half, static_cast<float>(z) + half);
    const Shape& rock = pick(Woods::instance().rocks, x, z);
    const float wide = 1.1f + others;
    const float width = !isCliff ? (size == 2 ? 1.25f : 0.62f) : isBesideWay(drawing_, x, z) ? 0.95f : wide;
    const float metres = std::min(wide * rockHeight * (1.2f + 2 * others + 0.6f * chance(x, z, 64)),
                                  heightBeforeWays(drawing_, x, z));
    // Dividing by the width makes a narrow rock beside a way as high as a wide one: 2.18 m needs a
    // stretch of 3.7 at a width of 0.95, and of 2.2 at a width of 1.6.
    const float height = isCliff ? metres / (width * rockHeight) : 1;
    addCopy(tile, rock, foot - Vector3(0, 0.12f, 0), turnAt(x, z), width, height, soil_.rock);
}

// The object becomes transparent when it stands between the camera and the hero.
void Landscape::mayHide(SceneObject& object, float radius, float height) {
    auto* obstacle = object.add<CameraObstacle>();
    obstacle->radius = radius;
    obstacle->height = height;
}

void Landscape::addBuilding(int x, int z) {
    const FieldDrawing::Block block = drawing_.blockAt(x, z);
    // Cells for which blockAt gives an empty block add nothing, so a building is not repeated on
    // them.
    if (block.empty()) return;
    const Vector3 foot = Land::placeAt(block.middleX(), block.middleZ()) - Vector3(0, 0.1f, 0);
    const auto width = static_cast<float>(block.width), depth = static_cast<float>(block.height);
    const float hue = static_cast<float>((x + z) % 3) / 3;
    SceneObject* made = nullptr;
    float height = 2;
    switch (drawing_.at(x, z)) {
        case 'H':
            made = show("House", keep(Buildings::makeHouse(width, depth, hue)), foot);
            if (width < depth) made->setLocalRotation(Quaternion::Euler(0, 90, 0));
            height = 7; // above its ridge, where the camera flies: also from there the roof hides him
            break;
        case 'W':
            made = show("Well", keep(Buildings::makeWell()), foot);
            break;
        case 'A':
            made = show("Tent", keep(Buildings::makeTent(width, depth, hue)), foot);
            break;
        case 'F':
            made = show("Fire", keep(Buildings::makeFirePlace()), foot);
            break;
        default: { // also for what nobody knows here
            // Stone and signs are merged into one mesh, so they turn transparent together. The
            // signs are added only if the soil's shine has some alpha.
            Shape stone;
            addCopy(stone, Buildings::makeStandingStone(), {}, 0, 1, 1, soil_.rock);
            if (soil_.shine.a > 0) addCopy(stone, Buildings::makeRunes(), {}, 0, 1, 1, soil_.shine);
            made = show("Stone", keep(std::move(stone)), foot);
        }
    }
    // One object was made in whichever case was taken, as the default catches the rest. Half the
    // longer side is the radius: 4 by 3 cells give 2 m.
    mayHide(*made, std::max(width, depth) / 2, height);
}

} // namespace game
