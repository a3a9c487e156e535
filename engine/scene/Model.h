#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/assets/ObjectAsset.h"
#include "engine/objects/SceneObject.h"
#include "engine/scene/Material.h"
#include "engine/scene/Mesh.h"

namespace game {

// What a model is made of. A plain value: any thread may read one from a file. A number for another part is
// its place in the list, -1 for none.
struct ModelContent {
    // One object. It comes after the one that it is below.
    struct Node {
        std::string name;
        int32_t parent = -1;
        Vector3 position;
        Quaternion rotation;
        Vector3 scale = Vector3::one;
        int32_t part = -1;          // that it carries
        std::vector<int32_t> bones; // nodes that move the part; empty when it moves with its own object
    };
    struct Part {
        Shape shape;
        std::vector<int32_t> materials; // one for each of its lists of triangles
    };
    struct Clip {
        std::string name;
        Motion motion;
    };

    std::vector<Node> nodes;
    std::vector<Part> parts;
    std::vector<MaterialContent> materials;
    std::vector<Clip> clips;
};

// A figure or thing made of objects, with meshes that they carry and clips that move them. What the objects
// show is the model's, so it must outlive them.
class Model : public ObjectAsset {
public:
    static constexpr std::string_view extensions[] = {"glb"}; // binary glTF, with all its data in one file
    static constexpr std::string_view missedAs = "model";
    static ModelContent read(const AssetFile& file);
    explicit Model(ModelContent content);

    // Of a loaded bundle or the program, as tables and templates name it, whatever extension they give it.
    // For a path without a model it is a stand-in, and the first time there is a line in the log; for none it
    // is none.
    static Model* at(std::string_view path);

    // An object of its name with all others below it. It has an Animation that knows the clips, if there are
    // any.
    SceneObject* make(SceneObject* parent) const override;

private:
    void addRenderer(const ModelContent::Node& node, const std::vector<SceneObject*>& objects,
                     SceneObject& object) const;

    ModelContent content_; // its shapes, materials and clips have gone into these
    std::vector<std::unique_ptr<Mesh>> meshes_;
    std::vector<std::unique_ptr<Material>> materials_;
    std::vector<std::unique_ptr<AnimationClip>> clips_;
};

} // namespace game
