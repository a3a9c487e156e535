#include "client/assets/text/KoreanParticles.h"

#include <array>
#include <optional>

#include "core/text/Utf16.h"

namespace game {

namespace {

enum class Ending { Vowel, Consonant, L }; // after L, "로" stands as after a vowel

constexpr std::array<std::u16string_view, 5> pairs = {u"은는", u"이가", u"을를", u"과와", u"아야"};

// The one of the two that fits, none when they are no pair.
std::optional<char16_t> choose(char16_t a, char16_t b, Ending ending) {
    for (const std::u16string_view pair : pairs) {
        if ((pair[0] == a && pair[1] == b) || (pair[0] == b && pair[1] == a))
            return pair[ending == Ending::Vowel];
    }
    return std::nullopt;
}

std::optional<Ending> endingOf(std::u16string_view word) {
    while (!word.empty()) {
        const char16_t last = word.back();
        const std::size_t tag = last == u'>' ? word.rfind(u'<') : std::u16string_view::npos;
        if (tag != std::u16string_view::npos) {
            word = word.substr(0, tag);
        } else if (std::u16string_view(u"'\"’”」』])").find(last) != std::u16string_view::npos) {
            word.remove_suffix(1);
        } else if (last >= 0xAC00 && last <= 0xD7A3) {
            const int final = (last - 0xAC00) % 28;
            return final == 0 ? Ending::Vowel : final == 8 ? Ending::L : Ending::Consonant;
        } else if (last >= u'0' && last <= u'9') { // as they are read
            using enum Ending;
            return std::array{
                Consonant, L, Vowel, Consonant, Vowel, Vowel, Consonant, L, L, Vowel}[last - u'0'];
        } else {
            break;
        }
    }
    return std::nullopt;
}

} // namespace

std::string chooseKoreanParticles(std::string_view text) {
    if (text.find('(') == std::string_view::npos) return std::string(text);
    const std::u16string from = toUtf16(text);
    std::u16string to;
    for (std::size_t i = 0; i < from.size(); ++i) {
        const bool one = from[i] == u'(' && i + 2 < from.size() && from[i + 2] == u')';
        if (!one) {
            to += from[i];
            continue;
        }
        const char16_t inside = from[i + 1];
        const char16_t after = i + 3 < from.size() ? from[i + 3] : u' ';
        if (const auto ending = endingOf(to)) {
            if (const auto fits = choose(inside, after, *ending)) { // (이)가
                to += *fits;
                i += 3;
                continue;
            }
            if (inside == u'으' || inside == u'이') { // (으)로, (이)라도
                const bool needed = *ending == Ending::Consonant || (inside == u'이' && *ending == Ending::L);
                if (needed) to += inside;
                i += 2;
                continue;
            }
            const auto before = endingOf(std::u16string_view(to).substr(0, to.size() - 1));
            const auto fits = before ? choose(to.back(), inside, *before) : std::nullopt;
            if (fits) { // 을(를)
                to.back() = *fits;
                i += 2;
                continue;
            }
        }
        to += from[i];
    }
    return toUtf8(to);
}

} // namespace game
