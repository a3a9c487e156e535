/*
 * Shows the rooms of one match mode page by page and leads into them or to the forms that create
 * new ones. Changes of mode, page or filter all end in Refresh, whose answer replaces the rooms
 * and has DoInvalidate redraw the rows. A click on a row joins at once or first asks for a
 * password through CompetitionJoinWidget. The three panels on top of the list are closed before
 * the list itself.
 */
#include "client/modes/matches/CompetitionRoomListWidget.h"

#include <algorithm>

#include "client/modes/matches/CompetitionCreateWidget.h"
#include "client/modes/matches/CompetitionCreateWidget_Global.h"
#include "client/modes/matches/CompetitionManager.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/Window.h"
#include "messages/competition/CompetitionRooms.h"

namespace game {

using namespace NetMsg::Competition;

AUTHORED(CompetitionJoinWidget, WidgetBase, tmpRoomName, inputPassword, btnJoin, btnCancel)
AUTHORED(CompetitionRoomListItem, Component, title, fieldName, count, tmp_private, tmp_public, Btn_Join)
AUTHORED(CompetitionRoomListWidget, WidgetBase, rows<CompetitionRoomListItem>(grid), nobody, publicOnly,
         availableOnly, btnPrevPage, btnNextPage, btnRefresh, btnRoomCreate, tmpPage, createWidget,
         createWidget_global, joinWidget)

// --- A password ---

void CompetitionJoinWidget::onCreate() {
    onClick(btnJoin, [this] { OnClickJoin(); });
    onClick(btnCancel, [this] { Close(); });
    listen(inputPassword->editEnded, [this](const std::string&, TextInput::End end) {
        // Editing can end in other ways, such as losing the focus, and these must not send a
        // request.
        if (end == TextInput::End::Enter) OnClickJoin();
    });
}
void CompetitionJoinWidget::Init(uint64_t roomId, const std::string& roomName) {
    roomId_ = roomId;
    tmpRoomName->setText(roomName);
    inputPassword->setText("");
    Show(true);
    inputPassword->edit();
}
void CompetitionJoinWidget::OnClickJoin() {
    // The panel closes without waiting for the reply, so another try after a refusal starts again
    // from the list.
    CompetitionManager::Instance->JoinCompetition(roomId_, inputPassword->text());
    Close();
}

// --- The list ---

void CompetitionRoomListItem::Set(const CompetitionRoomInfo& room) {
    title->setText(room.title);
    fieldName->setText(FieldDescTool::buildFieldName(room.fieldId.get()));
    GUIHelper::setRate(count, room.memberCount(), room.totalMaxMemberCount());
    tmp_private->setActive(!room.isPublic);
    tmp_public->setActive(room.isPublic);
}

void CompetitionRoomListWidget::onCreate() {
    onClick(btnRoomCreate, [this] { OnCreate(); });
    onClick(btnPrevPage, [this] { PrevPage(); });
    onClick(btnNextPage, [this] { NextPage(); });
    onClick(btnRefresh, [this] { Refresh(); });
    for (TabMenu* const filter : {publicOnly.get(), availableOnly.get()})
        filter->callback = [this](TabMenu& toggle) { OnToggleOption(toggle); };
}
void CompetitionRoomListWidget::OnToggleOption(TabMenu& toggle) {
    // The switch must change before Refresh, which reads its state for the request.
    TabMenu::Toggle(toggle);
    Refresh();
}

void CompetitionRoomListWidget::SetContentType(ContentType type) {
    contentType_ = type;
    // An unset list differs from an empty one: until the answer comes, neither the old mode's
    // rooms nor the note that there are none is shown.
    rooms_ = {};
    showPage(0);
    Invalidate();
}
void CompetitionRoomListWidget::showPage(int32_t page) {
    page_ = page;
    Refresh();
}

// Asks for the rooms. Only the answer to the last request counts.
void CompetitionRoomListWidget::Refresh() {
    // A hidden list asks for nothing. A mode set meanwhile is not lost, as Show asks again with
    // the stored type and page.
    if (!object()->active()) return;
    CompetitionGetRoomList request;
    request.contentType = contentType_;
    request.page = page_;
    request.publicOnly = publicOnly->selected();
    request.availableOnly = availableOnly->selected();
    const auto answered = [this](const CompetitionGetRoomList::Result& reply) {
        rooms_ = reply.rooms;
        // DoInvalidate dereferences each room without a check, so null entries have to go here.
        std::erase(rooms_.edit(), nullptr);
        // The page in the reply replaces the requested one, so the number shown belongs to the
        // rooms that came.
        page_ = reply.page;
        Invalidate();
    };
    fetch(this, request, answered);
}

bool CompetitionRoomListWidget::IsActiveRoomCreateButton() const {
    return contentType_ != ContentType::Battle_GlobalMoba || Session::IsManager();
}

void CompetitionRoomListWidget::DoInvalidate() {
    nobody->setActive(rooms_.present() && rooms_.empty()); // known only with the answer
    grid->SetData<CompetitionRoomListItem>(rooms_.get(),
                                           [this](const auto& room, CompetitionRoomListItem& row) {
                                               row.Set(*room);
                                               // The handler keeps its own copy of the room
                                               // pointer, so the click concerns the room drawn in
                                               // this row. Rows are given a new handler whenever
                                               // the data is set.
                                               onClick(row.Btn_Join, [this, room] { OnJoin(*room); });
                                           });
    // Pages count from 0 inside and from 1 on the screen: page_ 0 is shown as 1.
    tmpPage->setText(toText(page_ + 1));
    btnRoomCreate->object()->setActive(IsActiveRoomCreateButton());
}

void CompetitionRoomListWidget::OnJoin(const CompetitionRoomInfo& room) {
    // Checked before the password panel opens, so that a player who lacks the entry price for the
    // bounty mode is told at once and types nothing in vain.
    if (!CompetitionManager::mayEnter(room.contentType)) return;
    if (!room.isPublic) return joinWidget->Init(room.roomId, room.title);
    CompetitionManager::Instance->JoinCompetition(room.roomId, "");
}
void CompetitionRoomListWidget::OnCreate() {
    // This form needs no content type, as it puts Battle_GlobalMoba into its request itself.
    if (contentType_ == ContentType::Battle_GlobalMoba) return createWidget_global->Show(true);
    createWidget->Show(true);
    createWidget->SetContentType(contentType_);
}

// --- Open and closed ---

void CompetitionRoomListWidget::Show(bool show) {
    // The panels are hidden directly rather than through Close, which takes one step at a time and
    // could leave the form for two guilds open behind its search.
    if (!show) {
        for (WidgetBase* const panel :
             {static_cast<WidgetBase*>(createWidget), static_cast<WidgetBase*>(createWidget_global),
              static_cast<WidgetBase*>(joinWidget)})
            panel->Show(false);
    }
    WidgetBase::Show(show);
    // Has to follow the base call, because Refresh does nothing while the object is inactive.
    if (show) Refresh();
}

bool CompetitionRoomListWidget::Close() {
    for (WidgetBase* const panel :
         {static_cast<WidgetBase*>(createWidget), static_cast<WidgetBase*>(joinWidget),
          static_cast<WidgetBase*>(createWidget_global)}) {
        if (!panel->isActive()) continue;
        // The panel's own answer is ignored, as one call takes one step back. With the guild
        // search open over its form, the first call closes the search, the second the form and the
        // third the list.
        panel->Close();
        return false;
    }
    return WidgetBase::Close();
}

} // namespace game
