// Battles that are held at certain times, as far as clients do not know them by the opening hours of fields:
// the bosses of open fields, which may have fallen, and what guilds fight for.
#include <set>

#include "battle/monsters/Monster.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "messages/battle/BattleStatusTime.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/guilds/Castles.h"
#include "server/subjects/guilds/FlagSeason.h"

namespace game {
namespace {

using namespace NetMsg;

// The entry of a field boss; null when it is not its time.
std::shared_ptr<BattleStatusTime::Info> bossOf(const FieldInfoData& info) {
    if (info.contentType != ContentType::Battle_FieldBoss) return nullptr;
    const FieldData* const field = Data::FieldTable()->Get(info.id);
    const auto [seconds, day] = TimeUtil::getSecsOfDay();
    const auto times = FieldInfoDataExtension::GetRemainSecsToStart(&info, seconds, day);
    if (!field || !field->getBoss() || !times || !times->inPeriod) return nullptr;
    auto boss = std::make_shared<BattleStatusTime::Info>();
    boss->targetId = info.id;
    boss->contentType = info.contentType;
    boss->raceType = field->getBoss()->race().ToString();
    boss->endTime = TimeUtil::GetCurrentUSec() + static_cast<uint32_t>(times->secsToEnd);
    return boss;
}

// Whether the boss lives in the player's channel or, while he is in another field, in the first one.
bool lives(const Player& player, const FieldInfoData& info) {
    const SpawnPointData& boss = *Data::FieldTable()->Get(info.id)->getBoss();
    const uint64_t channel = player.fieldId == info.id ? player.room : 0;
    const Monster* const unit = player.server.battle(info.id, channel).world().findMonster(boss.monsterUid);
    return unit && !unit->IsDead();
}

template <class Phase>
std::shared_ptr<BattleStatusTime::Info> phaseOf(ContentType content, Phase phase, uint32_t endTime) {
    auto info = std::make_shared<BattleStatusTime::Info>();
    info->contentType = content;
    info->phase = static_cast<int32_t>(phase);
    info->endTime = endTime;
    return info;
}

void tellTimes(Player& player, const BattleStatusTime&, BattleStatusTime::Result& reply) {
    const FlagSeason season = FlagSeason::now();
    const Siege::Now siege = Siege::now();
    reply.infoList = {phaseOf(ContentType::Battle_GuildPvP, season.phase, season.phaseEndSec),
                      phaseOf(ContentType::Battle_Castle, siege.phase, siege.ends)};
    for (const FieldInfoData* const info : Data::FieldInfoTable()->GetAll()) {
        const auto boss = bossOf(*info);
        if (boss && lives(player, *info)) reply.infoList.edit().push_back(boss);
    }
}

// --- All who play hear when a boss comes ---

struct ToldBosses {
    std::set<std::string> fields;
};
const SharedState<ToldBosses> toldBosses("toldbosses");

void tellBosses(GameServer& server) {
    if (server.byCharacter.empty()) return; // there may be no tables yet
    std::set<std::string>& told = toldBosses.of(server).fields;
    for (const FieldInfoData* const info : Data::FieldInfoTable()->GetAll()) {
        BattleStatusTimeNotify notify;
        notify.info = bossOf(*info);
        if (!notify.info) {
            told.erase(info->id);
        } else if (told.insert(info->id).second) {
            for (Player* const player : server.playing()) {
                if (lives(*player, *info)) player->push(notify);
            }
        }
    }
}
const Chore bosses(tellBosses);

const Answers timetable(tellTimes);

} // namespace
} // namespace game
