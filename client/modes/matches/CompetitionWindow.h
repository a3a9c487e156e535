#pragma once

#include <cstdint>
#include <map>
#include <memory>

#include "client/modes/matches/BattleTypeTabData.h"
#include "client/modes/matches/CompetitionRoomListWidget.h"
#include "client/modes/matches/CompetitionWaitingWidget.h"
#include "client/ui/tabs/TabMenuGroupWidget.h"

namespace game {

// Matches that players arrange themselves: the rooms of one kind, or the one in which the player is. It may
// be opened with the ContentType of a kind.
class CompetitionWindow : public WidgetWindow {
public:
    GAME_NESTED_ENUM(WidgetPage, RoomList, UserInfos)
    using UserInfo = CompetitionWaitingWidget::UserInfo;
    using CompetitionRoomInfo = CompetitionWaitingWidget::CompetitionRoomInfo;

    Ref<CompetitionRoomListWidget> roomList;
    Ref<SceneObject> objWaitings; // where the rooms are shown: each kind has a template of its own
    Ref<TabMenuGroupWidget> tabsRoomType;

    CompetitionWaitingWidget* WaitingWidget(); // of the last room; none before there was one
    void SetWidgetPage(WidgetPage page);

    // --- What CompetitionManager hears of his room ---
    void SetRoomInfo(const std::shared_ptr<CompetitionRoomInfo>& room);
    void UpdateUserInfo(const std::shared_ptr<UserInfo>& member);
    void Leave(uint64_t teamId);

    void Show(bool show) override;
    // Goes back one step: from the room, which he leaves, to the list, and from there out.
    bool Close() override;
    void Invalidate() override;
    COMPONENT

private:
    void initTabs();
    void OnBattleTypeTabChanged(const BattleTypeTabData& mode);

    ContentType currentContentType_ = ContentType::None; // of the last room
    std::map<ContentType, Ref<CompetitionWaitingWidget>> waitings_;
};

} // namespace game
