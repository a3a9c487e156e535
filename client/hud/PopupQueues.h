/*
 * Declares what can wait in the HUD's popup queue: conversations, and popups shown one at a time.
 * OnePopUpQueue sets the course for the latter: mayShow() decides, doShow() shows the popup and
 * returns it, and the base keeps it to tell later whether it has closed. Entries hold on to what
 * they need until their turn comes, which may be long after they were queued. The popups
 * themselves belong to the HUD and are shared between entries.
 */
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "client/hud/quests/QuestPopUp.h"
#include "client/widgets/popups/IPopupQueue.h"

namespace game {

class AvatarGuildSchema;
class RewardInfo;

// Conversations, one after the other. Those at the top right do not keep the next one waiting.
class DialogQueue : public IPopupQueue {
public:
    DialogQueue(std::vector<std::string> dlgs, std::function<void()> onDlgEnded, bool onlyInMain)
        : dlgs_(std::move(dlgs)), onDlgEnded_(std::move(onDlgEnded)), onlyInMain_(onlyInMain) {}
    // False means not now: the entry stays in the queue and is asked again.
    bool show(MainUI& ui) override;
    void hide(MainUI& ui) override;
    // More than a question: it also starts the next run once both boxes are free, so the entry
    // only moves on while this keeps being called.
    bool isCompleted(MainUI& ui) override;

private:
    void playNext(MainUI& ui);

    std::vector<std::string> dlgs_; // still to be told
    // May be empty. It is moved out with the last run.
    std::function<void()> onDlgEnded_;
    bool onlyInMain_; // not over other windows
};

// An entry that shows one popup, and is over when that has closed.
class OnePopUpQueue : public IPopupQueue {
public:
    // Final, so that no entry can skip mayShow() or fail to record its popup.
    bool show(MainUI& ui) final;
    void hide(MainUI&) override;
    // True as well when no popup has been recorded.
    bool isCompleted(MainUI&) override;
    bool isSeen() const { return popUp_ && popUp_->isActive(); } // or it comes in the next frame

protected:
    // May be asked many times before it agrees, so it should change nothing.
    virtual bool mayShow(MainUI& ui) const = 0;
    // Called only after mayShow() has agreed. It must return the very popup it has shown, since
    // hide() and isCompleted() act on that one.
    virtual PopUpBase& doShow(MainUI& ui) = 0;

private:
    // Null until show() has succeeded.
    Ref<PopUpBase> popUp_;
};

// Waits until the main window is open.
class QuestPopUpQueue : public OnePopUpQueue {
public:
    QuestPopUpQueue(std::shared_ptr<QuestInfo> quest, QuestPopUp::PopUpType popupType)
        : quest_(std::move(quest)), popupType_(popupType) {}

private:
    bool mayShow(MainUI& ui) const override;
    PopUpBase& doShow(MainUI& ui) override;

    std::shared_ptr<QuestInfo> quest_;
    QuestPopUp::PopUpType popupType_;
};

// The reward must not be null, as doShow() dereferences it; MainUI::showRewardPopUp() makes no
// entry for a null one.
class RewardPopUpQueue : public OnePopUpQueue {
public:
    explicit RewardPopUpQueue(std::shared_ptr<RewardInfo> reward) : reward_(std::move(reward)) {}

private:
    bool mayShow(MainUI& ui) const override;
    PopUpBase& doShow(MainUI& ui) override;

    std::shared_ptr<RewardInfo> reward_;
};

// Waits for the main window and until no quest popup is active.
class QuestChapterCompletePopUpQueue : public OnePopUpQueue {
public:
    explicit QuestChapterCompletePopUpQueue(int32_t chapter) : chapter_(chapter) {}

private:
    bool mayShow(MainUI& ui) const override;
    PopUpBase& doShow(MainUI& ui) override;

    int32_t chapter_;
};

// Keeps the inviting player's record, by whose team id isFrom() recognises the invitation. It must
// not be null.
class DungeonRoomInviteQueue : public OnePopUpQueue {
public:
    DungeonRoomInviteQueue(std::string dungeonId, uint64_t roomId, int32_t difficulty,
                           std::shared_ptr<AvatarGuildSchema> invitor)
        : dungeonId_(std::move(dungeonId)),
          roomId_(roomId),
          difficulty_(difficulty),
          invitor_(std::move(invitor)) {}
    bool isFrom(uint64_t teamId) const;

private:
    bool mayShow(MainUI& ui) const override;
    PopUpBase& doShow(MainUI& ui) override;

    std::string dungeonId_;
    uint64_t roomId_;
    int32_t difficulty_;
    std::shared_ptr<AvatarGuildSchema> invitor_;
};

// Any other popup, with what shows it:
//
//     ui.enqueue(std::make_shared<CustomePopUpQueue<LevelUpPopUp>>(
//         *ui.popups->levelUp.get(), [](LevelUpPopUp& popUp) { popUp.Show(12); }));
template <class T>
class CustomePopUpQueue : public OnePopUpQueue {
public:
    CustomePopUpQueue(T& popUp, std::function<void(T&)> showAction)
        : popUp_(&popUp), showAction_(std::move(showAction)) {}

private:
    bool mayShow(MainUI&) const override { return true; }
    PopUpBase& doShow(MainUI&) override {
        showAction_(*popUp_);
        return *popUp_;
    }

    // Known from the start, unlike the base's private member of the same name, which is set only
    // when the popup is shown.
    Ref<T> popUp_;
    // Runs when the entry's turn comes, so whatever it captures has to live until then.
    std::function<void(T&)> showAction_;
};

} // namespace game
