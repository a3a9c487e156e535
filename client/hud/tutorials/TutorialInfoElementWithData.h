#pragma once

#include "client/hud/tutorials/TutorialElement.h"
#include "client/hud/tutorials/TutorialInfoPage.h"

namespace game {

// Draws a tutorial that is data, all pages with one view.
class TutorialInfoElementWithData : public TutorialElement {
public:
    Ref<TutorialInfoPage> basePage; // how the view is laid out where a page says nothing else

    void SetShow(SceneObject* parentObj, TutorialMainWindow& mainWindow, const TutorialInfoData& data);
    void refreshShowPage() override; // the next one that is not disabled
    void onFrame() override;         // who walks with the keys needs no page about the stick

    // --- For authors (TutorialAuthoring.cpp) ---
    bool GoFirst(); // these give true when there is no page
    bool GoBack(int32_t count);
    const TutorialInfoData* GetData() const { return _data.get(); }
    // The data, with the page on the screen as the author has changed it there.
    TutorialInfoData GetEditedData() const;
    std::string GetPageInfo() const; // "1/3 (2/4)": without and with those that are disabled
    std::string GetEnabledPageInfo(int32_t showPageIdx) const;
    TutorialInfoPage* page() const { return curPage; }
    COMPONENT

protected:
    void processStep() override;
    void pointNow() override;

private:
    void refreshSub_PageUpdate();
    // Finds what the page points at: by its mark, else by its name. None when it does not show.
    Rect* findTarget() const;
    Routine DelayedAttachMagnet(Ref<Rect> target);
    void AttachMagnet(const Rect& target);

    std::shared_ptr<const TutorialInfoData> _data; // null for none
    const TutorialPageData* curPageData = nullptr;
    Ref<TutorialInfoPage> curPage;
    Running attaching_; // its pointer to the target
    bool isAboutStick_ = false;
};

} // namespace game
