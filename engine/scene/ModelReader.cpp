/*
 * Decodes a binary glTF 2 file into a ModelContent. The constructor splits the file into its
 * description and its data; read then goes through materials, meshes, nodes, bones and clips in
 * that order, as later steps refer to the results of earlier ones. Space is mirrored along x on
 * the way, so positions, turns, matrices and clips must all change sign in the same manner.
 * Numbers in the file are checked before use, and what does not fit throws a FormatException. A
 * reader serves for one read, which moves its result out.
 */
#include "engine/scene/ModelReader.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <span>

#include "core/json/JsonSerialize.h"
#include "sync/BinaryReader.h"

namespace game {

// addNode calls itself for children, so this also bounds the stack that a file can use up.
constexpr int32_t maxDepth = 200;       // of objects below one another
// Many accessors may name the same bytes, so a small file could otherwise ask for huge lists. A
// file of 1000 bytes may have 8000 bytes decoded.
constexpr uint64_t timesOfEachByte = 8; // that a file may use its data

// Gives -1 only for a reference that is absent; a negative number in the file becomes 0.
static int32_t placeOf(const GltfDocument::Place& place) {
    return place.present() ? std::max(place.get(), 0) : -1;
}

// Looks up a place that comes from the file. An absent one arrives as -1 and throws too, so
// callers test for absence first where a reference may be left out.
template <class List>
static auto& partOf(List& list, int32_t place) {
    if (place < 0 || static_cast<std::size_t>(place) >= list.size()) {
        throw FormatException("it refers to something that it does not have");
    }
    return list[place];
}

// --- The file: a text that describes it, then the data ---

ModelReader::ModelReader(std::span<const uint8_t> file) : allowance_(file.size() * timesOfEachByte) {
    constexpr uint32_t gltf = 0x46546C67, json = 0x4E4F534A, data = 0x004E4942; // "glTF", "JSON", "BIN"
    BinaryReader reader(file);
    if (reader.Read<uint32_t>() != gltf || reader.Read<uint32_t>() != 2) {
        throw FormatException("it is no binary glTF 2 file");
    }
    reader.ReadBytes(4); // length
    const auto readChunk = [&](uint32_t kind) {
        // A chunk has its size first, then its kind, then its bytes.
        const uint32_t size = reader.Read<uint32_t>();
        if (reader.Read<uint32_t>() != kind) throw FormatException("its parts are unknown");
        return reader.ReadBytes(size);
    };
    const auto text = readChunk(json);
    const auto document =
        JsonSerialize::parseJson<Gltf>({reinterpret_cast<const char*>(text.data()), text.size()});
    if (!document) throw FormatException("it says nothing");
    document_ = std::move(*document);
    // The data is optional: without it viewOf fails as soon as something needs bytes. data_ only
    // looks into the file, whose bytes must therefore last until read is done.
    if (reader.remaining() > 0) data_ = readChunk(data);
}

ModelContent ModelReader::read() {
    for (const auto& each : document_.materials) addMaterial(each);
    for (const auto& each : document_.meshes) addPart(each);
    // From the number of a node in the file to its place in the model; -1 stays for nodes outside
    // the chosen scene.
    places_.assign(document_.nodes.size(), -1);
    if (!document_.scenes.empty()) {
        // If the file does not say which scene is meant, the first is taken. The others are left
        // out.
        for (const int32_t each : partOf(document_.scenes, std::max(placeOf(document_.scene), 0)).nodes) {
            addNode(each, -1, 0);
        }
    }
    // Waits until all nodes have their places, since a skin may name joints that come after the
    // node that wears it.
    for (std::size_t i = 0; i < places_.size(); ++i) {
        if (places_[i] >= 0) addBones(document_.nodes[i], model_.nodes[places_[i]]);
    }
    for (const auto& each : document_.animations) addClip(each);
    return std::move(model_);
}

// --- Numbers ---

void ModelReader::take(uint64_t bytes) {
    // Compared before the subtraction, as the unsigned rest would wrap round to a huge allowance.
    if (bytes > allowance_) throw FormatException("it uses the same data too often");
    allowance_ -= bytes;
}

// The bytes that a buffer view names.
std::span<const uint8_t> ModelReader::viewOf(int32_t place) const {
    const Gltf::BufferView& view = partOf(document_.bufferViews, place);
    const Gltf::Buffer& buffer = partOf(document_.buffers, placeOf(view.buffer));
    // Only the first buffer, and only without an address of its own, is the data chunk of this
    // file.
    if (view.buffer != 0 || buffer.uri.present()) throw FormatException("its data is in another file");
    // Subtracts instead of adding offset and length, whose sum could overflow. With 100 bytes,
    // offset 90 and length 20, only 10 are left and it throws.
    if (view.byteOffset > data_.size() || view.byteLength > data_.size() - view.byteOffset) {
        throw FormatException("its data is cut off");
    }
    return data_.subspan(view.byteOffset, view.byteLength);
}

namespace {

// How the numbers of an accessor are written.
template <class Number>
struct Writing {
    uint64_t width = 0;
    Number (*read)(const uint8_t* at, bool normalized) = nullptr;
};

// Copies the bytes because they may lie at an address that does not suit the type. Normalized
// integers become parts of their largest value: for uint8_t 51 gives 0.2 and 255 gives 1, for
// int8_t -128 would fall just below -1 and is held there.
template <class Written, class Number>
Number readNumber(const uint8_t* at, bool normalized) {
    Written value;
    std::memcpy(&value, at, sizeof value);
    if constexpr (std::is_same_v<Number, float> && std::is_integral_v<Written>) {
        if (normalized) {
            return std::max(
                static_cast<float>(value) / static_cast<float>(std::numeric_limits<Written>::max()), -1.0f);
        }
    }
    return static_cast<Number>(value);
}

// Picks the reader for a component type. Signed and floating types are open only to callers that
// want floats, so indices and bone numbers cannot be negative or broken.
template <class Number>
Writing<Number> writingOf(int32_t type) {
    const auto writtenAs = [](auto written) -> Writing<Number> {
        return {sizeof written, &readNumber<decltype(written), Number>};
    };
    if (type == 5121) return writtenAs(uint8_t{});
    if (type == 5123) return writtenAs(uint16_t{});
    if (type == 5125) return writtenAs(uint32_t{});
    if constexpr (std::is_same_v<Number, float>) {
        if (type == 5120) return writtenAs(int8_t{});
        if (type == 5122) return writtenAs(int16_t{});
        if (type == 5126) return writtenAs(float{});
    }
    throw FormatException("its data is of the wrong kind");
}

int32_t sizeOf(std::string_view type) {
    // Nothing that ends with the program: models are also read by threads that still work then.
    constexpr std::pair<std::string_view, int32_t> sizes[] = {
        {"SCALAR", 1}, {"VEC2", 2}, {"VEC3", 3}, {"VEC4", 4}, {"MAT4", 16}};
    for (const auto& [name, size] : sizes) {
        if (name == type) return size;
    }
    // No caller asks for elements of size 0, so an unknown type fails the comparison in numbers.
    return 0;
}

} // namespace

// Gives the elements of an accessor as one flat list, size numbers for each. All checks of range
// come before memory is reserved, so a false count cannot ask for more than the file backs.
template <class Number>
std::vector<Number> ModelReader::numbers(int32_t place, int32_t size) {
    const Gltf::Accessor& accessor = partOf(document_.accessors, place);
    if (!accessor.sparse.isNull()) throw FormatException("its data has gaps");
    if (sizeOf(accessor.type) != size) throw FormatException("its data is of the wrong kind");
    const Writing<Number> writing = writingOf<Number>(accessor.componentType);
    std::vector<Number> all;
    // Must come before the check below, where count - 1 would wrap round for 0.
    if (accessor.count == 0) return all;

    const auto bytes = viewOf(placeOf(accessor.bufferView));
    const uint64_t stride = partOf(document_.bufferViews, placeOf(accessor.bufferView)).byteStride;
    // A stride of 0 means that the elements lie close together: three floats then take steps of 12
    // bytes.
    const uint64_t element = writing.width * size, step = stride > 0 ? stride : element;
    // An offset beyond the end leaves no room instead of a wrapped, huge one.
    const uint64_t room = bytes.size() - std::min<uint64_t>(accessor.byteOffset, bytes.size());
    // The last element needs only its own bytes, not a whole step. Three elements of 12 bytes in
    // steps of 16 need 2 * 16 + 12 = 44; with 43 the division gives 1, less than 2, and it throws.
    // Dividing also avoids an overflow of count times step.
    if (step < element || room < element || (room - element) / step < accessor.count - 1) {
        throw FormatException("its data is cut off");
    }
    take(accessor.count * element);
    all.reserve(accessor.count * size);
    const uint8_t* at = &bytes[accessor.byteOffset];
    for (uint64_t i = 0; i < accessor.count; ++i, at += step) {
        for (int32_t part = 0; part < size; ++part) {
            all.push_back(writing.read(at + part * writing.width, accessor.normalized));
        }
    }
    if constexpr (std::is_same_v<Number, float>) {
        // Comparisons with NaN are false, so a time of that kind would slip through the test in
        // readTimes.
        if (!std::ranges::all_of(all, [](float each) { return std::isfinite(each); })) {
            throw FormatException("its data has numbers that are none");
        }
    }
    return all;
}

// --- What is seen ---

void ModelReader::addMaterial(const Gltf::Material& from) {
    MaterialContent& material = model_.materials.emplace_back();
    material.name = from.name;
    material.shader = Material::figureShader;
    const List<float>& color = from.pbrMetallicRoughness.baseColorFactor;
    // Without four factors no colour is set, and the material falls back on its shader.
    if (color.size() == 4) {
        material.values[Material::mainColor] = Color{color[0], color[1], color[2], color[3]};
    }
    const Gltf::Place& texture = from.pbrMetallicRoughness.baseColorTexture->index;
    if (texture.absent()) return;
    const Gltf::Image& image =
        partOf(document_.images, placeOf(partOf(document_.textures, placeOf(texture)).source));
    const int32_t view = placeOf(image.bufferView);
    // The picture lies inside the file and is known by the number of its buffer view.
    material.values[Material::mainTexture] = pictures_.load(std::to_string(view), [&] {
        const auto bytes = viewOf(view);
        take(bytes.size());
        return Picture::read(bytes);
    });
}

// Makes one part for each mesh, in the same order, so a node's mesh number serves as its part
// number. Vertices of all primitives go into one shape.
void ModelReader::addPart(const Gltf::Mesh& from) {
    ModelContent::Part& part = model_.parts.emplace_back();
    // Runs beside the parts: the skin that addBones has met for each, none so far.
    skins_.push_back(-1);
    Shape& shape = part.shape;
    shape.name = from.name;
    std::map<Attributes, Range> known; // several lists of triangles may share vertices
    for (const Gltf::Primitive& each : from.primitives) {
        // 4 stands for separate triangles, which is also what an absent mode means.
        if (each.mode.present() && each.mode != 4) continue; // points and lines
        auto found = known.find(each.attributes);
        if (found == known.end()) {
            const auto begin = static_cast<uint32_t>(shape.vertices.size());
            addVertices(each.attributes, shape);
            const auto count = static_cast<uint32_t>(shape.vertices.size()) - begin;
            found = known.emplace(each.attributes, Range{begin, count}).first;
        }
        std::vector<uint32_t> triangles = readTriangles(each, found->second);
        // Such a primitive gets neither a list of triangles nor a material, so those two stay
        // equally long. If there are several, the last one counts.
        if (each.extras["coarse"].text() == "true") {
            shape.coarse = std::move(triangles);
            continue;
        }
        shape.triangles.push_back(std::move(triangles));
        // Called only for its check, so that Model can use the number without one.
        if (each.material.present()) partOf(model_.materials, placeOf(each.material));
        part.materials.push_back(placeOf(each.material));
    }
    shape.updateBounds();
}

std::vector<uint32_t> ModelReader::readTriangles(const Gltf::Primitive& from, const Range& vertices) {
    std::vector<uint32_t> triangles;
    if (from.indices.present()) {
        triangles = numbers<uint32_t>(placeOf(from.indices), 1);
    } else {
        // Without indices the vertices are taken in order, three for each triangle. This list also
        // counts against the allowance.
        take(vertices.count * sizeof(uint32_t));
        for (uint32_t i = 0; i < vertices.count; ++i) triangles.push_back(i);
    }
    // Drops an unfinished triangle at the end: 8 corners become 6.
    triangles.resize(triangles.size() / 3 * 3);
    for (uint32_t& corner : triangles) {
        if (corner >= vertices.count) {
            throw FormatException("its triangles have corners that are not there");
        }
        // The file counts from the first vertex of the primitive, the shape from that of the whole
        // mesh. With begin 100 corner 5 becomes 105, so the check above must come before.
        corner += vertices.begin;
    }
    return triangles;
}

// Which bones move the vertices: four for each.
static void setBones(std::span<Shape::Weights> vertices, const std::vector<uint32_t>& bones) {
    for (std::size_t i = 0; i < bones.size(); ++i) {
        // Cutting off the upper bits would turn 65541 into the valid bone 5. Held at 65535 it
        // stays too large, and addBones can refuse it.
        vertices[i / 4].bones[i % 4] = static_cast<uint16_t>(std::min<uint32_t>(bones[i], UINT16_MAX));
    }
}

void ModelReader::addVertices(const Attributes& attributes, Shape& shape) {
    const std::size_t begin = shape.vertices.size();
    std::size_t count = 0;
    // Hides the function of the same name: here it gives the accessor of an attribute, -1 if there
    // is none.
    const auto placeOf = [&](const char* name) {
        const auto found = attributes.find(name);
        return found == attributes.end() ? -1 : found->second;
    };
    // Adds a value for each vertex, made of so many numbers. Where only others have one, it stays blank.
    const auto add = [&]<class T>(std::vector<T>& list, const char* name, int32_t size, const auto& make,
                                  const T& blank = {}) {
        const bool given = placeOf(name) >= 0;
        if (!given && list.empty()) return;
        // A list is either empty or as long as the vertices. If the first 4 vertices had no
        // colours and the next 3 do, 4 blanks are put in before them; the resize at the end does
        // the same for a primitive that lacks them later.
        list.resize(begin, blank);
        if (given) {
            const std::vector<float> all = numbers<float>(placeOf(name), size);
            if (all.size() != count * size) throw FormatException("its vertices lack numbers");
            for (std::size_t i = 0; i < all.size(); i += size) list.push_back(make(&all[i]));
        }
        list.resize(begin + count, blank);
    };
    const auto vector = [](const float* at) { return Vector3(-at[0], at[1], at[2]); };

    // Positions are required, as -1 makes numbers throw. They also set the count that every other
    // attribute must match.
    const std::vector<float> points = numbers<float>(placeOf("POSITION"), 3);
    count = points.size() / 3;
    for (std::size_t i = 0; i < points.size(); i += 3) shape.vertices.push_back(vector(&points[i]));
    add(shape.normals, "NORMAL", 3, vector);
    const int32_t paint = placeOf("COLOR_0"); // with or without transparency
    const bool opaque = paint >= 0 && partOf(document_.accessors, paint).type == "VEC3";
    const auto color = [&](const float* at) { return Color{at[0], at[1], at[2], opaque ? 1 : at[3]}; };
    add(shape.colors, "COLOR_0", opaque ? 3 : 4, color, Color{1, 1, 1, 1});
    // The file measures from the upper edge and Shape from the lower one, so 0.25 becomes 0.75.
    add(shape.textureCoordinates, "TEXCOORD_0", 2, [](const float* at) { return Vector2(at[0], 1 - at[1]); });
    add(shape.weights, "WEIGHTS_0", 4, [](const float* at) {
        Shape::Weights weights;
        std::copy_n(at, 4, weights.shares.begin());
        return weights;
    });
    // Bone numbers without weights have no effect and are not read. With weights they are
    // required.
    if (placeOf("WEIGHTS_0") < 0) return;
    const std::vector<uint32_t> bones = numbers<uint32_t>(placeOf("JOINTS_0"), 4);
    if (bones.size() != count * 4) throw FormatException("its vertices lack numbers");
    // Only the vertices just added, not those of earlier primitives.
    setBones(std::span(shape.weights).subspan(begin), bones);
}

// --- Objects ---

static Vector3 vectorOf(const List<float>& numbers, const Vector3& otherwise) {
    return numbers.size() == 3 ? Vector3(numbers[0], numbers[1], numbers[2]) : otherwise;
}

// Takes a matrix apart that only moves, turns and scales. It stands column by column.
static void placeBy(ModelContent::Node& node, const List<float>& m) {
    const Vector3 x(m[0], m[1], m[2]), y(m[4], m[5], m[6]), z(m[8], m[9], m[10]);
    node.position = {-m[12], m[13], m[14]};
    // The length of each column is the scale along that axis. Forward and up are enough for the
    // turn, with x mirrored as in the position.
    node.scale = {x.magnitude(), y.magnitude(), z.magnitude()};
    node.rotation = Quaternion::LookRotation({-z.x, z.y, z.z}, {-y.x, y.y, y.z});
}

// Adds a node and then everything below it, so a parent always gets its place before its children,
// as Model::make needs it.
void ModelReader::addNode(int32_t index, int32_t parent, int32_t depth) {
    const Gltf::Node& from = partOf(document_.nodes, index);
    // A node that already has a place was reached twice, by two parents or in a circle. The place
    // is entered before the children are visited, so a circle ends here.
    if (places_[index] >= 0 || depth > maxDepth) throw FormatException("its objects are not a tree");
    const auto place = static_cast<int32_t>(model_.nodes.size());
    places_[index] = place;
    ModelContent::Node& node = model_.nodes.emplace_back();
    // Clips find their bones by name, so nodes without one get a name made from their number.
    node.name = from.name.empty() ? "node" + std::to_string(index) : from.name.get();
    node.parent = parent;
    if (from.matrix.size() == 16) {
        placeBy(node, from.matrix);
    } else {
        const Vector3 position = vectorOf(from.translation, Vector3::zero);
        node.position = {-position.x, position.y, position.z};
        node.scale = vectorOf(from.scale, Vector3::one);
        const List<float>& turn = from.rotation;
        // Mirroring along x turns the sense of rotation about y and z but not about x, so just
        // those two parts change sign.
        if (turn.size() == 4) node.rotation = {turn[0], -turn[1], -turn[2], turn[3]};
    }
    node.part = placeOf(from.mesh);
    if (node.part >= 0) partOf(model_.parts, node.part);
    // The children may make the list of nodes grow and move, so the reference to this node must
    // not be used from here on.
    for (const int32_t child : from.children) addNode(child, place, depth + 1);
}

void ModelReader::addBones(const Gltf::Node& from, ModelContent::Node& node) {
    if (from.skin.absent() || node.part < 0) return;
    const Gltf::Skin& skin = partOf(document_.skins, placeOf(from.skin));
    // Many nodes may wear one large skin, and each keeps its own list of bones.
    take(skin.joints.size() * sizeof(int32_t));
    for (const int32_t joint : skin.joints) {
        const int32_t bone = partOf(places_, joint);
        if (bone < 0) throw FormatException("its bones are not in its scene");
        node.bones.push_back(bone);
    }
    // Another node has brought the same mesh with the same skin before, so its weights are checked
    // and its poses are set. Only the bones of the node itself were still needed.
    if (std::exchange(skins_[node.part], placeOf(from.skin)) == placeOf(from.skin)) return;

    Shape& shape = model_.parts[node.part].shape;
    if (!shape.bindPoses.empty()) throw FormatException("one of its meshes has two skins");
    for (const Shape::Weights& each : shape.weights) {
        // Checks all four numbers, even those with no share, so that none can point past the list
        // of bones.
        if (std::ranges::max(each.bones) >= node.bones.size()) {
            throw FormatException("its meshes have bones that are not there");
        }
    }
    // Without poses in the file these stay unit matrices.
    shape.bindPoses.resize(node.bones.size());
    if (skin.inverseBindMatrices.absent()) return;
    const std::vector<float> poses = numbers<float>(placeOf(skin.inverseBindMatrices), 16);
    if (poses.size() != node.bones.size() * 16) throw FormatException("its bones lack poses");
    for (std::size_t i = 0; i < poses.size(); ++i) { // column by column
        const std::size_t column = i / 4 % 4, row = i % 4;
        // The mirrored matrix differs in sign where exactly one of row and column is the first.
        // The shift along x, i = 12 with column 3 and row 0, is negated; i = 0 stays.
        const bool turnsRound = (column == 0) != (row == 0);
        shape.bindPoses[i / 16].rows[row][column] = turnsRound ? -poses[i] : poses[i];
    }
}

// --- Clips ---

void ModelReader::addClip(const Gltf::Animation& from) {
    ModelContent::Clip& clip = model_.clips.emplace_back();
    clip.name = from.name;
    Motion& motion = clip.motion;
    std::map<int32_t, uint32_t> times, bones; // where those of the file are in the motion
    for (const Gltf::Channel& channel : from.channels) {
        static const std::map<std::string, Motion::Property, std::less<>> properties{
            {"translation", Motion::Property::Position},
            {"rotation", Motion::Property::Rotation},
            {"scale", Motion::Property::Scale}};
        const auto property = properties.find(channel.target.path);
        // Channels for other properties or without a node are passed over, not refused.
        if (property == properties.end() || channel.target.node.absent()) continue;
        const int32_t node = partOf(places_, placeOf(channel.target.node));
        // The node belongs to another scene.
        if (node < 0) continue;

        const Gltf::Sampler& sampler = partOf(from.samplers, placeOf(channel.sampler));
        Motion::Track track;
        track.property = property->second;
        // Channels often share their times. Each accessor is read once, and its tracks point to
        // the same list by number; emplace gives back the earlier entry if there is one. Bones
        // work likewise below.
        const auto [time, isNewTime] =
            times.emplace(placeOf(sampler.input), static_cast<uint32_t>(motion.times.size()));
        if (isNewTime) motion.times.push_back(readTimes(time->first));
        track.times = time->second;
        const auto [bone, isNewBone] = bones.emplace(node, static_cast<uint32_t>(motion.bones.size()));
        if (isNewBone) motion.bones.push_back(model_.nodes[node].name);
        track.bone = bone->second;
        const std::vector<float>& keys = motion.times[track.times];
        readValues(sampler, keys.size(), track);
        // There is a last key, because readTimes refuses an empty list. The clip lasts as long as
        // its longest track.
        motion.length = std::max(motion.length, keys.back());
        motion.tracks.push_back(std::move(track));
    }
    readEvents(from.extras["events"], motion);
}

std::vector<float> ModelReader::readTimes(int32_t accessor) {
    std::vector<float> times = numbers<float>(accessor, 1);
    // Looks for a neighbour that is not larger, so equal times are refused too: 0, 0.5, 0.5
    // throws.
    if (times.empty() || times[0] < 0 ||
        std::ranges::adjacent_find(times, std::greater_equal()) != times.end()) {
        throw FormatException("the times of its clips do not rise");
    }
    return times;
}

void ModelReader::readValues(const Gltf::Sampler& sampler, std::size_t keys, Motion::Track& track) {
    using Line = Motion::Line;
    const bool turns = track.property == Motion::Property::Rotation;
    const std::size_t size = turns ? 4 : 3;
    if (sampler.interpolation == "STEP") track.line = Line::Steps;
    if (sampler.interpolation == "CUBICSPLINE") track.line = Line::Cubic;
    track.values = numbers<float>(placeOf(sampler.output), static_cast<int32_t>(size));
    // A cubic track has three values for each key: the slope coming in, the value and the slope
    // going out. A rotation with 2 keys then needs 2 * 4 * 3 = 24 numbers.
    if (track.values.size() != keys * size * (track.line == Line::Cubic ? 3 : 1)) {
        throw FormatException("its clips lack values");
    }
    // Sizes stay the same in a mirror.
    if (track.property == Motion::Property::Scale) return;
    // Mirrors as addNode does, or a moving object would jump away from its resting place. The
    // slopes of cubic tracks stand among the values and take the same signs.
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

void ModelReader::readEvents(const JsonValue& from, Motion& motion) {
    for (const JsonValue& each : from.elements()) {
        Motion::Event event{each["time"].as<float>(), each["name"].text(), {}};
        const JsonValue& argument = each["argument"];
        // The kind of the argument follows how it is written: 2 gives an integer, 2.5 a float. Any
        // other token, as when there is no argument, leaves it unset.
        if (argument.token() == JsonToken::Integer) event.argument = argument.as<int32_t>();
        if (argument.token() == JsonToken::Float) event.argument = argument.as<float>();
        if (argument.token() == JsonToken::Boolean) event.argument = argument.as<bool>();
        if (argument.token() == JsonToken::String) event.argument = argument.text();
        motion.events.push_back(std::move(event));
    }
    // Events may stand in any order in the file. Those of the same time keep theirs.
    std::ranges::stable_sort(motion.events, {}, &Motion::Event::time);
}

} // namespace game
