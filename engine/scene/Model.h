#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/objects/SceneObject.h"
#include "engine/scene/Material.h"
#include "engine/scene/Mesh.h"

namespace game {

// A figure or thing made of objects, with meshes that they carry and clips that move them: a binary glTF file
// (.glb). What it shows is the model's; it must outlive the objects made of it.
class Model : public Object {
public:
    // One object, after the one that it is below.
    struct Node {
        std::string name;
        int32_t parent = -1; // its place among the nodes; -1 for the top
        Vector3 position;
        Quaternion rotation;
        Vector3 scale = Vector3::one;
        int32_t mesh = -1;          // -1 for none
        std::vector<int32_t> bones; // nodes that move the mesh; empty when it moves with its own object
    };
    struct Part {
        std::unique_ptr<Mesh> mesh;
        std::vector<int32_t> materials; // one for each of its lists of triangles; -1 for none
    };

    const std::string name;
    std::vector<Node> nodes;
    std::vector<Part> parts;
    std::vector<std::unique_ptr<Material>> materials;
    std::vector<std::unique_ptr<AnimationClip>> clips;

    explicit Model(std::string name) : name(std::move(name)) {}
    // None, with a line in the log, for a file that is damaged or refers to others.
    static std::unique_ptr<Model> read(const std::string& name, std::span<const uint8_t> bytes);

    // An object of its name with all others below it. It has an Animation that knows the clips, when there
    // are any.
    SceneObject* make(SceneObject* parent) const;
};

} // namespace game
