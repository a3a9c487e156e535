#include "client/widgets/buttons/ContentsButton.h"

#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ContentsButton, IContentsButton, questCategory, contentType, checkTicket, optional(mainImg),
         optional(block), optional(blocklockicon), optional(openEffect), optional(unlockInformationText))

void ContentsButton::Init() {
    GUIHelper::AddButtonHandler(object(), [this] { InvokeButtonClick(); });
}
void ContentsButton::SetClickAction(std::function<void()> action) {
    if (action) actionButtonSuccess_ = std::move(action);
}
bool ContentsButton::InvokeButtonClick() {
    if (!Check(contentType, checkTicket, true)) return false;
    if (actionButtonSuccess_) actionButtonSuccess_();
    return true;
}

void ContentsButton::check() {
    const auto* const store = ContentsUnlockStore::Instance.get();
    lockState_ = store ? store->getState(contentType, checkTicket, lockedType_) : ContentLockState::Lock;
    doBlock(lockState_ == ContentLockState::Lock);
}
void ContentsButton::doBlock(bool locked) {
    for (SceneObject* const each : {block.get(), blocklockicon.get()}) {
        if (each) each->setActive(locked);
    }
    if (mainImg) GUIHelper::setGrayScale(mainImg, locked);
}

bool ContentsButton::Check(ContentType contentType, bool checkTicket, bool showToast) {
    const auto* const store = ContentsUnlockStore::Instance.get();
    if (!store) return true;
    UnlockParamType lockedType{};
    if (store->getState(contentType, checkTicket, lockedType) != ContentLockState::Lock) return true;
    if (showToast) ShowLockedMsg(contentType, lockedType);
    return false;
}
void ContentsButton::ShowLockedMsg(ContentType contentType, UnlockParamType lockedType) {
    ContentLocks::ShowLockedMsg(contentType, lockedType);
}

} // namespace game
