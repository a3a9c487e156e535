#include "server/Player.h"

#include "messages/battle/Deaths.h"
#include "messages/battle/EnterBattle.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/battle/FieldBattle.h"
#include "state/rewards/RewardInfo.h"
#include "sync/SynchronizerMem.h"

namespace game {

Player::~Player() {
    leaveCharacter();
}

Monster* Player::unit() const {
    return battle ? battle->world().findMonster(team->Id()) : nullptr;
}

void Player::goTo(std::string field, std::string point) {
    if (battle) battle->leave(*this);
    entry = point.empty() ? fieldId : std::move(point);
    fieldId = std::move(field);
    team->team.savedFieldId = fieldId;
    NetMsg::BattleStateNotifyToClient::Result notify;
    notify.fieldId = fieldId;
    pushLater(std::move(notify));
}

void Player::leaveCharacter() {
    if (battle) battle->leave(*this);
    team = nullptr;
    fieldId.clear();
}

void Player::reward(const RewardInfo* reward) {
    if (!reward) return;
    const int32_t level = team->level();
    // A copy: the bag keeps and changes the rows, which are still to be sent.
    team->applyReward(SynchronizerMem::Clone(*reward).get());
    if (team->level() == level) return;
    if (Monster* const unit = this->unit()) {
        NetMsg::MonsterLevelUpNotify message;
        message.monsterUid = unit->getUid();
        message.level = team->level();
        battle->tell(message);
    }
    changed();
}

void Player::changed() {
    Monster* const unit = this->unit();
    if (!unit) return;
    const auto info = team->CreateHero();
    info->partyId = unit->getPartyId();
    unit->resetInfo(info);
    battle->refresh(*unit);
}

} // namespace game
