#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/objects/Ref.h"

namespace game {

class AvatarGuildSchema;
class FieldData;
class IPopupQueue;
class MaterialSchema;
class QuestInfo;
class SceneObject;
class TexturePath;
enum class BattleType : int32_t;

// The dialogue of a cut scene.
class ITimelineDialog {
public:
    // Whoever waits for its end hears of it with sendEndEvent. Without closeNow it fades away.
    virtual void Stop(bool sendEndEvent, bool closeNow) = 0;
    // With useTextScroll texts appear letter by letter, with showBg between two bars.
    virtual void PlayByTimeline(const std::string& name, bool useTextScroll, bool showBg,
                                const std::function<void()>& onDlgEnded) = 0;
    // Shows what is said so many seconds after its beginning. False when it is over.
    virtual bool OnTimelineUpdated(double elapsed) = 0;

protected:
    ~ITimelineDialog() = default;
};

// The interface around the windows, which is there while a character is in the game: what windows ask of it,
// and what the session and its stores tell it.
class IMainUI {
public:
    inline static Ref<IMainUI> instance;

    // The channel of the field in which the character is, from 0; -1 for none.
    int32_t ChannelNumber() const { return channelNumber_; }
    virtual void setChannelNumber(int32_t number) { channelNumber_ = number; }

    // --- Its life: see MainUIModule ---

    virtual void init() {} // once, when it is made
    virtual void setFieldData(const FieldData&) {}
    virtual void clear() {} // the battle's scene goes
    // Where the texts live that rise from units; none when it shows no such texts.
    virtual SceneObject* hudTextRoot() { return nullptr; }

    // --- The windows ---

    // It is being put away: what closes now uncovers nothing.
    virtual bool isClearing() const { return false; }
    // The last window has closed.
    virtual void openMainMenu() {}
    virtual void hideMainMenu() {}
    // Whether the interface and its windows are drawn at all.
    virtual void enableUICamera(bool /*enable*/) {}
    // The back key was pressed. False: it closes the window on top.
    virtual bool OnBackButton() { return false; }
    // Lets what is bright behind the windows glow, where a camera of its own draws that.
    virtual void enableBloomToUICamera(bool /*enable*/) {}

    // Whether the player needs his controls now: he fights by hand, or against other players.
    virtual bool isFighting() const { return false; }

    virtual void SetChatWindowActive(bool) {} // only when it was loaded before

    virtual ITimelineDialog* dialog() { return nullptr; } // or none

    // As a thing that the character has got.
    virtual void popUpMessage(const TexturePath& /*icon*/, const std::string& /*message*/) {}

    // --- Quests ---

    // One after the other. Calls back at the end of the last; at once where none are shown.
    // With onlyInMain they wait until no other window covers the battle.
    virtual std::shared_ptr<IPopupQueue> playDialog(std::vector<std::string> /*dialogs*/,
                                                    std::function<void()> onEnded, bool /*onlyInMain*/) {
        onEnded();
        return nullptr;
    }
    virtual void showQuestStartPopUp(const QuestInfo&) {} // its next task
    virtual void offerQuestReward(const QuestInfo&) {}    // again changes nothing while the player is asked
    // The one from which he enters such battles; the field may be empty.
    virtual void openBattle(BattleType, const std::string& /*fieldId*/) {}
    virtual void showInBag(const MaterialSchema&) {}

    // --- What asks for the player ---

    virtual void showDungeonRoomInvite(const std::string& /*dungeonId*/, uint64_t /*roomId*/,
                                       int32_t /*difficulty*/, const AvatarGuildSchema& /*invitor*/) {}

    // --- What shall be drawn anew ---

    virtual void refreshHero() {}          // the character's values, beside the hero and in the bar of points
    virtual void invalidateHero() {}       // the hero's states
    virtual void InvalidateChatWindow() {} // its lines and tabs
    virtual void invalidateMainMenu() {}   // with the panel of the guild's unions
    virtual void refreshPoints() {}        // the bar of points alone

protected:
    ~IMainUI() = default;

private:
    int32_t channelNumber_ = -1;
};

} // namespace game
