#pragma once

#include <functional>
#include <string>

#include "client/net/stores/ContentsUnlockStore.h"
#include "client/ui/windows/IContentsButton.h"
#include "data/quests/QuestData.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

// The way into a content of the game: hidden, locked with what it still takes, or open. When it has just
// become open, players see that once.
class ContentsButton : public IContentsButton {
public:
    // --- Set by its template or the widget that has it ---
    QuestCategory questCategory = QuestCategory::NotUse; // of a chapter of quests
    ContentType contentType = ContentType::None;
    bool checkTicket = false;       // it also takes a ticket of the day
    Ref<Image> mainImg;             // grey while it is locked
    Ref<SceneObject> block;         // covers it then
    Ref<SceneObject> blocklockicon; // and so does this
    Ref<SceneObject> openEffect;
    Ref<Label> unlockInformationText; // what it takes

    // What a click does once the content is open. Whoever makes the button calls both.
    void Init();
    void SetClickAction(std::function<void()> action);
    bool InvokeButtonClick(); // false, and a toast, while it is locked

    void check() override;               // whether it is open by now
    bool Check(bool showToast = false) { // may the character enter it now?
        return Check(contentType, checkTicket, showToast);
    }
    ContentLockState lockState() const { return lockState_; }

    // Whether a content without a button is open.
    static bool Check(ContentType contentType, bool checkTicket, bool showToast);
    static void ShowLockedMsg(ContentType contentType, UnlockParamType lockedType);

    void onEnable() override { check(); }
    COMPONENT

private:
    void doBlock(bool locked);
    std::string unlockInformation() const; // empty where a condition has none
    Routine presentUnlock();

    ContentLockState lockState_ = ContentLockState::Lock;
    UnlockParamType lockedType_{}; // what it lacks, or what it had lacked
    Running unlockRoutine_;
    std::function<void()> actionButtonSuccess_;
};

} // namespace game
