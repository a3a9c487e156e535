#pragma once

#include <mutex>
#include <optional>
#include <vector>

#include "data/characters/ChrData.h"
#include "data/framework/DataTable.h"

namespace game {

// All races. Data::GetChrData looks one up.
class ChrTable : public DataTable<ChrData, RaceType> {
public:
    std::vector<RaceType> heroDatas; // the classes that players can be, in their order

    // The rows of those classes, for a manager's account also the hidden ones. Who asks first decides: the
    // list is kept until the table is loaded anew. All threads may ask.
    std::vector<const ChrData*> GetAllChrs(bool isManager) const;

    void OnPostLoadData(bool loadFromTable) override;
    void sync(ISynchronizer& s) override;

private:
    mutable std::mutex allChrsMutex_;
    mutable std::optional<std::vector<const ChrData*>> allChrs_;
};

} // namespace game
