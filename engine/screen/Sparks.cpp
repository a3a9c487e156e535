/*
 * Works out where an effect's particles are and which colours they have, without keeping anything
 * about them between frames. Sparks::of() goes through the numbers of the living ones and gives
 * each a Chance made from its object's id and its number; wayOf() draws a start and a direction
 * from that, and the age does the rest. A particle must take the same draws in the same order in
 * every frame, or it would jump. The other methods tell size, look and whether it belongs to a
 * canvas on the screen.
 */
#include "engine/screen/Sparks.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "core/math/MathHelper.h"
#include "core/text/TextUtil.h"
#include "engine/ui/Canvas.h"

namespace game {

namespace {

// Numbers from 0 to 1 that are always the same for a particle.
class Chance {
public:
    // The 1 keeps object 0 and particle 0 from a state of 0, which next() could never leave.
    Chance(uint32_t object, int64_t particle)
        : state_((uint64_t{object} << 32 ^ static_cast<uint64_t>(particle)) * 0x9E3779B97F4A7C15 + 1) {}
    float next() {
        state_ ^= state_ >> 30;
        state_ *= 0xBF58476D1CE4E5B9;
        state_ ^= state_ >> 27;
        // The upper 24 bits fit a float exactly, so the result stays below 1.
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
    // An even height and an even angle spread directions evenly over a sphere; two even angles
    // would crowd them at the poles.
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
    // The product can round up to the count itself in a large mesh, hence the limit.
    const auto vertex = std::min(static_cast<std::size_t>(chance.next() * count), mesh.vertices.size() - 1);
    const auto* skinned = dynamic_cast<const SkinnedRenderer*>(meshed);
    if (!skinned || vertex >= mesh.weights.size()) return renderer.object()->toWorld(mesh.vertices[vertex]);
    // Only the first bone counts, so where several bones pull at a vertex the place is
    // approximate.
    const std::size_t bone = mesh.weights[vertex].bones[0];
    if (bone >= skinned->bones.size() || bone >= mesh.bindPoses.size() || !skinned->bones[bone]) {
        return renderer.object()->position();
    }
    // The bind pose takes the vertex from the mesh to its bone, and the bone takes it to the
    // world.
    return skinned->bones[bone]->toWorld(mesh.bindPoses[bone].move(mesh.vertices[vertex]));
}

Way wayOf(const Particles& particles, Chance& chance) {
    using Shape = Particles::Shape;
    const Vector3& size = particles.shapeSize;
    if (!particles.shapeEnabled || particles.shape == Shape::Point) return {{}, Vector3::forward};
    switch (particles.shape) {
        case Shape::Sphere: {
            const Vector3 direction = anyDirection(chance);
            // The cube root fills the volume evenly, as most of it lies far out: 0.125 gives half
            // the way. The size is a radius here.
            return {Vector3::Scale(direction, size) * std::cbrt(chance.next()), direction};
        }
        case Shape::Box:
            // The size is the whole edge here: 4 reaches from -2 to 2.
            return {Vector3(chance.around() * size.x, chance.around() * size.y, chance.around() * size.z) / 2,
                    Vector3::forward};
        case Shape::Mesh:
        case Shape::SkinnedMesh:
            if (!particles.shapeRenderer) return {{}, Vector3::forward};
            return {particles.object()->toLocal(placeOn(*particles.shapeRenderer, chance)),
                    anyDirection(chance)};
        default: { // a cone that opens upwards
            constexpr float opening = 0.45f;
            const float angle = chance.next() * 2 * std::numbers::pi_v<float>;
            // The root fills the disc evenly: 0.25 gives half the way to its rim.
            const float away = std::sqrt(chance.next());
            const Vector3 beside(std::cos(angle) * away, 0, std::sin(angle) * away);
            // From the middle they fly straight up, and from the rim they lean outwards by 0.45
            // for each 1 upwards, about 24 degrees.
            return {Vector3::Scale(beside, size), Vector3::Normalize(Vector3::up + beside * opening)};
        }
    }
}

Color blend(const Color& from, const Color& to, float part) {
    return {MathHelper::Lerp(from.r, to.r, part), MathHelper::Lerp(from.g, to.g, part),
            MathHelper::Lerp(from.b, to.b, part), MathHelper::Lerp(from.a, to.a, part)};
}

} // namespace

std::vector<Spark> Sparks::of(const Particles& particles, const Vector3& scale) {
    // Takes the object's scale out of the flight, so that scaling doesn't change the speed: 6
    // flown at a scale of 2 is 3 here, and 6 again once scaled. A scale of 0 gives 0 instead of a
    // division by zero.
    const auto shrink = [](float length, float by) { return by != 0 ? length / by : 0; };
    const Material* material = particles.material();
    Color tint = material ? material->color() : Color{1, 1, 1, 1};
    if (material && material->has("_FadeOut")) tint.a *= std::clamp(material->number("_FadeOut"), 0.0f, 1.0f);
    const auto [first, end] = particles.living();
    std::vector<Spark> sparks;
    for (int64_t number = first; number < end; ++number) {
        Chance chance(particles.object()->id, number);
        const Way way = wayOf(particles, chance);
        const float age = particles.ageOf(number);
        const Color color = blend(particles.startColor, particles.endColor, age / particles.life);
        const Vector3 flown = way.direction * (particles.startSpeed * age);
        sparks.push_back(
            {way.from + Vector3(shrink(flown.x, scale.x), shrink(flown.y, scale.y), shrink(flown.z, scale.z)),
             color * tint});
    }
    return sparks;
}

Vector2 Sparks::sizeOf(const Particles& particles) {
    const Vector3& size = particles.startSize;
    return {size.x, particles.startSize3D ? size.y : size.x};
}

QuadBatch::Look Sparks::lookOf(const Renderer& effect, Textures& textures) {
    const Material* material = effect.material();
    const Texture* picture = material ? material->texture().texture : nullptr;
    const bool glows =
        material && material->shader && containsIgnoreCase(material->shader->name(), "additive");
    // Only particles without a picture become spots; other effects leave it to the textures what a
    // missing picture looks like.
    const bool isSpot = !picture && dynamic_cast<const Particles*>(&effect);
    return {isSpot ? textures.spot() : textures.of(picture), glows};
}

bool Sparks::isOnScreen(const Particles& particles) {
    const Canvas* canvas = Canvas::rootOf(*particles.object());
    // Particles without a canvas, or on one that stands in the world, are part of the scene.
    return canvas && canvas->mode != Canvas::Mode::World;
}

} // namespace game
