#pragma once

#include "client/guild/window/GuildPage.h"

namespace game {

class GuildManageApplicantsWidget;
class GuildManageBasicWidget;
class GuildManageMembersWidget;
class GuildManageTaxWidget;

// What leads the guild: its notices and entry, its members, who wants to join, and its funds.
class GuildManagerWindow : public GuildPage {
public:
    Ref<TabMenu> Tab_Basic, Tab_Members, Tab_Applicants, Tab_Tax;
    Ref<GuildManageBasicWidget> basic;
    Ref<GuildManageMembersWidget> members;
    Ref<GuildManageApplicantsWidget> applicants;
    Ref<GuildManageTaxWidget> tax;
    Ref<SceneObject> answered; // once an applicant has his answer, and his page has closed

    void Show(bool show) override; // begins with the first page
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void subWidgetRefresh();

    TabMenuGroup tabs_;
};

} // namespace game
