#pragma once

#include <string>
#include <utility>
#include <vector>

#include "core/text/Format.h"

namespace game {

// A text that a toast shows, by its key. Without a key it is none.
struct ToastKey {
    std::string category; // empty for "toasts"
    std::string key;
    std::vector<FormatArg> param; // for the places in the text

    static const ToastKey Null;

    ToastKey() = default;
    explicit ToastKey(std::string key) : key(std::move(key)) {}
    ToastKey(std::string category, std::string key, std::vector<FormatArg> param = {})
        : category(std::move(category)), key(std::move(key)), param(std::move(param)) {}

    explicit operator bool() const { return !key.empty(); }
};

} // namespace game
