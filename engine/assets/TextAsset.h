/*
 * Keeps the bytes of a file in one string and hands out views of it, which hold only as long as
 * the asset lives.
 */
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "engine/assets/Asset.h"

namespace game {

// The bytes of a file as they are.
class TextAsset : public Asset {
public:
    static constexpr std::string_view extensions[] = {"txt", "json", "csv", "xml", "bytes"};
    static std::string read(const AssetFile& file) { return {file.bytes.begin(), file.bytes.end()}; }
    explicit TextAsset(std::string text) : text_(std::move(text)) {}

    // Without a byte-order mark.
    std::string_view text() const {
        // Has to be a view: substr() on the string itself would make a temporary, and the result
        // would point into it.
        const std::string_view text = text_;
        return text.starts_with("\xEF\xBB\xBF") ? text.substr(3) : text;
    }
    std::span<const uint8_t> bytes() const {
        return {reinterpret_cast<const uint8_t*>(text_.data()), text_.size()};
    }

private:
    std::string text_;
};

} // namespace game
