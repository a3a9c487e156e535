#pragma once

#include "core/containers/Maybe.h"
#include "core/text/LanguageType.h"

namespace game {

class CSVCells;
class ISynchronizer;

// One text in seven languages.
class LocalStringSet {
public:
    Text msg_kor;
    Text msg_eng;
    Text msg_chn;
    Text msg_chn_sim;
    Text msg_thai;
    Text msg_id;
    Text msg_jpn;

    // Empty for all other languages.
    const std::string& GetMsg(LanguageType language) const;
    // Drops the texts of all other languages.
    void SetNation(LanguageType language);
    bool IsEmpty() const;

    void cells(CSVCells& c); // seven
    void sync(ISynchronizer& s);
};

} // namespace game
