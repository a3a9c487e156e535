/*
 * Paints a gradient over the whole viewport with one triangle. The vertex shader takes the
 * picture's far plane back into the world, and the pixel shader picks the colour by how steeply
 * the way from the eye rises. It ignores depth and covers what is there, so it has to be drawn
 * before the scene.
 */
#include "engine/screen/SkyPainter.h"

#include "engine/scene/Lighting.h"
#include "engine/screen/Gl.h"

namespace game {

// One triangle that covers the whole picture.
static constexpr auto skyVertexShader = R"(#version 330 core
uniform mat4 back; // from the picture to the world
uniform vec3 eye;
out vec3 way;
void main() {
    vec2 at = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 4 - 1;
    vec4 far = back * vec4(at, 1, 1);
    way = far.xyz / far.w - eye;
    gl_Position = vec4(at, 1, 1);
})";

// Level ways already have a height of 0.08, of which the root takes 28 percent of the top colour.
// The top is reached where y is about 0.42.
static constexpr auto skyPixelShader = R"(#version 330 core
uniform vec3 air, top;
in vec3 way;
out vec4 color;
void main() {
    float height = clamp(normalize(way).y * 2.2 + 0.08, 0, 1);
    color = vec4(mix(air, top, sqrt(height)), 1);
})";

SkyPainter::SkyPainter() : program_(Gl::compile(skyVertexShader, skyPixelShader)) {
    glGenVertexArrays(1, &vertexArray_);
}

SkyPainter::~SkyPainter() {
    glDeleteProgram(program_);
    glDeleteVertexArrays(1, &vertexArray_);
}

void SkyPainter::draw(const Camera& camera, const Matrix4& toPicture) const {
    const auto set = [this](const char* name, float x, float y, float z) {
        glUniform3f(glGetUniformLocation(program_, name), x, y, z);
    };
    const Vector3 eye = camera.object()->position();
    const Color &air = Lighting::now.air, &sky = Lighting::now.sky;
    // An alpha of 0 means that the lighting has no sky colour of its own.
    const Color& top = sky.a > 0 ? sky : camera.background;
    glUseProgram(program_);
    set("eye", eye.x, eye.y, eye.z);
    set("air", air.r, air.g, air.b);
    set("top", top.r, top.g, top.b);
    Gl::set(glGetUniformLocation(program_, "back"), toPicture.inverse());
    // Without the test no depth is written either, so models drawn later are not hidden by the
    // sky.
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glDisable(GL_BLEND);
    glBindVertexArray(vertexArray_);
    // The numbers 0, 1 and 2 become (-1, -1), (3, -1) and (-1, 3), which encloses the picture.
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

} // namespace game
