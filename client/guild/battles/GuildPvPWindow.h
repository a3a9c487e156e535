#pragma once

#include <memory>

#include "client/guild/battles/GuildPvPWidget.h"
#include "client/modes/BattleWindow.h"

namespace game {

namespace NetMsg {
class DungeonRoomInfo;
}

// The way to a battle for the flag: into a room where members of two guilds gather.
class GuildPvPWindow : public BattleWindow {
public:
    Ref<SmartGrid> roomList;
    Ref<Label> guildNameRanking;
    Ref<Label> win, lose, draw, points, phaseTxt, remainTimeToSeasonEnd;
    Ref<Button> Btn_Create, Btn_Join;

    static void Set(const GuildPvPWidget::Ranking& result); // what it shows until it knows more

    using BattleWindow::SelectField;
    void SelectField(const FieldData& field) override;
    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    void onDisable() override;
    COMPONENT

private:
    void load();
    void loadRooms();
    Routine watchRooms(); // others open and leave them meanwhile
    void showSeason();
    void OnStateChanged(GuildPvPSeasonPhase phase);
    void OnRoomListClicked(const NetMsg::DungeonRoomInfo& room);
    template <class Request>
    void enter(Request request);

    inline static std::shared_ptr<GuildPvPWidget::Ranking> result_; // null until one arrives
    const FieldData* selected_ = nullptr;
};

} // namespace game
