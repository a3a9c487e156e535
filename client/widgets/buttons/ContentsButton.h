#pragma once

#include <functional>

#include "client/net/stores/ContentsUnlockStore.h"
#include "client/ui/windows/IContentsButton.h"
#include "data/quests/QuestData.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

// The way into a content of the game: hidden, locked with what it still takes, or open.
class ContentsButton : public IContentsButton {
public:
    // --- Set by its template or the widget that has it ---
    QuestCategory questCategory = QuestCategory::NotUse; // of a chapter of quests
    ContentType contentType = ContentType::None;
    bool checkTicket = false; // it also takes a ticket of the day
    Ref<Image> mainImg;
    Ref<SceneObject> block, blocklockicon; // cover it while it is locked
    Ref<SceneObject> openEffect;           // plays once, when it opens
    Ref<Label> unlockInformationText;

    // What a click does once the content is open. Whoever makes the button calls both.
    void Init();
    void SetClickAction(std::function<void()> action);
    bool InvokeButtonClick(); // false, and a toast, while it is locked

    void check() override; // whether it is open by now
    ContentLockState lockState() const { return lockState_; }

    // For contents without a button: may the character enter it now?
    static bool Check(ContentType contentType, bool checkTicket, bool showToast);
    static void ShowLockedMsg(ContentType contentType, UnlockParamType lockedType);
    COMPONENT

private:
    void doBlock(bool locked);

    ContentLockState lockState_ = ContentLockState::Lock;
    UnlockParamType lockedType_{};
    std::function<void()> actionButtonSuccess_;
};

} // namespace game
