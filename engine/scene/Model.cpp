#include "engine/scene/Model.h"

#include "core/log/Logger.h"
#include "engine/animation/Animation.h"
#include "engine/scene/ModelReader.h"
#include "engine/scene/Renderer.h"

namespace game {

std::unique_ptr<Model> Model::read(const std::string& name, std::span<const uint8_t> bytes) {
    try {
        return ModelReader(name, bytes).read();
    } catch (const std::exception& e) {
        Logger::Error("The model " + name + " cannot be used: " + e.what());
        return nullptr;
    }
}

SceneObject* Model::make(SceneObject* parent) const {
    auto* root = new SceneObject(name, parent, false);
    std::vector<SceneObject*> objects;
    for (const Node& node : nodes) {
        SceneObject* object = SceneObject::create(node.name, node.parent < 0 ? root : objects[node.parent]);
        object->setLocalPosition(node.position);
        object->setLocalRotation(node.rotation);
        object->setLocalScale(node.scale);
        objects.push_back(object);
    }
    for (std::size_t i = 0; i < nodes.size(); ++i) {
        const Node& node = nodes[i];
        if (node.mesh < 0) continue;
        const Part& part = parts[node.mesh];
        auto* renderer =
            node.bones.empty() ? objects[i]->add<MeshRenderer>() : objects[i]->add<SkinnedRenderer>();
        renderer->mesh = part.mesh.get();
        std::vector<Ref<Material>> shown;
        for (const int32_t each : part.materials) shown.push_back(each < 0 ? nullptr : materials[each].get());
        renderer->setMaterials(std::move(shown));
        if (auto* skinned = dynamic_cast<SkinnedRenderer*>(renderer)) {
            for (const int32_t bone : node.bones) {
                skinned->bones.push_back(objects[bone]);
                skinned->boneNames.push_back(nodes[bone].name);
            }
        }
    }
    if (!clips.empty()) {
        auto* animation = root->add<Animation>();
        for (const auto& clip : clips) animation->add(clip.get());
    }
    root->setActive(true);
    return root;
}

} // namespace game
