#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/social/users/IInviteContext.h"
#include "client/ui/windows/Parts.h"
#include "messages/competition/CompetitionRoomInfo.h"

namespace game {

class GuildMarkWidget;
class PriceLabel;
class SkillPresetSelectWidget;
namespace NetMsg::Competition {
class CompetitionChangeUserInfo;
}

// Those who fight on one side, or who only watch, with the way to them.
class CompetitionSideWidget : public WidgetBase {
public:
    Ref<Label> title; // "Red team 1 / 3"
    Ref<SmartGrid> grid;
    Ref<Button> Btn_Join;
    Ref<SceneObject> selected;      // the player is there, in place of the button
    Ref<GuildMarkWidget> guildMark; // of a guild; may be absent
    COMPONENT
};

// What a bounty match costs, and what its places bring.
class CompetitionWaitingWidgetSub_Bounty : public WidgetBase {
public:
    Ref<Label> minPlayerCount;
    Ref<PriceLabel> playCost;
    std::vector<Ref<Label>> rewardTexts; // the first place first

    void DoInvalidate() override;
    void onEnable() override { Invalidate(); }
    COMPONENT
};

// The room in which players arrange a match: who fights whom, and with which skills. It only asks for
// changes, and shows what the server then tells. There is one for each kind of match.
class CompetitionWaitingWidget : public WidgetBase, public IInviteContext {
public:
    using CompetitionRoomInfo = NetMsg::Competition::CompetitionRoomInfo;
    using UserInfo = NetMsg::Competition::UserInfo;
    using UserType = NetMsg::Competition::UserType;
    using WaitingState = NetMsg::Competition::WaitingState;

    Ref<SceneObject> panel; // all but the choice of skills
    Ref<Label> tmpRoomName, tmpContentName, fieldName;
    Ref<CompetitionSideWidget> red, blue; // two sides,
    Ref<CompetitionSideWidget> showdown;  // or all against all
    Ref<CompetitionSideWidget> observers;
    Ref<Button> btnStart, btnInvite; // of who leads the room
    Ref<Button> btnReady;            // of the others
    Ref<Label> tmpReady;             // what that does now
    Ref<Button> btnSelectSkillPreset;
    Ref<SceneObject> objSelectSkillWarning; // there is room for more skills
    Ref<SkillPresetSelectWidget> skillPresetSelectWidget;
    // --- These may be absent ---
    Ref<Label> tmpGameTime, tmpScoreSuddenDeath;

    void SetRoomInfo(const std::shared_ptr<CompetitionRoomInfo>& room);
    void UpdateUserInfo(const std::shared_ptr<UserInfo>& member); // somebody new, or with a change
    void Leave(uint64_t teamId);

    // Leaves the room, unless the match is on. First closes the choice of skills.
    bool Close() override;
    void DoInvalidate() override;
    void onCreate() override;
    bool allowSearch() const override { return true; }
    bool isThere(uint64_t teamId) const override;
    void onInvite(uint64_t teamId) override;
    COMPONENT

private:
    using Member = std::shared_ptr<UserInfo>;

    bool IsRoomMaster() const; // the player is
    Member me() const;         // the player's record; null until it has come
    bool isReady() const;
    Member wish() const; // that record once the server knows all that he has asked for
    std::vector<Member> membersOf(UserType type) const;
    void AddCompetitionUserInfo(const Member& userInfo); // or what has changed about him

    void change(WaitingState state, UserType type, const std::shared_ptr<PresetInfo>& preset);
    void SendChangeUserInfo(UserType type);
    void OnPresetChanged(const PresetInfo& preset);
    void bringSavedSkills();
    void OnReady();
    void OnBan(uint64_t teamId);
    void ShowSkillPresetSelectWidget();

    void showSide(CompetitionSideWidget& side, UserType type, const std::string& name, int32_t places);
    void fillSlot(const Member& member, class DungeonWaitingSlot& slot);
    void showSkills();
    void showRules();

    std::shared_ptr<CompetitionRoomInfo> roomInfo_ = std::make_shared<CompetitionRoomInfo>();
    std::vector<Member> members_; // in the order in which they have come
    PresetInfo broughtSkills_;    // the saved choice that the server was told last
    std::vector<std::shared_ptr<NetMsg::Competition::CompetitionChangeUserInfo>> asked_; // unanswered
};

} // namespace game
