/*
 * Cuts a text with tags into parts, so that its beginning can be shown with its markup intact.
 * buildParts gives each part the tags open around it, and build opens and closes them anew per
 * part. Lengths count UTF-16 units without tags.
 */
#include "client/hud/dialogs/TextScroller.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "core/text/Utf16.h"

namespace game {

TextScroller::Tag::Tag(std::string whole) : tag(std::move(whole)) {
    // "<color=#fff>" gives the type color and the end "</color>"; "<b>", having no '=', is cut
    // before its '>'.
    const std::size_t end = std::min(tag.find('='), tag.size() - 1);
    tagtype = tag.substr(1, end - 1);
    endtag = "</" + tagtype + ">";
}

// Starts at 1 so that positions run from 0 letters to all: "Hi" gives 3, for 0, 1 and 2.
TextScroller::TextScroller(std::string_view txt) : totalLength(1), parts(buildParts(txt)) {
    for (const Part& part : parts) totalLength += utf16Length(part.parttext);
}

std::vector<TextScroller::Part> TextScroller::buildParts(std::string_view txt) {
    std::vector<Part> parts;
    std::vector<Tag> open;
    std::string plain;
    const auto endPart = [&] {
        // Stores the tags as they are now, so it must run before open changes. "a<b>c</b>d" gives
        // a, c within b, and d.
        if (!plain.empty()) parts.push_back({open, std::exchange(plain, {})});
    };
    std::size_t at = 0;
    for (;;) {
        const std::size_t start = txt.find('<', at), end = txt.find('>', start);
        if (start == txt.npos || end == txt.npos) break;
        const std::string_view tag = txt.substr(start, end + 1 - start);
        plain += txt.substr(at, start - at);
        at = end + 1;
        if (!tag.starts_with("</")) {
            endPart();
            open.emplace_back(std::string(tag));
            continue;
        }
        const auto closed = std::ranges::find(open | std::views::reverse, tag, &Tag::endtag);
        if (closed == open.rend()) {
            // An end tag that closes nothing stays visible as text.
            plain += tag;
        } else {
            endPart();
            open.erase(std::next(closed).base());
        }
    }
    plain += txt.substr(at);
    endPart();
    return parts;
}

static std::string firstOf(const std::string& text, int32_t count) {
    const std::u16string units = toUtf16(text);
    auto end = static_cast<std::size_t>(count);
    // Never cuts a surrogate pair: if the limit falls between its halves, the whole character
    // waits for the next position.
    if (end < units.size() && isSecondHalf(units[end])) --end;
    return toUtf8(units.substr(0, end));
}

std::string TextScroller::build(int32_t len) const {
    std::string text;
    for (const Part& part : parts) {
        const int32_t length = utf16Length(part.parttext);
        for (const Tag& each : part.tags) text += each.tag;
        text += len < length ? firstOf(part.parttext, len) : part.parttext;
        for (const Tag& each : part.tags | std::views::reverse) text += each.endtag;
        // Stops before the next part would add empty tags. For "ab<b>cd</b>", 2 gives "ab" and 3
        // gives "ab<b>c</b>".
        if (len <= length) break;
        len -= length;
    }
    return text;
}

} // namespace game
