/*
 * Looks up the face of a race in ChrModelTable and hangs it on the object through a new
 * SkinnedMeshHolder. The routine first waits for the tables, then settles on a face and mounts it
 * on the bones or at an attachment point, along with a callback that copies the body's dissolve
 * shader. Without a row or a face path it only logs this, and holder stays empty.
 */
#include "client/battle/presentation/character/AddFaceToModel.h"

#include "core/log/Logger.h"
#include "data/characters/looks/ChrModelTable.h"
#include "data/framework/Data.h"
#include "data/items/models/PartType.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(AddFaceToModel, Component, raceType, rootBone)

Routine AddFaceToModel::init() {
    Logger::Info(format("AddFaceToModel.Start {0}", raceType));
    co_await until([] { return Data::inited; });
    addFace();
}

// The body of many models can dissolve: then the face does so with it.
static SkinnedMeshHolder::OnRenderer dissolveLike(const SceneObject& body) {
    Ref<Material> source;
    // If several materials dissolve, the last one found wins.
    for (const SkinnedRenderer* const each : body.allInTree<SkinnedRenderer>()) {
        Material* const material = each->material();
        const Shader* const shader = material ? material->shader.get() : nullptr;
        if (shader && shader->name().find("_Dissolve") != std::string::npos) source = material;
    }
    if (!source) return nullptr;
    return [source](Renderer& renderer) {
        for (const auto& each : renderer.ownMaterials()) {
            each->shader = source->shader;
            each->set("_NoiseTex", source->texture("_NoiseTex"));
        }
    };
}

void AddFaceToModel::addFace() {
    const RaceType race(raceType.empty() ? object()->name : raceType);
    Logger::Info(format("AddFaceToModel.Init {0}", race.ToString()));
    const ChrModelData* const data = Data::ChrModelTable()->Get(race);
    if (!data) return Logger::Info(format("AddFaceToModel.Init data == null {0}", race.ToString()));
    EquipInfo face;
    face.partType = PartType::Face;
    if (data->defaultmeshes.present()) face.resrcPath = data->defaultmeshes->face;
    const Maybe<EquipInfo>& own = data->defaultWeapon;
    // The default weapon is a second source, used only when defaultmeshes gave no path and that
    // entry is really a Face.
    if (face.resrcPath.isEmpty() && own.present() && own->partType == PartType::Face) face = *own;
    if (face.resrcPath.isEmpty()) {
        return Logger::Info(format("AddFaceToModel.Init resPath == null {0}", race.ToString()));
    }
    // Done before the face is mounted, so that only renderers already on the body are searched.
    const auto callback = dissolveLike(*object());
    holder = object()->add<SkinnedMeshHolder>();
    if (face.attachto.empty()) {
        Logger::Info(format("AddFaceToModel.Init AddMesh {0}", race.ToString()));
        holder->AddMesh(face.resrcPath, callback, rootBone);
    } else {
        Logger::Info(format("AddFaceToModel.Init Attach {0} {1}", race.ToString(), face.attachto[0]));
        holder->Attach(face, nullptr, callback);
    }
}

} // namespace game
