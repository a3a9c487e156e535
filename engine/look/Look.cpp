/*
 * Reads the look of the interface from a template and answers two questions: which numbers a style
 * has, and which sign fits a name. instance() reads again when the program's folder or the file
 * changes, and read() writes into the maps that find() and signOf() search. Entries are
 * overwritten in place and not removed, so a pointer to a style stays good and shows the new
 * numbers after another read.
 */
#include "engine/look/Look.h"

#include <unordered_map>
#include <utility>

#include "core/log/Logger.h"
#include "core/text/TextUtil.h"
#include "engine/device/Folders.h"
#include "engine/look/PartName.h"
#include "engine/look/Relief.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"
#include "engine/templates/Templates.h"

namespace game {

namespace {

struct SignLine {
    std::string words;
    Sign sign;
    void authored(Authored& fields) {
        fields.fields("words, picture, beside, color, painted, size", words, sign.picture, sign.beside,
                      sign.color, sign.painted, sign.size);
    }
};
struct Lines {
    std::vector<Style::Data> style;
    std::vector<SignLine> sign, trait;
    std::vector<Relief> relief;
    void authored(Authored& fields) {
        fields.fields("style, sign, trait, relief", style, sign, trait, relief);
    }
};

// Keyed by the address of the style in styles_, which holds because a std::map does not move its
// entries.
std::unordered_map<const Style::Data*, Relief> reliefs;

Style::Data plain(std::string_view name) {
    constexpr Color dark{0.13f, 0.15f, 0.20f, 1};
    Style::Data style;
    style.name = name;
    style.top = style.bottom = dark;
    style.text = {1, 1, 1, 1};
    return style;
}

} // namespace

AUTHORED_RECORD(Relief, styles, lip, rim)

const Relief& Relief::of(const Style::Data& style) {
    static const Relief flat;
    const auto at = reliefs.find(&style);
    return at == reliefs.end() ? flat : at->second;
}

// Whether the file is another one than when this was asked last. The title screen has that of the program:
// what is downloaded then may have a newer one, with styles that its windows name. It looks once a frame.
static bool hasNewFile() {
    static uint64_t frame = 0;
    static const TemplateText* last = nullptr;
    // Asked again within the same frame, it says no without a search.
    if (std::exchange(frame, FrameLoop::frame()) == FrameLoop::frame()) return false;
    const TemplateText* const now = Templates::find("Data/Look");
    // Compares addresses, not contents. `last` begins as null, so the first file found here counts
    // as new.
    return std::exchange(last, now) != now;
}

// Styles point into it for as long as the program runs.
Look& Look::instance() {
    static auto* look = new Look;
    if (look->from_ != Folders::program.native() || hasNewFile()) look->read();
    return *look;
}

void Look::read() {
    // Remembered even when the read fails, so that instance() does not try again at each call.
    from_ = Folders::program.native();
    Lines lines;
    try {
        found_ = Templates::read("Data/Look", lines);
    } catch (const std::exception& e) {
        found_ = false;
        Logger::Error(e.what());
    }
    // Styles go in before reliefs, since find() below must give the address under which a relief
    // is kept.
    for (const Style::Data& each : lines.style) styles_[each.name] = each;
    for (const Relief& each : lines.relief) {
        for (const std::string_view name : split(each.styles, ' ')) reliefs[find(name)] = each;
    }
    for (const SignLine& each : lines.sign) {
        for (const std::string_view word : split(each.words, ' '))
            pictures_[std::string(word)] = each.sign.picture;
    }
    for (const SignLine& each : lines.trait) {
        for (const std::string_view word : split(each.words, ' ')) traits_[std::string(word)] = each.sign;
    }
}

// Two words say more than one: a flask is a potion, one of a healing potion is red.
Sign Look::signOf(std::string_view name) {
    const Look& look = instance();
    // The words live in the cache of PartName, so the reference outlasts the temporary string.
    const auto& words = PartName::words(std::string(name));
    const auto pictureOf = [&](std::string word) {
        // The word as it stands comes first; only an unknown one is tried without its final "s",
        // so "swords" can find "sword".
        auto at = look.pictures_.find(word);
        if (at == look.pictures_.end() && word.ends_with('s')) {
            word.pop_back();
            at = look.pictures_.find(word);
        }
        return at == look.pictures_.end() ? "" : at->second;
    };
    Sign sign;
    // From the last word back, each joined with the one before it first: "FineSword" asks for
    // "finesword", then "sword", then "fine", and stops at the first picture.
    for (std::size_t i = words.size(); i-- > 0 && sign.picture.empty();) {
        if (i > 0) sign.picture = pictureOf(words[i - 1] + words[i]);
        if (sign.picture.empty()) sign.picture = pictureOf(words[i]);
    }
    if (sign.picture.empty()) return sign;
    // Traits add up over all words: colors and sizes multiply, `painted` stays once set, and the
    // last word with a `beside` wins. Sizes of 0.5 and 1.5 give a factor of 0.75.
    for (const std::string& word : words) {
        const auto trait = look.traits_.find(word);
        if (trait == look.traits_.end()) continue;
        const Sign& other = trait->second;
        if (!other.beside.empty()) sign.beside = other.beside;
        sign.color = sign.color * other.color;
        sign.painted |= other.painted;
        sign.size *= other.size;
    }
    return sign;
}

const Style::Data* Look::find(std::string_view name) {
    const auto at = styles_.find(name);
    if (at != styles_.end()) return &at->second;
    // The plain box is stored, so the next call gives the same address, and a file that is read
    // later can fill it in place.
    return found_ ? nullptr : &(styles_[std::string(name)] = plain(name));
}

// Stands outside styles_, so reading a file does not change it.
const Style::Data& Look::unknown() {
    static const Style::Data style = plain("unknown");
    return style;
}

} // namespace game
