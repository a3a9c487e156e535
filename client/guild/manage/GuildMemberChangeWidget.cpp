/*
 * Shows one member and lets the player choose another rank for him or ban him. Nothing is sent
 * from here: the buttons call the actions that the opener has given. The member and the actions
 * are set before the window opens, and the drop-down is filled from what the player's own rank
 * allows. Each redraw takes the newest record of the member from the store and refills the
 * drop-down if his rank calls for it.
 */
#include "client/guild/manage/GuildMemberChangeWidget.h"

#include <algorithm>

#include "client/net/stores/DataStore.h"
#include "client/texts/GuildDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/guild/GuildMemberInfo.h"

namespace game {

AUTHORED(GuildMemberChangeWidget, ModalWindow, avatar, memberTypeDrop, masterMark, tmp_memberType, tmp_point,
         tmp_joinDate, Btn_Ban, Btn_Confirm, Btn_Close)

void GuildMemberChangeWidget::onCreate() {
    onClick(Btn_Confirm, [this] { OnConfirm(); });
    onClick(Btn_Ban, [this] { actions_.onBan(info_); });
    onClick(Btn_Close, [this] { Close(); });
}
void GuildMemberChangeWidget::onEnable() {
    ModalWindow::onEnable();
    // The options depend on the player's own rank, which a change of master can alter without any
    // change to the member shown.
    listen(DataStore::GuildMasterChanged, [this] { Close(); });
    listen(DataStore::GuildInfoChanged, [this](bool) { Invalidate(); });
}

void GuildMemberChangeWidget::open(const Member& member, Actions actions) {
    auto* const panel = WindowManager::get<GuildMemberChangeWidget>(true);
    if (!panel || !member) return;
    panel->Set(member, std::move(actions));
    WindowManager::open<GuildMemberChangeWidget>();
}

void GuildMemberChangeWidget::Set(const Member& member, Actions actions) {
    info_ = member;
    actions_ = std::move(actions);
    fillRanks();
}

// --- His rank ---

static GuildMemberType ownRank() {
    const auto* const own = Session::instance()->guildJoinState.get();
    return own ? GuildMemberType{own->memberType} : GuildMemberType::None;
}

// An Elder seen by a SubMaster gives {Elder, Member}; another SubMaster gives {SubMaster, Elder,
// Member}. The Master gives {Master} for every viewer, and a viewer below SubMaster gets just the
// rank that the member has.
std::vector<GuildMemberType> GuildMemberChangeWidget::ranks(GuildMemberType viewer, GuildMemberType target) {
    using enum GuildMemberType;
    std::vector<GuildMemberType> ranks;
    if (target != Master && viewer == Master) ranks = {Master, SubMaster, Elder, Member};
    if (target != Master && viewer == SubMaster) ranks = {Elder, Member};
    // fillRanks looks up the current rank in this list, so it must be there: otherwise the
    // position would be one past the end.
    if (std::ranges::count(ranks, target) == 0) ranks.insert(ranks.begin(), target);
    return ranks;
}

void GuildMemberChangeWidget::fillRanks() {
    const GuildMemberType rank{info_->memberType};
    rank_.begin(rank);
    options_ = ranks(ownRank(), rank);
    std::vector<Dropdown::Option> texts;
    for (const GuildMemberType each : options_)
        texts.push_back({GuildDescTool::buildMemberType(each), nullptr});
    memberTypeDrop->setOptions(std::move(texts));
    // The drop-down knows only positions in options_, so both must come from the same list. With
    // {Elder, Member} and a Member, the position is 1.
    memberTypeDrop->setValue(static_cast<int32_t>(std::ranges::find(options_, rank) - options_.begin()));
}

GuildMemberType GuildMemberChangeWidget::selected() const {
    // Needs a filled options_, so Set must have run before.
    return options_[memberTypeDrop->value()];
}
void GuildMemberChangeWidget::OnConfirm() {
    // Confirming the rank that he already has calls nothing.
    if (selected() != GuildMemberType{info_->memberType}) actions_.onChangeMemberType(info_, selected());
}

// --- What is shown ---

void GuildMemberChangeWidget::DoInvalidate() {
    if (!info_) return void(Close());
    const auto guild = DataStore::instance().getMyGuild();
    // If the guild or the member is not found, the record from before stays.
    if (const Member newest = guild ? guild->getMember(info_->teamId) : nullptr) info_ = newest;
    const GuildMemberType rank{info_->memberType};
    // Refilling puts the choice back to his current rank, so it must not happen on every redraw.
    if (rank_.hasChanged(selected(), rank)) fillRanks();
    avatar->Set(info_->teamId, *info_->GetName());
    tmp_memberType->setText(GuildDescTool::buildMemberType(rank));
    EngineHelper::setActive(masterMark, rank == GuildMemberType::Master);
    GUIHelper::setInt(tmp_point, info_->GetContribution(TimeUtil::getGameWeek()), true);
    UITimeUpdater::SetElapsedTime(tmp_joinDate, info_->joinDate, true);
    // Calling an empty std::function throws, so a button without its action is hidden.
    EngineHelper::setActive(memberTypeDrop, actions_.onChangeMemberType != nullptr);
    EngineHelper::setActive(Btn_Confirm, actions_.onChangeMemberType != nullptr);
    EngineHelper::setActive(Btn_Ban, actions_.onBan != nullptr);
    // The comparison relies on the order of the ranks in the enum.
    const bool mayBan = ownRank() >= GuildMemberType::SubMaster && rank != GuildMemberType::Master;
    GUIHelper::SetInteractable(Btn_Ban, mayBan);
}

} // namespace game
