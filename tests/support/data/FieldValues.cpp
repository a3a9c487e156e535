/*
 * Walks through a record by the synchronizer interface and writes down each plain value as its key
 * and its bytes in hex. When it fills, each value is first replaced by one made from the running
 * count_, and nested objects, list elements and map entries are created on the way. When it does
 * not, the same walk notes what the record already holds. The notes stand in the order in which
 * the record visits its fields.
 */
#include "tests/support/data/FieldValues.h"

#include "core/assets/AssetPath.h"
#include "core/ids/GridPos.h"
#include "core/math/Vector3.h"
#include "core/text/Format.h"
#include "core/time/DateTimeOffset.h"
#include "core/values/RaceType.h"
#include "core/values/Tuple2.h"
#include "core/values/Vec3.h"
#include "tests/support/RecordBytes.h"

namespace game {

namespace {

template <class T>
struct ElementOf;
template <class T>
struct ElementOf<std::vector<T>> {
    using type = T;
};
template <class T>
struct ElementOf<HashSet<T>> {
    using type = T;
};

} // namespace

template <class T>
T FieldValues::next() {
    // Lists and maps take a number too, before their elements do: a list of int32_t that comes
    // first takes 1, and its elements become 3 and 4.
    const int32_t n = ++count_;
    if constexpr (std::same_as<T, bool>) {
        return true;
    } else if constexpr (std::is_arithmetic_v<T>) {
        // Types of fewer than 8 bytes get 1 to 100 and repeat after a hundred numbers: 1 gives 2,
        // 99 gives 100, 100 gives 1.
        return static_cast<T>(sizeof(T) == 8 ? n : n % 100 + 1); // fits all types, and ids differ
    } else if constexpr (std::same_as<T, std::string>) {
        return toText(n);
    } else if constexpr (std::same_as<T, TexturePath> || std::same_as<T, ResourcePath>) {
        return T(format("Icon/{0}.png", n));
    } else if constexpr (std::same_as<T, RaceType>) {
        return RaceType(toText(n));
    } else if constexpr (std::same_as<T, DateTimeOffset>) {
        return {n * DateTimeOffset::ticksPerDay};
    } else if constexpr (std::same_as<T, Tuple2> || std::same_as<T, GridPos>) {
        return T{n, n + 1};
    } else if constexpr (std::same_as<T, Vec3> || std::same_as<T, Vector3>) {
        const auto x = static_cast<float>(n);
        return T{x, x + 1, x + 2};
    } else if constexpr (requires { typename T::mapped_type; }) {
        T map;
        for (int i = 0; i < 2; ++i) map.add(next<typename T::key_type>(), next<typename T::mapped_type>());
        return map;
    } else {
        // Braces evaluate from left to right, so the first element gets the lower number.
        return T{next<typename ElementOf<T>::type>(), next<typename ElementOf<T>::type>()};
    }
}

template <class T>
void FieldValues::note(const char* key, T& value) {
    // A synchronizer for this value alone, so the bytes hold nothing of the fields before it.
    SynchronizerMem s(64);
    s.sync(key, value);
    values.push_back(format("{0}={1}", key, toHex(s.getBuffer())));
}

template <class T>
void FieldValues::transfer(const char* key, T& value) {
    if (fill_) {
        // A value that is reached through edit() is filled with the type that it holds, not with
        // its own.
        if constexpr (requires { value.edit(); }) {
            value.edit() = next<std::remove_cvref_t<decltype(*value)>>();
        } else {
            value = next<T>();
        }
    }
    note(key, value);
}

void FieldValues::sync(const char* key, ByteSegment& value, bool) {
    static constexpr uint8_t bytes[] = {3, 1, 4};
    if (fill_) value = std::span<const uint8_t>(bytes);
    List<uint8_t> copy = std::vector<uint8_t>(value->begin(), value->end());
    note(key, copy);
}

void FieldValues::syncEnumValue(const char* key, int32_t& value, EnumNames names) {
    if (fill_) {
        const std::vector<EnumMember>& members = names().members();
        // With three members and count_ at 3, the count goes to 4 and picks the member at index 1.
        // An enumeration without members gets a plain number.
        value = members.empty() ? next<int32_t>() : members[++count_ % members.size()].value;
    }
    note(key, value);
}

void FieldValues::syncEnumValues(const char* key, List<int32_t>& value, EnumNames names) {
    if (fill_) value = std::vector<int32_t>(2);
    // Each element is noted on its own under the key of the list, so an empty list leaves no note.
    for (std::size_t i = 0; i < value.size(); ++i) syncEnumValue(key, inPlace(value)[i], names);
}

void FieldValues::syncObject(const char*, ObjectField& value) {
    if (fill_) return value.create(*this);
    // An absent object leaves no note either.
    if (value.present()) value.visit(*this);
}

void FieldValues::syncObjects(const char*, ObjectList& value) {
    if (fill_) {
        value.reset(true);
        value.addFrom(*this);
        value.addFrom(*this);
    } else {
        for (std::size_t i = 0; i < value.size(); ++i) value.visit(i, *this);
    }
}

template <class Key>
void FieldValues::visit(ObjectMap<Key>& map) {
    if (fill_) {
        map.reset(true);
        // One entry is enough here. Its key is drawn from the count but not noted; the notes come
        // from the fields of the value.
        map.add(next<Key>(), [this](ObjectField& value) { value.create(*this); });
    } else {
        map.forEach([this](const Key&, ObjectField& value) { value.visit(*this); });
    }
}

void FieldValues::syncObjects(const char*, ObjectMap<int32_t>& value) {
    visit(value);
}

void FieldValues::syncObjects(const char*, ObjectMap<std::string>& value) {
    visit(value);
}

void FieldValues::syncInPlace(const char*, ObjectField& value) {
    // An object in place is part of its holder, so it is visited without being created or tested
    // for presence.
    value.visit(*this);
}

void FieldValues::syncInPlace(const char* key, ObjectList& value) {
    syncObjects(key, value);
}

void FieldValues::syncNullObjects(const char* key, ObjectList& value, int32_t) {
    syncObjects(key, value);
}

} // namespace game
