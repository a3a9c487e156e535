#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <utility>

#include "core/generic/Event.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/SpriteAtlas.h"

namespace game {

// The assets that the program itself came with: the files in its folder "assets".
class Assets {
public:
    template <class T>
    static T* load(std::string_view path) {
        return store().load<T>(path);
    }
    template <class T>
    static Task<Ref<T>> loadLater(std::string path) { // reads it on another thread
        return store().loadLater<T>(std::move(path));
    }

    // From a bundle that has it, else from the program. A picture may also be a part of an atlas. A model or
    // sound that is nowhere gives a line in the log, once.
    template <class T>
    static T* find(std::string_view path) {
        if (T* found = findInBundles<T>(path)) return found;
        if (T* found = load<T>(path)) return found;
        if constexpr (std::is_same_v<T, Texture>) return SpriteAtlas::find(path);
        if constexpr (requires { T::missedAs; }) logMissing(T::missedAs, path);
        return nullptr;
    }

    // Only from a bundle: its own, else the oldest one in which a file has that name.
    template <class T>
    static T* findInBundles(std::string_view path) {
        std::string name(path);
        Bundle* const own = bundleOf ? bundleOf(name) : nullptr;
        if (T* found = own ? own->load<T>(name) : nullptr) return found;
        for (Bundle* bundle : Bundle::all()) {
            if (T* found = bundle->load<T>(path)) return found;
        }
        return nullptr;
    }
    // Gives the bundle in which the asset of a path belongs, loaded, and in place of the path the asset's
    // name there; none for one that is not here. Whoever downloads bundles sets it.
    inline static std::function<Bundle*(std::string& path)> bundleOf;

    static AssetStore& store();

    // Whoever keeps assets for later lets go of those that nobody uses now.
    static Event<> unloadUnused;

private:
    static void logMissing(std::string_view kind, std::string_view path);
};

} // namespace game
