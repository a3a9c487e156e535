#include "engine/scene/Model.h"

#include <algorithm>

#include "core/log/Logger.h"
#include "engine/animation/Animation.h"
#include "engine/scene/ModelReader.h"
#include "engine/scene/Renderer.h"

namespace game {

Model::Model(std::string name, ModelContent content) : name(std::move(name)), content_(std::move(content)) {
    for (auto& each : content_.parts) {
        meshes_.push_back(std::make_unique<Mesh>(std::exchange(each.shape, {})));
    }
    for (const auto& each : content_.surfaces) {
        materials_.push_back(std::make_unique<Material>(each.name));
        materials_.back()->set(Material::mainColor, each.color);
    }
    for (auto& each : std::exchange(content_.motions, {})) {
        clips_.push_back(std::make_unique<AnimationClip>(std::move(each)));
    }
}

std::unique_ptr<Model> Model::read(const std::string& name, std::span<const uint8_t> bytes) {
    try {
        return std::make_unique<Model>(name, ModelReader(bytes).read());
    } catch (const std::exception& e) {
        Logger::Error("The model " + name + " cannot be used: " + e.what());
        return nullptr;
    }
}

AnimationClip* Model::clip(std::string_view name) const {
    const auto found = std::ranges::find(clips_, name, [](const auto& each) { return each->name; });
    return found == clips_.end() ? nullptr : found->get();
}

SceneObject* Model::make(SceneObject* parent) const {
    auto* root = new SceneObject(name, parent, false);
    std::vector<SceneObject*> objects;
    for (const auto& node : content_.nodes) {
        SceneObject* object = SceneObject::create(node.name, node.parent < 0 ? root : objects[node.parent]);
        object->setLocalPosition(node.position);
        object->setLocalRotation(node.rotation);
        object->setLocalScale(node.scale);
        objects.push_back(object);
    }
    for (std::size_t i = 0; i < objects.size(); ++i) {
        if (content_.nodes[i].part >= 0) addRenderer(content_.nodes[i], objects, *objects[i]);
    }
    if (!clips_.empty()) {
        auto* animation = root->add<Animation>();
        for (const auto& clip : clips_) animation->add(clip.get());
    }
    root->setActive(true);
    return root;
}

void Model::addRenderer(const ModelContent::Node& node, const std::vector<SceneObject*>& objects,
                        SceneObject& object) const {
    MeshRenderer* renderer = nullptr;
    if (node.bones.empty()) {
        renderer = object.add<MeshRenderer>();
    } else {
        auto* skinned = object.add<SkinnedRenderer>();
        for (const int32_t bone : node.bones) {
            skinned->bones.push_back(objects[bone]);
            skinned->boneNames.push_back(objects[bone]->name);
        }
        renderer = skinned;
    }
    renderer->mesh = meshes_[node.part].get();
    std::vector<Ref<Material>> materials;
    for (const int32_t surface : content_.parts[node.part].surfaces) {
        materials.emplace_back(surface < 0 ? nullptr : materials_[surface].get());
    }
    renderer->setMaterials(std::move(materials));
}

} // namespace game
