#pragma once

#include <string_view>
#include <type_traits>
#include <vector>

#include "core/containers/Dictionary.h"
#include "engine/templates/Authored.h"

// One that is gone equals no other any more.
template <class T>
struct std::hash<game::Ref<T>> {
    std::size_t operator()(const game::Ref<T>& ref) const { return ref.place(); }
};

namespace game {

// A map among the authored fields of a component. Each line of a template adds an entry, and the last one of
// a key counts: "icons key Attack, value Icons/Sword".
template <class K, class V>
class SerializableDictionary {
public:
    Dictionary<K, V> dictionary;

    void authored(Authored& visitor, std::string_view name) {
        entries_.clear();
        for (const auto& [key, value] : dictionary) entries_.push_back({key, value});
        visitor.fields(name, entries_);
        dictionary.clear();
        for (const Entry& entry : entries_) dictionary[entry.key] = entry.value;
    }

private:
    struct Entry {
        K key{};
        V value{};
        void authored(Authored& fields) { fields.fields("key, value", key, value); }
    };
    std::vector<Entry> entries_; // as templates and copies see them
};

} // namespace game
