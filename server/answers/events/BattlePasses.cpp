// Battle passes: what players do earns points, and points open rewards.
#include <algorithm>

#include "core/time/TimeUtil.h"
#include "data/events/BattlePassTable.h"
#include "messages/events/BattlePass.h"
#include "records/cash/InappPurchaseMgr.h"
#include "records/mail/MailSenders.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/subjects/events/Attendance.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/events/EventGames.h"
#include "server/subjects/events/LiveEvents.h"
#include "server/subjects/social/Mailbox.h"
#include "server/subjects/store/Purchases.h"
#include "state/events/BattlePassEventHandlerBase.h"
#include "state/events/DoneBefore.h"
#include "state/rewards/ApplyRewardResult.h"

namespace game {
namespace {

using namespace NetMsg;

// Counts deeds towards battle passes and hands out the rewards they open. A deed reaches
// countDeed, which looks through the live events and passes it on to those running passes that
// have data. A Pass is built anew over an event for each call and holds its state at that moment,
// while progress lasts in the player's row, which join finds or creates. Requests go through
// needPass before they open a pass or take a reward. When a pass is over, leftInPass collects what
// was reached but not taken.
class Pass : public BattlePassEventHandlerBase {
public:
    explicit Pass(std::shared_ptr<EventDataInfo> event) {
        Init(std::move(event), TimeUtil::GetCurrentUSec());
    }

    // Null for a player who has not joined.
    std::shared_ptr<EventDataSchema> join(Player& player) const {
        auto& account = LiveEvents::ofAccount(player);
        const auto row = FindOrCreateEventDataSchema(*player.team, account);
        // A start time of 0 marks a row that has not begun, so joining again keeps the first time.
        if (row->startTime == 0) row->startTime = TimeUtil::GetCurrentUSec();
        // Tasks may ask for things done before the player joined. Their count is set, not added,
        // because join runs again with later deeds: 3 earlier deeds stay 3 and do not become 6.
        // Without pass data the loop does not run.
        for (int32_t i = 0; BattlePassData() && i < std::ssize(BattlePassData()->achievements); ++i) {
            const int32_t done = doneBefore(*player.team, BattlePassData()->achievements[i].taskType);
            if (done > 0) row->setProgressByPos(i, done, true);
        }
        UpdateEventDataSchema(*player.team, account, *info, row);
        return row;
    }

private:
    void OnEventActivated() override {}
    void OnEventDeactivated() override {}
    void OnEventInfoChanged() override {}
};

// --- Points ---

bool counts(const BattlePassAchievement& task, const Deed& deed) {
    return task.taskType == deed.task && deed.isFor(task.taskTarget.get());
}

void countInPass(Player& player, const Deed& deed, const Pass& pass) {
    const auto& tasks = pass.BattlePassData()->achievements;
    // Leaves before join, so that a deed no task asks for neither creates nor updates a row.
    if (std::ranges::none_of(tasks, [&](const auto& task) { return counts(task, deed); })) return;
    const auto row = pass.join(player);
    for (int32_t i = 0; i < std::ssize(tasks); ++i) {
        if (!counts(tasks[i], deed)) continue;
        // A level deed carries the height reached and replaces the progress, while another deed
        // carries an amount: level 30 sets 30, but 2 more wins add 2.
        deed.isLevel() ? row->setProgressByPos(i, deed.count, true) : row->addProgressByPos(i, deed.count);
    }
    LiveEvents::tellProgress(player, row);
}
void countDeed(Player& player, const Deed& deed) {
    if (!player.team) return;
    for (const auto& event : LiveEvents::all(player.server)) {
        if (event->eventType != EventDataType::BattlePass) continue;
        const Pass pass(event);
        // The order matters: noteAttendance is called only for an active pass with data, and its
        // answer decides whether the deed counts there.
        if (pass.IsActive() && pass.BattlePassData() && noteAttendance(player, *event, deed))
            countInPass(player, deed, pass);
    }
}
const DeedCounter passes(countDeed);

// --- Rewards ---

Pass needPass(const Player& player, uint64_t eventId) {
    // The type is checked before a Pass is built, so an id of another kind of event is refused
    // first.
    const auto event = LiveEvents::find(player, eventId);
    require(event->eventType == EventDataType::BattlePass, "event.notyet");
    Pass pass(event);
    require(pass.IsActive() && pass.BattlePassData(), "event.over");
    return pass;
}

void openPass(Player& player, const BattlePass_Open& request) {
    LiveEvents::tellProgress(player, needPass(player, request.eventId).join(player));
}

void sendByMail(Player& player, const BattlePass_GetReward& request, const RewardInfo& reward) {
    const BattlePassRewardMailSender sender(request.eventId, request.isPremium, request.rewardIndex);
    const auto mail = Mailbox::write(player.team->Id(), sender.mailType);
    sender.fiilUpMail(*mail);
    Mailbox::enclose(*mail, reward);
    Mailbox::send(player.server, mail);
}

// Gives the named reward and all before it that were not taken yet. What does not fit into the bag comes by
// mail.
void takeReward(Player& player, const BattlePass_GetReward& request, BattlePass_GetReward::Result& reply) {
    TeamInfo& team = *player.team;
    const Pass pass = needPass(player, request.eventId);
    auto& account = LiveEvents::ofAccount(player);
    const auto& data = *pass.BattlePassData();
    // Refuses an index that the chosen row of rewards does not have, before anything is made from
    // it.
    require(data.GetReward(request.isPremium, request.rewardIndex) != nullptr, "event.notyet");
    require(!request.isPremium ||
                pass.IsPremiumAvailable(team, purchases.of(player), {}, TimeUtil::GetCurrentUSec()),
            "event.needpass");
    // Made before ReceiveReward records it as taken. Null is refused here, while the account is
    // still unchanged.
    reply.reward = pass.MakeRewards(team, account, request.isPremium, request.rewardIndex);
    require(reply.reward != nullptr, "event.notyet");
    reply.eventDataSchema = pass.ReceiveReward(team, account, request.isPremium, request.rewardIndex);
    // The reward is not split: if it cannot be applied as a whole, all of it goes by mail and
    // nothing into the bag.
    reply.mailSent = team.checkApplyReward(reply.reward.get(), false) != ApplyRewardResult::Success;
    if (reply.mailSent) return sendByMail(player, request, *reply.reward);
    player.reward(reply.reward.get());
}

// What the player has reached and paid for, and not yet taken: it is his when the pass has ended.
std::shared_ptr<RewardInfo> leftInPass(Player& player, const Leftovers::Event& event, const Leftovers::Row&) {
    const Pass pass(event);
    if (!pass.BattlePassData()) return nullptr;
    auto& account = LiveEvents::ofAccount(player);
    auto left = std::make_shared<RewardInfo>();
    bool hasAny = false;
    const auto add = [&](bool isPremium, std::size_t rewards) {
        std::unique_ptr<RewardInfo> best; // the last one that he has reached brings those before it
        // Counts down from the last index, as i is compared before it is lowered: 3 rewards are
        // tried as 2, 1, 0, and an empty row not at all. The first success ends the loop, since it
        // covers the lower ones.
        for (auto i = static_cast<int32_t>(rewards); i-- > 0 && !best;) {
            best = pass.MakeRewards(*player.team, account, isPremium, i);
            if (best) pass.ReceiveReward(*player.team, account, isPremium, i);
        }
        left->Merge(best.get());
        hasAny |= best != nullptr;
    };
    add(false, pass.BattlePassData()->freeRewards.size());
    // Premium rewards are looked at only if the player has access to them, the same condition as
    // in takeReward.
    if (pass.IsPremiumAvailable(*player.team, purchases.of(player), {}, TimeUtil::GetCurrentUSec()))
        add(true, pass.BattlePassData()->premiumRewards.size());
    // Null, not an empty reward, says that nothing was left.
    return hasAny ? left : nullptr;
}

const Answers battlePasses(openPass, takeReward);
const Leftovers passRewards(EventDataType::BattlePass, leftInPass);

} // namespace
} // namespace game
