/*
 * Lists the fields of a story card for CSV and for sync; the CSV columns follow the order of the
 * calls, and msg takes seven of them.
 */
#include "data/texts/LoginStoryTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool LoginStoryData::cells(CSVCells& c) {
    c(id);
    c(templatePath);
    c(msg);
    c(voicefile);
    c(voiceStartTime);
    return true;
}

void LoginStoryData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("templatePath", templatePath);
    s.sync("msg", msg);
    s.sync("voicefile", voicefile);
    s.sync("voiceStartTime", voiceStartTime);
}

} // namespace game
