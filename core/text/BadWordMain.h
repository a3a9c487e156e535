#pragma once

#include <deque>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "core/text/BadWordUnit.h"

namespace game {

// Finds and masks forbidden words: bad words everywhere, name words only in names. Letter case does not
// count, nor do blanks, digits and most signs between the letters: "B.a d" is "bad". Words of one character
// are never found.
//
// A word list has one word a line; the name words follow a line with "//Name". Words are only ever added.
// Checking is safe from several threads while none adds.
class BadWordMain {
public:
    static constexpr std::string_view BadWordsBaseFile = "badworddata{0}.txt";
    static constexpr std::string_view bundlePath = "cab_etclist";
    static constexpr std::string_view WithNamePrefix = "//Name";
    // Where the client keeps the last extension list.
    static constexpr std::string_view BadWordsFileName = "BadWordsExtend.txt";

    // What the server says of its extension list.
    struct BadWordsInfo {
        Text version;
        Text extendurl;
        JSON_MEMBERS(version, extendurl)
    };

    // The version of the extension list taken in last, empty for none.
    std::string curVersion;

    BadWordMain() = default;
    BadWordMain(const BadWordMain&) = delete;
    BadWordMain& operator=(const BadWordMain&) = delete;

    // Adds the edition's list, or the general one when the edition has none, and for a version that is not
    // empty the extension list. A malformed list is logged and left out.
    void loadDataFile(std::string_view badWordsVersion = {},
                      const std::function<std::string()>& getExtendBody = {});

    // Adds a word list. One that is not UTF-8 throws FormatException and adds nothing.
    void updateBadWords(std::string_view badWords);

    // True for an empty version and for the current one.
    bool compareVersion(std::string_view version) const;

    // Adds an extension list unless its version is there already.
    void updateFromServer(std::string_view badWords, std::string_view version);

    // True when the text has a bad word. `filtered` gets the word, absent when there is none.
    bool checkBadWordNew(std::string_view srcString) const;
    bool checkBadWordNew(std::string_view srcString, Text& filtered) const;

    // The same with name words.
    bool checkBadWordNewWithName(std::string_view srcString) const;
    bool checkBadWordNewWithName(std::string_view srcString, Text& filtered) const;

    // The text with "*" for each character of its bad words and of what stands between their letters.
    std::string checkAndConverter(std::string_view srcString) const;

    // True when the text has characters that HTML must escape: see HttpUtility::HtmlEncode.
    static bool checkSpcharWord(std::string_view srcString);

    // Whether a character may be called so: up to TextLength::TeamName visible characters with blanks between
    // them, none that HTML must escape, and no bad word. `filtered` gets that word, absent when there is
    // none.
    bool isValidTeamname(std::string_view name, Text& filtered) const;
    // The same text for names that nobody can tell apart where they are drawn: "Ian" and "lan", or one in
    // Latin and one in Cyrillic letters.
    static std::string looksOf(std::string_view name);
    // The names that look like that, in one script each.
    static std::vector<std::string> spellingsOf(const std::string& looks);

private:
    BadWordUnit& AddChildNode(BadWordUnit& parent, char16_t character);
    void addWord(BadWordUnit& root, std::u16string_view word);
    bool addList(std::string_view name, std::string_view badWords);

    BadWordUnit badRoot_;
    BadWordUnit nameRoot_;
    std::deque<BadWordUnit> units_; // all others
};

} // namespace game
