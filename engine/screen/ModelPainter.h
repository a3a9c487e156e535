#pragma once

#include <unordered_map>
#include <vector>

#include "engine/scene/Renderer.h"
#include "engine/screen/Meshes.h"
#include "engine/screen/ModelProgram.h"
#include "engine/screen/Textures.h"

namespace game {

// Draws meshes, also those that bones move, in the light of the scene. All that share a mesh and a picture
// are drawn at once, however many there are. What is small on the picture is drawn in its coarse form.
class ModelPainter {
public:
    explicit ModelPainter(Textures& textures);
    ~ModelPainter();
    ModelPainter(const ModelPainter&) = delete;
    ModelPainter& operator=(const ModelPainter&) = delete;

    // As a camera sees them: the ground, the shadows on it, then the rest in its order. What lets light
    // through comes last, from far to near.
    void draw(const std::vector<const MeshRenderer*>& renderers, const Matrix4& view,
              const Matrix4& projection, const Vector3& eye);
    void tidy() { meshes_.tidy(); }

private:
    // What the graphics card gets of each piece.
    struct Instance {
        int32_t pose = 0; // its first row in the poses
        Color tint{1, 1, 1, 1};
        Vector2 offset, scale{1, 1}; // of the picture; for blades of grass their size
        Color rim{0, 0, 0, 0};       // in which it shines, and how near to its rims
    };
    struct Surface {
        const ModelProgram* program = nullptr;
        GLuint texture = 0;     // 0 for none
        bool clear = false;     // it lets light through
        bool bothSides = false; // it is also seen from behind
        Instance look;
    };
    enum class Layer { Ground, Shadow, Other };
    // A part of a mesh with one material, or its shadow.
    struct Piece {
        const Meshes::Sent* mesh;
        const Meshes::Part* part;
        const Surface* surface; // none for a shadow
        Instance instance;
        Layer layer;
        int32_t order;
        float distance;
    };

    void addPieces(const MeshRenderer& renderer, const Matrix4& view, const Matrix4& projection);
    int32_t addPoses(const MeshRenderer& renderer, const Matrix4& own);
    const Surface& surfaceOf(const Material* material);
    void sendPoses();
    void sendInstances();
    // Draws the surfaces from the first to before the last one.
    void drawSurfaces(std::size_t first, std::size_t last);
    void drawShadows(std::size_t first, std::size_t last);
    void draw(std::size_t first, std::size_t last,
              const ModelProgram& program); // alike but for their instances

    Textures& textures_;
    Meshes meshes_;
    ModelProgram plain_{ModelProgram::Kind::Plain}, picture_{ModelProgram::Kind::Picture},
        shadow_{ModelProgram::Kind::Shadow}, blades_{ModelProgram::Kind::Blades};
    GLuint poseBuffer_ = 0, poseTexture_ = 0, instanceBuffer_ = 0;
    // Of the current picture:
    std::vector<Piece> pieces_;
    std::vector<std::array<float, 4>> poses_; // three rows for each bone, from the mesh to the world
    std::unordered_map<const Material*, Surface> surfaces_;
};

} // namespace game
