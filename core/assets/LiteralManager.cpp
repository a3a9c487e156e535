/*
 * Keeps one value per distinct text, so that equal paths and races can share it. Sync puts the
 * bare text on the stream and goes through the table of the value's type: Add when writing, Get
 * when reading, with keep storing what is new.
 */
#include "core/assets/LiteralManager.h"

#include <mutex>

#include "sync/SynchronizerMem.h"

namespace game {

namespace {

const std::string& textOf(const AssetPath& path) {
    return path.path();
}
const std::string& textOf(const RaceType& race) {
    return race.rtype();
}

} // namespace

template <class T>
const std::string& LiteralTable<T>::Add(const T& val) {
    const std::string& text = textOf(val);
    if (!text.empty()) keep(val);
    // This is the text of the caller's value, not of the kept one, so the reference depends on
    // that value.
    return text;
}

template <class T>
T LiteralTable<T>::Get(std::string_view str) {
    if (str.empty()) return {};
    if (!LiteralManager::UseCached) return T(std::string(str));
    {
        const std::shared_lock lock(lock_);
        if (const T* kept = stringToKey_.find(str)) return *kept;
    }
    // Built outside the lock, as parsing a path can take time and FindBundleCache's own lock.
    return keep(T(std::string(str)));
}

template <class T>
T LiteralTable<T>::keep(const T& val) {
    {
        const std::shared_lock lock(lock_);
        if (const T* kept = stringToKey_.find(textOf(val))) return *kept;
    }
    const std::lock_guard lock(lock_);
    // Another thread may have added the text between the two locks, so it is looked up again and
    // the first value stays.
    const T* kept = stringToKey_.find(textOf(val));
    return kept ? *kept : stringToKey_.add(textOf(val), val);
}

template <class T>
void LiteralTable<T>::Clear() {
    const std::lock_guard lock(lock_);
    stringToKey_.clear();
}

// The templates are defined in this source file, so a new kind needs its line here, one for Sync
// below and a table in tables_.
template class LiteralTable<TexturePath>;
template class LiteralTable<ResourcePath>;
template class LiteralTable<SoundPath>;
template class LiteralTable<RaceType>;

LiteralManager* LiteralManager::Init(bool useCached) {
    static LiteralManager manager;
    UseCached = useCached;
    return Instance = &manager;
}

template <class T>
bool LiteralManager::Sync(const char*, T& val, SynchronizerMem& s, LiteralManager* literalManager) {
    if (!literalManager) return false;
    LiteralTable<T>& table = literalManager->table<T>();
    if (s.reading()) {
        val = table.Get(s.ReadString());
    } else {
        s.WriteString(table.Add(val));
    }
    return true;
}

template bool LiteralManager::Sync(const char*, TexturePath&, SynchronizerMem&, LiteralManager*);
template bool LiteralManager::Sync(const char*, ResourcePath&, SynchronizerMem&, LiteralManager*);
template bool LiteralManager::Sync(const char*, SoundPath&, SynchronizerMem&, LiteralManager*);
template bool LiteralManager::Sync(const char*, RaceType&, SynchronizerMem&, LiteralManager*);

} // namespace game
