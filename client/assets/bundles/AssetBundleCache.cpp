#include "client/assets/bundles/AssetBundleCache.h"

#include "core/time/TimeUtil.h"

namespace game {

void AssetBundleCache::CacheData::DoStamp() {
    TimeStamp = TimeUtil::GetCurrentTick();
}
void AssetBundleCache::CacheData::DoStamp(const std::string& fieldID) {
    FieldID = fieldID;
    DoStamp();
}

bool AssetBundleCache::CacheData::IsDelete(int64_t limitedTick, int64_t currentTick, bool useMark) {
    if (TimeStamp + limitedTick >= currentTick) return false;
    return !useMark || std::exchange(DeleteMark, true);
}

void AssetBundleCache::addCache(const std::string& key, Object* object) {
    m_cacheDataDict[key] = createCache(key, object);
}
AssetBundleCache::CacheData AssetBundleCache::createCache(const std::string& key, Object* object) const {
    CacheData data;
    data.Key = key;
    data.UObject = object;
    data.DoStamp(m_fieldID);
    return data;
}

Object* AssetBundleCache::find(const std::string& key) {
    const auto found = m_cacheDataDict.find(key);
    if (found == m_cacheDataDict.end() || !found->second.UObject) return nullptr;
    found->second.DoStamp(m_fieldID);
    return found->second.UObject;
}

void AssetBundleCache::collectCaches(const std::function<bool(CacheData& data)>& filter) {
    for (auto entry = m_cacheDataDict.begin(); entry != m_cacheDataDict.end();) {
        entry = filter(entry->second) ? m_cacheDataDict.erase(entry) : std::next(entry);
    }
}

void AssetBundleCache::collectCaches() {
    collectCaches([this](const CacheData& data) { return isElsewhere(data); });
}

void AssetBundleCache::collectCaches(int64_t limitedTick, bool useDeleteMark) {
    const int64_t now = TimeUtil::GetCurrentTick();
    collectCaches([=](CacheData& data) { return data.IsDelete(limitedTick, now, useDeleteMark); });
}

void AssetBundleCache::collectCachesAll(int64_t limitedTick, bool useDeleteMark) {
    collectCaches();
    collectCaches(limitedTick, useDeleteMark);
}

} // namespace game
