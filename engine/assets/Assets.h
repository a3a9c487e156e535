#pragma once

#include <string>
#include <string_view>
#include <utility>

#include "core/generic/Event.h"
#include "engine/assets/Bundle.h"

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

    // From the oldest bundle that has it, else from the program.
    template <class T>
    static T* find(std::string_view path) {
        for (Bundle* bundle : Bundle::all()) {
            if (T* found = bundle->load<T>(path)) return found;
        }
        return load<T>(path);
    }

    static AssetStore& store();

    // Whoever keeps assets for later lets go of those that nobody uses now.
    inline static Event<> unloadUnused;
};

} // namespace game
