/*
 * Builds two trees of forbidden words in UTF-16 units and searches text for them in one pass. Word
 * lists go through updateBadWords() into addWord(), whose nodes live in units_. The word checks
 * run findWords() over a tree and stop at the first word, while masking goes on to the end of the
 * text. Name checks add rules on length, blanks and characters that look alike, and two static
 * functions fold a name to its looks and spell those looks in other scripts.
 */
#include "core/text/BadWordMain.h"

#include <algorithm>

#include "core/definitions/TextLength.h"
#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/pools/ListPooled.h"
#include "core/text/HttpUtility.h"
#include "core/text/LetterCase.h"
#include "core/text/TextUtil.h"
#include "core/text/Utf16.h"
#include "core/tools/FileSystemDataProvider.h"

namespace game {

namespace {

// Between the letters of a word, these do not count.
bool isPassable(char16_t unit) {
    constexpr std::u16string_view passAbleWord = u"*/._- ,^=()<>+~!@#$&\";:0123456789'\\";
    // A digit is skipped, not read as a letter: "b4d" is looked up as "bd".
    return unit < 0x80 && passAbleWord.find(unit) != std::u16string_view::npos;
}

// A word that the text may be spelling.
struct BadWordUnitIterator {
    const BadWordUnit* unit; // how far it got
    std::size_t startPosition;
};

// Calls found(unit, start, end) for each word of the tree in the text, in the order in which they end, until
// it returns true.
template <class Found>
void findWords(const BadWordUnit& root, std::u16string_view text, Found&& found) {
    ListPooled<BadWordUnitIterator> pooled;
    std::vector<BadWordUnitIterator>& findCheck = pooled.GetList();
    // With the word "bad" and the text "B.a d", the b opens a candidate at 0, the dot and the
    // blank are skipped, and a and d lead it to the end node, so found gets start 0 and end 4.
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (isPassable(text[i])) continue;
        const char16_t letter = lowerLetter(text[i]);
        std::size_t alive = 0;
        // Each candidate is copied out, and alive never passes the one being read, so survivors
        // can be packed to the front of the same list.
        for (auto [unit, startPosition] : findCheck) {
            unit = unit->GetChild(letter);
            if (!unit) continue;
            if (unit->checkEnd && found(*unit, startPosition, i)) return;
            // A finished word stays a candidate, so that a longer word beginning with it is found
            // too.
            findCheck[alive++] = {unit, startPosition};
        }
        findCheck.resize(alive);
        // Opened only after the others have moved on, or one "a" in the text would count as both
        // letters of "aa". The end mark is not looked at here, which is why a single character is
        // no match.
        if (const BadWordUnit* first = root.GetChild(letter)) findCheck.push_back({first, i});
    }
}

// Null when the text has no word of the tree.
const BadWordUnit* findFirst(const BadWordUnit& root, std::string_view text) {
    const BadWordUnit* word = nullptr;
    findWords(root, toUtf16(text), [&](const BadWordUnit& unit, std::size_t, std::size_t) {
        // This is the word that ends first, not the one that starts first. Of two that end
        // together, the one that started earlier wins.
        word = &unit;
        return true;
    });
    return word;
}

bool report(const BadWordUnit* word, Text& filtered) {
    // The word comes as the tree spells it, in lower case and without blanks, not as the text
    // wrote it.
    filtered = word ? Text(word->BuildBadWord()) : Text();
    return word != nullptr;
}

} // namespace

void BadWordMain::loadDataFile(std::string_view badWordsVersion,
                               const std::function<std::string()>& getExtendBody) {
    std::string name = format(BadWordsBaseFile, "_" + FileSystemDataProvider::overrideDir);
    std::string badWords;
    if (FileSystemDataProvider::hasFile(bundlePath, name)) {
        badWords = FileSystemDataProvider::loadCSV(bundlePath, name);
    }
    // An edition's file that is there but empty counts as missing.
    if (badWords.empty()) {
        name = format(BadWordsBaseFile, "");
        badWords = FileSystemDataProvider::loadCSV(bundlePath, name);
    }
    addList(name, badWords);
    // The test of the version must come first: getExtendBody may be an empty function, which
    // throws when called.
    const bool extended = !badWordsVersion.empty() && addList(BadWordsFileName, getExtendBody());
    // Kept only if the extension list was really added, so that after a failure updateFromServer()
    // still accepts that version.
    curVersion = extended ? badWordsVersion : "";
}

// False when there was nothing to add.
bool BadWordMain::addList(std::string_view name, std::string_view badWords) {
    try {
        updateBadWords(badWords);
        return !badWords.empty();
    } catch (const FormatException& e) {
        Logger::Error(format("{0}: {1}", name, e.what()));
        return false;
    }
}

void BadWordMain::updateBadWords(std::string_view badWords) {
    std::vector<std::u16string> lines;
    // All lines are converted and checked before the first word is added, so a throw leaves both
    // trees as they were.
    for (const std::string_view line : split(badWords, '\n')) {
        lines.push_back(toUtf16(line));
        if (lines.back().find(u'\uFFFD') != std::u16string::npos) {
            // The line is already in the vector, so the size is its number counted from 1.
            throw FormatException(format("line {0} of the word list is not UTF-8", lines.size()));
        }
    }
    const std::u16string nameMarker = toUtf16(WithNamePrefix);
    // Each list starts with bad words again, even if the one before it ended with name words.
    BadWordUnit* root = &badRoot_;
    for (const std::u16string& line : lines) {
        if (line.find(nameMarker) != std::u16string::npos) {
            root = &nameRoot_;
        } else {
            addWord(*root, line);
        }
    }
}

void BadWordMain::addWord(BadWordUnit& root, std::u16string_view word) {
    BadWordUnit* unit = &root;
    for (const char16_t character : word) {
        if (!isWhiteSpace(character)) unit = &AddChildNode(*unit, lowerLetter(character));
    }
    // A blank line gets no further than the root, which must not become the end of a word.
    unit->checkEnd = unit != &root;
}

BadWordUnit& BadWordMain::AddChildNode(BadWordUnit& parent, char16_t character) {
    BadWordUnit*& child = parent.checkDic[character];
    // The trees hold plain pointers to nodes, so nodes must not move: a deque leaves its elements
    // in place when it grows at the end.
    if (!child) child = &units_.emplace_back(BadWordUnit{.parent = &parent, .character = character});
    return *child;
}

bool BadWordMain::compareVersion(std::string_view version) const {
    return version.empty() || version == curVersion;
}

void BadWordMain::updateFromServer(std::string_view badWords, std::string_view version) {
    // A list without a version is ignored, because compareVersion() takes an empty one for
    // current.
    if (badWords.empty() || compareVersion(version)) return;
    updateBadWords(badWords);
    curVersion = version;
}

bool BadWordMain::checkBadWordNew(std::string_view srcString) const {
    return findFirst(badRoot_, srcString) != nullptr;
}

bool BadWordMain::checkBadWordNew(std::string_view srcString, Text& filtered) const {
    return report(findFirst(badRoot_, srcString), filtered);
}

bool BadWordMain::checkBadWordNewWithName(std::string_view srcString) const {
    Text filtered;
    return checkBadWordNewWithName(srcString, filtered);
}

bool BadWordMain::checkBadWordNewWithName(std::string_view srcString, Text& filtered) const {
    // A bad word ends the test, so the search for name words cannot overwrite it in filtered.
    return checkBadWordNew(srcString, filtered) || report(findFirst(nameRoot_, srcString), filtered);
}

std::string BadWordMain::checkAndConverter(std::string_view srcString) const {
    const std::u16string text = toUtf16(srcString);
    std::u16string masked;
    findWords(badRoot_, text, [&](const BadWordUnit&, std::size_t start, std::size_t end) {
        if (masked.empty()) masked = text;
        // The end is the place of the last letter itself, hence the + 1. The search reads text,
        // not masked, so words that overlap a covered one are still found.
        std::fill(masked.begin() + start, masked.begin() + end + 1, u'*');
        return false;
    });
    return masked.empty() ? std::string(srcString) : toUtf8(masked);
}

bool BadWordMain::checkSpcharWord(std::string_view srcString) {
    return HttpUtility::HtmlEncode(srcString) != srcString;
}

// Whether two names would look alike by this character: nobody sees it, it turns others around, or it joins
// them to a letter that there is already, like the parts of Korean syllables.
static bool isHidden(char16_t unit) {
    // Single UTF-16 units are compared: 0xDB40 to 0xDB43 are the first halves of the pairs for
    // U+E0000 to U+E0FFF.
    constexpr std::pair<char16_t, char16_t> hidden[] = {
        {0, 0x1F},        {0x7F, 0x9F},     {0xAD, 0xAD},     {0x300, 0x36F},   {0x61C, 0x61C},
        {0x1100, 0x11FF}, {0x17B4, 0x17B5}, {0x180B, 0x180F}, {0x200B, 0x200F}, {0x202A, 0x202E},
        {0x2060, 0x206F}, {0x2800, 0x2800}, {0x3099, 0x309A}, {0x3164, 0x3164}, {0xA960, 0xA97F},
        {0xD7B0, 0xD7FF}, {0xDB40, 0xDB43}, {0xFE00, 0xFE0F}, {0xFEFF, 0xFEFF}, {0xFFA0, 0xFFA0},
        {0xFFF0, 0xFFFD}};
    return (isWhiteSpace(unit) && unit != u' ') || std::ranges::any_of(hidden, [unit](const auto& range) {
               return unit >= range.first && unit <= range.second;
           });
}

// Letters and signs of other scripts look like Latin ones: beside those they make somebody else's name.
static bool imitatesLatin(const std::u16string& text) {
    // All surrogates are listed, so a character beyond U+FFFF, such as an emoji, is refused beside
    // a Latin letter.
    constexpr std::pair<char16_t, char16_t> lookalikes[] = {
        {0x250, 0x52F},   {0x531, 0x58F},   {0x10A0, 0x10FF}, {0x13A0, 0x13FF}, {0x1C80, 0x1CBF},
        {0x1D00, 0x1DBF}, {0x1F00, 0x1FFF}, {0x2100, 0x218F}, {0x2C00, 0x2DFF}, {0xA4D0, 0xA4FF},
        {0xA640, 0xA7FF}, {0xAB30, 0xABBF}, {0xD800, 0xDFFF}, {0xFF21, 0xFF5A}, {0x1C0, 0x1C3},
        {0x2010, 0x2011}, {0x2024, 0x2024}};
    // Setting bit 0x20 turns A to Z into a to z, so one range serves both cases. Accented letters
    // do not count as Latin here.
    const auto isLatin = [](char16_t unit) { return (unit | 0x20) >= u'a' && (unit | 0x20) <= u'z'; };
    return std::ranges::any_of(text, isLatin) && std::ranges::any_of(text, [&](char16_t unit) {
               return std::ranges::any_of(lookalikes, [unit](const auto& range) {
                   return unit >= range.first && unit <= range.second;
               });
           });
}

// Whether letters would take the name for somebody or something else, as with "T/Hunter".
static bool readsAsValues(std::string_view name) {
    // Only the first slash counts: "T/Hunter" has it at 1, but "To/Hunter" has it at 2 and passes.
    return name.find(';') != name.npos || name.find('/') == 1;
}

bool BadWordMain::isValidTeamname(std::string_view name, Text& filtered) const {
    if (checkBadWordNewWithName(name, filtered)) return false;
    const std::u16string text = toUtf16(name);
    // The length is in UTF-16 units, so a character beyond U+FFFF counts twice. The test for empty
    // must stay ahead of front() and back().
    return !text.empty() && text.size() <= TextLength::TeamName && text.front() != u' ' &&
           text.back() != u' ' && std::ranges::none_of(text, isHidden) && !imitatesLatin(text) &&
           text.find(u"  ") == text.npos && !checkSpcharWord(name) && !readsAsValues(name);
}

namespace {

// Fonts draw these Latin letters, as looksOf has them, with the same lines as those of another script.
struct Script {
    std::u16string_view latin, letters;
};
// Letters are paired by position. Where a Latin letter stands twice, both partners fold to it, but
// spellingsOf() uses the first one.
constexpr Script scripts[] = {
    {u"ABCEHlJKMOPSTXYacehijopqsvwxyl", u"АВСЕНІЈКМОРЅТХҮасеһіјорԛѕѵԝхуӏ"}, // Cyrillic
    {u"ABEZHlKMNOPTYXoCMJcj", u"ΑΒΕΖΗΙΚΜΝΟΡΤΥΧοϹϺͿϲϳ"}, // Greek
    {u"OUounhglVXLCDMivxlcdm", u"ՕՍօսոհɡⅠⅤⅩⅬⅭⅮⅯⅰⅴⅹⅼⅽⅾⅿ"},                   // Armenian, and signs of numbers
};
static_assert(std::ranges::all_of(scripts, [](const Script& each) {
    return each.latin.size() == each.letters.size();
}));

} // namespace

static void exchange(std::u16string& text, std::u16string_view from, std::u16string_view to) {
    for (char16_t& unit : text) {
        if (const std::size_t at = from.find(unit); at != from.npos) unit = to[at];
    }
}

std::string BadWordMain::looksOf(std::string_view name) {
    // Done before the ASCII test because plain names need it too: "I0" becomes "lO". The tables
    // rely on it and list neither "I" nor "0".
    const std::string looks = replaceAll(replaceAll(name, "I", "l"), "0", "O");
    const bool isAscii = std::ranges::all_of(looks, [](char each) { return (each & 0x80) == 0; });
    if (isAscii) return looks; // as most are, and all who play are looked through
    std::u16string text = toUtf16(looks);
    for (const Script& each : scripts) exchange(text, each.letters, each.latin);
    return toUtf8(text);
}

std::vector<std::string> BadWordMain::spellingsOf(const std::string& looks) {
    std::vector<std::string> spellings{looks};
    for (const Script& each : scripts) {
        // Each script starts from looks again, since letters already exchanged for one script
        // would not be found for the next. Letters without a partner stay: "lan" keeps its n in
        // the Cyrillic spelling.
        std::u16string text = toUtf16(looks);
        exchange(text, each.latin, each.letters);
        spellings.push_back(toUtf8(text));
    }
    return spellings;
}

} // namespace game
