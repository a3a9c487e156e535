#include "client/hud/ClosedContents.h"

#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/view/WorldProxy.h"
#include "client/news/ContentsLockManager.h"
#include "client/social/chat/ChatWindow.h"
#include "data/field/FieldData.h"

namespace game {

// From a field between servers, where every way is closed, there is only the way back.
static void leaveField(const FieldData& field) {
    if (field.CheckContentLock(ContentLockType::Map)) return FieldBattleSceneParam::GoBackToField();
    FieldBattleSceneParam::GoToBattle(ContentLocks::get().getSafeField(field.id));
}

void leaveClosedContents(Component& listener) {
    listener.listen(ContentsLockManager::closed, [](const ContentsLockInfoScheme& lock) {
        const FieldData* const field = WorldProxy::getFieldData();
        if (lock.contentLockType == ContentLockType::Map) {
            if (field && field->id == *lock.lockSubInfo) leaveField(*field);
        } else if (ChatWindow::isFullOpened()) {
            ChatWindow::Hide();
        }
    });
}

} // namespace game
