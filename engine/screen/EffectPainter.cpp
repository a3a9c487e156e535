#include "engine/screen/EffectPainter.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "core/math/MathHelper.h"
#include "core/text/TextUtil.h"
#include "engine/screen/Poses.h"

namespace game {

EffectPainter::EffectPainter(Textures& textures) : textures_(textures) {
    constexpr int side = 32;
    std::vector<uint8_t> pixels;
    for (int y = 0; y < side; ++y) {
        for (int x = 0; x < side; ++x) {
            const float away = std::hypot(x + 0.5f - side / 2.0f, y + 0.5f - side / 2.0f) * 2 / side;
            const float light = std::clamp(1 - away, 0.0f, 1.0f);
            pixels.insert(pixels.end(), {255, 255, 255, static_cast<uint8_t>(255 * std::sqrt(light))});
        }
    }
    glGenTextures(1, &spark_);
    glBindTexture(GL_TEXTURE_2D, spark_);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, side, side, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
}

EffectPainter::~EffectPainter() {
    glDeleteTextures(1, &spark_);
}

void EffectPainter::draw(std::vector<const Renderer*> effects, const Matrix4& view,
                         const Matrix4& projection) {
    view_ = view;
    projection_ = projection;
    std::vector<std::pair<float, const Renderer*>> ordered;
    for (const Renderer* each : effects) {
        ordered.emplace_back(view.move(each->object()->position()).z, each);
    }
    std::ranges::stable_sort(ordered, [](const auto& a, const auto& b) {
        if (a.second->sortingOrder != b.second->sortingOrder) {
            return a.second->sortingOrder < b.second->sortingOrder;
        }
        return a.first > b.first;
    });
    for (const auto& [distance, effect] : ordered) {
        if (const auto* line = dynamic_cast<const Line*>(effect)) drawLine(*line);
        if (const auto* particles = dynamic_cast<const Particles*>(effect)) drawParticles(*particles);
    }
    batch_.flush();
}

QuadBatch::Look EffectPainter::lookOf(const Material* material, GLuint usual) const {
    if (!material) return {usual};
    const Texture* picture = material->texture().texture;
    const bool glows = material->shader && containsIgnoreCase(material->shader->name(), "additive");
    return {picture ? textures_.of(picture) : usual, glows};
}

static Color blend(const Color& from, const Color& to, float part) {
    return {MathHelper::Lerp(from.r, to.r, part), MathHelper::Lerp(from.g, to.g, part),
            MathHelper::Lerp(from.b, to.b, part), MathHelper::Lerp(from.a, to.a, part)};
}

// --- Particles ---

namespace {

// Numbers from 0 to 1 that are always the same for a particle.
class Chance {
public:
    Chance(uint32_t object, int64_t particle)
        : state_((uint64_t{object} << 32 ^ static_cast<uint64_t>(particle)) * 0x9E3779B97F4A7C15 + 1) {}
    float next() {
        state_ ^= state_ >> 30;
        state_ *= 0xBF58476D1CE4E5B9;
        state_ ^= state_ >> 27;
        return static_cast<float>(state_ >> 40) / static_cast<float>(1 << 24);
    }
    float around() { return next() * 2 - 1; }

private:
    uint64_t state_;
};

struct Way {
    Vector3 from, direction; // as its object sees them
};

Vector3 anyDirection(Chance& chance) {
    const float z = chance.around(), angle = chance.next() * 2 * std::numbers::pi_v<float>;
    const float around = std::sqrt(1 - z * z);
    return {around * std::cos(angle), around * std::sin(angle), z};
}

// A vertex of another object's mesh, where its bones have it.
Vector3 placeOn(const Renderer& renderer, Chance& chance) {
    const auto* meshed = dynamic_cast<const MeshRenderer*>(&renderer);
    if (!meshed || !meshed->mesh || meshed->mesh->vertices.empty()) return renderer.object()->position();
    const Mesh& mesh = *meshed->mesh;
    const auto count = static_cast<float>(mesh.vertices.size());
    const auto vertex = std::min(static_cast<std::size_t>(chance.next() * count), mesh.vertices.size() - 1);
    const auto* skinned = dynamic_cast<const SkinnedRenderer*>(meshed);
    if (!skinned || vertex >= mesh.weights.size()) return renderer.object()->toWorld(mesh.vertices[vertex]);
    const std::size_t bone = mesh.weights[vertex].bones[0];
    if (bone >= skinned->bones.size() || bone >= mesh.bindPoses.size() || !skinned->bones[bone]) {
        return renderer.object()->position();
    }
    return skinned->bones[bone]->toWorld(mesh.bindPoses[bone].move(mesh.vertices[vertex]));
}

Way wayOf(const Particles& particles, Chance& chance) {
    using Shape = Particles::Shape;
    const Vector3& size = particles.shapeSize;
    if (!particles.shapeEnabled || particles.shape == Shape::Point) return {{}, Vector3::forward};
    switch (particles.shape) {
        case Shape::Sphere: {
            const Vector3 direction = anyDirection(chance);
            return {Vector3::Scale(direction, size) * std::cbrt(chance.next()), direction};
        }
        case Shape::Box:
            return {Vector3(chance.around() * size.x, chance.around() * size.y, chance.around() * size.z) / 2,
                    Vector3::forward};
        case Shape::Mesh:
        case Shape::SkinnedMesh:
            if (!particles.shapeRenderer) return {{}, Vector3::forward};
            return {particles.object()->toLocal(placeOn(*particles.shapeRenderer, chance)),
                    anyDirection(chance)};
        default: { // a cone that opens forwards
            constexpr float opening = 0.45f;
            const float angle = chance.next() * 2 * std::numbers::pi_v<float>;
            const float away = std::sqrt(chance.next());
            const Vector3 beside(std::cos(angle) * away, std::sin(angle) * away, 0);
            return {Vector3::Scale(beside, size), Vector3::Normalize(Vector3::forward + beside * opening)};
        }
    }
}

} // namespace

void EffectPainter::drawParticles(const Particles& particles) {
    const auto [first, end] = particles.living();
    if (first == end) return;
    const Material* material = particles.material();
    const QuadBatch::Look look = lookOf(material, spark_);
    const Color tint = material ? material->color() : Color{1, 1, 1, 1};
    const Matrix4 toView = view_ * Poses::world(*particles.object());
    const Vector3 scale = particles.object()->scale();
    Vector2 size(particles.startSize.x,
                 particles.startSize3D ? particles.startSize.y : particles.startSize.x);
    size *= std::abs(scale.x) / 2;
    for (int64_t number = first; number < end; ++number) {
        Chance chance(particles.object()->id, number);
        const Way way = wayOf(particles, chance);
        const float age = particles.ageOf(number);
        const Vector3 at = toView.move(way.from + way.direction * (particles.startSpeed * age));
        Color color = blend(particles.startColor, particles.endColor, age / particles.life);
        color = {color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a * tint.a};
        const std::array<Vector3, 4> corners{
            at + Vector3(-size.x, -size.y, 0), at + Vector3(-size.x, size.y, 0),
            at + Vector3(size.x, size.y, 0), at + Vector3(size.x, -size.y, 0)};
        batch_.add(look, projection_, corners, QuadBatch::box({0, 0}, {1, 1}), color, color);
    }
}

// --- Lines ---

void EffectPainter::drawLine(const Line& line) {
    if (line.points.size() < 2) return;
    const Matrix4 toView = line.inWorld ? view_ : view_ * Poses::world(*line.object());
    std::vector<Vector3> points;
    for (const Vector3& each : line.points) points.push_back(toView.move(each));
    const QuadBatch::Look look = lookOf(line.material(), textures_.of(nullptr));
    const auto last = points.size() - 1;
    // Across the line and the way to the camera; at a corner between its two parts.
    const auto edge = [&](std::size_t i, float place) {
        const Vector3 along = points[std::min(i + 1, last)] - points[i > 0 ? i - 1 : 0];
        const float width = MathHelper::Lerp(line.startWidth, line.endWidth, place);
        return Vector3::Normalize(Vector3::Cross(along, points[i])) * (width / 2);
    };
    for (std::size_t i = 0; i < last; ++i) {
        const float from = static_cast<float>(i) / static_cast<float>(last);
        const float to = static_cast<float>(i + 1) / static_cast<float>(last);
        const Vector3 begin = edge(i, from), end = edge(i + 1, to);
        const std::array<Vector3, 4> corners{points[i] - begin, points[i] + begin, points[i + 1] + end,
                                             points[i + 1] - end};
        batch_.add(look, projection_, corners, QuadBatch::box({from, 0}, {to, 1}), line.colors.at(from),
                   line.colors.at(to));
    }
}

} // namespace game
