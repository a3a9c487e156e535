#pragma once

#include "client/widgets/GetItemInfo.h"
#include "core/generic/Enum.h"
#include "core/generic/Event.h"

namespace game {

GAME_ENUM(PushType, Character_SkillPointAvailable = 400, Character_UnlockSkillSlot,
          Collection_FullImprintable = 500, Item_Broken = 715)

// Where features raise short notices about the character.
class IngamePushManager {
public:
    // Whoever keeps the notices hears of them, and decides whether they are worth one.
    static Event<PushType, const GetItemInfo&> pushed;
    static Event<PushType> removed;

    // With what it is about, if the type needs that.
    static void Push(PushType type, const GetItemInfo& about = {}) { pushed(type, about); }
    static void Remove(PushType type) { removed(type); }
};

} // namespace game
