/*
 * Builds a mesh from simple solids, in a fine and often also a coarse version that share one
 * vertex list. The caller adds bones, picks one with on, sets a local frame with at and then adds
 * pieces. Each piece is shaped around its own origin, moved into the model by place and appended
 * to the shape. Balls, boxes and limbs are lofts with chosen cuts. Taking the shape empties it but
 * keeps the bones.
 */
#include "engine/sculpt/Sculptor.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

#include "core/generic/Exception.h"

namespace game {

// --- Places ---

std::size_t Sculptor::find(std::string_view bone) const {
    const auto found = std::ranges::find(bones_, bone, &Bone::name);
    if (found == bones_.end()) throw ArgumentException("No bone " + std::string(bone));
    return static_cast<std::size_t>(found - bones_.begin());
}

void Sculptor::addBone(std::string_view name, std::string_view parent, const Vector3& position) {
    const int32_t above = parent.empty() ? -1 : static_cast<int32_t>(find(parent));
    // Bones have no rotation at rest, so places simply add up: 0.5 above a parent at height 1 is
    // 1.5.
    const Vector3 place = (above < 0 ? Vector3() : bones_[above].place) + position;
    bones_.push_back({std::string(name), above, position, place});
}

void Sculptor::on(std::string_view bone) {
    bone_ = static_cast<uint16_t>(find(bone));
    base_ = bones_[bone_].place;
    // Drops the position, angles and size that were set for the bone before.
    at({});
}

void Sculptor::at(const Vector3& position, const Vector3& angles, float size) {
    // Counted from the bone, not from the last call, so calls do not add up.
    origin_ = base_ + position;
    turn_ = Quaternion::Euler(angles);
    size_ = size;
}

// Moves the facets into the model. Corners that meet leave their places together.
void Sculptor::place(Facets& facets) const {
    for (Vector3& corner : facets.corners) {
        // Size first, then turn, then move: another order would scale or swing the offset as well.
        corner = origin_ + turn_ * (corner * size_);
        if (rough == 0) continue;
        // The shift depends on nothing but the place, rounded to steps of 0.02, so corners of
        // different triangles or pieces that meet there move alike and no gap opens.
        const float number = std::round(corner.x * 50) * 1.29f + std::round(corner.y * 50) * 7.82f +
                             std::round(corner.z * 50) * 3.77f;
        const auto shift = [&](float which) {
            const float wave = std::sin(number + which) * 4375.85f;
            // The fraction of the wave becomes -1 to 1: 0.75 with a roughness of 0.1 and a size of
            // 2 gives 0.25 * 2 * 0.1 * 2 = 0.1.
            return (wave - std::floor(wave) - 0.5f) * 2 * rough * size_;
        };
        corner += Vector3(shift(1), shift(2), shift(3));
    }
}

// --- Pieces ---

void Sculptor::add(const Facets& facets, std::vector<uint32_t>& list) {
    facets.addTo(shape_, list, crease, glows, bone_);
}

void Sculptor::add(Facets facets) {
    // Done once, before both lists, so the coarse form gets the very same corners.
    place(facets);
    add(facets, triangles_);
    if (!isDetail) add(facets, shape_.coarse);
}

Facets Sculptor::between(const std::vector<Ring>& rings, int sides, const Color& color, float turn) const {
    Facets facets;
    const auto count = static_cast<uint32_t>(sides);
    // The small minimum height keeps the shading below from dividing by zero when a piece is flat.
    const float low = rings.front().at, high = std::max(rings.back().at, low + 0.001f);
    for (const Ring& ring : rings) {
        // The lowest ring gets 1 - dark, by default 0.84 of the light, and the highest gets all of
        // it.
        const Color light = shade(color, 1 - dark * (high - ring.at) / (high - low));
        for (uint32_t i = 0; i < count; ++i) {
            const float angle =
                (static_cast<float>(i) + turn) * 2 * std::numbers::pi_v<float> / static_cast<float>(count);
            facets.corners.emplace_back(ring.dx + ring.x * std::sin(angle), ring.at,
                                        ring.dz + ring.z * std::cos(angle));
            facets.colors.push_back(light);
        }
    }
    auto& triangles = facets.triangles;
    const auto last = static_cast<uint32_t>(rings.size() - 1) * count;
    for (uint32_t ring = 0; ring < last; ring += count) {
        for (uint32_t i = 0; i < count; ++i) {
            // a and d lie on this ring, b and c above them. The remainder closes the skin: with 4
            // sides, ring 4 and i 3 they are 7, 4, 11 and 8.
            const uint32_t a = ring + i, d = ring + (i + 1) % count, b = a + count, c = d + count;
            triangles.insert(triangles.end(), {a, c, b, a, d, c});
        }
    }
    // Both ends become fans around their first corner. At a ring without width these triangles
    // have no area, and Facets::addTo drops them.
    for (uint32_t i = 1; i + 1 < count; ++i) { // the ends, where they are no points
        triangles.insert(triangles.end(), {0, i + 1, i, last, last + i, last + i + 1});
    }
    return facets;
}

void Sculptor::loft(const std::vector<Ring>& rings, int sides, const Color& color, float turn) {
    Facets fine = between(rings, sides, color, turn);
    place(fine);
    add(fine, triangles_);

    const auto width = [](const Ring& ring) { return ring.x + ring.z; };
    const auto widest = std::ranges::max_element(rings, {}, width);
    const float length = rings.back().at - rings.front().at;
    // Thin or small pieces stay out of the coarse form: half widths of 0.02 and 0.02 add up to
    // 0.04, which is below 0.05.
    if (isDetail || width(*widest) * size_ < 0.05f || (width(*widest) + length) * size_ < 0.3f) return;
    std::vector<Ring> few{rings.front()};
    // The widest cut keeps the outline of a bulging piece; when it is an end, it is in the list
    // already.
    if (widest != rings.begin() && widest != rings.end() - 1) few.push_back(*widest);
    few.push_back(rings.back());
    // A piece with 10 sides and a width of 0.72 gets 5; the minimum below never adds sides.
    const int enough = width(*widest) * size_ > 1 ? 6 : sides > 6 ? 5 : 4;
    Facets coarse = between(few, std::min(sides, enough), color, turn);
    // place reads rough, so it is 0 just for this call: the few coarse corners stay on the plain
    // outline.
    const float usual = std::exchange(rough, 0.0f);
    place(coarse);
    rough = usual;
    add(coarse, shape_.coarse);
}

void Sculptor::ball(const Vector3& center, const Vector3& size, const Color& color, int sides, int count) {
    std::vector<Ring> rings;
    for (int i = 0; i <= count; ++i) {
        const float angle = std::numbers::pi_v<float> * static_cast<float>(i) / static_cast<float>(count);
        // The sine of pi is not quite 0 in floats; an exact 0 makes the ends true points.
        const float wide = i == 0 || i == count ? 0 : std::sin(angle);
        rings.push_back({center.y - size.y / 2 * std::cos(angle), size.x / 2 * wide, size.z / 2 * wide,
                         center.x, center.z});
    }
    loft(rings, sides, color);
}

void Sculptor::box(const Vector3& center, const Vector3& size, const Color& color, float top) {
    // Half a turn of a side puts the four corners at 45 degrees, where sine and cosine are 0.707.
    // A size of 2 needs a radius of 1.414 to have its corners at 1 and -1.
    const float x = size.x / std::numbers::sqrt2_v<float>, z = size.z / std::numbers::sqrt2_v<float>;
    loft({{center.y - size.y / 2, x, z, center.x, center.z},
          {center.y + size.y / 2, x * top, z * top, center.x, center.z}},
         4, color, 0.5f);
}

void Sculptor::limb(const Vector3& from, const Vector3& to, float first, float last, const Color& color,
                    int sides) {
    const Quaternion turn = turn_;
    const Vector3 origin = origin_;
    const float length = Vector3::Distance(from, to);
    // The start is given in the current frame, so it has to be converted before turn_ changes.
    // Both are put back at the end, and the next piece finds the frame as it was.
    origin_ += turn_ * (from * size_);
    turn_ = turn_ * Quaternion::FromToRotation(Vector3::up, to - from);
    // The skin begins a little before the start and ends beyond the end, so limbs that share a
    // joint overlap.
    loft({{-first * 0.35f, first * 0.9f, first * 0.9f},
          {length, last, last},
          {length + last * 0.6f, last * 0.55f, last * 0.55f}},
         sides, color);
    turn_ = turn;
    origin_ = origin;
}

void Sculptor::leaf(const std::vector<Vector3>& corners, const Color& color) {
    // Each side has corners of its own, since one vertex cannot hold two opposite normals. Fewer
    // than three corners give no triangles.
    Facets front{corners, {color}, {}}, back{corners, {color}, {}};
    for (uint32_t i = 1; i + 1 < corners.size(); ++i) {
        front.triangles.insert(front.triangles.end(), {0, i, i + 1});
        back.triangles.insert(back.triangles.end(), {0, i + 1, i});
    }
    add(std::move(front));
    add(std::move(back));
}

// --- All of it ---

Shape Sculptor::take(std::string_view name) {
    Shape shape = std::exchange(shape_, {});
    shape.name = name;
    shape.triangles = {std::exchange(triangles_, {})};
    for (const Bone& bone : bones_) {
        const Vector3& at = bone.place;
        // As bones rest without rotation, undoing one takes no more than moving back by its place.
        shape.bindPoses.push_back({{{{1, 0, 0, -at.x}, {0, 1, 0, -at.y}, {0, 0, 1, -at.z}, {0, 0, 0, 1}}}});
    }
    if (bones_.empty()) shape.weights.clear();
    shape.updateBounds();
    return shape;
}

ModelContent Sculptor::model(std::string_view name) {
    ModelContent model;
    model.materials = {{.name = "Paint", .values = {{Material::mainColor, Color{1, 1, 1, 1}}}}};
    model.parts.push_back({take(name), {0}});
    ModelContent::Node carrier{.name = std::string(name), .part = 0};
    for (const Bone& bone : bones_) {
        // Bones become the first nodes in their own order, so their parent indices hold for nodes
        // too. The carrier goes last, as it would shift them.
        carrier.bones.push_back(static_cast<int32_t>(model.nodes.size()));
        model.nodes.push_back({.name = bone.name, .parent = bone.parent, .position = bone.position});
    }
    model.nodes.push_back(std::move(carrier));
    return model;
}

} // namespace game
