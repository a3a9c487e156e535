// The field guide: what players defeat and find, and what that brings them.
#include "server/subjects/FieldGuide.h"

#include <algorithm>

#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "messages/travel/FieldGuide.h"
#include "messages/travel/FieldGuideCheats.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/subjects/Earnings.h"
#include "server/subjects/operators/Managers.h"
#include "state/collections/GuideProgress.h"
#include "state/rewards/ApplyRewardResult.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {
namespace {

using namespace NetMsg;

// The phase to which a character's progress belongs: the game's week, 0 for none.
struct GuideSeason {
    int32_t phase = 0;
    void sync(ISynchronizer& s) { s.sync("phase", phase); }
};
const CharacterState<GuideSeason> seasons("fieldguide");

// Begins the progress anew in a new week. True if a new week has begun.
bool renew(Player& player, bool signsIn = false) {
    GuideSeason& season = seasons.of(player);
    const int32_t now = TimeUtil::getGameWeek();
    player.team->fieldGuideInfo.seasonInfo.phase = season.phase; // which is not saved with the character
    const bool isNew = season.phase != now;
    season.phase = now;
    // Within the same week nothing changes, so a week that a game master has chosen stays.
    if (!isNew && !signsIn && player.team->fieldGuideInfo.GetWeeks() > 0) return false;
    GuideProgress::begin(*player.team, {now, TimeUtil::getNextGameWeekUSec()});
    return isNew;
}

void tellSeason(Player& player) {
    const auto& season = player.team->fieldGuideInfo.seasonInfo;
    FieldguideStateNotify news;
    news.phase = season.phase;
    news.phaseEndSec = season.phaseEndSec;
    player.push(news);
}
void renewAndTell(Player& player) {
    if (renew(player)) tellSeason(player);
}

// Tells of a new week also those who do nothing, so that they see what there is to do.
void tellNewWeek(GameServer& server) {
    for (Player* const player : server.playing()) renewAndTell(*player);
}
const Chore newWeeks(tellNewWeek, TimeUtil::getGameWeek);

std::shared_ptr<RewardInfo> rewardOf(const TeamInfo& team, const FieldGuideData& entry) {
    std::vector<RewardInfoCreator::PointDefInfo> points;
    std::vector<RewardInfoCreator::ItemDefInfo> things;
    for (const FieldGuideReward& each : entry.rewards) {
        if (each.GetPointType() != RewardType::None) {
            points.push_back({each.GetPointType(), each.count});
        } else {
            things.push_back({each.GetItemType(), each.count});
        }
    }
    return RewardInfoCreator::createRewardInfo(team, points, things, "fieldguide");
}

template <class Request>
void take(Player& player, const Request& request, typename Request::Result& reply, bool isSpecial) {
    renewAndTell(player);
    TeamInfo& team = *player.team;
    const FieldGuideData* const entry = Data::FieldGuideTable()->Get(request.id);
    require(entry && entry->type == request.type && entry->specialreward == isSpecial &&
                GuideProgress::isTakable(team, *entry),
            "fieldguide.notdone");
    reply.reward = rewardOf(team, *entry);
    GuideProgress::take(team, *entry);
    Earnings::makeRoom(player, *reply.reward);
    player.reward(reply.reward.get());
}

void submitCompleted(Player& player, const FieldGuide_SubmitCompleted& request,
                     FieldGuide_SubmitCompleted::Result& reply) {
    take(player, request, reply, false);
}
void getSpecialReward(Player& player, const FieldGuide_GetSpecialReward& request,
                      FieldGuide_GetSpecialReward::Result& reply) {
    take(player, request, reply, true);
}

// --- For game masters ---

void beginAnew(Player& player, const CheatFieldGuideReset&, CheatFieldGuideReset::Result&) {
    needCheats(player);
    player.team->fieldGuideInfo.Reset();
}
void skip(Player& player, const CheatFieldGuideTimeSkip& request, CheatFieldGuideTimeSkip::Result&) {
    needCheats(player);
    GuideProgress::skip(*player.team, request.add);
}
void clear(Player& player, const CheatFieldGuideClear& request, CheatFieldGuideClear::Result& reply) {
    needCheats(player);
    require(Data::FieldGuideTable()->Get(request.id) != nullptr, "command.unknown");
    player.team->fieldGuideInfo.ClearMission(player.team->Id(), request.id,
                                             [&](const auto& row) { reply.fieldGuideInfo = row; });
}

const Answers fieldGuide(ContentLockType::FieldGuide, submitCompleted, getSpecialReward);
const Answers fieldGuideCheats(beginAnew, skip, clear);

} // namespace

void FieldGuide::begin(Player& player) {
    renew(player, true);
    tellSeason(player);
}

// Counts what a player has met. Each message says no more than all entries that lack some can take.
void FieldGuide::count(Player& player, FieldGuideType type, std::string_view target, int32_t number) {
    renewAndTell(player);
    while (number > 0) {
        const int32_t next = std::min(number, GuideProgress::lacking(*player.team, type, target));
        if (next == 0) return;
        GuideProgress::count(*player.team, type, target, next);
        FieldGuide_UpdateCompletingCount news;
        news.type = type;
        news.tid = std::string(target);
        news.addCount = next;
        player.push(news);
        number -= next;
    }
}

void FieldGuide::countThings(Player& player, const RewardInfo& found) {
    const auto countType = [&](int32_t type, int32_t number) {
        if (const ItemData* const item = Data::GetItemData(type))
            count(player, FieldGuideType::Acquisition, item->strId.get(), number);
    };
    for (const auto& item : found.items) countType(item->type, 1);
    for (const auto& stack : found.materials) countType(stack->subId, stack->num);
}

} // namespace game
