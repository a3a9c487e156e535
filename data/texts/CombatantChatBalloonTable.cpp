#include "data/texts/CombatantChatBalloonTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

void CombatantChatData::SetNation(LanguageType nation) {
    for (auto* msgs : {&idleMsgs, &dieMsgs}) {
        for (LocalStringSet& msg : *msgs) msg.SetNation(nation);
    }
}

bool CombatantChatData::cells(CSVCells& c) {
    const auto message = [&](LocalStringSet& msg) {
        c(msg);
        return !msg.IsEmpty();
    };
    c(id);
    c(idleInterval);
    c(idleProb);
    c(dieProb);
    c.multi(idleMsgs, 2, message);
    c.multi(dieMsgs, 2, message);
    return !id.empty();
}

void CombatantChatData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("idleInterval", idleInterval);
    s.sync("idleProb", idleProb);
    s.sync("dieProb", dieProb);
    s.sync("idleMsgs", idleMsgs);
    s.sync("dieMsgs", dieMsgs);
}

} // namespace game
