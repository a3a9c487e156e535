/*
 * Turns text with tags into lines of pieces that are ready to draw, each piece with one look and
 * one place. Reader first splits the whole text into measured characters, each with the index of
 * its look; breakLines() then cuts these into ranges, and RichText::read() joins neighbours of the
 * same look into pieces. shorten() works later on that result: it drops lines and puts dots at the
 * end of what was cut. It needs the lines and pieces in the order in which read() leaves them.
 */
#include "engine/ui/RichText.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <map>

#include "core/text/TextUtil.h"
#include "core/text/Utf16.h"
#include "core/values/ColorText.h"

namespace game {

namespace {

// The piece serves as a pattern: read() copies it for each run of characters, then fills in text,
// place and width.
struct Look {
    RichText::Piece piece;
    float indent = 0;
};
struct Character {
    char32_t code; // 0: the sprite of its look
    // An index, since the list of looks still grows while characters are added.
    std::size_t look;
    float width = 0;
};

Maybe<Color> readColor(std::string_view text) {
    static constexpr std::pair<std::string_view, Color> names[] = {
        {"black", {0, 0, 0}},         {"white", {1, 1, 1}},
        {"red", {1, 0, 0}},           {"green", {0, 0.5f, 0}},
        {"blue", {0, 0, 1}},          {"yellow", {1, 0.92f, 0.016f}},
        {"orange", {1, 0.5f, 0}},     {"grey", {0.5f, 0.5f, 0.5f}},
        {"gray", {0.5f, 0.5f, 0.5f}}, {"purple", {0.63f, 0.13f, 0.94f}},
        {"cyan", {0, 1, 1}},          {"lime", {0, 1, 0}}};
    // Names count in any case. What is neither a name nor a colour that parseColor() reads comes
    // back absent, and open() then keeps the current colour.
    const auto named = std::ranges::find(names, toLower(text), [](const auto& each) { return each.first; });
    if (named != std::end(names)) return named->second;
    return parseColor(text);
}

// "30", "50%", "+4": the number that it means beside the usual one.
float readSize(std::string_view text, float usual) {
    // With a usual size of 20, "30" gives 30, "50%" gives 10, "+4" gives 24 and "-4" gives 16. The
    // plus is taken off because from_chars does not read it, while it does read a minus.
    const bool adds = text.starts_with('+') || text.starts_with('-');
    if (text.starts_with('+')) text.remove_prefix(1);
    float number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // Written with a negation so that "nan", which from_chars accepts, also falls back to the
    // usual size.
    if (error != std::errc() || !(std::abs(number) < 10'000)) return usual;
    if (end != text.data() + text.size() && *end == '%') return std::max(0.0f, usual * number / 100);
    return std::max(0.0f, adds ? usual + number : number);
}

std::u32string codesOf(std::string_view text) {
    const std::u16string units = toUtf16(text);
    std::u32string codes;
    for (std::size_t i = 0; i < units.size(); ++i) {
        char32_t code = units[i];
        // Joins the two halves of a surrogate pair: D83D and DE00 give 0x10000 + 0xF400 + 0x200 =
        // 0x1F600. Each first half is taken to have its second right after it.
        if (code >= 0xD800 && code < 0xDC00) code = 0x10000 + ((code - 0xD800) << 10) + (units[++i] - 0xDC00);
        codes += code;
    }
    return codes;
}

// Splits the text into characters and the looks that its tags give them.
class Reader {
public:
    Reader(const RichText::Measure& measure, RichText& result) : measure_(measure), result_(result) {
        // There is a look from the start, so looks.back() can be used before any tag has come.
        addLook();
    }

    std::vector<Character> characters;
    std::vector<Look> looks;

    void read(std::string_view text) {
        std::size_t end = 0; // of the tag that may begin next
        for (std::size_t at = 0; at < text.size();) {
            const std::size_t begin = measure_.tags ? std::min(text.find('<', at), text.size()) : text.size();
            add(text.substr(at, begin - at));
            if (begin == text.size()) return;
            // Looks for the next '>' only when the last one found lies behind. Once there is none
            // it stays npos, so a text full of '<' is not searched to its end again for each of
            // them.
            if (end != text.npos && end <= begin) end = text.find('>', begin);
            const bool isTag = end != text.npos && readTag(text.substr(begin + 1, end - begin - 1));
            if (!isTag) add("<");
            // What is no tag shows its '<' as text, and reading goes on right after it: a real tag
            // may still begin before the same '>'.
            at = isTag ? end + 1 : begin + 1;
        }
    }

private:
    struct Tag {
        Maybe<Color> color;
        float number = 0; // a size or an indent
        int32_t link = -1;
    };

    void add(std::string_view text) {
        for (const char32_t code : codesOf(text)) {
            if (code != '\r') push(code);
        }
        // A link collects the text within it here. Sprites and the br tag go straight to push()
        // and add nothing to it.
        const int32_t link = looks.back().piece.link;
        if (link >= 0) result_.links[link].text += text;
    }

    void push(char32_t code) {
        const float size = looks.back().piece.size;
        // A line break takes no room, and a sprite as much as an 'M' of the current size.
        const float width = code == '\n' ? 0 : measure_.widthOf(measure_.font, code == 0 ? 'M' : code, size);
        characters.push_back({code, looks.size() - 1, width});
    }

    // False for what is no tag.
    bool readTag(std::string_view tag) {
        // The first list changes the look. Tags of the second are swallowed without effect, and
        // any other name makes the whole thing plain text.
        static constexpr std::string_view shown[] = {"color", "size", "b", "i", "u", "s", "link", "indent"};
        static constexpr std::string_view unseen[] = {
            "align",  "alpha", "cspace",   "font", "gradient",  "line-height",
            "margin", "mark",  "material", "nobr", "mspace",    "pos",
            "space",  "style", "sub",      "sup",  "uppercase", "voffset"};
        constexpr std::size_t longestName = 11;
        const bool closes = tag.starts_with('/');
        if (closes) tag.remove_prefix(1);
        if (tag.starts_with('#')) return parseColor(tag).present() && open("color", tag);
        // Looks for '=' no further than the longest name reaches, so a long stretch between '<'
        // and '>' is turned down before it is copied.
        const std::size_t equals = std::min(tag.substr(0, longestName + 1).find('='), tag.size());
        if (equals > longestName) return false;
        const std::string name = toLower(tag.substr(0, equals));
        std::string_view value = tag.substr(std::min(tag.size(), equals + 1));
        if (value.size() > 1 && value.front() == '"' && value.back() == '"') {
            value = value.substr(1, value.size() - 2);
        }
        if (std::ranges::count(shown, name)) return closes ? close(name) : open(name, value);
        if (name == "br") return push('\n'), true;
        if (name != "sprite") return std::ranges::count(unseen, name) > 0;
        if (!closes) {
            // The sprite gets a look for itself alone. The second addLook() builds one from the
            // open tags again, so the text that follows does not carry the sprite.
            addLook();
            looks.back().piece.sprite = value;
            push(0);
            addLook();
        }
        return true;
    }

    bool open(std::string_view name, std::string_view value) {
        Tag tag;
        if (name == "color") tag.color = readColor(value);
        // An unreadable colour repeats the current one but is still put on the stack, so that its
        // closing tag does not take off the colour outside it.
        if (tag.color.absent()) tag.color = looks.back().piece.color;
        // Counts from the usual size, not from that of the tag around it: "+4" within "+4" is
        // still 4 more, not 8.
        if (name == "size") tag.number = readSize(value, measure_.size);
        if (name == "indent") tag.number = readSize(value, 0);
        if (name == "link") {
            tag.link = static_cast<int32_t>(result_.links.size());
            result_.links.push_back({std::string(value), ""});
        }
        open_[std::string(name)].push_back(tag);
        addLook();
        return true;
    }
    bool close(std::string_view name) {
        const auto tags = open_.find(name);
        // A closing tag without an open one is swallowed, too. Only the last tag of the same name
        // is closed, so tags may overlap: closing b leaves an i that was opened after it.
        if (tags == open_.end()) return true;
        tags->second.pop_back();
        // No empty list may stay: addLook() takes the last tag of each name, and the name alone
        // already makes text bold or italic.
        if (tags->second.empty()) open_.erase(tags);
        addLook();
        return true;
    }

    // What all open tags give together: the last one of each name.
    void addLook() {
        // Starts from the plain look each time, so a closed tag leaves nothing behind. Looks
        // already added stay as they are, since characters refer to them.
        Look look;
        look.piece.size = measure_.size;
        for (const auto& [name, tags] : open_) {
            const Tag& tag = tags.back();
            if (name == "color") look.piece.color = tag.color;
            if (name == "size") look.piece.size = tag.number;
            if (name == "indent") look.indent = tag.number;
            if (name == "link") look.piece.link = tag.link;
            look.piece.bold |= name == "b";
            look.piece.italic |= name == "i";
            look.piece.underlined |= name == "u";
            look.piece.struck |= name == "s";
        }
        looks.push_back(std::move(look));
    }

    const RichText::Measure& measure_;
    RichText& result_;
    std::map<std::string, std::vector<Tag>, std::less<>> open_; // by name, the last one last
};

bool isHangul(char32_t code) {
    return (code >= 0x3130 && code < 0x3190) || (code >= 0xA960 && code < 0xA980) ||
           (code >= 0xAC00 && code < 0xD800);
}

// Lines also end between these. Korean has blanks between its words.
bool standsAlone(char32_t code) {
    // Korean lies within this range and has to be taken out again.
    return code >= 0x2E80 && code < 0xFB00 && !isHangul(code);
}

// No line begins with these: they stay with what they end.
bool endsWords(char32_t code) {
    constexpr std::u32string_view signs = U".,!?:;)]}…”’。、！？」』）";
    return signs.find(code) != signs.npos;
}

using Range = std::pair<std::size_t, std::size_t>;

std::vector<Range> breakLines(const std::vector<Character>& all, const std::vector<Look>& looks, float room) {
    std::vector<Range> lines;
    std::size_t begin = 0, mayBreak = 0;
    // Each line starts at the indent of its first character, so a tag in the middle of a line
    // takes effect from the next one.
    const auto indentAt = [&](std::size_t i) { return i < all.size() ? looks[all[i].look].indent : 0; };
    float pen = indentAt(0);
    for (std::size_t i = 0; i < all.size(); ++i) {
        if (all[i].code == '\n') {
            lines.emplace_back(begin, i);
            begin = mayBreak = i + 1;
            pen = indentAt(begin);
            continue;
        }
        // A blank may stick out over the edge, and a line takes at least one character however
        // small the room is, or this would not get ahead.
        if (pen + all[i].width > room && i > begin && all[i].code != ' ') {
            // With widths of 1 and room for 4, "ab cd" runs over at 'd'. The last break was after
            // the blank, so the line is "ab " and 'c' moves down; its width is counted again for
            // the new line. A word without a break is cut right where it runs over.
            const std::size_t end = mayBreak > begin ? mayBreak : i;
            lines.emplace_back(begin, end);
            begin = mayBreak = end;
            pen = indentAt(begin);
            for (std::size_t moved = begin; moved < i; ++moved) pen += all[moved].width;
        }
        pen += all[i].width;
        const bool isFollowed = i + 1 < all.size() && endsWords(all[i + 1].code);
        if (all[i].code == ' ' || (standsAlone(all[i].code) && !isFollowed)) mayBreak = i + 1;
    }
    // Added even when empty: an empty text has one line, and a line break at the end opens
    // another.
    lines.emplace_back(begin, all.size());
    return lines;
}

} // namespace

RichText RichText::read(std::string_view text, const Measure& measure) {
    RichText result;
    Reader reader(measure, result);
    reader.read(text);
    const std::vector<Character>& all = reader.characters;
    for (const auto& [begin, end] : breakLines(all, reader.looks, measure.room)) {
        const std::size_t first = result.pieces.size();
        float pen = begin < all.size() ? reader.looks[all[begin].look].indent : 0;
        // An empty line, or one with only small text, is still as high as the usual size.
        float height = measure.lineHeight(measure.size);
        // Matches no look, so each line begins with a new piece and no piece reaches over two
        // lines.
        std::size_t look = -1;
        for (std::size_t i = begin; i < end; ++i) {
            if (all[i].look != look) {
                look = all[i].look;
                Piece piece = reader.looks[look].piece;
                piece.x = pen;
                piece.height = measure.lineHeight(piece.size);
                height = std::max(height, piece.height);
                result.pieces.push_back(std::move(piece));
            }
            Piece& piece = result.pieces.back();
            if (all[i].code != 0) piece.text += toUtf8(all[i].code);
            piece.width += all[i].width;
            pen += all[i].width;
        }
        for (std::size_t i = first; i < result.pieces.size(); ++i) {
            // Pieces stand on the bottom of their line, with y counted downwards: one 20 high in a
            // line of 30 starts 10 below its top.
            result.pieces[i].y = result.height + height - result.pieces[i].height;
        }
        // The blank at which a line was broken does not count for the line's width, though its
        // piece keeps it.
        if (end < all.size() && end > begin && all[end - 1].code == ' ') pen -= all[end - 1].width;
        result.lines.push_back({first, pen});
        result.width = std::max(result.width, pen);
        result.height += height;
    }
    return result;
}

void RichText::shorten(Vector2 room, const WidthOf& widthOf) {
    const std::size_t before = lines.size();
    // An average, as lines may differ in height. Five lines of 100 in all count 20 each, so a room
    // 50 high keeps two. There has to be a line, which read() sees to.
    const float lineHeight = height / static_cast<float>(before);
    while (lines.size() > 1 && static_cast<float>(lines.size()) * lineHeight > room.y) {
        pieces.resize(lines.back().firstPiece);
        lines.pop_back();
    }
    height = lineHeight * static_cast<float>(lines.size());
    width = 0;
    for (std::size_t line = 0; line < lines.size(); ++line) {
        // The last line kept gets dots even if it fits, to show that text is missing after it.
        const bool goesOn = line + 1 == lines.size() && lines.size() < before;
        if (goesOn || lines[line].width > room.x) shortenLine(line, room.x, widthOf);
        width = std::max(width, lines[line].width);
    }
}

// Shortens the line from its last piece on, until something is left before the dots.
void RichText::shortenLine(std::size_t line, float room, const WidthOf& widthOf) {
    shortened = true;
    const std::size_t first = lines[line].firstPiece;
    for (std::size_t i = line + 1 < lines.size() ? lines[line + 1].firstPiece : pieces.size(); i-- > first;) {
        Piece& piece = pieces[i];
        constexpr char32_t dots = U'…';
        const float free = room - piece.x - widthOf(dots, piece.size);
        std::string left;
        float width = 0, end = 0; // with and without blanks
        for (const char32_t each : codesOf(piece.text)) {
            width += widthOf(each, piece.size);
            if (width > free) break;
            if (each != ' ') end = width;
            left += toUtf8(each);
        }
        left.resize(left.find_last_not_of(' ') + 1);
        // A piece with no room for a character, or a sprite, is emptied and the one before it is
        // tried. The first gets the dots in any case. Emptied pieces stay in the list, so that
        // firstPiece of later lines still fits.
        const bool ends = !left.empty() || i == first;
        piece.text = ends ? left + toUtf8(dots) : "";
        piece.width = ends ? end + widthOf(dots, piece.size) : 0;
        piece.sprite = "";
        lines[line].width = piece.x + piece.width;
        if (ends) return;
    }
}

std::string RichText::plain() const {
    std::string text;
    for (std::size_t i = 0, line = 1; i < pieces.size(); ++i) {
        // Each line start gives a line break, also where the text was only wrapped. Empty lines
        // share their firstPiece with the next line, so several breaks can come at once; empty
        // lines at the very end give none.
        for (; line < lines.size() && lines[line].firstPiece <= i; ++line) text += '\n';
        text += pieces[i].text;
    }
    return text;
}

} // namespace game
