#pragma once

#include <string>
#include <string_view>

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

// The token under which the attribution service counts an event of the game.
class AdjustEventTagData : public CSVTableData, public IData<std::string> {
public:
    std::string id; // the event's name
    Text adjustToken;

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class AdjustEventTagTable : public DataTable<AdjustEventTagData, std::string> {
public:
    // Finds the token by the event's name in lower case. Empty for an event that is not counted.
    Text getEventTagToken(std::string_view id) const;

    // Throws when two names differ only in letter case.
    void OnPostLoadData(bool loadFromTable) override;

private:
    Dictionary<std::string, const AdjustEventTagData*> lowerStringTable;
};

} // namespace game
