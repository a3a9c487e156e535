#pragma once

#include <epoxy/gl.h>

#include <string>

#include "engine/scene/Matrix4.h"

namespace game {

// What the painters share of OpenGL. All of it needs the window's context.
namespace Gl {

// Throws with the driver's words when it does not compile.
GLuint compile(const char* vertexSource, const char* fragmentSource);
// Logs what OpenGL found wrong since the last call.
void check(const char* when);

inline void set(GLint uniform, const Matrix4& matrix) {
    glUniformMatrix4fv(uniform, 1, GL_TRUE, matrix.rows[0].data());
}

} // namespace Gl

} // namespace game
