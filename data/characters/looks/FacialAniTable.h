#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/assets/AssetPath.h"
#include "core/containers/Dictionary.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

// One picture of a facial animation.
class TexEntry {
public:
    TexturePath tex;
    float duration = 0; // seconds

    void sync(ISynchronizer& s);
};

// A facial animation: pictures that follow each other on a character's face. Its key is "group.name".
class FacialAni : public CSVTableData, public IData<std::string> {
public:
    std::string group; // the faces that have it
    std::string name;
    std::vector<TexEntry> texlist; // at most 3

    std::string GetId() const override { return group + '.' + name; }
    void SetId(std::string value) override;
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class FacialAniTable : public DataTable<FacialAni, std::string> {
public:
    using Group = Dictionary<std::string, const FacialAni*>;

    // The group's animations by their names, or null.
    const Group* FindGroup(std::string_view group) const { return tableByGroup_.find(group); }

    void OnPostLoadData(bool loadFromTable) override;

private:
    Dictionary<std::string, Group> tableByGroup_;
};

} // namespace game
