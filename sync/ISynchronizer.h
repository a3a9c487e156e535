#pragma once

#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <type_traits>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/containers/HashSet.h"
#include "core/containers/Maybe.h"
#include "core/generic/EnumUtil.h"
#include "core/generic/Exception.h"
#include "sync/ISyncObject.h"
#include "sync/ObjectField.h"

namespace game {

class RaceType;
class ResourcePath;
class TexturePath;
struct DateTimeOffset;
struct GridPos;
struct Tuple2;
struct Vec3;
struct Vector3;

using ByteSegment = Maybe<std::span<const uint8_t>>;

// A record was written by another version of this code.
class CheckVersionErrorException : public Exception {
public:
    CheckVersionErrorException() : Exception("CheckVersionErrorException") {}
};

// Visits the fields of a record, to write or to fill them. A record names each field once, in its one
// operation `void sync(ISynchronizer& s)`, which serves both directions:
//
//     s.sync("level", level);
//
// The binary form carries no keys: there the sequence of calls is the format, so a record makes the same
// calls in the same order whether it is read or written.
class ISynchronizer {
public:
    virtual ~ISynchronizer() = default;

    virtual bool reading() const = 0;

    // Whoever makes objects himself for what he reads tells how much memory they take, before he makes them.
    // Throws when that is more than the input can account for.
    virtual void takeMemory(std::size_t /*bytes*/) {}

    // Call it before the first field. Reading throws CheckVersionErrorException for another version.
    virtual void checkVersion(int32_t version) = 0;

    virtual void sync(const char* key, bool& value) = 0;
    virtual void sync(const char* key, int8_t& value) = 0;
    virtual void sync(const char* key, uint8_t& value) = 0;
    virtual void sync(const char* key, uint16_t& value) = 0;
    virtual void sync(const char* key, int32_t& value) = 0;
    virtual void sync(const char* key, uint32_t& value) = 0;
    virtual void sync(const char* key, int64_t& value) = 0;
    virtual void sync(const char* key, uint64_t& value) = 0;
    virtual void sync(const char* key, float& value) = 0;
    virtual void sync(const char* key, double& value) = 0;
    // A team id travels only when it differs from the one visited before it.
    virtual void syncteamid(const char* key, uint64_t& value) = 0;

    virtual void sync(const char* key, Text& value) = 0;
    virtual void sync(const char* key, TexturePath& value) = 0;
    virtual void sync(const char* key, ResourcePath& value) = 0;
    virtual void sync(const char* key, RaceType& value) = 0;
    virtual void sync(const char* key, Tuple2& value) = 0;
    virtual void sync(const char* key, GridPos& value) = 0;
    virtual void sync(const char* key, Vector3& value) = 0;
    virtual void sync(const char* key, Maybe<Vec3>& value) = 0;
    virtual void sync(const char* key, DateTimeOffset& value) = 0;

    virtual void sync(const char* key, List<bool>& value) = 0;
    virtual void sync(const char* key, List<uint8_t>& value) = 0;
    virtual void sync(const char* key, List<int32_t>& value) = 0;
    virtual void sync(const char* key, List<int64_t>& value) = 0;
    virtual void sync(const char* key, List<uint64_t>& value) = 0;
    virtual void sync(const char* key, List<float>& value) = 0;
    virtual void sync(const char* key, List<std::string>& value) = 0;
    virtual void sync(const char* key, List<RaceType>& value) = 0;
    virtual void sync(const char* key, List<Vector3>& value) = 0;
    virtual void sync(const char* key, List<Vec3>& value) = 0;
    virtual void sync(const char* key, Maybe<HashSet<int32_t>>& value) = 0;
    virtual void sync(const char* key, Maybe<Dictionary<int32_t, int32_t>>& value) = 0;
    virtual void sync(const char* key, Maybe<Dictionary<int32_t, uint32_t>>& value) = 0;
    virtual void sync(const char* key, Maybe<Dictionary<int32_t, uint8_t>>& value) = 0;
    virtual void sync(const char* key, Maybe<Dictionary<uint8_t, uint8_t>>& value) = 0;
    virtual void sync(const char* key, Maybe<Dictionary<uint64_t, int32_t>>& value) = 0;

    // A byte array: a block of any length. (A list of uint8 is a list like the others and goes through sync.)
    // Reading an absent one keeps the value.
    virtual void syncbytes(const char* key, List<uint8_t>& value) = 0;
    // Bytes that are not copied: reading gives a view of the synchronizer's own input. Unless checkExist is
    // set, the bytes must be present and their absence is not carried.
    virtual void sync(const char* key, ByteSegment& value, bool checkExist) = 0;

    template <class E>
    requires std::is_enum_v<E>
    void syncenum(const char* key, E& value) {
        static_assert(std::is_same_v<std::underlying_type_t<E>, int32_t>);
        // In place: a copy that is written and read again around the call makes reading a fifth slower.
        syncEnumValue(key, reinterpret_cast<int32_t&>(value), &EnumUtil<E>::table);
    }
    template <class E>
    void syncenum(const char* key, List<E>& value);

    // An object that may be absent, held by shared_ptr, unique_ptr or Maybe, or a member that is always
    // there. Reading an absent one keeps the value.
    template <class Field>
    requires ObjectHolder<Field>
    void sync(const char* key, Field& value) {
        ObjectFieldOf<Field> field(value);
        syncObject(key, field);
    }
    template <class Field>
    requires ObjectHolder<Field>
    void sync(const char* key, List<Field>& value) {
        ObjectListOf<Field> list(value);
        syncObjects(key, list);
    }
    template <class Field>
    requires ObjectHolder<Field>
    void sync(const char* key, Maybe<Dictionary<int32_t, Field>>& value) {
        ObjectMapOf<int32_t, Field> map(value);
        syncObjects(key, map);
    }
    template <class Field>
    requires ObjectHolder<Field>
    void sync(const char* key, Maybe<Dictionary<std::string, Field>>& value) {
        ObjectMapOf<std::string, Field> map(value);
        syncObjects(key, map);
    }

    // An object that exists on both sides, visited in place: nothing says whether it is there.
    template <SyncObject T>
    void syncstr(const char* key, T& value) {
        ObjectFieldOf<T> field(value);
        syncInPlace(key, field);
    }
    template <SyncObject T>
    void syncstr(const char* key, List<T>& value) {
        ObjectListOf<T> list(value);
        syncInPlace(key, list);
    }

    // Objects that know themselves whether they stand for none. Only media with a fixed place for each field
    // look at maxCount.
    template <std::derived_from<ISyncObjectNullObject> T>
    void sync(const char* key, List<T>& value, int32_t maxCount) {
        ObjectListOf<T> list(value);
        syncNullObjects(key, list, maxCount);
    }

    // Texts, lists and dictionaries that are never absent: reading an absent one empties them.
    void sync(const char* key, std::string& value) { syncPresent(key, value); }
    template <class T>
    void sync(const char* key, std::vector<T>& value) {
        syncPresent(key, value);
    }
    template <class K>
    void sync(const char* key, HashSet<K>& value) {
        syncPresent(key, value);
    }
    template <class K, class V>
    void sync(const char* key, Dictionary<K, V>& value) {
        syncPresent(key, value);
    }
    template <class E>
    void syncenum(const char* key, std::vector<E>& value) {
        asMaybe(value, [&](List<E>& list) { syncenum(key, list); });
    }
    template <class T>
    void syncstr(const char* key, std::vector<T>& value) {
        asMaybe(value, [&](List<T>& list) { syncstr(key, list); });
    }

protected:
    using EnumNames = const EnumTable& (*)();

    // What the templates above become, whatever the type of the enumeration or object.
    virtual void syncEnumValue(const char* key, int32_t& value, EnumNames names) = 0;
    virtual void syncEnumValues(const char* key, List<int32_t>& value, EnumNames names) = 0;
    virtual void syncObject(const char* key, ObjectField& value) = 0;
    virtual void syncObjects(const char* key, ObjectList& value) = 0;
    virtual void syncObjects(const char* key, ObjectMap<int32_t>& value) = 0;
    virtual void syncObjects(const char* key, ObjectMap<std::string>& value) = 0;
    virtual void syncInPlace(const char* key, ObjectField& value) = 0;
    virtual void syncInPlace(const char* key, ObjectList& value) = 0;
    virtual void syncNullObjects(const char* key, ObjectList& value, int32_t maxCount) = 0;

private:
    template <class T>
    void syncPresent(const char* key, T& value) {
        asMaybe(value, [&](Maybe<T>& field) { sync(key, field); });
    }
    template <class T, class Visit>
    void asMaybe(T& value, Visit visit) {
        Maybe<T> field;
        if (!reading()) field.edit() = value;
        visit(field);
        if (reading()) value = std::move(field.edit());
    }
};

template <class E>
void ISynchronizer::syncenum(const char* key, List<E>& value) {
    List<int32_t> numbers;
    if (value.present()) {
        numbers.edit().reserve(value.size());
        for (const E element : value) numbers.edit().push_back(static_cast<int32_t>(element));
    }
    syncEnumValues(key, numbers, &EnumUtil<E>::table);
    if (!reading()) return;
    value.reset();
    if (numbers.present()) value.edit().reserve(numbers.size());
    for (const int32_t number : numbers) value.edit().push_back(EnumUtil<E>::Convert(number));
}

} // namespace game
