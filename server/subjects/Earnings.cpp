/*
 * Works out how much more experience, loot and gold a character gets, draws rewards from the
 * tables, and mails what has no room. The bonus for tasks is the base of that for kills, and
 * drawing applies it to experience. Before a reward is given, makeRoom takes out the kinds of
 * things that do not fit, while sendWithoutRoom mails the whole or nothing. Both of them, and
 * drawing for who is away, end in send, which writes a single mail.
 */
#include "server/subjects/Earnings.h"

#include <algorithm>
#include <set>

#include "battle/monsters/Monster.h"
#include "core/log/Logger.h"
#include "core/random/MersenneTwister.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/quests/QuestScrollRewardTable.h"
#include "data/quests/QuestTable.h"
#include "data/rewards/RewardTable.h"
#include "messages/base/ServerError.h"
#include "records/mail/MailSchema.h"
#include "records/quests/QuestScrollSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/accounts/Accounts.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/Strikes.h"
#include "server/subjects/events/LiveEvents.h"
#include "server/subjects/social/Friends.h"
#include "server/subjects/social/Mailbox.h"
#include "server/subjects/social/Parties.h"
#include "state/rewards/ApplyRewardResult.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoHelper.h"
#include "state/rewards/RewardInfoUtil.h"

namespace game {
namespace {

using Ability = MonsterAbilityType;

// --- What promises more ---

// What the character's abilities add: by marriages, ranks, collections, equipment and whatever else
// strengthens him.
class Abilities {
public:
    explicit Abilities(const Player& player) : unit_(player.unit()) {
        // Outside a battle there is no unit to ask, so a hero is created just to fill own_. In a
        // battle only a pointer to the unit is kept: use this object at once and do not store it.
        if (!unit_) own_.Init(player.createHero());
    }
    float of(Ability type) const {
        float point = 0, rate = 0;
        (unit_ ? unit_->abilities : own_).getAbility(type, point, rate);
        // Both parts count as shares of the usual amount: a point of 0.1 and a rate of 0.05 give
        // 0.15.
        return point + rate;
    }

private:
    const Monster* const unit_;
    MonsterAbilityContext own_; // outside battles
};

// How much more a party earns in fields. Only members who fight there count, because others could be further
// accounts of the same player.
float ofParty(const Player& player) {
    int32_t members = 1, friendsThere = 0;
    for (const Player* const other : player.server.parties.membersWith(player)) {
        // Who is in another battle or has not fought lately raises neither number, so a friend who
        // idles here adds nothing either.
        if (other->battle != player.battle || !Strikes::hasFoughtLately(*other)) continue;
        ++members;
        if (friends.of(player).has(other->team->Id())) ++friendsThere;
    }
    const auto& rules = Data::LoadedTable<GameParameters>();
    return rules.party.GetExpBonusRate(members) + rules.friend_.GetExpBonusRate(friendsThere);
}

// How much more is earned in a chaos dungeon: it grows with the number of players and of different classes.
float ofCrowd(const FieldBattle& battle) {
    int32_t players = 0;
    std::set<std::string> races;
    for (const Player* const player : battle.players()) {
        const Monster* const unit = player->unit();
        if (!unit) continue;
        ++players;
        // A set, so that each race counts once: three players of two races ask for the rate of 3
        // and 2.
        races.emplace(unit->getInfo()->raceType.rtype());
    }
    const float rate = Data::LoadedTable<GameParameters>().chaosDungeon.GetExpBonusRate(
        players, static_cast<int32_t>(races.size()));
    // This is a factor and not a share to add, so without a usable rate it has to be 1: zero would
    // wipe out the experience.
    return rate > 0 ? rate : 1;
}

// --- Mail ---

// Moves one kind of things from a reward into another, to make it fit into the bag. False if nothing is left
// to move.
bool moveWithoutRoom(const TeamInfo& team, RewardInfo& from, RewardInfo& to) {
    // Takes all of a kind and not just the surplus: when three pets come and two have room, all
    // three are mailed. The target has to be empty, as the swap puts its contents into the source.
    const auto move = [](auto& source, auto& target) {
        const bool isAny = !source.empty();
        std::swap(source, target);
        return isAny;
    };
    switch (team.checkApplyReward(&from, false)) {
        case ApplyRewardResult::PetFull:
            return move(from.pets, to.pets);
        case ApplyRewardResult::VehicleFull:
            return move(from.vehicles, to.vehicles);
        case ApplyRewardResult::InventoryFull: {
            const bool hasItems = move(from.items, to.items);
            // Items and materials fill the same bag, so both go in one round. The materials stand
            // first in this condition, or they would stay behind whenever there were items.
            return move(from.materials, to.materials) || hasItems;
        }
        default:
            // Success ends up here, and so does a result that moving things would not change.
            // Either ends the loop in makeRoom.
            return false;
    }
}

} // namespace

Earnings::Bonus Earnings::ofTask(const Player& player) {
    return {.expBonus =
                Abilities(player).of(Ability::ExpBonus) + LiveEvents::hotTimes(player).of(HotTimeType::Exp)};
}

// The player has to be in a battle, since its field decides which bonuses apply.
Earnings::Bonus Earnings::ofKill(const Player& player) {
    Bonus bonus = ofTask(player);
    const FieldData& field = player.battle->world().fieldData;
    // The crowd multiplies all experience, the usual part included, so the 1 is added before and
    // taken off after: a bonus of 0.5 and a crowd of 1.2 give 1.5 * 1.2 - 1 = 0.8.
    if (field.type == BattleType::ChaosDungeon)
        bonus.expBonus = (1 + bonus.expBonus) * ofCrowd(*player.battle) - 1;
    // Elsewhere loot and gold get no bonus, and neither the party nor the abilities for fields
    // count.
    if (!field.isField()) return bonus;
    const Abilities abilities(player);
    const HotTimes hotTimes = LiveEvents::hotTimes(player);
    bonus.expBonus += ofParty(player) + abilities.of(Ability::ExpBonusFieldOnly);
    bonus.itemDropBonus = abilities.of(Ability::FieldDropBonus) + hotTimes.of(HotTimeType::FieldDrop);
    bonus.goldDropBonus = hotTimes.of(HotTimeType::FieldGold);
    // What follows comes on top of the bonuses for fields and does not replace them.
    if (!field.isPKArea()) return bonus;
    bonus.expBonus += abilities.of(Ability::ExpBonusPkFieldOnly) + hotTimes.of(HotTimeType::PkFieldExp);
    bonus.itemDropBonus += hotTimes.of(HotTimeType::PkFieldFieldDrop);
    bonus.goldDropBonus += hotTimes.of(HotTimeType::PkFieldFieldGold);
    return bonus;
}

Earnings::Gathering Earnings::ofGathering(const Player& player, bool isFishing) {
    constexpr float shortest = 0.1f; // of the usual time
    const Abilities abilities(player);
    const HotTimes hotTimes = LiveEvents::hotTimes(player);
    // Hot times raise the chance of harvesting only, while both ways of gathering can be shortened
    // by them.
    const float more = isFishing
                           ? abilities.of(Ability::FishingRateUp)
                           : abilities.of(Ability::HarvestRateUp) + hotTimes.of(HotTimeType::HarvestRateUp);
    const float saved =
        isFishing ? abilities.of(Ability::FishingTimeReduce) + hotTimes.of(HotTimeType::FishingTimeReduce)
                  : abilities.of(Ability::HarvestTimeReduce) + hotTimes.of(HotTimeType::HarvestTimeReduce);
    // Savings are added up before they are taken off: 0.3 and 0.2 leave half the time. With 0.95
    // in all, 0.05 would be left, and the limit makes it 0.1; without it the time could reach zero
    // or less.
    return {1 + more, std::max(1 - saved, shortest)};
}

// Each brings a quest that the character can do now.
static void addScrolls(const TeamInfo& team, const RewardData& row, RewardInfo& reward) {
    const auto* const scrolls =
        Data::LoadedTable<QuestScrollRewardTable>().Get(row.questScrollRewardId.get());
    MersenneTwister& random = MersenneTwister::instance;
    // The row's own chance comes first. Only when it hits does each item below draw with its own.
    if (!scrolls || !random.hits(row.questScrollProb)) return;
    std::vector<int32_t> quests;
    for (const QuestData* const each : Data::QuestTable()->GetAll()) {
        if (each->category == QuestCategory::Scroll && each->checkLevel(team.level()))
            quests.push_back(each->id);
    }
    for (const QuestScrollRewardItem& each : scrolls->items) {
        // Without a quest for his level there is nothing to choose from. Quests are not taken off
        // the list, so two items may bring the same one.
        if (quests.empty() || !random.hits(each.prob)) continue;
        const auto which = static_cast<std::size_t>(random.Next(0, static_cast<int32_t>(quests.size())));
        const auto scroll = std::make_shared<QuestScrollSchema>(team.Id(), quests[which]);
        // Next leaves out its upper bound, as the index above needs it to: for 1 to 3 scrolls it
        // has to get 1 and 4.
        scroll->num = random.Next(each.min, each.max + 1);
        reward.questScroll.edit().push_back(scroll);
    }
}

std::shared_ptr<RewardInfo> Earnings::draw(const Player& player, const std::vector<std::string>& rewardIds) {
    for (const std::string& id : rewardIds) {
        // An empty id is passed over in silence, and an unknown one does not stop the others from
        // being drawn.
        if (!id.empty() && !Data::RewardTable()->Get(id))
            Logger::Error("cab_table/RewardDatas/ has no reward " + id);
    }
    // Drawn without any bonus, because the experience is worked out anew below with the one for
    // tasks.
    std::shared_ptr<RewardInfo> reward = RewardInfoCreator::createRewardInfo(
        MersenneTwister::instance, *player.team, -1, Bonus::Null, RewardTable::BuildRewardList(rewardIds), 0);
    if (reward && reward->exp->gainExp > 0)
        RewardInfoHelper::renewExp(*reward, *player.team, 1 + ofTask(player).expBonus);
    // Scrolls are not part of what was created above, so the rows are gone through once more for
    // them.
    for (const RewardData* const row : RewardTable::BuildRewardList(rewardIds)) {
        if (reward && row && !row->questScrollRewardId.empty()) addScrolls(*player.team, *row, *reward);
    }
    return reward;
}

Earnings::FullBagMailSender::FullBagMailSender()
    : IMailSender(MailType::Notice, "FullBag", [](MailSchema& mail) {
          mail.title = "<en>You had no room for this<ko>둘 자리가 없었습니다";
      }) {}

void Earnings::addDropsOfEvents(const Player& player, RewardInfo& reward) {
    // The player has to be in a battle here, too. Dungeons get nothing from these events.
    if (!player.battle->world().fieldData.isField()) return;
    for (const auto& event : LiveEvents::all(player.server)) {
        if (event->eventType != EventDataType::GlobalDrop || !event->isActivated(TimeUtil::GetCurrentUSec()))
            continue;
        for (const auto& unit : event->rewards) {
            // Each entry draws by itself, so one kill may bring several of them or none.
            if (!unit->rewardItem || !MersenneTwister::instance.hits(unit->rate)) continue;
            reward.Merge(MailSchema::exConvertToRewardInfo(*unit->rewardItem, player.team->Id()).get());
        }
    }
}

void Earnings::send(GameServer& server, uint64_t teamId, const RewardInfo& reward,
                    const IMailSender& sender) {
    const auto mail = Mailbox::write(teamId, sender.mailType);
    sender.fiilUpMail(*mail);
    Mailbox::send(server, mail, reward);
}

bool Earnings::sendDrawn(GameServer& server, uint64_t teamId, const std::string& rewardId,
                         const IMailSender& sender) {
    // Whether the character exists is asked first, so that only one that does is fetched.
    const auto team = server.accounts.isThere(teamId) ? server.accounts.character(teamId) : nullptr;
    const RewardData* const row = Data::RewardTable()->Get(rewardId);
    const auto reward = team && row ? RewardInfoCreator::createRewardInfo(MersenneTwister::instance, *team,
                                                                          -1, Bonus::Null, row, 0)
                                    : nullptr;
    if (!reward) return false;
    addScrolls(*team, *row, *reward);
    send(server, teamId, *reward, sender);
    return true;
}

void Earnings::needRoom(const Player& player, const RewardInfo& reward) {
    const ApplyRewardResult room = player.team->checkApplyReward(&reward, false);
    require(room != ApplyRewardResult::PetFull, "store.petfull");
    require(room != ApplyRewardResult::VehicleFull, "store.vehiclefull");
    // This refuses whatever else is not a success, so the two particular reasons have to come
    // before it.
    require(room == ApplyRewardResult::Success, "store.noroom");
}

void Earnings::makeRoom(Player& player, RewardInfo& reward) {
    makeRoom(player, reward, FullBagMailSender());
}
void Earnings::makeRoom(Player& player, RewardInfo& reward, const IMailSender& sender) {
    RewardInfo sent;
    // Each check names only one kind that is full, so it is repeated after every move. With pets
    // and the bag full, the first two rounds move things and the third one ends the loop.
    while (moveWithoutRoom(*player.team, reward, sent)) {
    }
    // Everything had room: no empty mail is sent, and the player hears nothing.
    if (RewardInfoUtil::IsEmpty(&sent, RewardFlag::All)) return;
    send(player.server, player.team->Id(), sent, sender);
    const auto news = refusal(nullptr, "reward.inmailbox");
    player.pushLater(static_cast<const NetMsg::ServerError&>(*news)); // else the reply's own words hide it
}

bool Earnings::sendWithoutRoom(const Player& player, const std::shared_ptr<RewardInfo>& reward,
                               const IMailSender& sender) {
    // Nothing was mailed, so bring does not tell the player that it was.
    if (!reward) return false;
    using enum ApplyRewardResult;
    const ApplyRewardResult room = player.team->checkApplyReward(reward.get(), true);
    // Only a lack of room leads to a mail. Any other result goes on below as a success does.
    if (room == InventoryFull || room == PetFull || room == VehicleFull) {
        send(player.server, player.team->Id(), *reward, sender);
        return true;
    }
    // The reward is not given yet: the caller does that after false, as bring does.
    player.team->makeWait(*reward);
    return false;
}

} // namespace game
