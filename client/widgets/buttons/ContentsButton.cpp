/*
 * Decides whether the button is hidden, covered or open, and runs the click action only if the
 * content may be entered. check draws the state: ContentLocks can hide the button or lock it, and
 * otherwise ContentsUnlockStore decides. A content that has just opened goes through
 * presentUnlock, which plays the effect, marks the content as shown and calls check again. Clicks
 * don't rely on the drawn state; InvokeButtonClick asks ContentLocks anew.
 */
#include "client/widgets/buttons/ContentsButton.h"

#include <utility>
#include "client/assets/text/LocalStringMgr.h"
#include "client/battle/presentation/effects/EffectAutoDestroy.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/lock/LockUI.h"
#include "data/framework/Data.h"
#include "data/quests/ContentsUnlockTable.h"
#include "data/quests/QuestTable.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ContentsButton, IContentsButton, questCategory, contentType, checkTicket, optional(mainImg),
         optional(block), optional(blocklockicon), optional(openEffect), optional(unlockInformationText))

// --- A click ---

static void letThrough(Graphic* cover) {
    // These pictures may lie over the button and would take the pointer from it.
    if (cover) cover->catchesPointer = false;
}

void ContentsButton::Init() {
    GUIHelper::AddButtonHandler(object(), [this] { InvokeButtonClick(); });
    letThrough(mainImg);
    if (block) letThrough(block->get<Image>());
    if (!blocklockicon) return;
    for (Image* const each : blocklockicon->allInTree<Image>(true)) letThrough(each);
}
void ContentsButton::SetClickAction(std::function<void()> action) {
    // An empty action is ignored and leaves the earlier one in force.
    if (action) actionButtonSuccess_ = std::move(action);
}
bool ContentsButton::InvokeButtonClick() {
    if (!Check(true)) return false;
    if (actionButtonSuccess_) actionButtonSuccess_();
    return true;
}

bool ContentsButton::Check(ContentType contentType, bool checkTicket, bool showToast) {
    return ContentLocks::check(contentType, checkTicket, showToast);
}
void ContentsButton::ShowLockedMsg(ContentType contentType, UnlockParamType lockedType) {
    ContentLocks::ShowLockedMsg(contentType, lockedType);
}

// --- What it shows ---

void ContentsButton::check() {
    using enum ContentLocks::LockType;
    if (contentType == ContentType::None) return doBlock(true);
    ContentLocks& locks = ContentLocks::get();
    const auto lock = ContentTypeUtil::isQuestType(contentType)
                          ? locks.GetLockWithQuest(questCategory, contentType)
                          : locks.GetLock(contentType, false);
    const bool isOffered = lock == None || lock == Lock;
    // Activating a hidden button runs onEnable and thus check, so this run stops here instead of
    // doing the rest twice.
    if (isOffered && !object()->activeSelf()) return object()->setActive(true); // which asks again
    object()->setActive(isOffered);
    if (!isOffered) return;
    const auto* const store = ContentsUnlockStore::Instance.get();
    // Stays so where there is no store and ContentLocks has no objection.
    lockState_ = ContentLockState::Unlock;
    if (lock == Lock) {
        lockState_ = ContentLockState::Lock;
        lockedType_ = UnlockParamType::None; // the operators did it
    } else if (store) {
        lockState_ = store->getState(contentType, checkTicket, lockedType_);
    }
    // A first unlock leaves the cover as it is until presentUnlock has ended; a check meanwhile
    // starts no second routine.
    if (lockState_ != ContentLockState::FirstTimeUnlock) return doBlock(lockState_ == ContentLockState::Lock);
    if (running() && !unlockRoutine_) unlockRoutine_ = start(presentUnlock());
}

void ContentsButton::doBlock(bool locked) {
    EngineHelper::setActive(block, locked);
    EngineHelper::setActive(blocklockicon, locked);
    if (mainImg) GUIHelper::setGrayScale(mainImg, locked);
    const std::string information = locked && unlockInformationText ? unlockInformation() : "";
    if (EngineHelper::setActive(unlockInformationText, !information.empty())) {
        unlockInformationText->setText(information);
    }
}

std::string ContentsButton::unlockInformation() const {
    const auto textOf = [](const char* key, std::initializer_list<FormatArg> args) {
        return LocalStringMgr::getFormat("MainMenuWindow", key, args);
    };
    // Asked for only by level and quest; the text for a guild takes no value.
    const auto wanted = [this] { return ContentsUnlockStore::getUnlockValue(contentType, lockedType_); };
    if (lockedType_ == UnlockParamType::Level) return textOf("contentlock_bylevel", {wanted()});
    if (lockedType_ == UnlockParamType::HasGuild) return textOf("contentlock_byguild", {});
    const auto* const quests = Data::QuestTable();
    if (lockedType_ != UnlockParamType::Quest || !quests) return "";
    const QuestData* const quest = quests->Get(wanted());
    // The text gets the chapter and the last two digits of the id, padded: 1203 gives "03" and
    // 1215 gives "15".
    return quest ? textOf("contentlock_byquest", {quest->chapter, format("{0:00}", quest->id % 100)}) : "";
}

// Shows that the content is open now. If the window closes during that, it is shown again the next time.
Routine ContentsButton::presentUnlock() {
    const ContentType opened = contentType; // a list may give the button another one meanwhile
    const auto untouched = LockUI::Lock(5, false);
    if (openEffect) {
        openEffect->setActive(true);
        const auto effect = EffectAutoDestroy::Init(openEffect, EffectAutoDestroy::Then::Destroy);
        co_await until([effect] { return !effect->isAlive(); });
    }
    // The effect is destroyed at its end, so the reference goes too; a later unlock on this button
    // skips the wait.
    openEffect = nullptr;
    if (ContentsUnlockStore::Instance) ContentsUnlockStore::Instance->setShown(opened);
    // Emptied before check, which starts a routine only when none is noted; another content given
    // to the button meanwhile can then have its own unlock shown.
    unlockRoutine_ = {};
    check();
}

} // namespace game
