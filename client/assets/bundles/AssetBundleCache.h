#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/objects/Ref.h"

namespace game {

// Objects that were loaded, by their paths, until nobody has asked for them for a while. Times are in ticks
// of 100 ns.
class AssetBundleCache {
public:
    class CacheData {
    public:
        std::string Key;     // its path
        std::string FieldID; // where it was asked for last
        Ref<Object> UObject;
        int64_t TimeStamp = 0; // when that was
        bool DeleteMark = false;

        void DoStamp(); // it is asked for now
        void DoStamp(const std::string& fieldID);
        // Whether it is older than that. With marks an old one is only marked the first time.
        bool IsDelete(int64_t limitedTick, int64_t currentTick, bool useMark);
    };

    AssetBundleCache() { m_cacheDataDict.reserve(RESERVE_CAPACITY); }

    void SetFieldId(std::string id) { m_fieldID = std::move(id); }

    // Keeps the object, in place of an earlier one of that key.
    void addCache(const std::string& key, Object* object);
    CacheData createCache(const std::string& key, Object* object) const; // the same, without keeping it
    // None also for one that was destroyed, or is of another class.
    template <class T>
    T* getCache(const std::string& key) {
        return dynamic_cast<T*>(find(key));
    }

    std::size_t size() const { return m_cacheDataDict.size(); }
    void clearCaches() { m_cacheDataDict.clear(); }
    // Removes what belongs to other fields, and what was destroyed.
    void collectCaches();
    // Removes what nobody has asked for in so many ticks.
    void collectCaches(int64_t limitedTick, bool useDeleteMark);
    void collectCachesAll(int64_t limitedTick, bool useDeleteMark); // both
    // Removes everything for which the filter answers true.
    void collectCaches(const std::function<bool(CacheData& data)>& filter);

private:
    static constexpr std::size_t RESERVE_CAPACITY = 128;

    Object* find(const std::string& key);
    bool isElsewhere(const CacheData& data) const { return data.FieldID != m_fieldID || !data.UObject; }

    std::string m_fieldID; // the present one
    std::unordered_map<std::string, CacheData> m_cacheDataDict;
};

} // namespace game
