/*
 * Draws one member of the party in one of three states: a null state means that he is still
 * invited, one that is not online that he is disconnected, and an online one brings his gauges,
 * place, effects and experience penalty. Set stores who he is and how the row looks, then leaves
 * the rest to setState. onTapped reads the invited state back from the inviting object, so what is
 * shown also decides what a tap does.
 */
#include "client/social/party/PartyMemberWidget.h"

#include "client/hud/ExpGainWidget.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/PartyManager.h"
#include "client/social/users/AskAboutPlayer.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "client/widgets/channels/ChannelWidget.h"
#include "data/abilities/AbilityCalcParameter.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"

namespace game {

using NetMsg::PartyMemberState;

AUTHORED(PartyMemberWidget, Component, avatar, bgImg, bgColor_Online, bgColor_Offline, bgColor_Disable,
         inviting, disconnected, info, gauge, hp, mp, mapChannel, questDungeon, buff, debuff, flagHolder,
         following, expPenalty, optional(expGain), hidable, clickAreaOnMinimized)

void PartyMemberWidget::onCreate() {
    onClick(object(), [this] { onTapped(); });
}

void PartyMemberWidget::Set(uint64_t newTeamId, const State& state, const Look& look,
                            std::function<void(uint64_t)> onSelect) {
    onClickCallback_ = std::move(onSelect);
    // This flag and teamId must be set before setState at the end, which needs both when it comes
    // to the experience penalty.
    isFieldParty_ = look.isFieldParty;
    teamId = newTeamId;
    hidable->setActive(look.maximized);
    clickAreaOnMinimized->setActive(!look.maximized);
    avatar->showOtherInfoWindow = look.maximized;
    avatar->IsLeader = look.isMaster;
    avatar->Set(teamId);
    EngineHelper::setActive(avatar->tmp_name, look.maximized);
    setState(state, look.partyDisabled);
}

void PartyMemberWidget::AddExp(int64_t exp, float rate) {
    if (expGain) expGain->AddExp(exp, rate);
}

// The master can take back an invitation. A tap on any other member calls back.
void PartyMemberWidget::onTapped() {
    if (!PartyManager::instance().IsMaster() || !inviting->activeSelf()) {
        if (onClickCallback_) onClickCallback_(teamId);
        return;
    }
    // The id is copied for the answer, since the row may have been set to another member by then.
    askAboutPlayer("party.invitecancel", teamId, [id = teamId](MessageWindowResultType answer) {
        if (answer != MessageWindowResultType::Yes) return;
        NetMsg::PartyInviteCancel request;
        request.targetId = id;
        NetMsgExtension::Request(request);
    });
}

// --- How he is ---

void PartyMemberWidget::setState(const State& state, bool partyDisabled) {
    const bool isOnline = state && state->online();
    inviting->setActive(!state);
    disconnected->setActive(state && !isOnline);
    info->setActive(isOnline);
    // Being offline or only invited goes before the party being disabled, so the disabled colour
    // is seen on online members alone.
    bgImg->color = !isOnline ? bgColor_Offline : partyDisabled ? bgColor_Disable : bgColor_Online;
    // Past this line state cannot be null. For anyone not online the values below keep what they
    // last showed, while info is hidden.
    if (!isOnline) return;
    hp->setQuietly(state->getHp());
    mp->setQuietly(state->getMp());
    showPlace(*state);
    buff->setActive(state->buffs != 0);
    debuff->setActive(state->debuffs != 0);
    flagHolder->setActive(state->flagHolder());
    following->setActive(false);
    showExpPenalty(*state);
}

// The field alone does not decide: two members in the same field but with battle states 5 and 8
// are apart, and the row then names the place instead of showing the gauge.
bool PartyMemberWidget::isHere(const PartyMemberState& state) {
    return state.fieldId == CurrentBattle::getFieldId() &&
           state.battleStateId == CurrentBattle::getBattleStateId();
}

void PartyMemberWidget::showPlace(const PartyMemberState& state) {
    // With an empty field id the text and isQuestDungeon_ stay as the last known field left them,
    // and the choice below still goes by them. A field that the table does not have counts as no
    // quest dungeon.
    if (!state.fieldId.empty()) {
        const FieldData* const field = Data::FieldTable()->Get(state.fieldId);
        isQuestDungeon_ = field && field->isQuestDungeon();
        if (!isQuestDungeon_) {
            mapChannel->setText(ChannelWidget::GetChannelText(state.channelNumber) + " " +
                                FieldDescTool::buildFieldName(state.fieldId));
        }
    }
    const bool here = isHere(state);
    // Exactly one of these three is shown: the dungeon sign if he is in a quest dungeon, else the
    // gauge if he is here, else his channel and field.
    gauge->setActive(here && !isQuestDungeon_);
    mapChannel->object()->setActive(!here && !isQuestDungeon_);
    questDungeon->setActive(isQuestDungeon_);
}

float PartyMemberWidget::expRate(int32_t memberLevel) {
    const TeamInfo* const mine = Session::getTeamInfo();
    // Without team info the player counts as level 0.
    return AbilityCalcParameter::calcExpRateByLevelForParty(mine ? mine->level() : 0, memberLevel);
}

// Shows how much less experience the difference in levels leaves. If the server has not sent the level, it is
// taken from the player's card for the next time.
void PartyMemberWidget::showExpPenalty(PartyMemberState& state) {
    // The level is copied before the state is completed. So when it was missing, the label stays
    // hidden in this call, and the level from the card counts only when the same state is shown
    // again.
    const int32_t level = state.level;
    if (level == 0) state.level = static_cast<uint8_t>(AvatarManager::GetLevel(teamId));
    const float rate = expRate(level);
    // Takes a known level, a field party and a rate below 1; at exactly 1 nothing is lost and no
    // label appears.
    expPenalty->object()->setActive(rate < 1 && level != 0 && isFieldParty_);
    GUIHelper::setPercent(expPenalty, rate, 0);
}

} // namespace game
