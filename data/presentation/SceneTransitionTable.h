#pragma once

#include <string>
#include <vector>

#include "core/assets/AssetPath.h"
#include "core/containers/Maybe.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

// A transition that a scene may show while it loads.
class TransitionPath {
public:
    Text tag; // of a SceneTransitionCommonTable row, which then has the paths
    ResourcePath path;
    float prob = 0; // its weight

    bool isCommonLoad() const { return !tag.empty(); }

    bool cells(CSVCells& c);
    void sync(ISynchronizer& s);
};

// What one sees while a scene loads.
class SceneTransitionData : public CSVTableData, public IData<std::string> {
public:
    std::string sceneName; // in lower case; of a battle, the field
    std::vector<TransitionPath> transition;
    List<std::string> descs; // keys of tips

    // Draws a path by weight; empty for none. commonMode tells that it is one of those that scenes share.
    ResourcePath getRandomOne(bool& commonMode) const;
    // The key of a tip, or an empty text.
    std::string getRandomDesc() const;

    std::string GetId() const override { return sceneName; }
    void SetId(std::string value) override { sceneName = std::move(value); }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class SceneTransitionTable : public DataTable<SceneTransitionData, std::string> {};

} // namespace game
