#pragma once

#include <cstdint>
#include <string>

#include "engine/objects/Ref.h"
#include "messages/skills/BattleStatusTime.h"

namespace game {

class AvatarGuildSchema;
class FieldData;
class MonsterAbilityContext;
class SceneObject;
enum class RewardType : int32_t;
struct GetItemInfo;

// The interface around the windows, which is there while a character is in the game: what windows ask of it,
// and what the session and its stores tell it.
class IMainUI {
public:
    inline static Ref<IMainUI> instance;

    int32_t ChannelNumber = -1; // of the field in which the character is, -1 for none

    // --- Its life: see MainUIModule ---

    virtual void init() {} // once, when it is made
    virtual void setFieldData(const FieldData&) {}
    virtual void clear() {} // the battle's scene goes
    // Where the texts live that rise from units; none when it shows no such texts.
    virtual SceneObject* hudTextRoot() { return nullptr; }

    // --- The windows ---

    // It is being put away: what closes now uncovers nothing.
    virtual bool isClearing() const = 0;
    // The last window has closed.
    virtual void openMainMenu() = 0;
    // Whether the interface and its windows are drawn at all.
    virtual void enableUICamera(bool /*enable*/) {}
    // The back key was pressed. False: it closes the window on top.
    virtual bool OnBackButton() { return false; }
    // Lets what is bright in the interface glow.
    virtual void enableBloomToUICamera(bool /*enable*/) {}

    virtual void hideChatWindow() {}          // folds it
    virtual void SetChatWindowActive(bool) {} // only when it was loaded before

    // --- What the character gets ---

    virtual void popUpGetItem(const GetItemInfo&) {}
    virtual void addExp(int64_t /*gainExp*/, float /*expRate*/) {} // they run up beside the hero
    virtual void addPoint(RewardType, int64_t /*amount*/) {}
    virtual void showBattlePower(MonsterAbilityContext& /*before*/, MonsterAbilityContext& /*now*/) {}
    virtual void OnSocialGroupSet() {}         // the session knows which friends are online
    virtual void OnTempInventoryActivated() {} // something waits there that will expire

    // --- What asks for the player ---

    // That character proposes; the player may have chosen not to be asked.
    virtual void showProposal(const std::string& /*name*/, uint64_t /*teamId*/) {}
    virtual void showDungeonRoomInvite(const std::string& /*dungeonId*/, uint64_t /*roomId*/,
                                       int32_t /*difficulty*/, const AvatarGuildSchema& /*invitor*/) {}
    // A battle opens or closes that is there at certain times only.
    virtual void showBattleStatusTime(const NetMsg::BattleStatusTime::Info&) {}

    // --- What shall be drawn anew ---

    virtual void refreshHero() {}          // the character's values, beside the hero and in the bar of points
    virtual void invalidateHero() {}       // the hero's states
    virtual void InvalidateChatWindow() {} // its lines
    virtual void refreshChatWindow() {}    // its tabs too
    virtual void invalidateMainMenu() {}   // with the panel of the guild's unions

protected:
    ~IMainUI() = default;
};

} // namespace game
