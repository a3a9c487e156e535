#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>

#include "client/ui/windows/Parts.h"

namespace game {

class GuildMarkWidget;

namespace NetMsg::Competition {
class GuildData;
}

// Finds a guild of any game server by its name.
class CompetitionGuildSearchWidget_Global : public WidgetBase {
public:
    using GuildData = NetMsg::Competition::GuildData;
    using Callback = std::function<void(const std::shared_ptr<GuildData>& guild)>;

    Ref<Dropdown> ddServers;
    Ref<TextInput> inputGuildName;
    Ref<Button> btnGuildSearch, btnCancel;
    Ref<SceneObject> found; // once there is one
    Ref<GuildMarkWidget> mark;
    Ref<Label> tmpGuildName, tmpServerName;
    Ref<Button> btnInvite;

    void Set(Callback callback, std::function<void()> canceled); // shows it, for one guild
    bool Close() override;
    void onCreate() override;
    COMPONENT

private:
    void SetDropdown();
    void OnGuildSearch();

    std::vector<int32_t> servers_; // by their places in the list
    std::shared_ptr<GuildData> guild_;
    Callback callback_;
    std::function<void()> canceled_;
};

// Opens a room in which two guilds of different game servers meet. Only those who run the game do that.
class CompetitionCreateWidget_Global : public WidgetBase {
public:
    using GuildData = NetMsg::Competition::GuildData;

    Ref<CompetitionGuildSearchWidget_Global> guildSearchWidget;
    Ref<TextInput> inputRoomName;
    Ref<Button> btnGuild, btnGuild2, btnCancel, btnCreate;
    Ref<Label> tmpGuildName, tmpGuildName2;

    void SelectGuild(std::size_t index, const std::shared_ptr<GuildData>& guild); // 0 or 1
    void ClearData();
    bool Close() override; // first the search
    void onCreate() override;
    COMPONENT

private:
    void OnCreateRoom();

    std::array<std::shared_ptr<GuildData>, 2> guilds_; // null until they are chosen
};

} // namespace game
