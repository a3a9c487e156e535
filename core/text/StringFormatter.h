#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>

namespace game {

namespace internal {

// Replaces each "{...}" by the text for what stands in the braces.
std::string fillPlaceholders(std::string_view sourceString,
                             const std::function<std::string(std::string_view place)>& textOf);

} // namespace internal

// Fills the named places of a text: "{key}" or "{key:format}". Each key has a getter that makes its text of
// the arguments and of the format, which is empty where the place has none. There is no escape for braces; a
// place that is never closed is dropped.
template <class TArg>
class StringFormatter {
public:
    using Getter = std::function<std::string(const TArg& args, std::string_view format)>;
    using Getters = std::unordered_map<std::string, Getter>;

    StringFormatter() = default;
    explicit StringFormatter(Getters customFormatGetters) : getters_(std::move(customFormatGetters)) {}

    std::string Format(std::string_view sourceString, const TArg& args) const {
        return internal::fillPlaceholders(sourceString, [&](std::string_view place) {
            const auto [key, format] = ParseKeyFormat(place);
            return GetParsed(key, format, args);
        });
    }

    // The key and the format of "key:format". What follows a second colon does not count.
    static std::pair<std::string_view, std::string_view> ParseKeyFormat(std::string_view keyFormat) {
        const std::size_t colon = keyFormat.find(':');
        if (colon == std::string_view::npos) return {keyFormat, {}};
        const std::string_view format = keyFormat.substr(colon + 1);
        return {keyFormat.substr(0, colon), format.substr(0, format.find(':'))};
    }

    // A key without a getter gives the text "{key}", whatever its name.
    std::string GetParsed(std::string_view key, std::string_view format, const TArg& args) const {
        const auto getter = getters_.find(std::string(key));
        return getter == getters_.end() ? "{key}" : getter->second(args, format);
    }

private:
    Getters getters_;
};

} // namespace game
