/*
 * Decides which typeface shows each character and cuts texts into runs of one typeface. The
 * constructor fills standard_ with the program's fonts, then the system's, and their order is the
 * order of search. After that standard_ stays as it is, so the bare pointers in found_, icons_ and
 * the runs hold for as long as this object lives. Measuring through Font::advance and cutting in
 * split both ask find, except that split prefers colored_ for characters marked as pictures.
 */
#include "engine/screen/atlas/Typefaces.h"

#include <algorithm>
#include <map>

#include "core/log/Logger.h"
#include "engine/assets/Assets.h"

namespace game {

// Behind a sign: that it shall be shown in colours.
static constexpr char32_t asPicture = 0xFE0F;

// How much of its own width a character takes. Some only change the picture before them, and two letters make
// a flag.
static float shareOfWidth(char32_t character) {
    constexpr char32_t joiner = 0x200D;
    const bool isSkin = character >= 0x1F3FB && character <= 0x1F3FF;
    const bool isOfFlag = character >= 0x1F1E6 && character <= 0x1F1FF;
    if (character == asPicture || character == joiner || isSkin) return 0;
    return isOfFlag ? 0.5f : 1;
}

Typefaces::Typefaces() {
    for (const Font* font : Assets::store().loadAll<Font>("fonts")) {
        if (own(font)) standard_.push_back(std::move(own_[font->id()].face));
    }
    // The faces were moved out, so the entries left are empty and own would return nothing for
    // these fonts. Once cleared, a font is opened again when a label names it.
    own_.clear();
    addSystemFonts();
    const auto colored = std::ranges::find_if(standard_, [](const auto& each) { return each->colored(); });
    if (colored != standard_.end()) colored_ = colored->get();
    if (standard_.empty()) {
        Logger::Error("There is no font, so no text will be seen");
        return;
    }
    // The function holds this, so it must not outlive the object; the destructor takes it back. It
    // is set only when standard_ has a face, so find has one to return here. An advance of 1.2 at
    // size 20 gives 24, and half of that for a letter of a flag.
    Font::advance = [this](const Font* font, char32_t character, float size) {
        const float share = shareOfWidth(character);
        return share == 0 ? 0 : share * find(font, character)->advance(character) * size;
    };
}

Typefaces::~Typefaces() {
    Font::advance = nullptr;
}

// Adds the fonts for western letters first: the others have them too, but wider. The last one has many signs,
// also those of emoji, but without colours.
void Typefaces::addSystemFonts() {
    constexpr std::string_view wanted[] = {"Inter-Regular.otf",       "NotoSans-Regular.ttf",
                                           "NotoSansCJK-Regular.ttc", "NotoSansThai-Regular.ttf",
                                           "NotoColorEmoji.ttf",      "DejaVuSans.ttf"};
    // Files are gathered by name first, because folders list them in no useful order. Where a name
    // occurs twice, the first one found stays.
    std::map<std::string, std::filesystem::path> files;
    std::error_code error; // a system may have no such folder
    for (const auto& entry : std::filesystem::recursive_directory_iterator("/usr/share/fonts", error)) {
        files.emplace(entry.path().filename().string(), entry.path());
    }
    for (const std::string_view name : wanted) {
        const auto file = files.find(std::string(name));
        if (file == files.end()) continue;
        // A file that cannot be read costs only itself: the search goes on with the next name.
        try {
            standard_.push_back(Typeface::read(file->second));
        } catch (const std::exception& e) {
            Logger::Warning(e.what());
        }
    }
}

// The entry stays even when reading fails, so a damaged font is read and logged once and later
// calls return null at once.
Typeface* Typefaces::own(const Font* font) {
    if (!font) return nullptr;
    const auto [at, isNew] = own_.try_emplace(font->id());
    if (isNew) {
        at->second.font = font;
        try {
            at->second.face = Typeface::read(font->bytes());
        } catch (const std::exception& e) {
            Logger::Error(font->name() + ": " + e.what());
        }
    }
    return at->second.face.get();
}

const Typeface* Typefaces::first(const Font* font) {
    if (const Typeface* face = own(font)) return face;
    return standard_.empty() ? nullptr : standard_[0].get();
}

// Uses the first letter of the first run only. An empty result is remembered too. The letter's
// number means something only together with its face.
Typefaces::Icon Typefaces::icon(const std::string& sign) {
    const auto [at, isNew] = icons_.try_emplace(sign);
    if (isNew) {
        const auto runs = split(nullptr, sign);
        const auto letters =
            runs.empty() ? std::vector<Typeface::Letter>() : runs[0].face->shape(runs[0].text);
        if (!letters.empty()) at->second = {runs[0].face, letters[0].glyph};
    }
    return at->second;
}

// What no font has is shown as the first one shows it.
Typeface* Typefaces::find(const Font* font, char32_t character) {
    // The named font is asked before found_, which knows characters only and serves all fonts
    // alike.
    Typeface* face = own(font);
    if (face && face->has(character)) return face;
    const auto [at, isNew] = found_.try_emplace(character);
    if (isNew) {
        const auto has = [=](const auto& each) { return each->has(character); };
        const auto first = std::ranges::find_if(standard_, has);
        at->second = first != standard_.end() ? first->get() : standard_.empty() ? face : standard_[0].get();
    }
    return at->second ? at->second : face;
}

// Labels have made it from characters, so it is well formed.
static char32_t takeCharacter(std::string_view text, std::size_t& at) {
    const auto first = static_cast<uint8_t>(text[at++]);
    const int more = first < 0xC0 ? 0 : first < 0xE0 ? 1 : first < 0xF0 ? 2 : 3;
    char32_t character = more == 0 ? first : first & (0x3F >> more);
    for (int i = 0; i < more && at < text.size(); ++i) character = character << 6 | (text[at++] & 0x3F);
    return character;
}

std::vector<Typefaces::Run> Typefaces::split(const Font* font, std::string_view text) {
    std::vector<Run> runs;
    for (std::size_t at = 0; at < text.size();) {
        const std::size_t begin = at;
        const char32_t character = takeCharacter(text, at);
        std::size_t next = at;
        // Looks one character ahead with a copy of the place. If the mark is there, at moves past
        // it too, so it stays in the run of its character and is not looked up by itself.
        const bool picture = at < text.size() && takeCharacter(text, next) == asPicture;
        Typeface* face = picture && colored_ && colored_->has(character) ? colored_ : find(font, character);
        if (picture) at = next;
        if (!face) return {};
        // A new run starts empty at this character, and the lines below stretch it up to at. The
        // runs point into the given text, which must outlive them.
        if (runs.empty() || runs.back().face != face) runs.push_back({face, text.substr(begin, 0)});
        const char* const start = runs.back().text.data();
        runs.back().text = {start, static_cast<std::size_t>(text.data() + at - start)};
    }
    return runs;
}

} // namespace game
