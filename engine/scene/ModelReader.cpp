#include "engine/scene/ModelReader.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "core/json/JsonSerialize.h"
#include "sync/BinaryReader.h"

namespace game {

constexpr int32_t maxDepth = 200;       // of objects below one another
constexpr uint64_t timesOfEachByte = 8; // that a file may use its data

template <class List>
static auto& partOf(List& list, int64_t index) {
    if (index < 0 || index >= static_cast<int64_t>(list.size())) {
        throw FormatException("it refers to something that it does not have");
    }
    return list[index];
}

// --- The file: a text that describes it, then the data ---

ModelReader::ModelReader(const std::string& name, std::span<const uint8_t> bytes)
    : allowance_(bytes.size() * timesOfEachByte), model_(std::make_unique<Model>(name)) {
    constexpr uint32_t gltf = 0x46546C67, json = 0x4E4F534A, data = 0x004E4942; // "glTF", "JSON", "BIN"
    BinaryReader reader(bytes);
    if (reader.Read<uint32_t>() != gltf || reader.Read<uint32_t>() != 2) {
        throw FormatException("it is no binary glTF 2 file");
    }
    reader.ReadBytes(4); // length
    const auto readChunk = [&](uint32_t kind) {
        const uint32_t size = reader.Read<uint32_t>();
        if (reader.Read<uint32_t>() != kind) throw FormatException("its parts are unknown");
        return reader.ReadBytes(size);
    };
    const auto text = readChunk(json);
    const auto document =
        JsonSerialize::parseJson<Gltf>({reinterpret_cast<const char*>(text.data()), text.size()});
    if (!document) throw FormatException("it says nothing");
    document_ = std::move(*document);
    if (reader.remaining() > 0) data_ = readChunk(data);
}

std::unique_ptr<Model> ModelReader::read() {
    for (const auto& each : document_.materials) addMaterial(each);
    for (const auto& each : document_.meshes) addPart(each);
    places_.assign(document_.nodes.size(), -1);
    if (!document_.scenes.empty()) {
        for (const int32_t each : partOf(document_.scenes, document_.scene).nodes) addNode(each, -1, 0);
    }
    for (std::size_t i = 0; i < places_.size(); ++i) {
        if (places_[i] >= 0) addBones(document_.nodes[i], model_->nodes[places_[i]]);
    }
    for (const auto& each : document_.animations) addClip(each);
    return std::move(model_);
}

// --- Numbers ---

void ModelReader::take(uint64_t bytes) {
    if (bytes > allowance_) throw FormatException("it uses the same data too often");
    allowance_ -= bytes;
}

template <class Written, class Number>
static Number readNumber(const uint8_t* at, bool normalized) {
    Written value;
    std::memcpy(&value, at, sizeof value);
    if constexpr (std::is_same_v<Number, float> && std::is_integral_v<Written>) {
        if (normalized)
            return std::max(static_cast<float>(value) / std::numeric_limits<Written>::max(), -1.0f);
    }
    return static_cast<Number>(value);
}

template <class Number>
std::vector<Number> ModelReader::numbers(int32_t index, int32_t size) {
    const Gltf::Accessor& accessor = partOf(document_.accessors, index);
    const Gltf::BufferView& view = partOf(document_.bufferViews, accessor.bufferView);
    const Gltf::Buffer& buffer = partOf(document_.buffers, view.buffer);
    if (view.buffer != 0 || !buffer.uri.empty()) throw FormatException("its data is in another file");
    if (!accessor.sparse.isNull()) throw FormatException("its data has gaps");

    static const std::map<std::string, int32_t, std::less<>> sizes{
        {"SCALAR", 1}, {"VEC2", 2}, {"VEC3", 3}, {"VEC4", 4}, {"MAT4", 16}};
    const auto known = sizes.find(accessor.type);
    if (known == sizes.end() || known->second != size) throw FormatException("its data is of the wrong kind");

    constexpr bool isWhole = std::is_integral_v<Number>;
    Number (*read)(const uint8_t* at, bool normalized) = nullptr;
    uint64_t width = 0;
    switch (accessor.componentType) {
        case 5120:
            width = 1, read = isWhole ? nullptr : readNumber<int8_t, Number>;
            break;
        case 5121:
            width = 1, read = readNumber<uint8_t, Number>;
            break;
        case 5122:
            width = 2, read = isWhole ? nullptr : readNumber<int16_t, Number>;
            break;
        case 5123:
            width = 2, read = readNumber<uint16_t, Number>;
            break;
        case 5125:
            width = 4, read = readNumber<uint32_t, Number>;
            break;
        case 5126:
            width = 4, read = isWhole ? nullptr : readNumber<float, Number>;
            break;
    }
    if (!read) throw FormatException("its data is of the wrong kind");

    std::vector<Number> all;
    if (accessor.count == 0) return all;
    const uint64_t element = width * size, step = view.byteStride ? view.byteStride : element;
    const auto past = [](uint64_t offset, uint64_t whole) { return whole - std::min(offset, whole); };
    const uint64_t room =
        past(accessor.byteOffset, std::min(view.byteLength, past(view.byteOffset, data_.size())));
    if (step < element || room < element || (room - element) / step < accessor.count - 1) {
        throw FormatException("its data is cut off");
    }
    take(accessor.count * element);
    all.reserve(accessor.count * size);
    const uint8_t* at = data_.data() + view.byteOffset + accessor.byteOffset;
    for (uint64_t i = 0; i < accessor.count; ++i, at += step) {
        for (int32_t part = 0; part < size; ++part)
            all.push_back(read(at + part * width, accessor.normalized));
    }
    if constexpr (!isWhole) {
        if (!std::ranges::all_of(all, [](float each) { return std::isfinite(each); })) {
            throw FormatException("its data has numbers that are none");
        }
    }
    return all;
}

std::vector<Vector3> ModelReader::vectors(int32_t accessor) {
    const std::vector<float> all = numbers<float>(accessor, 3);
    std::vector<Vector3> vectors;
    vectors.reserve(all.size() / 3);
    for (std::size_t i = 0; i < all.size(); i += 3) vectors.push_back({-all[i], all[i + 1], all[i + 2]});
    return vectors;
}

// --- What is seen ---

void ModelReader::addMaterial(const Gltf::Material& from) {
    auto& material = *model_->materials.emplace_back(std::make_unique<Material>(from.name));
    const std::vector<float>& color = from.pbrMetallicRoughness.baseColorFactor;
    if (color.size() == 4) material.set(Material::mainColor, Color{color[0], color[1], color[2], color[3]});
}

void ModelReader::addPart(const Gltf::Mesh& from) {
    Model::Part& part = model_->parts.emplace_back();
    skins_.push_back(-1);
    part.mesh = std::make_unique<Mesh>();
    Mesh& mesh = *part.mesh;
    mesh.name = from.name;
    struct Range {
        uint32_t begin, count;
    };
    std::map<Attributes, Range> known; // several lists of triangles may share vertices
    for (const Gltf::Primitive& each : from.primitives) {
        if (each.mode != 4) continue; // points and lines
        auto found = known.find(each.attributes);
        if (found == known.end()) {
            const auto begin = static_cast<uint32_t>(mesh.vertices.size());
            addVertices(each.attributes, mesh);
            const auto count = static_cast<uint32_t>(mesh.vertices.size()) - begin;
            found = known.emplace(each.attributes, Range{begin, count}).first;
        }
        const auto [begin, count] = found->second;
        std::vector<uint32_t>& triangles = mesh.triangles.emplace_back();
        if (each.indices >= 0) {
            triangles = numbers<uint32_t>(each.indices, 1);
        } else {
            take(count * sizeof(uint32_t));
            for (uint32_t i = 0; i < count; ++i) triangles.push_back(i);
        }
        triangles.resize(triangles.size() / 3 * 3);
        for (uint32_t& corner : triangles) {
            if (corner >= count) throw FormatException("its triangles have corners that are not there");
            corner += begin;
        }
        if (each.material >= 0) partOf(model_->materials, each.material);
        part.materials.push_back(std::max(each.material, -1));
    }
    mesh.updateBounds();
}

void ModelReader::addVertices(const Attributes& attributes, Mesh& mesh) {
    const auto attribute = [&](const char* name) {
        const auto found = attributes.find(name);
        return found == attributes.end() ? -1 : found->second;
    };
    const std::vector<Vector3> points = vectors(attribute("POSITION"));
    const std::size_t begin = mesh.vertices.size(), count = points.size();
    mesh.vertices.insert(mesh.vertices.end(), points.begin(), points.end());

    // Adds a value for each vertex, made of so many numbers. Where others have none, the list is filled up.
    const auto add = [&](auto& list, const auto& numbers, std::size_t size, const auto& make) {
        if (!numbers.empty() && numbers.size() != count * size)
            throw FormatException("its vertices lack numbers");
        if (numbers.empty() && list.empty()) return;
        list.resize(begin);
        for (std::size_t i = 0; i < numbers.size(); i += size) list.push_back(make(&numbers[i]));
        list.resize(begin + count);
    };
    const auto read = [&](const char* name, int32_t size) {
        return attribute(name) < 0 ? std::vector<float>() : numbers<float>(attribute(name), size);
    };
    add(mesh.normals, read("NORMAL", 3), 3, [](const float* at) { return Vector3(-at[0], at[1], at[2]); });
    add(mesh.textureCoordinates, read("TEXCOORD_0", 2), 2,
        [](const float* at) { return Vector2(at[0], 1 - at[1]); });
    if (attribute("JOINTS_0") < 0) return;
    const std::vector<uint32_t> bones = numbers<uint32_t>(attribute("JOINTS_0"), 4);
    if (bones.size() != count * 4) throw FormatException("its vertices lack numbers");
    const uint32_t* bone = bones.data();
    add(mesh.weights, read("WEIGHTS_0", 4), 4, [&](const float* at) {
        Mesh::Weights weights;
        for (int i = 0; i < 4; ++i, ++bone) {
            weights.bones[i] = static_cast<uint16_t>(std::min<uint32_t>(*bone, UINT16_MAX));
            weights.shares[i] = at[i];
        }
        return weights;
    });
}

// --- Objects ---

static Vector3 vectorOf(const std::vector<float>& numbers, const Vector3& otherwise) {
    return numbers.size() == 3 ? Vector3(numbers[0], numbers[1], numbers[2]) : otherwise;
}

// Takes a matrix apart that only moves, turns and scales. It stands column by column.
static void placeBy(Model::Node& node, const std::vector<float>& m) {
    const Vector3 x(m[0], m[1], m[2]), y(m[4], m[5], m[6]), z(m[8], m[9], m[10]);
    node.position = {-m[12], m[13], m[14]};
    node.scale = {x.magnitude(), y.magnitude(), z.magnitude()};
    node.rotation = Quaternion::LookRotation({-z.x, z.y, z.z}, {-y.x, y.y, y.z});
}

void ModelReader::addNode(int32_t index, int32_t parent, int32_t depth) {
    const Gltf::Node& from = partOf(document_.nodes, index);
    if (places_[index] >= 0 || depth > maxDepth) throw FormatException("its objects are not a tree");
    const auto place = static_cast<int32_t>(model_->nodes.size());
    places_[index] = place;
    Model::Node& node = model_->nodes.emplace_back();
    node.name = from.name.empty() ? "node" + std::to_string(index) : from.name;
    node.parent = parent;
    if (from.matrix.size() == 16) {
        placeBy(node, from.matrix);
    } else {
        const Vector3 position = vectorOf(from.translation, Vector3::zero);
        node.position = {-position.x, position.y, position.z};
        node.scale = vectorOf(from.scale, Vector3::one);
        const std::vector<float>& turn = from.rotation;
        if (turn.size() == 4) node.rotation = {turn[0], -turn[1], -turn[2], turn[3]};
    }
    if (from.mesh >= 0) partOf(model_->parts, from.mesh);
    node.mesh = std::max(from.mesh, -1);
    for (const int32_t child : from.children) addNode(child, place, depth + 1);
}

void ModelReader::addBones(const Gltf::Node& from, Model::Node& node) {
    if (from.skin < 0 || node.mesh < 0) return;
    const Gltf::Skin& skin = partOf(document_.skins, from.skin);
    take(skin.joints.size() * sizeof(int32_t));
    for (const int32_t joint : skin.joints) {
        const int32_t bone = partOf(places_, joint);
        if (bone < 0) throw FormatException("its bones are not in its scene");
        node.bones.push_back(bone);
    }
    if (std::exchange(skins_[node.mesh], from.skin) == from.skin) return;

    Mesh& mesh = *model_->parts[node.mesh].mesh;
    if (!mesh.bindPoses.empty()) throw FormatException("one of its meshes has two skins");
    for (const Mesh::Weights& each : mesh.weights) {
        if (std::ranges::max(each.bones) >= node.bones.size()) {
            throw FormatException("its meshes have bones that are not there");
        }
    }
    mesh.bindPoses.resize(node.bones.size());
    if (skin.inverseBindMatrices < 0) return;
    const std::vector<float> poses = numbers<float>(skin.inverseBindMatrices, 16);
    if (poses.size() != node.bones.size() * 16) throw FormatException("its bones lack poses");
    for (std::size_t i = 0; i < poses.size(); ++i) { // column by column
        const std::size_t column = i / 4 % 4, row = i % 4;
        const bool turnsRound = (column == 0) != (row == 0);
        mesh.bindPoses[i / 16].rows[row][column] = turnsRound ? -poses[i] : poses[i];
    }
}

// --- Clips ---

void ModelReader::addClip(const Gltf::Animation& from) {
    AnimationClip& clip = *model_->clips.emplace_back(std::make_unique<AnimationClip>());
    clip.name = from.name;
    std::map<int32_t, uint32_t> times, bones; // where those of the file are in the clip
    for (const Gltf::Channel& channel : from.channels) {
        using Property = AnimationClip::Property;
        static const std::map<std::string, Property, std::less<>> properties{
            {"translation", Property::Position},
            {"rotation", Property::Rotation},
            {"scale", Property::Scale}};
        const auto property = properties.find(channel.target.path);
        if (property == properties.end() || channel.target.node < 0) continue;
        const int32_t node = partOf(places_, channel.target.node);
        if (node < 0) continue;

        const Gltf::Sampler& sampler = partOf(from.samplers, channel.sampler);
        AnimationClip::Track track;
        track.property = property->second;
        const auto [time, isNewTime] = times.emplace(sampler.input, static_cast<uint32_t>(clip.times.size()));
        if (isNewTime) clip.times.push_back(readTimes(sampler.input));
        track.times = time->second;
        const auto [bone, isNewBone] = bones.emplace(node, static_cast<uint32_t>(clip.bones.size()));
        if (isNewBone) clip.bones.push_back(model_->nodes[node].name);
        track.bone = bone->second;
        readValues(sampler, clip.times[track.times].size(), track);
        clip.length = std::max(clip.length, clip.times[track.times].back());
        clip.tracks.push_back(std::move(track));
    }
    readEvents(from.extras["events"], clip);
}

std::vector<float> ModelReader::readTimes(int32_t accessor) {
    std::vector<float> times = numbers<float>(accessor, 1);
    if (times.empty() || times[0] < 0 ||
        std::ranges::adjacent_find(times, std::greater_equal()) != times.end()) {
        throw FormatException("the times of its clips do not rise");
    }
    return times;
}

void ModelReader::readValues(const Gltf::Sampler& sampler, std::size_t keys, AnimationClip::Track& track) {
    using Line = AnimationClip::Line;
    const bool turns = track.property == AnimationClip::Property::Rotation;
    const std::size_t size = turns ? 4 : 3;
    if (sampler.interpolation == "STEP") track.line = Line::Steps;
    if (sampler.interpolation == "CUBICSPLINE") track.line = Line::Cubic;
    track.values = numbers<float>(sampler.output, static_cast<int32_t>(size));
    if (track.values.size() != keys * size * (track.line == Line::Cubic ? 3 : 1)) {
        throw FormatException("its clips lack values");
    }
    if (track.property == AnimationClip::Property::Scale) return;
    for (std::size_t i = 0; i < track.values.size(); i += size) {
        float* value = &track.values[i];
        if (turns) {
            value[1] = -value[1];
            value[2] = -value[2];
        } else {
            value[0] = -value[0];
        }
    }
}

void ModelReader::readEvents(const JsonValue& from, AnimationClip& clip) {
    for (const JsonValue& each : from.elements()) {
        AnimationClip::Event event{each["time"].as<float>(), each["name"].text(), {}};
        const JsonValue& argument = each["argument"];
        if (argument.token() == JsonToken::Integer) event.argument = argument.as<int32_t>();
        if (argument.token() == JsonToken::Float) event.argument = argument.as<float>();
        if (argument.token() == JsonToken::Boolean) event.argument = argument.as<bool>();
        if (argument.token() == JsonToken::String) event.argument = argument.text();
        clip.events.push_back(std::move(event));
    }
    std::ranges::stable_sort(clip.events, {}, &AnimationClip::Event::time);
}

} // namespace game
