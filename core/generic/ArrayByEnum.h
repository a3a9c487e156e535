#pragma once

#include <concepts>
#include <cstdint>
#include <deque>
#include <iterator>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "core/generic/EnumUtil.h"
#include "core/generic/Exception.h"
#include "core/text/NumberText.h"

namespace game {

// One value for each member of an enumeration, found by the member or its number. A walk gives them in the
// order of EnumUtil::GetValues; two names of one number share a value.
template <class TEnum, class TValue>
class ArrayByEnum {
public:
    using value_type = TValue;

    // Default values.
    ArrayByEnum() : values_(Length()) {}
    // The factory is called once for each.
    template <std::invocable Factory>
    explicit ArrayByEnum(Factory&& factory) : ArrayByEnum() {
        InitValues(factory);
    }

    template <std::invocable Factory>
    void InitValues(Factory&& factory) {
        for (TValue& value : values_) value = factory();
    }

    static int32_t Length() { return places().count; }
    // Whether a member has that number.
    static bool HasValue(auto key) { return places().find(static_cast<int32_t>(key)) >= 0; }

    // The key is a member or its number. These throw ArgumentException for a number that no member has.
    TValue& GetValue(auto key) { return values_[ToIdx(key)]; }
    const TValue& GetValue(auto key) const { return values_[ToIdx(key)]; }
    void SetValue(auto key, TValue value) { GetValue(key) = std::move(value); }

    // The place in a walk.
    static int32_t ToIdx(TEnum value) { return ToIdx(static_cast<int32_t>(value)); }
    static int32_t ToIdx(int32_t value) {
        const int32_t place = places().find(value);
        if (place < 0) throw ArgumentException("No member has the value " + toText(value));
        return place;
    }

    auto begin() { return values_.begin(); }
    auto end() { return values_.end(); }
    auto begin() const { return values_.begin(); }
    auto end() const { return values_.end(); }

private:
    // Where the value of each number is. Small numbers have a table: battles ask for abilities all the time.
    struct Places {
        static constexpr int32_t nearEnd = 4096;

        int32_t count = 0;
        std::vector<int32_t> near;
        std::unordered_map<int32_t, int32_t> others;

        Places() {
            for (const TEnum member : EnumUtil<TEnum>::GetValues()) {
                const int32_t value = static_cast<int32_t>(member);
                if (find(value) >= 0) continue;
                if (value < 0 || value >= nearEnd) {
                    others[value] = count++;
                    continue;
                }
                if (value >= std::ssize(near)) near.resize(value + 1, -1);
                near[value] = count++;
            }
        }

        int32_t find(int32_t value) const { // -1 for none
            if (value >= 0 && value < std::ssize(near)) return near[value];
            const auto place = others.find(value);
            return place == others.end() ? -1 : place->second;
        }
    };
    static const Places& places() {
        static const Places found;
        return found;
    }

    // The elements of a vector of bools are no bools.
    std::conditional_t<std::same_as<TValue, bool>, std::deque<TValue>, std::vector<TValue>> values_;
};

} // namespace game
