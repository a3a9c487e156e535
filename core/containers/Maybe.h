#pragma once

#include <concepts>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "core/containers/CommonTemplates.h"

namespace game {

// A value that may be absent. Reading an absent one gives the empty value, so it can be walked, compared
// and passed on without a test; edit() makes it present. Empty and absent stay apart, since stored data
// and messages carry both. `field = {}` makes it absent again.
template <class T>
class Maybe {
public:
    Maybe() = default;
    Maybe(std::nullopt_t) {}
    Maybe(std::nullptr_t) = delete;

    template <class U = T>
    requires(!std::same_as<std::remove_cvref_t<U>, Maybe> &&
             (std::is_convertible_v<U, T> ||
              (std::same_as<T, std::string> && std::is_convertible_v<U, std::string_view>))) Maybe(U&& value)
        : value_(std::forward<U>(value)), present_(true) {}

    // Lists and dictionaries take their elements in braces.
    template <class C = T>
    Maybe(std::initializer_list<typename C::value_type> items) : value_(items), present_(true) {}

    bool present() const { return present_; }
    bool absent() const { return !present_; }

    const T& get() const { return value_; }
    operator const T&() const { return value_; }
    operator std::string_view() const requires std::same_as<T, std::string> { return value_; }
    const T& operator*() const { return value_; }
    const T* operator->() const { return &value_; }

    T& edit() {
        present_ = true;
        return value_;
    }
    void reset() { *this = Maybe(); }

    // Containers are read in place.
    auto begin() const requires requires(const T& value) { value.begin(); }
    { return value_.begin(); }
    auto end() const requires requires(const T& value) { value.end(); }
    { return value_.end(); }
    auto size() const { return value_.size(); }
    bool empty() const { return value_.empty(); }
    template <class Index>
    decltype(auto) operator[](const Index& index) const {
        return value_[index];
    }

    // Two of them are equal when both are absent or both hold equal values. Against a plain value, an
    // absent one counts as the empty value.
    friend bool operator==(const Maybe& a, const Maybe& b) {
        return a.present_ == b.present_ && a.value_ == b.value_;
    }
    template <std::same_as<Maybe> M, class U>
    requires(!std::same_as<U, Maybe> && std::equality_comparable_with<const T&, const U&>) friend bool
    operator==(const M& a, const U& b) {
        return a.value_ == b;
    }

private:
    T value_{};
    bool present_ = false;
};

using Text = Maybe<std::string>;

template <class T>
using List = Maybe<std::vector<T>>;

} // namespace game
