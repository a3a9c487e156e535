#pragma once

#include <cstdint>

#include "client/guild/manage/GuildOption.h"
#include "client/ui/windows/Parts.h"
#include "records/guild/GuildSchema.h"

namespace game {

class GuildMarkWidget;

// A guild's notices, who may join it, its mark and its end. What the player changes here is kept when he
// saves it.
class GuildManageBasicWidget : public WidgetBase {
public:
    Ref<GuildMarkWidget> mark;
    Ref<Button> Btn_ChangeMark;
    Ref<TabMenu> JoinType_Open, JoinType_NeedAllow, JoinType_InviteOnly;
    Ref<TabMenu> LimitLv_None, LimitLv_20, LimitLv_30, LimitLv_40, LimitLv_50;
    Ref<TextInput> input_notice, input_chatnotice;
    Ref<Button> Btn_Save, Btn_Destroy;

    // False, and a toast says so, for a notice with words that nobody should read.
    static bool isClean(const TextInput& notice);

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void fill(const GuildSchema& info, const std::string& inChat);
    void OnSave();
    void OnDestroyGuild();

    TabMenuGroup joinTypes_, limitLvs_;
    GuildOption<std::string> notice_, chatNotice_;
    GuildOption<int32_t> joinType_, limitLv_; // by the places of their tabs
};

} // namespace game
