/*
 * Holds the sample game's texts against the code and data that name them. Regular expressions
 * search the source files on disk for text names, which are then looked up in English and Korean;
 * captions are gathered by building the templates and components while a recorder replaces
 * PartName::translate. Further tests read the localstring files themselves, for commas outside
 * quotes, duplicate keys and places that differ between languages. A call written in a new form
 * goes unchecked until a pattern here matches it.
 */
#include <gmock/gmock.h>

#include <regex>

#include "core/text/TextUtil.h"
#include "core/tools/FileUtil.h"
#include "data/csv/CsvParser.h"
#include "data/framework/CSVTableMultiLine.h"
#include "data/texts/LanguageTable.h"
#include "data/texts/LocalStringRawData.h"
#include "engine/look/PartName.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestTexts.h"
#include "tools/Client/NeededTexts.h"

namespace game {
namespace {

using Names = std::set<std::string>; // "category@key"

// Source files without comments.
std::vector<std::string> codeOf(std::initializer_list<const char*> folders) {
    std::vector<std::string> code;
    for (const char* folder : folders) {
        for (const auto& file :
             std::filesystem::recursive_directory_iterator(sampleDataDir().parent_path() / folder)) {
            if (!file.is_regular_file()) continue;
            // Without this, a call mentioned in a comment would count as one whose text must
            // exist.
            code.push_back(std::regex_replace(FileUtil::readText(file.path()), std::regex("//[^\n]*"), ""));
        }
    }
    return code;
}
const std::vector<std::string>& clientCode() {
    // Read from disk once, on first use, because ofCode and captions both search it.
    static const std::vector<std::string> all = codeOf({"client", "tools/Client"});
    return all;
}

// Why the server refuses something: require(pet != nullptr, "pet.notfound"). Without a text players would see
// nothing.
Names ofRefusals() {
    const std::regex reason(R"re([,(]\s*"([a-z]+(?:\.\w+)+)"\))re");
    Names names;
    for (const std::string& code : codeOf({"server"})) {
        for (std::sregex_iterator at(code.begin(), code.end(), reason), end; at != end; ++at)
            names.insert("errormsgs@" + toLower(at->str(1)));
    }
    return names;
}

// The texts that the client's code names as they are: a call, and the category of its first text unless it
// says one itself.
Names ofCode() {
    // In each pattern group 1 is the category and group 2 the key. Where the call names no
    // category, an empty group () keeps that numbering and the second member supplies it:
    // Toast::Key("Bag", "lost") gives Bag@lost, but Toast::Key("lost") gives toasts@lost.
    const std::pair<std::regex, std::string> calls[] = {
        {std::regex(
             R"re((?:getString|getFormat|getFormatAllowNull|setFormat|KeyWithParam2|Toast::Key)\((?:\w+, )?"(\w+)", "([\w.]+)")re"),
         ""},
        {std::regex(R"re(Toast::Key(?:WithParam)?\(()"([\w.]+)"(?:\)|, \{))re"), "toasts"},
        {std::regex(
             R"re((?:MessageWindow::Show(?:Notice|Ok|YesNo|YesOtherNo)|OnGoToShop)\(()"(?!errormsgs")([\w.]+)"[,)])re"),
         "messagewindow"},
        {std::regex(R"re(AUTHORED\(()(\w+), \w*Window\b)re"), "windownames"},
    };
    Names names;
    for (const std::string& code : clientCode()) {
        for (const auto& [call, category] : calls) {
            for (std::sregex_iterator at(code.begin(), code.end(), call), end; at != end; ++at) {
                // A window name without a registered type stays wanted; what is skipped is a known
                // type that cannot be made.
                const ComponentType* const type = ComponentTypes::find(at->str(2));
                if (category == "windownames" && type && !type->make) continue; // what others derive from
                // Just the key is lowered: lookups ignore the case of keys, but not that of
                // categories.
                names.insert((category.empty() ? at->str(1) : category) + "@" + toLower(at->str(2)));
            }
        }
    }
    return names;
}

// No player reads a key: a text that this finds missing belongs into sampledata/localstring/.
TEST(SampleTexts, AreThereInEveryLanguageOfTheSampleGame) {
    Names wanted;
    {
        // SampleData ends with this block, before the loop below sets up TestTexts for each
        // language.
        const SampleData data;
        wanted = neededTexts();
    }
    // An empty harvest would let the loop below pass without checking a thing. Counted before the
    // merges, so it speaks for neededTexts alone.
    EXPECT_GT(wanted.size(), 100u);
    wanted.merge(ofCode());
    wanted.merge(ofRefusals());
    for (const LanguageType language : {LanguageType::English, LanguageType::Korean}) {
        const TestTexts texts(language);
        for (const std::string& name : wanted) {
            // Splits at the first @, so a key may contain further ones.
            const std::size_t at = name.find('@');
            // With true a missing text comes back absent; the usual placeholder would not be empty
            // and would pass.
            const Text text = LocalStringMgr::getString(name.substr(0, at), name.substr(at + 1), true);
            EXPECT_FALSE(text.empty()) << name << " in " << EnumUtil<LanguageType>::ToString(language);
        }
    }
}

// All that the client's templates and bare parts say by themselves.
std::set<std::string> captions() {
    // Static, so that the recorder below can use it without a capture.
    static std::set<std::string> said;
    TestEngine engine;
    Folders::program = sampleDataDir().parent_path();
    // From here until translate is put back, captions that get translated are recorded and
    // returned unchanged.
    const auto translate = std::exchange(PartName::translate, [](const std::string& caption) {
        said.insert(caption);
        return caption;
    });
    const auto folder = Folders::program / "templates";
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder / "Ui")) {
        if (file.is_regular_file())
            Templates::make(file.path().lexically_relative(folder).string(), engine.canvas());
    }
    const std::regex component(R"re(AUTHORED\((\w+),)re");
    for (const std::string& code : clientCode()) {
        for (std::sregex_iterator at(code.begin(), code.end(), component), end; at != end; ++at) {
            const ComponentType* const type = ComponentTypes::find(at->str(1));
            // Types without make cannot be created and have no captions of their own to show.
            if (type && type->make) SceneObject::create("", engine.canvas())->addBare(type->make());
        }
    }
    // Runs before the recorder is removed, so that captions asked for during the first frame are
    // recorded too.
    engine.frames(1);
    PartName::translate = translate;
    return said;
}

TEST(SampleTexts, CaptionsAreThereInKorean) {
    // Gathered before TestTexts exists, because captions() sets up an engine of its own.
    const auto wanted = captions();
    const TestTexts texts(LanguageType::Korean);
    for (const std::string& each : wanted) {
        // Captions without a Latin letter, such as a number or a sign, need no translation.
        const bool isWord =
            std::ranges::any_of(each, [](char c) { return std::isalpha(static_cast<unsigned char>(c)); });
        if (isWord) EXPECT_TRUE(LocalStringMgr::hasString("captions", each)) << each;
    }
}

// Where the game puts something: "{0}", "{1:000}", "{damage}".
std::set<std::string> placesOf(const std::string& text) {
    // Group 1 ends at the colon, so {1:000} gives 1 and a changed number format is no difference.
    // Whole places are tried first; a brace left over matches the second branch, where group 1 is
    // empty.
    static const std::regex place(R"re(\{([^{}:]+)[^{}]*\}|[{}])re");
    std::set<std::string> places;
    for (std::sregex_iterator at(text.begin(), text.end(), place), end; at != end; ++at)
        places.insert(at->length(1) > 0 ? at->str(1) : "a brace alone");
    return places;
}

// The first byte of its syllables. A comma outside quotes moves Korean into the next column.
bool hasHangul(const std::string& text) {
    // In UTF-8 the syllables from U+AC00 to U+D7A3 start with the bytes EA to ED. Later bytes of a
    // character lie between 80 and BF and cannot be mistaken for them.
    return std::ranges::any_of(text, [](char c) { return c >= '\xEA' && c <= '\xED'; });
}

// A comma outside quotes ends a text, and what follows is lost.
TEST(SampleTexts, WithCommasStandInQuotes) {
    for (const auto& file : std::filesystem::directory_iterator(sampleDataDir() / "localstring")) {
        CsvParser lines(FileUtil::readText(file));
        // The first line names the columns. Later lines may be shorter, but not longer.
        const std::size_t columns = lines.ParseLine()->size();
        while (const CsvParser::Record* const line = lines.ParseLine())
            EXPECT_LE(line->size(), columns) << line->at(1) << " in " << file;
    }
}

// Players of a language that a letter of the server lacks read it in all others, with their tags.
TEST(SampleTexts, OfTheServerHaveAPartForEachLanguage) {
    const SampleData data;
    std::vector<std::string> sources = codeOf({"server"});
    for (const char* const table : {"Greetings.json", "SpecialOfferPopupTable.csv"})
        sources.push_back(FileUtil::readText(sampleDataDir() / "cab_table" / table));
    // The seam joins neighbouring string literals as the compiler does, so "<en>Hello " "there" is
    // examined as one text. What counts as composed runs from <en> to the next quote or line end.
    const std::regex seam(R"("\s*")"), composed(R"(<en>[^"\n]*)");
    for (const std::string& source : sources) {
        const std::string code = std::regex_replace(source, seam, "");
        for (std::sregex_iterator at(code.begin(), code.end(), composed), end; at != end; ++at)
            EXPECT_EQ(LanguageTable::lackingTag(at->str()), Text()) << at->str();
    }
}

// Whoever changes one would wonder why players still read the other.
TEST(SampleTexts, StandInOneFileEachWithTheSamePlacesInAllLanguages) {
    std::map<std::string, std::filesystem::path> known;
    for (const auto& file : std::filesystem::directory_iterator(sampleDataDir() / "localstring")) {
        const CSVTableMultiLine<LocalStringRawData> blocks("", FileUtil::readText(file), Data::onException);
        for (const auto& block : blocks.Datas) {
            for (const auto& [key, unit] : block->units) {
                // emplace keeps the earlier entry, so on a duplicate first->second is still the
                // file that had the key before.
                const auto [first, isNew] = known.emplace(block->name + "@" + key, file.path());
                EXPECT_TRUE(isNew) << first->first << " is in " << first->second << " and in " << file;
                const std::string english = unit.getString(LanguageType::English),
                                  korean = unit.getString(LanguageType::Korean);
                EXPECT_EQ(english.empty(), korean.empty()) << key << " in " << file;
                // Korean letters in the English column mean that the columns have shifted. A text
                // that is the same in both languages is let through.
                EXPECT_TRUE(english == korean || !hasHangul(english)) << key << " lacks quotes in " << file;
                // English is the measure: the other languages may lack the text, but where they
                // have it, its places must be the same set, in whatever order.
                const auto places = placesOf(english);
                for (const LanguageType language : NationUtil::SupportedNations) {
                    const std::string text = unit.getString(language);
                    EXPECT_TRUE(text.empty() || placesOf(text) == places)
                        << key << " in " << file << ", " << toText(language);
                }
                // Asking for English is enough, since the other texts were just compared with the
                // same set.
                EXPECT_FALSE(places.contains("a brace alone")) << key << " in " << file;
            }
        }
    }
}

} // namespace
} // namespace game
