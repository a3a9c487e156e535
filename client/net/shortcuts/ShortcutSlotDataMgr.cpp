/*
 * Keeps one process-wide view of the hero's quick slots on top of an exchangeable source, which
 * init puts in place and which is none before a hero enters. Queries go straight to the source and
 * give empty answers without one. Putting in and taking out change the source at once and then
 * tell the server, while auto use and the skill preset change only when its answer arrives. After
 * a change to the slots, refreshSlotUI tells the listeners. Slots whose auto use is being switched
 * wait in switching_, which keeps a second request for them from going out.
 */
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"

#include <utility>

#include "client/net/NetMsgExtension.h"
#include "client/net/shortcuts/IShortcutSlotDataSource.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/items/ShortcutType.h"
#include "data/quests/ContentsUnlockTable.h"
#include "messages/character/Shortcuts.h"

namespace game {

using namespace NetMsg;
using namespace ShortcutSlotIdxUtil;

// Hands out a shared empty dictionary when there is no source, so that loops over the slots run
// zero times and the returned reference stays valid.
static const IShortcutSlotDataSource::Slots& slotsOf(const IShortcutSlotDataSource* source) {
    static const IShortcutSlotDataSource::Slots none;
    return source ? source->GetEnumerable() : none;
}

// --- What is there ---

void ShortcutSlotDataMgr::init(std::shared_ptr<IShortcutSlotDataSource> source) {
    source_ = std::move(source);
    // Slots still waiting belong to the previous source. Left in here, they would keep the new
    // hero from switching the same slots.
    switching_.clear();
    refreshSlotUI();
}

ShortCutDataUnit* ShortcutSlotDataMgr::getDataUnit(ShortcutSlotIdx slot) {
    return source_ ? source_->Get(slot) : nullptr;
}
bool ShortcutSlotDataMgr::IsSlotAutoUse(ShortcutSlotIdx slot) {
    const ShortCutDataUnit* const unit = getDataUnit(slot);
    return unit && unit->autoUse;
}

// --- Changes ---

void ShortcutSlotDataMgr::setSlot(ShortcutSlotIdx slot, int32_t targetId) {
    if (!source_) return;
    ChangeShortcut request;
    // A skill starts with auto use on, a thing with it off until the player switches it.
    request.autouse = IsSkillSlot(slot);
    // Must come before Set: afterwards the search could find the slot just filled and empty it
    // again.
    request.removeSlot = source_->RemoveByTargetId(slot, targetId);
    request.addSlot = slot;
    request.value = targetId;
    source_->Set(slot, targetId, request.autouse);
    refreshSlotUI();
    NetMsgExtension::RequestWithLock(request, [](const ChangeShortcut::Result&) {});
}

void ShortcutSlotDataMgr::removeSlotBySlotNum(ShortcutSlotIdx slot, bool refresh) {
    if (!source_) return;
    source_->Remove(slot);
    // With refresh false no listener is called, so a caller that empties several slots can call
    // refreshSlotUI once at the end.
    if (refresh) refreshSlotUI();
    ChangeShortcut request;
    request.removeSlot = slot;
    NetMsgExtension::RequestWithLock(request, [](const ChangeShortcut::Result&) {});
}

void ShortcutSlotDataMgr::removeSkillSlotsByReset() {
    if (!source_) return;
    // Six slots in a row for each of the two presets, from first + 0 to first + 5. No request is
    // sent.
    for (const ShortcutSlotIdx first :
         {ShortcutSlotIdx::SkillSlot_1_StartIdx, ShortcutSlotIdx::SkillSlot_2_StartIdx}) {
        for (int32_t i = 0; i < 6; ++i) source_->Remove(ShortcutSlotIdx{static_cast<int32_t>(first) + i});
    }
    refreshSlotUI();
}

// --- What is used by itself ---

// How many fatigue potions a day allows is up to the player.
static bool canUseItself(const ItemData* item) {
    if (!item || !item->isAutoAble()) return false;
    const auto* const contents = Data::GetTable<ContentsUnlockTable>();
    // A fatigue potion passes only if the table gives no daily number. With a default ticket of 3
    // it is left to the player, with 0 or without the table it may be used by itself.
    return item->kindType != ItemKindType::FatiguePotion || !contents ||
           contents->GetDefaultTicket(ContentType::FatiguePotion) <= 0;
}

// The flag in the slot stays as it is until the server answers. If slot A holds a potion with auto
// use on and B another of the same shortcutType, switching B on asks for B on and A off in one
// request, and the reply sets both flags together.
void ShortcutSlotDataMgr::setSlotAutoUse(ShortcutSlotIdx slot, bool autoUse) {
    const ShortCutDataUnit* const now = getDataUnit(slot);
    if (!now || now->targetId == 0 || now->autoUse == autoUse || switching_.contains(slot)) return;
    ChangeShortcutAuto request;
    (autoUse ? request.onslot : request.offslot) = slot;
    if (autoUse && !IsSkillSlot(slot)) {
        const ItemData* const item = Data::GetItemData(ItemType{now->targetId});
        if (!canUseItself(item)) return;
        request.offslot = FindSameShortcutType(now->targetId, item->shortcutType);
    }
    // Only after the checks above, since an early return would otherwise leave the slot waiting
    // with no answer to release it.
    switching_.insert(slot);
    // The answer is for what is in the slots now. Something else may be there when it comes.
    const auto switched = [slot, before = slotsOf(source_.get())](const ChangeShortcutAuto::Result& reply) {
        switching_.erase(slot);
        for (const auto& [at, autoUse] : {std::pair(reply.onslot, true), std::pair(reply.offslot, false)}) {
            const auto* const was = before.find(at);
            ShortCutDataUnit* const is = getDataUnit(at);
            if (is && was && was->get() == is) is->autoUse = autoUse;
        }
        refreshSlotUI();
    };
    const auto refused = [slot](const ReqError&) {
        switching_.erase(slot);
        refreshSlotUI(); // which shows already what the player wanted
    };
    NetMsgExtension::RequestWithLock(request, switched, refused, 10'000);
}

ShortcutSlotIdx ShortcutSlotDataMgr::FindSameShortcutType(int32_t targetId, int32_t shortcutType) {
    // Things of this type form no group, so none has to give way to another.
    if (shortcutType == ShortcutType::NotAutoGroup) return ShortcutSlotIdx::None;
    for (const auto& [slot, unit] : slotsOf(source_.get())) {
        if (IsSkillSlot(slot) || !unit->autoUse || unit->targetId == 0 || unit->targetId == targetId)
            continue;
        const ItemData* const item = Data::GetItemData(ItemType{unit->targetId});
        if (item && item->shortcutType == shortcutType) return slot;
    }
    return ShortcutSlotIdx::None;
}

// --- Skills ---

uint8_t ShortcutSlotDataMgr::SkillPresetNumber() {
    return source_ ? source_->SkillPresetNumber() : 0;
}
std::pair<bool, UnlockParamType> ShortcutSlotDataMgr::SkillPresetUnlock() {
    return source_ ? source_->SkillPresetUnlock() : std::pair(false, UnlockParamType::UnderDevelop);
}

void ShortcutSlotDataMgr::ChangeSkillPreset(std::function<void()> callback) {
    // The namespace is needed here: inside the class the plain name means this method.
    NetMsg::ChangeSkillPreset request;
    request.skillPresetNumber = SkillPresetNumber() == 0 ? 1 : 0;
    const auto changed = [callback = std::move(callback)](const NetMsg::ChangeSkillPreset::Result& reply) {
        // The number comes from the reply and is stored before the callback runs, so the callback
        // already sees the new preset.
        if (source_) source_->ChangeSkillPreset(reply.skillPresetNumber, reply.skillPresetChangeTime);
        if (callback) callback();
    };
    NetMsgExtension::RequestWithLock(request, changed);
}

std::vector<ShortcutSlotIdx> ShortcutSlotDataMgr::slotsOfSkill(int32_t skillType, int32_t skillpresetnum) {
    const int32_t preset = skillpresetnum < 0 ? SkillPresetNumber() : skillpresetnum;
    std::vector<ShortcutSlotIdx> found;
    // Gathers the slots first, so that callers can act on them without being in the middle of a
    // loop over the source.
    for (const auto& [slot, unit] : slotsOf(source_.get())) {
        if (IsSkillSlot(slot) && GetSkillPresetNumber(slot) == preset && unit->targetId == skillType)
            found.push_back(slot);
    }
    return found;
}
bool ShortcutSlotDataMgr::IsSkillAutoEnabled(int32_t skillType, int32_t skillpresetnum) {
    const auto slots = slotsOfSkill(skillType, skillpresetnum);
    // The first slot found speaks for the skill.
    return !slots.empty() && IsSlotAutoUse(slots.front());
}
void ShortcutSlotDataMgr::SetSkillAutoEnabled(int32_t skillType, bool on, int32_t skillpresetnum) {
    for (const ShortcutSlotIdx slot : slotsOfSkill(skillType, skillpresetnum)) setSlotAutoUse(slot, on);
}
bool ShortcutSlotDataMgr::IsSkillRegistered(int32_t skillType, int32_t skillpresetnum) {
    return !slotsOfSkill(skillType, skillpresetnum).empty();
}

ShortcutSlotIdx ShortcutSlotDataMgr::GetSlotDataIndex(ShortcutSlotIdx button, int32_t skillpresetnum) {
    const int32_t preset = skillpresetnum < 0 ? SkillPresetNumber() : skillpresetnum;
    // The second preset lies 100 above the first: button 3 stands for slot 103 in preset 1 and for
    // slot 3 in preset 0.
    return preset == 1 ? ShortcutSlotIdx{static_cast<int32_t>(button) + 100} : button;
}

} // namespace game
