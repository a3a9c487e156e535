/*
 * Keeps a copy of each mesh on the graphics card and renews it when its version changes. of()
 * looks the mesh up by its address and calls send() if the copy is missing or old; send() packs
 * vertices into one buffer and the indices of all parts into another, and records the layout in a
 * vertex array. tidy() frees the copies whose mesh is gone, the destructor the rest.
 */
#include "engine/screen/Meshes.h"

#include <algorithm>

namespace game {

namespace {

struct Vertex {
    Vector3 place, normal;
    Vector2 inTexture;
    std::array<uint16_t, 4> bones;
    std::array<float, 4> shares;
    std::array<uint8_t, 4> color;
};

template <class T>
T at(const std::vector<T>& list, std::size_t i) {
    // Lists may be shorter than that of the vertices; what is absent counts as zero.
    return i < list.size() ? list[i] : T{};
}

std::array<uint8_t, 4> toBytes(const Color& color) {
    // Clamped first, because converting a float that does not fit into a byte is undefined. 0.5
    // gives 127.
    const auto byte = [](float part) { return static_cast<uint8_t>(std::clamp(part, 0.0f, 1.0f) * 255); };
    return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

std::vector<Vertex> verticesOf(const Mesh& mesh) {
    std::vector<Vertex> all;
    for (std::size_t i = 0; i < mesh.vertices.size(); ++i) {
        const Shape::Weights weights =
            i < mesh.weights.size() ? mesh.weights[i] : Shape::Weights{{}, {1}}; // all with the first bone
        all.push_back({mesh.vertices[i], at(mesh.normals, i), at(mesh.textureCoordinates, i), weights.bones,
                       weights.shares, toBytes(i < mesh.colors.size() ? mesh.colors[i] : Color{1, 1, 1, 1})});
    }
    return all;
}

GLint mostBonesOf(const std::vector<Vertex>& vertices) {
    GLint most = 1;
    for (const Vertex& each : vertices) {
        // Counts up to the last slot in use, not the number of used ones: shares of 0.5, 0, 0.5, 0
        // give 3.
        for (GLint bone = most; bone < 4; ++bone) {
            if (each.shares[bone] != 0) most = bone + 1;
        }
    }
    return most;
}

// --- For the graphics card. The numbers are the locations in the shaders ---

void describe(GLuint number, GLint size, std::size_t offset) {
    glEnableVertexAttribArray(number);
    glVertexAttribPointer(number, size, GL_FLOAT, GL_FALSE, sizeof(Vertex),
                          reinterpret_cast<const void*>(offset));
}
void describeVertex() {
    describe(0, 3, offsetof(Vertex, place));
    describe(1, 3, offsetof(Vertex, normal));
    describe(2, 2, offsetof(Vertex, inTexture));
    describe(4, 4, offsetof(Vertex, shares));
    glEnableVertexAttribArray(8);
    // Normalized: the shader reads 255 as 1.
    glVertexAttribPointer(8, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex),
                          reinterpret_cast<const void*>(offsetof(Vertex, color)));
    glEnableVertexAttribArray(3);
    glVertexAttribIPointer(3, 4, GL_UNSIGNED_SHORT, sizeof(Vertex),
                           reinterpret_cast<const void*>(offsetof(Vertex, bones)));
}

template <class T>
void fill(GLenum buffer, const std::vector<T>& content) {
    glBufferData(buffer, static_cast<GLsizeiptr>(content.size() * sizeof(T)), content.data(), GL_STATIC_DRAW);
}

} // namespace

Meshes::~Meshes() {
    for (const auto& [mesh, sent] : sent_) free(sent);
}

void Meshes::free(const Sent& sent) {
    glDeleteVertexArrays(1, &sent.vertexArray);
    glDeleteBuffers(1, &sent.vertices);
    glDeleteBuffers(1, &sent.order);
}

void Meshes::tidy() {
    std::erase_if(sent_, [](const auto& each) {
        const bool gone = !each.second.from;
        if (gone) free(each.second);
        return gone;
    });
}

const Meshes::Sent& Meshes::of(const Mesh& mesh) {
    Sent& sent = sent_[&mesh];
    // The address alone is not enough, as a new mesh may lie where an old one was; an empty `from`
    // has it sent again.
    if (!sent.from || sent.version != mesh.version) send(mesh, sent);
    return sent;
}

void Meshes::send(const Mesh& from, Sent& to) {
    std::vector<uint32_t> order;
    const auto add = [&](const std::vector<uint32_t>& part) {
        // In bytes, not indices: after a first part of 6 indices the next begins at 24.
        const std::size_t begin = order.size() * sizeof(uint32_t);
        order.insert(order.end(), part.begin(), part.end());
        return Part{begin, static_cast<GLsizei>(part.size())};
    };
    to.parts.clear();
    for (const auto& part : from.triangles) to.parts.push_back(add(part));
    to.coarse = add(from.coarse);
    const std::vector<Vertex> vertices = verticesOf(from);
    to.bones = mostBonesOf(vertices);
    to.from = &from;
    to.version = from.version;
    // A mesh that is sent again keeps its OpenGL names and gets new contents.
    if (to.vertexArray == 0) {
        glGenVertexArrays(1, &to.vertexArray);
        glGenBuffers(1, &to.vertices);
        glGenBuffers(1, &to.order);
    }
    // Bound first, because it records the index buffer and the layout set below. The layout in
    // turn refers to the vertex buffer bound at that moment.
    glBindVertexArray(to.vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, to.vertices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, to.order);
    fill(GL_ARRAY_BUFFER, vertices);
    fill(GL_ELEMENT_ARRAY_BUFFER, order);
    describeVertex();
}

} // namespace game
