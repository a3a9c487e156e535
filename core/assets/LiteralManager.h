#pragma once

#include <atomic>
#include <shared_mutex>
#include <string>
#include <string_view>
#include <tuple>

#include "core/assets/AssetPath.h"
#include "core/containers/Dictionary.h"
#include "core/values/RaceType.h"

namespace game {

class SynchronizerMem;

// The values of one kind, an asset path or a race, by the texts they were read from. All threads may use it.
template <class T>
class LiteralTable {
public:
    // The value's text. Keeps the value unless there is one for the text.
    const std::string& Add(const T& val);
    // The kept value of the text, or a new one, which is then kept; while LiteralManager::UseCached is off,
    // always a new one. The empty text is none and is not kept.
    T Get(std::string_view str);
    void Clear();

private:
    // The value that is there for the same text, or this one.
    T keep(const T& val);

    std::shared_mutex lock_;
    Dictionary<std::string, T> stringToKey_;
};

// Lets table rows that name the same asset share its path: tables name thousands of them, most of them often.
class LiteralManager {
public:
    // Null until Init.
    static inline LiteralManager* Instance = nullptr;
    static inline std::atomic<bool> UseCached = false;

    // Call it before threads start to read tables. A manager that exists stays, with all it has kept.
    static LiteralManager* Init(bool useCached);

    const std::string& AddTexturePath(const TexturePath& val) { return table<TexturePath>().Add(val); }
    const std::string& AddResourcePath(const ResourcePath& val) { return table<ResourcePath>().Add(val); }
    const std::string& AddSoundPath(const SoundPath& val) { return table<SoundPath>().Add(val); }
    const std::string& AddRaceType(const RaceType& val) { return table<RaceType>().Add(val); }

    template <class T>
    T Get(std::string_view key) {
        return table<T>().Get(key);
    }
    TexturePath GetTexturePath(std::string_view key) { return Get<TexturePath>(key); }
    ResourcePath GetResourcePath(std::string_view key) { return Get<ResourcePath>(key); }
    SoundPath GetSoundPath(std::string_view key) { return Get<SoundPath>(key); }
    RaceType GetRaceType(std::string_view key) { return Get<RaceType>(key); }

    // Writes a value of one of the four kinds as its bare text, or reads it and shares what was read. False,
    // with nothing done, when there is no manager.
    template <class T>
    static bool Sync(const char* name, T& val, SynchronizerMem& s, LiteralManager* literalManager);

private:
    LiteralManager() = default;

    template <class T>
    LiteralTable<T>& table() {
        return std::get<LiteralTable<T>>(tables_);
    }

    std::tuple<LiteralTable<TexturePath>, LiteralTable<ResourcePath>, LiteralTable<SoundPath>,
               LiteralTable<RaceType>>
        tables_;
};

} // namespace game
