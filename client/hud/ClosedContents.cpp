#include "client/hud/ClosedContents.h"

#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/field/loading/LoadingUI.h"
#include "client/net/session/CurrentBattle.h"
#include "client/news/ContentsLockManager.h"
#include "client/social/chat/ChatWindow.h"
#include "data/field/FieldData.h"
#include "engine/objects/Scenes.h"

namespace game {

// Takes the player out of a field that was closed, once he has arrived there. A field between servers, where
// every way is closed, has only the way back.
static Routine leaveField(std::string closed) {
    co_await until([] { return CurrentBattle::getFieldData() && !Scenes::find<LoadingUI>(); });
    const FieldData& field = *CurrentBattle::getFieldData();
    if (field.id != closed) co_return;
    if (field.CheckContentLock(ContentLockType::Map)) {
        FieldBattleSceneParam::GoBackToField();
    } else {
        FieldBattleSceneParam::GoToBattle(ContentLocks::get().getSafeField(closed));
    }
}

void leaveClosedContents(Component& listener) {
    listener.listen(ContentsLockManager::closed, [&listener](const ContentsLockInfoScheme& lock) {
        if (lock.contentLockType == ContentLockType::Map) {
            listener.start(leaveField(*lock.lockSubInfo));
        } else if (ChatWindow::isFullOpened()) {
            ChatWindow::Hide();
        }
    });
}

} // namespace game
