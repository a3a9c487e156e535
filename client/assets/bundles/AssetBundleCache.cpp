#include "client/assets/bundles/AssetBundleCache.h"

#include "core/time/TimeUtil.h"

namespace game {

void AssetBundleCache::CacheData::DoStamp(const std::string& fieldID) {
    FieldID = fieldID;
    TimeStamp = TimeUtil::GetCurrentTick();
}

bool AssetBundleCache::CacheData::IsDelete(int64_t limitedTick, int64_t currentTick, bool useMark) {
    if (TimeStamp + limitedTick >= currentTick) return false;
    return !useMark || std::exchange(DeleteMark, true);
}

void AssetBundleCache::addCache(const std::string& key, Object* object) {
    CacheData& data = m_cacheDataDict[key] = {};
    data.UObject = object;
    data.DoStamp(m_fieldID);
}

Object* AssetBundleCache::find(const std::string& key) {
    const auto found = m_cacheDataDict.find(key);
    if (found == m_cacheDataDict.end() || !found->second.UObject) return nullptr;
    found->second.DoStamp(m_fieldID);
    return found->second.UObject;
}

void AssetBundleCache::collectCaches() {
    std::erase_if(m_cacheDataDict, [this](const auto& entry) { return isElsewhere(entry.second); });
}

void AssetBundleCache::collectCaches(int64_t limitedTick, bool useDeleteMark) {
    const int64_t now = TimeUtil::GetCurrentTick();
    for (auto entry = m_cacheDataDict.begin(); entry != m_cacheDataDict.end();) {
        const bool isOld = entry->second.IsDelete(limitedTick, now, useDeleteMark);
        entry = isOld ? m_cacheDataDict.erase(entry) : std::next(entry);
    }
}

void AssetBundleCache::collectCachesAll(int64_t limitedTick, bool useDeleteMark) {
    collectCaches();
    collectCaches(limitedTick, useDeleteMark);
}

} // namespace game
