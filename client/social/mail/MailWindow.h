#pragma once

#include <memory>
#include <vector>

#include "client/social/mail/MailItemWidget.h"
#include "client/ui/lists/ShortList.h"

namespace game {

// The character's mails, the newest first. MailStock keeps them.
class MailListWidget : public WidgetBase, public SmartGrid::IEmptyChecker {
public:
    Ref<Button> Btn_ReceiveAll, Btn_DeleteAll; // shown while there are mails
    Ref<SmartGrid> grid;
    Ref<SceneObject> hasMoreObj;      // more can be loaded: the player pulls the list
    Ref<SceneObject> rewardResultObj; // what all mails together have given
    Ref<GridLayout> rewardGrid;
    uint32_t readMailTime = 0; // USec: later mails are new

    void OnReceiveAll();
    void OnDeleteAll(); // those that give nothing

    void Show(bool show) override;
    void DoInvalidate() override;
    void onFrame() override;
    void onCreate() override;
    void onEnable() override;
    COMPONENT

private:
    bool isEmpty() override; // known only with the answer
    void refreshList();
    void OnMailReceive(const MailItemWidget& row);
    void OnMailDelete(const MailItemWidget& row);
    void OnListScrollChanged(Vector2 position);

    std::vector<std::shared_ptr<MailSchema>> mails_;
    ShortList shortList_;
};

class MailWindow : public WidgetWindow {
public:
    Ref<MailListWidget> list;
    Ref<Button> Btn_Write; // a letter to somebody

    void Show(bool show) override;
    void onCreate() override;
    COMPONENT
};

} // namespace game
