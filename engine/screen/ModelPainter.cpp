#include "engine/screen/ModelPainter.h"

#include <algorithm>

#include "core/text/TextUtil.h"
#include "engine/scene/Lighting.h"
#include "engine/screen/Gl.h"

namespace game {

static constexpr auto vertexShader = R"(#version 330 core
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 inTexture;
layout(location = 3) in uvec4 bones;
layout(location = 4) in vec4 shares;
uniform mat4 object, camera;
uniform vec2 offset, scale;
uniform samplerBuffer poses;
uniform int firstBone;
out vec2 at;
out vec3 facing;

mat4 pose(uint bone) {
    int row = firstBone + int(bone) * 3;
    return transpose(mat4(texelFetch(poses, row), texelFetch(poses, row + 1), texelFetch(poses, row + 2),
                          vec4(0, 0, 0, 1)));
}

void main() {
    mat4 toWorld = object;
    if (firstBone >= 0) {
        toWorld = pose(bones.x) * shares.x + pose(bones.y) * shares.y + pose(bones.z) * shares.z +
                  pose(bones.w) * shares.w;
    }
    at = inTexture * scale + offset;
    facing = mat3(toWorld) * normal;
    gl_Position = camera * (toWorld * vec4(place, 1));
})";

// A surface without normals is as bright as can be.
static constexpr auto pixelShader = R"(#version 330 core
uniform sampler2D picture;
uniform vec4 tint;
uniform vec3 ambient;
in vec2 at;
in vec3 facing;
out vec4 color;
const vec3 sun = vec3(-0.36, 0.61, -0.7);
const vec3 sunlight = vec3(0.75, 0.73, 0.65);
void main() {
    color = tint * texture(picture, at);
    if (color.a < 0.01) discard;
    if (dot(facing, facing) > 0) color.rgb *= ambient + sunlight * max(dot(normalize(facing), sun), 0);
})";

ModelPainter::ModelPainter(Textures& textures)
    : textures_(textures), program_(Gl::compile(vertexShader, pixelShader)) {
    const auto find = [this](const char* name) { return glGetUniformLocation(program_, name); };
    object_ = find("object");
    camera_ = find("camera");
    offset_ = find("offset");
    scale_ = find("scale");
    color_ = find("tint");
    bone_ = find("firstBone");
    ambient_ = find("ambient");
    glUseProgram(program_);
    glUniform1i(find("picture"), 0);
    glUniform1i(find("poses"), 1);
    glGenBuffers(1, &boneBuffer_);
    glGenTextures(1, &boneTexture_);
}

ModelPainter::~ModelPainter() {
    glDeleteTextures(1, &boneTexture_);
    glDeleteBuffers(1, &boneBuffer_);
    glDeleteProgram(program_);
}

// --- What there is to draw ---

static bool letsLightThrough(const Material* material) {
    if (!material) return false;
    if (material->color().a < 1) return true;
    return material->shader && containsIgnoreCase(material->shader->name(), "transparent");
}

int32_t ModelPainter::addBones(const SkinnedRenderer& renderer) {
    const auto first = static_cast<int32_t>(bones_.size());
    const std::vector<Matrix4>& binds = renderer.mesh->bindPoses;
    for (std::size_t i = 0; i < binds.size(); ++i) {
        const SceneObject* bone = i < renderer.bones.size() ? renderer.bones[i].get() : nullptr;
        const Matrix4 pose = Matrix4::worldOf(bone ? *bone : *renderer.object()) * binds[i];
        bones_.insert(bones_.end(), pose.rows.begin(), pose.rows.begin() + 3);
    }
    return binds.empty() ? -1 : first;
}

void ModelPainter::addPieces(const MeshRenderer& renderer, const Matrix4& view) {
    const auto* skinned = dynamic_cast<const SkinnedRenderer*>(&renderer);
    const int32_t firstBone = skinned ? addBones(*skinned) : -1;
    const float distance = view.move(renderer.object()->position()).z;
    for (std::size_t part = 0; part < renderer.mesh->triangles.size(); ++part) {
        const Material* material =
            part < renderer.materials.size() ? renderer.materials[part].get() : nullptr;
        pieces_.push_back({&renderer, part, material, firstBone, letsLightThrough(material), distance});
    }
}

void ModelPainter::draw(const std::vector<const MeshRenderer*>& renderers, const Matrix4& view,
                        const Matrix4& projection) {
    for (const MeshRenderer* each : renderers) addPieces(*each, view);
    std::ranges::stable_sort(pieces_, [](const Piece& a, const Piece& b) {
        if (a.clear != b.clear) return b.clear;
        if (a.renderer->sortingOrder != b.renderer->sortingOrder) {
            return a.renderer->sortingOrder < b.renderer->sortingOrder;
        }
        return a.clear && a.distance > b.distance;
    });
    glActiveTexture(GL_TEXTURE1);
    glBindBuffer(GL_TEXTURE_BUFFER, boneBuffer_);
    glBufferData(GL_TEXTURE_BUFFER, static_cast<GLsizeiptr>(bones_.size() * sizeof bones_[0]), bones_.data(),
                 GL_STREAM_DRAW);
    glBindTexture(GL_TEXTURE_BUFFER, boneTexture_);
    glTexBuffer(GL_TEXTURE_BUFFER, GL_RGBA32F, boneBuffer_);
    glActiveTexture(GL_TEXTURE0);

    glUseProgram(program_);
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    glFrontFace(GL_CW);
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    Gl::set(camera_, projection * view);
    const Color& ambient = Lighting::ambient;
    glUniform3f(ambient_, ambient.r, ambient.g, ambient.b);
    for (const Piece& each : pieces_) draw(each);
    glDepthMask(GL_TRUE);
    pieces_.clear();
    bones_.clear();
}

void ModelPainter::draw(const Piece& piece) {
    const Meshes::Sent& mesh = meshes_.of(*piece.renderer->mesh);
    if (piece.part >= mesh.parts.size()) return; // it has got new parts without a word
    const TextureSlot picture = piece.material ? piece.material->texture() : TextureSlot();
    const Color color = piece.material ? piece.material->color() : Color{1, 1, 1, 1};
    const auto& [begin, length] = mesh.parts[piece.part];
    if (piece.clear) {
        glEnable(GL_BLEND);
    } else {
        glDisable(GL_BLEND);
    }
    glDepthMask(!piece.clear);
    Gl::set(object_, Matrix4::worldOf(*piece.renderer->object()));
    glUniform1i(bone_, piece.firstBone);
    glUniform2f(offset_, picture.offset.x, picture.offset.y);
    glUniform2f(scale_, picture.scale.x, picture.scale.y);
    glUniform4f(color_, color.r, color.g, color.b, color.a);
    glBindTexture(GL_TEXTURE_2D, textures_.of(picture.texture));
    glBindVertexArray(mesh.vertexArray);
    glDrawElements(GL_TRIANGLES, length, GL_UNSIGNED_INT, reinterpret_cast<const void*>(begin));
}

} // namespace game
