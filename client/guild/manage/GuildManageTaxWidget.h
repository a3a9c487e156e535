#pragma once

#include <cstdint>
#include <limits>
#include <memory>
#include <vector>

#include "client/ui/sliders/NumPad.h"
#include "client/ui/windows/Parts.h"
#include "data/rewards/RewardType.h"

namespace game {

class GuildMemberInfo;
class GuildMemberList;

// Shares the guild's funds: the same amount of one kind for each member that the player has picked.
class GuildManageTaxWidget : public WidgetBase {
public:
    Ref<GuildMemberList> list;
    Ref<SmartGrid> selectedGrid;  // who gets something; a tap in either list picks or drops a member
    Ref<SmartGrid> pointTypeGrid; // of TabMenuPointType
    Ref<Label> crystalPerEach, crystalToDistribute, crystalOwned, crystalAfterDist;
    Ref<Button> Btn_InputTax, Btn_Reset, Btn_Distribute;
    Ref<NumPad> numpad;
    Color totalColor{0.5f, 0.5f, 0.5f, 1};
    Color totalColorInsufficient{1, 0, 0, 1};

    void onClick(uint64_t memberId);
    void onClickPointType(RewardType type);
    void OnShowInputTax();
    void OnReset();
    void OnDistribute();
    Routine DoDistribute();

    void Show(bool show) override; // what was chosen is still there
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    using Member = std::shared_ptr<GuildMemberInfo>;
    static constexpr int64_t most = std::numeric_limits<int32_t>::max(); // for each

    std::vector<Member> selectedMembers() const; // in the order in which they were picked
    int64_t owned() const;
    int64_t total() const { return distribution_ * std::ssize(selectedMembers()); }
    void showMembers();
    void showSums();

    std::vector<uint64_t> selected_;
    int64_t distribution_ = 0; // for each
    RewardType selectedPointType_ = RewardType::Crystal;
    Running paying_;
};

} // namespace game
