/*
 * Lets templates load assets by type and path. A table maps each loadable type to a lookup
 * function; findAsset picks the function by type and calls it with the path. Most types go
 * straight to Assets::find, while models, textures and mixer groups have lookups of their own.
 * Initialising the static variable at the end puts findAsset into Authored::loadAsset.
 */
#include <map>
#include <typeindex>

#include "engine/assets/Assets.h"
#include "engine/assets/TextAsset.h"
#include "engine/assets/Texture.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/scene/Model.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Font.h"

namespace game {

namespace {

using Find = Object* (*)(std::string_view path);

template <class T>
std::pair<const std::type_index, Find> kind() {
    return {typeid(T), [](std::string_view path) -> Object* { return Assets::find<T>(path); }};
}

// "VexaAudioMixers/Bgm": a mixer and one of its groups.
Object* findMixerGroup(std::string_view path) {
    // Without a slash rfind gives npos, which min turns into path.size(), and the result is null.
    // In "VexaAudioMixers/Bgm" the end is 15, so the group is "Bgm".
    const std::size_t end = std::min(path.rfind('/'), path.size());
    const auto* mixer = Assets::find<AudioMixer>(path.substr(0, end));
    return mixer && end < path.size() ? mixer->group(path.substr(end + 1)) : nullptr;
}

Object* findPicture(std::string_view path) {
    auto* const found = Assets::find<Texture>(path);
    return found ? found : SpriteAtlas::request(path);
}

Object* findModel(std::string_view path) {
    return Model::at(path);
}

Object* findAsset(const std::type_info& type, std::string_view path) {
    // Built at the first call. The type must match exactly: one derived from a listed type gives
    // null.
    static const std::map<std::type_index, Find> kinds{kind<AnimationClip>(),
                                                       kind<AudioClip>(),
                                                       kind<AudioMixer>(),
                                                       kind<Font>(),
                                                       kind<Material>(),
                                                       {typeid(Model), &findModel},
                                                       kind<Shader>(),
                                                       kind<TextAsset>(),
                                                       {typeid(Texture), &findPicture},
                                                       {typeid(AudioMixerGroup), &findMixerGroup}};
    const auto found = kinds.find(type);
    return found == kinds.end() ? nullptr : found->second(path);
}

// What templates name by its path.
[[maybe_unused]] const bool isSet = (Authored::loadAsset = &findAsset, true);

} // namespace

} // namespace game
