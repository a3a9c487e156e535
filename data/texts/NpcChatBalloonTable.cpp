/*
 * Reads, writes and syncs what people say, as an id with a list of elements. An element without a
 * type ends after its first cell, and SetNation narrows the message of each element to one
 * language.
 */
#include "data/texts/NpcChatBalloonTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool NpcChatBalloonElement::cells(CSVCells& c) {
    c(type, NpcChatType::None);
    if (type == NpcChatType::None) return false; // nothing else belongs to it
    c(msg);
    c(seqid);
    c(voiceFile);
    return true;
}

void NpcChatBalloonElement::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.sync("msg", msg);
    s.sync("seqid", seqid);
    s.sync("voiceFile", voiceFile);
}

void NpcChatBalloonData::SetNation(LanguageType nation) {
    for (NpcChatBalloonElement& elem : elems) elem.msg.SetNation(nation);
}

bool NpcChatBalloonData::cells(CSVCells& c) {
    c(id);
    // Reading accepts the first line with its five places, while writing goes through lines
    // instead.
    if (c.reading()) {
        c.multi(elems, 5);
    } else {
        c.lines(elems);
    }
    return true;
}

void NpcChatBalloonData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("elems", elems);
}

} // namespace game
