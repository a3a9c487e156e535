#pragma once

#include <algorithm>
#include <memory>
#include <string>

#include "client/ui/windows/Parts.h"
#include "core/containers/Maybe.h"
#include "data/quests/ContentType.h"

namespace game {

class CompetitionCreateWidget;
class CompetitionCreateWidget_Global;

namespace NetMsg::Competition {
class CompetitionRoomInfo;
}

// Asks for the password of a room.
class CompetitionJoinWidget : public WidgetBase {
public:
    Ref<Label> tmpRoomName;
    Ref<TextInput> inputPassword;
    Ref<Button> btnJoin, btnCancel;

    void Init(uint64_t roomId, const std::string& roomName);
    void onCreate() override;
    COMPONENT

private:
    void OnClickJoin();

    uint64_t roomId_ = 0;
};

// A room in the list.
class CompetitionRoomListItem : public Component {
public:
    Ref<Label> title, fieldName, count;
    Ref<SceneObject> tmp_private, tmp_public; // one of them
    Ref<Button> Btn_Join;

    void Set(const NetMsg::Competition::CompetitionRoomInfo& room);
    COMPONENT
};

// The rooms of one kind of match, page by page, with the ways to join one and to open a new one.
class CompetitionRoomListWidget : public WidgetBase {
public:
    using CompetitionRoomInfo = NetMsg::Competition::CompetitionRoomInfo;

    Ref<SmartGrid> grid;
    Ref<SceneObject> nobody; // in place of an empty list
    Ref<TabMenu> publicOnly, availableOnly;
    Ref<Button> btnPrevPage, btnNextPage, btnRefresh, btnRoomCreate;
    Ref<Label> tmpPage;
    // --- Panels over it ---
    Ref<CompetitionCreateWidget> createWidget;
    Ref<CompetitionCreateWidget_Global> createWidget_global; // for matches of guilds
    Ref<CompetitionJoinWidget> joinWidget;

    void SetContentType(ContentType type);
    void Refresh();                          // nothing while it is hidden
    void NextPage() { showPage(page_ + 1); } // the server knows which one is the last
    void PrevPage() { showPage(std::max(0, page_ - 1)); }
    bool IsActiveRoomCreateButton() const;

    void Show(bool show) override;
    bool Close() override; // only the panel that is open, if there is one
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void showPage(int32_t page);
    void OnToggleOption(TabMenu& toggle);
    void OnCreate();
    void OnJoin(const CompetitionRoomInfo& room);

    ContentType contentType_ = ContentType::None;
    int32_t page_ = 0; // from 0
    List<std::shared_ptr<CompetitionRoomInfo>> rooms_;
};

} // namespace game
