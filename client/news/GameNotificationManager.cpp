#include "client/news/GameNotificationManager.h"

#include <algorithm>

#include "core/time/TimeUtil.h"

namespace game {

Routine GameNotificationManager::DoInit(TaskToken) {
    start(refreshNowAndThen());
    co_return;
}

void GameNotificationManager::OnBattleStageInit(const FieldData&) {
    items_.push_back(&petSearching_);
    RefreshPet();
}
void GameNotificationManager::OnLogOut() {
    items_.clear();
    petSearching_ = {}; // the next character has others
}

// Brings the list up to date every ten seconds. Entries that have ended are updated once more, and then
// removed.
Routine GameNotificationManager::refreshNowAndThen() {
    for (uint32_t before = TimeUtil::GetCurrentUSec();;) {
        std::erase_if(items_, [=](IGameNotificationItem* item) {
            if (item->GetEndTime() < before) return false;
            item->Update();
            return item->GetState() == NotificationState::Invalid;
        });
        FireListUpdated();
        before = TimeUtil::GetCurrentUSec();
        co_await seconds(10);
    }
}

void GameNotificationManager::RefreshPet() {
    petSearching_.Update();
}

void GameNotificationManager::FireListUpdated() {
    Items shown = items_;
    std::erase_if(shown, [](const auto* item) { return item->GetState() != NotificationState::Show; });
    std::ranges::stable_sort(shown, std::greater(), &IGameNotificationItem::GetPriority);
    OnListUpdated(shown);
}

} // namespace game
