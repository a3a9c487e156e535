/*
 * Finds assets by path, looking in the module's cache first and then among the templates and
 * assets of the engine. The preload routines ask the bundle manager first, if there is one, and
 * otherwise load through Assets, so that a later synchronous load finds the work done. The module
 * half ages the cache in an endless routine and empties it at the end of a stage or when memory
 * runs low.
 */
#include "client/assets/loading/AssetLoader.h"

#include <algorithm>

#include "client/app/sound/SoundPlayer.h"
#include "client/assets/bundles/AssetBundleModule.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "core/time/TimeUtil.h"
#include "engine/scene/Model.h"
#include "engine/templates/TemplateText.h"
#include "engine/templates/Templates.h"

namespace game {

namespace {

// The place where the extension begins, or the path's end.
std::size_t endOfName(const std::string& path) {
    const std::size_t dot = path.rfind('.');
    // "icon/coin.png" gives 9, the place of the dot. In "a.b/c" the dot at 1 lies before the name,
    // which begins at 4, so the result is the length, 5. Without a slash, npos + 1 wraps to 0 and
    // any dot counts; without a dot, min turns npos into the length.
    return dot < path.rfind('/') + 1 ? path.size() : std::min(dot, path.size());
}

// Null in a game that downloads nothing.
IAssetBundleManager* bundles() {
    return AssetBundleModule::Instance ? AssetBundleModule::Instance->GetBundleMgr() : nullptr;
}

// Loads an asset ahead of its use, which then takes no time of a frame.
template <class T>
Routine preload(AssetPath path) {
    const std::string name = path.path().substr(0, endOfName(path.path()));
    if (IAssetBundleManager* const manager = bundles()) {
        // A bundle that lacks the asset is no failure: the routine goes on to Assets below, as it
        // does without a manager.
        const Ref<T> asset = co_await manager->LoadAssetAsync<T>(path.bundle(), name);
        if (asset) co_return;
    }
    co_await Assets::loadLater<T>(name);
}

} // namespace

// --- Assets ---

Routine AssetLoader::PreloadAudio(SoundPath path) {
    return preload<AudioClip>(std::move(path));
}

Texture* AssetLoader::LoadSpriteWithVarient(const TexturePath& path, std::string_view varient,
                                            bool addToCache) {
    if (path.isEmpty()) return nullptr;
    std::string other = path.path();
    // A variant that does not exist is not remembered, as keep stores nothing for null. Each call
    // for it searches again before it takes the plain texture.
    Texture* const found = load<Texture>(other.insert(endOfName(other), varient), addToCache);
    return found ? found : load<Texture>(path, addToCache);
}

Routine AssetLoader::PreloadSprite(TexturePath path, std::string varient) {
    std::string other = path.path();
    return preload<Texture>(AssetPath(other.insert(endOfName(other), varient)));
}

AnimationClip* AssetLoader::LoadAnimation(std::string_view bundle, std::string_view folder,
                                          std::string_view clipName, bool addToCache) {
    return load<AnimationClip>(format("{0}/{1}/{2}.anim", bundle, folder, clipName), addToCache);
}

ObjectAsset* AssetLoader::LoadSceneObject(const ResourcePath& path, bool checkTemplate, bool addToCache) {
    if (path.isEmpty()) return nullptr;
    const std::string& key = path.path();
    if (auto* found = Instance ? Instance->cache.getCache<ObjectAsset>(key) : nullptr) return found;
    // "props/box.fbx" goes straight to the model "props/box", unless checkTemplate asks for a
    // template first. Any path without that ending tries the templates first and then the models.
    const bool isModel = toLower(key).ends_with(".fbx") && !checkTemplate;
    ObjectAsset* found = isModel ? nullptr : Templates::find(key);
    if (!found) found = Assets::find<Model>(key.substr(0, endOfName(key)));
    return keep(key, found, addToCache);
}

Task<Ref<ObjectAsset>> AssetLoader::LoadSceneObjectAsync(ResourcePath path, bool checkTemplate,
                                                         bool addToCache) {
    if (path.isEmpty()) co_return nullptr;
    // The outcome of the preload is not looked at, since the path may name a template. The call
    // below does the real lookup and decides what is returned.
    co_await preload<Model>(path);
    co_return LoadSceneObject(path, checkTemplate, addToCache);
}

// --- Bundles ---

Routine AssetLoader::MakeReady(std::vector<std::string> bundleNames) {
    if (IAssetBundleManager* const manager = bundles()) co_await manager->MakeReady(std::move(bundleNames));
}

Task<int64_t> AssetLoader::CalcDownloadSize(std::vector<std::string> bundleNames) {
    IAssetBundleManager* const manager = bundles();
    if (!manager) co_return 0;
    co_return co_await manager->CalcDownloadSize(std::move(bundleNames));
}

bool AssetLoader::HasBundlesLoaded(const std::vector<std::string>& bundleNames) {
    IAssetBundleManager* const manager = bundles();
    // Without a manager everything counts as loaded, in line with the 0 bytes of CalcDownloadSize.
    return !manager || manager->HasBundlesLoaded(bundleNames);
}

Task<Ref<Scene>> AssetLoader::LoadLevelAsync(std::string bundleName, std::string levelName, bool isAdditive) {
    if (IAssetBundleManager* const manager = bundles()) {
        // The manager's answer is final, even when it is null; the engine's own scenes are tried
        // only without a manager.
        co_return co_await manager->LoadLevelAsync(bundleName, levelName, isAdditive);
    }
    if (!Scenes::has(levelName)) co_return nullptr;
    const Ref<Scene> scene = isAdditive ? Scenes::add(levelName) : Scenes::load(levelName);
    co_await *scene;
    co_return scene;
}

// --- The module ---

Routine AssetLoader::DoInit(TaskToken) {
    // tidyUp never ends, so it is started on its own; waiting for it would keep DoInit from
    // finishing.
    startForLife(tidyUp());
    co_return;
}

Routine AssetLoader::tidyUp() {
    constexpr float interval = 900; // seconds, also for which an asset stays
    for (bool wasLow = false;;) {
        // The cache takes its age in ticks, the sound player in seconds.
        cache.collectCaches(TimeUtil::SecondsToTicks(interval), true);
        if (SoundPlayer::Instance) SoundPlayer::Instance->ClearAudioClipsByMaxDuration(interval);
        // The flag outlasts one full round. After a warning at second 100, the round at 900 only
        // notes it in wasLow, and the round at 1800 clears it. Clearing has to come before noting,
        // or the flag would fall in the first round.
        if (wasLow) isMemoryLow = false;
        wasLow = isMemoryLow;
        co_await seconds(interval);
    }
}

void AssetLoader::SetFieldId(const std::string& fieldId) {
    if (Instance) Instance->cache.SetFieldId(fieldId);
}

void AssetLoader::ClearCaches() {
    cache.clearCaches();
    // LoadAudio does not put clips into this cache, so the sound player's own has to be emptied as
    // well.
    if (SoundPlayer::Instance) SoundPlayer::Instance->clearClipCache();
}

void AssetLoader::OnBattleStageRelease(SceneType nextSceneType, const FieldData* nextFieldData) {
    ClearCaches();
    isMemoryLow = false;
    ModuleBase::OnBattleStageRelease(nextSceneType, nextFieldData);
}

void AssetLoader::OnLowMemory() {
    Logger::Warning("AssetLoader.OnLowMemory()");
    ClearCaches();
    // Clearing is done once, while the flag stays up for others to read until tidyUp or the end of
    // the stage lowers it.
    isMemoryLow = true;
}

} // namespace game
