#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "client/app/modules/ModuleBase.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/social/family/ProposeNoticeWidget.h"
#include "client/ui/messages/PopupWindow.h"
#include "client/ui/windows/Parts.h"

namespace game {

class AvatarWidget;
class FamilySchema;

// One thing that ProposeResponseWidget tells, with the answers to it. All parts may be absent.
class ProposePanel : public Component {
public:
    Ref<Label> txt_title, txt_message, txt_message02, txt_remaintime;
    Ref<Label> txt_weddingring_buff_val, txt_spouse_buff_val;
    Ref<ItemIconWidget> ringIcon;
    Ref<AvatarWidget> fatherIcon, motherIcon;
    Ref<Button> btn_accept, btn_reject, btn_show_list, btn_close;
    COMPONENT
};

// Tells the player of a proposal or an adoption that waits for his answer, or of how his own one went. There
// is one at a time.
class ProposeResponseWidget : public PopupWindow {
public:
    GAME_NESTED_ENUM(WindowType, Arrived, Completed, Success, ArrivedAdopt)
    using Callback = std::function<void(bool accepted)>;

    Ref<ProposePanel> arrivedWidget, completeProposeWidget, successProposeWidget, arrivedFamilyAdoptWidget;
    Ref<ProposeNoticeWidget> noticeWidget;

    // The team is who proposes, or the family that wants to adopt him. A proposal that comes by itself opens
    // none where the player does not want that: then it gives none. The callback may be absent.
    static ProposeResponseWidget* Show(WindowType type, const Text& name, uint64_t teamId,
                                       Callback responseCallback = {}, bool isSystemClick = false);
    static ProposeResponseWidget* GetMessageWindow() { return wnd_; } // or none
    static void CloseWnd() { dismiss(wnd_); }

    void Show(bool show) override { PopupWindow::Show(show); }
    void OnCloseClicked() override { CloseWnd(); } // he answers later
    void onCreate() override;
    COMPONENT

private:
    ProposePanel& panel() const;
    void set();
    void showRing(int32_t ring); // an item type, 0 for none
    void showProposal();
    void showMarriage();
    void showAdoption();

    std::shared_ptr<FamilySchema> request() const; // null once it is gone
    void answer(bool accepted);
    void answerProposal(bool accepted);
    void answerAdoption(bool accepted);
    void ShowList(); // of proposals
    void ShowListAdopt();

    inline static Ref<ProposeResponseWidget> wnd_;
    WindowType windowType_ = WindowType::Arrived;
    Text userName_;
    uint64_t proposerId_ = 0;
    Callback responseCallback_;
};

// Shows proposals as they come.
class ProposalListener : public ModuleBase<ProposalListener> {
public:
    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}
    void onCreate() override;
};

} // namespace game
