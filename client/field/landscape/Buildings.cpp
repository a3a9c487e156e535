#include "client/field/landscape/Buildings.h"

#include <algorithm>
#include <cmath>

#include "engine/sculpt/Sculptor.h"

namespace game {

constexpr Color wood = rgb(0x8A5A33), stone = rgb(0xA9A79E);

namespace {

// The roof runs along x.
class House : public Sculptor {
public:
    House(float length, float depth, const Color& roof)
        : l_(length / 2), d_(depth / 2), top_(wall + depth * 0.55f) {
        crease = 20;
        dark = 0.12f;
        box({0, 0.3f, 0}, {length + 0.2f, 0.6f, depth + 0.2f}, stone);
        box({0, wall / 2 + 0.3f, 0}, {length, wall, depth}, plaster);
        addGables();
        addRoof(roof);
        box({l_ * 0.5f, top_ + 0.1f, -d_ * 0.35f}, {0.6f, 1.6f, 0.6f}, stone); // the chimney
        isDetail = true;
        addOpenings();
    }

private:
    static constexpr Color plaster = rgb(0xF3E6CC);
    static constexpr float wall = 2.5f;

    void addGables() {
        for (const float end : {-1.0f, 1.0f}) {
            std::vector<uint32_t> order{0, 1, 2};
            if (end < 0) std::swap(order[1], order[2]);
            add({{{end * l_, wall + 0.3f, -d_}, {end * l_, top_ + 0.3f, 0}, {end * l_, wall + 0.3f, d_}},
                 {plaster},
                 order});
            for (const float side : {-1.0f, 1.0f}) {
                box({end * l_, wall * 0.5f + 0.2f, side * d_}, {0.24f, wall - 0.1f, 0.24f}, wood);
            }
        }
    }

    void addRoof(const Color& color) {
        const float x = l_ + 0.45f, z = d_ + 0.5f, ridge = top_ + 0.42f, thick = 0.2f;
        const float eaves = wall + 0.3f - 0.5f * (top_ - wall) / d_;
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
             {color},
             {0, 1,  4,  0, 4,  3,  1, 2,  5,  1, 5,  4,     // above
              6, 10, 7,  6, 9,  10, 7, 11, 8,  7, 10, 11,    // below
              0, 7,  1,  0, 6,  7,  1, 8,  2,  1, 7,  8,     // the ends
              3, 4,  10, 3, 10, 9,  4, 5,  11, 4, 11, 10,    //
              0, 3,  9,  0, 9,  6,  2, 11, 5,  2, 8,  11}}); // the eaves
        isDetail = true;
        for (const float side : {-1.0f, 1.0f}) addShingles(color, side, x + 0.03f, z, ridge, eaves);
        isDetail = false;
    }

    // Rows of broad tiles: each lies a little over the next row, and no two neighbours look the same.
    void addShingles(const Color& color, float side, float x, float z, float ridge, float eaves) {
        constexpr int rows = 6;
        constexpr float width = 0.7f, lights[] = {0.95f, 1.04f, 0.99f, 0.89f, 1.01f, 0.93f, 1.07f};
        const auto at = [&](float along, float part, float above) { // from the ridge down
            return Vector3(along, ridge + (eaves - ridge) * part + above, side * z * part);
        };
        for (int row = 0; row < rows; ++row) {
            const float high = static_cast<float>(row) / rows, low = high + 1.0f / rows + 0.02f;
            int number = row * 5;
            for (float from = row % 2 ? -x - width / 2 : -x; from < x; from += width, ++number) {
                float first = std::max(from, -x), last = std::min(from + width, x);
                if (side < 0) std::swap(first, last); // so that it faces up
                add({{at(first, high, 0.02f), at(last, high, 0.02f), at(last, low, 0.12f),
                      at(first, low, 0.12f)},
                     {shade(color, lights[number % 7])},
                     {0, 2, 1, 0, 3, 2}});
            }
        }
    }

    void addOpenings() {
        for (const float side : {-1.0f, 1.0f}) {
            box({side > 0 ? -l_ * 0.1f : l_ * 0.3f, 1.1f, side * d_}, {0.95f, 1.7f, 0.12f}, wood);
            for (const float along : {-0.62f, 0.62f}) {
                box({along * l_, 1.75f, side * d_}, {0.85f, 0.85f, 0.1f}, wood);
                box({along * l_, 1.75f, side * (d_ + 0.03f)}, {0.65f, 0.65f, 0.1f}, rgb(0xFFE49A));
            }
        }
    }

    const float l_, d_, top_;
};

} // namespace

Shape Buildings::makeHouse(float width, float depth, float hue) {
    constexpr Color roofs[] = {rgb(0xB5564A), rgb(0x4F7F9F), rgb(0xA9743F)};
    House house(std::max(width, depth) - 0.6f, std::min(width, depth) - 0.6f,
                roofs[std::min(static_cast<int>(hue * 3), 2)]);
    return house.take("House");
}

Shape Buildings::makeWell() {
    Sculptor s;
    s.crease = 20;
    s.loft({{-0.1f, 0.95f, 0.95f}, {0.75f, 0.9f, 0.9f}}, 9, stone);
    s.loft({{0.7f, 0.7f, 0.7f}, {0.76f, 0.7f, 0.7f}}, 9, rgb(0x3FA9D0));
    for (const float side : {-0.75f, 0.75f}) s.limb({side, 0.5f, 0}, {side, 2.1f, 0}, 0.07f, 0.07f, wood);
    s.loft({{2.0f, 1.2f, 0.9f}, {2.7f, 0, 0}}, 4, rgb(0xD0604A), 0.5f);
    return s.take("Well");
}

Shape Buildings::makeTent(float width, float depth) {
    Sculptor s;
    s.crease = 20;
    s.loft({{0, width * 0.56f, depth * 0.56f}, {0.4f, width * 0.5f, depth * 0.5f}, {2.3f, 0.08f, 0.08f}}, 7,
           rgb(0xD98E5A));
    s.limb({0, 2.1f, 0}, {0.08f, 2.75f, 0}, 0.04f, 0.03f, wood, 4);
    s.isDetail = true;
    s.leaf({{-0.45f, 0, depth * 0.5f}, {0, 1.35f, depth * 0.3f}, {0.45f, 0, depth * 0.5f}},
           rgb(0x5A3226)); // its door
    return s.take("Tent");
}

Shape Buildings::makeFirePlace() {
    Sculptor s;
    constexpr int stones = 11, logs = 6;
    for (int i = 0; i < stones; ++i) {
        const float angle = 6.2832f * static_cast<float>(i) / stones;
        s.ball({std::sin(angle) * 1.25f, 0.1f, std::cos(angle) * 1.25f}, {0.6f, 0.45f, 0.55f},
               shade(stone, i % 2 ? 0.88f : 1.05f), 6, 3);
    }
    for (int i = 0; i < logs; ++i) {
        const float angle = 6.2832f * static_cast<float>(i) / logs;
        s.limb({std::sin(angle) * 0.85f, 0.08f, std::cos(angle) * 0.85f}, {0, 0.95f, 0}, 0.13f, 0.1f, wood);
    }
    s.glows = s.isDetail = true;
    s.dark = 0;
    for (const float size : {1.0f, 0.72f, 0.45f}) {
        s.at({0, 0.35f, 0}, {0, size * 50, 0}, size * 2);
        s.loft({{0, 0.16f, 0.16f}, {0.2f, 0.24f, 0.24f}, {0.52f, 0.12f, 0.12f, 0.04f}, {0.85f, 0, 0, 0.1f}},
               6, mix(rgb(0xFFF4B0), rgb(0xFF7A20), size));
    }
    return s.take("Fire");
}

Shape Buildings::makeStandingStone() {
    Sculptor s;
    s.crease = 12;
    s.rough = 0.05f;
    s.dark = 0.3f;
    s.loft({{-0.2f, 0.85f, 0.8f},
            {0.9f, 0.78f, 0.7f, 0.05f},
            {2.6f, 0.62f, 0.58f, 0.12f},
            {3.3f, 0.3f, 0.34f, 0.2f}},
           6, rgb(0x8F95A4));
    s.loft({{-0.2f, 1.05f, 1}, {0.35f, 0.95f, 0.9f}}, 7, rgb(0x7C8290));
    return s.take("Stone");
}

Shape Buildings::makePosts() {
    Sculptor s;
    s.crease = 25;
    s.dark = 0.3f;
    for (const float side : {-0.25f, 0.25f}) {
        s.loft({{-0.1f, 0.25f, 0.25f, side}, {1.8f, 0.23f, 0.23f, side}, {2.2f, 0, 0, side}}, 6,
               rgb(0x9A6A40));
    }
    return s.take("Posts");
}

Shape Buildings::makeWall() {
    Sculptor s;
    s.crease = 20;
    s.dark = 0.35f;
    s.box({0, 0.5f, 0}, {1, 1, 1}, shade(stone, 0.95f));
    s.box({0, 0.97f, 0}, {1.06f, 0.1f, 1.06f}, shade(stone, 1.12f));
    for (const float side : {-1.0f, 1.0f}) {
        s.box({side * 0.24f, 0.3f, 0}, {0.42f, 0.2f, 1.05f}, shade(stone, 0.85f));
        s.box({side * -0.22f, 0.66f, 0}, {0.4f, 0.2f, 1.05f}, shade(stone, 1.04f));
    }
    return s.take("Wall");
}

} // namespace game
