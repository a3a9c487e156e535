/*
 * Gathers the sequences of one race from several CSV lines. Set() must run before Add(), because
 * Add() builds the effect path of each sequence from raceType.
 */
#include "data/characters/looks/SeqTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool SeqData::Set(CSVLineReader& reader) {
    raceType = reader.ParseRaceType();
    return raceType != RaceType::None;
}

void SeqData::Add(CSVLineReader& reader) {
    CSVCells c(reader);
    // The race stands in the first cell, so a sequence begins at the second.
    c.skip(1);
    Seq seq;
    if (!seq.cells(c)) return;
    seq.effPath = EffectPath::createSeq(raceType, seq.name);
    // std::move is only a cast, so the name is still there for the key; seq is emptied by the
    // assignment that follows.
    dic[seq.name.get()] = std::move(seq);
}

void SeqData::Write(CSVWriter& writer) const {
    std::vector<Seq> seqs;
    for (const auto& [name, seq] : dic) seqs.push_back(seq);
    CSVCells c(writer);
    RaceType race = raceType;
    c(race);
    c.nextLines(seqs);
}

void SeqData::sync(ISynchronizer& s) {
    s.sync("raceType", raceType);
    s.sync("dic", dic);
}

} // namespace game
