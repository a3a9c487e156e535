/*
 * Splits the name of a part into words and joins them into a caption for players. find() does both
 * once for each name and keeps the result, and words() and caption() read from there. Translation
 * happens after the cache, at each call, so a change of `translate` shows at once.
 */
#include "engine/look/PartName.h"

#include <algorithm>
#include <cctype>
#include <unordered_map>

#include "core/text/TextUtil.h"

namespace game {

// A word ends at what is no letter and before a capital: "HPPotion2" has three.
static std::vector<std::string> split(const std::string& name) {
    enum class Kind { none, small, capital, digit };
    const auto kindAt = [&](std::size_t i) {
        // Past the end counts as no letter, so the look ahead at i + 1 is allowed for the last
        // one.
        const auto each = i < name.size() ? static_cast<unsigned char>(name[i]) : 0;
        if (std::isdigit(each)) return Kind::digit;
        if (std::isupper(each)) return Kind::capital;
        // Bytes from 0x80 on belong to letters beyond ASCII in UTF-8 and must not break a word.
        return std::islower(each) || each >= 0x80 ? Kind::small : Kind::none;
    };
    std::vector<std::string> words(1);
    Kind last = Kind::none;
    for (std::size_t i = 0; i < name.size(); ++i) {
        const Kind kind = kindAt(i);
        // In "HPPotion2" the second P follows a capital and has another after it, so it begins
        // nothing; the third has a small letter after it and does, as does the digit: "hp",
        // "potion", "2".
        const bool begins = kind == Kind::capital ? last != Kind::capital || kindAt(i + 1) == Kind::small
                                                  : (kind == Kind::digit) != (last == Kind::digit);
        if (kind == Kind::none || begins) words.emplace_back();
        if (kind != Kind::none) words.back() += name[i];
        last = kind;
    }
    // Separators and the first entry leave empty words behind.
    std::erase(words, "");
    for (std::string& each : words) each = toLower(each);
    return words;
}

// Words for the kind of part go only from the two ends; one in the middle stays. A name made of
// nothing else gives an empty caption.
static std::string join(std::vector<std::string> all) {
    static constexpr std::string_view kinds[] = {
        "btn",    "tab",  "tmp", "label",  "txt",    "text", "obj",  "img", "ui",   "toggle",
        "slider", "grid", "fmt", "widget", "window", "view", "list", "m",   "gauge"};
    static constexpr std::string_view shorts[] = {"hp", "mp", "pk", "npc", "pvp", "vip", "exp", "dps", "id"};
    while (!all.empty() && std::ranges::count(kinds, all.front())) all.erase(all.begin());
    while (!all.empty() && std::ranges::count(kinds, all.back())) all.pop_back();
    const auto raise = [](char& letter) {
        letter = static_cast<char>(std::toupper(static_cast<unsigned char>(letter)));
    };
    std::string caption;
    for (std::string& word : all) {
        if (std::ranges::count(shorts, word)) std::ranges::for_each(word, raise);
        // A leading "un" is joined to the next word: "UnEquip" becomes "Unequip".
        if (!caption.empty() && caption != "un") caption += ' ';
        caption += word;
    }
    if (!caption.empty()) raise(caption[0]);
    return caption;
}

namespace {

struct Known {
    std::vector<std::string> words;
    std::string caption;
};

} // namespace

// Layouts ask for them again and again.
static const Known& find(const std::string& name) {
    // References to entries survive growth of the map, so words() may hand them out.
    static std::unordered_map<std::string, Known> names;
    const auto [at, isNew] = names.try_emplace(name);
    if (isNew) {
        at->second.words = split(name);
        at->second.caption = join(at->second.words);
    }
    return at->second;
}

const std::vector<std::string>& PartName::words(const std::string& name) {
    return find(name).words;
}
std::string PartName::caption(const std::string& name) {
    return translated(find(name).caption);
}
std::string PartName::translated(const std::string& caption) {
    return translate && !caption.empty() ? translate(caption) : caption;
}

} // namespace game
