#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "client/app/storage/AutoFeedSetting.h"
#include "core/text/NumberText.h"

// What the client keeps on this device between its runs.
namespace game::ClientSaveData {

// Texts by name, for the main thread. With rawKey name and text stand in the preferences as they are, else
// enciphered. What was never saved, or is damaged, reads as the empty text. Changes are on the disk at once.
std::string GetString(std::string_view key, bool rawKey = false);
void SetString(std::string_view key, std::string_view value, bool rawKey = false);
void RemoveKey(std::string_view key, bool rawKey = false);

namespace internal {

// How values stand in texts. What cannot be read is 0, false or empty.
template <class T>
requires std::is_arithmetic_v<T>
void read(std::string_view text, T& value) {
    tryParse(text, value);
}
void read(std::string_view text, std::string& value);
void read(std::string_view text, std::vector<std::string>& lines);
void read(std::string_view text, std::vector<int32_t>& numbers);
void read(std::string_view text, AutoFeedSetting& setting);

std::string write(std::integral auto value) {
    return toText(value);
}
inline std::string write(float value) {
    return toExactText(value);
}
std::string write(const std::string& value);
std::string write(const std::vector<std::string>& lines);
std::string write(const std::vector<int32_t>& numbers);
std::string write(const AutoFeedSetting& setting);

} // namespace internal

// One saved value.
template <class T>
class SaveDataField {
    using Default = std::conditional_t<std::same_as<T, std::string>, std::string_view, T>;

public:
    constexpr explicit SaveDataField(std::string_view name, Default defval = {}, bool rawKey = false)
        : name_(name), defval_(defval), rawKey_(rawKey) {}

    T get() const {
        const std::string text = GetString(name_, rawKey_);
        if (text.empty()) return T(defval_);
        T value{};
        internal::read(text, value);
        return value;
    }
    void set(const T& value) const { SetString(name_, internal::write(value), rawKey_); }

private:
    std::string_view name_;
    Default defval_; // as long as nothing is saved
    bool rawKey_;
};

} // namespace game::ClientSaveData
