/*
 * Checks whether the hero may use an item now, then asks the server to use it. useSlotItem looks
 * up the item, doUseSlotItem makes the checks common to all items, and the path splits into skill
 * items and temporary objects, which meet again in send. A refusal comes back as a UseResult and
 * can be shown as a toast. Success means that the request was sent or the player is being asked,
 * while useSuccess runs after the server has agreed.
 */
#include "battle/monsters/Monster.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/battle/view/WorldProxy.h"
#include "client/hud/shortcuts/ShortcutSlotDataMgr.h"
#include "client/inventory/ItemUsageMgr.h"
#include "client/ui/windows/Window.h"
#include "core/text/TextUtil.h"
#include "data/items/ItemData.h"
#include "data/items/ItemTempObjectTable.h"
#include "data/items/sets/ItemSkillTable.h"
#include "messages/inventory/UseItem.h"

// The hero uses an item, from a quick slot or from the bag.
namespace game {
namespace {

using namespace NetMsg;
using UseResult = ShortcutSlotDataMgr::UseResult;
using Done = std::function<void()>;

// What the server's answer makes of the bag has happened before.
template <class Request>
void send(const Request& request, float cooltime, const Done& useSuccess) {
    ItemUsageMgr* const cooltimes = ItemUsageMgr::Instance;
    // The cooldown starts before the answer, so a second tap in the meantime is turned away by
    // isCooling. If the server refuses, it is taken back below.
    if (cooltimes) cooltimes->insertCoolTime(request.itemType, cooltime);
    // Copies useSuccess, because the answer arrives after this function has returned.
    const auto used = [=](const typename Request::Result&) {
        ShortcutSlotDataMgr::refreshSlotUI();
        if (useSuccess) useSuccess();
    };
    const auto refused = [type = request.itemType](const ReqError&) {
        // The manager is looked up again, as it may have gone by the time the refusal arrives.
        if (ItemUsageMgr::Instance) ItemUsageMgr::Instance->removeCoolTime(type);
    };
    NetMsgExtension::Request<Request>(request, used, refused);
}

bool isCooling(const ItemData& item) {
    // Without a manager nothing counts as cooling.
    return ItemUsageMgr::Instance && ItemUsageMgr::Instance->hasItemUsageData(item.id);
}

// Potions, and all that gives the hero a state.
UseResult UseSkillItem(const ItemData& item, const Done& useSuccess, bool buffCheck, Monster& hero) {
    const ItemSkillData* const skill = Data::LoadedTable<ItemSkillTable>().Get(item.itemSkill);
    if (!skill) return UseResult::UseFail;
    if (isCooling(item)) return UseResult::Cooltime;
    bool running = false;
    if (item.kindType == ItemKindType::HPPotion || item.kindType == ItemKindType::MPPotion) {
        const bool heals = item.kindType == ItemKindType::HPPotion;
        // A potion is not wasted on a full bar: a ratio of 1 is refused, 0.99 passes. This stands
        // before the sound, so a refused potion is silent.
        if ((heals ? hero.getCurHpRatio() : hero.getCurMpRatio()) >= 1) return UseResult::UseFail;
        SoundPlayer::PlaySfx(heals ? "potionhp" : "potionmp");
    } else {
        running = hero.getItemSkillState(skill->buffType) != nullptr;
        // With buffCheck a running effect ends the attempt here. Without it, running is passed on
        // and decides whether the player is asked.
        if (!item.canUse() || (buffCheck && running)) return UseResult::UseFail;
    }
    UseItem request;
    request.itemType = item.id;
    request.count = 1;
    // The question may be answered much later, so the lambda holds copies of the request, the
    // callback and the cooldown. The cooldown starts in send, that is after a yes.
    MessageWindow::ShowConfirmWindowIf(running, "buffitem.remaineffect", [=, cooltime = skill->cooltime] {
        send(request, cooltime, useSuccess);
    });
    return UseResult::Success;
}

UseResult UseTempObjectItem(const ItemData& item, const Done& useSuccess) {
    const ItemTempObjectData* const object = Data::LoadedTable<ItemTempObjectTable>().Get(item.id);
    if (!object) return UseResult::UseFail;
    if (isCooling(item)) return UseResult::Cooltime;
    UseTempObject request;
    request.itemType = item.id;
    send(request, object->reuseTime, useSuccess);
    return UseResult::Success;
}

UseResult doUseSlotItem(const ItemData& item, const Done& useSuccess, bool buffCheck, bool showToast) {
    Monster* const hero = WorldProxy::heroMonster();
    if (!hero || hero->IsDead()) return UseResult::UseFail;
    // Counts the bag itself, so the rule holds for items used from outside a quick slot as well.
    if (mine().inventory.countMaterial(item.GetIdNum()) < 1) return UseResult::NotEnough;
    if (!WorldProxy::CanUseItem(item)) return UseResult::BattleType;
    const auto refuse = [&](const char* toast, int32_t level) {
        if (showToast) Toast::ShowMsg(Toast::KeyWithParam(toast, {level}));
        return UseResult::ReqLevel;
    };
    // A reqLvMin of 0 or less sets no lower bound. Both bounds are inclusive: with 10 and 20,
    // levels 10 to 20 pass, while 9 and 21 are refused.
    if (item.reqLvMin > 0 && mine().level() < item.reqLvMin) return refuse("useitem.reqlv", item.reqLvMin);
    if (mine().level() > item.reqLvMax) return refuse("useitem.reqlvmax", item.reqLvMax);
    return item.isTempObject() ? UseTempObjectItem(item, useSuccess)
                               : UseSkillItem(item, useSuccess, buffCheck, *hero);
}

} // namespace

UseResult ShortcutSlotDataMgr::useSlotItem(ItemType itemType, Done useSuccess, bool buffCheck, bool showToast,
                                           int32_t /*count*/) {
    const ItemData* const item = Data::GetItemData(itemType);
    // The checks that follow read the player's own data through mine, so they need team info to be
    // there.
    if (!item || !Session::getTeamInfo()) return UseResult::UseFail;
    const UseResult result = doUseSlotItem(*item, useSuccess, buffCheck, showToast);
    if (showToast && result != UseResult::Success) {
        // The text key is made from the name of the result: NotEnough becomes shortcut.notenough.
        // A new result therefore needs a text under its lower-case name.
        Toast::ShowMsg(Toast::Key("shortcut." + toLower(toText(result))));
    }
    return result;
}

} // namespace game
