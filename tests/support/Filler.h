/*
 * Acts as a synchronizer that claims to read, but makes up values instead of taking them from
 * bytes. fillIn hands itself to the message's sync, which calls back for its fields, and objects
 * within objects lead back here one level deeper. Two bounds end this: a depth beyond which
 * objects are not filled, and a budget of values for one message. The draws depend on the seed and
 * the public pools, so a failing message can be made again.
 */
#pragma once

#include <cmath>
#include <cstdint>
#include <random>
#include <string>
#include <vector>

#include "core/generic/Exception.h"
#include "core/math/Vector3.h"
#include "core/values/RaceType.h"
#include "core/values/Vec3.h"
#include "sync/ValueSynchronizer.h"

namespace game {

// Fills a message with what hurts: limits, absent records, the same thing again, and what is there.
class Filler final : public ValueSynchronizer<Filler> {
public:
    // The same seed, pools and order of messages give the same values again.
    explicit Filler(unsigned seed) : random_(seed) {}

    // A test may put its own values in these pools, but must not empty them: a draw from an empty
    // one would divide by zero.
    std::vector<uint64_t> ids{0, 1, 2, 100, UINT64_MAX, uint64_t{1} << 63};
    // The repeated 1 is drawn three times in eleven, so that plain values are not lost among the
    // limits.
    std::vector<int32_t> numbers{0, 1, 1, 1, 2, 3, 10, 100, -1, INT32_MAX, INT32_MIN};
    std::vector<std::string> texts{"", "\xff\xc3<size=900>", std::string(3000, 'a')};

    // False for one that no reader would take.
    bool fillIn(ISyncObject& message) {
        left_ = mostValues;
        try {
            message.sync(*this);
            return true;
        } catch (const Exception&) {
            return false;
        }
    }

    // Makes messages take the values over instead of writing out their own.
    bool reading() const override { return true; }
    using ValueSynchronizer::sync;
    void checkVersion(int32_t) override {}
    void syncteamid(const char*, uint64_t& value) override { fill(value); }
    void syncbytes(const char*, List<uint8_t>& value) override { fill(value); }
    void sync(const char*, ByteSegment&, bool) override {}
    template <class T>
    [[gnu::used]] void transfer(const char*, T& value) {
        countValue();
        fill(value);
    }

private:
    static constexpr int deepest = 4, mostValues = 100'000; // as bytes end

    void countValue() { // also of what is absent, of which there may be millions
        // The 100001st value of a message throws, and fillIn turns that into false.
        if (--left_ < 0) throw FormatException("It has an end");
    }
    std::size_t below(std::size_t count) { return random_() % count; }
    template <class T>
    const T& oneOf(const std::vector<T>& all) {
        return all[below(all.size())];
    }

    template <class T>
    void fill(T& value) {
        if constexpr (std::is_floating_point_v<T>) {
            // One draw in twenty is not a number.
            value = below(20) == 0 ? NAN : static_cast<T>(oneOf(numbers));
        } else if constexpr (std::is_same_v<T, uint64_t>) {
            value = oneOf(ids);
        } else if constexpr (std::is_arithmetic_v<T>) {
            // The cast narrows for smaller types: -1 becomes 255 in a uint8_t.
            value = static_cast<T>(oneOf(numbers));
        } else if constexpr (std::is_assignable_v<T&, std::string>) {
            value = oneOf(texts);
        } // all else is as it is made
    }
    template <class T>
    void fill(List<T>& value) {
        value.reset();
        for (std::size_t count = below(4); count > 0; --count) {
            T element{};
            fill(element);
            // Puts in the same element once or twice, so that duplicates are common; three rounds
            // give at most 6 elements.
            value.edit().insert(value.edit().end(), 1 + below(2), element);
        }
    }
    template <class Key, class T>
    void fill(Maybe<Dictionary<Key, T>>& value) {
        value.reset();
        Key key{};
        T element{};
        fill(key);
        fill(element);
        // Stays absent one time in three.
        if (below(3)) value.edit().add(key, element);
    }
    void syncEnumValue(const char*, int32_t& value, EnumNames) override {
        // Half of the draws are from 0 to 11, where names are likely, and half from the limits,
        // which may have no name.
        value = below(2) ? oneOf(numbers) : static_cast<int32_t>(below(12));
    }
    void syncEnumValues(const char*, List<int32_t>& value, EnumNames) override { fill(value); }
    void syncObject(const char*, ObjectField& value) override {
        countValue();
        // Absent one time in five, and at the deepest level without a draw.
        if (below(5) == 0 || depth_ == deepest) return;
        ++depth_;
        value.create(*this);
        --depth_;
    }
    void syncObjects(const char*, ObjectList& value) override {
        // Absent one time in six; a list at the deepest level can be present, but stays empty.
        value.reset(below(6) != 0);
        if (!value.present() || depth_ == deepest) return;
        ++depth_;
        for (std::size_t count = below(4); count > 0; --count)
            below(6) ? value.addFrom(*this) : value.addAbsent();
        --depth_;
    }
    template <class Key>
    void fill(ObjectMap<Key>& value, const std::vector<Key>& keys) {
        value.reset(below(6) != 0);
        if (!value.present() || depth_ == deepest) return;
        ++depth_;
        // At most one entry, whose object is filled like any other field and so may be absent
        // itself.
        if (below(2)) value.add(oneOf(keys), [this](ObjectField& field) { syncObject({}, field); });
        --depth_;
    }
    void syncObjects(const char*, ObjectMap<int32_t>& value) override { fill(value, numbers); }
    void syncObjects(const char*, ObjectMap<std::string>& value) override { fill(value, texts); }
    // The object is part of its owner, so it is visited where it is and does not count as a level.
    void syncInPlace(const char*, ObjectField& value) override { value.visit(*this); }
    void syncInPlace(const char* key, ObjectList& value) override { syncObjects(key, value); }
    void syncNullObjects(const char* key, ObjectList& value, int32_t) override { syncObjects(key, value); }

    std::mt19937 random_;
    int depth_ = 0, left_ = mostValues;
};

} // namespace game
