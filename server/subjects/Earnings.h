#pragma once

#include <memory>
#include <string>
#include <vector>

#include "records/mail/MailSenders.h"
#include "server/Player.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {

// What characters earn by what they do. Whatever lets them earn more has its place in Earnings.cpp. Nothing
// is lost for lack of room.
namespace Earnings {

using Bonus = RewardInfoCreator::BonusInfo;

Bonus ofKill(const Player& player); // where he fights now
Bonus ofTask(const Player& player); // for quests and dungeons: experience alone

// How a character gathers: by how much a resource's chance grows, and its time is multiplied.
struct Gathering {
    float chance = 1, time = 1;
};
Gathering ofGathering(const Player& player, bool isFishing);

// Draws the rewards of these rows of RewardTable for a task, without giving them. An unknown row is logged.
std::shared_ptr<RewardInfo> draw(const Player& player, const std::vector<std::string>& rewardIds);

// Adds what events let all monsters of fields drop.
void addDropsOfEvents(const Player& player, RewardInfo& reward);

struct FullBagMailSender : IMailSender {
    FullBagMailSender();
};
// Mails the reward to a character, whoever plays it.
void send(GameServer& server, uint64_t teamId, const RewardInfo& reward, const IMailSender& sender);
// Draws a row of RewardTable for who is away, and mails it. False when there is no such character or row.
bool sendDrawn(GameServer& server, uint64_t teamId, const std::string& rewardId, const IMailSender& sender);
// Refuses what he asks for when there is no room for all of the reward, and says for what.
void needRoom(const Player& player, const RewardInfo& reward);
// Call it before giving a reward. What has no room in the bag is mailed, taken out of the reward, and the
// player is told. Only loot waits in the temporary bag: a gift would be gone there after six hours.
void makeRoom(Player& player, RewardInfo& reward);
void makeRoom(Player& player, RewardInfo& reward, const IMailSender& sender);
// The same for loot that comes whole or not at all. It is mailed, and that is true, when nothing more can
// wait in the temporary bag.
bool sendWithoutRoom(const Player& player, const std::shared_ptr<RewardInfo>& reward,
                     const IMailSender& sender);

// Sends the message and gives its reward. The message says whether that was mailed.
template <class Message>
void bring(Player& player, Message message, const IMailSender& sender) {
    message.rewardMailSent = sendWithoutRoom(player, message.reward, sender);
    player.push(message);
    if (!message.rewardMailSent) player.reward(message.reward.get());
}

} // namespace Earnings
} // namespace game
