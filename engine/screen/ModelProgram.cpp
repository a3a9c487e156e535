/*
 * Builds one shader program for each kind of surface from a shared source and feeds it the light
 * and the camera. Defines choose what a kind does: a picture is sampled, a shadow is pushed along
 * the sun's direction onto the ground's height, blades grow from their roots. Poses come as rows
 * from a buffer texture, and the vertex shader mixes them by the shares of the bones. For each
 * picture aim() comes first; its values stay in the program, so that use() has only the bone count
 * left to set before a mesh is drawn.
 */
#include "engine/screen/ModelProgram.h"

#include <cmath>

#include "engine/loop/FrameLoop.h"
#include "engine/scene/Lighting.h"
#include "engine/screen/Gl.h"

namespace game {

// All light is worked out at the corners: without a graphics card each pixel counts. A surface without
// normals is as bright as can be.
static constexpr auto modelVertexShader = R"(
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 inTexture;
layout(location = 3) in uvec4 bones;
layout(location = 4) in vec4 shares;
layout(location = 5) in int firstRow;
layout(location = 6) in vec4 color;
layout(location = 7) in vec4 part; // of the picture; for a shadow the height of the ground; see also grow()
layout(location = 8) in vec4 paint;
layout(location = 9) in vec4 rim;
uniform mat4 toPicture;
uniform samplerBuffer poses;
uniform int boneCount;
uniform vec3 eye, ambient, bounce, sunlight, sun, air, shadow;
uniform vec2 airRange; // up to where it is clear, and how fast it gets thick behind
out vec2 at;
out vec4 tint;

mat3x4 pose(uint bone) {
    int row = firstRow + int(bone) * 3;
    return mat3x4(texelFetch(poses, row), texelFetch(poses, row + 1), texelFetch(poses, row + 2));
}

#ifdef BLADES
uniform float time;

float chance(vec2 place, float what) {
    return fract(sin(dot(place, vec2(12.9898, 78.233)) + what) * 43758.5453);
}

// Blades stand together in tufts, each tuft in a green of its own, and bend with the gusts that cross the
// field. The mesh has only their roots; part says how high and wide they are, and how far it is between tufts.
vec3 grow(vec3 root, out vec3 green) {
    vec2 place = floor(root.xz / part.z), foot = root.xz;
    vec2 tuft = (place + 0.25 + 0.5 * vec2(chance(place, 1), chance(place, 2))) * part.z;
    vec2 away = (vec2(chance(foot, 3), chance(foot, 4)) - 0.5) * 0.45 * part.z;
    float up = inTexture.y, turn = chance(foot, 5) * 6.2832, height = part.x * (0.6 + 0.8 * chance(foot, 6));
    float gust = sin(time * 1.3 + dot(tuft, vec2(0.35, 0.2)));
    gust += 0.4 * sin(time * 3.1 + dot(foot, vec2(1.7, 2.3)));
    vec2 lean = away * 1.8 / part.z + vec2(0.12, 0.05) * gust;
    vec2 side = vec2(cos(turn), sin(turn)) * ((0.5 - inTexture.x) * part.y * (1 - up * up));
    vec2 at = tuft + away + side + lean * (height * up * up);
    green = mix(vec3(0.8, 0.9, 0.85), vec3(1.3, 1.15, 1.1), chance(place, 7)) * (0.85 + 0.4 * up);
    return vec3(at.x, root.y - 0.05 + height * up, at.y);
}
#endif

void main() {
    mat3x4 toWorld = pose(bones[0]) * shares[0];
    for (int i = 1; i < boneCount; ++i) toWorld += pose(bones[i]) * shares[i];
    vec3 world = vec4(place, 1) * toWorld;
#ifdef BLADES
    vec3 green;
    world = grow(world, green);
#endif
#ifdef SHADOW
    world -= sun * (max(world.y - part.x, 0) / sun.y);
#endif
    gl_Position = toPicture * vec4(world, 1);
    float lost = clamp((distance(world, eye) - airRange.x) * airRange.y, 0, 1);
#ifdef SHADOW
    tint = vec4(mix(shadow, vec3(1), lost), 1);
#else
    tint = color * paint;
#ifdef BLADES
    tint.rgb *= green;
    vec3 facing = vec3(0, 1, 0); // in the light of the ground
#else
    vec3 facing = vec4(normal, 0) * toWorld;
#endif
    if (dot(facing, facing) > 0) {
        facing = normalize(facing);
        tint.rgb *= mix(bounce, ambient, facing.y * 0.5 + 0.5) + sunlight * max(dot(facing, sun), 0);
        if (rim.rgb != vec3(0)) {
            float edge = 1 - abs(dot(facing, normalize(eye - world)));
            tint.rgb += rim.rgb * pow(max(edge, 0.001), rim.a);
        }
    }
    tint.rgb = mix(tint.rgb, air, lost);
#ifdef PICTURE
    at = inTexture * part.zw + part.xy;
#endif
#endif
})";

// Without PICTURE the color from the corners is final. With it, pixels that are almost clear are
// dropped, so they leave no depth that would hide what lies behind them.
static constexpr auto modelPixelShader = R"(
uniform sampler2D picture;
in vec2 at;
in vec4 tint;
out vec4 color;
void main() {
    color = tint;
#ifdef PICTURE
    color *= texture(picture, at);
    if (color.a < 0.01) discard;
#endif
})";

// The defines go in front of both shaders, since the two must agree on the kind. The version has
// to be the very first line, so it cannot stand in the sources themselves.
static GLuint compile(ModelProgram::Kind kind) {
    std::string begin = "#version 330 core\n";
    if (kind == ModelProgram::Kind::Picture) begin += "#define PICTURE\n";
    if (kind == ModelProgram::Kind::Shadow) begin += "#define SHADOW\n";
    if (kind == ModelProgram::Kind::Blades) begin += "#define BLADES\n";
    return Gl::compile((begin + modelVertexShader).c_str(), (begin + modelPixelShader).c_str());
}

// id_ must stay declared before boneCount_, because find() already needs the program.
ModelProgram::ModelProgram(Kind kind) : id_(compile(kind)), boneCount_(find("boneCount")) {
    glUseProgram(id_);
    // These units never change: pictures are on 0, poses on 1, as ModelPainter binds them. A kind
    // that lacks one of them gets the location -1, which OpenGL ignores.
    glUniform1i(find("picture"), 0);
    glUniform1i(find("poses"), 1);
}

ModelProgram::~ModelProgram() {
    glDeleteProgram(id_);
}

// Sets the same values for every kind. Those that a kind does not use have no location and are
// passed over, so no case needs to be told apart here.
void ModelProgram::aim(const Matrix4& toPicture, const Vector3& eye) const {
    const Lighting& light = Lighting::now;
    const auto setPlace = [this](const char* name, const Vector3& place) {
        glUniform3f(find(name), place.x, place.y, place.z);
    };
    const auto setColor = [this](const char* name, const Color& color) {
        glUniform3f(find(name), color.r, color.g, color.b);
    };
    glUseProgram(id_);
    Gl::set(find("toPicture"), toPicture);
    setPlace("eye", eye);
    // Points towards the sun. The shader takes its product with the normal as brightness, which
    // needs a length of 1. For shadows only the slant matters: with (0.6, 0.8, 0) a point 4 above
    // the ground lands 3 to the side.
    setPlace("sun", Vector3::Normalize(light.sunFrom));
    // The time starts over after 20 pi seconds. The gusts run at 1.3 and 3.1 times it, which makes
    // 13 and 31 whole turns, so the grass does not jump. Other speeds in grow() must also fit
    // whole turns.
    glUniform1f(find("time"), static_cast<float>(std::fmod(FrameLoop::time(), 62.831853)));
    setColor("ambient", light.ambient);
    setColor("bounce", light.bounce);
    setColor("sunlight", light.sun);
    setColor("shadow", light.shadow);
    setColor("air", light.air);
    const float thickness = light.lostFrom - light.clearTo;
    // The shader subtracts the first number from the distance and multiplies by the second. Clear
    // up to 50 and lost from 150 gives 0.01, so at 100 half of the color is that of the air. If
    // the range is empty or ends at 0 or below, the factor 0 turns the air off.
    glUniform2f(find("airRange"), light.clearTo, light.lostFrom > 0 && thickness > 0 ? 1 / thickness : 0);
}

// Called for every draw, which is why the location of this one uniform is kept.
void ModelProgram::use(GLint bones) const {
    glUseProgram(id_);
    glUniform1i(boneCount_, bones);
}

} // namespace game
