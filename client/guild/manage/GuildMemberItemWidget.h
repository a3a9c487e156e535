#pragma once

#include <functional>
#include <memory>

#include "client/ui/windows/Parts.h"
#include "data/guild/GuildMemberType.h"

namespace game {

class AvatarWidget;
class GuildMemberInfo;

// A member or applicant in a list. Each part may be absent. A button is there only when its list has given
// it something to do, before it calls Set.
class GuildMemberItemWidget : public Component {
public:
    using Member = std::shared_ptr<GuildMemberInfo>;
    using Action = std::function<void(const Member&)>;

    Ref<AvatarWidget> icon;
    Ref<SceneObject> masterMark;
    Ref<Label> tmp_memberType, tmp_lastLoginTime;
    Ref<Label> since, tmp_joindate; // that he has joined or applied, and when
    Ref<Label> tmp_point;           // of this game week
    Ref<Label> tmp_donate;          // ever
    Ref<Button> Btn_Accept, Btn_Ban, Btn_Change, Btn_DonateHistory, Btn_Degrade;

    Action onShowChangeMemberType, onShowDonateHistory, onBan, onDegrade;
    std::function<void(const Member&, GuildMemberType)> onChangeMemberType;

    void Set(const Member& member, bool canChange);
    void AddClickEvent(Action clicked); // on all of it
    const Member& info() const { return info_; }

    // What its buttons do. Those that its list has given nothing to do are not there.
    void OnAccept() { onChangeMemberType(info_, GuildMemberType::Member); }
    void OnBan() { onBan(info_); }
    void OnChange() { onShowChangeMemberType(info_); }
    void OnDonateHistory() { onShowDonateHistory(info_); }
    void OnDegrade();

    void onCreate() override;
    COMPONENT

private:
    void showFacts();
    void offerChanges(bool canChange);
    void offerForAbsence();

    Member info_;
};

} // namespace game
