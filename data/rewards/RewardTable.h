#pragma once

#include "data/framework/DataTable.h"
#include "data/rewards/RewardData.h"

namespace game {

class RewardTable : public DataTable<RewardData, std::string> {};

} // namespace game
