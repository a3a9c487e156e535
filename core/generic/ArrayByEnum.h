#pragma once

#include <concepts>
#include <cstdint>
#include <deque>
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

    static int32_t Length() { return static_cast<int32_t>(IdxTable().size()); }

    // The key is a member or its number. These throw ArgumentException for a number that no member has.
    TValue& GetValue(auto key) { return values_[ToIdx(key)]; }
    const TValue& GetValue(auto key) const { return values_[ToIdx(key)]; }
    void SetValue(auto key, TValue value) { GetValue(key) = std::move(value); }

    // The place in a walk.
    static int32_t ToIdx(TEnum value) { return ToIdx(static_cast<int32_t>(value)); }
    static int32_t ToIdx(int32_t value) {
        const auto place = IdxTable().find(value);
        if (place == IdxTable().end()) throw ArgumentException("No member has the value " + toText(value));
        return place->second;
    }

    auto begin() { return values_.begin(); }
    auto end() { return values_.end(); }
    auto begin() const { return values_.begin(); }
    auto end() const { return values_.end(); }

private:
    static const std::unordered_map<int32_t, int32_t>& IdxTable() {
        static const auto table = [] {
            std::unordered_map<int32_t, int32_t> places;
            for (const TEnum member : EnumUtil<TEnum>::GetValues()) {
                places.emplace(static_cast<int32_t>(member), static_cast<int32_t>(places.size()));
            }
            return places;
        }();
        return table;
    }

    // The elements of a vector of bools are no bools.
    std::conditional_t<std::same_as<TValue, bool>, std::deque<TValue>, std::vector<TValue>> values_;
};

} // namespace game
