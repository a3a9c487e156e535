/*
 * Picks lines for a unit by its race and has the combatant say them. A trigger is attached or
 * updated with the key of the texts that fit, a routine says idle lines at intervals, and death
 * says one more. Only the key is kept and the texts are looked up afresh at each use, since their
 * table can be replaced or be absent for a time.
 */
#include "client/battle/huds/CombatantChatBalloonTrigger.h"

#include "client/app/options/OptionManager.h"
#include "client/assets/text/LocalData.h"
#include "client/battle/view/Combatant.h"
#include "core/random/MersenneTwister.h"
#include "data/texts/CombatantChatBalloonTable.h"
#include "engine/templates/Authored.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(CombatantChatBalloonTrigger, Component)

static const CombatantChatData* find(const std::string& key) {
    const auto* const table = LocalData::CombatantChatBalloonTable();
    return table ? table->Get(key) : nullptr;
}

const CombatantChatData* CombatantChatBalloonTrigger::findChat(std::string key) {
    if (const auto* const found = find(key)) return found;
    if (const std::size_t at = key.find('@'); at != key.npos) {
        key.resize(at);
        if (const auto* const found = find(key)) return found;
    }
    // Searches the key as it was cut above, so the part behind '@' is gone by now. A key that
    // begins with '_' has no shorter form and finds nothing here.
    const std::size_t end = key.find('_');
    return end != key.npos && end > 0 ? find(key.substr(0, end)) : nullptr;
}

void CombatantChatBalloonTrigger::AddTo(Combatant& combatant) {
    const CombatantChatData* const found = findChat(combatant.monster()->getInfo()->raceType.ToString());
    auto* trigger = combatant.object()->get<CombatantChatBalloonTrigger>();
    // A trigger that exists already goes on even when no texts are found, so that its old key is
    // replaced when the unit changes.
    if (!found && !trigger) return;
    if (!trigger) trigger = combatant.object()->add<CombatantChatBalloonTrigger>();
    trigger->combatant_ = &combatant;
    // Keeps the id of the row that was found, which may be shorter than the race, so later lookups
    // need no fallback.
    trigger->key_ = found ? found->id : "";
}

const CombatantChatData* CombatantChatBalloonTrigger::data() const {
    return find(key_);
}

void CombatantChatBalloonTrigger::say(const std::string& text) const {
    // The value 1 of this option silences monsters.
    const bool isSilent = OptionManager::options.monsterChatBalloon.get() == 1;
    if (combatant_ && !isSilent && !text.empty()) combatant_->SetChat(text);
}

void CombatantChatBalloonTrigger::onStart() {
    if (data() && data()->hasIdleProperty()) start(idle());
}
Routine CombatantChatBalloonTrigger::idle() {
    // Read once, so the pause stays the same even if the texts are replaced later.
    const float interval = data()->idleInterval;
    for (;;) {
        co_await seconds(interval);
        // The texts may have gone during the wait; that round is then silent and the next one
        // tries again.
        if (data()) say(data()->pickIdleMsg(MersenneTwister::instance, LocalData::CurLanguage()));
    }
}

void CombatantChatBalloonTrigger::onDead() {
    if (data() && data()->hasDieProperty())
        say(data()->pickDieMsg(MersenneTwister::instance, LocalData::CurLanguage()));
}

} // namespace game
