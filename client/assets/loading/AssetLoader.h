#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/assets/bundles/AssetBundleCache.h"
#include "core/assets/AssetPath.h"
#include "engine/animation/AnimationClip.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ObjectAsset.h"
#include "engine/assets/Texture.h"
#include "engine/audio/AudioClip.h"
#include "engine/objects/Scenes.h"
#include "engine/scene/Material.h"

namespace game {

// Loads the game's assets by path: from their bundles, or from the program where those have none. An empty
// path and what is nowhere give none. With addToCache an asset is found more quickly the next time, until
// nobody has asked for it for a while; without the module nothing is kept.
class AssetLoader : public ModuleBase<AssetLoader> {
public:
    static AudioClip* LoadAudio(const SoundPath& path) { return load<AudioClip>(path, false); }
    static Routine PreloadAudio(SoundPath path); // on another thread: then LoadAudio costs no frame
    static Texture* LoadTexture(const TexturePath& path, bool addToCache) {
        return load<Texture>(path, addToCache);
    }
    static Texture* LoadSprite(const TexturePath& path, bool addToCache) {
        return load<Texture>(path, addToCache);
    }
    // "icon/coin_big.png" for the variant "_big" of "icon/coin.png"; the plain one where there is none.
    static Texture* LoadSpriteWithVarient(const TexturePath& path, std::string_view varient, bool addToCache);
    static Routine PreloadSprite(TexturePath path, std::string varient = {}); // on another thread
    static Material* LoadMaterial(const MaterialPath& path, bool addToCache) {
        return load<Material>(path, addToCache);
    }
    static Shader* LoadShader(const ResourcePath& path, bool addToCache) {
        return load<Shader>(path, addToCache);
    }
    static AnimationClip* LoadAnimation(std::string_view bundle, std::string_view folder,
                                        std::string_view clipName, bool addToCache);
    // A DataAsset.
    template <class T>
    static T* LoadSettingsAsset(const ResourcePath& path) {
        return load<T>(path, false);
    }

    // A model or a template, of which objects are made. With checkTemplate a path that names a model, with
    // ".fbx" at its end, means the template of that name if there is one.
    static ObjectAsset* LoadSceneObject(const ResourcePath& path, bool checkTemplate, bool addToCache);
    // The same. It downloads the bundle first when it is missing, and reads a model on another thread.
    static Task<Ref<ObjectAsset>> LoadSceneObjectAsync(ResourcePath path, bool checkTemplate,
                                                       bool addToCache);

    // --- Bundles. Where none are downloaded everything is here ---
    static Routine MakeReady(std::vector<std::string> bundleNames);
    static Task<int64_t> CalcDownloadSize(std::vector<std::string> bundleNames); // bytes that are missing
    static bool HasBundlesLoaded(const std::vector<std::string>& bundleNames);
    // Waits until the scene is there. None at once when there is none of that name, or its bundle is missing.
    static Task<Ref<Scene>> LoadLevelAsync(std::string bundleName, std::string levelName, bool isAdditive);

    static void SetFieldId(const std::string& fieldId); // where the player is
    inline static bool isMemoryLow = false; // since a warning, until the stage ends, or some 20 minutes

    Routine DoInit(TaskToken) override;
    void DoRelease() override {}
    void OnBattleStageRelease(SceneType nextSceneType, const FieldData* nextFieldData) override;
    void OnLowMemory() override;

private:
    template <class T>
    static T* load(const AssetPath& path, bool addToCache) {
        return path.isEmpty() ? nullptr : load<T>(path.path(), addToCache);
    }
    template <class T>
    static T* load(const std::string& path, bool addToCache) {
        if (T* found = Instance ? Instance->cache.getCache<T>(path) : nullptr) return found;
        return keep(path, Assets::find<T>(path), addToCache);
    }
    template <class T>
    static T* keep(const std::string& path, T* asset, bool addToCache) {
        if (asset && addToCache && Instance) Instance->cache.addCache(path, asset);
        return asset;
    }
    Routine tidyUp();
    void ClearCaches();

    AssetBundleCache cache;
};

} // namespace game
