/*
 * Reads emotes from CSV, synchronizes them, and sorts the loaded rows into animations and
 * pictures.
 */
#include "data/characters/looks/EmotionTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool EmotionData::cells(CSVCells& c) {
    c(id);
    c(icon);
    c(type);
    // The type must be read before this test, since it decides what the next cell means: ani for
    // Ani, path for Emoticon.
    if (type == Type::Ani) {
        c(ani);
    } else {
        c(path);
        c(timePerFrame);
        c(w);
        c(h);
    }
    return !id.empty();
}

// Unlike cells(), passes the fields of both types, whichever the emote has.
void EmotionData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("icon", icon);
    s.syncenum("type", type);
    s.sync("ani", ani);
    s.sync("path", path);
    s.sync("timePerFrame", timePerFrame);
    s.sync("w", w);
    s.sync("h", h);
}

void EmotionTable::OnPostLoadData(bool) {
    anis.clear();
    emoticons.clear();
    for (const EmotionData* emotion : GetAll()) {
        (emotion->type == EmotionData::Type::Ani ? anis : emoticons).push_back(emotion);
    }
}

} // namespace game
