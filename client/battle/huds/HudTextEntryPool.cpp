/*
 * Lends out ready-made texts from two lists, one for the player's own and one for all others.
 * OnBattleStageInit fills both under the current root, Alloc shows the last free entry of a list,
 * and Free hides an entry and puts it back.
 */
#include "client/battle/huds/HudTextEntryPool.h"

#include "client/app/helpers/LoadUI.h"
#include "client/app/options/MemoryPerformanceSettings.h"
#include "client/battle/huds/HUDTextEntry.h"
#include "client/ui/windows/IMainUI.h"

namespace game {

void HudTextEntryPool::OnBattleStageInit(const FieldData&) {
    SceneObject* root = IMainUI::instance ? IMainUI::instance->hudTextRoot() : nullptr;
    // With the same root the entries of the last battle still stand, so they are kept.
    if (!root || root_ == root) return;
    root_ = root;
    const MemoryPerformanceSettings& settings = MemoryPerformanceSettings::Instance();
    reserve(true, settings.MaxMyTextHudEntryPoolSize);
    reserve(false, settings.MaxOtherTextHudEntryPoolSize);
}

void HudTextEntryPool::reserve(bool isMyText, int32_t size) {
    UnusedList& list = listOf(isMyText);
    list.entries.clear();
    // A negative setting counts as 0; as an unsigned size it would be huge.
    list.reserved = std::max(size, 0);
    while (list.entries.size() < list.reserved) {
        auto* entry = LoadUI<HUDTextEntry>("Ui/Combat/HUDTextEntry", root_);
        // When loading fails the list stays shorter, since trying again here might never end.
        if (!entry) return;
        entry->isMyText = isMyText;
        entry->object()->setActive(false);
        list.entries.emplace_back(entry);
    }
}

HUDTextEntry* HudTextEntryPool::Alloc(bool isMyText) {
    auto& entries = listOf(isMyText).entries;
    if (entries.empty() || !entries.back()) return nullptr; // they go all at once
    HUDTextEntry* entry = entries.back();
    entries.pop_back();
    entry->time = FrameLoop::time();
    entry->object()->setActive(true);
    return entry;
}

void HudTextEntryPool::Free(HUDTextEntry& entry) {
    UnusedList& list = listOf(entry.isMyText);
    if (list.entries.size() > list.reserved) {
        entry.object()->destroy();
    } else {
        entry.object()->setActive(false);
        list.entries.emplace_back(&entry);
    }
}

void HudTextEntryPool::DoRelease() {
    for (const UnusedList* list : {&mine_, &others_}) {
        for (const auto& entry : list->entries) {
            if (entry) entry->object()->destroy();
        }
    }
    root_ = nullptr; // the next battle has new ones
}

} // namespace game
