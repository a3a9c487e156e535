#pragma once

#include <memory>
#include <string>
#include <vector>

#include "records/mail/MailSenders.h"
#include "server/Player.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {

// What characters earn by what they do. Whatever promises them more of it has its place in Earnings.cpp, and
// nothing is lost for lack of room.
namespace Earnings {

using Bonus = RewardInfoCreator::BonusInfo;

Bonus ofKill(const Player& player); // where he fights now
Bonus ofTask(const Player& player); // for quests and dungeons: experience alone

// How a character gathers: by how much a resource's chance grows, and its time is multiplied.
struct Gathering {
    float chance = 1, time = 1;
};
Gathering ofGathering(const Player& player, bool isFishing);

// Draws what these rows of RewardTable give for a task. The log names a row that is not there. Nothing is
// given.
std::shared_ptr<RewardInfo> draw(const Player& player, const std::vector<std::string>& rewardIds);

// What events let all monsters of fields drop.
void addDropsOfEvents(const Player& player, RewardInfo& reward);

struct FullBagMailSender : IMailSender {
    FullBagMailSender();
};
// To a character, whoever plays it.
void send(GameServer& server, uint64_t teamId, const RewardInfo& reward, const IMailSender& sender);
// What finds no room in the bag waits in the temporary one. What finds none there either comes by mail, as
// he is told, and is no longer in the reward. True when something is not in the bag.
bool makeRoom(Player& player, RewardInfo& reward);
bool makeRoom(Player& player, RewardInfo& reward, const IMailSender& sender);
// The same for a reward that comes whole or not at all: true when it is in the mail.
bool sendWithoutRoom(const Player& player, const std::shared_ptr<RewardInfo>& reward,
                     const IMailSender& sender);

// Tells it and gives what is in it. The message says whether that has gone by mail.
template <class Message>
void bring(Player& player, Message message, const IMailSender& sender) {
    message.rewardMailSent = sendWithoutRoom(player, message.reward, sender);
    player.push(message);
    if (!message.rewardMailSent) player.reward(message.reward.get());
}

} // namespace Earnings
} // namespace game
