/*
 * Edits the guild's join type, level limit and notices, and gives access to changing its mark and
 * to disbanding it. Show() starts the trackers from the controls, then fill() brings in the
 * guild's values; DoInvalidate() calls fill() again and also sets the buttons by the player's
 * authority. Tab choices are handled as places in their groups, which OnSave() turns back into a
 * JoinType and a level.
 */
#include "client/guild/manage/GuildManageBasicWidget.h"

#include <algorithm>

#include "client/assets/text/BadWordChecker.h"
#include "client/guild/marks/GuildMarkChangeWidget.h"
#include "client/guild/window/GuildWindow.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/marks/GuildMarkWidget.h"
#include "core/definitions/TextLength.h"
#include "messages/guild/GuildManagement.h"

namespace game {

using namespace NetMsg;
using JoinType = GuildSchema::JoinType;

AUTHORED(GuildManageBasicWidget, WidgetBase, mark, Btn_ChangeMark, JoinType_Open, JoinType_NeedAllow,
         JoinType_InviteOnly, LimitLv_None, LimitLv_20, LimitLv_30, LimitLv_40, LimitLv_50, input_notice,
         input_chatnotice, Btn_Save, Btn_Destroy)

void GuildManageBasicWidget::onCreate() {
    // fill() uses the join type as an index into these tabs, and OnSave() casts the place back to
    // JoinType, so a reordering here would show and save the wrong type.
    joinTypes_.init<TabMenu>(
        {JoinType_Open, JoinType_NeedAllow, JoinType_InviteOnly}); // as they are numbered
    // These must stay in step with levels[], which gives each place its level.
    limitLvs_.init<TabMenu>({LimitLv_None, LimitLv_20, LimitLv_30, LimitLv_40, LimitLv_50});
    input_notice->limit = TextLength::GuildNotice;
    input_notice->changed.add([this](const std::string&) { GUIHelper::RemoveTagOfInput(input_notice); });
    input_chatnotice->limit = TextLength::GuildChat;
    onClick(Btn_ChangeMark, [] { WindowManager::open<GuildMarkChangeWidget>(); });
    onClick(Btn_Save, [this] { OnSave(); });
    onClick(Btn_Destroy, [this] { OnDestroyGuild(); });
}

// --- What is shown ---

static constexpr int32_t levels[] = {0, 20, 30, 40, 50}; // of the tabs

// Gives the place of the selected tab in its group. With none selected the result is the number of
// tabs, one past the last place.
static int32_t placeOf(const TabMenuGroup& group) {
    const auto isSelected = [&](const Ref<TabMenu>& tab) { return tab == group.selected(); };
    return static_cast<int32_t>(std::ranges::find_if(group.tabs, isSelected) - group.tabs.begin());
}

// A join type outside the known range becomes 0, so that the result is usable as an index into the
// three tabs.
static int32_t joinTypeOf(const GuildSchema& info) {
    const bool isKnown = info.joinType >= JoinType::Open && info.joinType <= JoinType::InviteOnly;
    return isKnown ? static_cast<int32_t>(info.joinType) : 0;
}
// Picks the last tab whose level is not above the required one. For 35 the first greater entry is
// 40 at place 3, so the result is 2, the tab of 30. The clamp to 0 keeps a negative level from
// giving place -1, and anything from 50 up gives place 4.
static int32_t levelOf(const GuildSchema& info) {
    const auto above = std::ranges::upper_bound(levels, std::max(info.joinReqLevel, 0));
    return static_cast<int32_t>(above - std::begin(levels)) - 1;
}

void GuildManageBasicWidget::Show(bool show) {
    WidgetBase::Show(show);
    const auto guild = getParent<GuildPage>()->guild();
    if (!show || !guild) return;
    // The trackers must start before fill(), which consults them to decide which controls to set.
    notice_.begin(input_notice->text());
    chatNotice_.begin(input_chatnotice->text());
    joinType_.begin(placeOf(joinTypes_));
    limitLv_.begin(placeOf(limitLvs_));
    fill(*guild->info, guild->chatNotice.get());
}

void GuildManageBasicWidget::fill(const GuildSchema& info, const std::string& inChat) {
    const int32_t joinType = joinTypeOf(info), level = levelOf(info);
    if (joinType_.hasChanged(placeOf(joinTypes_), joinType))
        joinTypes_.setSelected(joinTypes_.tabs[joinType]);
    if (limitLv_.hasChanged(placeOf(limitLvs_), level)) limitLvs_.setSelected(limitLvs_.tabs[level]);
    follow(*input_notice, notice_, info.notice.get());
    follow(*input_chatnotice, chatNotice_, inChat);
}

void GuildManageBasicWidget::DoInvalidate() {
    const auto* const page = getParent<GuildPage>();
    const auto guild = page->guild();
    if (!guild) return;
    fill(*guild->info, guild->chatNotice.get());
    mark->Set(guild->Id(), guild->info->mark);
    // Disbanding needs the master's authority and a guild with nobody else left in it: a count of
    // 1 passes, 2 does not.
    const bool mayEnd = page->checkAuthority(GuildMemberType::Master) && guild->getMemberCount() < 2;
    GUIHelper::SetInteractable(Btn_Destroy, mayEnd, Toast::Key("guild", "destroyerror"));
    const bool leads = page->checkAuthority(GuildMemberType::SubMaster);
    GUIHelper::SetInteractable(Btn_ChangeMark, leads);
    GUIHelper::SetInteractable(Btn_Save, leads);
}

// --- What it changes ---

bool GuildManageBasicWidget::isClean(const TextInput& notice) {
    // The checker may be absent; then, as with an empty notice, no words are looked up and the
    // result is true.
    const auto* const words = BadWordChecker::Instance.get();
    const bool isBad = words && !notice.text().empty() && words->checkBadWordChat(notice.text());
    if (isBad) Toast::ShowMsg(Toast::Key("badword.checked"));
    return !isBad;
}

void GuildManageBasicWidget::OnSave() {
    if (!isClean(*input_notice) || !isClean(*input_chatnotice)) return;
    GuildChangeOption request;
    request.joinType = JoinType{placeOf(joinTypes_)};
    // The place is translated into the level itself: the third tab has place 2 and sends 30.
    request.limitLevel = levels[placeOf(limitLvs_)];
    request.notice = input_notice->text();
    request.chatNotice = input_chatnotice->text();
    ask(this, request,
        [](const GuildChangeOption::Result&) { Toast::ShowMsg(Toast::Key("guild", "savechanges")); });
}

void GuildManageBasicWidget::OnDestroyGuild() {
    // The page may be gone by the time the question is answered, so the handler holds a Ref and
    // tests it first.
    MessageWindow::ShowYesNo("guild.confirmdestroy", [self = Ref(this)](MessageWindowResultType answer) {
        if (!self || answer != MessageWindowResultType::Yes) return;
        // The guild window is refreshed from the result handler, so not before the server has
        // answered.
        ask(self, GuildDestroy(), [](const GuildDestroy::Result&) { GuildWindow::Refresh(true); });
    });
}

} // namespace game
