#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/app/storage/HeroDependency.h"
#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "data/quests/ContentType.h"

namespace game {

class ContentsUnlockData;
enum class UnlockParamType : int32_t;

// FirstTimeUnlock: it is open, but the player has not been told yet.
GAME_ENUM(ContentLockState, FirstTimeUnlock, Unlock, Lock)

// The contents of which the player's character knows that they are open. They are saved for each character.
class UnlockShowSaveData final : public ClientSaveData::IHandle {
public:
    bool isShown(ContentType contentType) const;
    void setShown(const std::vector<ContentType>& contentTypes);

    // "Pet;Craft". Reading ends at the first name that is none.
    std::string serialize() const override;
    void deserialize(std::string_view text) override;

private:
    std::vector<ContentType> alreadyShowns_;
};

// Which contents of the game are open to the character.
class ContentsUnlockStore : public ModuleBase<ContentsUnlockStore> {
public:
    // Whether a content is open: nothing is without a character. lockedType is the condition that keeps the
    // player out, None when it is the tickets of the day, which count with checkTicket.
    ContentLockState getState(ContentType contentType, bool checkTicket, UnlockParamType& lockedType) const;
    ContentLockState getState(ContentType contentType, bool checkTicket) const;
    // The condition that keeps the player out, tickets counted, or absent for an open content. Everything is
    // open before this module is there.
    static Maybe<UnlockParamType> lockedBy(ContentType contentType);

    std::vector<ContentType> getFirstUnlocks() const;
    void setShown(ContentType contentType) { shownData_.setShown({contentType}); } // the player was told
    bool isAlreadyShown(ContentType contentType) const { return shownData_.isShown(contentType); }

    const ContentsUnlockData* getUnlockData(ContentType contentType) const; // or null
    static int32_t getSkillSlotUnlockLevel(int32_t slot);                   // one of ShortcutSlotIdx
    // The number that a condition asks for, 0 for none.
    static int32_t getUnlockValue(ContentType contentType, UnlockParamType paramType);

    // Rows that count in place of the table's.
    std::unordered_map<ContentType, const ContentsUnlockData*> serverLockState;

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}
    void OnLogIn(TeamInfo& teamInfo) override;

private:
    UnlockShowSaveData shownData_;
};

} // namespace game
