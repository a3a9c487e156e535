/*
 * Turns the content of a model file into shared meshes, materials and clips, and builds trees of
 * objects that use them. The constructor moves these parts out of the content; the nodes and the
 * material numbers of each part stay behind for make. make creates the objects first, then their
 * renderers, then the animation, and hands out plain pointers into the model.
 */
#include "engine/scene/Model.h"

#include "engine/animation/Animation.h"
#include "engine/assets/Assets.h"
#include "engine/scene/ModelReader.h"
#include "engine/scene/Renderer.h"
#include "engine/sculpt/StandIn.h"

namespace game {

ModelContent Model::read(const AssetFile& file) {
    return ModelReader(file.bytes).read();
}

Model::Model(ModelContent content) : content_(std::move(content)) {
    for (auto& each : content_.parts) {
        meshes_.push_back(std::make_unique<Mesh>(std::exchange(each.shape, {})));
    }
    for (auto& each : std::exchange(content_.materials, {})) {
        materials_.push_back(std::make_unique<Material>(std::move(each)));
    }
    for (auto& each : std::exchange(content_.clips, {})) {
        clips_.push_back(std::make_unique<AnimationClip>(std::move(each.motion)));
        clips_.back()->setName(std::move(each.name));
    }
}

Model* Model::at(std::string_view path) {
    // Cuts at the first dot of the file name, not of a folder: "a.b/Hero.v2.glb" becomes
    // "a.b/Hero". Without a slash rfind gives npos, and adding 1 wraps it to 0, the start.
    path = path.substr(0, path.find('.', path.rfind('/') + 1));
    if (path.empty()) return nullptr;
    if (auto* found = Assets::find<Model>(path)) return found; // or logs once that it is missing
    // Made when first needed and then shared by all paths that lack a model.
    static Model standIn(makeStandIn());
    return &standIn;
}

SceneObject* Model::make(SceneObject* parent) const {
    auto* root = new SceneObject(name(), parent, false);
    std::vector<SceneObject*> objects;
    for (const auto& node : content_.nodes) {
        // Works in one pass because a parent always stands before its children in the list.
        SceneObject* object = SceneObject::create(node.name, node.parent < 0 ? root : objects[node.parent]);
        object->setLocalPosition(node.position);
        object->setLocalRotation(node.rotation);
        object->setLocalScale(node.scale);
        objects.push_back(object);
    }
    // A second pass, since the bones of a part may be nodes that come later than the one that
    // carries it.
    for (std::size_t i = 0; i < objects.size(); ++i) {
        if (content_.nodes[i].part >= 0) addRenderer(content_.nodes[i], objects, *objects[i]);
    }
    if (!clips_.empty()) {
        auto* animation = root->add<Animation>();
        for (const auto& clip : clips_) animation->add(clip.get());
    }
    // Only now are the renderers and clips in place.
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
        // The order must stay that of the node: the weights of the vertices and the bind poses
        // count bones by it.
        for (const int32_t bone : node.bones) {
            skinned->bones.push_back(objects[bone]);
            skinned->boneNames.push_back(objects[bone]->name);
        }
        renderer = skinned;
    }
    renderer->mesh = meshes_[node.part].get();
    for (const int32_t each : content_.parts[node.part].materials) {
        // A missing material still takes its place, so that the list stays in step with the lists
        // of triangles.
        renderer->materials.emplace_back(each < 0 ? nullptr : materials_[each].get());
    }
}

} // namespace game
