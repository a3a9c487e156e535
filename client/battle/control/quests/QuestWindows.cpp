#include "client/battle/control/quests/QuestWindows.h"

#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/windows/IMainUI.h"
#include "client/ui/windows/WidgetWindow.h"
#include "data/quests/QuestTask.h"

namespace game {

void QuestBehaviour_Window::onStart(Monster&, SkillUseHandler&) {
    const bool isClosed =
        task().type == QuestTaskType::BuyCostume && ContentLocks::get().isLock(ContentLockType::Store, true);
    if (!isClosed && IMainUI::instance) window_ = IMainUI::instance->openForQuest(task().type);
}

HeroBehaviour::Status QuestBehaviour_Window::onAction(Monster&, SkillUseHandler&, bool isIdle) {
    const bool isOpen = task().type == QuestTaskType::BuyCostume || (window_ && window_->isOpened());
    return isIdle && !isOpen ? Status::Failed : Status::Processing;
}

} // namespace game
