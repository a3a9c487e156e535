/*
 * Turns a list of renderers into pieces, sorts them and draws neighbours that are alike with one
 * call. addPieces fills pieces_, poses_ and surfaces_; draw then sorts the pieces, sends poses and
 * instances to the card in that same order, and paints ground, shadows and the rest. The pieces
 * point into surfaces_ and meshes_, so both must stay as they are until the last piece is drawn.
 * The three lists of the picture are emptied together at the end, ready for the next camera.
 */
#include "engine/screen/ModelPainter.h"

#include <algorithm>
#include <tuple>

#include "core/text/TextUtil.h"
#include "engine/scene/Ground.h"
#include "engine/scene/Quality.h"
#include "engine/screen/Poses.h"

namespace game {

// What is not larger than this part of half the picture's height gets its coarse form. That of a figure has
// no eyes, so it keeps its own for as long as players would look for them.
static float coarseBelow(const Mesh& mesh) {
    // The share is compared with size over depth in addPieces. With a radius of 1, a projection
    // factor of 1.7 and a depth of 10 it is 0.17: coarse at 0.24, but not at 0.12.
    const float size = Quality::shaderLevel >= 400 ? 0.12f : Quality::shaderLevel >= 300 ? 0.24f : 0.48f;
    return mesh.bindPoses.empty() ? size : std::min(size, 0.16f);
}

// The programs among the members are compiled before this body runs, so an OpenGL context must
// already be current.
ModelPainter::ModelPainter(Textures& textures) : textures_(textures) {
    glGenBuffers(1, &poseBuffer_);
    glGenTextures(1, &poseTexture_);
    glGenBuffers(1, &instanceBuffer_);
}

ModelPainter::~ModelPainter() {
    glDeleteTextures(1, &poseTexture_);
    glDeleteBuffers(1, &poseBuffer_);
    glDeleteBuffers(1, &instanceBuffer_);
}

// --- What there is to draw ---

const ModelPainter::Surface& ModelPainter::surfaceOf(const Material* material) {
    // Each material is worked out once for a picture, however many pieces wear it. The pieces keep
    // pointers to the results, which holds because an unordered_map does not move its elements
    // when it grows. Without a material the surface is plain, white and opaque.
    const auto [at, isNew] = surfaces_.try_emplace(material);
    Surface& surface = at->second;
    if (!isNew) return surface;
    surface.program = &plain_;
    if (!material) return surface;
    const TextureSlot picture = material->texture();
    const Texture* texture = picture.texture.get();
    if (texture && !texture->picture().empty()) {
        surface.texture = textures_.of(texture);
        surface.program = &picture_;
    }
    surface.look.offset = picture.offset;
    surface.look.scale = picture.scale;
    surface.look.tint = material->color();
    // Both factors multiply the alpha that is there: 0.5 and 0.5 on a full one leave 0.25, which
    // makes the surface clear below.
    for (const char* const part : {"_Alpha", "_FadeOut"}) {
        if (material->has(part)) surface.look.tint.a *= std::clamp(material->number(part), 0.0f, 1.0f);
    }
    // The alpha of the rim is no opacity. The shader takes it as an exponent, so a larger one
    // keeps the shine closer to the edge.
    if (material->has("_RimColor")) {
        surface.look.rim = material->color("_RimColor");
        surface.look.rim.a = material->number("_Rimpow");
    }
    // Grass has no use for a place in a picture, so the same four numbers carry height, width and
    // distance between tufts. grow() in the shader reads them as part.x, part.y and part.z.
    if (material->has("_BladeHeight")) {
        surface.program = &blades_;
        surface.look.offset = {material->number("_BladeHeight"), material->number("_BladeWidth")};
        surface.look.scale = {material->number("_TuftDistance"), 0};
    }
    surface.bothSides = material->number("_BothSides") > 0;
    // Alpha within the picture does not count here; only the tint or the name of the shader makes
    // a surface clear.
    surface.clear = surface.look.tint.a < 1 ||
                    (material->shader && containsIgnoreCase(material->shader->name(), "transparent"));
    return surface;
}

// A mesh without bones, and one that they do not move here, has one place for all: its own.
int32_t ModelPainter::addPoses(const MeshRenderer& renderer, const Matrix4& own) {
    // Counted in rows, not in bones: after a mesh with two bones the next one begins at row 6. The
    // fourth row is always 0, 0, 0, 1 and is left out.
    const auto first = static_cast<int32_t>(poses_.size());
    const auto add = [this](const Matrix4& pose) {
        poses_.insert(poses_.end(), pose.rows.begin(), pose.rows.begin() + 3);
    };
    const std::vector<Matrix4>& binds = renderer.mesh->bindPoses;
    const auto* skinned = dynamic_cast<const SkinnedRenderer*>(&renderer);
    if (!skinned || binds.empty()) {
        // The vertices may name any bone of the mesh, so each gets a copy of the same place. A
        // mesh without bones still needs one.
        for (std::size_t i = 0; i < std::max<std::size_t>(binds.size(), 1); ++i) add(own);
        return first;
    }
    // Static only to keep its memory between calls; what it holds is good for one renderer.
    static std::vector<std::pair<const SceneObject*, Matrix4>> bones; // so far
    bones.clear();
    for (std::size_t i = 0; i < binds.size(); ++i) {
        const SceneObject* bone = i < skinned->bones.size() ? skinned->bones[i].get() : nullptr;
        // Most hang on one that came shortly before.
        const auto above = std::find_if(bones.rbegin(), bones.rend(), [=](const auto& each) {
            return bone && each.first == bone->parent();
        });
        // The world place of a parent found here spares the walk up to the root that Poses::world
        // makes for every bone. A missing bone takes the place of the object itself.
        bones.emplace_back(bone, !bone                   ? own
                                 : above != bones.rend() ? above->second * Poses::local(*bone)
                                                         : Poses::world(*bone));
        // Read from the right: the bind pose leads from the mesh to the bone at rest, the other
        // matrix from the bone to the world.
        add(bones.back().second * binds[i]);
    }
    return first;
}

void ModelPainter::addPieces(const MeshRenderer& renderer, const Matrix4& view, const Matrix4& projection) {
    const Meshes::Sent& mesh = meshes_.of(*renderer.mesh);
    const Matrix4 own = Poses::world(*renderer.object());
    const Vector3 place(own.rows[0][3], own.rows[1][3], own.rows[2][3]);
    // All parts of the renderer and its shadow share these poses, so they are added once, before
    // the pieces.
    const int32_t pose = addPoses(renderer, own);
    Piece piece{.mesh = &mesh,
                .layer = renderer.isGround ? Layer::Ground : Layer::Other,
                .order = renderer.sortingOrder,
                .distance = view.move(place).z};
    const auto add = [&](const Meshes::Part& part, std::size_t material) {
        piece.part = &part;
        piece.surface =
            &surfaceOf(material < renderer.materials.size() ? renderer.materials[material].get() : nullptr);
        if (piece.surface->program == &blades_ && Quality::shaderLevel < 300) return; // no grass
        piece.instance = piece.surface->look;
        piece.instance.pose = pose;
        pieces_.push_back(piece);
    };

    const bool hasCoarse = mesh.coarse.length > 0;
    // The length of the second column, which is the scale along the object's own y with that of
    // its parents. It stands for all directions.
    const float scale = Vector3(own.rows[0][1], own.rows[1][1], own.rows[2][1]).magnitude();
    // This is the w that the projection gives the middle of the object, by which the card divides.
    // Multiplying the limit by it below avoids a division.
    const float depth = projection.rows[3][2] * piece.distance + projection.rows[3][3];
    const float size = renderer.mesh->bounds.extents.magnitude() * scale * projection.rows[1][1];
    if (hasCoarse && size < coarseBelow(*renderer.mesh) * depth) {
        // The coarse form is one part for the whole mesh, so the first material has to do for all
        // of it.
        add(mesh.coarse, 0);
    } else {
        const std::size_t parts = mesh.parts.size();
        // More materials than parts begin again at the first part: with two parts and three
        // materials, the third is painted over part 0. Parts beyond the materials get the plain
        // surface. No parts means no layers, so that the remainder below never divides by 0.
        const std::size_t layers = parts == 0 ? 0 : std::max(parts, renderer.materials.size());
        for (std::size_t i = 0; i < layers; ++i) add(mesh.parts[i % parts], i);
    }
    if (!hasCoarse || !renderer.castsShadows || !Quality::shadows) return;
    // A shadow is thrown by the coarse form alone. It has no surface, and its offset carries the
    // height of the ground, which the shader reads as part.x.
    pieces_.push_back({.mesh = &mesh,
                       .part = &mesh.coarse,
                       .instance = {.pose = pose, .offset = {Ground::below(place).y, 0}},
                       .layer = Layer::Shadow});
}

// --- Drawing ---

void ModelPainter::draw(const std::vector<const MeshRenderer*>& renderers, const Matrix4& view,
                        const Matrix4& projection, const Vector3& eye) {
    for (const MeshRenderer* each : renderers) addPieces(*each, view, projection);
    // Clear pieces sort by negative distance before anything else of their own, so one at 9 comes
    // before one at 5. Opaque ones have 0 there and group by part and texture first, which lets
    // them be drawn together; distance only decides within a group.
    const auto order = [](const Piece& each) { // near ones hide others before these are painted
        const bool clear = each.surface && each.surface->clear;
        return std::tuple(each.layer, clear, each.order, clear ? -each.distance : 0, each.part,
                          each.surface ? each.surface->texture : 0, each.distance);
    };
    std::ranges::stable_sort(pieces_, {}, order);
    // Layers sort as they are declared, so each search finds where one begins. Two pieces of
    // ground, three shadows and four others give 2 and 5.
    const std::size_t shadows =
        std::ranges::lower_bound(pieces_, Layer::Shadow, {}, &Piece::layer) - pieces_.begin();
    const std::size_t others =
        std::ranges::lower_bound(pieces_, Layer::Other, {}, &Piece::layer) - pieces_.begin();
    for (const ModelProgram* each : {&plain_, &picture_, &shadow_, &blades_})
        each->aim(projection * view, eye);
    // Only after sorting: the instance at an index of the buffer must belong to the piece at that
    // index.
    sendPoses();
    sendInstances();
    glEnable(GL_CULL_FACE);
    glFrontFace(GL_CW);
    if (shadows > 0) {
        // Where ground passes the depth test it leaves a 1, and drawShadows paints on nothing
        // else. Without ground there are no shadows either.
        glEnable(GL_STENCIL_TEST);
        glStencilFunc(GL_ALWAYS, 1, 255);
        glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
        drawSurfaces(0, shadows);
        drawShadows(shadows, others);
        glDisable(GL_STENCIL_TEST);
    }
    // Must follow the shadows. These test no depth and would also darken whatever stands in front
    // of the ground.
    drawSurfaces(others, pieces_.size());
    // A clear surface may have come last and turned this off, and then a later glClear would leave
    // the depth as it is.
    glDepthMask(GL_TRUE);
    pieces_.clear();
    poses_.clear();
    surfaces_.clear();
}

void ModelPainter::drawSurfaces(std::size_t first, std::size_t last) {
    // Tint, offset, scale and rim may differ, since each instance brings its own. Only neighbours
    // are joined, so the sorted order stays.
    const auto areAlike = [](const Piece& a, const Piece& b) {
        return a.part == b.part && a.surface->texture == b.surface->texture &&
               a.surface->clear == b.surface->clear && a.surface->program == b.surface->program &&
               a.surface->bothSides == b.surface->bothSides;
    };
    // Set on each call, because drawShadows turns the depth test off and blends in another way.
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL); // a second material lies on the first one
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    for (std::size_t end = first; first < last; first = end) {
        while (end < last && areAlike(pieces_[first], pieces_[end])) ++end;
        const Surface& surface = *pieces_[first].surface;
        if (surface.clear) {
            glEnable(GL_BLEND);
        } else {
            glDisable(GL_BLEND);
        }
        if (surface.bothSides) {
            glDisable(GL_CULL_FACE);
        } else {
            glEnable(GL_CULL_FACE);
        }
        // Clear surfaces are tested against the depth but leave none, so they do not hide what is
        // painted after them.
        glDepthMask(!surface.clear);
        if (surface.texture) glBindTexture(GL_TEXTURE_2D, surface.texture);
        draw(first, end, *surface.program);
    }
    glEnable(GL_CULL_FACE);
}

// Wherever ground is seen it gets dark once, however many of them meet there. Its hills do not matter.
void ModelPainter::drawShadows(std::size_t first, std::size_t last) {
    glDisable(GL_DEPTH_TEST);
    glEnable(GL_BLEND);
    // Multiplies what is there by the shadow's color and keeps its alpha: 0.6 over a ground of 0.5
    // gives 0.3.
    glBlendFuncSeparate(GL_ZERO, GL_SRC_COLOR, GL_ZERO, GL_ONE);
    glStencilFunc(GL_EQUAL, 1, 255);
    // The first shadow on a pixel raises its 1 to 2, so the next one there fails the test for 1.
    glStencilOp(GL_KEEP, GL_KEEP, GL_INCR);
    for (std::size_t end = first; first < last; first = end) {
        while (end < last && pieces_[first].part == pieces_[end].part) ++end;
        draw(first, end, shadow_);
    }
}

template <class List>
static void fill(GLenum use, GLuint buffer, const List& list) {
    // An empty list is fine: sizeof does not evaluate its first element, and the size becomes 0.
    glBindBuffer(use, buffer);
    glBufferData(use, static_cast<GLsizeiptr>(list.size() * sizeof list[0]), list.data(), GL_STREAM_DRAW);
}

void ModelPainter::sendPoses() {
    // Unit 1 is where ModelProgram tells its shaders to look for the poses. Unit 0 is made active
    // again because the pictures are bound there.
    glActiveTexture(GL_TEXTURE1);
    fill(GL_TEXTURE_BUFFER, poseBuffer_, poses_);
    glBindTexture(GL_TEXTURE_BUFFER, poseTexture_);
    glTexBuffer(GL_TEXTURE_BUFFER, GL_RGBA32F, poseBuffer_);
    glActiveTexture(GL_TEXTURE0);
}

void ModelPainter::sendInstances() {
    std::vector<Instance> instances;
    instances.reserve(pieces_.size());
    for (const Piece& each : pieces_) instances.push_back(each.instance);
    fill(GL_ARRAY_BUFFER, instanceBuffer_, instances);
}

// All pieces of the range are drawn with the mesh and part of the first.
void ModelPainter::draw(std::size_t first, std::size_t last, const ModelProgram& program) {
    const Piece& piece = pieces_[first];
    program.use(piece.mesh->bones);
    glBindVertexArray(piece.mesh->vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, instanceBuffer_);
    // Instances are counted from 0 in each call, so the attributes themselves begin at the first
    // piece of the range. They belong to the vertex array, which therefore has to be bound before
    // them.
    const auto at = [first](std::size_t member) {
        return reinterpret_cast<const void*>(first * sizeof(Instance) + member);
    };
    glVertexAttribIPointer(5, 1, GL_INT, sizeof(Instance), at(offsetof(Instance, pose)));
    glVertexAttribPointer(6, 4, GL_FLOAT, GL_FALSE, sizeof(Instance), at(offsetof(Instance, tint)));
    // Four numbers at once: offset and scale, which must stay neighbours in Instance.
    glVertexAttribPointer(7, 4, GL_FLOAT, GL_FALSE, sizeof(Instance), at(offsetof(Instance, offset)));
    glVertexAttribPointer(9, 4, GL_FLOAT, GL_FALSE, sizeof(Instance), at(offsetof(Instance, rim)));
    for (const GLuint each : {5, 6, 7, 9}) {
        glEnableVertexAttribArray(each);
        // Moves on once for each instance instead of each vertex.
        glVertexAttribDivisor(each, 1);
    }
    glDrawElementsInstanced(GL_TRIANGLES, piece.part->length, GL_UNSIGNED_INT,
                            reinterpret_cast<const void*>(piece.part->begin),
                            static_cast<GLsizei>(last - first));
}

} // namespace game
