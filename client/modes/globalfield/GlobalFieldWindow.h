#pragma once

#include <string>

#include "client/ui/messages/GuideInfoWindow.h"
#include "client/ui/windows/Parts.h"
#include "messages/global/GlobalField.h"

namespace game {

class FieldData;
class ItemIconWidget;

// The way into the field that several servers share, each with a side of its own. It has its hours, takes a
// ticket, and lets players in one by one.
class GlobalFieldWindow : public WidgetWindow, public GuideInfoBtn::IDungeonDescriptor {
public:
    Ref<Label> tmp_state;            // open or closed
    Ref<Label> tmp_time;             // until it opens or closes
    Ref<Label> tmp_currentPlayers;   // of the player's own server
    Ref<SceneObject> refreshing;     // until the server has said so
    Ref<ItemIconWidget> priceWidget; // the ticket; hidden when he needs none
    Ref<SceneObject> entering;       // he stands in line
    Ref<Label> tmp_waiting;          // how many are before him
    Ref<Button> m_enterPlay, m_cancel;

    bool isInLine() const { return static_cast<bool>(line_); }

    void Show(bool show) override; // hiding it leaves the line
    bool Close() override;
    void DoInvalidate() override;
    void onCreate() override;
    std::string Build(const std::string& key) override;
    COMPONENT

private:
    void askState();
    void showHours();
    Routine followHours();
    void OnGetStateResult(const NetMsg::GlobalField_GetState::Result& state);
    void OnEnterPlay();
    Routine waitInLine(std::string fieldId, int32_t turn);
    void DoEnter(const std::string& fieldId);
    void closeBehindHim();
    Routine goOnWhenBack(std::string fieldId);
    void OnCancel();

    const FieldData* openedFieldData_ = nullptr; // null while there is none
    int32_t currentPlayerNum_ = 0, maxPlayerNum_ = 0;
    bool receivingState_ = false;
    bool hasEntered_ = false; // in these hours: he has paid
    Running line_, hours_;
    int32_t turn_ = 0; // how often he has stood there: answers from an earlier time are late
};

} // namespace game
