/*
 * Builds a house around the origin out of boxes, limbs, balls and its own triangles. The
 * constructor does all the work: first the body, the roof and the chimney in the axes of the
 * house, then timber, doors, windows and dormers for each long side, the gables and the yard.
 * Those later parts first turn the axes to the wall they belong to, so that one set of measures
 * serves both sides. makeHouse chooses the measures and the roof colour and takes the finished
 * shape.
 */
#include <algorithm>
#include <utility>

#include "client/field/landscape/Buildings.h"
#include "engine/sculpt/Sculptor.h"

namespace game {

constexpr Color wood = rgb(0x7A4E2C), stone = rgb(0xA9A79E), plaster = rgb(0xF3E6CC);

namespace {

// Timber and plaster below tiles. The roof runs along x, the doors are at both of its long sides.
class House : public Sculptor {
public:
    House(float length, float depth, const Color& roof)
        : l_(length / 2), d_(depth / 2), top_(wall + depth * 0.55f), roof_(roof) {
        crease = 20;
        dark = 0.12f;
        // What comes before the first faceSide relies on axes that nothing has turned yet, since a
        // turn stays in force until the next one. The base reaches from 0 to 0.6, and the walls
        // from 0.3 to 2.8, which is the wall + 0.3 where the gables begin.
        box({0, 0.3f, 0}, {length + 0.2f, 0.6f, depth + 0.2f}, stone);
        box({0, wall / 2 + 0.3f, 0}, {length, wall, depth}, plaster);
        addGables();
        addRoof();
        // The chimney ends at top_ + 0.9, the middle of its cap.
        box({l_ * 0.5f, top_ + 0.1f, -d_ * 0.35f}, {0.6f, 1.6f, 0.6f}, stone); // the chimney
        isDetail = true;
        box({l_ * 0.5f, top_ + 0.9f, -d_ * 0.35f}, {0.76f, 0.16f, 0.76f}, shade(stone, 0.8f));
        for (const float side : {-1.0f, 1.0f}) {
            addTimber(side);
            addDoor(side);
            for (const float along : {-0.62f, 0.62f}) addWindow(along * l_, side);
            // Houses up to 5.2 m long get no dormers. The two stand towards opposite ends, which
            // keeps the one on the chimney's side of the roof away from the chimney.
            if (l_ > 2.6f) addDormer(side * l_ * 0.35f, side);
        }
        for (const float end : {-1.0f, 1.0f}) addGableTimber(end);
        addYard();
    }

private:
    static constexpr float wall = 2.5f;

    // Turns the axes for what is added next, as seen from a long side: x along the wall, z out of it.
    void faceSide(float side, float x = 0) { at({x, 0, side * d_}, {0, side > 0 ? 0.0f : 180.0f, 0}); }

    void addGables() {
        for (const float end : {-1.0f, 1.0f}) {
            std::vector<uint32_t> order{0, 1, 2};
            // The order of the corners decides which way a triangle faces; the swap makes the
            // gable at the negative end look outward too.
            if (end < 0) std::swap(order[1], order[2]);
            add({{{end * l_, wall + 0.3f, -d_}, {end * l_, top_ + 0.3f, 0}, {end * l_, wall + 0.3f, d_}},
                 {plaster},
                 order});
            for (const float side : {-1.0f, 1.0f}) {
                box({end * l_, wall * 0.5f + 0.2f, side * d_}, {0.24f, wall - 0.1f, 0.24f}, wood);
            }
        }
    }

    // --- Its roof ---

    void addRoof() {
        const float x = l_ + 0.45f, z = d_ + 0.5f, ridge = top_ + 0.42f, thick = 0.2f;
        // The roof goes on down the slope of the gables for the half metre that it juts out. As
        // top_ grows with the depth, that slope is 1.1 for any house and the eaves are at 2.8 -
        // 0.55 = 2.25.
        const float eaves = wall + 0.3f - 0.5f * (top_ - wall) / d_;
        // Corners 0 to 5 are the upper side and 6 to 11 the same ones lower by the thickness, so i
        // + 6 lies below i. Each half of the ridge line is shared by both slopes.
        add({{{-x, eaves, -z},
              {-x, ridge, 0},
              {-x, eaves, z},
              {x, eaves, -z},
              {x, ridge, 0},
              {x, eaves, z},
              {-x, eaves - thick, -z},
              {-x, ridge - thick, 0},
              {-x, eaves - thick, z},
              {x, eaves - thick, -z},
              {x, ridge - thick, 0},
              {x, eaves - thick, z}},
             {roof_},
             {0, 1,  4,  0, 4,  3,  1, 2,  5,  1, 5,  4,     // above
              6, 10, 7,  6, 9,  10, 7, 11, 8,  7, 10, 11,    // below
              0, 7,  1,  0, 6,  7,  1, 8,  2,  1, 7,  8,     // the ends
              3, 4,  10, 3, 10, 9,  4, 5,  11, 4, 11, 10,    //
              0, 3,  9,  0, 9,  6,  2, 11, 5,  2, 8,  11}}); // the eaves
        isDetail = true;
        for (const float side : {-1.0f, 1.0f}) addShingles(side, x + 0.03f, z, ridge, eaves);
        box({0, ridge + 0.04f, 0}, {2 * x + 0.1f, 0.18f, 0.34f}, shade(roof_, 0.78f));
        // The chimney is added after this and belongs to the main body, not to the details.
        isDetail = false;
    }

    // Rows of broad tiles: each lies a little over the next row, and no two neighbours look the same.
    void addShingles(float side, float x, float z, float ridge, float eaves) {
        constexpr int rows = 9;
        constexpr float width = 0.46f, lights[] = {0.95f, 1.04f, 0.99f, 0.89f, 1.01f, 0.93f, 1.07f};
        // Within this method the name hides the at of the Sculptor. A part of 0 is the ridge and 1
        // the eaves.
        const auto at = [&](float along, float part, float above) { // from the ridge down
            return Vector3(along, ridge + (eaves - ridge) * part + above, side * z * part);
        };
        for (int row = 0; row < rows; ++row) {
            // Each row runs 0.02 past the start of the next and is 0.12 above the roof at its
            // lower edge, where the next one begins at 0.02. So it lies on top.
            const float high = static_cast<float>(row) / rows, low = high + 1.0f / rows + 0.02f;
            // A strip closes the gap below the raised lower edge. It is reversed on the other
            // slope so that it faces outward there.
            std::vector<Vector3> edge{at(x, low, 0.12f), at(-x, low, 0.12f), at(-x, low, 0), at(x, low, 0)};
            if (side < 0) std::ranges::reverse(edge);
            add({std::move(edge), {shade(roof_, 0.7f)}, {0, 1, 2, 0, 2, 3}}); // in the shade
            // Seven lights and a step of 5 keep touching tiles apart: tile 2 of row 1 has number 7
            // and lies below tiles 1 and 2 of row 0, so the lights are 0 against 1 and 2.
            int number = row * 5;
            for (float from = row % 2 ? -x - width / 2 : -x; from < x; from += width, ++number) {
                // Odd rows start half a tile early to shift the joints; both ends are cut off at
                // the edge of the roof.
                float first = std::max(from, -x), last = std::min(from + width, x);
                if (side < 0) std::swap(first, last); // so that it faces up
                add({{at(first, high, 0.02f), at(last, high, 0.02f), at(last, low, 0.12f),
                      at(first, low, 0.12f)},
                     {shade(roof_, lights[number % 7])},
                     {0, 2, 1, 0, 3, 2}});
            }
        }
    }

    // A window with a small roof of its own.
    void addDormer(float x, float side) {
        // The front stands back from the wall by 0.35 of the half depth, and the floor is at 38
        // percent of the rise. For a depth of 6 that is 2.5 + 0.38 * 3.3 = 3.75.
        const float down = d_ * 0.35f, floor = wall + (top_ - wall) * 0.38f;
        faceSide(side, x);
        box({0, floor + 0.6f, -down - 0.5f}, {1.1f, 1.2f, 1.5f}, plaster);
        const float front = 0.28f - down;
        // The box in front ends at 0.25 - down, and so does this triangle, which carries its face
        // on up to the little roof.
        leaf({{-0.55f, floor + 1.2f, front - 0.03f},
              {0, floor + 1.68f, front - 0.03f},
              {0.55f, floor + 1.2f, front - 0.03f}},
             plaster);
        addPane({0, floor + 0.72f, front - 0.02f}, 0.6f);
        for (const float half : {-0.8f, 0.8f}) {
            leaf({{half, floor + 1.08f, front + 0.2f},
                  {0, floor + 1.78f, front + 0.2f},
                  {0, floor + 1.78f, front - 2},
                  {half, floor + 1.08f, front - 2}},
                 shade(roof_, half > 0 ? 1.06f : 0.9f));
        }
    }

    // --- Its walls ---

    void addTimber(float side) {
        faceSide(side);
        for (const float high : {0.66f, wall + 0.1f}) box({0, high, 0}, {2 * l_, 0.16f, 0.14f}, wood);
        for (const float half : {-1.0f, 1.0f}) {
            // Posts are 0.13 deep and beams 0.14, so their faces do not coincide where they cross.
            box({half * l_ * 0.34f, wall / 2 + 0.3f, 0}, {0.14f, wall - 0.4f, 0.13f}, wood);
            limb({half * (l_ - 0.1f), 0.75f, 0}, {half * (l_ * 0.88f - 0.2f), wall, 0}, 0.07f, 0.07f, wood,
                 4);
        }
    }

    void addGableTimber(float end) {
        // After this turn z looks out of the gable and x runs along the depth of the house, as it
        // does along the length after faceSide.
        at({end * l_, 0, 0}, {0, end * 90, 0});
        box({0, wall + 0.22f, 0}, {2 * d_, 0.18f, 0.14f}, wood);
        box({0, (wall + top_) / 2 + 0.2f, 0}, {0.16f, top_ - wall, 0.12f}, wood);
        for (const float half : {-1.0f, 1.0f}) {
            limb({half * d_ * 0.55f, wall + 0.3f, 0}, {0, top_ - 0.3f, 0}, 0.07f, 0.07f, wood, 4);
            addShutters({half * d_ * 0.5f, 1.75f, 0.02f});
        }
    }

    // Warm light behind a cross of wood.
    void addPane(const Vector3& middle, float size) {
        // All four boxes are equally deep, and each layer is moved further out: the frame ends at
        // 0.06, the light at 0.09 and the cross at 0.11. Without these steps the frame would cover
        // the light.
        box(middle, {size + 0.2f, size + 0.2f, 0.12f}, wood);
        box(middle + Vector3(0, 0, 0.03f), {size, size, 0.12f}, rgb(0xFFE49A));
        box(middle + Vector3(0, 0, 0.05f), {0.06f, size, 0.12f}, wood);
        box(middle + Vector3(0, 0, 0.05f), {size, 0.06f, 0.12f}, wood);
    }

    void addShutters(const Vector3& middle) {
        addPane(middle, 0.66f);
        for (const float half : {-1.0f, 1.0f}) {
            // The shutters begin 0.44 from the middle, just beside the frame, which ends at 0.43.
            box(middle + Vector3(half * 0.6f, 0, 0.03f), {0.32f, 0.9f, 0.1f}, shade(roof_, 0.85f));
        }
    }

    // Adds a window with a box full of flowers.
    void addWindow(float x, float side) {
        faceSide(side, x);
        addShutters({0, 1.75f, 0.02f});
        box({0, 1.18f, 0.16f}, {1.1f, 0.2f, 0.26f}, shade(wood, 1.15f));
        constexpr Color flowers[] = {rgb(0xF2557A), rgb(0xFFD23F), rgb(0xFFFFFF), rgb(0xF2557A)};
        for (int i = 0; i < 4; ++i) {
            // Four plants at -0.42, -0.14, 0.14 and 0.42 stay within the 1.1 m of the box.
            const float along = -0.42f + 0.28f * static_cast<float>(i);
            ball({along, 1.31f, 0.18f}, {0.3f, 0.2f, 0.28f}, rgb(0x4F8F3A), 5, 3);
            ball({along, 1.42f, 0.22f}, {0.17f, 0.14f, 0.17f}, flowers[i], 5, 3);
        }
    }

    void addDoor(float side) {
        // The axes are turned by 180 degrees on the other side, so the opposite sign puts the door
        // at the same place as seen from outside.
        faceSide(side, side > 0 ? -l_ * 0.1f : l_ * 0.1f);
        box({0, 1.25f, 0}, {1.2f, 2, 0.16f}, wood);
        box({0, 1.2f, 0.04f}, {0.9f, 1.8f, 0.16f}, shade(wood, 1.4f));
        for (const float high : {0.7f, 1.7f}) box({0, high, 0.06f}, {0.9f, 0.08f, 0.16f}, rgb(0x4A4F5C));
        ball({0.32f, 1.2f, 0.15f}, {0.1f, 0.1f, 0.1f}, rgb(0xE3B94C), 5, 3);
        box({0, 0.14f, 0.4f}, {1.4f, 0.28f, 0.6f}, shade(stone, 1.1f)); // the step
        box({0.85f, 1.95f, 0.1f}, {0.06f, 0.06f, 0.3f}, wood);          // a lantern
        // Only the lamp glows. The setting is put back because the windows and the yard are added
        // later with the same Sculptor.
        const bool usual = std::exchange(glows, true);
        ball({0.85f, 1.78f, 0.24f}, {0.18f, 0.24f, 0.18f}, rgb(0xFFD98A), 6, 3);
        glows = usual;
    }

    // --- What stands before them ---

    void addYard() {
        faceSide(-1, -l_ * 0.3f);
        addBarrel(0, 1);
        addBarrel(-0.5f, 0.8f);
        faceSide(-1, l_ * 0.86f);
        box({0, 0.3f, 0.3f}, {0.55f, 0.55f, 0.5f}, shade(wood, 1.35f));
        box({0.05f, 0.74f, 0.28f}, {0.38f, 0.36f, 0.36f}, shade(wood, 1.15f));
        // The firewood lies below a window: its top row ends at 0.84 and the flower box begins at
        // 1.08.
        faceSide(1, -l_ * 0.62f);
        addFirewood();
    }

    void addFirewood() {
        int count = 0;
        for (int row = 0; row < 3; ++row) {
            const float high = 0.2f + 0.25f * static_cast<float>(row);
            // Rows of 4, 3 and 2 logs, each shifted by 0.15, half the distance between two, so a
            // log rests over a gap.
            for (int place = 0; place < 4 - row; ++place, ++count) {
                const float along =
                    -0.45f + 0.3f * static_cast<float>(place) + 0.15f * static_cast<float>(row);
                limb({along, high, 0.02f}, {along, high, 0.5f}, 0.14f, 0.14f,
                     shade(wood, count % 2 ? 1.2f : 1.4f), 6);
            }
        }
    }

    void addBarrel(float x, float size) {
        // The size scales heights and radii but not the place: the middle stays 0.32 from the
        // wall.
        loft({{0, 0.2f * size, 0.2f * size, x, 0.32f},
              {0.35f * size, 0.28f * size, 0.28f * size, x, 0.32f},
              {0.7f * size, 0.21f * size, 0.21f * size, x, 0.32f}},
             8, shade(wood, 1.3f));
        for (const float high : {0.16f, 0.54f}) {
            // The barrel is 0.24 wide from its middle at both hoops, so they stand out a little.
            const float wide = 0.265f * size;
            loft({{high * size - 0.03f, wide, wide, x, 0.32f}, {high * size + 0.03f, wide, wide, x, 0.32f}},
                 8, rgb(0x5A6070));
        }
    }

    // Half the length, half the depth, and the height of the gable's peak without the 0.3 that the
    // walls are raised.
    const float l_, d_, top_;
    const Color roof_;
};

} // namespace

Shape Buildings::makeHouse(float width, float depth, float hue) {
    constexpr Color roofs[] = {rgb(0xB5564A), rgb(0x4F7F9F), rgb(0xA9743F)};
    // The longer measure always goes along x, so a house deeper than wide is not turned here.
    // Walls are 0.6 shorter than asked for, which leaves room for part of the jutting roof.
    House house(std::max(width, depth) - 0.6f, std::min(width, depth) - 0.6f,
                roofs[std::min(static_cast<int>(hue * 3), 2)]);
    return house.take("House");
}

} // namespace game
