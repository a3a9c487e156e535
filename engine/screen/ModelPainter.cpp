#include "engine/screen/ModelPainter.h"

#include <algorithm>
#include <tuple>

#include "core/text/TextUtil.h"
#include "engine/scene/Lighting.h"
#include "engine/screen/Gl.h"
#include "engine/screen/Poses.h"

namespace game {

// A surface without normals is as bright as can be.
static constexpr auto vertexShader = R"(#version 330 core
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 inTexture;
layout(location = 3) in uvec4 bones;
layout(location = 4) in vec4 shares;
layout(location = 5) in int firstRow;
layout(location = 6) in vec4 color;
layout(location = 7) in vec4 part;
uniform mat4 camera;
uniform samplerBuffer poses;
uniform int boneCount;
uniform vec3 ambient;
out vec2 at;
out vec4 tint;
const vec3 sun = vec3(-0.36, 0.61, -0.7);
const vec3 sunlight = vec3(0.75, 0.73, 0.65);

mat3x4 pose(uint bone) {
    int row = firstRow + int(bone) * 3;
    return mat3x4(texelFetch(poses, row), texelFetch(poses, row + 1), texelFetch(poses, row + 2));
}

void main() {
    mat3x4 toWorld = pose(bones[0]) * shares[0];
    for (int i = 1; i < boneCount; ++i) toWorld += pose(bones[i]) * shares[i];
    at = inTexture * part.zw + part.xy;
    tint = color;
    vec3 facing = vec4(normal, 0) * toWorld;
    if (dot(facing, facing) > 0) tint.rgb *= ambient + sunlight * max(dot(normalize(facing), sun), 0);
    gl_Position = camera * vec4(vec4(place, 1) * toWorld, 1);
})";

static constexpr auto pixelShader = R"(#version 330 core
uniform sampler2D picture;
in vec2 at;
in vec4 tint;
out vec4 color;
void main() {
    color = tint * texture(picture, at);
    if (color.a < 0.01) discard;
})";

ModelPainter::ModelPainter(Textures& textures)
    : textures_(textures), program_(Gl::compile(vertexShader, pixelShader)) {
    const auto find = [this](const char* name) { return glGetUniformLocation(program_, name); };
    camera_ = find("camera");
    ambient_ = find("ambient");
    boneCount_ = find("boneCount");
    glUseProgram(program_);
    glUniform1i(find("picture"), 0);
    glUniform1i(find("poses"), 1);
    glGenBuffers(1, &poseBuffer_);
    glGenTextures(1, &poseTexture_);
    glGenBuffers(1, &instanceBuffer_);
}

ModelPainter::~ModelPainter() {
    glDeleteTextures(1, &poseTexture_);
    glDeleteBuffers(1, &poseBuffer_);
    glDeleteBuffers(1, &instanceBuffer_);
    glDeleteProgram(program_);
}

// --- What there is to draw ---

const ModelPainter::Surface& ModelPainter::surfaceOf(const Material* material) {
    const auto [at, isNew] = surfaces_.try_emplace(material);
    Surface& surface = at->second;
    if (!isNew) return surface;
    const TextureSlot picture = material ? material->texture() : TextureSlot();
    surface.texture = textures_.of(picture.texture);
    surface.look.offset = picture.offset;
    surface.look.scale = picture.scale;
    if (!material) return surface;
    surface.look.tint = material->color();
    surface.clear = material->color().a < 1 ||
                    (material->shader && containsIgnoreCase(material->shader->name(), "transparent"));
    return surface;
}

// A mesh without bones, and one that they do not move here, has one place for all.
int32_t ModelPainter::addPoses(const MeshRenderer& renderer) {
    const auto first = static_cast<int32_t>(poses_.size());
    const auto add = [this](const Matrix4& pose) {
        poses_.insert(poses_.end(), pose.rows.begin(), pose.rows.begin() + 3);
    };
    const std::vector<Matrix4>& binds = renderer.mesh->bindPoses;
    const Matrix4 own = Poses::world(*renderer.object());
    const auto* skinned = dynamic_cast<const SkinnedRenderer*>(&renderer);
    if (!skinned || binds.empty()) {
        for (std::size_t i = 0; i < std::max<std::size_t>(binds.size(), 1); ++i) add(own);
        return first;
    }
    static std::vector<std::pair<const SceneObject*, Matrix4>> bones; // so far
    bones.clear();
    for (std::size_t i = 0; i < binds.size(); ++i) {
        const SceneObject* bone = i < skinned->bones.size() ? skinned->bones[i].get() : nullptr;
        // Most hang on one that came shortly before.
        const auto above = std::find_if(bones.rbegin(), bones.rend(), [=](const auto& each) {
            return bone && each.first == bone->parent();
        });
        bones.emplace_back(bone, !bone                   ? own
                                 : above != bones.rend() ? above->second * Poses::local(*bone)
                                                         : Poses::world(*bone));
        add(bones.back().second * binds[i]);
    }
    return first;
}

void ModelPainter::addPieces(const MeshRenderer& renderer, const Matrix4& view) {
    const Meshes::Sent& mesh = meshes_.of(*renderer.mesh);
    const int32_t pose = addPoses(renderer);
    const float distance = view.move(renderer.object()->position()).z;
    for (std::size_t part = 0; part < mesh.parts.size(); ++part) {
        const Material* material =
            part < renderer.materials.size() ? renderer.materials[part].get() : nullptr;
        pieces_.push_back({&mesh, part, &surfaceOf(material), pose, renderer.sortingOrder, distance});
    }
}

// --- Drawing ---

void ModelPainter::draw(const std::vector<const MeshRenderer*>& renderers, const Matrix4& view,
                        const Matrix4& projection) {
    for (const MeshRenderer* each : renderers) addPieces(*each, view);
    const auto order = [](const Piece& each) { // near ones hide others before these are painted
        const bool clear = each.surface->clear;
        return std::tuple(clear, each.order, clear ? -each.distance : 0, each.mesh->vertexArray, each.part,
                          each.surface->texture, each.distance);
    };
    std::ranges::stable_sort(pieces_, {}, order);
    send();

    glUseProgram(program_);
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    glFrontFace(GL_CW);
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    Gl::set(camera_, projection * view);
    const Color& ambient = Lighting::ambient;
    glUniform3f(ambient_, ambient.r, ambient.g, ambient.b);
    const auto alike = [](const Piece& a, const Piece& b) {
        return a.mesh == b.mesh && a.part == b.part && a.surface->texture == b.surface->texture &&
               a.surface->clear == b.surface->clear;
    };
    for (std::size_t first = 0, end = 0; first < pieces_.size(); first = end) {
        while (end < pieces_.size() && alike(pieces_[first], pieces_[end])) ++end;
        draw(first, end);
    }
    glDepthMask(GL_TRUE);
    pieces_.clear();
    poses_.clear();
    surfaces_.clear();
}

// The poses, and what each piece has for itself.
void ModelPainter::send() {
    const auto fill = [](GLenum use, GLuint buffer, const auto& list) {
        glBindBuffer(use, buffer);
        glBufferData(use, static_cast<GLsizeiptr>(list.size() * sizeof list[0]), list.data(), GL_STREAM_DRAW);
    };
    glActiveTexture(GL_TEXTURE1);
    fill(GL_TEXTURE_BUFFER, poseBuffer_, poses_);
    glBindTexture(GL_TEXTURE_BUFFER, poseTexture_);
    glTexBuffer(GL_TEXTURE_BUFFER, GL_RGBA32F, poseBuffer_);
    glActiveTexture(GL_TEXTURE0);
    std::vector<Instance> instances;
    for (const Piece& each : pieces_) {
        instances.push_back(each.surface->look);
        instances.back().pose = each.pose;
    }
    fill(GL_ARRAY_BUFFER, instanceBuffer_, instances);
}

void ModelPainter::draw(std::size_t first, std::size_t end) {
    const Piece& piece = pieces_[first];
    if (piece.surface->clear) {
        glEnable(GL_BLEND);
    } else {
        glDisable(GL_BLEND);
    }
    glDepthMask(!piece.surface->clear);
    glUniform1i(boneCount_, piece.mesh->bones);
    glBindTexture(GL_TEXTURE_2D, piece.surface->texture);
    glBindVertexArray(piece.mesh->vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, instanceBuffer_);
    const auto at = [first](std::size_t member) {
        return reinterpret_cast<const void*>(first * sizeof(Instance) + member);
    };
    glVertexAttribIPointer(5, 1, GL_INT, sizeof(Instance), at(offsetof(Instance, pose)));
    glVertexAttribPointer(6, 4, GL_FLOAT, GL_FALSE, sizeof(Instance), at(offsetof(Instance, tint)));
    glVertexAttribPointer(7, 4, GL_FLOAT, GL_FALSE, sizeof(Instance), at(offsetof(Instance, offset)));
    for (const GLuint each : {5, 6, 7}) {
        glEnableVertexAttribArray(each);
        glVertexAttribDivisor(each, 1);
    }
    const auto& [begin, length] = piece.mesh->parts[piece.part];
    glDrawElementsInstanced(GL_TRIANGLES, length, GL_UNSIGNED_INT, reinterpret_cast<const void*>(begin),
                            static_cast<GLsizei>(end - first));
}

} // namespace game
