/*
 * Turns a model into the bytes of a binary glTF file. The writer goes through the materials,
 * parts, nodes and clips in that order, describing them in a document while their numbers gather
 * in one block of data. Because the lists keep the model's order, its indexes of materials, parts
 * and nodes hold in the file unchanged. On the way x is mirrored, which touches positions,
 * rotations, bind poses and tracks alike and must stay the same in each. At the end the document
 * becomes text and is joined with the data.
 */
#include "tools/SampleAssets/ModelWriter.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <span>

#include "core/json/JsonSerialize.h"
#include "engine/scene/GltfDocument.h"
#include "sync/BinaryWriter.h"

namespace game {

namespace {

// glTF looks from the other side: x grows to the left there, and pictures from top to bottom.
class ModelWriter {
public:
    explicit ModelWriter(const ModelContent& model) : model_(model) {}

    // Meant to be called once for a writer, since the document and the data keep growing.
    std::vector<uint8_t> write() {
        document_.scene = 0;
        Gltf::Scene& scene = document_.scenes.edit().emplace_back();
        for (const auto& each : model_.materials) addMaterial(each);
        for (const auto& each : model_.parts) addMesh(each);
        // A parent must stand before its children in the model, because addNode enters a child in
        // the parent's node, which has to exist by then.
        for (std::size_t i = 0; i < model_.nodes.size(); ++i) {
            addNode(model_.nodes[i], scene, static_cast<int32_t>(i));
        }
        for (const auto& each : model_.clips) addAnimation(each.name, each.motion);
        return finish();
    }

private:
    using Gltf = GltfDocument;
    // The index of the element added last, which is how glTF's lists refer to one another.
    template <class T>
    static int32_t lastOf(const List<T>& list) {
        return static_cast<int32_t>(list.size()) - 1;
    }

    // Each call makes an accessor with a view of its own.
    template <class T>
    int32_t add(std::span<const T> numbers, int32_t size, const char* type) {
        while (data_.size() % 4 != 0) data_.push_back(0);
        // The offset is taken after the filling above, so each view begins at a multiple of 4.
        // That suits the component sizes used here, 1, 2 and 4 bytes.
        Gltf::BufferView& view = document_.bufferViews.edit().emplace_back();
        view.buffer = 0;
        view.byteOffset = data_.size();
        view.byteLength = numbers.size_bytes();
        // The numbers are copied as they lie in memory, so the machine must be little-endian, as
        // glTF is.
        const auto* bytes = reinterpret_cast<const uint8_t*>(numbers.data());
        data_.insert(data_.end(), bytes, bytes + numbers.size_bytes());

        Gltf::Accessor& accessor = document_.accessors.edit().emplace_back();
        accessor.bufferView = lastOf(document_.bufferViews);
        // uint8_t takes 5121, uint16_t 5123 and uint32_t 5125. A float is as large as a uint32_t,
        // so the size can't tell them apart and the type is asked for first.
        constexpr int32_t types[] = {0, 5121, 5123, 0, 5125}; // by the numbers' size
        accessor.componentType = std::is_same_v<T, float> ? 5126 : types[sizeof(T)];
        // Counts whole elements: 12 floats of size 3 are 4 vectors. The numbers must therefore be
        // a multiple of the size.
        accessor.count = numbers.size() / size;
        accessor.type = type;
        return lastOf(document_.accessors);
    }
    int32_t add(const std::vector<Vector3>& vectors) {
        std::vector<float> numbers;
        // Serves positions and normals, which are mirrored in the same way.
        for (const Vector3& each : vectors) numbers.insert(numbers.end(), {-each.x, each.y, each.z});
        return add<float>(numbers, 3, "VEC3");
    }

    void addMaterial(const MaterialContent& from) {
        Gltf::Material& material = document_.materials.edit().emplace_back();
        material.name = from.name;
        // A material without a main colour, or with another kind of value there, ends the writing
        // with an exception.
        const Color color = std::get<Color>(from.values.at(Material::mainColor));
        material.pbrMetallicRoughness.baseColorFactor = {color.r, color.g, color.b, color.a};
        // Must be written, because glTF takes a missing factor as 1, fully metallic.
        material.pbrMetallicRoughness.metallicFactor = 0.0f;
    }

    void addMesh(const ModelContent::Part& from) {
        const Shape& shape = from.shape;
        std::map<std::string, int32_t> attributes{{"POSITION", add(shape.vertices)}};
        // The positions have just been added, so theirs is still the last accessor. glTF requires
        // limits for positions, and the shape's bounds must be up to date for them.
        Gltf::Accessor& points = document_.accessors.edit().back();
        const Vector3 least = shape.bounds.min(), most = shape.bounds.max();
        // Mirroring swaps the ends of x: a range from -0.2 to 0.5 becomes -0.5 to 0.2.
        points.min = {-most.x, least.y, least.z};
        points.max = {-least.x, most.y, most.z};
        if (!shape.normals.empty()) attributes["NORMAL"] = add(shape.normals);
        if (!shape.colors.empty()) {
            std::vector<uint8_t> bytes;
            for (const Color& each : shape.colors) {
                for (const float part : {each.r, each.g, each.b, each.a})
                    bytes.push_back(static_cast<uint8_t>(std::lround(part * 255)));
            }
            attributes["COLOR_0"] = add<uint8_t>(bytes, 4, "VEC4");
            // Tells readers to take 255 as 1 again; otherwise the bytes would count as whole
            // numbers.
            document_.accessors.edit().back().normalized = true;
        }
        if (!shape.textureCoordinates.empty()) {
            std::vector<float> numbers;
            for (const Vector2& each : shape.textureCoordinates) {
                numbers.insert(numbers.end(), {each.x, 1 - each.y});
            }
            attributes["TEXCOORD_0"] = add<float>(numbers, 2, "VEC2");
        }
        if (!shape.weights.empty()) {
            std::vector<uint16_t> bones;
            std::vector<float> shares;
            for (const Shape::Weights& each : shape.weights) {
                bones.insert(bones.end(), each.bones.begin(), each.bones.end());
                shares.insert(shares.end(), each.shares.begin(), each.shares.end());
            }
            // Four bones and four shares belong to each vertex, unused ones included, and both
            // lists keep the order of the vertices.
            attributes["JOINTS_0"] = add<uint16_t>(bones, 4, "VEC4");
            attributes["WEIGHTS_0"] = add<float>(shares, 4, "VEC4");
        }
        Gltf::Mesh& mesh = document_.meshes.edit().emplace_back();
        mesh.name = shape.name;
        // Each list of triangles becomes a primitive with the material at the same index, so a
        // part needs as many materials as lists. The vertices are written once, and the primitives
        // share their accessors.
        for (std::size_t i = 0; i < shape.triangles.size(); ++i) {
            Gltf::Primitive& primitive = mesh.primitives.emplace_back();
            primitive.attributes = attributes;
            primitive.indices = add<uint32_t>(shape.triangles[i], 1, "SCALAR");
            // A negative index leaves the primitive without a material.
            if (from.materials[i] >= 0) primitive.material = from.materials[i];
        }
        // The coarse triangles use the same vertices and join the mesh as one more primitive. The
        // mark in its extras tells it from the others, as it has no material of its own.
        if (shape.coarse.empty()) return;
        Gltf::Primitive& primitive = mesh.primitives.emplace_back();
        primitive.attributes = attributes;
        primitive.indices = add<uint32_t>(shape.coarse, 1, "SCALAR");
        primitive.extras = *JsonSerialize::parseJson<JsonValue>(R"({"coarse":true})");
    }

    void addNode(const ModelContent::Node& from, Gltf::Scene& scene, int32_t place) {
        Gltf::Node& node = document_.nodes.edit().emplace_back();
        node.name = from.name;
        const Vector3& at = from.position;
        const Quaternion& turn = from.rotation;
        node.translation = {-at.x, at.y, at.z};
        // Mirroring x keeps the turn about x and reverses those about y and z. A rotation or scale
        // that changes nothing is left out, since glTF assumes the same values.
        if (!(turn == Quaternion::identity)) node.rotation = {turn.x, -turn.y, -turn.z, turn.w};
        if (!(from.scale == Vector3::one)) node.scale = {from.scale.x, from.scale.y, from.scale.z};
        // A node without a parent is listed in the scene itself, any other among its parent's
        // children.
        auto& siblings = from.parent < 0 ? scene.nodes : document_.nodes.edit()[from.parent].children;
        siblings.edit().push_back(place);
        // Bones usually end here: they have a place but no mesh.
        if (from.part < 0) return;
        node.mesh = from.part;
        if (from.bones.empty()) return;

        std::vector<float> poses; // column by column
        for (const Matrix4& pose : model_.parts[from.part].shape.bindPoses) {
            for (int column = 0; column < 4; ++column) {
                for (int row = 0; row < 4; ++row) {
                    const float number = pose.rows[row][column];
                    // Mirrors the matrix from both sides, which reverses the numbers that lie in
                    // the first row or the first column but not in both. A shift of -0.1 in x
                    // becomes 0.1, while the shifts in y and z stay.
                    poses.push_back((column == 0) != (row == 0) ? -number : number);
                }
            }
        }
        Gltf::Skin& skin = document_.skins.edit().emplace_back();
        // The joints must be in the order of the bind poses, and the bone numbers in the vertices
        // count along this list.
        skin.joints = from.bones;
        skin.inverseBindMatrices = add<float>(poses, 16, "MAT4");
        node.skin = lastOf(document_.skins);
    }

    // Clips know bones by name, glTF by index. The first node of that name is taken, so names must
    // not repeat among the nodes.
    int32_t nodeNamed(const std::string& name) const {
        const auto found = std::ranges::find(model_.nodes, name, &ModelContent::Node::name);
        return static_cast<int32_t>(found - model_.nodes.begin());
    }

    void addAnimation(const std::string& name, const Motion& from) {
        Gltf::Animation animation;
        animation.name = name;
        std::vector<int32_t> times;
        // The lists of times go first, one accessor for each, so that a track's index into the
        // motion's times finds its accessor in this list.
        for (const auto& each : from.times) {
            times.push_back(add<float>(each, 1, "SCALAR"));
            // glTF requires these limits for the times of a sampler. The first and last are enough
            // because the times rise, and a list may not be empty.
            document_.accessors.edit().back().min = {each.front()};
            document_.accessors.edit().back().max = {each.back()};
        }
        for (const Motion::Track& track : from.tracks) {
            const bool turns = track.property == Motion::Property::Rotation;
            const int32_t size = turns ? 4 : 3;
            std::vector<float> values = track.values;
            // Mirrors each element of the track as addNode does: x of a position, y and z of a
            // rotation, nothing of a scale. Tangents of a cubic track are elements too and are
            // mirrored along with the values.
            for (std::size_t i = 0; i < values.size(); i += size) {
                if (track.property == Motion::Property::Position) values[i] = -values[i];
                if (turns) values[i + 1] = -values[i + 1], values[i + 2] = -values[i + 2];
            }
            Gltf::Sampler& sampler = animation.samplers.emplace_back();
            sampler.input = times[track.times];
            sampler.output = add<float>(values, size, turns ? "VEC4" : "VEC3");
            // Straight lines between the keys aren't named, since that is what glTF assumes.
            if (track.line == Motion::Line::Steps) sampler.interpolation = "STEP";
            if (track.line == Motion::Line::Cubic) sampler.interpolation = "CUBICSPLINE";
            Gltf::Channel& channel = animation.channels.emplace_back();
            // Each track has a sampler of its own, counted within this animation and not in the
            // whole document.
            channel.sampler = static_cast<int32_t>(animation.samplers.size()) - 1;
            channel.target.node = nodeNamed(from.bones[track.bone]);
            channel.target.path = turns                                       ? "rotation"
                                  : track.property == Motion::Property::Scale ? "scale"
                                                                              : "translation";
        }
        // glTF animations have no events, so they travel in the extras.
        if (!from.events.empty()) animation.extras = writeEvents(from.events);
        document_.animations.edit().push_back(std::move(animation));
    }

    static JsonValue writeEvents(const std::vector<Motion::Event>& events) {
        JsonWriter json;
        json.openObject();
        json.key("events");
        json.openArray();
        for (const Motion::Event& each : events) {
            json.openObject();
            json.key("time");
            json.write(each.time);
            json.key("name");
            json.write(each.name);
            // The cast gives null for an argument of another type or none, and the event is then
            // written without it.
            if (const auto* number = std::any_cast<int32_t>(&each.argument)) {
                json.key("argument");
                json.write(*number);
            }
            json.closeObject();
        }
        json.closeArray();
        json.closeObject();
        // The writer yields text, but extras take a value, so the text is read back.
        return *JsonSerialize::parseJson<JsonValue>(json.text());
    }

    std::vector<uint8_t> finish() {
        while (data_.size() % 4 != 0) data_.push_back(0);
        // The single buffer that the views point to by index 0. Its length is set here because
        // nothing is added to the data from now on.
        document_.buffers.edit().emplace_back().byteLength = data_.size();
        // The document must be complete by now. The text is then filled up with spaces, which JSON
        // ignores, because the length of a chunk has to be a multiple of 4.
        std::string text = JsonSerialize::serializeToJson(document_, false, true, true);
        while (text.size() % 4 != 0) text += ' ';

        BinaryWriter file;
        const auto addChunk = [&](uint32_t kind, const auto& bytes) {
            // The length counts the bytes alone, without the 8 of the length and the kind.
            file.Write(static_cast<uint32_t>(bytes.size()));
            file.Write(kind);
            for (const auto each : bytes) file.Write(static_cast<uint8_t>(each));
        };
        file.Write(uint32_t{0x46546C67}); // "glTF"
        file.Write(uint32_t{2});
        // The size of the whole file: 12 bytes of header and two chunks with 8 bytes in front of
        // each. A text of 100 bytes and data of 40 make 168.
        file.Write(static_cast<uint32_t>(12 + 8 + text.size() + 8 + data_.size()));
        // The text has to be the first chunk and the data the second.
        addChunk(0x4E4F534A, text);
        addChunk(0x004E4942, data_);
        return file.release();
    }

    // Not a copy, so the model must live as long as the writer does; writeModel uses the writer up
    // within one statement.
    const ModelContent& model_;
    Gltf document_;
    // The content of the second chunk. Offsets of views count from its start, so bytes may be
    // added at the end but not moved.
    std::vector<uint8_t> data_;
};

} // namespace

std::vector<uint8_t> writeModel(const ModelContent& model) {
    return ModelWriter(model).write();
}

} // namespace game
