#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "client/guild/dungeons/GuildDungeonPage.h"
#include "client/modes/RewardInfoWidget.h"
#include "messages/guildbattles/GuildRaids.h"

namespace game {

class AvatarWidget;
class SpawnInfoData;

// Who has done how much damage in a raid, over its page.
class GuildRaidParticipantList : public Component {
public:
    Ref<SmartGrid> grid;
    Ref<Button> Btn_Close;
    std::function<void()> onClose;

    void Set(const List<std::shared_ptr<GuildRaidParticipant>>& participants);
    void onCreate() override;
    COMPONENT
};
class GuildRaidParticipantItem : public Component {
public:
    Ref<Label> tmp_rank, tmp_score;
    Ref<AvatarWidget> avatar;
    COMPONENT
};

// The raids of a guild against bosses whose health all members share.
class GuildRaidsWidget : public GuildDungeonPage {
public:
    Ref<Slider> HpGauge;
    Ref<Label> tmp_hpLabel;
    Ref<Button> Btn_Donate, Btn_ShowParticipants, m_viewReward;
    Ref<Button> Btn_ReceiveReward; // what he has won lies in his mail
    Ref<Button> Btn_RankReward;    // and what his rank has brought waits here
    Ref<RewardInfoWidget> objRewardInfo;
    Ref<GuildRaidParticipantList> participantList;

    std::shared_ptr<GuildRaidSchema> findRaidInfo(const std::string& fieldId) const; // or null
    static int32_t GetFieldSpawnInfoListMaxLevel(
        const std::vector<const SpawnInfoData*>& spawns); // 0 for none

    void OnShowParticipants();
    void OnReceiveReward();

    void Show(bool show) override;
    bool Close() override;
    void onCreate() override;
    COMPONENT

protected:
    const Refusals& refusals() const override;
    ContentType content() const override { return ContentType::Battle_GuildRaid; }
    std::vector<const FieldData*> fields() const override;
    GuildDungeonStatus statusOf(const FieldData& field) const override;
    void load() override;
    void open(const FieldData& field) override;
    void enter(const FieldData& field) override;
    void showMore(const GuildDungeonStatus& status) override;

private:
    std::shared_ptr<GuildRaidSchema> chosenRaid() const;
    std::shared_ptr<GuildRaidParticipant> myPart() const; // in that; or null
    RewardInfoWidget::Offer rewards() const;
    void onClosed(const NetMsg::GuildRaidBattleResult&) { load(); }

    List<std::shared_ptr<GuildRaidParticipant>> myParticipants_;
};

} // namespace game
