// What players buy for the game's own money.
#include <algorithm>

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/parameters/GuildParameters.h"
#include "data/store/SpecialOfferPopupTable.h"
#include "data/store/StoreMenuTable.h"
#include "data/store/StoreTable.h"
#include "messages/store/BuyItem.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/Answers.h"
#include "server/ListParts.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/battle/Beside.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/Earnings.h"
#include "server/subjects/Identity.h"
#include "server/subjects/SentThings.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/events/LiveEvents.h"
#include "server/subjects/guilds/GuildDungeons.h"
#include "server/subjects/operators/ClosedContents.h"
#include "server/subjects/operators/Managers.h"
#include "server/subjects/social/Mailbox.h"
#include "server/subjects/store/EventShops.h"
#include "server/subjects/store/Offers.h"
#include "server/subjects/store/PlatformPurchases.h"
#include "server/subjects/store/Purchases.h"
#include "server/subjects/store/StoreLocks.h"
#include "state/purse/OfferRules.h"
#include "state/purse/Payment.h"
#include "state/rewards/StoreRewardInfoCreator.h"

namespace game {
namespace {

using namespace NetMsg;

// Whether the entry can only be bought one at a time.
bool comesOnce(const StoreData& offer) {
    constexpr StoreCategory once[] = {StoreCategory::CraftRecipe, StoreCategory::ContentOpen,
                                      StoreCategory::ChangeTeamName, StoreCategory::ChangeClass,
                                      StoreCategory::SystemSupport};
    return offer.pointType == RewardType::Crystal || std::ranges::count(once, offer.category) > 0;
}

// How many can be bought at once. There is hardly a limit for things that stack. All others are made one by
// one, which takes time.
int32_t mostOf(const StoreData& offer) {
    constexpr int32_t ofDrawn = 10'000, most = 1'000'000'000;
    if (comesOnce(offer) || OfferRules::isFree(offer, offer.priceInfo)) return 1;
    const ItemData* const item =
        offer.category == StoreCategory::Item ? Data::GetItemData(offer.itemType) : nullptr;
    const bool isStack = item && item->isStackable();
    const int32_t possible = isStack ? most / std::max(offer.count1, 1) : ofDrawn;
    return offer.maxAmountPerBuy > 0 ? std::min(offer.maxAmountPerBuy, possible) : possible;
}

// Takes the price. Real money is the platform's matter.
void pay(TeamInfo& team, const StorePriceInfo& price, int32_t amount, BuyItem::Result& reply) {
    Payment::pay(team, price, amount, reply.points.edit());
    if (price.paymentType != RewardType::Material) return;
    for (StorePriceMaterialElem each : price.GetPaymentMaterials()) {
        each.reqNum *= amount;
        reply.priceMaterials.edit().push_back(each);
    }
}

// Whether the entry can go to that receiver. Entries are either for presents or not. An event cannot be given
// away: it may be over before the mail is opened.
bool mayGoTo(const Player& player, const StoreData& offer, uint64_t targetId) {
    const bool isPresent = std::ranges::count(offer.menu, StoreMenuCategory::Gift) > 0;
    if (isPresent && offer.category == StoreCategory::ContentOpen) return false;
    return isPresent == (targetId != 0) && targetId != player.team->Id();
}
std::shared_ptr<const TeamInfo> needReceiver(const Player& player, uint64_t targetId) {
    const auto receiver = player.server.accounts.character(targetId);
    require(receiver && receiver->team.deletedTime == 0, "character.notfound");
    require(!receiver->blockUserInfo.isBlock(player.team->Id()), "store.notwanted");
    return receiver;
}

void sendPresent(Player& player, const StoreData& offer, uint64_t targetId, const RewardInfo& reward) {
    const auto mail = Mailbox::write(targetId, MailType::Gift, player.team->team.teamName, offer.id);
    Mailbox::send(player.server, mail, reward);
}

// Tells the operators what was bought. Not all of it is a thing that he has then, as a pass.
void tellOperators(const Player& player, const StoreData& offer, const BuyItem& request) {
    const std::string receiver =
        request.targetId == 0 ? "" : format(" for {0}", needReceiver(player, request.targetId)->Name());
    Logger::Info(format("{0} has bought {1} {2}{3}", player.team->Name(), request.amount, offer.id, receiver),
                 player.connection.sessionIdx());
}

// Counts a purchase in the guild's store as activity of the guild.
void countForGuild(const Player& player, const StoreData& offer) {
    if (std::ranges::count(offer.menu, StoreMenuCategory::Guild) == 0) return;
    const auto guild = guilds.of(player).of(player.team->Id());
    if (!guild) return;
    const GuildParameters& rules = GuildLife::rules();
    GuildMerits::addActivity(
        *guild, offer.guildLevel == -1 ? rules.activepoint_castlestore : rules.activepoint_guildstore);
}

// Whether the player has joined too recently for the store of the castle. Otherwise players would always move
// to the guild that holds it.
bool isTooNewForCastle(const Player& player, const StoreData& offer) {
    const auto guild = offer.guildLevel == -1 ? guilds.seenBy(player).of(player.team->Id()) : nullptr;
    return guild && guild->findMember(player.team->Id())->joined + GuildLife::rules().cooltime_castlestore >
                        TimeUtil::GetCurrentUSec();
}

// The entry of the request. Throws if the player cannot buy it, or not so many of it.
const StoreData& needOffer(const Player& player, const BuyItem& request) {
    const StoreData* const offer = Data::StoreTable()->Get(request.storeId.get());
    require(offer && request.amount > 0 && mayGoTo(player, *offer, request.targetId), "store.nooffer");
    require(!ClosedContents::isClosed(player, OfferRules::contentOf(*offer)), "contents.closed");
    require(request.targetId == 0 || !isBeginner(*player.team), "store.nopresentsyet");
    require(request.amount <= mostOf(*offer) && Offers::isOpen(player, *offer), "store.nooffer");
    require(Offers::isUnderLimit(player, *offer, request.amount) && Offers::isItsTurn(player, *offer),
            "store.restricted");
    return *offer;
}

void tellDeeds(Player& player, const StorePriceInfo& price, const BuyItem::Result& bought) {
    const auto capped = [](int64_t amount) {
        return static_cast<int32_t>(std::min<int64_t>(amount, INT32_MAX));
    };
    if (price.paymentType == RewardType::Crystal)
        Deed{AchievementTaskType::PurchaseUseCash, {}, capped(int64_t{price.price} * bought.amount)}.tell(
            player);
    for (const PointElem& each : bought.reward->points->vals) {
        if (each.type == RewardType::Gold)
            Deed{AchievementTaskType::PurchaseGainGold, {}, capped(each.point)}.tell(player);
    }
}

// Whether the player can pay for the entry, and has a use for it. Throws for a price that this server does
// not take.
BuyItemResultType check(Player& player, const StoreData& offer, const BuyItem& request) {
    const StorePriceInfo& price = offer.GetPrice(request.priceIdx);
    const BuyItemResultType paid = OfferRules::isFree(offer, price)
                                       ? BuyItemResultType::Ok
                                       : Payment::check(*player.team, price, request.amount);
    require(price.paymentType != RewardType::Cash && paid != BuyItemResultType::Inactivated &&
                paid != BuyItemResultType::InvalidPaymentType,
            "store.nooffer");
    if (isTooNewForCastle(player, offer)) return BuyItemResultType::CastleStoreCooltime;
    return paid == BuyItemResultType::Ok ? Identity::check(player, offer, request) : paid;
}

// What the player gets, or the receiver of his present. Throws if there is no room for it.
std::shared_ptr<RewardInfo> goodsOf(Player& player, const StoreData& offer, const BuyItem& request) {
    const bool isPresent = request.targetId != 0;
    std::shared_ptr<const TeamInfo> owner = player.team; // it is made for his class
    if (isPresent) {
        PlatformPurchases::needPaid(player);
        owner = needReceiver(player, request.targetId);
        Mailbox::needRoom(player.server, request.targetId);
    }
    auto goods = offer.category == StoreCategory::ContentOpen
                     ? LiveEvents::open(player, offer)
                     : StoreRewardInfoCreator::Create(*owner, offer, request.amount, Platform::Free);
    if (!isPresent) Earnings::needRoom(player, *goods);
    return goods;
}

void buyItem(Player& player, const BuyItem& request, BuyItem::Result& reply) {
    TeamInfo& team = *player.team;
    LiveEvents::refresh(player); // on a new day: or he pays for the next pass, and has what the last one kept
    const StoreData& offer = needOffer(player, request);
    const StorePriceInfo& price = offer.GetPrice(request.priceIdx);
    reply.storeId = request.storeId;
    reply.result = check(player, offer, request);
    if (reply.result != BuyItemResultType::Ok) return;
    const std::shared_ptr<RewardInfo> goods = goodsOf(player, offer, request);
    player.server.accounts.saveBeforeReplies();
    const int64_t gold = team.team.gold, crystals = team.team.characterCrystal;
    if (!OfferRules::isFree(offer, price)) pay(team, price, request.amount, reply);
    const bool isPresent = request.targetId != 0;
    if (isPresent) {
        paidPresents.of(player).gold += gold - team.team.gold;
        paidPresents.of(player).crystals += crystals - team.team.characterCrystal;
    } else {
        Offers::addMileage(*goods, offer, request.amount, request.priceIdx);
    }
    reply.reward = goods;
    reply.amount = request.amount;
    reply.boughtTime = TimeUtil::GetCurrentUSec();
    reply.mailSentTarget = request.targetId;
    tellOperators(player, offer, request);
    StoreTable::UpdateRestrict(offer, request.amount, reply.boughtTime, team, purchases.of(player), {}, {});
    isPresent ? sendPresent(player, offer, request.targetId, *goods) : player.reward(goods.get());
    Identity::change(player, offer, request, reply.points.edit());
    countForGuild(player, offer);
    tellDeeds(player, price, reply);
}

// Gives game masters any entry for nothing.
void cheatBuy(Player& player, const CheatBuy& request, BuyItem::Result& reply) {
    needCheats(player);
    const StoreData* const offer = Data::StoreTable()->Get(request.storeId.get());
    require(offer != nullptr, "store.nooffer");
    reply.storeId = request.storeId;
    reply.reward = StoreRewardInfoCreator::Create(*player.team, *offer, 1, Platform::Free);
    Earnings::needRoom(player, *reply.reward);
    reply.boughtTime = TimeUtil::GetCurrentUSec();
    player.reward(reply.reward.get());
}

// Whether the player can reach the seller. Things that only traders sell can only be bought beside them.
bool canReachSeller(const Player& player, const StoreData& offer) {
    const auto isTraders = [](StoreMenuCategory menu) {
        return StoreMenuCategoryUtil::IsNpcShop(menu) || StoreMenuCategoryUtil::IsCollectorShop(menu);
    };
    if (offer.menu.empty() || !std::ranges::all_of(offer.menu, isTraders)) return true;
    return isBeside(player, [&](const NpcPointData& trader) {
        return trader.npcType == NpcType::NpcShop && std::ranges::count(offer.menu, trader.shopCategory) > 0;
    });
}

void buyHere(Player& player, const BuyItem& request, BuyItem::Result& reply) {
    const StoreData* const offer = Data::StoreTable()->Get(request.storeId.get());
    require(offer && !std::ranges::count(offer->menu, EventShops::goods), "store.nooffer");
    require(canReachSeller(player, *offer), "npc.toofar");
    buyItem(player, request, reply);
}

// The player has seen the special offer, or does not want it: either counts as a purchase.
void spOfferCancel(Player& player, const SpOfferCancel& request, SpOfferCancel::Result&) {
    using OfferType = SpecialOfferPopupData::SpecialOfferPopupType;
    const auto* const offers = Data::GetTable<SpecialOfferPopupTable>();
    const SpecialOfferPopupData* const offer = offers ? offers->Get(request.spOfferId.get()) : nullptr;
    const StoreData* const entry = offer ? Data::StoreTable()->Get(offer->storeId.get()) : nullptr;
    require(entry && offer->offerType != OfferType::OpenStore && Offers::isOpen(player, *entry),
            "store.nooffer");
    require(Offers::isUnderLimit(player, *entry, 1), "store.restricted");
    StoreTable::UpdateRestrict(*entry, 1, TimeUtil::GetCurrentUSec(), *player.team, purchases.of(player), {},
                               {});
}

void getStoreLockList(Player& player, const GetStoreLockList&, GetStoreLockList::Result& reply) {
    const auto& locks = storeLocks.of(player).locks;
    sendInParts(player, locks.get(), &GetStoreLockList::Result_StoreLock::infolist,
                GetStoreLockList::MaxSize);
    reply.totalCount = static_cast<int32_t>(locks.size());
}

const Answers store(buyHere, cheatBuy, spOfferCancel, getStoreLockList);

} // namespace

void EventShops::sell(Player& player, const BuyItem& request, BuyItem::Result& reply) {
    buyItem(player, request, reply);
}

} // namespace game
