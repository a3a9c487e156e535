#pragma once

#include <string>
#include <string_view>

#include "core/containers/Dictionary.h"
#include "data/locks/ContentLockType.h"

namespace game {

// A value for each locked kind of content and for each single thing that is locked. A kind has an empty sub
// key; its value and those of its things do not affect each other.
template <class T>
class ContentLockDictionary {
public:
    bool Contains(ContentLockType type, std::string_view subKey) const { return find(type, subKey); }

    // A default one when there is none.
    T Get(ContentLockType type, std::string_view subKey) const {
        const T* const value = find(type, subKey);
        return value ? *value : T();
    }

    void Set(ContentLockType type, std::string_view subKey, T value) {
        T& place = subKey.empty() ? lockByTypes[type] : lockByTypeAndSubkeys[type][std::string(subKey)];
        place = std::move(value);
    }

    void Remove(ContentLockType type, std::string_view subKey) {
        if (subKey.empty()) {
            lockByTypes.remove(type);
        } else if (auto* const things = lockByTypeAndSubkeys.find(type)) {
            things->remove(subKey);
        }
    }

    void Clear() {
        lockByTypes.clear();
        lockByTypeAndSubkeys.clear();
    }

private:
    const T* find(ContentLockType type, std::string_view subKey) const {
        if (subKey.empty()) return lockByTypes.find(type);
        const auto* const things = lockByTypeAndSubkeys.find(type);
        return things ? things->find(subKey) : nullptr;
    }

    Dictionary<ContentLockType, T> lockByTypes;
    Dictionary<ContentLockType, Dictionary<std::string, T>> lockByTypeAndSubkeys;
};

} // namespace game
