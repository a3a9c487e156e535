/*
 * Keeps the balances of a character, which lie in several records, behind one set of methods by
 * RewardType. Points go through getPoint and setPoint, and changes to them are summed with a cap.
 * Crystals have no case in setPoint: they are held per platform in cashInfo, come in through
 * addCrystal and go out through reduceCrystal. Taking more than there is throws before anything
 * has changed, so callers ask hasPoint first.
 */
#include <algorithm>
#include <limits>

#include "core/log/Logger.h"
#include "core/math/CappedSum.h"
#include "core/text/Format.h"
#include "data/rewards/CashPurchaseInfo.h"
#include "data/rewards/PointElem.h"
#include "data/store/BuyItemResultType.h"
#include "state/TeamInfo.h"

// What a character has in points and crystals.
namespace game {

namespace {

int32_t toSmallBalance(int64_t val) {
    using Limits = std::numeric_limits<int32_t>;
    // The 32-bit balances stop at their limits where a plain cast would wrap: 3000000000 becomes
    // 2147483647 and not a negative number.
    return static_cast<int32_t>(std::clamp<int64_t>(val, Limits::min(), Limits::max()));
}

[[noreturn]] void throwInsufficient(std::string_view type) {
    throw Exception(format("insufficientpoint_{0}", type));
}

BuyItemResultType insufficient(RewardType type) {
    switch (type) {
        case RewardType::Gold:
            return BuyItemResultType::InsufficientGold;
        case RewardType::Crystal:
            return BuyItemResultType::InsufficientCrystal;
        case RewardType::Mileage:
            return BuyItemResultType::InsufficientMileage;
        case RewardType::Topaz:
            return BuyItemResultType::InsufficientTopaz;
        case RewardType::WarpPoint:
            return BuyItemResultType::InsufficientWarpPoint;
        case RewardType::ArenaPoint:
            return BuyItemResultType::InsufficientArenaPoint;
        case RewardType::SkyLight:
            return BuyItemResultType::InsufficientSkyLight;
        default:
            return BuyItemResultType::InsufficientPoint;
    }
}

} // namespace

int64_t TeamInfo::getPoint(RewardType type) const {
    switch (type) {
        case RewardType::Gold:
            return team.gold;
        case RewardType::Crystal:
            return GetTotalCrystal();
        case RewardType::Mileage:
            return userPoints.mileage;
        case RewardType::Topaz:
            return team.topaz;
        case RewardType::WarpPoint:
            return team.warppoint;
        case RewardType::ArenaPoint:
            return team.arenapoint;
        case RewardType::SkyLight:
            return team.skylight;
        default:
            Logger::Exception(format("Invalid RewardType type:{0}", type));
            return 0;
    }
}

void TeamInfo::setPoint(RewardType type, int64_t val) {
    switch (type) {
        case RewardType::Gold:
            team.gold = val;
            break;
        case RewardType::Mileage:
            userPoints.mileage = val;
            break;
        case RewardType::Topaz:
            team.topaz = toSmallBalance(val);
            break;
        case RewardType::WarpPoint:
            team.warppoint = toSmallBalance(val);
            break;
        case RewardType::ArenaPoint:
            team.arenapoint = toSmallBalance(val);
            break;
        case RewardType::SkyLight:
            team.skylight = toSmallBalance(val);
            break;
        default:
            Logger::Exception(format("Invalid RewardType type:{0} val:{1}", type, val));
    }
}

void TeamInfo::addPoint(const PointElem& pointElem, std::vector<PointElem>* list, bool checkPointRange) {
    // The order matters: the new balance is stored before checkValidValue sees it, and the list
    // gets the element as it was asked for, even when the cap let less of it in.
    const auto [type, point] = pointElem;
    if (type == RewardType::Crystal) Logger::Exception(format("addPoint {0} {1}", type, point));
    const int64_t balance = cappedSum(getPoint(type), point);
    setPoint(type, balance);
    // checkValidValue may be unset, so it is tested before the call. A caller can also skip it for
    // one change with checkPointRange.
    if (checkPointRange && checkValidValue) checkValidValue(type, balance, point);
    if (list) list->push_back(pointElem);
}

void TeamInfo::reducePoint(RewardType type, int64_t point) {
    const int64_t balance = getPoint(type);
    if (balance < point) throwInsufficient(toText(type));
    // The total that getPoint gives for crystals is enough for the test above, but what is taken
    // must be split among the platforms, which setPoint cannot do.
    if (type == RewardType::Crystal) return reduceCrystal(point);
    setPoint(type, cappedSum(balance, -point));
}

Maybe<CashUseInfo> TeamInfo::reducePoint(RewardType type, int64_t point, std::vector<PointElem>& list) {
    if (type == RewardType::Crystal) return reduceCrystal(point, list);
    reducePoint(type, point);
    // The list holds changes, so what is paid goes in as a negative number: a price of 300 adds
    // -300. This comes after the reduction, so a payment that throws leaves no entry.
    list.emplace_back(type, -point);
    return {};
}

bool TeamInfo::hasPoint(const PointElem& elem) const {
    return hasPoint(elem.type, elem.point);
}

bool TeamInfo::hasPoint(RewardType type, int64_t point) const {
    // Here 0 points are always enough for a valid type, and a negative number never is.
    return point >= 0 && getPoint(type) >= point;
}

bool TeamInfo::hasPoint(RewardType type, int64_t point, BuyItemResultType& err) const {
    // Unlike the other overloads, this one refuses 0 as well, and then names the currency as
    // insufficient whatever the balance is. err is written in both cases, so its value before the
    // call does not matter.
    const bool enough = point > 0 && getPoint(type) >= point;
    err = enough ? BuyItemResultType::Ok : insufficient(type);
    return enough;
}

void TeamInfo::addCrystal(const CashPurchaseInfo& purchased) {
    cashInfo.Add(purchased.platform, purchased.crystal);
    // Only crystals booked under Platform::Character are checked, against the balance of that
    // platform alone and not against the total.
    if (purchased.platform != Platform::Character || !checkValidValue) return;
    checkValidValue(RewardType::Crystal, cashInfo.Get(Platform::Character), purchased.crystal);
}

void TeamInfo::reduceCrystal(int64_t crystal, CashUseInfo* result) {
    // The total over all platforms decides. Which of them pay is left to cashInfo.Use, which is
    // told the platform of this character.
    if (GetTotalCrystal() < crystal) throwInsufficient("crystal");
    cashInfo.Use(platform, crystal, result);
}

CashUseInfo TeamInfo::reduceCrystal(int64_t crystal, std::vector<PointElem>& list) {
    CashUseInfo used;
    reduceCrystal(crystal, &used);
    list.emplace_back(RewardType::Crystal, -crystal);
    return used;
}

} // namespace game
