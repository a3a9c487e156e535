/*
 * Turns a code that a player types into a reward by mail, from a list of coupons that operators
 * keep in a JSON file. The code is compared in lower case and without outer blanks, in the file as
 * in what was typed. `use` first checks the player, the pace and the code, and marks the coupon as
 * used only when its mail is complete, so a refusal costs no more than a try. Apart from that, a
 * chore has the file read again when it has changed.
 */
#include "server/subjects/store/Coupons.h"

#include <algorithm>
#include <set>
#include <string>
#include <vector>

#include "core/log/Logger.h"
#include "core/random/MersenneTwister.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "data/framework/Data.h"
#include "data/rewards/RewardTable.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/running/TablesInForce.h"
#include "server/subjects/ServerFile.h"
#include "server/subjects/social/Mailbox.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"
#include "sync/ISynchronizer.h"

namespace game {
namespace {

struct Coupon {
    Text code, reward; // in any case, and in RewardTable
    // Such a coupon is still found: whoever types it hears NotActive, or Used if he has had it,
    // and not Unknown.
    bool isOver = false;
    JSON_MEMBERS(code, reward, isOver)

    std::string typed() const { return toLower(trim(code)); }
};
struct CouponFile {
    std::vector<Coupon> coupons;
    JSON_MEMBERS(coupons)

    static constexpr const char* file = "Coupons.json";
    static constexpr bool isWrittenMeanwhile = true;
    static CouponFile full() { return {{Coupon()}}; }
    std::string faults() const {
        std::string faults;
        std::set<std::string> codes;
        for (const Coupon& each : coupons) {
            if (each.typed().empty()) faults += " a coupon without a code";
            // Compared as typed, so "Gift" and "GIFT" are one code, and `use` finds only the first
            // of them.
            if (!codes.insert(each.typed()).second)
                faults += format(" {0} a second time, and the first one counts", each.code);
            if (!Data::LoadedTable<RewardTable>().Get(each.reward))
                faults += " no reward " + each.reward.get();
        }
        return faults;
    }
};
const ServerFile<CouponFile> couponFile;

// Tells operators at once what is wrong with a coupon that they have added, not when a player tries it.
struct Watched {
    std::string text;
};
const SharedState<Watched> watched("watchedcoupons");
void watch(GameServer& server) {
    const bool isPlayersOwn = tablesInForce.seenBy(server).hash.empty();
    if (!isPlayersOwn) couponFile.readChanged(watched.of(server).text);
}
const Chore watching(watch, Chore::onceInSecond);

struct UsedCoupons {
    List<std::string> codes;
    void sync(ISynchronizer& s) { s.sync("codes", codes); }
};
const AccountState<UsedCoupons> usedCoupons("usedcoupons");

const AccountState<Pace> tries("coupontries"); // else a program would guess the codes

} // namespace

Coupons::Answer Coupons::use(GameServer& server, uint64_t teamId, const std::string& device,
                             std::string_view code) {
    const Player* const player = server.findPlayer(teamId);
    if (!player || player->account->guestDevice != device) return Answer::BadRequest;
    // Stands before the lookup, so a wrong code costs a try as well.
    if (!tries.of(*player).allows(10, 60)) return Answer::BadRequest;
    const std::string typed = toLower(trim(code));
    // A copy of the list, as `coupon` points into it until the end.
    const auto coupons = couponFile.read().coupons;
    const auto coupon = std::ranges::find(coupons, typed, &Coupon::typed);
    // `faults` only reports a coupon without a code, so an empty text could match one here.
    if (typed.empty() || coupon == coupons.end()) return Answer::Unknown;
    auto& used = usedCoupons.of(*player).codes.edit();
    if (std::ranges::count(used, typed) > 0) return Answer::Used;
    const RewardData* const row = Data::LoadedTable<RewardTable>().Get(coupon->reward);
    const auto reward =
        RewardInfoCreator::createRewardInfo(MersenneTwister::instance, *player->team, 0, {}, row, 0);
    // Nothing is marked yet, so the player can use the same code later, once its reward can be
    // made.
    if (coupon->isOver || !reward) return Answer::NotActive;
    const auto mail = Mailbox::write(teamId, MailType::EventReward);
    mail->msg = "<en>For your coupon<ko>쿠폰 선물";
    Mailbox::enclose(*mail, *reward);
    // Kept in the typed form: another case in the file does not open the coupon again, but another
    // code does.
    used.push_back(typed);
    Mailbox::send(server, mail);
    Logger::Info(format("{0} has used the coupon {1}", player->team->Name(), typed),
                 player->connection.sessionIdx());
    return Answer::Ok;
}

} // namespace game
