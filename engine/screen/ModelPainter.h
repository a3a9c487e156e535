#pragma once

#include <vector>

#include "engine/scene/Renderer.h"
#include "engine/screen/Meshes.h"
#include "engine/screen/Textures.h"

namespace game {

// Draws meshes, also those that bones move, in the light of the scene.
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
    // A part of a mesh with one material.
    struct Piece {
        const MeshRenderer* renderer;
        std::size_t part;
        const Material* material;
        int32_t firstBone; // -1 for none
        bool clear;        // it lets light through
        float distance;
    };
    void addPieces(const MeshRenderer& renderer, const Matrix4& view);
    int32_t addBones(const SkinnedRenderer& renderer);
    void draw(const Piece& piece);

    Textures& textures_;
    Meshes meshes_;
    GLuint program_;
    GLint object_, camera_, offset_, scale_, color_, bone_, ambient_;
    GLuint boneBuffer_ = 0, boneTexture_ = 0;
    std::vector<Piece> pieces_;
    std::vector<std::array<float, 4>> bones_; // three rows for each
};

} // namespace game
