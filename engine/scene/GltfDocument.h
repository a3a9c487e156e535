#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "core/json/JsonMembers.h"
#include "core/json/JsonValue.h"

namespace game {

// What the text part of a glTF file says, under the names of that format. A number for another part is its
// place in the list, -1 for none.
struct GltfDocument {
    struct Buffer {
        std::string uri;
        uint64_t byteLength = 0;
        JSON_MEMBERS(uri, byteLength)
    };
    struct BufferView {
        int32_t buffer = -1;
        uint64_t byteOffset = 0;
        uint64_t byteLength = 0;
        uint64_t byteStride = 0;
        JSON_MEMBERS(buffer, byteOffset, byteLength, byteStride)
    };
    struct Accessor {
        int32_t bufferView = -1;
        uint64_t byteOffset = 0;
        int32_t componentType = 0;
        bool normalized = false;
        uint64_t count = 0;
        std::string type;
        JsonValue sparse;
        JSON_MEMBERS(bufferView, byteOffset, componentType, normalized, count, type, sparse)
    };
    struct Primitive {
        std::map<std::string, int32_t> attributes;
        int32_t indices = -1;
        int32_t material = -1;
        int32_t mode = 4; // triangles
        JSON_MEMBERS(attributes, indices, material, mode)
    };
    struct Mesh {
        std::string name;
        std::vector<Primitive> primitives;
        JSON_MEMBERS(name, primitives)
    };
    struct Surface {
        std::vector<float> baseColorFactor;
        JSON_MEMBERS(baseColorFactor)
    };
    struct Material {
        std::string name;
        Surface pbrMetallicRoughness;
        JSON_MEMBERS(name, pbrMetallicRoughness)
    };
    struct Node {
        std::string name;
        int32_t mesh = -1;
        int32_t skin = -1;
        std::vector<int32_t> children;
        std::vector<float> translation;
        std::vector<float> rotation;
        std::vector<float> scale;
        std::vector<float> matrix;
        JSON_MEMBERS(name, mesh, skin, children, translation, rotation, scale, matrix)
    };
    struct Skin {
        int32_t inverseBindMatrices = -1;
        std::vector<int32_t> joints;
        JSON_MEMBERS(inverseBindMatrices, joints)
    };
    struct Target {
        int32_t node = -1;
        std::string path;
        JSON_MEMBERS(node, path)
    };
    struct Channel {
        int32_t sampler = -1;
        Target target;
        JSON_MEMBERS(sampler, target)
    };
    struct Sampler {
        int32_t input = -1;
        int32_t output = -1;
        std::string interpolation;
        JSON_MEMBERS(input, output, interpolation)
    };
    struct Animation {
        std::string name;
        std::vector<Channel> channels;
        std::vector<Sampler> samplers;
        JsonValue extras; // may hold "events": what the clip calls by name
        JSON_MEMBERS(name, channels, samplers, extras)
    };
    struct Scene {
        std::vector<int32_t> nodes;
        JSON_MEMBERS(nodes)
    };

    int32_t scene = 0;
    std::vector<Scene> scenes;
    std::vector<Buffer> buffers;
    std::vector<BufferView> bufferViews;
    std::vector<Accessor> accessors;
    std::vector<Mesh> meshes;
    std::vector<Material> materials;
    std::vector<Node> nodes;
    std::vector<Skin> skins;
    std::vector<Animation> animations;
    JSON_MEMBERS(scene, scenes, buffers, bufferViews, accessors, meshes, materials, nodes, skins, animations)
};

} // namespace game
