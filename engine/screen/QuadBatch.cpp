#include "engine/screen/QuadBatch.h"

#include "engine/screen/Gl.h"

namespace game {

static constexpr auto vertexShader = R"(#version 330 core
layout(location = 0) in vec4 place;
layout(location = 1) in vec2 inTexture;
layout(location = 2) in vec4 color;
layout(location = 3) in vec4 clip;
out vec2 at;
out vec4 tint;
out vec3 seen;
flat out vec4 inside;
void main() {
    at = inTexture;
    tint = color;
    inside = clip;
    seen = place.xyw;
    gl_Position = place;
})";

static constexpr auto pixelShader = R"(#version 330 core
uniform sampler2D picture;
uniform bool grey;
in vec2 at;
in vec4 tint;
in vec3 seen;
flat in vec4 inside;
out vec4 color;
void main() {
    vec2 place = seen.xy / seen.z;
    if (any(lessThan(place, inside.xy)) || any(greaterThan(place, inside.zw))) discard;
    color = tint * texture(picture, at);
    if (grey) color.rgb = vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114)));
})";

QuadBatch::QuadBatch(Use use) : use_(use), program_(Gl::compile(vertexShader, pixelShader)) {
    grey_ = glGetUniformLocation(program_, "grey");
    glGenVertexArrays(1, &vertexArray_);
    glGenBuffers(1, &buffer_);
    glGenBuffers(1, &orderBuffer_);
    glBindVertexArray(vertexArray_);
    glBindBuffer(GL_ARRAY_BUFFER, buffer_);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, orderBuffer_);
    constexpr std::pair<GLint, std::size_t> parts[] = {{4, offsetof(Vertex, place)},
                                                       {2, offsetof(Vertex, inTexture)},
                                                       {4, offsetof(Vertex, color)},
                                                       {4, offsetof(Vertex, clip)}};
    for (GLuint i = 0; i < std::size(parts); ++i) {
        glEnableVertexAttribArray(i);
        glVertexAttribPointer(i, parts[i].first, GL_FLOAT, GL_FALSE, sizeof(Vertex),
                              reinterpret_cast<const void*>(parts[i].second));
    }
}

QuadBatch::~QuadBatch() {
    glDeleteProgram(program_);
    glDeleteBuffers(1, &buffer_);
    glDeleteBuffers(1, &orderBuffer_);
    glDeleteVertexArrays(1, &vertexArray_);
}

void QuadBatch::begin(const Look& look) {
    if (look != look_) flush();
    look_ = look;
    const auto first = static_cast<uint32_t>(vertices_.size());
    for (const uint32_t corner : {0, 1, 2, 0, 2, 3}) order_.push_back(first + corner);
}

void QuadBatch::add(const Look& look, const Matrix4& at, const Corners& corners, const Corners& inTexture,
                    const Color& color, const Clip& clip) {
    begin(look);
    for (std::size_t i = 0; i < corners.size(); ++i) {
        Vertex& vertex = vertices_.emplace_back(Vertex{{}, inTexture[i], color, clip});
        for (int row = 0; row < 4; ++row) {
            const auto& r = at.rows[row];
            vertex.place[row] = r[0] * corners[i].x + r[1] * corners[i].y + r[3];
        }
    }
}

void QuadBatch::add(const Look& look, const Matrix4& at, const std::array<Vector3, 4>& corners,
                    const Corners& inTexture, const Color& left, const Color& right) {
    begin(look);
    for (std::size_t i = 0; i < corners.size(); ++i) {
        Vertex& vertex = vertices_.emplace_back(Vertex{{}, inTexture[i], i < 2 ? left : right, {}});
        for (int row = 0; row < 4; ++row) {
            const auto& r = at.rows[row];
            vertex.place[row] = r[0] * corners[i].x + r[1] * corners[i].y + r[2] * corners[i].z + r[3];
        }
    }
}

void QuadBatch::flush() {
    if (vertices_.empty()) return;
    glUseProgram(program_);
    glUniform1i(grey_, look_.grey);
    glBindVertexArray(vertexArray_);
    glBindBuffer(GL_ARRAY_BUFFER, buffer_);
    glBindTexture(GL_TEXTURE_2D, look_.texture);
    if (use_ == Use::scene) {
        glEnable(GL_DEPTH_TEST);
        glDepthMask(GL_FALSE);
    } else {
        glDisable(GL_DEPTH_TEST);
    }
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendFuncSeparate(GL_SRC_ALPHA, look_.glows ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA, GL_ONE,
                        GL_ONE_MINUS_SRC_ALPHA);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices_.size() * sizeof(Vertex)),
                 vertices_.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(order_.size() * sizeof(uint32_t)),
                 order_.data(), GL_STREAM_DRAW);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(order_.size()), GL_UNSIGNED_INT, nullptr);
    glDepthMask(GL_TRUE);
    vertices_.clear();
    order_.clear();
}

} // namespace game
