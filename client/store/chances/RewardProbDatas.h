#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "data/rewards/RewardData.h"

namespace game {

class ItemIconWidget;
class StoreData;

// Something that a purchase or a box can give, with its chance: from 0 to 1, as the server draws it.
class ProbElem {
public:
    virtual ~ProbElem() = default;

    virtual std::string GetTitle() const = 0;
    virtual void SetIcon(ItemIconWidget& icon) const = 0;
    virtual int64_t GetAmount() const { return 1; }
    // Stands for several things, of which one comes. Null for a thing by itself.
    virtual const RewardItem* GetGroup() const { return nullptr; }
    // How a row of rewards behind it is drawn that does not tell it itself.
    virtual RewardPickType GroupPickType() const { return RewardPickType::EachProb; }
    float GetProb() const { return prob_; }

protected:
    explicit ProbElem(float prob) : prob_(prob) {}

private:
    const float prob_;
};
using ProbElems = std::vector<std::unique_ptr<ProbElem>>;

// Lists for the player's race. They keep to the order of the tables, and end with these.
namespace RewardProbListBuilder {

ProbElems Build(const StoreData& entry); // without its second reward
ProbElems Build(const RewardData& box);
ProbElems Build(std::string_view group, RewardItem::Type type,
                RewardPickType ofSource = RewardPickType::EachProb); // when it comes at all

} // namespace RewardProbListBuilder
} // namespace game
