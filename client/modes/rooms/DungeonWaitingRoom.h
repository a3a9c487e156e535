#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "client/net/Network.h"
#include "client/social/users/InviteWindow.h"
#include "client/ui/time/Countdown.h"

namespace game {

class AvatarGuildSchema;
class FieldData;
enum class GuildPvPSeasonPhase : int32_t;

// What is left of the room while the player does something else.
class DungeonWaitingWidget : public WidgetBase {
public:
    Ref<SceneObject> finding, matchedNotify; // the latter while the battle is about to begin
    Ref<Label> userNum;
    COMPONENT
};

// Players who gather for a battle. The server keeps the room, tells who comes and goes, and leads them all
// into the battle together; back in a field they find themselves in the room again. MainUI shows it:
//
//     MainUI::instance->showDungeonWaitingRoom_Normal(room.roomId, fieldId, room.isPublic, room.isAutoStart);
class DungeonWaitingRoom : public WidgetWindow,
                           public Network::IReceiveFilter,
                           public InviteWindow::IInviteContext {
public:
    GAME_NESTED_ENUM(StartingState, None, FindingMatch, WillBeStarted)
    static constexpr int32_t INVITE_COOLTIME_SECONDS = 30; // after which the same player can be invited again
    inline static bool Active = false; // whether the player is in such a room, which has its own chat

    Ref<Label> title, userNum;
    Ref<SmartGrid> slots; // a place for each who may come
    Ref<SceneObject> state_NotStarting, state_FindingMatch, state_WillBeStarted; // one of them
    Ref<Countdown> startCountdown;                                               // until it begins
    // --- These may be absent ---
    Ref<SceneObject> full; // the whole window, shown unless it is minimized
    Ref<DungeonWaitingWidget> minimized;
    Ref<Label> bossName;
    Ref<TabMenu> Tab_ChangeOption, Tab_AutoStart; // everybody may come; it begins as soon as it is full
    Ref<Button> Btn_Start, Btn_Invite, Btn_Minimize, Btn_Maximize;

    void Set(uint64_t room, const std::string& field, bool isOpenToAll = true, bool startsByItself = false);
    void ShowFull(bool isFull);

    uint64_t roomId() const { return roomId_; } // 0 for none
    StartingState startingState() const { return startingState_; }
    bool isMaster() const;
    bool isInvitable() const;
    // Call it when the player is back in a field. If he was in a room before the battle, he joins it again,
    // and it is shown minimized. If he was alone there, he leaves it, as it would keep him from other
    // battles.
    static void comeBack();

    bool shouldBeClosedByOthers() const override { return false; }
    bool closeOthers() const override { return false; }
    void Show(bool show) override;
    bool Close() override;
    void OnCloseClicked() override;
    void DoInvalidate() override;
    void onCreate() override;
    void onDestroy() override { Active = false; }

    void OnMsg(const NetMsgResult& message) override;
    const std::vector<UserListTab>& tabs() const override;
    bool isThere(uint64_t teamId) const override { return members_.contains(teamId); }
    void onInvite(uint64_t invitee) override;
    COMPONENT

protected:
    virtual std::size_t places() const;                       // for so many players
    const FieldData* fieldData() const { return fieldData_; } // null before it was set
    std::size_t memberCount() const { return members_.size(); }

private:
    using Member = std::shared_ptr<AvatarGuildSchema>;

    void stopHearing(); // ignores the server's messages about the room from now on
    void SetStartingState(StartingState state);
    bool followMembers(const NetMsgResult& message); // false when it tells nothing of who comes and goes
    void enter(const Member& member);
    void onMembersChanged(uint64_t masterId);
    void onRemoved(); // by the master or the server
    void OnStart();
    void changeOption(TabMenu& tab, bool& option);
    void OnStateChanged(GuildPvPSeasonPhase phase);
    void PlayNoticeAni();
    int32_t GetLeftInviteCooltime(uint64_t invitee) const; // seconds; 0 when he can be invited

    uint64_t roomId_ = 0, masterId_ = 0;
    bool isAway_ = false; // alone on the way to another field, or in a battle there
    std::string fieldId_;
    const FieldData* fieldData_ = nullptr;
    bool isPublic_ = false, isAutoStart_ = false;
    int32_t optionsAsked_ = 0; // changes of these that the server has not told yet
    StartingState startingState_ = StartingState::None;
    std::map<uint64_t, Member> members_;              // also those for whom there is no slot
    std::vector<Member> seats_;                       // null where a slot is empty
    std::map<uint64_t, int64_t> inviteCooltimeTicks_; // when each was invited
};

// The room before a battle of all against all, which lies in that battle's own window. It also tells when the
// battle begins.
class DungeonWaitingRoom_ShowDownSingle : public DungeonWaitingRoom {
public:
    Ref<Label> timeToStart;
    Ref<Label> waitingUserNum;

    void DoInvalidate() override;
    COMPONENT

protected:
    std::size_t places() const override;
};

} // namespace game
