#pragma once

#include <string>

#include "client/events/buttons/WithEventButton.h"
#include "state/events/DailyPlays.h"

namespace game {

class EventRSPInfo;
class StorePriceInfo;

// Rock, paper, scissors against people of the world, so often a day. Their shops lead to the game, as does
// the button beside the battle.
class EventGameHandlerRSP : public WithEventButton<EventDataHandlerBase> {
public:
    // The game that somebody offers now; null for none.
    static std::shared_ptr<EventGameHandlerRSP> findFor(const std::string& npcId);

    const EventRSPInfo* rules() const; // null: nobody plays
    bool IsEventActiveNpc(const std::string& npcId) const;
    const StorePriceInfo* GetMinigamePrice() const; // of a try; null for none
    int32_t GetMaxTryCount() const;                 // a day
    int32_t GetTryCount() const { return tries().count(); }
    void UpdateTryCount(int32_t count); // it only grows within a day
    bool HasRemainTryCount() const { return GetTryCount() < GetMaxTryCount(); }
    // What became of the last try, if he has not won: a key of "rock_paper_scissors".
    const char* lastTry() const;

    void OpenUI() override;
    int32_t waiting() const override; // 1 before the first try of a day

private:
    DailyPlays tries() const;
};

} // namespace game
