#pragma once

#include <epoxy/gl.h>

#include "core/math/Vector3.h"
#include "engine/scene/Matrix4.h"

namespace game {

// How the graphics card draws one kind of surface, in the light of the scene.
class ModelProgram {
public:
    enum class Kind {
        Plain,
        Picture, // with a texture
        Shadow,  // not itself, but what the sun throws of it: flat on the ground
        Blades   // grass in the wind: vertices have the root of their blade, and what they are of it
    };

    explicit ModelProgram(Kind kind);
    ~ModelProgram();
    ModelProgram(const ModelProgram&) = delete;
    ModelProgram& operator=(const ModelProgram&) = delete;

    // Sets for all that follows the way from the world to the picture, and where the camera stands.
    void aim(const Matrix4& toPicture, const Vector3& eye) const;
    // The next mesh, whose vertices so many bones move at most.
    void use(GLint bones) const;

private:
    GLint find(const char* uniform) const { return glGetUniformLocation(id_, uniform); }

    GLuint id_;
    GLint boneCount_;
};

} // namespace game
