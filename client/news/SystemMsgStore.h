#pragma once

#include "core/generic/Event.h"

namespace game {

class FieldData;
class GainExpInfo;
struct GetItemInfo;
namespace NetMsg {
class PvpStateNotify;
class SystemMsgBase;
} // namespace NetMsg

// Where the client writes what has happened to the character, for the chat's log of the system.
class SystemMsgStore {
public:
    // Whoever keeps the log hears of each line.
    static Event<const GainExpInfo&> gotExp;
    static Event<const GetItemInfo&> gotItem;
    static Event<const FieldData&> enteredField;
    static Event<const NetMsg::PvpStateNotify&> playerKilled; // with both characters
    static Event<const NetMsg::SystemMsgBase&> announced;

    static Event<> cleared; // the player leaves the character

    static void OnClear() { cleared(); }
    static void Add(const GainExpInfo& expGain) { gotExp(expGain); }
    static void Add(const GetItemInfo& item) { gotItem(item); }
    static void Add(const FieldData& field) { enteredField(field); }
    static void Add(const NetMsg::PvpStateNotify& kill) { playerKilled(kill); }
    static void Add(const NetMsg::SystemMsgBase& announcement) { announced(announcement); }
};

} // namespace game
