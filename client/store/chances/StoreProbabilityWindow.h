#pragma once

#include <string>
#include <vector>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/store/chances/RewardProbDatas.h"
#include "client/ui/windows/Parts.h"

namespace game {

// One thing, with its chance. A tap on a group lists what is in it.
class StoreProbabilityListItem : public WidgetBase {
public:
    Ref<Label> tmp_name, tmp_probility, tmp_amount;
    Ref<ItemIconWidget> iconWidget;
    Ref<SceneObject> more; // a mark that there is more behind it

    void Set(const ProbElem& elem);
    COMPONENT
};

// A list of chances, of an offer or of a group in it.
class StoreProbabilityListPanel : public WidgetBase {
public:
    Ref<Label> tmp_title;
    Ref<SmartGrid> grid;

    void Set(std::string title, ProbElems elems, bool fromTop = true);

    void OnCloseClicked() override;
    COMPONENT

private:
    ProbElems elems_;
};

// What an offer, a summon or a box can give, and how likely each thing is.
//
//     StoreProbabilityWindow::ShowEntry(entry);
//
// Others lead there by its name. It gets the const StoreData*, or the const ItemData* of a box.
class StoreProbabilityWindow : public ModalWindow {
public:
    Ref<StoreProbabilityListPanel> selectedPanel;
    Ref<StoreProbabilityListPanel> m_subPanel; // what those of groups are copies of

    static StoreProbabilityWindow* ShowEntry(const StoreData& entry); // over the window that is open

    StoreProbabilityListPanel& SpawnSubPanel();
    void ClosePanel(); // the group that was opened last
    int32_t GetSubPannelCount() const { return static_cast<int32_t>(panelList_.size()); }

    void Show(bool show) override;
    bool Close() override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    std::vector<Ref<StoreProbabilityListPanel>> panelList_;
    bool fromTop_ = true; // only now: it is drawn anew with each thing that the hero finds
};

} // namespace game
