#pragma once

#include <functional>
#include <memory>

#include "client/ui/windows/Parts.h"
#include "messages/party/PartyMemberState.h"

namespace game {

class AvatarWidget;
class ExpGainWidget;

// A member of the player's party: how he is, or where, when that is elsewhere.
class PartyMemberWidget : public Component {
public:
    using State = std::shared_ptr<NetMsg::PartyMemberState>;

    Ref<AvatarWidget> avatar;
    Ref<Image> bgImg;
    Color bgColor_Online{0, 0.4f, 0.6f, 1};
    Color bgColor_Offline{0.2f, 0.2f, 0.2f, 0.6666667f};
    Color bgColor_Disable{0.12156863f, 0.12156863f, 0.12156863f, 0.6666667f};
    Ref<SceneObject> inviting;     // he has not joined yet
    Ref<SceneObject> disconnected; // offline
    Ref<SceneObject> info;         // all that follows, while he is online
    Ref<SceneObject> gauge;        // with the bars
    Ref<Slider> hp, mp;
    Ref<Label> mapChannel;         // "CH.1 Wolf Meadow"
    Ref<SceneObject> questDungeon; // he is in one
    Ref<SceneObject> buff, debuff, flagHolder, following;
    Ref<Label> expPenalty; // how much experience is left beside one of his level
    Ref<ExpGainWidget> expGain;
    Ref<SceneObject> hidable, clickAreaOnMinimized; // the one or the other, by the panel's size

    struct Look {
        bool isMaster = false; // the member
        bool isFieldParty = true;
        bool maximized = true;
        bool partyDisabled = false; // another party counts now
    };
    void Set(uint64_t newTeamId, const State& state, const Look& look,
             std::function<void(uint64_t teamId)> onSelect);
    bool IsFor(uint64_t id) const { return teamId == id; }
    void AddExp(int64_t exp, float rate);

    uint64_t teamId = 0;

    // The share of what the player would have alone, beside a member of that level; 1 for level 0.
    static float expRate(int32_t memberLevel);
    // Whether the member is in the player's own battle.
    static bool isHere(const NetMsg::PartyMemberState& state);

    void onCreate() override;
    COMPONENT

private:
    void setState(const State& state, bool partyDisabled);
    void showPlace(const NetMsg::PartyMemberState& state);
    void showExpPenalty(NetMsg::PartyMemberState& state);
    void onTapped();

    bool isFieldParty_ = true;
    bool isQuestDungeon_ = false; // he was last seen in one
    std::function<void(uint64_t)> onClickCallback_;
};

} // namespace game
