#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "core/assets/AssetPath.h"
#include "core/text/Nationality.h"
#include "data/framework/DataTable.h"
#include "data/framework/SyncObjectData.h"

namespace game {

// A nation that players can show, with its flags.
class NationData : public SyncObjectData<Nationality> {
public:
    Nationality id = Nationality::None;
    TexturePath icon;
    TexturePath iconRound;
    Text localeType;             // the locale that it belongs to
    List<int32_t> serverIdxList; // the game servers that have it; every one when there are none

    bool IsMatch(const Text& localeType, int32_t serverIdx) const;

    Nationality GetId() const override { return id; }
    void SetId(Nationality value) override { id = value; }
    bool isValid() const override { return id != Nationality::None; }
    void sync(ISynchronizer& s) override;
};

class NationTable : public DataTable<NationData, Nationality> {
public:
    // All nations in the table's order.
    std::vector<Nationality> GetNations() const { return getIds(); }
    // The first one that matches, or None.
    Nationality FindNationality(const Text& localeType, int32_t serverIdx) const;
};

} // namespace game
