#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "client/guild/manage/GuildOption.h"
#include "client/ui/windows/Parts.h"
#include "data/guild/GuildMemberType.h"

namespace game {

class AvatarWidget;
class GuildMemberInfo;

// A member of a guild, with the ranks that the player may give him.
class GuildMemberChangeWidget : public ModalWindow {
public:
    using Member = std::shared_ptr<GuildMemberInfo>;
    // What its buttons do. Without them it only tells who he is.
    struct Actions {
        std::function<void(const Member&, GuildMemberType)> onChangeMemberType;
        std::function<void(const Member&)> onBan;
    };

    Ref<AvatarWidget> avatar;
    Ref<Dropdown> memberTypeDrop;
    Ref<SceneObject> masterMark;
    Ref<Label> tmp_memberType, tmp_point, tmp_joinDate;
    Ref<Button> Btn_Ban, Btn_Confirm, Btn_Close;

    static void open(const Member& member, Actions actions = {});
    // The ranks from which somebody chooses for a member, in their order. A rank that he could not give is
    // only there when the member has it.
    static std::vector<GuildMemberType> ranks(GuildMemberType viewer, GuildMemberType target);

    void Set(const Member& member, Actions actions);
    void OnConfirm();

    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    COMPONENT

private:
    void fillRanks();
    GuildMemberType selected() const;

    Member info_;
    Actions actions_;
    std::vector<GuildMemberType> options_;
    GuildOption<GuildMemberType> rank_;
};

} // namespace game
