#include "client/assets/text/KoreanParticles.h"

#include <algorithm>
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

// Puts what "(inside)after" becomes behind the text, and gives how many signs of it that has used up: 0 when
// there is no choice between particles.
std::size_t addParticle(std::u16string& text, char16_t inside, char16_t after) {
    constexpr std::size_t parentheses = 3; // with what is inside
    const auto ending = endingOf(text);
    if (!ending) return 0;
    if (const auto fits = choose(inside, after, *ending)) { // (이)가
        text += *fits;
        return parentheses + 1;
    }
    if (inside == u'으' || inside == u'이') { // (으)로, (이)라도
        const bool isNeeded = *ending == Ending::Consonant || (inside == u'이' && *ending == Ending::L);
        if (isNeeded) text += inside;
        return parentheses;
    }
    const auto endingBefore = endingOf(std::u16string_view(text).substr(0, text.size() - 1));
    const auto fits = endingBefore ? choose(text.back(), inside, *endingBefore) : std::nullopt;
    if (!fits) return 0;
    text.back() = *fits; // 을(를)
    return parentheses;
}

} // namespace

std::string chooseKoreanParticles(std::string_view text) {
    if (text.find('(') == std::string_view::npos) return std::string(text);
    const std::u16string from = toUtf16(text);
    std::u16string to;
    for (std::size_t i = 0; i < from.size();) {
        const bool isOneInParentheses = from[i] == u'(' && i + 2 < from.size() && from[i + 2] == u')';
        const char16_t after = i + 3 < from.size() ? from[i + 3] : u' ';
        const std::size_t used = isOneInParentheses ? addParticle(to, from[i + 1], after) : 0;
        if (used == 0) to += from[i];
        i += std::max<std::size_t>(used, 1);
    }
    return toUtf8(to);
}

} // namespace game
