#pragma once

#include <map>
#include <span>
#include <string>
#include <vector>

#include "engine/scene/GltfDocument.h"
#include "engine/scene/Model.h"

namespace game {

// Reads one binary glTF file. Whatever is wrong with it throws; memory is bounded by its size.
//
// glTF looks from the other side: its x grows to the left, its pictures from top to bottom. Each value is
// turned round as it is read.
class ModelReader {
public:
    explicit ModelReader(std::span<const uint8_t> file);
    ModelContent read();

private:
    using Gltf = GltfDocument;
    using Attributes = std::map<std::string, int32_t>;
    struct Range { // of vertices
        uint32_t begin, count;
    };

    void take(uint64_t bytes);
    std::span<const uint8_t> viewOf(int32_t place) const; // a buffer view
    // The elements of an accessor, each of so many numbers.
    template <class Number>
    std::vector<Number> numbers(int32_t accessor, int32_t size);

    void addMaterial(const Gltf::Material& from);
    void addPart(const Gltf::Mesh& from);
    void addVertices(const Attributes& attributes, Shape& shape);
    std::vector<uint32_t> readTriangles(const Gltf::Primitive& from, const Range& vertices);
    void addNode(int32_t index, int32_t parent, int32_t depth);
    void addBones(const Gltf::Node& from, ModelContent::Node& node);
    void addClip(const Gltf::Animation& from);
    std::vector<float> readTimes(int32_t accessor);
    void readValues(const Gltf::Sampler& sampler, std::size_t keys, Motion::Track& track);
    void readEvents(const JsonValue& from, Motion& motion);

    Gltf document_;
    std::span<const uint8_t> data_;
    uint64_t allowance_; // bytes that may still be taken from it: a file may refer to the same ones again
    FilePictures pictures_;
    ModelContent model_;
    std::vector<int32_t> places_; // of the file's nodes among those of the model; -1 for none
    std::vector<int32_t> skins_;  // of the parts; -1 for none
};

} // namespace game
