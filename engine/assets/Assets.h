#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/assets/AssetStore.h"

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

    // From the first bundle that has it, else from the program.
    template <class T>
    static T* find(std::string_view path) {
        for (AssetStore* each : everywhere()) {
            if (T* found = each->load<T>(path)) return found;
        }
        return nullptr;
    }

    static AssetStore& store();
    static std::vector<AssetStore*> everywhere(); // of all bundles, then the program's
};

} // namespace game
