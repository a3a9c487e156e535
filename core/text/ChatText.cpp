/*
 * Makes what a player has written fit to be shown to others, and lets a caller change its words
 * without touching the link tags. Both clean and plain first turn control characters into blanks
 * with readable and then drop markup with withoutTags; clean does the latter piece by piece,
 * around and inside the links it keeps. changeBetweenTags expects the result of clean and walks
 * over it from tag to tag with firstTag. No state is kept between calls.
 */
#include "core/text/ChatText.h"

#include <algorithm>
#include <cctype>
#include <vector>

namespace game {

static std::string readable(std::string_view written) {
    const auto isControl = [](char each) { return static_cast<unsigned char>(each) < ' ' || each == 127; };
    std::string text(written);
    std::ranges::replace_if(text, isControl, ' ');
    for (std::size_t i = 1; i < text.size(); ++i) { // those of two bytes, which a terminal may obey, too
        // In UTF-8 these are U+0080 to U+009F, the bytes C2 80 to C2 9F; C2 A0, the no-break
        // space, stays. Both bytes are blanked, for one alone would be broken UTF-8.
        const bool isLongControl = text[i - 1] == '\xC2' && static_cast<unsigned char>(text[i]) < 0xA0;
        if (isLongControl) text[i - 1] = text[i] = ' ';
    }
    return text;
}

// Takes out all that may begin or end a tag. What is left cannot join to a new one.
static std::string withoutTags(std::string_view text) {
    const std::string_view closed = text.substr(0, text.rfind('>') + 1); // no tag ends behind that
    std::string left;
    for (std::size_t at = 0; at < text.size(); ++at) {
        const char next = at + 1 < text.size() ? text[at + 1] : ' ';
        // A "<" before another "<" counts too: "<<i>b>" leaves only "b>", while keeping the first
        // one would give "<b>" once "<i>" is gone. In "1 < 2" it stays.
        const bool begins = text[at] == '<' && (std::isalpha(static_cast<unsigned char>(next)) ||
                                                next == '/' || next == '#' || next == '<');
        if (!begins) {
            left += text[at];
            continue;
        }
        const std::size_t end = next == '<' ? text.npos : closed.find('>', at);
        if (end != text.npos) at = end;
    }
    return left;
}

std::string ChatText::plain(std::string_view written) {
    return withoutTags(readable(written));
}

std::string ChatText::clean(std::string_view written) {
    std::vector<std::string_view> links = {"chr", "raid", "guild", "item", "castle", "guildexpdungeon"};
    const std::string text = readable(written);
    std::string cleaned;
    std::size_t done = 0;
    for (std::size_t at = text.find('<'); at != text.npos; at = text.find('<', at + 1)) {
        // The ">" must follow at once, so "guild" does not match "<guildexpdungeon>". The first
        // compare also proves that the second one starts within the text, where compare would
        // otherwise throw.
        const auto isHere = [&](std::string_view id) {
            return text.compare(at + 1, id.size(), id) == 0 && text.compare(at + 1 + id.size(), 1, ">") == 0;
        };
        const auto id = std::ranges::find_if(links, isHere);
        if (id == links.end()) continue;
        const std::string opening = "<" + std::string(*id) + ">", closing = "</" + std::string(*id) + ">";
        const std::size_t inside = at + opening.size();
        const std::size_t end = text.find(closing, inside);
        if (end == text.npos) {
            links.erase(id); // no later one is closed either
            continue;
        }
        const std::string linked = withoutTags(std::string_view(text).substr(inside, end - inside));
        const std::size_t next = end + closing.size();
        if (!linked.empty()) { // else its tags are taken out with the text around them
            cleaned +=
                withoutTags(std::string_view(text).substr(done, at - done)) + opening + linked + closing;
            done = next;
        }
        at = next - 1;
    }
    return cleaned + withoutTags(std::string_view(text).substr(done));
}

// The first tag of a cleaned text; without its end none.
static std::string_view firstTag(std::string_view cleaned) {
    for (std::size_t at = cleaned.find('<'); at != cleaned.npos; at = cleaned.find('<', at + 1)) {
        const char next = at + 1 < cleaned.size() ? cleaned[at + 1] : ' ';
        const std::size_t end = cleaned.find('>', at);
        const bool isTag = next == '/' || std::isalpha(static_cast<unsigned char>(next));
        if (isTag && end != cleaned.npos) return cleaned.substr(at, end + 1 - at);
    }
    return cleaned.substr(cleaned.size());
}

std::string ChatText::changeBetweenTags(std::string_view cleaned, const Change& change) {
    std::string changed;
    while (!cleaned.empty()) {
        const std::string_view tag = firstTag(cleaned);
        // firstTag gives a view into cleaned, at its end when there is no tag, so this distance is
        // the length of the words before it. For "<chr>Ann</chr>" change gets "" and then "Ann".
        const std::size_t written = tag.data() - cleaned.data();
        changed += change(cleaned.substr(0, written));
        changed += tag;
        cleaned.remove_prefix(written + tag.size());
    }
    return changed;
}

} // namespace game
