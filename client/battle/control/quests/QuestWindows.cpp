/*
 * Takes the player to the window in which a quest task is done and watches over it. The start
 * picks the way from the task type and keeps the window it led to; each later action looks at that
 * one.
 */
#include "client/battle/control/quests/QuestWindows.h"

#include "client/ui/windows/Ways.h"
#include "client/ui/windows/WidgetWindow.h"
#include "data/quests/QuestTask.h"
#include "data/store/StoreMenuCategory.h"

namespace game {

static Way wayFor(QuestTaskType type) {
    if (type == QuestTaskType::BuyCostume) return {"StoreWindow", ContentLockType::Store};
    const bool registers = type == QuestTaskType::RegisterLicense;
    return {.window = registers ? "RegisterLicenseWindow" : "CharacterWindow", .alone = true};
}

void QuestBehaviour_Window::onStart(Monster&, SkillUseHandler&) {
    const bool isCostume = task().type == QuestTaskType::BuyCostume;
    window_ = leadTo(wayFor(task().type), isCostume ? std::any(StoreMenuCategory::Costume) : std::any());
}

HeroBehaviour::Status QuestBehaviour_Window::onAction(Monster&, SkillUseHandler&, bool isIdle) {
    // Without a window the step counts as closed, so it fails as soon as the hero is idle.
    const bool isOpen = task().type == QuestTaskType::BuyCostume || (window_ && window_->isOpened());
    return isIdle && !isOpen ? Status::Failed : Status::Processing;
}

} // namespace game
