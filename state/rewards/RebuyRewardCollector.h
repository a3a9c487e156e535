#pragma once

#include <memory>
#include <vector>

#include "data/items/GradeType.h"
#include "data/rewards/RewardItem.h"

namespace game {

class PetData;
class RewardInfo;
class VehicleData;

// Draws what a player gets in exchange for a pet, vehicle or item from the store: another one of a certain
// grade, out of all that the entries of a reward row can give.
//
//     RebuyPetVisitor visitor(&pet, GradeType::S);
//     RebuyRewardCollector<PetData>::Collect(visitor, row.items);
//     const std::unique_ptr<RewardInfo> reward = visitor.Pick();
//
// TDataType is the table row of the good.
template <class TDataType>
class RebuyRewardCollector {
public:
    // One way to some of the goods, with its weight.
    struct TEntry {
        std::vector<const TDataType*> datas;
        float prob = 0;
    };

    // What one exchange can give.
    class Visitor {
    public:
        // A good that can be reached in several ways stands here for each.
        std::vector<TEntry> entries;

        virtual ~Visitor() = default;

        // Null when there is nothing to draw.
        std::unique_ptr<RewardInfo> Pick() const;

    protected:
        // The good that is exchanged, which never comes again; null for none.
        Visitor(const TDataType* src, GradeType minGradeType) : minGradeType_(minGradeType), src_(src) {}

        // Adds a row that is of the grade.
        void AddEntry(const TDataType& data, float prob);
        void DoAddEntry(std::vector<const TDataType*> datas, float prob);

    private:
        friend RebuyRewardCollector;

        virtual std::unique_ptr<RewardInfo> CreateReward(const TDataType& picked) const = 0;
        virtual void DoCollectEntries(const RewardItem& rewardItem, float prob) = 0;

        GradeType minGradeType_; // exactly that one
        const TDataType* src_;
    };

    // Adds what the entries can give, and the rows that they refer to.
    static void Collect(Visitor& visitor, const std::vector<RewardItem>& rewardItems);

private:
    using Entries = std::vector<RewardItem>;

    static void DoCollect(Visitor& visitor, const Entries& rewardItems, float prob,
                          std::vector<const Entries*>& path);
};

class RebuyPetVisitor : public RebuyRewardCollector<PetData>::Visitor {
public:
    RebuyPetVisitor(const PetData* src, GradeType minGradeType) : Visitor(src, minGradeType) {}

    // Whether a reward row, null for none, can give a pet of grade RS.
    static bool IsIncluded(const RewardData* rewardData);

private:
    std::unique_ptr<RewardInfo> CreateReward(const PetData& picked) const override;
    void DoCollectEntries(const RewardItem& rewardItem, float prob) override;
};

class RebuyVehicleVisitor : public RebuyRewardCollector<VehicleData>::Visitor {
public:
    RebuyVehicleVisitor(const VehicleData* src, GradeType minGradeType) : Visitor(src, minGradeType) {}

    static bool IsIncluded(const RewardData* rewardData);

private:
    std::unique_ptr<RewardInfo> CreateReward(const VehicleData& picked) const override;
    void DoCollectEntries(const RewardItem& rewardItem, float prob) override;
};

class RebuyItemVisitor : public RebuyRewardCollector<ItemData>::Visitor {
public:
    RebuyItemVisitor(const ItemData* srcItem, GradeType minGradeType) : Visitor(srcItem, minGradeType) {}

    static bool IsIncluded(const RewardData* rewardData);

private:
    std::unique_ptr<RewardInfo> CreateReward(const ItemData& picked) const override;
    void DoCollectEntries(const RewardItem& rewardItem, float prob) override;
};

} // namespace game
