/*
 * Connects the quick slots to the player's TeamInfo. The slots are a local copy, built from its
 * shortcut rows by read and then changed by Set, Remove and RemoveByTargetId, which send nothing
 * themselves. Counts, fatigue, options and the preset number are looked up in TeamInfo at each
 * call, so they are always current. Potions of fatigue and experience are checked here and then go
 * through use, which takes the items away when the server has answered. Without a TeamInfo the
 * slots are empty and the getters return fixed values.
 */
#include "client/net/shortcuts/ShortcutSlotDataSource_TeamInfo.h"

#include "client/net/NetMsgExtension.h"
#include "client/news/GameGuides.h"
#include "client/ui/toasts/Toast.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/quests/ContentsUnlockTable.h"
#include "messages/inventory/UseItem.h"
#include "records/team/skills/ShortcutSchema.h"
#include "state/TeamInfo.h"

namespace game {

namespace {
// A skill, or something in the character's bag. The count is for things, 0 for a skill.
class ShortCutDataUnit_TeamInfo : public ShortCutDataUnit {
public:
    explicit ShortCutDataUnit_TeamInfo(std::shared_ptr<const TeamInfo> owner) : owner_(std::move(owner)) {}
    int32_t Count() const override { return owner_ ? owner_->inventory.countMaterial(targetId) : 0; }

private:
    // Shared, so a unit that someone still holds can count even after the source is gone.
    std::shared_ptr<const TeamInfo> owner_;
};
} // namespace

ShortcutSlotDataSource_TeamInfo::ShortcutSlotDataSource_TeamInfo(std::shared_ptr<TeamInfo> teamInfo)
    : teamInfo_(std::move(teamInfo)) {
    read();
}

void ShortcutSlotDataSource_TeamInfo::read() {
    // All units are made anew. An answer about auto use that is still on its way finds a different
    // unit in the slot and leaves its flag alone.
    shortCutDataUnits_ = {};
    if (!teamInfo_) return;
    for (const auto& row : teamInfo_->shortcuts) {
        // A row with value 0 is an empty slot and gets no unit, so that a lookup returns none for
        // it.
        if (row->value != 0) shortCutDataUnits_[row->slot()] = newUnit(row->value, row->autouse);
    }
}

std::shared_ptr<ShortCutDataUnit> ShortcutSlotDataSource_TeamInfo::newUnit(int32_t targetId,
                                                                           bool autouse) const {
    auto unit = std::make_shared<ShortCutDataUnit_TeamInfo>(teamInfo_);
    unit->targetId = targetId;
    unit->autoUse = autouse;
    return unit;
}

// --- The character ---

int32_t ShortcutSlotDataSource_TeamInfo::level() const {
    return teamInfo_ ? teamInfo_->level() : 1;
}
float ShortcutSlotDataSource_TeamInfo::battleFatigue() const {
    return teamInfo_ ? teamInfo_->team.battleFatigue : 0;
}
float ShortcutSlotDataSource_TeamInfo::resrcFatigue() const {
    return teamInfo_ ? teamInfo_->team.resrcFatigue : 0;
}
float ShortcutSlotDataSource_TeamInfo::useHpPotionRate() const {
    return teamInfo_ ? teamInfo_->options.useHpPotionRate : 0;
}
float ShortcutSlotDataSource_TeamInfo::useMpPotionRate() const {
    return teamInfo_ ? teamInfo_->options.useMpPotionRate : 0;
}

uint8_t ShortcutSlotDataSource_TeamInfo::SkillPresetNumber() const {
    return teamInfo_ ? teamInfo_->skillPresetIndex() : 0;
}
std::pair<bool, UnlockParamType> ShortcutSlotDataSource_TeamInfo::SkillPresetUnlock() const {
    const auto* const contents = Data::GetTable<ContentsUnlockTable>();
    if (!teamInfo_ || !contents) return {false, UnlockParamType::UnderDevelop};
    return contents->getSkillPresetUnlock(*teamInfo_);
}
void ShortcutSlotDataSource_TeamInfo::ChangeSkillPreset(uint8_t value,
                                                        const DateTimeOffset& skillPresetChangeTime) {
    if (!teamInfo_) return;
    teamInfo_->skillPresetChangeTime = skillPresetChangeTime;
    teamInfo_->team.skillPresetNumber = value;
}

// --- Its things ---

int32_t ShortcutSlotDataSource_TeamInfo::countMaterial(ItemType itemType) const {
    return teamInfo_ ? teamInfo_->inventory.countMaterial(static_cast<int32_t>(itemType)) : 0;
}
void ShortcutSlotDataSource_TeamInfo::removeMaterial(ItemType itemType, int32_t count) {
    if (!teamInfo_) return;
    teamInfo_->inventory.takeMaterial(static_cast<int32_t>(itemType), count);
    // Asked after the taking: with one left and one used, the guide hears of it now, with two left
    // it does not.
    if (countMaterial(itemType) == 0) GameGuides::met(GameGuideType::Shortcut, false);
}

void ShortcutSlotDataSource_TeamInfo::use(ItemType itemType, int32_t count,
                                          std::function<void()> useSuccess) {
    NetMsg::UseItem request;
    request.itemType = itemType;
    request.count = count;
    // Holding itself keeps this source alive until the answer, even if another has replaced it.
    // For that it must be owned by a shared_ptr. The things are taken away before useSuccess runs,
    // so what that shows has the new count.
    const auto used = [=, self = shared_from_this()](const NetMsg::UseItem::Result&) {
        self->removeMaterial(itemType, count);
        if (useSuccess) useSuccess();
    };
    NetMsgExtension::Request<NetMsg::UseItem>(request, used);
}

// Success means that the request is on its way, not that the server has agreed. The cooldown is
// the caller's matter.
ShortcutSlotDataSource_TeamInfo::UseResult ShortcutSlotDataSource_TeamInfo::UseFatiguePotion(
    std::function<void()> useSuccess, const ItemData& itemData) {
    if (!teamInfo_) return UseResult::UseFail;
    const auto* const contents = Data::GetTable<ContentsUnlockTable>();
    const int32_t limit = contents ? contents->GetDefaultTicket(ContentType::FatiguePotion) : 0;
    const int32_t remain = teamInfo_->GetTicketRemain(ContentType::FatiguePotion, TimeUtil::getGameDay());
    // A limit of 0 means none, whatever remains. With a limit of 3 and 0 remaining the player is
    // told of the 3, with a limit of 0 and 0 remaining the potion goes on to the next check.
    if (remain <= 0 && limit > 0) {
        Toast::ShowMsg(Toast::KeyWithParam("fatiguepotionlimit.itemuse", {limit}));
        return UseResult::UseFail;
    }
    // One kind of fatigue above 0 is enough to go on. With both at 0 the potion would be wasted.
    if (battleFatigue() == 0 && resrcFatigue() == 0) {
        Toast::ShowMsg(Toast::Key("fatiguepotion.full"));
        return UseResult::UseFail;
    }
    use(itemData.id, 1, std::move(useSuccess));
    return UseResult::Success;
}

ShortcutSlotDataSource_TeamInfo::UseResult ShortcutSlotDataSource_TeamInfo::UseExpPotion(
    std::function<void()> useSuccess, const ItemData& itemData, int32_t count) {
    // At the highest level experience has no use, so nothing is sent and the potions are kept.
    if (level() >= Data::GetMaxLevel()) {
        Toast::ShowMsg(Toast::Key("useexppotion.maxlevel"));
        return UseResult::ReqLevel;
    }
    use(itemData.id, count, std::move(useSuccess));
    return UseResult::Success;
}

// --- The slots ---

void ShortcutSlotDataSource_TeamInfo::Set(ShortcutSlotIdx slot, int32_t targetId, bool autouse) {
    const ShortCutDataUnit* const now = Get(slot);
    // The same target keeps its unit and with it the auto use flag. An empty slot counts as target
    // 0, so putting 0 there changes nothing.
    if (targetId == (now ? now->targetId : 0)) return;
    shortCutDataUnits_[slot] = newUnit(targetId, autouse);
}

ShortcutSlotIdx ShortcutSlotDataSource_TeamInfo::RemoveByTargetId(ShortcutSlotIdx slot, int32_t targetId) {
    using namespace ShortcutSlotIdxUtil;
    for (const auto& [each, unit] : shortCutDataUnits_) {
        // Skills and things are searched apart, as their type numbers may coincide, and so are the
        // presets: putting a skill into preset 1 leaves it where it is in preset 0.
        const bool isAlike = IsSkillSlot(each) == IsSkillSlot(slot) &&
                             GetSkillPresetNumber(each) == GetSkillPresetNumber(slot);
        if (!isAlike || unit->targetId != targetId) continue;
        // Copied before the entry goes, as each may refer to it. Returning at once also avoids
        // going on with a loop over a changed dictionary.
        const ShortcutSlotIdx found = each;
        shortCutDataUnits_.remove(found);
        return found;
    }
    return ShortcutSlotIdx::None;
}

} // namespace game
