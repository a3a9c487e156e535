#pragma once

#include <memory>

#include "client/ui/windows/Parts.h"

namespace game {

class DamageRankingWidget;
class GuildHistoryInfo;
class HeroPortraitWidget;

// The past raids of the player's guild: how they ended, who did what, and what he may still collect.
class GuildHistoryWidget : public ModalWindow {
public:
    Ref<SmartGrid> grid; // of GuildHistoryItem
    Ref<SceneObject> participants;
    Ref<DamageRankingWidget> participantList; // in them
    Ref<Button> Btn_CloseList, Btn_Close;

    void Show(bool show) override;
    bool Close() override; // the list of participants first
    void onCreate() override;
    COMPONENT

private:
    friend class GuildHistoryItem;
    void load();
    void Set(const List<std::shared_ptr<GuildHistoryInfo>>& histories);
    void showParticipants(uint64_t raidId);

    uint64_t asked_ = 0; // whose participants he waits for
};

// A raid in the list of GuildHistoryWidget.
class GuildHistoryItem : public WidgetBase {
public:
    Ref<SceneObject> raid; // all of it: hidden for what was none
    Ref<HeroPortraitWidget> img;
    Ref<Label> raidName, time, rewardCount;
    Ref<SceneObject> success, fail;
    Ref<Button> Btn_Detail, Btn_Receive;

    void Set(const std::shared_ptr<GuildHistoryInfo>& entry);
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void OnReceive();

    std::shared_ptr<GuildHistoryInfo> entry_;
};

} // namespace game
