/*
 * Holds the JSON part of a glTF file as plain data. Parts refer to each other by index: a scene
 * lists nodes, a node names a mesh, its primitives name accessors, and these lead through a buffer
 * view to the bytes of a buffer. Materials reach their image through a texture in the same way.
 * The member names are the keys of the format, so renaming one changes what is read.
 */
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "core/json/JsonValue.h"

namespace game {

// What the text part of a glTF file says, under the names of that format.
struct GltfDocument {
    using Place = Maybe<int32_t>; // of another part, in the list of its kind

    struct Asset {
        std::string version = "2.0";
        JSON_MEMBERS(version)
    };
    struct Buffer {
        Text uri; // absent for the data in the file itself
        uint64_t byteLength = 0;
        JSON_MEMBERS(uri, byteLength)
    };
    // A stretch of one buffer. The offset counts from the start of that buffer.
    struct BufferView {
        Place buffer;
        uint64_t byteOffset = 0;
        uint64_t byteLength = 0;
        uint64_t byteStride = 0; // from element to element; 0 when they follow one another
        JSON_MEMBERS(buffer, byteOffset, byteLength, byteStride)
    };
    // Typed elements within a view, whose offset is added to that of the view. With a view at 100,
    // a stride of 24 and an offset of 12 here, element 2 starts at 100 + 12 + 2 * 24 = 160.
    struct Accessor {
        Place bufferView;
        uint64_t byteOffset = 0;
        int32_t componentType = 0;
        // Integers then stand for fractions: an unsigned byte of 255 means 1.
        bool normalized = false;
        uint64_t count = 0;
        std::string type;
        List<float> min;
        List<float> max;
        JsonValue sparse;
        JSON_MEMBERS(bufferView, byteOffset, componentType, normalized, count, type, min, max, sparse)
    };
    struct Primitive {
        // From the meaning of the data, such as POSITION, to the index of its accessor.
        std::map<std::string, int32_t> attributes;
        Place indices;
        Place material;
        Maybe<int32_t> mode; // absent for triangles
        JsonValue extras;    // "coarse" is true for what the mesh is far away
        JSON_MEMBERS(attributes, indices, material, mode, extras)
    };
    struct Mesh {
        Text name;
        std::vector<Primitive> primitives;
        JSON_MEMBERS(name, primitives)
    };
    struct Image {
        Place bufferView;
        JSON_MEMBERS(bufferView)
    };
    struct Texture {
        // An index into images, while TextureInfo points into textures: one step more on the way
        // from a material.
        Place source;
        JSON_MEMBERS(source)
    };
    struct TextureInfo {
        Place index;
        JSON_MEMBERS(index)
    };
    struct Surface {
        List<float> baseColorFactor;
        Maybe<TextureInfo> baseColorTexture;
        // Absent differs from 0 here: the format takes a missing factor as 1.
        Maybe<float> metallicFactor;
        JSON_MEMBERS(baseColorFactor, baseColorTexture, metallicFactor)
    };
    struct Material {
        Text name;
        Surface pbrMetallicRoughness;
        JSON_MEMBERS(name, pbrMetallicRoughness)
    };
    // Placed either by matrix, 16 numbers column by column, or by translation, rotation and scale.
    // The rotation is a quaternion with w last.
    struct Node {
        Text name;
        Place mesh;
        Place skin;
        // Indices into the document's nodes, as are the joints of a skin and the nodes of a scene.
        List<int32_t> children;
        List<float> translation;
        List<float> rotation;
        List<float> scale;
        List<float> matrix;
        JSON_MEMBERS(name, mesh, skin, children, translation, rotation, scale, matrix)
    };
    struct Skin {
        // An accessor with one matrix for each joint, in the order of joints.
        Place inverseBindMatrices;
        std::vector<int32_t> joints;
        JSON_MEMBERS(inverseBindMatrices, joints)
    };
    struct Target {
        Place node;
        std::string path;
        JSON_MEMBERS(node, path)
    };
    struct Channel {
        // Counts within the samplers of the same animation, not in a list of the document.
        Place sampler;
        Target target;
        JSON_MEMBERS(sampler, target)
    };
    // Input is the accessor of the key times, output that of the values at them. Without an
    // interpolation the format means linear.
    struct Sampler {
        Place input;
        Place output;
        Text interpolation;
        JSON_MEMBERS(input, output, interpolation)
    };
    struct Animation {
        Text name;
        std::vector<Channel> channels;
        std::vector<Sampler> samplers;
        JsonValue extras; // its "events" are what the clip calls by name
        JSON_MEMBERS(name, channels, samplers, extras)
    };
    struct Scene {
        List<int32_t> nodes;
        JSON_MEMBERS(nodes)
    };

    Asset asset;
    // Absent is not the same as 0, which is the first scene.
    Place scene;
    List<Scene> scenes;
    List<Buffer> buffers;
    List<BufferView> bufferViews;
    List<Accessor> accessors;
    List<Mesh> meshes;
    List<Image> images;
    List<Texture> textures;
    List<Material> materials;
    List<Node> nodes;
    List<Skin> skins;
    List<Animation> animations;
    JSON_MEMBERS(asset, scene, scenes, buffers, bufferViews, accessors, meshes, images, textures, materials,
                 nodes, skins, animations)
};

} // namespace game
