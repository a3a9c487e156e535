#pragma once

#include <string>
#include <vector>

#include "core/values/Amount.h"
#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/LocalTable.h"
#include "data/texts/LocalStringSet.h"

namespace game {

class MersenneTwister;

// What monsters say while they stand about and when they die.
class CombatantChatData : public CSVTableDataMultiLine, public IData<std::string> {
public:
    std::string id;         // a race, or the beginning of its name
    float idleInterval = 0; // seconds
    Amount idleProb;        // each time
    Amount dieProb;
    std::vector<LocalStringSet> idleMsgs; // all with a text
    std::vector<LocalStringSet> dieMsgs;

    void SetNation(LanguageType nation);

    bool hasIdleProperty() const; // it ever says something there
    bool hasDieProperty() const;
    // One of them, or empty: by chance.
    std::string pickIdleMsg(MersenneTwister& random, LanguageType language) const;
    std::string pickDieMsg(MersenneTwister& random, LanguageType language) const;

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class CombatantChatBalloonTable : public LocalTable<CombatantChatData, std::string> {};

} // namespace game
