/*
 * Holds a text in seven languages and can narrow it to one. One table ties each language to its
 * sync key and its field, and lookup, narrowing, the emptiness test, the CSV cells and the sync
 * all go through it. Cells are read and written by position, so the order of that table has to
 * match the columns of the sources.
 */
#include "data/texts/LocalStringSet.h"

#include <algorithm>

#include "data/csv/CSVCells.h"
#include "data/texts/LanguageTable.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// The pointer to member lets one loop reach the same field in whichever set it is given.
struct Message {
    LanguageType language;
    const char* key;
    Text LocalStringSet::*text;
};

// The languages in the order of cells and fields.
constexpr Message messages[] = {
    {LanguageType::Korean, "msg_kor", &LocalStringSet::msg_kor},
    {LanguageType::English, "msg_eng", &LocalStringSet::msg_eng},
    {LanguageType::Chinese, "msg_chn", &LocalStringSet::msg_chn},
    {LanguageType::Chinese_Simple, "msg_chn_sim", &LocalStringSet::msg_chn_sim},
    {LanguageType::Thai, "msg_thai", &LocalStringSet::msg_thai},
    {LanguageType::Indonesia, "msg_id", &LocalStringSet::msg_id},
    {LanguageType::Japanese, "msg_jpn", &LocalStringSet::msg_jpn},
};

} // namespace

const std::string& LocalStringSet::GetMsg(LanguageType language) const {
    static const std::string none;
    const auto message = std::ranges::find(messages, language, &Message::language);
    return message == std::end(messages) ? none : (this->*message->text).get();
}

void LocalStringSet::SetNation(LanguageType language) {
    // This has to be a copy: GetMsg returns a reference into a field that the loop may reset
    // before it reaches the language that falls back on it.
    const std::string other = GetMsg(LanguageTable::usual);
    for (const Message& message : messages) {
        Text& text = this->*message.text;
        // A language that is not in the table matches no entry, so all seven texts are dropped.
        if (message.language != language)
            text.reset();
        else if (text.empty() && !other.empty())
            text = other;
    }
}

bool LocalStringSet::IsEmpty() const {
    return std::ranges::all_of(messages, [&](const Message& m) { return (this->*m.text).empty(); });
}

void LocalStringSet::cells(CSVCells& c) {
    for (const Message& message : messages) c(this->*message.text);
}

void LocalStringSet::sync(ISynchronizer& s) {
    for (const Message& message : messages) s.sync(message.key, this->*message.text);
}

} // namespace game
