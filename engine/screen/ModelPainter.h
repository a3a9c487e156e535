#pragma once

#include <unordered_map>
#include <vector>

#include "engine/scene/Renderer.h"
#include "engine/screen/Meshes.h"
#include "engine/screen/Textures.h"

namespace game {

// Draws meshes, also those that bones move, in the light of the scene. All that share a mesh and a picture
// are drawn at once, however many there are.
class ModelPainter {
public:
    explicit ModelPainter(Textures& textures);
    ~ModelPainter();
    ModelPainter(const ModelPainter&) = delete;
    ModelPainter& operator=(const ModelPainter&) = delete;

    // In their order, as a camera sees them: what lets light through comes last, from far to near.
    void draw(const std::vector<const MeshRenderer*>& renderers, const Matrix4& view,
              const Matrix4& projection);
    void tidy() { meshes_.tidy(); }

private:
    // What the graphics card gets of each piece.
    struct Instance {
        int32_t pose = 0; // its first row in the poses
        Color tint{1, 1, 1, 1};
        Vector2 offset, scale{1, 1}; // of the picture
    };
    struct Surface {
        GLuint texture = 0;
        bool clear = false; // it lets light through
        Instance look;
    };
    // A part of a mesh with one material.
    struct Piece {
        const Meshes::Sent* mesh;
        std::size_t part;
        const Surface* surface;
        int32_t pose, order;
        float distance;
    };
    void addPieces(const MeshRenderer& renderer, const Matrix4& view);
    int32_t addPoses(const MeshRenderer& renderer);
    const Surface& surfaceOf(const Material* material);
    void send();
    void draw(std::size_t first, std::size_t end);

    Textures& textures_;
    Meshes meshes_;
    GLuint program_;
    GLint camera_, ambient_, boneCount_;
    GLuint poseBuffer_ = 0, poseTexture_ = 0, instanceBuffer_ = 0;
    // Of the current picture:
    std::vector<Piece> pieces_;
    std::vector<std::array<float, 4>> poses_; // three rows for each bone, from the mesh to the world
    std::unordered_map<const Material*, Surface> surfaces_;
};

} // namespace game
