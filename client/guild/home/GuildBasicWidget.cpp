/*
 * Draws the home page of the guild being viewed and handles joining it, leaving it and withdrawing
 * an application. DoInvalidate takes the guild record and passes it on to helpers for the facts,
 * the growth bars, the news and the buttons; which buttons appear depends on the player's rank and
 * join state. A finished join or withdrawal makes GuildWindow show the guild again, while leaving
 * refreshes the window. AttendToGuild stands apart from the page: it is static and works on the
 * join state in Session alone.
 */
#include "client/guild/home/GuildBasicWidget.h"

#include <algorithm>

#include "client/guild/donation/GuildDonateWidget.h"
#include "client/guild/history/GuildHistoryWidget.h"
#include "client/guild/manage/GuildInfoChangeWidget.h"
#include "client/guild/marks/GuildMarkChangeWidget.h"
#include "client/guild/window/GuildWindow.h"
#include "client/hud/guides/GameGuideMgr.h"
#include "client/texts/GuildDescTool.h"
#include "client/ui/text/TextLinkHandler.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "client/widgets/marks/GuildMarkWidget.h"
#include "core/time/IsToday.h"
#include "data/parameters/GameParameters.h"
#include "messages/guild/GuildMembership.h"
#include "messages/guildlife/GuildFunds.h"
#include "records/guild/GuildJoinStateSchema.h"

namespace game {

using namespace NetMsg;
using MemberType = GuildMemberType;

AUTHORED(GuildBasicWidget, GuildPage, mark, tmp_guildnameWithLevel, masterAvatar, tmp_memberType, tmp_members,
         tmp_ranking, joinType, joinReqLevel, tmp_notice, tmp_skylight, tmp_crystal, tmp_gold, tmp_topaz,
         tmp_contribution, contributionSlider, tmp_activePoint, activePointSlider,
         rows<GuildNewsItem>(newsGrid), more, Btn_Join, Btn_CancelJoin, Btn_Leave, Btn_Donate, Btn_EditNotice,
         Btn_History)
AUTHORED(GuildNewsItem, Component, tmp_msg, tmp_date)

static const GuildParameters& rules() {
    return Data::LoadedTable<GameParameters>().guildParameters;
}

void GuildBasicWidget::onCreate() {
    onClick(Btn_Join, [this] { OnJoin(); });
    onClick(Btn_CancelJoin, [this] { OnCancelJoin(); });
    onClick(Btn_Leave, [this] { OnLeave(); });
    onClick(mark, [this] {
        // The mark can be clicked by anyone who sees it, so the rank is tested at the click.
        if (checkAuthority(MemberType::SubMaster)) WindowManager::open<GuildMarkChangeWidget>();
    });
    opens<GuildInfoChangeWidget>(Btn_EditNotice);
    opens<GuildDonateWidget>(Btn_Donate, ContentLockType::Guild);
    opens<GuildHistoryWidget>(Btn_History);
}
void GuildBasicWidget::onChosen() {
    newsGrid->setPos(0);
}

// --- What is shown ---

void GuildBasicWidget::DoInvalidate() {
    const auto shown = guild();
    // With no guild record there is nothing to draw, and the page keeps what it showed before.
    if (!shown) return;
    showGuild(*shown);
    showGrowth(*shown->info);
    showNews(*shown);
    offerWays(*shown);
    if (GuildPage* const unions = parts_.get("GuildUnionControls")) {
        // The part learns its guild before it is made active, so it does not appear with the guild
        // viewed before.
        unions->Set(guildId());
        SetActiveChild(*unions, true);
    }
}

void GuildBasicWidget::showGuild(const DataStore::Guild& guild) {
    const GuildSchema& info = *guild.info;
    mark->Set(info.Id, info.mark);
    GUIHelper::setFormat(tmp_guildnameWithLevel, *info.guildName, guild.Level());
    masterAvatar->Set(info.masterId, *info.masterName);
    // Waiting lets applicants see their rank too. The block below dereferences guildJoinState, so
    // it depends on this check holding only when there is one.
    const bool isMine = checkAuthority(MemberType::Waiting);
    if (EngineHelper::setActive(tmp_memberType, isMine)) {
        const MemberType rank{Session::instance()->guildJoinState->memberType};
        tmp_memberType->setText(GuildDescTool::buildMemberType(rank));
    }
    GUIHelper::setRate(tmp_members, guild.getMemberCount(), rules().GetMaxMemberNum(guild.Level()));
    GUIHelper::setInt(tmp_ranking, info.ranking);
    joinType->setText(GuildDescTool::buildJoinType(info.joinType));
    joinReqLevel->setText(textOf("guild", "joinreqlevel", {info.joinReqLevel}));
    tmp_notice->setText(info.notice.empty() ? textOf("guild", "defaultnotice") : *info.notice);
    GUIHelper::setInt(tmp_skylight, info.skylight, true);
    GUIHelper::setLong(tmp_crystal, info.crystal, true);
    GUIHelper::setLong(tmp_gold, info.gold, true);
    GUIHelper::setInt(tmp_topaz, info.topaz, true);
}

void GuildBasicWidget::showGrowth(const GuildSchema& info) {
    GUIHelper::SetExp("guild", GradeType::None, info.exp, tmp_contribution, contributionSlider);
    const float activity = GuildDescTool::activityOf(info);
    // The activity is a fraction for the slider and a whole percentage for the label. The cast
    // cuts off the rest: 0.759 shows as 75.
    GUIHelper::setFormat(tmp_activePoint, static_cast<int32_t>(activity * 100));
    activePointSlider->setQuietly(activity);
}

void GuildBasicWidget::showNews(const DataStore::Guild& guild) {
    // The guild is const here, so a copy is reversed and the record keeps its own order.
    std::vector<std::shared_ptr<GuildNewsSchema>> news(guild.news.begin(), guild.news.end());
    std::ranges::reverse(news); // the newest first
    newsGrid->SetData<GuildNewsItem>(
        news, [](const std::shared_ptr<GuildNewsSchema>& each, GuildNewsItem& line) { line.Set(*each); });
}

static bool isFull(const DataStore::Guild& guild) {
    // A guild above its limit counts as full too: with a limit of 30, both 30 and 31 members are
    // full and 29 are not. The limit depends on the guild's level.
    return guild.getMemberCount() >= rules().GetMaxMemberNum(guild.Level());
}

void GuildBasicWidget::offerWays(const DataStore::Guild& guild) {
    const GuildSchema& info = *guild.info;
    const bool hasGuild = Session::instance()->guildJoinState != nullptr;
    const bool isMember = checkAuthority(MemberType::Member);
    // Joining is offered only to a player with no join state at all; an application is such a
    // state, so an applicant sees Btn_CancelJoin instead. The needs carry the reasons: no free
    // place, invitation only, or too low a level.
    offer(Btn_Join, !hasGuild, need(!isFull(guild), "joinguild.full"),
          need(info.joinType != GuildSchema::JoinType::InviteOnly, "joinguild.privateguild"),
          need(mine().level() >= info.joinReqLevel, "joinguild.levelrestrict", {info.joinReqLevel}));
    // An applicant is a player who passes the check for Waiting but not the one for Member.
    EngineHelper::setActive(Btn_CancelJoin, checkAuthority(MemberType::Waiting) && !isMember);
    // The master passes the check for Member too, and is excluded here by his own rank.
    EngineHelper::setActive(Btn_Leave, isMember && !checkAuthority(MemberType::Master));
    EngineHelper::setActive(Btn_Donate, isMember);
    EngineHelper::setActive(Btn_History, isMember);
    EngineHelper::setActive(Btn_EditNotice, checkAuthority(MemberType::SubMaster));
}

// --- Into the guild, and out of it ---

void GuildBasicWidget::OnJoin() {
    const auto shown = guild();
    if (!shown) return;
    // Tested again at the click, since the guild may have filled up after the button was drawn.
    if (isFull(*shown)) return Toast::ShowMsg(Toast::Key("joinguild.guildisfull"));
    GuildRequestJoin request;
    request.guildId = guildId();
    const auto joined = [](const GuildRequestJoin::Result& reply) {
        // The same request can end in two ways: the state in the reply tells whether the player is
        // a member at once or has only applied.
        const bool isIn =
            GuildJoinStateSchema::hasJoinedGuild(reply.guildJoinState.get(), MemberType::Member);
        Toast::ShowMsg(hint(isIn ? "joinguild.joined" : "joinguild.applied"));
        if (GuildWindow::instance()) GuildWindow::instance()->showGuild(reply.guildId);
        GameGuideMgr::judge(GameGuideType::GuildStore);
    };
    // A refusal means that the guild has changed since the player looked at it, so it is loaded again. He may
    // have gone on to others by then.
    ask(this, request, joined, [this, id = guildId()](const ReqError&) {
        const bool isShown = object()->active() && guildId() == id;
        if (isShown && GuildWindow::instance()) GuildWindow::instance()->showGuild(id);
    });
}

void GuildBasicWidget::OnLeave() {
    // The answer comes later, when the page may be gone. The Ref captured here lets the handler
    // notice that and stop.
    MessageWindow::ShowYesNo("guild.confirmleave", [self = Ref(this)](MessageWindowResultType answer) {
        if (!self || answer != MessageWindowResultType::Yes) return;
        ask(self, GuildLeave(), [](const GuildLeave::Result&) { GuildWindow::Refresh(true); });
    });
}

// The client forgets the guild together with the application, so the page loads it again.
void GuildBasicWidget::OnCancelJoin() {
    // An application is withdrawn with the same message that leaves a guild, but without a
    // question first.
    ask(this, GuildLeave(), [](const GuildLeave::Result& reply) {
        if (GuildWindow::instance()) GuildWindow::instance()->showGuild(reply.guildId);
    });
}

void GuildBasicWidget::AttendToGuild() {
    const auto state = Session::instance()->guildJoinState;
    const bool isIn = GuildJoinStateSchema::hasJoinedGuild(state.get(), MemberType::Member);
    // The order matters: state can be null for a player without a guild, and testing isIn first
    // keeps its attendanceTime from being read then.
    if (!isIn || isToday(state->attendanceTime)) return;
    // Written before the request goes out, so a second call during the wait already stops at the
    // test above. A request that fails is therefore not repeated that day.
    state->attendanceTime = TimeUtil::GetCurrentUSec(); // once, whatever the server says
    NetMsgExtension::Request(GuildAttendance(),
                             NetMsgExtension::OnResult<GuildAttendance>([](const GuildAttendance::Result&) {
                                 Toast::ShowMsg(Toast::Key("guild.todayattended"));
                             }));
}

// --- A line of its news ---

void GuildNewsItem::onCreate() {
    // Done once for each row here and not in Set, which can run again on the same row for other
    // news.
    if (tmp_msg) TextLinkHandlerHelper::addTextLinkHandler(*tmp_msg);
}
void GuildNewsItem::Set(const GuildNewsSchema& news) {
    tmp_msg->setText(GuildDescTool::buildNewsMsg(news));
    UITimeUpdater::SetElapsedTimeForChat(tmp_date, news.time);
}

} // namespace game
