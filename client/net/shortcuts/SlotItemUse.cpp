// The hero uses an item: from a quick slot, from the bag, or by itself.
#include <algorithm>

#include "battle/monsters/Monster.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/shortcuts/IShortcutSlotDataSource.h"
#include "client/net/shortcuts/ItemUsageMgr.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/toasts/Toast.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "core/text/TextUtil.h"
#include "data/framework/Data.h"
#include "data/items/BannedItemTable.h"
#include "data/items/ItemData.h"
#include "data/items/ItemTempObjectTable.h"
#include "data/items/ShortcutType.h"
#include "data/items/sets/ItemSkillTable.h"
#include "data/parameters/GameParameters.h"
#include "engine/loop/FrameLoop.h"
#include "messages/inventory/UseItem.h"

namespace game {
namespace {

using namespace NetMsg;
using UseResult = ShortcutSlotDataMgr::UseResult;
using Done = std::function<void()>;

// Without an ItemUsageMgr nothing counts as cooling, and cool does nothing.
bool isCooling(ItemType type) {
    return ItemUsageMgr::Instance && ItemUsageMgr::Instance->hasItemUsageData(type);
}
void cool(ItemType type, float seconds) {
    if (ItemUsageMgr::Instance) ItemUsageMgr::Instance->insertCoolTime(type, seconds);
}

void doShowToast(UseResult result) {
    // The key is made from the result's own text in lower case, so a new value of UseResult needs
    // a message under its key.
    if (result != UseResult::Success) Toast::ShowMsg(Toast::Key("shortcut." + toLower(toText(result))));
}

// What follows the server's answer to a use.
Done andRefresh(const Done& useSuccess) {
    // Captures a copy of useSuccess, since the answer comes after the caller's function object may
    // be gone. The slots are refreshed first, so useSuccess finds them up to date.
    return [=] {
        ShortcutSlotDataMgr::refreshSlotUI();
        if (useSuccess) useSuccess();
    };
}

template <class Request>
void send(const Request& request, const Done& useSuccess, ErrorCallback refused = {}) {
    // The source is remembered from the time of sending. If another hero's slots are in place when
    // the answer comes, the item is still taken from the one who used it.
    const auto used = [source = ShortcutSlotDataMgr::source(), type = request.itemType,
                       done = andRefresh(useSuccess)](const typename Request::Result&) {
        // One item for each request, which matches the count that take asks for. It goes before
        // done, so the refreshed slots show the lower number.
        source->removeMaterial(type, 1);
        done();
    };
    NetMsgExtension::Request<Request>(request, used, std::move(refused));
}

// --- The kinds ---

UseResult UseTempObject(const ItemData& item, const Done& useSuccess) {
    const ItemTempObjectData* const object = Data::LoadedTable<ItemTempObjectTable>().Get(item.id);
    if (!object) return UseResult::UseFail;
    if (isCooling(item.id)) return UseResult::Cooltime;
    // Starts with the sending, not with the answer, so a second press in between gets Cooltime.
    cool(item.id, object->reuseTime);
    NetMsg::UseTempObject request;
    request.itemType = item.id;
    send(request, useSuccess);
    return UseResult::Success;
}

UseResult UseFatiguePotion(IShortcutSlotDataSource& source, const ItemData& item, const Done& useSuccess) {
    if (isCooling(item.id)) return UseResult::Cooltime;
    // The source sends the request and takes the potion away itself, so only the refresh is added
    // here.
    const UseResult result = source.UseFatiguePotion(andRefresh(useSuccess), item);
    // A potion that the source has turned down, for the daily limit or for lack of fatigue, must
    // not start a cooldown.
    if (result == UseResult::Success)
        cool(item.id, Data::LoadedTable<GameParameters>().fatiguePotionCooltime);
    return result;
}

// The hero may have taken one already, while the player was asked.
void take(ItemType type, float cooltime, const Done& useSuccess) {
    if (isCooling(type)) return doShowToast(UseResult::Cooltime);
    // Before the request goes out, so that neither another press nor the automatic check sends a
    // second one while the answer is awaited.
    cool(type, cooltime);
    UseItem request;
    request.itemType = type;
    request.count = 1;
    send(request, useSuccess, [type](const ReqError&) {
        // Nothing was used up, so the item may be tried again at once.
        if (ItemUsageMgr::Instance) ItemUsageMgr::Instance->removeCoolTime(type);
    });
}

// Potions, and all that gives the hero a state.
UseResult UseSkillItem(const ItemData& item, const Done& useSuccess, bool buffCheck, const Monster& hero) {
    const ItemSkillData* const skill = Data::LoadedTable<ItemSkillTable>().Get(item.itemSkill);
    if (!skill) return UseResult::UseFail;
    if (isCooling(item.id)) return UseResult::Cooltime;
    bool asks = false;
    if (item.kindType == ItemKindType::HPPotion || item.kindType == ItemKindType::MPPotion) {
        const bool heals = item.kindType == ItemKindType::HPPotion;
        // At full health or mana the potion is kept. This comes before the sound, which is heard
        // only if the potion is really going to be used.
        if ((heals ? hero.getCurHpRatio() : hero.getCurMpRatio()) >= 1) return UseResult::UseFail;
        SoundPlayer::PlaySfx(heals ? "potionhp" : "potionmp");
    } else {
        // A running state of the same buffType would be replaced or renewed, which is worth a
        // question. With buffCheck there is no question: the item is simply kept.
        asks = hero.getItemSkillState(skill->buffType) != nullptr;
        if (!item.canUse() || (buffCheck && asks)) return UseResult::UseFail;
    }
    // The action may run long after this method has returned, so it takes copies of the type and
    // the cooldown. Success therefore says only that the use was passed on. take looks at the
    // cooldown once more.
    MessageWindow::ShowConfirmWindowIf(
        asks, "buffitem.remaineffect",
        [=, type = item.id, cooltime = skill->cooltime] { take(type, cooltime, useSuccess); });
    return UseResult::Success;
}

// Some kinds of battle ban items.
bool CanUseItem(const ItemData& item) {
    const auto* const table = Data::GetTable<BannedItemTable>();
    // Without the table no item is banned.
    return !table || !table->IsBanned(CurrentBattle::getBattleType(), item.id);
}

// Checks what holds for all items, then hands over to the method for the kind. Only experience
// potions use count, the others go one at a time.
UseResult doUseSlotItem(const ItemData& item, const Done& useSuccess, bool buffCheck, int32_t count,
                        bool showToast) {
    const auto& source = ShortcutSlotDataMgr::source();
    const Monster* const hero = CurrentBattle::hero();
    // From here on source and hero exist, which the checks and the kinds below rely on.
    if (!source || !hero || hero->IsDead() || hero->isServerDead) return UseResult::UseFail;
    if (source->countMaterial(item.id) < 1) return UseResult::NotEnough;
    if (!CanUseItem(item)) return UseResult::BattleType;
    const auto refuse = [&](const char* toast, int32_t level) {
        if (showToast) Toast::ShowMsg(Toast::KeyWithParam(toast, {level}));
        return UseResult::ReqLevel;
    };
    // A minimum of 0 means no lower limit. With a minimum of 30 and a maximum of 50, levels 30 and
    // 50 both pass, while 29 and 51 are refused.
    if (item.reqLvMin > 0 && source->level() < item.reqLvMin) return refuse("useitem.reqlv", item.reqLvMin);
    if (source->level() > item.reqLvMax) return refuse("useitem.reqlvmax", item.reqLvMax);
    // Asked before the kind, so a temporary object is treated as one whatever its kindType says.
    if (item.isTempObject()) return UseTempObject(item, useSuccess);
    if (item.kindType == ItemKindType::ExpPotion)
        return source->UseExpPotion(andRefresh(useSuccess), item, count);
    if (item.kindType == ItemKindType::FatiguePotion) return UseFatiguePotion(*source, item, useSuccess);
    return UseSkillItem(item, useSuccess, buffCheck, *hero);
}

// The hero needs it now, so far as that can be told without trying.
bool isNeeded(const IShortcutSlotDataSource& source, const ItemData& item, const Monster& hero) {
    switch (item.kindType) {
        case ItemKindType::FatiguePotion: {
            const float most = Data::LoadedTable<GameParameters>().fatigueMax;
            const float amount = most > 0 ? item.exp.calc(most) : 0;
            // Waits until one kind of fatigue is at least as high as the amount of the potion, so
            // that its effect is not partly lost. If the amount is 30, fatigues of 29 and 10 are
            // not enough, but 30 and 0 are. An amount of 0 never counts as needed.
            return amount > 0 && (source.battleFatigue() >= amount || source.resrcFatigue() >= amount);
        }
        case ItemKindType::HPPotion:
            // Strictly below: with a rate of 0.5 the potion waits at exactly half. A rate of 0
            // turns this off, as no ratio is below it.
            return hero.getCurHpRatio() < source.useHpPotionRate();
        case ItemKindType::MPPotion:
            return hero.getCurMpRatio() < source.useMpPotionRate();
        default:
            // Whether the effect still runs is not asked here. UseSkillItem finds that out through
            // buffCheck.
            return item.canUse() && !isCooling(item.id);
    }
}

} // namespace

// --- By the player ---

UseResult ShortcutSlotDataMgr::useSlotItem(ShortcutSlotIdx slot, bool buffCheck, bool showToast,
                                           int32_t count) {
    const ShortCutDataUnit* const unit = getDataUnit(slot);
    if (!unit || unit->targetId == 0 || ShortcutSlotIdxUtil::IsSkillSlot(slot)) return UseResult::UseFail;
    const UseResult result = useSlotItem(ItemType{unit->targetId}, {}, buffCheck, showToast, count);
    // The level will not fit at the next check either, so auto use is switched off instead of
    // failing again and again. If it is off already, the call does nothing.
    if (result == UseResult::ReqLevel) setSlotAutoUse(slot, false);
    return result;
}

UseResult ShortcutSlotDataMgr::useSlotItem(ItemType itemType, Done useSuccess, bool buffCheck, bool showToast,
                                           int32_t count) {
    const ItemData* const item = Data::GetItemData(itemType);
    if (!item) return UseResult::UseFail;
    // Holds all checks, so when the player has to confirm first they are made at that moment, with
    // the hero and the bag as they are then.
    const auto use = [=] {
        const UseResult result = doUseSlotItem(*item, useSuccess, buffCheck, count, showToast);
        if (showToast) doShowToast(result);
        return result;
    };
    // The question comes only with showToast, so automatic use is never held up by a window.
    if (!showToast || item->itemSkill != Data::LoadedTable<GameParameters>().eternalBlessingItemSkillId)
        return use();
    MessageWindow::ShowConfirmWindowIf(true, "useitem.confirmeternalblessing", use);
    // The answer is still open here. What really comes of the use reaches the player as a toast.
    return UseResult::Success;
}

// --- By itself ---

void ShortcutSlotDataMgr::checkAutoUse() {
    if (!source_ || !source_->isAvailable()) return;
    if (autoUseCheckPeriod_ > 0) {
        autoUseCheckPeriod_ -= FrameLoop::deltaTime();
        return;
    }
    // Set before the hero is looked at, so the pause also applies while there is none.
    autoUseCheckPeriod_ = 0.1f;
    const Monster* const hero = CurrentBattle::hero();
    if (!hero || hero->teamFlag == MonsterTeamFlagType::Observer) return; // he only watches
    checkAlreadyUse_.clear();
    for (const auto& [slot, unit] : source_->GetEnumerable()) {
        if (!unit->autoUse || ShortcutSlotIdxUtil::IsSkillSlot(slot)) continue;
        const ItemData* const item = Data::GetItemData(ItemType{unit->targetId});
        if (!item || source_->countMaterial(item->id) < 1) continue;
        const int32_t group = item->shortcutType;
        // Two potions of one group are not both drunk in the same pass: once the first has entered
        // its group, the second is skipped.
        if (std::ranges::count(checkAlreadyUse_, group) > 0 || !isNeeded(*source_, *item, *hero)) continue;
        // Keeps an effect that still runs, shows no messages and uses one item.
        const bool isUsed = useSlotItem(slot, true, false, 1) == UseResult::Success;
        // A potion for which canUsePotion holds blocks its group even if its use failed, for
        // example while it cools, so another of the group does not step in during this pass. Group
        // 0 and NotAutoGroup are not remembered, so such items never block each other.
        if ((isUsed || item->canUsePotion()) && group != 0 && group != ShortcutType::NotAutoGroup)
            checkAlreadyUse_.push_back(group);
    }
}

} // namespace game
