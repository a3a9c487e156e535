/*
 * Holds the lines that a combatant may say when idle or dying, and draws one by chance. The has...
 * methods tell whether a line can come at all, and the pick... methods make the draw with the
 * caller's random generator. Both kinds share one way of picking and differ only in their list and
 * chance.
 */
#include "data/texts/CombatantChatBalloonTable.h"

#include <algorithm>

#include "core/random/MersenneTwister.h"
#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

void CombatantChatData::SetNation(LanguageType nation) {
    // Pointers, as a braced list of the vectors themselves would hold copies and leave the members
    // unchanged.
    for (auto* msgs : {&idleMsgs, &dieMsgs}) {
        for (LocalStringSet& msg : *msgs) msg.SetNation(nation);
    }
}

// --- What it says ---

static bool hasText(const std::vector<LocalStringSet>& msgs) {
    return std::ranges::any_of(msgs, [](const LocalStringSet& each) { return !each.IsEmpty(); });
}
bool CombatantChatData::hasIdleProperty() const {
    // Any one of these makes it silent: no interval, no chance, or no message with a text.
    return idleInterval != 0 && idleProb.val != 0 && hasText(idleMsgs);
}
bool CombatantChatData::hasDieProperty() const {
    return dieProb.val != 0 && hasText(dieMsgs);
}

static std::string pick(const std::vector<LocalStringSet>& msgs, const Amount& chance,
                        MersenneTwister& random, LanguageType language) {
    // The empty list is tested first, so that it uses up no random number and Next is not asked
    // for an index among 0. A draw that hits is followed by a second one for the message.
    if (msgs.empty() || !random.hits(chance.val)) return {};
    return msgs[static_cast<std::size_t>(random.Next(static_cast<int32_t>(msgs.size())))].GetMsg(language);
}
std::string CombatantChatData::pickIdleMsg(MersenneTwister& random, LanguageType language) const {
    return pick(idleMsgs, idleProb, random, language);
}
std::string CombatantChatData::pickDieMsg(MersenneTwister& random, LanguageType language) const {
    return pick(dieMsgs, dieProb, random, language);
}

// --- The table ---

bool CombatantChatData::cells(CSVCells& c) {
    // Tells multi whether the message has a text.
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
