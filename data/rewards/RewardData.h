#pragma once

#include <string>
#include <vector>

#include "core/assets/AssetPath.h"
#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/IData.h"
#include "data/locks/ILockableData.h"
#include "data/rewards/RewardItem.h"
#include "data/rewards/RewardPoint.h"

namespace game {

class MersenneTwister;

// How many entries of a reward row are given.
GAME_ENUM(RewardPickType,
          Undefined,     // as the source of the reward has it
          PickEach,      // one by weight, for each draw
          EachProb,      // each by its own chance, for each draw
          PickOneForAll, // one by weight for all draws
          EachProbMin1)  // EachProb, but at least one

// What one source of rewards can give, a monster, a box, a quest: a row of RewardTable.
class RewardData : public CSVTableDataMultiLine, public IData<std::string>, public ILockableData {
public:
    std::string id;
    TexturePath chestIcon;
    std::vector<RewardPoint> points;
    std::vector<RewardItem> items;
    Text questScrollRewardId;
    float questScrollProb = 0;
    RewardPickType pickType = RewardPickType::Undefined;

    // One entry by weight, of those that the class can get and that are not locked. Null for none. One draw.
    const RewardItem* pick(MersenneTwister& random, const RaceType& raceType) const;
    // Adds each entry by its own chance times dropRate. One draw for each that the class can get.
    void pickEachProbability(const RaceType& raceType, MersenneTwister& random, float dropRate,
                             std::vector<const RewardItem*>& picked) const;

    // Whether an item that it or a row that it refers to can give comes by chance.
    bool isHaveProb() const;

    // Whether all that the entries name is there. Warns of what is not, and of a row that gives nothing.
    bool checkError() const override;
    std::string DisplayName() const { return "[RewardData:" + id + "]"; }
    std::string GetDisplayString() const { return DisplayName(); }

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    bool Set(CSVLineReader& reader) override;
    void Add(CSVLineReader& reader) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    // The cells that its points of a kind were read from: two for a range.
    void writePoint(CSVWriter& writer, RewardType type, bool range) const;
    void sync(ISynchronizer& s) override;
};

} // namespace game
