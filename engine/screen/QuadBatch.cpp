/*
 * Gathers four-cornered pieces as vertices in memory and sends them to OpenGL in one draw call
 * when flush() comes. The public add() methods multiply the corners by the matrix here and not in
 * the shader, so pieces with different matrices can share a call. Both end in the private add(),
 * which flushes first when the look changes; this keeps the order of the pieces. After the last
 * piece the owner has to call flush(), because the destructor draws nothing.
 */
#include "engine/screen/QuadBatch.h"

#include <algorithm>

#include "engine/screen/Gl.h"

namespace game {

static constexpr auto quadVertexShader = R"(#version 330 core
layout(location = 0) in vec4 place;
layout(location = 1) in vec2 inTexture;
layout(location = 2) in vec4 color;
out vec2 at;
out vec4 tint;
void main() {
    at = inTexture;
    tint = color;
    gl_Position = place;
})";

// The tint is applied before the grey, so a grey piece loses the colours of its tint too. Nothing
// sets the sampler, which therefore reads from texture unit 0.
static constexpr auto quadPixelShader = R"(#version 330 core
uniform sampler2D picture;
uniform bool grey;
in vec2 at;
in vec4 tint;
out vec4 color;
void main() {
    color = tint * texture(picture, at);
    if (grey) color.rgb = vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114)));
})";

QuadBatch::QuadBatch(Use use) : use_(use), program_(Gl::compile(quadVertexShader, quadPixelShader)) {
    grey_ = glGetUniformLocation(program_, "grey");
    glGenVertexArrays(1, &vertexArray_);
    glGenBuffers(1, &buffer_);
    glGenBuffers(1, &orderBuffer_);
    glGenSamplers(1, &exactly_);
    for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) {
        glSamplerParameteri(exactly_, filter, GL_NEAREST);
    }
    // The vertex array remembers the index buffer and the attributes, so it has to be bound before
    // them.
    glBindVertexArray(vertexArray_);
    glBindBuffer(GL_ARRAY_BUFFER, buffer_);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, orderBuffer_);
    // The order is that of the locations 0 to 2 in the vertex shader.
    constexpr std::pair<GLint, std::size_t> parts[] = {
        {4, offsetof(Vertex, place)}, {2, offsetof(Vertex, inTexture)}, {4, offsetof(Vertex, color)}};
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
    glDeleteSamplers(1, &exactly_);
}

void QuadBatch::add(const Look& look, std::span<const Vertex> corners) {
    // Pieces that wait must still be drawn with the old look. Before the first piece nothing
    // waits, and flush() returns at once.
    if (look != look_) flush();
    look_ = look;
    const auto first = static_cast<uint32_t>(vertices_.size());
    vertices_.insert(vertices_.end(), corners.begin(), corners.end());
    // A fan around the first corner, which is right as long as the outline is convex. Four corners
    // that begin at 8 give 8, 9, 10 and 8, 10, 11; five corners give three triangles.
    for (uint32_t i = 2; i < corners.size(); ++i)
        order_.insert(order_.end(), {first, first + i - 1, first + i});
}

// Whatever lies beyond an edge of the clip has a negative distance from it.
static std::array<float, 4> distances(const std::array<float, 4>& place, const QuadBatch::Clip& clip) {
    // The edges are multiplied by w instead of dividing the place by it, so a w of zero does no
    // harm. With a right edge of 0.5, a w of 2 and an x of 1.5 the distance is 1 - 1.5 = -0.5:
    // beyond.
    const auto [x, y, z, w] = place;
    return {x - clip.left * w, clip.right * w - x, y - clip.bottom * w, clip.top * w - y};
}

void QuadBatch::add(const Look& look, const Matrix4& at, const Corners& corners, const Corners& inTexture,
                    const Color& bottom, const Color& top, const Clip& clip) {
    std::array<Vertex, 4> vertices;
    std::array<int, 4> beyond{}; // so many corners, for each edge
    for (std::size_t i = 0; i < corners.size(); ++i) {
        Vertex& vertex = vertices[i];
        for (int row = 0; row < 4; ++row) {
            const auto& r = at.rows[row];
            // These corners are flat, with a z of 0, so r[2] has no part in it.
            vertex.place[row] = r[0] * corners[i].x + r[1] * corners[i].y + r[3];
        }
        vertex.inTexture = inTexture[i];
        vertex.color = i == 0 || i == 3 ? bottom : top;
        const auto away = distances(vertex.place, clip);
        for (std::size_t edge = 0; edge < beyond.size(); ++edge) beyond[edge] += away[edge] < 0;
    }
    // Only when all four corners are beyond the same edge is the piece surely unseen. Corners
    // beyond different edges can still have the clip between them.
    if (std::ranges::count(beyond, 4) > 0) return;
    if (std::ranges::count(beyond, 0) == 4) return add(look, vertices);
    addCut(look, {vertices.begin(), vertices.end()}, clip);
}

// Mixes places before their division by w, where texture places and colours change evenly along an
// edge too. A share of 0 gives the first vertex, 1 the second.
QuadBatch::Vertex QuadBatch::Vertex::between(const Vertex& from, const Vertex& to, float share) {
    const auto mix = [=](float a, float b) { return a + (b - a) * share; };
    Vertex vertex;
    for (std::size_t i = 0; i < 4; ++i) vertex.place[i] = mix(from.place[i], to.place[i]);
    vertex.inTexture = from.inTexture + (to.inTexture - from.inTexture) * share;
    vertex.color = {mix(from.color.r, to.color.r), mix(from.color.g, to.color.g),
                    mix(from.color.b, to.color.b), mix(from.color.a, to.color.a)};
    return vertex;
}

// Cuts off what lies beyond the clip, one edge after the other.
void QuadBatch::addCut(const Look& look, std::vector<Vertex> corners, const Clip& clip) {
    for (std::size_t edge = 0; edge < 4; ++edge) {
        std::vector<Vertex> left;
        for (std::size_t i = 0; i < corners.size(); ++i) {
            const Vertex &from = corners[i], &to = corners[(i + 1) % corners.size()];
            // Each pass goes round the outline that the last one left. Once that is empty the loop
            // doesn't run, so the remainder by its size is never taken of zero.
            const float begin = distances(from.place, clip)[edge], end = distances(to.place, clip)[edge];
            if (begin >= 0) left.push_back(from);
            // Where a side crosses the edge a new corner is set on it. Distances of 3 and -1 give
            // a share of 3 / 4. The signs differ here, so the divisor isn't zero.
            if ((begin < 0) != (end < 0)) left.push_back(Vertex::between(from, to, begin / (begin - end)));
        }
        corners = std::move(left);
    }
    // Less than three corners have no area; none are left when everything was cut off.
    if (corners.size() > 2) add(look, corners);
}

void QuadBatch::add(const Look& look, const Matrix4& at, const std::array<Vector3, 4>& corners,
                    const Corners& inTexture, const Color& left, const Color& right) {
    std::array<Vertex, 4> vertices;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        // Corners 0 and 1 are the left side, 2 and 3 the right one.
        vertices[i] = {{}, inTexture[i], i < 2 ? left : right};
        for (int row = 0; row < 4; ++row) {
            const auto& r = at.rows[row];
            vertices[i].place[row] = r[0] * corners[i].x + r[1] * corners[i].y + r[2] * corners[i].z + r[3];
        }
    }
    add(look, vertices);
}

void QuadBatch::flush() {
    if (vertices_.empty()) return;
    glUseProgram(program_);
    glUniform1i(grey_, look_.grey);
    // This brings the index buffer with it, but not the array buffer, which glBufferData needs
    // bound as well.
    glBindVertexArray(vertexArray_);
    glBindBuffer(GL_ARRAY_BUFFER, buffer_);
    glBindTexture(GL_TEXTURE_2D, look_.texture);
    glBindSampler(0, look_.exact ? exactly_ : 0);
    if (use_ == Use::scene) {
        glEnable(GL_DEPTH_TEST);
        // Pieces are hidden by nearer things but leave no depth themselves, or a transparent one
        // would hide what is drawn behind it later.
        glDepthMask(GL_FALSE);
    } else {
        glDisable(GL_DEPTH_TEST);
    }
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    // Alpha has factors of its own, so that the picture's cover adds up: 0.5 over 0.5 gives 0.75.
    glBlendFuncSeparate(GL_SRC_ALPHA, look_.glows ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA, GL_ONE,
                        GL_ONE_MINUS_SRC_ALPHA);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices_.size() * sizeof(Vertex)),
                 vertices_.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(order_.size() * sizeof(uint32_t)),
                 order_.data(), GL_STREAM_DRAW);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(order_.size()), GL_UNSIGNED_INT, nullptr);
    // Clearing the depth obeys this mask too, so it may not stay off.
    glDepthMask(GL_TRUE);
    // A sampler that stayed bound would overrule the filters of whatever texture is next used on
    // this unit.
    glBindSampler(0, 0);
    vertices_.clear();
    order_.clear();
}

} // namespace game
